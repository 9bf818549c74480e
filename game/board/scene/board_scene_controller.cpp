/*
 * Runs a board screen from its first level until it gives way to another screen. Init must provide
 * the board before OnStart, which connects events and views and only then loads a level. Starting,
 * advancing and replaying all pass through LoadLevel, which picks the level from CurrentLevel and
 * _currentLevelModelIndex. Leaving goes from QuitLevel through the board to BeginExit and the Exit
 * routine, and _isLeaving then blocks further loads and exits.
 */
#include "game/board/scene/board_scene_controller.h"

#include "engine/frame/loop.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/board/animation/base_board_animation_manager.h"
#include "game/board/animation/board_animator.h"
#include "game/board/combo/combo_controller.h"
#include "game/board/controller/crossword_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/feedback/board_text_feedback_controller.h"
#include "game/board/feedback/message_system_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/board/hints/hint_arrow_controller.h"
#include "game/board/hints/hint_manager.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/power_ups/board_power_ups.h"
#include "game/board/tiles/collectible_spawner.h"
#include "game/board/tiles/custom_tile.h"
#include "game/board/timer/time_left_controller.h"
#include "game/board/travel/traveling_letters.h"
#include "game/features/ads/video/contracts.h"
#include "game/features/boosts/boost_view_model.h"
#include "game/features/combos/ws_combo_view_model.h"
#include "game/features/themes/player_tile_reward_provider.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/ui/hud/top_bar_activator.h"
#include "game/ui/hud/top_bar_screen_controller.h"
#include "game/ui/navigation/back_button_manager.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;
using Veltrane::UIScreen;
using Veltrane::UIScreenManagerExtension;

namespace {

constexpr const char* kBackKeyLock = "BoardSceneController";
constexpr float kControlFadeTime = 0.3f;
constexpr float kQuitDelay = 0.2f;

Veltrane::IUIScreenManager& Screens() {
  return *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
}

/// It comes at once, since the level fades in as a whole, and goes with a short fade.
void ShowControl(Engine::SceneObject& control, bool show) {
  auto& group = control.GetOrAddComponent<Engine::CanvasGroup>();
  // A fade still running would deactivate the control at its end, even if it had been shown again
  // meanwhile.
  Engine::TweensOf(&group).Kill();
  // Input stops at once on hiding, although the control stays visible for the 0.3 seconds of the
  // fade.
  group.BlocksRaycasts = show;
  if (show) {
    // An earlier fade may have left the alpha at 0, so activating the control alone would not make
    // it visible.
    group.Alpha = 1;
    control.SetActive(true);
  } else {
    Engine::FadeTo(group, 0, kControlFadeTime).OnComplete(Engine::Tied(&control, [&control] {
      control.SetActive(false);
    }));
  }
}

}  // namespace

// Many fields are reached through _config, so the scene fills the same struct that LoadLevel
// passes to the board.
void BoardSceneController::Describe(Engine::TypeBuilder<BoardSceneController>& type) {
  using Self = BoardSceneController;
  using Views = BoardConfigData;
  type.Base<Component>()
      .Field("tilePrefab", &Self::_config, &Views::TilePrefab)
      .Field("tilesBackLayer", &Self::_config, &Views::TilesBackLayer)
      .Field("tilesFrontLayer", &Self::_config, &Views::TilesFrontLayer)
      .Field("boardAnimator", &Self::_config, &Views::BoardAnimator)
      .Field("letterSelector", &Self::_config, &Views::LetterSelector)
      .Field("boardFxContainer", &Self::_config, &Views::BoardFxContainer)
      .Field("boardLetterRevealFxContainer", &Self::_config, &Views::BoardLetterRevealFxContainer)
      .Field("collectibleSpawner", &Self::_config, &Views::CollectibleSpawner)
      .Field("crosswordWordController", &Self::_config, &Views::CrosswordWordController)
      .Field("endLevelScreen", &Self::_config, &Views::GenericEndLevelScreen)
      .Field("messageSystemController", &Self::_config, &Views::MessageSystemController)
      .Field("comboController", &Self::_config, &Views::ComboController)
      .Field("comboViewModel", &Self::_config, &Views::ComboViewModel)
      .Field("travelingLetterPrefab", &Self::_config, &Views::TravelingLetterPrefab)
      .Field("travelingLetterHintPrefab", &Self::_config, &Views::TravelingLetterHintPrefab)
      .Field("travelingLetterForLetterSelection", &Self::_config, &Views::TravelingLetterForLetterSelection)
      .Field("boostViewModel", &Self::_boostViewModel)
      .Field("powerUps", &Self::_powerUps)
      .Field("arrowPrefab", &Self::_arrowPrefab)
      .Field("hintLayer", &Self::_hintLayer)
      .Field("boardTextFeedbackController", &Self::_boardTextFeedbackController)
      .Required(&Self::_backButtonManager)
      .Required(&Self::_trackingManager)
      .Field("timeLeftController", &Self::_timeLeftController)
      .Field("controls", &Self::_controls)
      .Field("comingsoonPopup", &Self::_comingsoonPopup)
      .Operation("ReplayCurrentLevel", &Self::ReplayCurrentLevel);
}

