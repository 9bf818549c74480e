#pragma once

#include <string>
#include <string_view>

#include "engine/object/type.h"

namespace Veltrane {
class AttrDic;
}

namespace Zelkin {

enum class LevelType { DAILY_PUZZLE = 0, BOMB = 1, NORMAL = 2, SQUIRREL = 3, TRIVIA = 4 };
enum class LevelDifficulty { Easy = 0, Hard = 1 };
void Describe(Engine::EnumBuilder<LevelType>& values);
void Describe(Engine::EnumBuilder<LevelDifficulty>& values);

class GameModeInfo {
 public:
  /// The key of the text that says why a level was lost.
  static std::string GetLoseTid(LevelType type);
};

/// What all variants of one level have in common; it is read from the first of them.
struct LevelModelShared {
  LevelModelShared(const Veltrane::AttrDic& data, int level, LevelType type);

  /// Easy for anything but "hard".
  static LevelDifficulty GetDifficultyFromString(std::string_view text);
  /// The names of the difficulties, for messages.
  static std::string ConcatValidNodeVisuals() { return "easy, hard"; }
  std::string ModeLoseTid() const { return GameModeInfo::GetLoseTid(Type); }

  int Level;
  bool KeepLettersOrder, BackToMapOnFinish, GiveInEachCampaign;
  LevelType Type;
  LevelDifficulty Difficulty;
};

}  // namespace Zelkin
