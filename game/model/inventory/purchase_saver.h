#pragma once

#include "framework/economy/models/transaction.h"
#include "framework/economy/operations/type_appliers.h"
#include "framework/gamedata/game_data_loader.h"

namespace Zelkin {

/// Saves the player after each purchase, so that it does not wait for the next timed sync.
class PurchaseSaver final : public Engine::Object,
                            public Veltrane::ITypeTransactionListener<Veltrane::GenericTransaction> {
 public:
  static void Describe(Engine::TypeBuilder<PurchaseSaver>& type) { type.Required(&PurchaseSaver::_gameDataLoader); }

  void BeforeTransactionHandled(const Veltrane::GenericTransaction&, Veltrane::OperationContext&) override {}
  void AfterTransactionHandled(const Veltrane::GenericTransaction&, bool result, Veltrane::OperationContext&) override {
    if (result) _gameDataLoader->SaveModelLocally();
  }

 private:
  Veltrane::GameDataLoader* _gameDataLoader = nullptr;
};

}  // namespace Zelkin
