#pragma once

#include "engine/object/type.h"
#include "framework/backend/protocol/messages.h"

namespace Veltrane {

class IAppInfo;
class IDeviceInfo;
class INetworkInfo;
class IUserService;

/// Who sends a request to the main backend, as of now: `*request.mutable_context() = _context->Create();`
class IGRPCRequestContext {
 public:
  virtual ~IGRPCRequestContext() = default;
  /// It holds the security token: never log a request.
  virtual Rpc::RequestContext Create() = 0;
};

class GRPCRequestContext final : public Engine::Object, public IGRPCRequestContext {
 public:
  static void Describe(Engine::TypeBuilder<GRPCRequestContext>& type);
  Rpc::RequestContext Create() override;

 private:
  IDeviceInfo* _deviceInfo = nullptr;
  INetworkInfo* _networkInfo = nullptr;
  IAppInfo* _appInfo = nullptr;
  IUserService* _userService = nullptr;
};

}  // namespace Veltrane
