/*
 * Fills an item view from the configuration found for an id. The text grows from the inside out,
 * from the formatted number through prefix and size tag to the icon tag, and reaches the label
 * last. Without a provider or a configuration, Load returns before it touches a part.
 */
#include "framework/economy/views/basic_economy_item_view.h"

#include "framework/core/services/services.h"
#include "framework/economy/views/economy_item_view_config.h"
#include "framework/platform/locale/contracts.h"

namespace Veltrane {

std::string FormatAmount(std::int64_t amount) {
  // Without a localization manager the engine's own formatting groups the digits.
  const auto* texts = Services::Get().Resolve<ILocalizationManager>();
  return texts ? texts->CurrentCultureInfo().Format(amount, "N0") : Engine::Format("{0:N0}", amount);
}

void BasicEconomyItemView::Describe(Engine::TypeBuilder<BasicEconomyItemView>& type) {
  type.Base<Engine::Component>()
      .Field("showIcon", &BasicEconomyItemView::ShowIcon)
      .Field("showBigIcon", &BasicEconomyItemView::ShowBigIcon)
      .Field("spriteImage", &BasicEconomyItemView::_spriteImage)
      .Field("amountText", &BasicEconomyItemView::_amountText)
      .Field("amountPrefix", &BasicEconomyItemView::_amountPrefix)
      .Field("name", &BasicEconomyItemView::_name)
      .Field("background", &BasicEconomyItemView::_background)
      .Field("backgroundPattern", &BasicEconomyItemView::_backgroundPattern)
      .Field("amountTextSizeOverride", &BasicEconomyItemView::_amountTextSizeOverride);
}

void BasicEconomyItemView::Load(const std::string& itemId, std::int64_t amount) {
  auto* provider = Services::Get().Resolve<IEconomyItemViewConfigProvider>();
  const IEconomyItemViewConfig* config = provider ? provider->GetViewConfig(itemId) : nullptr;
  if (!config) return;

  std::string text = FormatAmount(amount);
  if (!_amountPrefix.empty()) {
    auto* texts = Services::Get().Resolve<ILocalizationManager>();
    // Without a localization manager the key itself is shown. The prefix goes in before the size
    // tag, so it is scaled with the number.
    text.insert(0, texts ? texts->Localization().Get(_amountPrefix) : _amountPrefix);
  }
  // Zero counts as an override, a negative value as none. With 80, "1,000" becomes
  // "<size=80%>1,000</size>".
  if (_amountTextSizeOverride >= 0) text = Engine::Format("<size={0}%>{1}</size>", _amountTextSizeOverride, text);

  const auto icon = ShowBigIcon ? config->BigIcon() : config->Icon();
  // An assigned image keeps the icon out of the text, even when the icon is hidden.
  if (_spriteImage) {
    _spriteImage->Host().SetActive(ShowIcon);
    if (ShowIcon) _spriteImage->Sprite = icon;
  } else if (ShowIcon && icon) {
    // Added after the size tag, so the override does not enclose the icon.
    text = Engine::Format(AmountFormat, icon->Name, text);
  }
  // Without a background of its own, the item leaves the present one in place.
  if (_background && config->CustomItemBackground()) _background->Sprite = config->CustomItemBackground();
  if (_backgroundPattern) _backgroundPattern->Color = config->CustomPatternColor();
  if (_name) _name->SetText(config->Name());
  if (_amountText) _amountText->SetText(std::move(text));
}

}  // namespace Veltrane
