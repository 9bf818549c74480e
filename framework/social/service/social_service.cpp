/*
 * Takes the calls of the social services down one path: Call picks the time limit, starts the call
 * and, on an RpcException, logs it and lets the virtual ThrowException choose what fails the task.
 */
#include "framework/social/service/social_service.h"

#include "QV/Rpc/Tarquil/basic_request_context.pb.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"

namespace Veltrane {

void SocialService::ThrowException(const RpcException& failure) const {
  RpcExceptionExtensions::ThrowErrorException(failure);
}

void SocialService::SetContext(Rpc::BasicRequestContext& context) const {
  context = CreateRequestContext();
}

Engine::Task<RpcMessagePtr> SocialService::Call(Operation operation, const RpcMessage& request,
                                                const RpcMessage& responseType, Engine::CancellationToken token) {
  // An operation's own limit wins. Where TimeOut() is 3, an operation without a limit gets 3 and
  // one with 10 gets 10.
  const CallOptions options{.Timeout = operation.TimeOut.value_or(TimeOut()), .Token = token};
  try {
    co_return co_await Client().StartCall(operation.Method, request, responseType, options);
  } catch (const RpcException& failure) {
    RpcExceptionExtensions::LogAsWarning(failure, operation.LogName);
    ThrowException(failure);
    // Reached only if an override of ThrowException returns; the failure then goes on as it came.
    throw;
  }
}

}  // namespace Veltrane
