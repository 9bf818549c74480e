#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/object/event.h"
#include "engine/scene/component.h"
#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/board/context/board_config_data.h"
#include "game/features/boosts/game_view_model.h"
#include "game/ui/tutorial/stable_for_tutorial.h"

namespace Zelkin {

class BackButtonManager;
class BaseBoardController;
class BoardPowerUps;
class BoardTextFeedbackController;
class BoostViewModel;
class EventModeHandlers;
class HintArrowController;
class LevelModel;
class TimeLeftController;
class TrackingManager;

/// The screen of every board mode. A mode pushes its template and calls an Init; from then on the screen holds one
/// board controller, loads level after level into it, tracks them, and leads home when the player leaves.
class BoardSceneController final : public Engine::Component,
                                   public IGameViewModel,
                                   public Veltrane::IBackKeyHandler,
                                   public IStableForTutorialVerifierComponent {
 public:
  static void Describe(Engine::TypeBuilder<BoardSceneController>& type);
  /// The template of the boards without clues.
  static constexpr const char* kPrefabPath = "WheelBoard/BoardMain";
  using BoardMaker = std::function<std::shared_ptr<Zelkin::BaseBoardController>(BoardSceneController&)>;

  /// Before the screen starts.
  void Init(std::shared_ptr<EventModeHandlers> eventModeHandlers, int level, const BoardMaker& makeBoard);
  template <class Board>
  void Init(std::shared_ptr<EventModeHandlers> eventModeHandlers, int level) {
    Init(std::move(eventModeHandlers), level,
         [](BoardSceneController& scene) { return std::make_shared<Board>(scene); });
  }

  Zelkin::BaseBoardController& BaseBoardController() const { return *_board; }
  LetterSelectorBase& LetterSelector() const { return *_config.LetterSelector; }
  /// Null on boards without clues.
  Zelkin::CrosswordWordController* CrosswordWordController() const { return _config.CrosswordWordController.Get(); }
  Engine::RectTransform& TilesBackLayer() const { return *_config.TilesBackLayer; }
  Veltrane::UIScreen& Screen() const;

  // Levels
  int CurrentLevel = 0;
  /// Null when there is no such level.
  std::shared_ptr<LevelModel> GetCurrentLevelModel() const;
  /// When no level is left it says so, and leads home from there.
  void LoadLevel();
  void PlayNextLevel();
  /// Afresh, with the next variant.
  void ReplayCurrentLevel();
  /// Drops the saved level, so that the next attempt begins afresh.
  void FailLevel();
  /// Shows or hides all that the player plays with: the input, the clue, the boosts.
  void HideKeyBoard(bool show);

  void PauseTriviaTimer();
  void ResumeTriviaTimer();

  /// The board takes input.
  bool IsStableForTutorial() const override;
  /// All has come in, no word is being typed or revealed, and no free letter is on its way.
  bool IsAtRest() const override;
  // Called by the tutorials' observers (board_scene_controller_tutorials.cpp)
  void OnUnCrossed_CrossedTutorialStarted();
  void OnCrosswordCrossedTutorialStarted();
  void OnQuarrickedTutorialStarted();
  void OnTriviaTutorialStarted();
  /// Undoes all of these.
  void OnTutorialEnded();
  /// Until the selected word is found.
  void BlockWordSelection();

  // Leaving
  /// A fast one skips the animations. It waits for screens above the board to close.
  void QuitLevel(bool playerDriven, bool fastQuit = false);
  /// At once: to the screen below, or home when there is none.
  void Close();
  /// Clears the collectibles, and closes the screens above the board.
  void ClosePopups();
  bool OnBackKey() override;

  // At most one popup of another feature lies over the board
  using PopupPusher = std::function<bool(Veltrane::ScreenCreatedCallback onCreated)>;
  bool HasExternalPopupsShowing() const { return static_cast<bool>(_externalPopup); }
  bool CanAddExternalPopup() const { return !_externalPopup && !_creatingExternalPopup; }
  void TryAddExternalPopup(const PopupPusher& pushExternalPopup);

  void CheatSolveOneWord() override;
  void CheatWinLevel() override;
  UseBoostErrorCode UseBoost(CommodityType type) override;

  Engine::Event<> OnExitBoard, OnExternalPopupRemoved;
  /// The boost bar has come in, as the last thing of a level's entrance.
  Engine::Event<> OnGameTransitionInCompleteEvent;
  bool IsAnimationHintCompleted = false;

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void OnUpdate() override;

  /// Moves past levels that cannot be played. Null when none is left.
  std::shared_ptr<LevelModel> FindPlayableLevel();
  std::shared_ptr<const CustomTile> EquippedTile() const;
  void ShowComingSoon();
  void StartViews();
  void OnEnterAnimationFinished();
  void OnBoostViewTransitionInComplete();
  void StartGameTracking();
  void EndGameTracking();
  void BeginExit(bool fastQuit);
  Engine::Routine Exit(bool fastQuit);
  void OnPopupCreated(Veltrane::UIScreen& popup);
  void RemovePopup(Veltrane::UIScreen& popup);
  void CheatSolve(const std::string& word);

  BoardConfigData _config;
  std::vector<Engine::Ref<Engine::SceneObject>> _controls;  // what HideKeyBoard switches
  Engine::Ref<Veltrane::UIScreen> _comingsoonPopup;
  Engine::Ref<BoostViewModel> _boostViewModel;
  Engine::Ref<BoardPowerUps> _powerUps;
  Engine::Ref<HintArrowController> _arrowPrefab;
  Engine::Ref<Engine::RectTransform> _hintLayer;
  Engine::Ref<BoardTextFeedbackController> _boardTextFeedbackController;
  Engine::Ref<TimeLeftController> _timeLeftController;
  Engine::Ref<BackButtonManager> _backButtonManager;
  Engine::Ref<TrackingManager> _trackingManager;

  std::shared_ptr<Zelkin::BaseBoardController> _board;
  std::shared_ptr<EventModeHandlers> _eventModeHandlers;
  int _currentLevelModelIndex = 0;
  bool _isLeaving = false;
  Engine::Ref<Veltrane::UIScreen> _externalPopup;
  bool _creatingExternalPopup = false;
};

}  // namespace Zelkin
