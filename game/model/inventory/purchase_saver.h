#pragma once

#include "framework/economy/models/transaction.h"
#include "framework/economy/operations/type_appliers.h"
#include "game/model/config/game_data_proxy.h"

namespace Zelkin {

/// Saves the player after each purchase, so that it does not wait for the next timed sync.
class PurchaseSaver final : public Engine::Object,
                            public Veltrane::ITypeTransactionListener<Veltrane::GenericTransaction> {
 public:
  static void Describe(Engine::TypeBuilder<PurchaseSaver>& type) { type.Required(&PurchaseSaver::_gameDataProxy); }

  void BeforeTransactionHandled(const Veltrane::GenericTransaction&, Veltrane::OperationContext&) override {}
  void AfterTransactionHandled(const Veltrane::GenericTransaction&, bool result, Veltrane::OperationContext&) override {
    if (result) _gameDataProxy->Save();
  }

 private:
  GameDataProxy* _gameDataProxy = nullptr;
};

}  // namespace Zelkin
