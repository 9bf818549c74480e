/*
 * Runs a level from its set-up to its end. CommonInit clears what the previous level left, then
 * runs SetUpLevel between the start stages and the initialized stages. Spelled words go to the
 * validation manager and come back through OnWordValidated, while words that hints or crossing
 * letters have filled join at AcceptWord, which starts one OnWordFound routine per word. These
 * routines can overlap, so _wordsBeingRevealed tells which of them may finish the level.
 * _isPlaying gates the acceptance of words, and progress is copied to the saved level along the
 * way.
 */
#include "game/board/controller/base_board_controller.h"

#include <algorithm>

#include "engine/sound/sounds.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/board/animation/base_board_animation_manager.h"
#include "game/board/combo/combo_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/board/hints/timed_hint_manager.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/layout/saved_tiles.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/board/tiles/collectible_spawner.h"
#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"
#include "game/features/combos/ws_combo_view_model.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/player/ads_source.h"
#include "game/model/progress/saved_level_model.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

using Engine::Method;
using Engine::Routine;
using Veltrane::Services;

BaseBoardController::BaseBoardController(Zelkin::BoardSceneController& boardSceneController, GameType gameType)
    : BoardContext(gameType), BoardSceneController(boardSceneController) {
  SetAnimationManager(std::make_shared<Zelkin::BaseBoardAnimationManager>(*this));
  RegisterRevealHandler(_classicRevealHandler);
  Zelkin::WordValidationManager& words = WordValidationManager();
  WordValidatorTracker = std::make_shared<Zelkin::WordValidatorTracker>(words);
  words.BeforeWordValidation() += Method<&BaseBoardController::BeforeWordValidation>(this);
  words.OnWordValidated() += Method<&BaseBoardController::OnWordValidated>(this);
}

BaseBoardController::~BaseBoardController() = default;

void BaseBoardController::SetAnimationManager(std::shared_ptr<Zelkin::BaseBoardAnimationManager> animations) {
  // The initialization list holds plain pointers, so the old manager has to leave it before the
  // assignment below can free it.
  if (BaseBoardAnimationManager) BaseBoardInitializationManager.RemoveOnInitializedManager(*BaseBoardAnimationManager);
  BaseBoardAnimationManager = std::move(animations);
  BaseBoardAnimationManager->OnEntered += Method<&BaseBoardController::OnEnterAnimationFinished>(this);
  BaseBoardAnimationManager->OnLevelFinished += Method<&BaseBoardController::OnLevelFinished>(this);
}

void BaseBoardController::Init(const BoardConfigData& config, std::shared_ptr<Zelkin::LevelModel> level,
                               std::shared_ptr<Zelkin::EventModeHandlers> eventModeHandlers) {
  Config = config;
  LevelModel = std::move(level);
  EventModeHandlers = std::move(eventModeHandlers);
  // Comes last, because the set-up reads the level and the handlers stored above.
  CommonInit();
}

void BaseBoardController::CommonInit() {
  StopLevelRoutines();
  // A word routine stopped midway never reaches its decrement. Without this reset the count would
  // stay above zero and the new level could not be won.
  _wordsBeingRevealed = 0;
  _isInputHeld = false;
  if (WheelModeManager) WheelModeManager->Stop();
  WheelModeManager = EventModeHandlers->GameModeFactory->CreateGameModeManager(*LevelModel, *this);
  if (!WheelModeManager) WheelModeManager = std::make_shared<DailyPuzzleWheelModeManager>(*this);

  // The wheel manager must exist by now, since SetUpLevel asks it whether an ad may play.
  BaseBoardInitializationManager.Initialize([this] { SetUpLevel(); });

  UpdateSavedLevelData();
  const auto saved = SavedLevelData();
  WordValidatorTracker->SetSavedLevelModel(saved);
  // Set before the timer starts, so a resumed level counts on from its saved seconds.
  TimePlayed = saved ? saved->TimePlayed : 0;
  StartLevelRoutine(UpdateTimePlayed());
  StartHelpers();
}

