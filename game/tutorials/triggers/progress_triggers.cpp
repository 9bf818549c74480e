/*
 * Answers questions about the player's progress through the game mode manager, resolved anew at
 * each use. One group tests its condition only in Start. The level watching group tests there too
 * and, if the condition is not met, subscribes to a level model and tests again at each change
 * until Reset.
 */
#include "game/tutorials/triggers/progress_triggers.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_config.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/player_level_models.h"
#include "game/model/player/trivia_player_model.h"

namespace Zelkin {

namespace {

const GameModeManager& Modes() {
  return *Veltrane::Services::Get().Resolve<GameModeManager>();
}

}  // namespace

void IsTutorialActiveTutorialComponent::Describe(Engine::TypeBuilder<IsTutorialActiveTutorialComponent>& type) {
  type.Field("globalKey", &IsTutorialActiveTutorialComponent::_globalKey)
      .Mark(GameTriggerLabel("Triggers on registering if tutorial is active in the config"));
}

void IsTutorialActiveTutorialComponent::Start() {
  // An empty key only causes a warning; the lookup below still runs and decides the result.
  if (_globalKey.empty()) LogW("[IS TUTORIAL ACTIVE] Global key is not set up");
  // Assigned rather than passed through Complete, so a further Start can also set it back to
  // false.
  _completed = Modes().Config()->GetTutorialGlobal(_globalKey).ToBool();
}

void IsGameModeActiveTrigger::Describe(Engine::TypeBuilder<IsGameModeActiveTrigger>& type) {
  type.Field("mode", &IsGameModeActiveTrigger::GameModeTrigger).Mark(GameTriggerLabel(""));
}

void IsGameModeActiveTrigger::Start() {
  // Compares with the mode in force at this moment; a later change of mode goes unseen until the
  // next Start.
  _completed = Modes().Config()->GameModeData.Mode == GameModeTrigger;
}

void IsPlayingLevelTrigger::Describe(Engine::TypeBuilder<IsPlayingLevelTrigger>& type) {
  type.Field("level", &IsPlayingLevelTrigger::_level).Mark(GameTriggerLabel(""));
}

void IsPlayingLevelTrigger::Start() {
  // Equality, not a minimum: with _level at 3, a player at 4 does not complete it.
  if (PlayerLevel(Modes()) == _level) Complete();
}

int IsPlayingFirstCrosswordCrossedLevelTrigger::PlayerLevel(const GameModeManager& modes) const {
  return modes.GetPlayerCrosswordCrossedModelByTheme()->Level;
}

int IsPlayingFirstCrosswordUncrossedLevelTrigger::PlayerLevel(const GameModeManager& modes) const {
  return modes.GetPlayerCrosswordUncrossedModelByTheme()->Level;
}

int IsPlayingFirstTriviaLevelTrigger::PlayerLevel(const GameModeManager& modes) const {
  return modes.GetPlayerTriviaModelByTheme()->Level();
}

int IsPlayingFirstUncrossedLevelTrigger::PlayerLevel(const GameModeManager& modes) const {
  return modes.GetPlayerUncrossWordModelByTheme()->PlayerUncrossedLevel();
}

void LevelWatchingTrigger::Start() {
  Reset();
  Test();
  // The test comes first, so a condition already met needs no subscription. Without a model,
  // _watched stays null and nothing is watched.
  if (!_completed) _watched = WatchedModel(Modes());
  if (_watched) _watched->OnLevelChanged += Engine::Method<&LevelWatchingTrigger::Test>(this);
}

void LevelWatchingTrigger::Test() {
  // Overwrites the result each time: while the model is watched, a level change after which the
  // condition fails takes the completion back.
  _completed = IsMet(Modes());
}

void LevelWatchingTrigger::Reset() {
  _completed = false;
  // Removes the handler from the remembered model, not from a newly looked up one, which could be
  // another by now.
  if (const auto model = std::exchange(_watched, nullptr)) {
    model->OnLevelChanged -= Engine::Method<&LevelWatchingTrigger::Test>(this);
  }
}

PlayerLevelModel* LevelWatchingTrigger::WatchedModel(const GameModeManager& modes) const {
  return modes.GetPlayerWordStackModelByTheme();
}

void IsPlayerReachLevelTrigger::Describe(Engine::TypeBuilder<IsPlayerReachLevelTrigger>& type) {
  type.Field("level", &IsPlayerReachLevelTrigger::_level).Mark(GameTriggerLabel(""));
}

bool IsPlayerReachLevelTrigger::IsMet(const GameModeManager& modes) const {
  // A minimum: with _level at 5, players at 5 and at 9 both pass, where IsPlayingLevelTrigger
  // would accept 5 alone.
  return WatchedModel(modes)->Level >= _level;
}

void CanStartBoostTutorialTrigger::Describe(Engine::TypeBuilder<CanStartBoostTutorialTrigger>& type) {
  type.Field("boostType", &CanStartBoostTutorialTrigger::_boostType).Mark(Label());
}

bool CanStartBoostTutorialTrigger::IsMet(const GameModeManager& modes) const {
  // The inventory is not asked about a locked boost. As only level changes cause a new test, means
  // gained between two of them count from the next one.
  return modes.IsBoostUnlocked(_boostType) &&
         Veltrane::Services::Get().Resolve<PlayerInventoryProvider>()->CanPayForBoost(_boostType);
}

PlayerLevelModel* CanStartBoostCrossedTutorialTrigger::WatchedModel(const GameModeManager& modes) const {
  return modes.GetPlayerCrossWordModelByTheme();
}

PlayerLevelModel* CanStartBoostStackCrossedTutorialTrigger::WatchedModel(const GameModeManager& modes) const {
  return modes.GetPlayerWordStackCrossedModelByTheme();
}

PlayerLevelModel* CanStartBoostUncrossedTutorialTrigger::WatchedModel(const GameModeManager& modes) const {
  return modes.GetPlayerUncrossWordModelByTheme();
}

// The same model whose level IsPlayingFirstCrosswordUncrossedLevelTrigger reads.
PlayerLevelModel* CanStartBoostQuarrickTutorialTrigger::WatchedModel(const GameModeManager& modes) const {
  return modes.GetPlayerCrosswordUncrossedModelByTheme();
}

}  // namespace Zelkin
