/*
 * Two interceptors that act before a call leaves: one adds the ids of the user and the session to
 * its headers, the other refuses it while the session is offline. Both work in OnCallStart, where
 * a changed context is what the inner stages receive and a thrown RpcException keeps the call from
 * reaching them.
 */
#include "framework/backend/rpc/interceptors/session_interceptors.h"

#include "framework/backend/connectivity/watchers.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/user/user_service.h"

namespace Veltrane {

void UserSessionGRPCInterceptor::Describe(Engine::TypeBuilder<UserSessionGRPCInterceptor>& type) {
  type.Required(&UserSessionGRPCInterceptor::_userService);
}

void UserSessionGRPCInterceptor::OnCallStart(const CallData&, CallContext& context) {
  context = context.WithCallOptionsHeaders(GetHeaders(context.Options));
}

RpcMetadata UserSessionGRPCInterceptor::GetHeaders(const CallOptions& options) const {
  // Works on a copy, so the caller's options stay untouched. The ids are appended after the
  // headers already there and replace none of them.
  RpcMetadata headers = options.Headers;
  headers.emplace_back("x-user-id", std::to_string(_userService->UserId()));
  headers.emplace_back("x-session-id", std::to_string(_userService->SessionId()));
  return headers;
}

void OfflineModeGRPCInterceptor::Describe(Engine::TypeBuilder<OfflineModeGRPCInterceptor>& type) {
  type.Required(&OfflineModeGRPCInterceptor::_sessionWatcher);
}

bool OfflineModeGRPCInterceptor::ShouldInterceptCall(const std::string& methodName) const {
  // The list matters only while offline, and it is compared with the bare method name. With "Ping"
  // listed, an offline call of "Ping" passes and one of "Login" is refused.
  return _sessionWatcher->Session() == SessionMode::Offline && !_whiteList.contains(methodName);
}

void OfflineModeGRPCInterceptor::OnCallStart(const CallData&, CallContext& context) {
  if (ShouldInterceptCall(context.Method.Name))
    throw RpcExceptionExtensions::CreateOfflineModeErrorRpcException(ExceptionDetails);
}

}  // namespace Veltrane
