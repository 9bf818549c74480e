#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/layout/rect_transform.h"
#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/features/prizewheel/spinning_wheel_tracking_manager.h"
#include "game/features/prizewheel/spinning_wheel_ui_helper.h"
#include "game/ui/tutorial/stable_for_tutorial.h"

namespace Engine {
class Label;
class TimelineDirector;
}  // namespace Engine

namespace Veltrane {
class LocalizedTextBase;
}

namespace Zelkin {

class SpinningWheelController;
class SpinningWheelPopupThemeController;
class SpinningWheelTabsController;
class SpinningWheelVideoController;

/// The screen on which the free and the premium wheel are spun, a tab for each. While the tabs change, and from the
/// start of a spin until its prize is dismissed, it refuses everything else.
class SpinningWheelPopupController final : public Engine::Component,
                                           public Veltrane::IBackKeyHandler,
                                           public Engine::IResizeListener,
                                           public IStableForTutorialVerifierComponent {
 public:
  using Section = SpinningWheelSection;
  enum class MenuState { Idle = 0, Transition = 1 };

  static void Describe(Engine::TypeBuilder<SpinningWheelPopupController>& type);
  static Veltrane::UIScreen* LoadPrefab();
  /// Hides all other screens; closing shows them again.
  static void Open(SpinningWheelTrackingOpenSource openingSource);

  /// When the screen was created, and before the others are hidden: closing brings back what is visible now.
  void Init(SpinningWheelTrackingOpenSource openingSource);

  SpinningWheelController& WheelController() const;
  Section CurrentSection() const { return _section; }
  MenuState CurrentMenuState() const { return _menuState; }

  void ShowFreeWheel();
  void ShowPremiumWheel();
  void SpinButtonOnClick();
  /// Plays the video that pays for a free spin, if one is loaded.
  void ShowAd();
  void TapToSkipSpin();
  void ShowRewardInfo();
  void ShowWheelInfo();
  void ClosePopup();
  bool OnBackKey() override;
  void OnResized() override;

  // For the tutorial of the free wheel
  /// It ends with a tap on the spin button, so that must be there.
  bool IsStableForTutorial() const override;
  void OnFreeWheelTutorialStart();
  void OnFreeWheelTutorialIntroStepCompleted();
  void OnFreeWheelTutorialCompleted();

 protected:
  void OnAwake() override;
  void OnStart() override;

 private:
  bool IsBusy() const { return _menuState == MenuState::Transition || _isSpinning; }
  WheelTheme Theme() const;
  bool IsFreeSpinAvailable() const;
  bool IsPremiumSpinAvailable() const;

  void UpdateVisualState();
  void UpdateTabs();
  void UpdateTicketIndicators();

  void ChangeTab(Section section);
  void ShowWheelOfSection();
  void OnTabsChanged();

  void SpinTheWheel();
  void OnVipWheelSpinStopped();
  void WheelAnimationCompleted(const Veltrane::CurrencyReward& reward);
  void OnVipWheelSpinFinishStopped();
  void OnGetRewardFromSpin();
  void OnRewardsClaimed();
  void OnSpinPaidByVideo();
  void SpinIfPaid();

  void ShowInfo(const Veltrane::UIScreen* popup, Veltrane::ScreenCreatedCallback onCreated = {});
  void StayInFront(Veltrane::UIScreen&) { Transform().SetAsLastSibling(); }

  Engine::Ref<SpinningWheelController> _wheel;
  Engine::Ref<Engine::Transform> _wheelTransform;
  Engine::Ref<SpinningWheelPopupThemeController> _themeController;
  Engine::Ref<SpinningWheelTabsController> _tabs;
  Engine::Ref<SpinningWheelVideoController> _video;
  Engine::Ref<Engine::SceneObject> _spinButton, _tapToSkipBackground;
  Engine::Ref<Engine::SceneObject> _actions, _closedNotice;  // one of them is shown, and none while the wheel turns
  Engine::Ref<Veltrane::LocalizedTextBase> _spinButtonLabel;
  Engine::Ref<Engine::Label> _premiumTicketLabel;
  Engine::Ref<Engine::TimelineDirector> _vipSpinTimeline, _vipSpinFinishTimeline;

  Engine::Ref<ISpinningWheelManager> _manager;
  Engine::Ref<ISpinningWheelTrackingManager> _tracking;
  std::vector<Engine::Ref<Veltrane::UIScreen>> _hiddenScreens;  // by opening; from the bottom up
  Section _section = Section::Free;
  MenuState _menuState = MenuState::Idle;
  bool _isSpinning = false, _skipAnimation = false;
  bool _isSpinPaid = false;  // by a video that ended where the free wheel could not spin
};

}  // namespace Zelkin
