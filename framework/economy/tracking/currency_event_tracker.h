#pragma once

#include "framework/economy/tracking/currency_operation_observer.h"

namespace Veltrane {

class IEventTracker;

/// Tracks how much of a resource an operation moved, and how much of the requested (signed) amount had no effect; inside
/// a transaction once that has succeeded. What the caller preset in the context's ResourceOperation holds over the
/// origin, the name and the id.
void TrackResourceChange(IEventTracker& tracker, OperationContext& ctxt, const std::string& id, const std::string& name,
                         std::int64_t requested, CurrencyOperationContext amounts);

/// A currency's or an energy's name in tracking events.
std::string TrackedName(const auto* config) {
  if (!config) return "";
  return config->TrackName().empty() ? config->Name() : config->TrackName();
}

class CurrencyEventTracker final : public Engine::Object, public ICurrencyListener {
 public:
  static void Describe(Engine::TypeBuilder<CurrencyEventTracker>& type);
  void OnCurrencySpent(const CurrencyValue& val, OperationContext& ctxt, CurrencyOperationContext cctxt) override;
  void OnCurrencyGained(const CurrencyValue& val, OperationContext& ctxt, CurrencyOperationContext cctxt) override;

 private:
  IEventTracker* _eventTracker = nullptr;
};

}  // namespace Veltrane
