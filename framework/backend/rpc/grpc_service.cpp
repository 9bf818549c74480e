/*
 * Gives the services built on this base a request context with just the user's and the session's
 * id, read from the user service on each call.
 */
#include "framework/backend/rpc/grpc_service.h"

#include "QV/Rpc/Tarquil/basic_request_context.pb.h"
#include "framework/backend/user/user_service.h"

namespace Veltrane {

void GrpcService::Describe(Engine::TypeBuilder<GrpcService>& type) {
  type.Required(&GrpcService::_userService);
}

Rpc::BasicRequestContext GrpcService::CreateRequestContext() const {
  Rpc::BasicRequestContext context;
  context.set_user_id(_userService->UserId());
  context.set_session_id(_userService->SessionId());
  return context;
}

}  // namespace Veltrane
