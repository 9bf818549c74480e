#pragma once

#include "framework/core/events/game_event.h"
#include "framework/economy/currency/currency_value.h"

namespace Veltrane {

class UIScreen;

/// The player wants, or lacks, an amount of a currency. The game decides where that leads.
struct ShowRequiredCurrencyEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<ShowRequiredCurrencyEvent>& type) {
    type.Field("currency", &ShowRequiredCurrencyEvent::Currency);
  }
  explicit ShowRequiredCurrencyEvent(CurrencyValue currency = {}) : Currency(std::move(currency)) {}
  explicit ShowRequiredCurrencyEvent(CurrencyReference currency) : Currency(std::move(currency), 1) {}
  CurrencyValue Currency;
};

/// Opens a shop, unless one is open.
struct ShowShopEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<ShowShopEvent>& type);
  Engine::Ref<UIScreen> ShopScreen;  // a template
};

/// Scrolls the shop, now or when it next opens, to the smallest item that lets the player pay this amount.
struct ShowMinimumSufficientShopItemEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<ShowMinimumSufficientShopItemEvent>& type) {
    type.Field("currency", &ShowMinimumSufficientShopItemEvent::Currency);
  }
  explicit ShowMinimumSufficientShopItemEvent(CurrencyValue currency = {}) : Currency(std::move(currency)) {}
  CurrencyValue Currency;
};

}  // namespace Veltrane
