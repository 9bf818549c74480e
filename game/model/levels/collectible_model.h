#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"
#include "framework/economy/currency/currency_value.h"
#include "game/model/words/word_data.h"

namespace Veltrane {
class CurrencySetReward;
}

namespace Zelkin {

enum class CollectibleType {
  BOMB = 0,
  BAG = 1,
  POWER_UP = 2,
  RESOURCE = 3,
  BUTTERFLY = 4,
  EXTRA_SCORE = 5,
  SQUIRREL = 6,
  FEATURE_COLLECTIBLE = 7,
  NONE = 999  // its data did not validate
};
void Describe(Engine::EnumBuilder<CollectibleType>& values);

/// Something that lies on a cell of a level. Bad parameters are logged and make it a NONE.
class BaseCollectibleModel {
 public:
  static constexpr int kNoTries = -1;

  BaseCollectibleModel() = default;
  BaseCollectibleModel(CollectibleType type, int tries, BoardPosition position)
      : Position(position), Tries(tries), Type(type) {}
  /// From {"pos": [row, column], "tries": 3}.
  BaseCollectibleModel(const Veltrane::AttrDic& data, CollectibleType type) { Init(data, type); }
  virtual ~BaseCollectibleModel() = default;

  /// From {"bomb": {...}}; of several kinds the last counts. Null when no key names a kind.
  static std::shared_ptr<BaseCollectibleModel> Parse(const Veltrane::AttrDic& entry);

  BoardPosition Position;
  int Tries = kNoTries;
  CollectibleType Type = CollectibleType::BOMB;

 protected:
  void Init(const Veltrane::AttrDic& data, CollectibleType type);

 private:
  void ParsePosition(const Veltrane::AttrDic& data);
};

/// Holds one coin.
class BagCollectibleModel : public BaseCollectibleModel {
 public:
  explicit BagCollectibleModel(const Veltrane::AttrDic& data);
  std::shared_ptr<Veltrane::CurrencySetReward> Reward;
};

class PowerUpCollectibleModel : public BaseCollectibleModel {
 public:
  explicit PowerUpCollectibleModel(const Veltrane::AttrDic& data);
  std::string ResourceType;  // "bolt", "hint" or "select"
};

/// An amount of a currency.
class ResourceCollectibleModel : public BaseCollectibleModel {
 public:
  explicit ResourceCollectibleModel(const Veltrane::AttrDic& data);
  ResourceCollectibleModel(const Veltrane::AttrDic& data, BoardPosition position);
  ResourceCollectibleModel(Veltrane::CurrencyReference resourceType, std::int64_t amount, BoardPosition position);

  Veltrane::CurrencyReference ResourceType;
  std::int64_t Amount = 0;

 private:
  void ValidateData();
};

class SquirrelCollectibleModel : public BaseCollectibleModel {
 public:
  explicit SquirrelCollectibleModel(const Veltrane::AttrDic& data);
  int MaxAmountCoins = 0;
  Veltrane::AttrDic ResourceToLeave;
};

/// Changes the score of the word that runs through it.
class ExtraScoreCollectibleModel : public BaseCollectibleModel {
 public:
  enum class Function { Sum = 0, Mult = 1 };

  explicit ExtraScoreCollectibleModel(const Veltrane::AttrDic& data);
  ExtraScoreCollectibleModel(Function function, int scoreValue);

  /// What it adds to a word that scores a point a letter.
  int GetExtraScore(std::string_view word) const;

  Function ModifierFunction = Function::Sum;
  int ModifierValue = 0;
};

}  // namespace Zelkin