void BoardSceneController::Init(std::shared_ptr<EventModeHandlers> eventModeHandlers, int level,
                                const BoardMaker& makeBoard) {
  _eventModeHandlers = std::move(eventModeHandlers);
  CurrentLevel = level;
  // The maker receives this controller, so the handlers and the level number are stored before it
  // runs.
  _board = makeBoard(*this);
}

UIScreen& BoardSceneController::Screen() const {
  return Host().Need<UIScreen>();
}

void BoardSceneController::OnStart() {
  if (!_board) throw std::logic_error("A board screen must be initialized before it is shown");
  _board->OnStartLevel += Method<&BoardSceneController::StartGameTracking>(this);
  _board->OnEndLevel += Method<&BoardSceneController::EndGameTracking>(this);
  // The controls come when a level starts and go before the success animations; true means show,
  // whatever the method's name suggests.
  _board->OnStartLevel += Engine::Tied(this, [this] { HideKeyBoard(true); });
  _board->OnLevelSuccessBeforeAnimations += Engine::Tied(this, [this] { HideKeyBoard(false); });
  _board->OnLevelFailedBeforeAnimations += Method<&BoardSceneController::FailLevel>(this);
  _config.BoardAnimator->OnLevelIntroComplete +=
      Method<&Zelkin::BaseBoardController::SetIntroAnimationsEnded>(_board.get());
  Services::Get().Resolve<IGameVideoAdsManager>()->OnInterstitialAdsStateUpdate +=
      Engine::Tied(this, [this](Veltrane::AdTypeState oldState, Veltrane::AdTypeState) {
        // Only a change out of Showing matters: the ad has ended, and the level's music starts
        // again.
        if (oldState != Veltrane::AdTypeState::Showing) return;
        _eventModeHandlers->MusicHandler->PlayLevelMusic(_eventModeHandlers->BoardModifier->AmbianceMusic());
      });
  // The views subscribe and the hint manager is made before the first level loads, so both are
  // ready for its events.
  StartViews();

  const auto saved = _eventModeHandlers->SaveLevelHander->SavedLevel();
  // A save counts only for this level. With level 12 saved at index 2, opening level 12 uses index
  // 2, and opening level 13 uses 0.
  _currentLevelModelIndex = saved && saved->Level == CurrentLevel ? saved->LevelModelIndex : 0;
  LoadLevel();
}

void BoardSceneController::StartViews() {
  if (_boardTextFeedbackController) _boardTextFeedbackController->Init(_board->WordValidationManager());
  if (_config.MessageSystemController) _config.MessageSystemController->Host().SetActive(false);
  _config.BoardAnimator->OnLevelAppearAnimationFinished +=
      Method<&BoardSceneController::OnEnterAnimationFinished>(this);

  // The arrow starts without a target. The power-up's hint button becomes the target if there are
  // power-ups, and an active hint boost then replaces it.
  HintManager::Views arrow{_arrowPrefab, _hintLayer, nullptr};
  if (_powerUps) {
    _powerUps->Init(*_board);
    arrow.Target = _powerUps->HintButton();
  }
  if (_boostViewModel) {
    auto* boost = _boostViewModel->GetBoostViewMode(CommodityType::BOOST_HINT);
    if (boost && _boostViewModel->Host().IsActiveSelf()) arrow.Target = boost;
    _boostViewModel->OnBoostViewTransitionInComplete +=
        Method<&BoardSceneController::OnBoostViewTransitionInComplete>(this);
    _board->OnEndLevel += Method<&BoostViewModel::TransitionOut>(_boostViewModel.Get());
  }
  // Made last, when the arrow's target is settled.
  _board->HintManager = std::make_shared<HintManager>(*_board, Screen(), arrow);
}

