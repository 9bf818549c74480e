#pragma once

#include "framework/platform/network/http_client.h"

namespace Veltrane {

/// Sends a request again, at once, while its response is a recoverable error. The connection that Send returns is that
/// of the first attempt only.
class RetryHttpClient : public Engine::Object, public IHttpClient {
 public:
  explicit RetryHttpClient(std::shared_ptr<IHttpClient> client) : _client(std::move(client)) {}

  int MaxRetries = 2;  // after the first retry: four attempts in all
  /// Takes the place of HasRecoverableError.
  Engine::Callback<bool(const HttpResponse&)> ShouldRetry;
  /// Called after the caller's callback, when the last attempt has failed too.
  Engine::Callback<void(const HttpRequest&, const HttpResponse&)> RetryFailed;

  std::shared_ptr<IHttpConnection> Send(HttpRequest request, HttpResponseDelegate del) override;
  Engine::Event<HttpRequest&>& RequestSetup() override { return _requestSetup; }
  void Dispose() override { _client->Dispose(); }

 private:
  std::shared_ptr<IHttpConnection> Attempt(const HttpRequest& request, const HttpResponseDelegate& del, int retries);

  std::shared_ptr<IHttpClient> _client;
  Engine::Event<HttpRequest&> _requestSetup;
};

}  // namespace Veltrane
