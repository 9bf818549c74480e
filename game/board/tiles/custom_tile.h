#pragma once

#include <memory>
#include <string_view>

#include "engine/draw/gradient.h"
#include "game/board/tiles/vanity_item.h"

namespace Zelkin {

class TileConfig;

/// The colours of a letter's four corners.
struct TileGradientColor : Engine::Gradient {
  using Gradient::Gradient;
  /// From a list of colour texts; a corner that it lacks takes the single colour, or white.
  TileGradientColor(const Veltrane::AttrDic& data, std::string_view gradientKey, std::string_view singleColorKey);
};

/// A skin of the tiles. Without a configuration its image names are empty, and tiles keep their template's.
class CustomTile final : public VanityItem {
 public:
  explicit CustomTile(std::shared_ptr<const Zelkin::TileConfig> tileConfig = nullptr)
      : TileConfig(std::move(tileConfig)) {}
  static std::shared_ptr<CustomTile> DefaultTile() { return std::make_shared<CustomTile>(); }

  ItemType Type() const override { return ItemType::Tile; }
  void ShowItemInImage(Engine::Image& image) const override;

  std::string ImageBackground() const;
  std::string ImageFilled() const;
  std::string ImageWrong() const;
  std::string ImageSelected() const;
  std::string ImageOnHoldGlow() const;
  std::string ImageHinted() const;

  TileGradientColor LetterFilledColor() const;
  static TileGradientColor LetterSelectedColor() { return {Engine::Color()}; }
  static Engine::Color LetterColorHinted();
  static Engine::Color LetterColorWrong();
  std::optional<Engine::Color> LetterColorOutline() const;
  std::optional<Engine::Color> LetterColorShadow() const;

  std::shared_ptr<const Zelkin::TileConfig> TileConfig;
};

}  // namespace Zelkin