void BoardSceneController::OnEnterAnimationFinished() {
  // The level may have stopped being in play while its tiles were still appearing.
  if (!_board->IsPlaying()) return;
  // Without boosts there is no second transition to wait for, so the entrance is reported as
  // complete right away.
  if (!_boostViewModel) return OnBoostViewTransitionInComplete();
  _boostViewModel->Init(this);
  _boostViewModel->TransitionIn();
}

void BoardSceneController::OnBoostViewTransitionInComplete() {
  // Set before the event, so listeners that check the flag already find it true. LoadLevel clears
  // it for the next level.
  IsAnimationHintCompleted = true;
  OnGameTransitionInCompleteEvent.Raise();
}

void BoardSceneController::PauseTriviaTimer() {
  if (_timeLeftController) _timeLeftController->Pause();
}

void BoardSceneController::ResumeTriviaTimer() {
  if (_timeLeftController) _timeLeftController->Resume();
}

void BoardSceneController::OnUpdate() {
  // Before Init there is no board to update.
  if (!_board) return;
  _board->BoardGenerator.FollowArea();
  _board->OnSceneUpdate.Raise();
}

void BoardSceneController::OnDestroy() {
  if (!_board) return;
  _eventModeHandlers->MusicHandler->StopAmbianceMusic();
  _board->Close();
  // Exit can be cut short between taking and releasing its lock. Without this the back key would
  // stay locked after the board is gone.
  if (_backButtonManager && _isLeaving) _backButtonManager->RemoveLock(kBackKeyLock);
}

std::shared_ptr<LevelModel> BoardSceneController::GetCurrentLevelModel() const {
  return _eventModeHandlers->LevelProvider->GetLevel(CurrentLevel, _currentLevelModelIndex);
}

std::shared_ptr<LevelModel> BoardSceneController::FindPlayableLevel() {
  if (_board->CurrentGameType == GameType::TRIVIA) return GetCurrentLevelModel();  // its levels are not the mode's
  IGameMode& mode = PlayedMode();
  // Skips levels that are missing or flawed until one can be played or the mode runs out. If level
  // 41 is missing, CurrentLevel becomes 42, the mode jumps to 42 as well, and the loop tries that
  // one. The mode's own progress moves too, so both keep the same number.
  while (!mode.NoMoreLevels()) {
    const std::shared_ptr<LevelModel> level = GetCurrentLevelModel();
    const std::string flaw = level ? level->FindFlaw() : "it is missing";
    if (flaw.empty()) return level;
    LogE(Engine::Format("Level {0} is skipped: {1}", CurrentLevel, flaw));
    mode.CheatJumpLevel(++CurrentLevel);
  }
  return nullptr;
}

std::shared_ptr<const CustomTile> BoardSceneController::EquippedTile() const {
  // This is a reference into the player's model, so an empty id is replaced there too, and tile
  // "1" counts as equipped from then on.
  std::string& id = Services::Get().Resolve<GameDataProxy>()->Model()->EquipTile.TileId;
  if (id.empty()) id = "1";
  return std::make_shared<CustomTile>(Services::Get().Resolve<TileCollectionConfigProvider>()->GetTileById(id, false));
}

void BoardSceneController::LoadLevel() {
  // A next level or replay requested during the exit must not start a new board on a closing
  // screen.
  if (_isLeaving) return;
  const std::shared_ptr<LevelModel> level = FindPlayableLevel();
  // Null means the mode has no playable level left. Nothing of the board has been touched yet.
  if (!level) return ShowComingSoon();

  IsAnimationHintCompleted = false;
  _config.CustomTile = EquippedTile();
  _eventModeHandlers->MusicHandler->PlayLevelMusic(_eventModeHandlers->BoardModifier->AmbianceMusic());
  _config.TilesBackLayer->Host().SetActive(true);
  _config.BoardAnimator->SetTitle(level->Title);
  // The config must be complete by now, since the custom tile chosen above reaches the board
  // through it.
  _board->Init(_config, level, _eventModeHandlers);
  if (_board->CurrentGameType == GameType::MAIN && level->Level == LevelModel::kFirstLevelNumber) {
    _eventModeHandlers->SaveLevelHander->DeleteSavedLevel();  // never resumed: its tutorial needs a fresh board
  }
  // These counts are per level: EndGameTracking reports them, so they start again from zero here.
  LetterSelector().SelectedLetterCount = LetterSelector().FailedSelectedLetterCount = 0;
  _board->OnLevelLoaded();
  if (_timeLeftController) _timeLeftController->OnLevelLoaded(*_board, Screen());
}

