/*
 * Runs the board modes as a class hierarchy. BoardMode answers questions about levels, words and
 * rewards through the virtual Player and Levels, WheelMode and CrosswordMode choose the board
 * controller, and six final classes supply the data. Each final class has a config field of its
 * own, which its Parse fills and its Levels reads, so Parse has to come first. StartMode closes
 * the home screen if it is stacked, then pushes the board screen and sets up its controller.
 */
#include "game/modes/entries/board_modes.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/crossword/crossword_board_controller.h"
#include "game/board/handlers/standard_mode_handlers.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/levels/level_model_collection.h"
#include "game/modes/game_mode_manager.h"
#include "game/screens/home/home_screen_controller.h"

namespace Zelkin {

using Veltrane::AttrDic;

namespace {

// The board controller type is chosen at compile time, the screen by its path. The callback holds
// the mode by reference, so the mode must outlive it.
template <class Board>
void OpenBoard(const BoardMode& mode, const char* path) {
  Veltrane::IUIScreenManager* screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  // Home may not be on the stack, in which case there is nothing to close and the board is simply
  // pushed.
  if (auto* home = Veltrane::UIScreenManagerExtension::GetStackedComponent<HomeScreenController>(screens)) {
    Veltrane::UIScreenManagerExtension::CloseScreenOf(*home);
  }
  screens->PushAndShow(Veltrane::UIScreen::Load(path), true, [&mode](Veltrane::UIScreen& screen) {
    screen.Host().GetComponent<BoardSceneController>()->Init<Board>(std::make_shared<StandardModeHandlers>(mode),
                                                                    mode.CurrentLevel());
  });
}

}  // namespace

// Without parsed levels the answer is 0, which GetChapterStartLevel in LevelMode turns into -1.
int BoardMode::MaxLevel() const {
  return Levels() ? Levels()->GetNumOfLevels() : 0;
}

void WheelMode::StartMode() {
  OpenBoard<NormalBoardController>(*this, BoardSceneController::kPrefabPath);
}

// The final class supplies the path through ScreenPath, so a new crossword mode needs no StartMode
// of its own.
void CrosswordMode::StartMode() {
  OpenBoard<CrosswordBoardController>(*this, ScreenPath());
}

std::optional<std::string> BoardMode::NotificationHintWord() const {
  const auto saved = Player().SavedLevel;
  // A missing saved game, missing levels and an unknown level number all end in a null level here,
  // so one check below covers the three.
  const auto level = saved && Levels() ? Levels()->GetLevel(saved->Level, 0) : nullptr;
  if (!level) return std::nullopt;
  std::vector<std::string> words;
  for (const auto& [word, placed] : level->Words) words.push_back(word);
  return FirstMissing(words, saved->WordsFound);
}

std::shared_ptr<Veltrane::CurrencySetReward> BoardMode::RewardOf(int level) const {
  const auto model = Levels()->GetLevel(level, 0);
  return model ? model->Reward : nullptr;
}

// With level 2 passed on as it is, a paying level 1 would make the base answer 2. Passed on as 1,
// the base has no earlier level to look at and answers 1.
int WheelMode::GetChapterStartLevel(int currentLevel) const {
  return BoardMode::GetChapterStartLevel(currentLevel <= 2 ? 1 : currentLevel);  // level 2 never starts one
}

// Assigns the level directly, whereas CrosswordMode goes through LevelUp. Both then delete the
// saved game, which belongs to the level that was left.
void WheelMode::CheatJumpLevel(int level) {
  Player().Level = level;
  Player().DeleteSavedLevel();
}

void CrosswordMode::CheatJumpLevel(int level) {
  Player().LevelUp(level);
  Player().DeleteSavedLevel();
}

// The outer and the inner key are the same word for the two wheel modes; the crossword modes keep
// their entries under "levels".
void CrossedMode::Parse(const AttrDic& config) {
  Config().LevelModelCollection =
      std::make_shared<LevelModelCollection>(config["crossed-levels"]["crossed-levels"].AsDic());
}
PlayerBoardModel& CrossedMode::Player() const {
  return Loaded(_modes.GetPlayerCrossWordModelByTheme());
}
const LevelModelCollection* CrossedMode::Levels() const {
  return Config().LevelModelCollection.get();
}

// Parse and Levels must name the same config field: if only one of them is changed, Levels no
// longer returns what Parse built.
void UncrossedMode::Parse(const AttrDic& config) {
  Config().UncrossedLevelModelCollection =
      std::make_shared<UncrossedLevelModelCollection>(config["uncrossed-levels"]["uncrossed-levels"].AsDic());
}
PlayerBoardModel& UncrossedMode::Player() const {
  return Loaded(_modes.GetPlayerUncrossWordModelByTheme());
}
const LevelModelCollection* UncrossedMode::Levels() const {
  return Config().UncrossedLevelModelCollection.get();
}

void CrosswordCrossedMode::Parse(const AttrDic& config) {
  Config().CrosswordCrossedCollection =
      std::make_shared<LevelModelCollection>(config["crossword-crossed"]["levels"].AsDic());
}
PlayerBoardModel& CrosswordCrossedMode::Player() const {
  return Loaded(_modes.GetPlayerCrosswordCrossedModelByTheme());
}
const LevelModelCollection* CrosswordCrossedMode::Levels() const {
  return Config().CrosswordCrossedCollection.get();
}

// Builds the Quarrick collection, which Levels hands out as its base type, so BoardMode needs no
// special case for it.
void CrosswordUncrossedMode::Parse(const AttrDic& config) {
  Config().CrosswordUncrossedCollection =
      std::make_shared<QuarrickLevelModelCollection>(config["crossword-uncrossed"]["levels"].AsDic());
}
PlayerBoardModel& CrosswordUncrossedMode::Player() const {
  return Loaded(_modes.GetPlayerCrosswordUncrossedModelByTheme());
}
const LevelModelCollection* CrosswordUncrossedMode::Levels() const {
  return Config().CrosswordUncrossedCollection.get();
}

void VessenThemeWheelMode::Parse(const AttrDic& config) {
  Config().VessenThemeWheelCollection =
      std::make_shared<LevelModelCollection>(config["vessen-theme-wheel"]["levels"].AsDic());
}
PlayerBoardModel& VessenThemeWheelMode::Player() const {
  return Loaded(_modes.GetPlayerVessenThemeWheelModelByTheme());
}
const LevelModelCollection* VessenThemeWheelMode::Levels() const {
  return Config().VessenThemeWheelCollection.get();
}

void VessenThemeHintWheelMode::Parse(const AttrDic& config) {
  Config().VessenThemeHintWheelCollection =
      std::make_shared<LevelModelCollection>(config["vessen-theme-hint-wheel"]["levels"].AsDic());
}
// The progress is looked up by theme on each call, so a change of theme takes effect with the next
// one.
PlayerBoardModel& VessenThemeHintWheelMode::Player() const {
  return Loaded(_modes.GetPlayerVessenThemeHintWheelModelByTheme());
}
const LevelModelCollection* VessenThemeHintWheelMode::Levels() const {
  return Config().VessenThemeHintWheelCollection.get();
}

}  // namespace Zelkin
