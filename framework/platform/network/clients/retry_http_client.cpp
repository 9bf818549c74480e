/*
 * Sends a request through the wrapped client again while its response counts as failed. Send
 * raises this client's own setup event once, then Attempt's response handler either starts the
 * next attempt or passes the response on.
 */
#include "framework/platform/network/clients/retry_http_client.h"

namespace Veltrane {

std::shared_ptr<IHttpConnection> RetryHttpClient::Send(HttpRequest request, HttpResponseDelegate del) {
  _requestSetup.Raise(request);
  return Attempt(request, del, 0);
}

std::shared_ptr<IHttpConnection> RetryHttpClient::Attempt(const HttpRequest& request, const HttpResponseDelegate& del,
                                                          int retries) {
  const auto onResponse = [this, request, del, retries](const HttpResponse& response) {
    const auto self = Engine::Share(this);  // the callback may free this client
    const bool hasFailed = ShouldRetry ? ShouldRetry(response) : response.HasRecoverableError();
    // With MaxRetries at 2, the counts 0, 1 and 2 send again.
    if (hasFailed && retries <= MaxRetries) {
      Attempt(request, del, retries + 1);
      return;
    }
    del(response);
    if (hasFailed) RetryFailed(request, response);
  };
  return _client->Send(request, Engine::Tied(this, onResponse));
}

}  // namespace Veltrane
