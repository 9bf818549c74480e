#pragma once

#include "framework/backend/consent/age/contracts.h"
#include "framework/ui/overlay/screen_space_overlay_view_controller.h"

namespace Engine {
class Button;
class Label;
class SceneObject;
class Slider;
}  // namespace Engine

namespace Veltrane {

/// The view of any age popup. Its settings are made between awake and start.
class BaseUserAgreementViewController : public ScreenSpaceOverlayViewController {
 public:
  static void Describe(Engine::TypeBuilder<BaseUserAgreementViewController>& type);

  bool Skippable = false;
  int DefaultAge = 0;
  Engine::Ref<IUserAgreementViewControllerDelegate> Delegate;
};

/// The age on a slider, and buttons for the legal pages, which are optional.
class UserAgreementViewController final : public BaseUserAgreementViewController {
 public:
  static constexpr float SliderScale = 100;
  static constexpr int MaxAge = 100;

  static void Describe(Engine::TypeBuilder<UserAgreementViewController>& type);

 protected:
  void OnAwake() override;
  void OnStart() override;

 private:
  void OnSliderValueChanged(float value);
  void SetAge(int age);
  void OnAccept() { OnResult(true); }
  void OnClose() { OnResult(false); }
  void OnResult(bool accepted);

  Engine::Ref<Engine::Label> _yearsOldLabel;
  Engine::Ref<Engine::Slider> _slider;
  Engine::Ref<Engine::Button> _acceptButton, _closeButton;
  Engine::Ref<Engine::Button> _privacyPolicyButton, _termsOfServiceButton, _userAgreementButton;
  int _age = 0;
};

/// Shows a copy of a template above all screens.
class UserAgreementDelegate final : public Engine::Object,
                                    public IUserAgreementDelegate,
                                    public IUserAgreementViewControllerDelegate {
 public:
  std::shared_ptr<Engine::SceneObject> ViewPrefab;

  Engine::Task<UserAgreementPopupResult> ShowPopup(UserAgreementPopupConfig config,
                                                   Engine::CancellationToken token) override;
  void OnResult(bool accepted, int age) override;

 private:
  std::optional<Engine::TaskSource<UserAgreementPopupResult>> _popupTaskCompletion;
};

}  // namespace Veltrane