void BoardSceneController::ShowComingSoon() {
  HideKeyBoard(false);
  _config.BoardAnimator->SetCanvasAlpha(0);
  // The board has just been made invisible, so the exit skips its animations, either now or once
  // the popup is hidden.
  if (!_comingsoonPopup) return QuitLevel(false, true);
  Screens().PushAndShow(_comingsoonPopup.Get(), false, Engine::Tied(this, [this](UIScreen& popup) {
                          popup.Hidden += Engine::Tied(this, [this](UIScreen&) { QuitLevel(false, true); });
                        }));
}

void BoardSceneController::PlayNextLevel() {
  // The index picks among the models of one level number, so it starts over when the number
  // changes.
  _currentLevelModelIndex = 0;
  ++CurrentLevel;
  LoadLevel();
}

void BoardSceneController::ReplayCurrentLevel() {
  // Asks the provider which model of the same level comes next, so a replay may bring a different
  // board.
  _currentLevelModelIndex =
      _eventModeHandlers->LevelProvider->GetNextModelIndexToPlay(CurrentLevel, _currentLevelModelIndex);
  // The save goes before loading, or the new attempt could resume the one being abandoned.
  FailLevel();
  LoadLevel();
}

void BoardSceneController::FailLevel() {
  // Only the saved progress is dropped; the level number and model index stay as they are.
  _eventModeHandlers->SaveLevelHander->DeleteSavedLevel();
}

// True shows the letter selector, the crossword's word control and the extra controls; false fades
// them out. The last two are optional, hence the null checks.
void BoardSceneController::HideKeyBoard(bool show) {
  ShowControl(LetterSelector().Host(), show);
  if (CrosswordWordController()) ShowControl(CrosswordWordController()->Host(), show);
  for (const auto& control : _controls) {
    if (control) ShowControl(*control, show);
  }
}

void BoardSceneController::StartGameTracking() {
  const auto saved = _board->SavedLevelData();
  // The third argument is true only for saved data that was not newly created, as when a level is
  // resumed.
  _trackingManager->LevelStart(CurrentLevel, CurrentLevel, saved && !saved->NewlyCreated, false,
                               static_cast<int>(_board->LevelModel->Words.size()));
}

void BoardSceneController::EndGameTracking() {
  _trackingManager->LevelEnd(CurrentLevel, CurrentLevel, _board->TimePlayed, true,
                             LetterSelector().FailedSelectedLetterCount, 0, LetterSelector().SelectedLetterCount,
                             static_cast<int>(_board->LevelModel->Words.size()));
}

bool BoardSceneController::OnBackKey() {
  if (_board->WinAnimationPlaying) {
    LogW("BackButton blocked because [BoardSceneController] is playing win animation");
  } else {
    QuitLevel(true);
  }
  return false;  // a level is left in silence
}

void BoardSceneController::QuitLevel(bool playerDriven, bool fastQuit) {
  // Requests are dropped once the exit has begun, and also while the end of the level is playing,
  // so that sequence is not cut off.
  if (_isLeaving || _board->BaseBoardAnimationManager->IsPlayingFinishLevel()) return;
  // The board gets the exit as a callback, so leaving begins only when the board calls it.
  _board->QuitLevel(playerDriven, Engine::Tied(this, [this, fastQuit] { BeginExit(fastQuit); }));
}

void BoardSceneController::BeginExit(bool fastQuit) {
  // Two requests can both pass QuitLevel before either callback runs, because the flag is set only
  // here. The exchange lets the first through and turns the second away.
  if (std::exchange(_isLeaving, true)) return;
  Screen().SetInteractionsEnabled(false);
  if (auto* activator = Host().GetComponent<TopBarActivator>()) activator->IsLeaving = true;
  if (TopBarScreenController* topBar = TopBarScreenController::Find()) topBar->UpdateTopBarScreenOrder();
  // With no tiles on the board there is nothing to animate, so the exit is fast whatever was
  // asked.
  _board->StartLevelRoutine(Exit(fastQuit || _board->TileList.empty()));
}

