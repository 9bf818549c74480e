/*
 * Binds the HTTP client in a container and supplies the proxy for its requests. InstallBindings
 * hooks OnRequestSetup to the client's setup event, wraps the client in a retrying one if the
 * settings say so, and binds disposal to the same IHttpClient. Initialize fills the two proxy
 * sources; before it has run, a request keeps the proxy it came with.
 */
#include "framework/platform/network/clients/http_client_installer.h"

#include "engine/object/record.h"
#include "framework/core/container/container_extensions.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/platform/network/clients/editor_proxy.h"
#include "framework/platform/network/clients/enjin_web_request_http_client.h"
#include "framework/platform/network/clients/retry_http_client.h"

namespace Veltrane {

void HttpClientInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  // Both names fill the one field, so that data stored under the former name still loads.
  type.Field("enableRetry", &SettingsData::EnableRetry)
      .Field("EnableRetryHttpClient", &SettingsData::EnableRetry, Engine::FormerName());
}

void HttpClientInstaller::Describe(Engine::TypeBuilder<HttpClientInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Field("settings", &HttpClientInstaller::Settings);
}

void HttpClientInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  const HttpRequestDelegate setup = Engine::Method<&HttpClientInstaller::OnRequestSetup>(this);
  // The handler sits on the inner client. With retries on, it therefore runs for each attempt, not
  // once for each request.
  Bind<IHttpClient>(container).ToSingle<EnjinWebRequestHttpClient>(
      [setup](IResolutionContainer&, EnjinWebRequestHttpClient& client) { client.RequestSetup() += setup; });
  if (Settings.EnableRetry) {
    Decorate<IHttpClient>(container, 0).WithMethod<RetryHttpClient>([](IHttpClient* client) {
      return std::make_shared<RetryHttpClient>(Engine::Share(client));
    });
  }
  Bind<IDisposable>(container).ToLookup<IHttpClient>();
}

void HttpClientInstaller::Initialize(IResolutionContainer& container) {
  _httpProxy = EditorProxy::GetProxy();
  _networkInfo = Resolve<INetworkInfo>(container);
}

// The request's own proxy wins, then _httpProxy, then the device's, which is asked for anew with
// each request.
void HttpClientInstaller::OnRequestSetup(HttpRequest& req) {
  if (req.Proxy.empty()) req.Proxy = _httpProxy;
  if (req.Proxy.empty() && _networkInfo) req.Proxy = _networkInfo->Proxy().value_or("");
}

}  // namespace Veltrane
