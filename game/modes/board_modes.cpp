/*
 * Sets up the six modes that are played on the board screen and implements what they share. Each
 * mode is one Setup, which says where its levels sit in the configuration document, how to build
 * them, where its progress lies and which screen to load. Parse stores the built levels in the
 * config, and the queries about levels, words and rewards read them back from there, so they have
 * nothing to report before it has run. StartMode loads the screen and gives its controller the
 * handlers and the current level.
 */
#include "game/modes/board_modes.h"

#include "game/board/controller/crossword_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/modes/replace_home.h"
#include "game/modes/standard_mode_handlers.h"

namespace Zelkin {

using Veltrane::AttrDic;

namespace {

// Builds the given collection type but returns it as the base type, so that each instance fits the
// plain function pointer Setup::MakeLevels.
template <class Collection>
std::shared_ptr<LevelModelCollection> ReadLevels(const AttrDic& entries) {
  return std::make_shared<Collection>(entries);
}

// Takes the member of GameModel as a template argument. Each instance is therefore a function of
// its own without captures, which Setup::Player can hold as a plain pointer.
template <auto Dictionary>
PlayerBoardModel& ProgressIn(GameModel& model, ThemeMode theme) {
  return (model.*Dictionary).ForTheme(theme);
}

}  // namespace

// Designated initializers must follow the order in which Setup declares its members. A member left
// out keeps its default, so a mode has chapters unless its entry says otherwise.
void AddBoardModes(GameModeManager& modes) {
  using enum GameMode;
  using Setup = BoardMode::Setup;
  modes.Add<WheelMode>(CROSSED,
                       Setup{.Screen = BoardSceneController::kPrefabPath,
                             .Section = "crossed-levels",
                             .Key = "crossed-levels",
                             .MakeLevels = ReadLevels<LevelModelCollection>,
                             .Player = ProgressIn<&GameModel::EnjinCrossWordModels>,
                             .Traits = {.ShortestWord = 3, .WordTutorials = {"CrossedTutorial", "CrossedTutorial02"}}});
  modes.Add<WheelMode>(UNCROSSED, Setup{.Screen = BoardSceneController::kPrefabPath,
                                        .Section = "uncrossed-levels",
                                        .Key = "uncrossed-levels",
                                        .MakeLevels = ReadLevels<UncrossedLevelModelCollection>,
                                        .Player = ProgressIn<&GameModel::EnjinUncrossWordModels>,
                                        .Traits = {.WordTutorials = {"UncrossedTutorial"}}});
  modes.Add<CrosswordMode>(CROSSWORD_CROSSED, Setup{.Screen = "WheelBoard/BoardMainCrossword",
                                                    .Section = "crossword-crossed",
                                                    .Key = "levels",
                                                    .MakeLevels = ReadLevels<LevelModelCollection>,
                                                    .Player = ProgressIn<&GameModel::EnjinCrossWordCrossedModels>,
                                                    .HasChapters = false,
                                                    .Traits = {.NumbersClues = true}});
  // HasChapters is not set here, so this is the one crossword mode in the list that has chapters.
  modes.Add<CrosswordMode>(QUARRICK, Setup{.Screen = "WheelBoard/BoardMainCrosswordKeyboard",
                                           .Section = "crossword-uncrossed",
                                           .Key = "levels",
                                           .MakeLevels = ReadLevels<QuarrickLevelModelCollection>,
                                           .Player = ProgressIn<&GameModel::EnjinCrossWordUnCrossedModels>});
  modes.Add<CrosswordMode>(VESSEN_THEME_WHEEL, Setup{.Screen = "WheelBoard/BoardMainCrosswordTheme",
                                                     .Section = "vessen-theme-wheel",
                                                     .Key = "levels",
                                                     .MakeLevels = ReadLevels<LevelModelCollection>,
                                                     .Player = ProgressIn<&GameModel::VessenThemeWheelModels>,
                                                     .HasChapters = false});
  modes.Add<CrosswordMode>(VESSEN_THEME_HINT_WHEEL, Setup{.Screen = "WheelBoard/BoardMainCrosswordThemeHint",
                                                          .Section = "vessen-theme-hint-wheel",
                                                          .Key = "levels",
                                                          .MakeLevels = ReadLevels<LevelModelCollection>,
                                                          .Player = ProgressIn<&GameModel::VessenThemeHintWheelModels>,
                                                          .HasChapters = false});
}

// Looks up model and theme on every call. Don't hold on to the reference across a change of theme,
// or it goes on pointing at the progress of the earlier one.
PlayerBoardModel& BoardMode::Player() const {
  return _setup.Player(Loaded(_modes.Model()), Config().GameModeData.Theme);
}

// The pointer is borrowed from the config, and the next Parse replaces the collection behind it.
const LevelModelCollection* BoardMode::Levels() const {
  return Config().LevelModelCollection.get();
}

// Every board mode writes to this same config field, so the levels of the mode parsed last replace
// those of the one before.
void BoardMode::Parse(const AttrDic& config) {
  Config().LevelModelCollection = _setup.MakeLevels(config[_setup.Section][_setup.Key].AsDic());
}

// The template is defined in this source file, so it can be instantiated only here, as the two
// StartMode methods do. The callback captures this and asks for the current level when it runs, so
// the mode must still exist by then.
template <class Board>
void BoardMode::OpenBoard() const {
  ReplaceHome(Veltrane::UIScreen::Load(_setup.Screen), true, [this](Veltrane::UIScreen& screen) {
    screen.Host().Need<BoardSceneController>().Init<Board>(std::make_shared<StandardModeHandlers>(*this),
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

// Gives the first word, in the order of the level's own list, that the saved game has not found
// yet. There is none without a saved game, without parsed levels, or when the saved level number
// matches no level.
std::optional<std::string> BoardMode::NotificationHintWord() const {
  const auto saved = Player().SavedLevel;
  const auto level = saved && Levels() ? Levels()->GetLevel(saved->Level, 0) : nullptr;
  if (!level) return std::nullopt;
  std::vector<std::string> words;
  for (const auto& [word, placed] : level->Words) words.push_back(word);
  return FirstMissing(words, saved->WordsFound);
}

// Null when no levels are parsed or the number matches no level, as well as when the level itself
// has no reward.
std::shared_ptr<Veltrane::CurrencySetReward> BoardMode::RewardOf(int level) const {
  const auto model = Levels() ? Levels()->GetLevel(level, 0) : nullptr;
  return model ? model->Reward : nullptr;
}

// Levels 1 and 2, and anything lower, are looked up as level 1; level 3 is the first that is
// passed on unchanged.
int WheelMode::GetChapterStartLevel(int currentLevel) const {
  return BoardMode::GetChapterStartLevel(currentLevel <= 2 ? 1 : currentLevel);  // level 2 never starts one
}

void WheelMode::CheatJumpLevel(int level) {
  // Sets the number directly and then drops the saved game. That game carries its own level
  // number, so if it were kept, NotificationHintWord would go on offering words of the level that
  // was left.
  Player().Level = level;
  DropProgress();
}

}  // namespace Zelkin
