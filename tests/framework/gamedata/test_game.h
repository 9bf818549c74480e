/*
 * Defines the records of a tiny game and a JSON text, kTestGameConfig, that describes one filled
 * configuration. TestGameConfig points to a shop, whose offers are the only list marked as a
 * table, to be overwritten by rows. TestGameModel holds the player's level and notes and can be
 * ranked against another model.
 */
#pragma once

#include "framework/extras/core/asset_reference.h"
#include "framework/gamedata/base_game_model.h"
#include "framework/gamedata/config/base_game_config.h"
#include "framework/gamedata/config/list_base_config.h"
#include "framework/gamedata/config/table_mapping_attributes.h"

namespace Veltrane {

// A small game's configuration and player.

struct OfferConfig final : BaseConfig {
  // Only the id is marked. The price needs no mark to become a column, since offers is a list that
  // is overwritten.
  static void Describe(Engine::TypeBuilder<OfferConfig>& type) {
    type.Base<BaseConfig>()
        .Field("id", &OfferConfig::Id, TableMappingIdAttribute())
        .Field("price", &OfferConfig::Price);
  }
  std::string Id;
  int Price = 0;
};

struct TestShopConfig : BaseConfig {
  static void Describe(Engine::TypeBuilder<TestShopConfig>& type) {
    type.Base<BaseConfig>()
        .Field("title", &TestShopConfig::Title)
        .Field("picture", &TestShopConfig::Picture)
        .Field("best", &TestShopConfig::Best)
        .Field("offers", &TestShopConfig::Offers, TableMappingAttribute{.Mode = TableMappingMode::OverwriteElements});
  }
  std::string Title;
  std::shared_ptr<Engine::Asset> Picture;
  std::shared_ptr<OfferConfig> Best;
  ListBaseConfig<OfferConfig> Offers;
};

struct MarketConfig final : TestShopConfig {
  static void Describe(Engine::TypeBuilder<MarketConfig>& type) { type.Base<TestShopConfig>(); }
};

struct TestGameConfig final : BaseGameConfig {
  static void Describe(Engine::TypeBuilder<TestGameConfig>& type) {
    type.Base<BaseGameConfig>().Field("shop", &TestGameConfig::Shop);
  }
  std::shared_ptr<TestShopConfig> Shop;
};

struct TestGameModel final : BaseGameModel {
  // Chosen is not described here, so it is no part of the record.
  static void Describe(Engine::TypeBuilder<TestGameModel>& type) {
    type.Base<BaseGameModel>().Field("level", &TestGameModel::Level).Field("notes", &TestGameModel::Notes);
  }
  // The call is counted before anything can throw, so Chosen grows even when the notes are spoilt.
  // Equal levels give false: 3 against 3 is not better. Another type of model makes the cast throw
  // std::bad_cast.
  bool IsBetterThan(const BaseGameModel& other) override {
    ++Chosen;
    if (Notes == "spoilt") throw std::runtime_error("notes that nobody can read");
    return Level > dynamic_cast<const TestGameModel&>(other).Level;
  }
  int Level = 1;
  std::string Notes;
  int Chosen = 0;
};

// The results are dropped; the calls serve to make each type known, as kTestGameConfig names its
// class only by text.
inline void RegisterTestGame() {
  Engine::Type::Of<OfferConfig>();
  Engine::Type::Of<TestShopConfig>();
  Engine::Type::Of<MarketConfig>();
  Engine::Type::Of<TestGameConfig>();
  Engine::Type::Of<TestGameModel>();
}

/// The game as designers made it: a shop with a best offer and a list of two.
constexpr const char* kTestGameConfig = R"({ "class": "TestGameConfig", "shop": {
  "_identifier": "shop", "_dateModified": 100, "title": "Shop",
  "best": { "_identifier": "best", "_dateModified": 100, "price": 1 },
  "offers": { "_identifier": "offers", "_elementsIdentifiers": ["a", "b"], "_configs": [
    { "_identifier": "a", "_dateModified": 100, "price": 10 },
    { "_identifier": "b", "_dateModified": 100, "price": 20 } ] } } })";

}  // namespace Veltrane
