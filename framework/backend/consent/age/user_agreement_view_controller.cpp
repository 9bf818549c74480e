/*
 * Shows the age popup and turns the player's choice into a task's result. UserAgreementDelegate
 * copies the prefab, fills in the settings and returns a task; the view keeps the chosen age in
 * step with its slider and reports it through OnResult, which completes that task. The settings
 * must be in place before OnStart, which reads them.
 */
#include "framework/backend/consent/age/user_agreement_view_controller.h"

#include <algorithm>

#include "engine/device/device.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/slider.h"
#include "framework/backend/consent/user_agreement_urls.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void BaseUserAgreementViewController::Describe(Engine::TypeBuilder<BaseUserAgreementViewController>& type) {
  type.Base<ScreenSpaceOverlayViewController>();
}

void UserAgreementViewController::Describe(Engine::TypeBuilder<UserAgreementViewController>& type) {
  type.Base<BaseUserAgreementViewController>()
      .Field("yearsOldLabel", &UserAgreementViewController::_yearsOldLabel)
      .Field("slider", &UserAgreementViewController::_slider)
      .Field("acceptButton", &UserAgreementViewController::_acceptButton)
      .Field("closeButton", &UserAgreementViewController::_closeButton)
      .Field("privacyPolicyButton", &UserAgreementViewController::_privacyPolicyButton)
      .Field("termsOfServiceButton", &UserAgreementViewController::_termsOfServiceButton)
      .Field("userAgreementButton", &UserAgreementViewController::_userAgreementButton);
}

void UserAgreementViewController::OnAwake() {
  const auto opens = [](const Engine::Ref<Engine::Button>& button, const char* url) {
    // The legal buttons may be missing from a prefab and are then skipped; the slider, the label
    // and the accept and close buttons are used unchecked.
    if (button) button->Clicked += [url] { Engine::Device::Get().OpenUrl(url); };
  };
  opens(_privacyPolicyButton, UserAgreementUrls::PrivacyPolicyUrl);
  opens(_termsOfServiceButton, UserAgreementUrls::TermsOfServiceUrl);
  opens(_userAgreementButton, UserAgreementUrls::UserAgreementUrl);
  _acceptButton->Clicked += Engine::Method<&UserAgreementViewController::OnAccept>(this);
  _closeButton->Clicked += Engine::Method<&UserAgreementViewController::OnClose>(this);
  _slider->Changed += Engine::Method<&UserAgreementViewController::OnSliderValueChanged>(this);
}

void UserAgreementViewController::OnStart() {
  _closeButton->Host().SetActive(Skippable);
  // Brings a configured age into the slider's range: 130 becomes 100, and -5 becomes 0.
  const int age = std::clamp(DefaultAge, 0, MaxAge);
  _slider->SetValue(static_cast<float>(age) / SliderScale);
  SetAge(age);  // not as the slider has it, where 53 turns into 52
}

void UserAgreementViewController::OnSliderValueChanged(float value) {
  // The cast cuts off the fraction, so a slider value of 0.257 gives 25.
  SetAge(static_cast<int>(value * SliderScale));
}

void UserAgreementViewController::SetAge(int age) {
  _age = age;
  // The top age stands for itself and above: 42 reads "42 Years Old", 100 reads "100+ Years Old".
  _yearsOldLabel->SetText(Engine::Format(age < MaxAge ? "{0}" : "{0}+", age) + " Years Old");
  // Zero means that no age was chosen, so with a default age of 0 the player must move the slider
  // before accepting.
  _acceptButton->SetInteractable(age != 0);
}

void UserAgreementViewController::OnResult(bool accepted) {
  // The delegate's code may destroy this view, so the reference is checked before Remove is called
  // on it.
  const Engine::Ref self = this;
  RunGuarded([&] {
    if (Delegate) Delegate->OnResult(accepted, _age);
  });
  if (self) Remove();
}

Engine::Task<UserAgreementPopupResult> UserAgreementDelegate::ShowPopup(UserAgreementPopupConfig config,
                                                                        Engine::CancellationToken token) {
  // Refusals come back as a failed task, so the caller meets them where it awaits and not at the
  // call itself.
  const auto refuse = [](const char* reason) {
    return Engine::Task<UserAgreementPopupResult>::FromFailure(std::make_exception_ptr(std::logic_error(reason)));
  };
  // A finished completion stays stored, so the test is whether its task is done, not just whether
  // there is one.
  if (_popupTaskCompletion && !_popupTaskCompletion->Task().IsDone()) return refuse("popup currently being shown");
  const auto* original = ViewPrefab ? ViewPrefab->GetComponent<BaseUserAgreementViewController>() : nullptr;
  if (!original) return refuse("ViewPrefab must be a BaseUserAgreementViewController.");

  const Engine::Ref view = &Engine::Instantiate(*original);
  view->Host().Name = ViewPrefab->Name;
  view->Delegate = this;
  view->Skippable = config.Skippable;
  view->DefaultAge = config.DefaultAge;
  view->Show();

  const auto completion = _popupTaskCompletion.emplace();
  // Holds its own copies of the completion and the view, so cancelling this token can't touch a
  // popup that is shown later.
  token.Register([completion, view] {
    if (view) view->Remove();
    completion.SetCancelled();
  });
  return completion.Task();
}

void UserAgreementDelegate::OnResult(bool accepted, int age) {
  // Works on a copy: if code resumed by SetResult calls ShowPopup again, the member is replaced
  // while this call still runs.
  if (const auto completion = _popupTaskCompletion) completion->SetResult(UserAgreementPopupResult{accepted, age});
}

}  // namespace Veltrane
