/*
 * Keeps a count and a total duration per method, by noting each call's start time under its Id and
 * settling it in OnCallEnd.
 */
#include "framework/backend/rpc/interceptors/stats_grpc_interceptor.h"

#include "engine/frame/clock.h"

namespace Veltrane {

void StatsGRPCInterceptor::OnCallStart(const CallData& call, CallContext&) {
  // The entry is made at the start, so a method shows up with an Amount of 0 before any of its
  // calls has been counted.
  if (!_stats.contains(call.Name)) _stats.Set(call.Name, {});
  _startTimes[call.Id] = Engine::Clock::Seconds();
}

void StatsGRPCInterceptor::OnCallEnd(const CallData& call) {
  // Taking the start time out makes a repeated OnCallEnd for the same call do nothing. OnError has
  // removed it already, so the OnCallEnd that follows an error counts nothing.
  const auto started = _startTimes.extract(call.Id);
  if (!started) return;
  CallStats& stats = _stats[call.Name];
  ++stats.Amount;
  stats.SumTimes += Engine::Clock::Seconds() - started.mapped();
}

}  // namespace Veltrane
