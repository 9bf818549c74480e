/*
 * Assembles the data of play events and hands it to the tracker. The start and end of a level
 * share a set of common fields and are sent flat, while the smaller events are first wrapped in an
 * outer dictionary. The tracker and the user service are used without a null check, so both must
 * be set before the first event.
 */
#include "game/model/tracking/tracking_manager.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/backend/user/user_service.h"
#include "framework/util/text/base64.h"

namespace Zelkin {

using Veltrane::AttrDic;

void TrackingManager::Describe(Engine::TypeBuilder<TrackingManager>& type) {
  type.Required(&TrackingManager::_tracker).Required(&TrackingManager::_userService);
}

void TrackingManager::LevelStart(std::int64_t maxLevel, std::int64_t level, bool levelComeBack, bool completeAll,
                                 int wordsInLevel) {
  AttrDic data = CommonLevelData(maxLevel, level, wordsInLevel);
  data.Set("level_come_back", levelComeBack);
  data.Set("player_completed_all_levels", completeAll);
  // Goes straight to the tracker, so these keys stand at the top level of the event.
  _tracker->TrackEvent("game.level_start", data);
}

// The integer arguments convert to one another silently. A call with two of them swapped still
// compiles and reports the numbers under the wrong keys.
void TrackingManager::LevelEnd(std::int64_t maxLevel, std::int64_t level, std::int64_t timePlayed, bool levelFirstTime,
                               int invalidCombinations, int bonusWords, int totalCombinations, int wordsInLevel) {
  AttrDic data = CommonLevelData(maxLevel, level, wordsInLevel);
  data.Set("level_first_time", levelFirstTime);
  data.Set("num_invalid_combinations", invalidCombinations);
  data.Set("num_bonus_words_found", bonusWords);
  data.Set("number_total_combinations", totalCombinations);
  data.Set("time_played", timePlayed);
  _tracker->TrackEvent("game.level_end", data);
}

void TrackingManager::BoostUsed(CommodityType boostType) {
  // The type is sent by name, so renaming the enumerator would change what the backend receives.
  TrackGameEvent("game.boost_used", {{"boost_type", Engine::ToText(boostType)}});
}

void TrackingManager::WordFound(const std::string& word, ZKUtils::WordValidationResult type, std::int64_t level) {
  TrackGameEvent("game.word_found", {{"word", word}, {"type", Engine::ToText(type)}, {"level", level}});
}

void TrackingManager::TileChanged(const std::string& tileName) {
  TrackGameEvent("game.tile_changed", {{"tile_name", tileName}});
}

// Nothing random or timed goes into level_uid, so repeated attempts by one user at one level carry
// the same value.
AttrDic TrackingManager::CommonLevelData(std::int64_t maxLevel, std::int64_t level, int wordsInLevel) const {
  return {{"max_level", maxLevel},
          {"level", level},
          {"level_uid", Veltrane::ToBase64(Engine::ToText(_userService->UserId()) + Engine::ToText(level))},
          {"words_in_level", wordsInLevel}};
}

void TrackingManager::TrackGameEvent(const char* name, const AttrDic& data) {
  // The tile name "oak" arrives as {"game": {"tile_name": "oak"}}.
  _tracker->TrackEvent(name, AttrDic{{"game", data}});
}

}  // namespace Zelkin