void BaseBoardController::StartHelpers() {
  const Zelkin::GameConfig& config = GameConfig();
  _timedHintManager = std::make_shared<TimedHintManager>(
      Method<&BaseBoardController::GiveHintTile>(this), OnSceneUpdate, config.GetGlobal("timed_hint_interval"),
      LevelModel->SharedData->Type, WheelModeManager->IsTimedHintAllowed());

  if (Config.ComboController) Config.ComboController->Init(*this, CurrentGameType == GameType::MAIN);
  _combo = 0;
  _comboFeatureEnabled =
      Config.ComboViewModel && config.GetGlobal(config.GameModeData.Key(KeyConstants::COMBO_FEATURE_ENABLE)).ToBool();
}

void BaseBoardController::CountCombo(bool isCorrect) {
  // Three wanted words in a row give 1, 2, 3. Any other outcome sets the count back to 0, and the
  // view model is not told of that.
  _combo = isCorrect ? _combo + 1 : 0;
  if (isCorrect && _comboFeatureEnabled) Config.ComboViewModel->OnComboChanged(_combo);
}

void BaseBoardController::LayOutLevel() {
  WordsFound.clear();
  Config.LetterSelector->Init(*LevelModel, *this);
  BoardGenerator.GenerateBoard();
  BaseBoardAnimationManager->Initialize();
}

void BaseBoardController::SetUpLevel() {
  if (Config.CollectibleSpawner) Config.CollectibleSpawner->Init(WordValidationManager());
  LayOutLevel();
  OnEnterLevel();
  // Must precede OnStartLevel: ValidateWord and AcceptWord ignore words while this is false, so a
  // listener could not have one taken.
  _isPlaying = true;
  WinAnimationPlaying = false;
  OnStartLevel.Raise();
  TrackLevelStart();
  if (WheelModeManager->AutoPlayInterstitialVideoAllowed()) TryPlayInterstitialAds();
}

void BaseBoardController::OnEnterLevel() {
  // A new list instead of a cleared one, so whoever still shares the previous level's list keeps
  // its words.
  BonusWordsList = std::make_shared<std::vector<std::string>>();
  ISaveLevelHander& handler = *EventModeHandlers->SaveLevelHander;
  if (handler.CanSaveLoadLevel()) handler.SaveLevel(*LevelModel, TileBoard, WordsFound, BonusWordsList, *this);
}

bool BaseBoardController::TakesInput() const {
  return _isPlaying && !_isInputHeld && BaseBoardAnimationManager->HasEntered();
}

void BaseBoardController::OnEnterAnimationFinished() {
  // A restored level can already be complete when its tiles have entered, with no further word to
  // trigger the win.
  if (LevelCompleteValidator.CheckLevelCompleted()) {
    LevelWin();
  } else {
    HighlightLastWord();
  }
  EnterAnimationFinished.Raise();
  CompleteShownWords();  // the player may have left before one was taken
}

Routine BaseBoardController::UpdateTimePlayed() {
  for (;;) {
    co_yield Routine::Seconds{1};
    // Tested after the wait, so a second during which the level ended is not counted. The routine
    // then ends for good, and CommonInit starts another for the next level.
    if (!_isPlaying) co_return;
    ++TimePlayed;
    if (const auto saved = SavedLevelData()) saved->TimePlayed = TimePlayed;
  }
}

void BaseBoardController::ValidateWords(const std::vector<std::string>& words) {
  for (const std::string& word : words) ValidateWord(word);
}

void BaseBoardController::ValidateNextWords(const std::vector<std::string>& words) {
  // At most one word is validated. If the first of three is already found, the second is tried and
  // the third is left alone.
  const auto next = std::ranges::find_if(words, [&](const std::string& word) { return !IsWordAlreadyFound(word); });
  if (next != words.end()) ValidateWord(*next);
}

std::string BaseBoardController::GetWordFromTile(const Tile& tile) const {
  // Complete lines are passed over, so where two words cross on the tile the one still lacking
  // letters is chosen; if both do, the one across wins.
  const auto isIncomplete = [](const TileRun& tiles) { return !std::ranges::all_of(tiles, &Tile::IsLetterRevealed); };
  for (const std::string& word : WordsFinder.GetWordsForTile(tile, isIncomplete)) {
    if (HasThisWord(word)) return word;
  }
  LogE("Should have at least one");
  return "";
}

