#pragma once

#include <memory>

#include "engine/object/event.h"
#include "framework/platform/network/http_request.h"
#include "framework/platform/network/http_response.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

using HttpRequestDelegate = Engine::Callback<void(HttpRequest&)>;
using HttpResponseDelegate = Engine::Callback<void(const HttpResponse&)>;

/// A request under way. It goes on whether or not anybody keeps this.
class IHttpConnection {
 public:
  virtual ~IHttpConnection() = default;
  /// The callback gets an error.
  virtual void Cancel() = 0;
  /// The callback is not called.
  virtual void Release() = 0;
};

///   _httpClient->Send(HttpRequest(url), Method<&News::OnResponse>(this));
class IHttpClient : public virtual IDisposable {
 public:
  /// The callback runs at most once, on the main thread. A request without an address is answered at once with 400,
  /// and has no connection.
  virtual std::shared_ptr<IHttpConnection> Send(HttpRequest request, HttpResponseDelegate del) = 0;
  /// Its handlers may change each request before it is sent.
  virtual Engine::Event<HttpRequest&>& RequestSetup() = 0;
};

}  // namespace Veltrane
