#include "game/features/ads/popups/pay_or_video_popup_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/button.h"
#include "framework/core/services/services.h"
#include "framework/economy/currency/currency_set.h"
#include "framework/economy/models/cost.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/model/feedback/audio_ids.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/screens/back_button_manager.h"

namespace Zelkin {

using Veltrane::Services;
using Veltrane::UIScreen;

namespace {
constexpr const char* kPayOrVideoLock = "PayOrVideoPopupController";
}

void PayOrVideoPopupController::Describe(Engine::TypeBuilder<PayOrVideoPopupController>& type) {
  using Self = PayOrVideoPopupController;
  type.Base<Component>()
      .Field("titleText", &Self::_titleText)
      .Field("descriptionText", &Self::_descriptionText)
      .Field("cancelText", &Self::_cancelText)
      .Field("costIcon", &Self::_costIcon)
      .Field("costAmount", &Self::_costAmount)
      .Field("payCoinsButton", &Self::_payCoinsButton)
      .Field("watchVideoButton", &Self::_watchVideoButton)
      .Field("closeButton", &Self::_closeButton)
      .Operation("OnPayPressed", &Self::OnPayPressed)
      .Operation("OnClosePressed", &Self::OnClosePressed);
}

void PayOrVideoPopupController::Spawn(std::string_view path, Veltrane::ScreenCreatedCallback onCreated) {
  if (const UIScreen* popup = UIScreen::Load(path)) {
    Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(popup, true, std::move(onCreated));
  }
}

void PayOrVideoPopupController::OnAwake() {
  UIScreen& screen = *Host().GetComponent<UIScreen>();
  screen.Show += Engine::Tied(this, [this](UIScreen&) { SetButtonsCallbacksEnabled(true); });
  screen.Hide += Engine::Tied(this, [this](UIScreen&) { SetButtonsCallbacksEnabled(false); });
  Services::Get().Resolve<BackButtonManager>()->AddLock(kPayOrVideoLock);
}

void PayOrVideoPopupController::OnDestroy() {
  if (auto* backKey = Services::Instance() ? Services::Get().Resolve<BackButtonManager>() : nullptr) {
    backKey->RemoveLock(kPayOrVideoLock);
  }
}

void PayOrVideoPopupController::Init(Config config) {
  _config = std::move(config);
  if (_titleText) _titleText->SetTextKey(_config.TitleTid);
  _descriptionText->SetTextKey(_config.DescriptionTid);
  if (_cancelText && !_config.CancelTid.empty()) _cancelText->SetTextKey(_config.CancelTid);
  _costIcon->Sprite =
      Services::Get().Resolve<PlayerInventoryProvider>()->GetCurrencyIcon(_config.ResourceCost.Currency.Id());
  _costAmount->SetText(Engine::ToText(_config.ResourceCost.Amount));
  _payCoinsButton->SetInteractable(CanPay());
  _watchVideoButton->Host().SetActive(!DoNotShowRewardedVideo());
}

bool PayOrVideoPopupController::CanPay() const {
  const Veltrane::CurrencySet* wallet = Veltrane::FindPlayerCurrency();
  return wallet && wallet->Contains(_config.ResourceCost);
}

void PayOrVideoPopupController::OnPayPressed() {
  if (!_areCallbacksEnabled || !CanPay()) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  Services::Get().Resolve<PlayerInventoryProvider>()->SpendCost(
      std::make_shared<Veltrane::CurrencyCost>(_config.ResourceCost), PlayerInventoryTracker::TrackType::Unknown);
  Engine::Sounds::Get().Play(AudioIds::kSfxStingerPositiveAchievement02);
  CloseWithDecision(Decision::PayResource);
}

void PayOrVideoPopupController::OnClosePressed() {
  if (!_areCallbacksEnabled) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  CloseWithDecision(Decision::Close);
}

void PayOrVideoPopupController::CloseWithDecision(Decision decision) {
  SetButtonsCallbacksEnabled(false);  // the screen goes some frames later, and a second tap would pay twice
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  _config.DecisionCallback(decision);
  _config.OnClose();
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
