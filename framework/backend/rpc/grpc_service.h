#pragma once

#include "engine/object/type.h"
#include "framework/backend/protocol/messages.h"

namespace Veltrane {

class IUserService;

/// The base of the services that call one of the backend's extensions. Name it as the base in the description.
class GrpcService : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<GrpcService>& type);

 protected:
  /// Of one call, in seconds.
  virtual float TimeOut() const { return 60; }
  Rpc::BasicRequestContext CreateRequestContext() const;

  IUserService* _userService = nullptr;
};

}  // namespace Veltrane
