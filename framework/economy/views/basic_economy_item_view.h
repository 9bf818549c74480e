#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"

namespace Veltrane {

/// "12,345": an amount as the player's language groups it.
std::string FormatAmount(std::int64_t amount);

/// The icon and the amount of one currency or energy. Every part but the amount is optional.
class BasicEconomyItemView final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BasicEconomyItemView>& type);
  /// Without an image the icon stands inside the text, whose atlas must then hold it.
  static constexpr const char* AmountFormat = "<sprite name=\"{0}\"> {1}";

  bool ShowIcon = true;
  bool ShowBigIcon = false;

  /// An id without a view configuration changes nothing.
  void Load(const std::string& itemId, std::int64_t amount);
  Engine::Label* AmountText() const { return _amountText.Get(); }

 private:
  Engine::Ref<Engine::Image> _spriteImage, _background;
  Engine::Ref<Engine::Label> _amountText, _name;
  Engine::Ref<Engine::RawImage> _backgroundPattern;
  std::string _amountPrefix;         // a text key
  int _amountTextSizeOverride = -1;  // in percent
};

}  // namespace Veltrane