void BaseBoardController::ValidateWord(const std::string& word) {
  if (!_isPlaying) return;
  // The outcome comes back through OnWordValidated, which the constructor subscribed.
  WordValidationManager().Validate(word);
  UpdateSavedLevelData();
}

void BaseBoardController::OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word) {
  const bool isInBoard = result == WordValidationResult::InBoard;
  // Being in the board is not enough: the word must also be wanted at this moment. This is settled
  // before AcceptWord, which can change the answer by listing the word as found.
  const bool isCorrect = isInBoard && IsWanted(word);
  CountCombo(isCorrect);
  if (isCorrect) AcceptWord(word);
  // The first test keeps a word that was accepted just above from being shown as a repeated one.
  if (!isInBoard && IsWordAlreadyFound(word)) {
    const WordData& found = LevelModel->Words.at(word);
    for (Tile* tile : GetWordTiles(found)) tile->AlreadyFound(found.Direction);
  }
  Engine::Sounds::Get().Feel(isInBoard ? Engine::Haptic::Success : Engine::Haptic::Failure);
  Config.LetterSelector->OnWordValidated(result, userWritten, word);  // last: it asks whether the word was taken
}

void BaseBoardController::CompleteWord(const std::string& word) {
  // AcceptWord still refuses a word that is not in the level or is already found.
  if (!IsWanted(word)) return AcceptWord(word);  // the input would hear that the player spelled a wrong word
  if (!_isPlaying) return;
  WordValidationManager().InvokeValidatedWord(ConnectActionStatus::CORRECT_WORD, word);
  UpdateSavedLevelData();
}

bool BaseBoardController::IsShown(const WordData& word) const {
  // True as well for a word that has no tiles, since nothing in it is unrevealed.
  return std::ranges::all_of(GetWordTiles(word), &Tile::IsLetterRevealed);
}

void BaseBoardController::CompleteShownWords() {
  // The remaining words are gathered into a list of their own, so accepting one may extend
  // WordsFound during the loop.
  for (const WordData* word : GetRemainingWordsToFind()) {
    if (IsShown(*word)) AcceptWord(word->Word);
  }
}

void BaseBoardController::AcceptWord(const std::string& word) {
  const WordData* wordData = LevelModel->Words.Find(word);
  // The same word can arrive from the input, from a hint and from CompleteShownWords; the last
  // test lets it through once.
  if (wordData && _isPlaying && !IsWordAlreadyFound(word)) StartLevelRoutine(OnWordFound(*wordData));
}

// Records the word, reveals its tiles one by one, then decides how the level goes on. The word is
// taken by value because the routine outlives its caller's reference across the pauses.
Routine BaseBoardController::OnWordFound(WordData word) {
  ++_wordsBeingRevealed;
  // Listed before the first pause, so that a second report of the word during the reveal is
  // refused.
  WordsFound.push_back(word.Word);
  if (Config.ComboController) Config.ComboController->ValidWords(1);
  UpdateSavedLevelDataWithWord(word.Word);
  // References instead of plain pointers, because a tile may be destroyed during the pauses; each
  // is tested again before its reveal.
  std::vector<Engine::Ref<Tile>> tiles;
  for (Tile* tile : GetWordTiles(word)) {
    tile->MarkedForReveal = true;
    tiles.emplace_back(tile);
  }
  SaveProgress();
  Engine::Sounds::Get().Play(AudioIds::kSfxPositive);
  OnWordFoundSignal.Raise(word);
  RevealCorrectAnswer();
  TryLoadInterstitialVideo();

  const float pause = WheelModeManager->View().InitiatePauseBeforeTileTravelAnimation(word);
  if (pause > 0) co_yield Routine::Seconds{pause};
  for (const Engine::Ref<Tile>& tile : tiles) {
    // The loop variable is a reference, so comparing addresses finds the last entry. Its hook runs
    // before that tile is revealed.
    if (&tile == &tiles.back()) OnLastTileCompleteRevealAnim(word);
    if (tile) tile->RevealWord();
    // The wait follows the last tile too: five letters at the default 0.1 seconds take 0.5
    // seconds.
    co_yield Routine::Seconds{Config.SecondsBetweenLettersReveal};
  }
  --_wordsBeingRevealed;
  OnWordRevealAnimationFinished.Raise(word);
  if (WordTutorial.IsTutorialActive) {
    WordTutorial.ForceCompleteTutorial(word.Word, Config.LetterSelector->CorrectWordTutorial);
  }
  if (!_isPlaying) co_return;

  // Has to come before the checks below: the letters just revealed may fill crossing words, and
  // their routines raise the count that those checks read.
  CompleteShownWords();
  if (LevelCompleteValidator.CheckLevelCompleted()) {
    // When two words overlap, the first to end sees a count of 1 and leaves the win to the second,
    // which sees 0.
    if (_wordsBeingRevealed == 0) LevelWin();  // else the word that ends last does
  } else if (LevelCompleteValidator.GetLevelCompleteStatus() == LevelCompleteStatus::NOT_COMPLETE) {
    SaveProgress();  // what lay on its tiles is collected
    OnWordsLeft();
  } else if (_wordsBeingRevealed == 0) {
    Zelkin::BaseBoardAnimationManager& animations = *BaseBoardAnimationManager;
    co_yield animations.DoOrTimeout(animations.WaitForBoardAnimations(), "wait-anims-step-completed");
    // Asked again because the level may have ended during the wait.
    if (_isPlaying) OnNextQuestion();
  }
}