Engine::Routine BoardSceneController::Exit(bool fastQuit) {
  if (!fastQuit) {
    // Keeps the back key from acting while the tiles leave. OnDestroy releases the lock if the
    // routine does not get that far.
    _backButtonManager->AddLock(kBackKeyLock);
    BaseBoardAnimationManager& animations = *_board->BaseBoardAnimationManager;
    // Animations already running are waited for first, so the disappearance does not start on
    // tiles still in motion.
    co_yield animations.DoOrTimeout(animations.WaitForBoardAnimations(), "wait-anims-level-quit");
    co_yield animations.DoOrTimeout(animations.DisappearAnimationSequence(kQuitDelay), "disappear-anim-level-quit");
    _backButtonManager->RemoveLock(kBackKeyLock);  // what came over the board meanwhile can be closed
  }
  // Something may have opened over the board; closing waits until the board is on top again.
  co_yield UIScreenManagerExtension::UntilOnTop(*this);
  Close();
  // Raised after Close, so listeners run when the next screen has already been requested.
  OnExitBoard.Raise();
}

void BoardSceneController::ClosePopups() {
  if (_config.CollectibleSpawner) _config.CollectibleSpawner->ClearCollectibles();
  // The stack lists the top screen first, so the loop hides what lies over the board and stops at
  // the board itself.
  for (UIScreen* screen : Screens().ScreenStack()) {
    if (screen == &Screen()) break;
    Screens().Hide(screen, true, true);
  }
  if (!Host().IsActiveSelf()) Screens().Show(&Screen());
}

void BoardSceneController::Close() {
  // Home made way for the board; an event's own screen waits below it, hidden.
  const std::vector<UIScreen*> stack = Screens().ScreenStack();
  // The search starts at this screen and so looks only below it. With a popup, the board and a
  // hidden event screen in the stack, it finds the event screen. If none is hidden there, or the
  // board is not in the stack, the result is the end and the player goes home.
  const auto below = std::find_if(std::ranges::find(stack, &Screen()), stack.end(), [this](const UIScreen* screen) {
    return screen != &Screen() && !screen->Host().IsActiveSelf();
  });
  if (below == stack.end()) {
    HomeScreenLoader::ReturnHome();
    return;
  }
  // The stack was copied above, so the screen found stays valid while hiding changes the manager's
  // own list.
  Screens().Hide(&Screen(), true, true);
  Screens().Show(*below, true);
}

void BoardSceneController::TryAddExternalPopup(const PopupPusher& pushExternalPopup) {
  if (!CanAddExternalPopup()) return;
  // Raised before the push, since OnPopupCreated may lower it during that call. When the pusher
  // returns false no popup is coming, so the flag is taken back.
  _creatingExternalPopup = true;
  if (!pushExternalPopup(Method<&BoardSceneController::OnPopupCreated>(this))) _creatingExternalPopup = false;
}

void BoardSceneController::OnPopupCreated(UIScreen& popup) {
  _externalPopup = &popup;
  _creatingExternalPopup = false;
  popup.Remove += Method<&BoardSceneController::RemovePopup>(this);
}

void BoardSceneController::RemovePopup(UIScreen&) {
  // Cleared before the event, so listeners already see the board without an external popup.
  _externalPopup = nullptr;
  OnExternalPopupRemoved.Raise();
}

void BoardSceneController::CheatSolve(const std::string& word) {
  // A crossword needs the word selected before it is validated; for other boards the cast gives
  // null and validation follows directly.
  if (auto* crossword = dynamic_cast<CrosswordBoardController*>(_board.get())) crossword->SelectWord(word, -1);
  _board->ValidateWord(word);
}

void BoardSceneController::CheatSolveOneWord() {
  // The count check protects the access to the first element below.
  if (!_board->IsPlaying() || _board->RemainingWords() == 0) return;
  // Copied, because solving the word changes which words remain.
  const std::string word = _board->GetRemainingWordsToFind()[0]->Word;
  LogI("Not found word: " + word);
  CheatSolve(word);
}

void BoardSceneController::CheatWinLevel() {
  if (!_board->IsPlaying()) return;
  // The level is won by solving its words one by one, not by setting a result.
  for (const WordData* word : _board->GetRemainingWordsToFind()) CheatSolve(word->Word);
}

UseBoostErrorCode BoardSceneController::UseBoost(CommodityType type) {
  // Only the hint boost works on this screen; other types are reported as locked.
  if (type != CommodityType::BOOST_HINT) return UseBoostErrorCode::LOCKED;
  // Success is reported only if a hint was really given, so the caller can tell a used boost from
  // one that found no tile.
  return _board->GiveHintTile() ? UseBoostErrorCode::SUCCESS : UseBoostErrorCode::CANT_FIND_WORD;
}

}  // namespace Zelkin
