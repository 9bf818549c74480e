/*
 * Gathers the user's identity, the device, the app version and the connection into one request
 * message. Create() asks the injected services anew each time and keeps nothing, so every context
 * holds what they report at that moment, and one already handed out does not change later.
 */
#include "framework/backend/rpc/grpc_request_context.h"

#include "QV/Rpc/Tarquil/request_context.pb.h"
#include "framework/backend/user/user_service.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/platform/hardware/network_info.h"

namespace Veltrane {

// Create() uses all four pointers without a null check, so each of them has to be declared as
// required here.
void GRPCRequestContext::Describe(Engine::TypeBuilder<GRPCRequestContext>& type) {
  type.Required(&GRPCRequestContext::_deviceInfo)
      .Required(&GRPCRequestContext::_networkInfo)
      .Required(&GRPCRequestContext::_appInfo)
      .Required(&GRPCRequestContext::_userService);
}

Rpc::RequestContext GRPCRequestContext::Create() {
  Rpc::RequestContext context;
  context.set_user_id(_userService->UserId());
  context.set_session_id(_userService->SessionId());
  context.set_security_token(_userService->SecurityToken());
  context.set_device(_deviceInfo->String());
  context.set_device_uid(_deviceInfo->Uid());
  // The short version comes first: "2.5.0" and "1340" give "2.5.0-1340".
  context.set_version(_appInfo->ShortVersion() + "-" + _appInfo->Version());
  context.set_ad_id(_deviceInfo->AdvertisingId());
  context.set_ad_id_enabled(_deviceInfo->AdvertisingIdEnabled());
  context.set_platform(_deviceInfo->Platform());
  context.set_os(_deviceInfo->PlatformVersion());
  context.set_language(_deviceInfo->Language());
  context.set_country(_deviceInfo->Country());
  context.set_rooted(_deviceInfo->Rooted());
  context.set_device_vendor_id(_deviceInfo->VendorId());
  context.set_network_connection(Engine::ToText(_networkInfo->Connectivity()));
  return context;
}

}  // namespace Veltrane
