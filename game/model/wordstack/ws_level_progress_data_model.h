#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/math/vec2_int.h"
#include "engine/object/ordered_map.h"
#include "game/model/economy/commodity_type.h"

namespace Zelkin {

struct WSLayoutRowDataModel {
  static void Describe(Engine::TypeBuilder<WSLayoutRowDataModel>& type);
  std::vector<std::string> Letters;  // from the left; "" is an empty cell
};

/// A heap of letters.
struct WSLayoutDataModel {
  static void Describe(Engine::TypeBuilder<WSLayoutDataModel>& type);
  std::vector<WSLayoutRowDataModel> Rows;  // the floor first
};

/// A hint or a bolt that the player was given.
struct WSHintDataModel {
  static void Describe(Engine::TypeBuilder<WSHintDataModel>& type);

  std::string Word;
  /// Of a hint, the cell of the word's first letter; of a bolt, the indexes of the revealed letters, in X.
  std::vector<Engine::Vec2Int> Positions;
  CommodityType BoostType = CommodityType::BOOST_HINT;
};

/// For each word, the indexes of letters that bolts have revealed.
using WSBoltWords = Engine::OrderedMap<std::string, std::vector<int>>;

/// The saved form of a word stack in progress.
struct WSLevelProgressDataModel {
  static void Describe(Engine::TypeBuilder<WSLevelProgressDataModel>& type);

  std::string Id;  // of the level
  WSLayoutDataModel Layout;
  std::vector<std::string> WordList, SolvedWords, BonusWords;
  std::vector<WSHintDataModel> HintedWords;
  int TotalCombinations = 0;
  std::int64_t TimePlayed = 0;  // seconds
  int Combo = 0;

  void Repair();
};

}  // namespace Zelkin
