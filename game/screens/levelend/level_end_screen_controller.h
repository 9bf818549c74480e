#pragma once

#include <string>
#include <vector>

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"

namespace Engine {
class Animator;
class Label;
}  // namespace Engine
namespace Zelkin {

class ChapterRewardController;
class LevelStepBar;
class WSGameTitleViewModel;
class WSMainWordPanelViewModel;

/// Celebrates a won level; the template "screens/level_end". The player has been moved on and paid before it shows.
///
/// It reveals a chain: the bars towards the chapter's end, the next background and the next tile skin, then the play
/// button. A bar that fills up interrupts the chain with its reward, and claiming that leads on.
class LevelEndScreenController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<LevelEndScreenController>& type);
  /// Runs once at most. It closes the screen and starts the next level.
  using PlayAction = Engine::Callback<void(LevelEndScreenController&)>;

  /// Pushes a level end and initializes it. The caller waits until its own screen is on top.
  static void Open(const Veltrane::UIScreen* screen, std::vector<std::string> wordList, PlayAction onClickPlay);
  /// Closes a screen that lies over the level end and shows that again.
  static void ReturnFrom(const Engine::Component& screen);

  Engine::Ref<Veltrane::UIScreen> UIScreen;

  /// The title shown is always the finished level's number.
  void Init(const std::vector<std::string>& wordList, const std::string& title, PlayAction onClickPlay);
  void ChangeLevelText();
  bool IsPlayButtonShown() const;
  void OnClickPlay();
  void BackToHome();
  bool OnBackKey() override;

  // Where the chain goes on after a reward
  void OnCoinChapterRewardFinished() { ShowThemeProgressBar(); }
  void ShowTileRewardProgressBar();
  void ShowLevelButton();

 protected:
  void OnEnable() override;
  void OnStart() override;

 private:
  static constexpr float FADE_TIME = 0.6f;

  Engine::Routine Reveal();
  static void ShowBar(LevelStepBar& bar, Engine::Action next);
  void ShowThemeProgressBar();
  void SetupComingSoonScreen(Veltrane::UIScreen& screen);

  Engine::Ref<Engine::Label> _levelText, _levelTitleText;
  Engine::Ref<WSMainWordPanelViewModel> _mainWordsView;
  Engine::Ref<WSGameTitleViewModel> _gameTitleView;
  Engine::Ref<Engine::SceneObject> _playButton;
  Engine::Ref<Engine::Animator> _playButtonAnimator;
  Engine::Ref<Veltrane::UIScreen> _comingsoonPopup;
  Engine::Ref<LevelStepBar> _chapterBar, _themeBar, _tileBar;
  Engine::Ref<ChapterRewardController> _chapterReward;

  PlayAction _onClickPlay;
  bool _isInitialized = false, _isLeaving = false;
};

/// Lets the play button's animation refresh its label.
class LevelEndPlayButtonController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LevelEndPlayButtonController>& type);
  void ChangeLevelText() { _levelEndScreenController->ChangeLevelText(); }

 private:
  Engine::Ref<LevelEndScreenController> _levelEndScreenController;
};

}  // namespace Zelkin
