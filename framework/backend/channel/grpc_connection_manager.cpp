#include "framework/backend/channel/grpc_connection_manager.h"

#include "engine/frame/clock.h"
#include "framework/backend/channel/grpc_channel_settings_provider.h"
#include "framework/backend/rpc/interceptors/grpc_interceptor.h"
#include "framework/backend/rpc/transport/grpc_channel.h"
#include "framework/core/debug/login_debug_info.h"

namespace Veltrane {

void GRPCConnectionManager::Describe(Engine::TypeBuilder<GRPCConnectionManager>& type) {
  type.Required(&GRPCConnectionManager::_callInvoker)
      .Required(&GRPCConnectionManager::_settingsProvider)
      .Required(&GRPCConnectionManager::_interceptors)
      .Required(&GRPCConnectionManager::_scheduler)
      .Optional(&GRPCConnectionManager::_loginDebugInfo);
}

Engine::Task<> GRPCConnectionManager::Connect(const std::string& host, bool useTLS, int port) {
  if (_loginDebugInfo) _loginDebugInfo->AddDebugInfo("BackendEnvironment", "Env: " + host);
  Disconnect();

  ChannelTarget target{.Host = host, .Port = port, .Options = _settingsProvider->Options()};
  if (useTLS) {
    target.RootCertificates = _rootCertificates;
    // Given no roots, the library would trust those of the system.
    target.IsPeerAllowed = !_rootCertificates.empty() && (!_verifyPeerCallback || _verifyPeerCallback(host));
  }
  _channel = GRPCChannel::Create(target);
  _callInvoker->SetCallInvoker(GRPCInterceptor::Intercept(_channel, _interceptors));
  _scheduler->Add(this);
  return _channel->ConnectAsync();
}

void GRPCConnectionManager::Disconnect() {
  if (const auto channel = std::exchange(_channel, nullptr)) channel->Shutdown();
}

void GRPCConnectionManager::WaitForCalls(std::chrono::milliseconds limit) {
  if (const auto channel = _channel) channel->Deliver(limit);  // a copy: a caller may disconnect
}

void GRPCConnectionManager::Update() {
  // With held clocks frames take no real time, and a whole run would be over before the first answer.
  WaitForCalls(std::chrono::milliseconds(Engine::Clock::IsHeld() ? 100 : 0));
}

}  // namespace Veltrane
