#pragma once

#include <unordered_map>

#include "engine/object/ordered_map.h"
#include "framework/backend/rpc/interceptors/grpc_interceptor.h"

namespace Veltrane {

/// Counts and times the successful calls of each method.
class StatsGRPCInterceptor final : public GRPCInterceptor {
 public:
  struct CallStats {
    int Amount = 0;
    double SumTimes = 0;  // seconds
  };

  GRPCInterceptorPriorities Priority() const override { return GRPCInterceptorPriorities::Stats; }

  /// By the method's full name; every method that was called has an entry.
  const Engine::OrderedMap<std::string, CallStats>& Stats() const { return _stats; }

 private:
  void OnCallStart(const CallData& call, CallContext& context) override;
  void OnError(const CallData& call, const RpcException&) override { _startTimes.erase(call.Id); }
  void OnCallEnd(const CallData& call) override;

  Engine::OrderedMap<std::string, CallStats> _stats;
  std::unordered_map<std::string, double> _startTimes;
};

}  // namespace Veltrane
