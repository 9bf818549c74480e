/*
 * Shows the currencies of a reward as lines that fade in, rise and fade out, then removes the
 * popup. Open pushes the screen and calls Init, which builds a line for each currency and starts
 * the animations. Each finished line leaves _rewardWidgets, and the last one calls Close. The
 * caller's callback hangs on the screen's Remove event, not on Close, so it also runs when
 * something else removes the screen.
 */
#include "game/features/rewards/reward_instant_popup_controller.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/model/inventory/player_inventory_provider.h"

namespace Zelkin {

using Veltrane::UIScreen;

namespace {
constexpr float kLineFade = 0.25f, kLineRise = 0.5f, kBetweenLines = 0.5f;
}

void RewardPopupResourceWidget::Describe(Engine::TypeBuilder<RewardPopupResourceWidget>& type) {
  type.Base<UiComponent>()
      .Field("icon", &RewardPopupResourceWidget::_icon)
      .Field("text", &RewardPopupResourceWidget::_text)
      .Field("group", &RewardPopupResourceWidget::Group);
}

void RewardPopupResourceWidget::Init(const Veltrane::CurrencyValue& value) {
  // This entry shows a title instead of an amount; for others an amount of 25 reads "+25".
  if (value.Currency.Id() == "no_ads") {
    _text->SetTextKey("no_ads_title");
  } else {
    _text->SetTextValue("+" + Engine::ToText(value.Amount));
  }
  _icon->Sprite = Veltrane::Services::Get().Resolve<PlayerInventoryProvider>()->GetCurrencyIcon(value.Currency.Id());
  _icon->Host().SetActive(_icon->Sprite != nullptr);
}

void RewardInstantPopupController::Describe(Engine::TypeBuilder<RewardInstantPopupController>& type) {
  type.Base<Component>().Field("rewardPrefab", &RewardInstantPopupController::_rewardPrefab);
}

UIScreen* RewardInstantPopupController::LoadPrefab() {
  return UIScreen::Load("RewardFeedbackPopup");
}

void RewardInstantPopupController::Open(std::shared_ptr<Veltrane::CurrencySetReward> reward, Engine::Action onClose) {
  const UIScreen* popup = LoadPrefab();
  // Without a template there is no screen whose removal could run the callback, so it runs here.
  if (!popup) return onClose();
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      popup, true, [reward = std::move(reward), onClose](UIScreen& screen) {
        screen.Host().Need<RewardInstantPopupController>().Init(reward, onClose);
      });
}

void RewardInstantPopupController::OnAwake() {
  // Subscribing on awake puts the handler in place before Init, which may close the popup at once.
  // OnScreenRemove empties _onClose as it calls it, so the callback cannot run twice.
  Host().Need<UIScreen>().Remove += Engine::Method<&RewardInstantPopupController::OnScreenRemove>(this);
}

void RewardInstantPopupController::Init(const std::shared_ptr<Veltrane::CurrencySetReward>& reward,
                                        Engine::Action onClose) {
  _onClose = std::move(onClose);
  reward ? DoInit(*reward) : Close();
}

void RewardInstantPopupController::DoInit(const Veltrane::CurrencySetReward& reward) {
  for (const Veltrane::CurrencyValue& value : reward.Currency) {
    RewardPopupResourceWidget& line = Engine::Instantiate(*_rewardPrefab, &Transform());
    line.Host().SetActive(true);
    line.Init(value);
    // Lines start transparent, since all of them exist from the start while their turns come
    // later.
    line.Group->Alpha = 0;
    _rewardWidgets.emplace_back(&line);
  }
  // The template is hidden only after the copying, so that it does not show as an extra line.
  _rewardPrefab->Host().SetActive(false);
  if (!_rewardWidgets.empty()) return StartAnimation();
  // An empty reward has no line whose end would close the popup, so a timer does it.
  Engine::Sequence().Wait(kLineFade).Call(Engine::Method<&RewardInstantPopupController::Close>(this));
}

void RewardInstantPopupController::StartAnimation() {
  float delay = kLineFade;
  for (const auto& line : _rewardWidgets) {
    // The steps run in sequence and take 0.25 + 0.5 + 0.25 = 1 second. Lines start at 0.25, 0.75
    // and 1.25 seconds, so neighbors overlap by half a second and a popup of three ends at 2.25.
    // The lambda holds its own copy of the reference, which stays valid while OnFeedbackEnd erases
    // the element from the vector.
    Engine::Sequence()
        .Wait(delay)
        .Append(Engine::FadeTo(*line->Group, 1, kLineFade))
        .Append(Engine::LocalMoveYTo(line->Transform(), line->RectTransform().Height(), kLineRise)
                    .SetEase(Engine::Ease::OutQuart))
        .Append(Engine::FadeTo(*line->Group, 0, kLineFade))
        .OnComplete(Engine::Tied(this, [this, line] { OnFeedbackEnd(line); }));
    delay += kBetweenLines;
  }
}

void RewardInstantPopupController::OnFeedbackEnd(const Engine::Ref<RewardPopupResourceWidget>& item) {
  std::erase(_rewardWidgets, item);
  if (_rewardWidgets.empty()) Close();
}

void RewardInstantPopupController::Close() {
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->Hide(Host().GetComponent<UIScreen>(), true, true);
}

}  // namespace Zelkin
