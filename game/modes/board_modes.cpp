#include "game/modes/board_modes.h"

#include "game/board/crossword/crossword_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/modes/replace_home.h"
#include "game/modes/standard_mode_handlers.h"

namespace Zelkin {

using Veltrane::AttrDic;

namespace {

/// From the field of GameConfig that keeps the mode's levels, and the accessor of its player.
template <auto LevelsField, auto GetPlayer>
BoardMode::Setup SetupOf(const char* screen, const char* section, const char* key) {
  return {.Screen = screen,
          .Section = section,
          .Key = key,
          .StoreLevels =
              [](GameConfig& config, const AttrDic& entries) {
                auto& levels = config.*LevelsField;
                levels = std::make_shared<std::remove_reference_t<decltype(*levels)>>(entries);
              },
          .Levels = [](const GameConfig& config) -> const LevelModelCollection* { return (config.*LevelsField).get(); },
          .Player = [](const GameModeManager& modes) -> PlayerBoardModel* { return (modes.*GetPlayer)(); }};
}

}  // namespace

CrossedMode::CrossedMode(GameModeManager& modes)
    : WheelMode(modes, SetupOf<&GameConfig::LevelModelCollection, &GameModeManager::GetPlayerCrossWordModelByTheme>(
                           BoardSceneController::kPrefabPath, "crossed-levels", "crossed-levels")) {}

UncrossedMode::UncrossedMode(GameModeManager& modes)
    : WheelMode(modes,
                SetupOf<&GameConfig::UncrossedLevelModelCollection, &GameModeManager::GetPlayerUncrossWordModelByTheme>(
                    BoardSceneController::kPrefabPath, "uncrossed-levels", "uncrossed-levels")) {}

CrosswordCrossedMode::CrosswordCrossedMode(GameModeManager& modes)
    : CrosswordMode(
          modes,
          SetupOf<&GameConfig::CrosswordCrossedCollection, &GameModeManager::GetPlayerCrosswordCrossedModelByTheme>(
              "WheelBoard/BoardMainCrossword", "crossword-crossed", "levels")) {}

CrosswordUncrossedMode::CrosswordUncrossedMode(GameModeManager& modes)
    : CrosswordMode(
          modes,
          SetupOf<&GameConfig::CrosswordUncrossedCollection, &GameModeManager::GetPlayerCrosswordUncrossedModelByTheme>(
              "WheelBoard/BoardMainCrosswordKeyboard", "crossword-uncrossed", "levels")) {}

VessenThemeWheelMode::VessenThemeWheelMode(GameModeManager& modes)
    : CrosswordMode(
          modes,
          SetupOf<&GameConfig::VessenThemeWheelCollection, &GameModeManager::GetPlayerVessenThemeWheelModelByTheme>(
              "WheelBoard/BoardMainCrosswordTheme", "vessen-theme-wheel", "levels")) {}

VessenThemeHintWheelMode::VessenThemeHintWheelMode(GameModeManager& modes)
    : CrosswordMode(modes, SetupOf<&GameConfig::VessenThemeHintWheelCollection,
                                   &GameModeManager::GetPlayerVessenThemeHintWheelModelByTheme>(
                               "WheelBoard/BoardMainCrosswordThemeHint", "vessen-theme-hint-wheel", "levels")) {}

void BoardMode::Parse(const AttrDic& config) {
  _setup.StoreLevels(Config(), config[_setup.Section][_setup.Key].AsDic());
}

template <class Board>
void BoardMode::OpenBoard() const {
  ReplaceHome(Veltrane::UIScreen::Load(_setup.Screen), true, [this](Veltrane::UIScreen& screen) {
    screen.Host().GetComponent<BoardSceneController>()->Init<Board>(std::make_shared<StandardModeHandlers>(*this),
                                                                    CurrentLevel());
  });
}

int BoardMode::MaxLevel() const {
  return Levels() ? Levels()->GetNumOfLevels() : 0;
}

void WheelMode::StartMode() {
  OpenBoard<NormalBoardController>();
}

void CrosswordMode::StartMode() {
  OpenBoard<CrosswordBoardController>();
}

std::optional<std::string> BoardMode::NotificationHintWord() const {
  const auto saved = Player().SavedLevel;
  const auto level = saved && Levels() ? Levels()->GetLevel(saved->Level, 0) : nullptr;
  if (!level) return std::nullopt;
  std::vector<std::string> words;
  for (const auto& [word, placed] : level->Words) words.push_back(word);
  return FirstMissing(words, saved->WordsFound);
}

std::shared_ptr<Veltrane::CurrencySetReward> BoardMode::RewardOf(int level) const {
  const auto model = Levels() ? Levels()->GetLevel(level, 0) : nullptr;
  return model ? model->Reward : nullptr;
}

int WheelMode::GetChapterStartLevel(int currentLevel) const {
  return BoardMode::GetChapterStartLevel(currentLevel <= 2 ? 1 : currentLevel);  // level 2 never starts one
}

void WheelMode::CheatJumpLevel(int level) {
  Player().Level = level;
  Player().DeleteSavedLevel();
}

void CrosswordMode::CheatJumpLevel(int level) {
  Player().LevelUp(level);
  Player().DeleteSavedLevel();
}

}  // namespace Zelkin
