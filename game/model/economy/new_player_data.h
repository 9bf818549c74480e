#pragma once

#include "framework/economy/currency/currency_value.h"
#include "game/model/tables/config_table.h"

namespace Zelkin {

/// The id of the row is that of a currency.
class NewPlayerCurrency final : public ConfigRow {
 public:
  static void Describe(Engine::TypeBuilder<NewPlayerCurrency>& type) {
    type.Base<ConfigRow>().Field("Amount", &NewPlayerCurrency::Amount, Column());
  }

  int Amount = 0;
  Veltrane::CurrencyValue CurrencyValue() const { return {Id, Amount}; }
};

/// What a player whom the backend sees for the first time starts with. What the template of the player model holds
/// counts toward it.
class NewPlayerData final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<NewPlayerData>& type) {
    type.Base<ConfigTable>().Field("Currencies", &NewPlayerData::Currencies, Table());
  }

  Veltrane::ListBaseConfig<NewPlayerCurrency> Currencies;
};

}  // namespace Zelkin
