/*
 * Reads the things that lie on a level's cells from configuration data. Parse matches each key of
 * an entry to a kind, and MakeCollectibleModel picks the class that reads its parameters. The
 * constructors check what they read, and on bad data they log a warning and turn the type into
 * NONE instead of failing, so the object still exists and its type must be looked at. The score
 * modifier differs: it logs an unknown function and adds instead.
 */
#include "game/model/levels/collectible_model.h"

#include <limits>

#include "framework/economy/models/reward.h"
#include "framework/util/log/log.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

using Veltrane::AttrDic;

void Describe(Engine::EnumBuilder<CollectibleType>& values) {
  using enum CollectibleType;
  values.Values<BOMB, BAG, POWER_UP, RESOURCE, BUTTERFLY, EXTRA_SCORE, SQUIRREL, FEATURE_COLLECTIBLE, NONE>();
}

namespace {

std::shared_ptr<BaseCollectibleModel> MakeCollectibleModel(CollectibleType type, const AttrDic& data) {
  switch (type) {
    case CollectibleType::BAG:
      return std::make_shared<BagCollectibleModel>(data);
    case CollectibleType::POWER_UP:
      return std::make_shared<PowerUpCollectibleModel>(data);
    case CollectibleType::RESOURCE:
      return std::make_shared<ResourceCollectibleModel>(data);
    case CollectibleType::SQUIRREL:
      return std::make_shared<SquirrelCollectibleModel>(data);
    // The remaining kinds keep only position, tries and type.
    default:
      return std::make_shared<BaseCollectibleModel>(data, type);
  }
}

}  // namespace

std::shared_ptr<BaseCollectibleModel> BaseCollectibleModel::Parse(const AttrDic& entry) {
  std::shared_ptr<BaseCollectibleModel> collectible;
  for (const auto& [key, parameters] : entry) {
    CollectibleType type{};
    // Keys are matched in upper case, so "power_up" finds POWER_UP. An unknown key is skipped and
    // leaves a collectible found before it in place.
    if (ZKUtils::TryParseEnum(type, Engine::ToUpper(key))) {
      collectible = MakeCollectibleModel(type, parameters.AsDic());
    } else {
      LogW("Collectible of type [" + key + "] is unknown");
    }
  }
  return collectible;
}

void BaseCollectibleModel::Init(const AttrDic& data, CollectibleType type) {
  // The type must be set before the position is parsed: ParsePosition names it in its warning and
  // may replace it with NONE.
  Type = type;
  // A missing count becomes -1, which keeps it apart from a given 0.
  Tries = data.ContainsKey("tries") ? data["tries"].ToInt() : kNoTries;
  ParsePosition(data);
}

void BaseCollectibleModel::ParsePosition(const AttrDic& data) {
  const Veltrane::Attr position = data["pos"];
  // Exactly two numbers, row first: [2, 5] is row 2, column 5.
  if (position.IsList() && position.AsList().Count() == 2) {
    Position = {position[0].ToInt(), position[1].ToInt()};
    return;
  }
  LogW("Position for collectible type [" + Engine::ToText(Type) + "] has invalid format");
  Position = {};
  Type = CollectibleType::NONE;
}

BagCollectibleModel::BagCollectibleModel(const AttrDic& data)
    : BaseCollectibleModel(data, CollectibleType::BAG), Reward(std::make_shared<Veltrane::CurrencySetReward>()) {
  Reward->Currency.Add(Veltrane::CurrencyValue("gold", 1));
}

// The base starts out with its defaults, because the type to pass to Init depends on the text read
// here. Lower case makes "Bolt" and "bolt" the same.
PowerUpCollectibleModel::PowerUpCollectibleModel(const AttrDic& data)
    : ResourceType(Engine::ToLower(data["type"].ToString())) {
  const bool isKnown = ResourceType == "bolt" || ResourceType == "hint" || ResourceType == "select";
  if (ResourceType.empty()) {
    LogW("Power Up type can't be empty!");
  } else if (!isKnown) {
    LogW("Parsed type is not a power up [" + ResourceType + "]");
  }
  // An unknown power up still gets its position and tries, but as a NONE.
  Init(data, isKnown ? CollectibleType::POWER_UP : CollectibleType::NONE);
}

ResourceCollectibleModel::ResourceCollectibleModel(const AttrDic& data)
    : BaseCollectibleModel(data, CollectibleType::RESOURCE),
      ResourceType(data["type"].ToString()),
      Amount(data["amount"].ToLong()) {
  ValidateData();
}

// The caller's position counts and "pos" is not read. Neither is "tries", which stays at kNoTries.
ResourceCollectibleModel::ResourceCollectibleModel(const AttrDic& data, BoardPosition position)
    : ResourceCollectibleModel(Veltrane::CurrencyReference(data["type"].ToString()), data["amount"].ToLong(),
                               position) {}

ResourceCollectibleModel::ResourceCollectibleModel(Veltrane::CurrencyReference resourceType, std::int64_t amount,
                                                   BoardPosition position)
    : BaseCollectibleModel(CollectibleType::RESOURCE, kNoTries, position),
      ResourceType(std::move(resourceType)),
      Amount(amount) {
  ValidateData();
}

void ResourceCollectibleModel::ValidateData() {
  // Negative amounts are refused like 0. Runs after the base has set the type, or RESOURCE would
  // overwrite the NONE.
  if (Amount > 0) return;
  LogW("Amount value to give is 0");
  Type = CollectibleType::NONE;
}

SquirrelCollectibleModel::SquirrelCollectibleModel(const AttrDic& data)
    : BaseCollectibleModel(data, CollectibleType::SQUIRREL),
      MaxAmountCoins(data["amount"].ToInt()),
      ResourceToLeave(data["reward"].AsDic()) {
  // Anything below 1 means no limit.
  if (MaxAmountCoins < 1) MaxAmountCoins = std::numeric_limits<int>::max();
  // Replaces whatever the base read from "tries".
  Tries = 0;
}

ExtraScoreCollectibleModel::ExtraScoreCollectibleModel(const AttrDic& data) : ModifierValue(data["value"].ToInt()) {
  const std::string function = data["type"].ToString();
  if (function == "*") {
    // "+" needs no branch, as Sum is the default; an unknown function is logged and stays Sum too.
    ModifierFunction = Function::Mult;
  } else if (function != "+") {
    LogE("ERROR: Invalid collectible data for score type. Found: " + function + R"(. Expected "+" or "*")");
  }
  Init(data, CollectibleType::EXTRA_SCORE);
}

ExtraScoreCollectibleModel::ExtraScoreCollectibleModel(Function function, int scoreValue)
    : BaseCollectibleModel(CollectibleType::EXTRA_SCORE, kNoTries, {}),
      ModifierFunction(function),
      ModifierValue(scoreValue) {}

int ExtraScoreCollectibleModel::GetExtraScore(std::string_view word) const {
  if (ModifierFunction == Function::Sum) return ModifierValue;
  // The letters' own points are already in the word's score, hence the minus one. With a modifier
  // of 3, a word of 5 letters gets 5 * 2 = 10 extra and comes to 15. A modifier of 1 adds nothing.
  return static_cast<int>(Engine::Length16(word)) * (ModifierValue - 1);
}

}  // namespace Zelkin
