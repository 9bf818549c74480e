/*
 * Builds the list of a reward's currencies: AddLines copies a template line into a container for
 * each currency, and Init fills the copy with the big icon and the amount.
 */
#include "game/features/rewards/reward_widget_controller.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/currency/currency_set.h"
#include "game/model/inventory/player_inventory_provider.h"

namespace Zelkin {

void RewardWidgetController::Describe(Engine::TypeBuilder<RewardWidgetController>& type) {
  type.Base<Component>().Field("icon", &RewardWidgetController::_icon).Field("text", &RewardWidgetController::_text);
}

void RewardWidgetController::AddLines(const Veltrane::CurrencySet& reward, const Engine::SceneObject& line,
                                      Engine::Transform& container, float scale) {
  // Copies are added to what the container already holds, so a caller that refills it has to empty
  // it first. The template must carry this component.
  for (const Veltrane::CurrencyValue& value : reward) {
    Engine::SceneObject& copy = Engine::Instantiate(line, &container);
    copy.Need<RewardWidgetController>().Init(value);
    copy.Transform().SetLocalScale({scale, scale, scale});
  }
}

void RewardWidgetController::Init(const Veltrane::CurrencyValue& value) {
  _icon->Sprite = Veltrane::Services::Get().Resolve<PlayerInventoryProvider>()->GetBigCurrencyIcon(value.Currency.Id());
  // Without a picture only the image component is switched off; the amount still shows.
  _icon->SetEnabled(_icon->Sprite != nullptr);
  _text->SetText(Engine::Format("+{0}", value.Amount));
}

}  // namespace Zelkin
