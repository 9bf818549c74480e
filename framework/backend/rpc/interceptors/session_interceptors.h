#pragma once

#include <set>

#include "framework/backend/rpc/interceptors/grpc_interceptor.h"

namespace Veltrane {

class ISessionWatcher;
class IUserService;

/// Sends the user's and the session's id as headers of every call.
class UserSessionGRPCInterceptor final : public GRPCInterceptor {
 public:
  static void Describe(Engine::TypeBuilder<UserSessionGRPCInterceptor>& type);
  GRPCInterceptorPriorities Priority() const override { return GRPCInterceptorPriorities::UserSession; }

 private:
  void OnCallStart(const CallData& call, CallContext& context) override;
  RpcMetadata GetHeaders(const CallOptions& options) const;

  IUserService* _userService = nullptr;
};

/// Refuses calls while the session is offline.
class OfflineModeGRPCInterceptor final : public GRPCInterceptor {
 public:
  static constexpr const char* ExceptionDetails = "Call not allowed while in offline mode";

  static void Describe(Engine::TypeBuilder<OfflineModeGRPCInterceptor>& type);
  /// The short names of the methods, of any service, that may still be called.
  explicit OfflineModeGRPCInterceptor(std::set<std::string> whiteList) : _whiteList(std::move(whiteList)) {}
  GRPCInterceptorPriorities Priority() const override { return GRPCInterceptorPriorities::OfflineMode; }

  bool ShouldInterceptCall(const std::string& methodName) const;

 private:
  void OnCallStart(const CallData& call, CallContext& context) override;

  ISessionWatcher* _sessionWatcher = nullptr;
  std::set<std::string> _whiteList;
};

}  // namespace Veltrane
