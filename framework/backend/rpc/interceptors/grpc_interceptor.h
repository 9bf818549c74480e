#pragma once

#include <vector>

#include "framework/backend/rpc/call_invoker.h"

namespace Veltrane {

/// Places in the chain; low ones are further out.
enum class GRPCInterceptorPriorities {
  Stats = 0,
  UserSession = 1,
  CancellationToken = 2,
  OsvarenLogger = 3,
  OsvarenBlocker = 4,
  OfflineMode = 5,
  Default = 6
};

/// One call, as one interceptor sees it.
struct CallData {
  CallType Type;
  std::string Name;       // the method's full name
  std::string Id;         // pairs the hooks of this call; every interceptor has its own
  bool HasEnded = false;  // not yet when only the request stream was completed
};

/// A stage that every backend call passes. Bind it under this class to have it in the chain.
///
/// The hooks run on the main thread, in the order of their declaration: those before the call outermost first, those
/// after it innermost first. A hook before the call may refuse it with an RpcException.
class GRPCInterceptor : public Engine::Object {
 public:
  /// An invoker that passes the interceptors by ascending priority and then calls `channel`.
  static std::shared_ptr<CallInvoker> Intercept(std::shared_ptr<CallInvoker> channel,
                                                std::vector<GRPCInterceptor*> interceptors);

  virtual GRPCInterceptorPriorities Priority() const = 0;

 protected:
  /// May change the call's options.
  virtual void OnCallStart(const CallData&, CallContext&) {}
  virtual void OnRequestHeaders(const CallData&, const RpcMetadata&) {}
  virtual void OnRequest(const CallData&, const RpcMessage&) {}
  virtual void OnResponseHeaders(const CallData&, const RpcMetadata&) {}
  virtual void OnResponse(const CallData&, const RpcMessage&) {}
  virtual void OnError(const CallData&, const RpcException&) {}
  /// Once for every call, failed or not; and once more when a request stream was completed.
  virtual void OnCallEnd(const CallData&) {}

 private:
  class Hooks;
  class Stage;
};

}  // namespace Veltrane
