#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/features/themes/unlocks.h"

namespace Engine {
class Animator;
class Image;
class Label;
class RawImage;
class Slider;
class TimelineDirector;
}  // namespace Engine
namespace Veltrane {
class CurrencySetReward;
}

namespace Zelkin {

class Tile;
class TileRewardPopupController;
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
  /// Closes a screen and the game under it, and opens home.
  static void LeaveForHome(const Engine::Component& screen);

  Engine::Ref<Veltrane::UIScreen> UIScreen;

  /// The title shown is always the finished level's number.
  void Init(const std::vector<std::string>& wordList, const std::string& title, PlayAction onClickPlay);
  void ChangeLevelText();
  bool IsPlayButtonShown() const;
  void OnClickPlay();
  void BackToHome();
  void OnBackKey() override { BackToHome(); }

  // The chapter's reward
  void ShowChapterEndScreen();
  void OnClickClaimChapterRewd();
  /// The finished level's reward; its lines are added to the screen.
  std::shared_ptr<Veltrane::CurrencySetReward> CreateRewardByGameMode();

  // The background
  void ShowBackgroundReward();
  void OnClickClaimBGReward();
  void ChangeToNewProgressBar();
  void LoadNewBkgThumbnail();

  // The tile skin
  void ShowTileRewardPopup();
  void ChangeToNewTileProgressBar();
  void ResetTileProgressText();

  // Creation callbacks of screens opened from this one
  void SetupComingSoonScreen(Veltrane::UIScreen& screen);
  void OnChapterEndScreenCreated(Veltrane::UIScreen& uiScreen);
  void OnThemeUnlockScreenCreated(Veltrane::UIScreen& uiScreen);

 protected:
  void OnEnable() override;
  void OnStart() override;

 private:
  static constexpr float TIME_DELAY = 2, FADE_TIME = 0.6f;

  Engine::Routine Reveal();
  void ShowBar(Engine::CanvasGroup& view, Engine::Action next);
  void ShowThemeProgressBar();
  void ShowTileRewardProgressBar();
  void ShowLevelButton();
  void ShowCoinRewardAnimation();
  void OnCoinChapterRewardFinished();
  Engine::Routine CloseBackgroundReward();
  void LoadThumbnail(std::size_t entry, Engine::Image& image) const;
  void PreviewSkin(std::size_t entry) const;

  Engine::Ref<Engine::Label> _levelText, _levelTitleText;
  Engine::Ref<WSMainWordPanelViewModel> _mainWordsView;
  Engine::Ref<WSGameTitleViewModel> _gameTitleView;
  Engine::Ref<Engine::SceneObject> _playButton;
  Engine::Ref<Engine::Animator> _playButtonAnimator;
  Engine::Ref<Veltrane::UIScreen> _comingsoonPopup;

  Engine::Ref<Engine::CanvasGroup> _chapterProgressViewCGp;
  Engine::Ref<Engine::TimelineDirector> _timelineChapterReward;
  Engine::Ref<Engine::Transform> _rewardsContainer;
  Engine::Ref<Engine::SceneObject> _claimButton, _fxRewardItem;
  std::shared_ptr<Engine::SceneObject> _rewardGO, _coinFlyVFX;

  Engine::Ref<Engine::CanvasGroup> _themeProgressViewCGp, _backgroundRewardCGp;
  Engine::Ref<Engine::TimelineDirector> _timelineBackgroundReward;
  Engine::Ref<Engine::RawImage> _themeImage;
  Engine::Ref<Engine::SceneObject> _cardDeskObj, _claimBgRewardButton;
  Engine::Ref<Engine::Image> _nextThemeBkg, _cacheNextImageIcon;
  Engine::Ref<Engine::Label> _themeProgressText;
  Engine::Ref<Engine::Slider> _themeProgressSlider;

  Engine::Ref<Engine::CanvasGroup> _tileProgressViewCGp;
  Engine::Ref<Engine::TimelineDirector> _timelineTileReward;
  Engine::Ref<Tile> _nextTile;
  Engine::Ref<Engine::Label> _tileRewardProgressText;
  Engine::Ref<Engine::Slider> _tileProgressSlider;
  Engine::Ref<TileRewardPopupController> _tileRewardPopupController;

  ThemeProgressModel _themeProgress;  // both as of the finished level
  TileProgressModel _tileProgress;
  PlayAction _onClickPlay;
  bool _isInitialized = false, _isLeaving = false, _isClaimChapterClicked = false, _isClaimBgClicked = false;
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