void BaseBoardController::HighlightLastWord() {
  constexpr float kStagger = 0.2f;
  const auto remaining = GetRemainingWordsToFind();
  if (remaining.size() != 1 || !WheelModeManager->IsHighlightLastWordAllowed()) return;
  float delay = 0;
  for (Tile* tile : GetWordTiles(*remaining[0])) {
    // Shown letters take no share of the delay: if the first and third of three letters are
    // hidden, they get 0 and 0.2 seconds.
    if (tile->IsLetterRevealed()) continue;
    tile->Highlight(delay);
    delay += kStagger;
  }
}

void BaseBoardController::UpdateSavedLevelData() {
  // An empty grid, as after Reset, is not written over the saved tiles.
  if (const auto saved = SavedLevelData(); saved && !TileBoard.empty()) UpdateBoardState(*saved, TileBoard);
}

void BaseBoardController::UpdateSavedLevelDataWithWord(const std::string& word) {
  // The saved level has a word list of its own, so each found word is added here besides
  // WordsFound. SaveProgress brings it to the disk.
  if (const auto saved = SavedLevelData()) saved->WordsFound.push_back(word);
}

void BaseBoardController::SaveProgress() {
  // Without a saved level the proxy is not asked to save either.
  if (!SavedLevelData()) return;
  UpdateSavedLevelData();
  Services::Get().Resolve<GameDataProxy>()->Save();
}

void BaseBoardController::Load() {
  const auto saved = SavedLevelData();
  // A mode that keeps no saved level stays with the freshly laid out board.
  if (!saved) return;
  saved->LoadWords(WordsFound, *LevelModel, BonusWordsList);
  LoadBoardState(*saved, TileBoard, *LevelModel);
  SetCollectibles(*saved, TileBoard, Collectibles);
}

void BaseBoardController::FillGameTrackingInformation(Veltrane::AttrDic& gameData) const {
  gameData.Set("current_level", LevelModel->Level);
}

AdsSource BaseBoardController::GetAdsSource() const {
  return AdsSource::PushLevelEnd;
}

void BaseBoardController::TryLoadInterstitialVideo() {
  // The word just found is already counted. With a setting of 2, loading is requested at 2, 1 and
  // 0 remaining words and skipped at 3.
  if (RemainingWords() > GameConfig().VideoAdsConfigCollection->AdsModel().InterstitialRemainingWordsLoading) return;
  Services::Get().Resolve<InterstitialAdsManager>()->LoadVideo(GetAdsSource(), CurrentGameType, GetAdsCurrentLevel(),
                                                               true);
}

bool BaseBoardController::TryPlayInterstitialAds() {
  return Services::Get().Resolve<InterstitialAdsManager>()->PlayVideo(GetAdsSource(), CurrentGameType,
                                                                      LevelModel->Level);
}

}  // namespace Zelkin
