#pragma once

#include "framework/economy/hud/counters/hud_currency_view.h"

namespace Zelkin {

/// The top bar's coin counter. It can be held back while coins are granted whose flight is yet to come.
class StackHudCurrencyView final : public Veltrane::HudCurrencyView {
 public:
  static void Describe(Engine::TypeBuilder<StackHudCurrencyView>& type) { type.Base<HudCurrencyView>(); }

  void SubscrbileCurrencyChange() { FollowWallet(true); }
  void UnsubscrbileCurrencyChange() { FollowWallet(false); }
  /// Counts up to the wallet now: the coins have landed.
  void UpdateLatestCurrency() {
    if (Veltrane::CurrencySet* wallet = Veltrane::FindPlayerCurrency()) UpdateCurrencies(*wallet);
    if (IsCounting()) OnParticleReached();
  }
};

}  // namespace Zelkin
