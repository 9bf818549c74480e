/*
 * Builds the settings that the variants of one level share, and chooses the text key for a lost
 * level by its type.
 */
#include "game/model/levels/level_model_shared.h"

#include "framework/data/attr/attr.h"

namespace Zelkin {

void Describe(Engine::EnumBuilder<LevelType>& values) {
  using enum LevelType;
  values.Values<DAILY_PUZZLE, BOMB, NORMAL, SQUIRREL, TRIVIA>();
}

void Describe(Engine::EnumBuilder<LevelDifficulty>& values) {
  values.Values<LevelDifficulty::Easy, LevelDifficulty::Hard>();
}

// Only BOMB has a text of its own; the other types, DAILY_PUZZLE and TRIVIA included, share the
// one about tries.
std::string GameModeInfo::GetLoseTid(LevelType type) {
  return type == LevelType::BOMB ? "bomb_mode_lose_description" : "tries_mode_lose_description";
}

LevelModelShared::LevelModelShared(const Veltrane::AttrDic& data, int level, LevelType type)
    : Level(level),
      KeepLettersOrder(data["keep_letters_order"].ToBool()),
      BackToMapOnFinish(data["return_map_on_finish_level"].ToBool()),
      GiveInEachCampaign(data["give_in_each_campaign"].ToBool()),
      Type(type),
      Difficulty(GetDifficultyFromString(data["difficulty"].ToString())) {}

// The match is exact and case-sensitive, so "Hard" with a capital gives Easy.
LevelDifficulty LevelModelShared::GetDifficultyFromString(std::string_view text) {
  return text == "hard" ? LevelDifficulty::Hard : LevelDifficulty::Easy;
}

}  // namespace Zelkin
