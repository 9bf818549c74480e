/*
 * Turns a skin's configuration into the image names and letter colours that tiles draw with, and
 * can show the skin as a real tile inside an image. Tile asks for the names when it applies a skin
 * and treats an empty one as a sign to keep what it has. Colours are parsed from text on each
 * call.
 */
#include "game/board/tiles/custom_tile.h"

#include "engine/files/resources.h"
#include "engine/ui/graphics/image.h"
#include "game/board/tiles/tile.h"
#include "game/model/config/tile_config.h"
#include "game/model/tables/color_parser.h"

namespace Zelkin {

TileGradientColor::TileGradientColor(const Veltrane::AttrDic& data, std::string_view gradientKey,
                                     std::string_view singleColorKey) {
  const Engine::Color single = ColorHelper::GetColor(data, singleColorKey).value_or(Engine::Color());
  // Corners are read in the order top left, top right, bottom left, bottom right. A list of two
  // colours thus sets the top, and both bottom corners take the single colour.
  for (int index = 0; Engine::Color * corner : {&TopLeft, &TopRight, &BottomLeft, &BottomRight}) {
    *corner = ColorHelper::GetColor(data[gradientKey][index++].ToString()).value_or(single);
  }
}

void CustomTile::ShowItemInImage(Engine::Image& image) const {
  const auto original = Engine::Resources::Get().Load<Engine::SceneObject>("Tile");
  if (!original) return;
  Tile& tile = Engine::Instantiate(*original, &image.Transform()).Need<Tile>();
  // The tile shares ownership of its skin, so it gets a copy of this one. With false it keeps the
  // template's letter.
  tile.InitForShowingCustomTile(std::make_shared<CustomTile>(*this), false);
  tile.RectTransform().Place("fill");
  image.SetAlpha(0);
}

std::string CustomTile::ImageBackground() const {
  return TileConfig ? TileConfig->QuarrickTileEmpty() : "";
}

// Tile::ShowFilled tests this name too: when it is empty, the face is tinted instead of getting a
// picture.
std::string CustomTile::ImageFilled() const {
  return TileConfig ? TileConfig->QuarrickTileUnselected() : "";
}

std::string CustomTile::ImageWrong() const {
  return TileConfig ? TileConfig->QuarrickTileWrong() : "";
}

std::string CustomTile::ImageSelected() const {
  return TileConfig ? TileConfig->QuarrickTileSelected() : "";
}

std::string CustomTile::ImageOnHoldGlow() const {
  return TileConfig ? TileConfig->QuarrickTileOnHoldGlow() : "";
}

std::string CustomTile::ImageHinted() const {
  return TileConfig ? TileConfig->QuarrickTileHinted() : "";
}

TileGradientColor CustomTile::LetterFilledColor() const {
  return {ColorHelper::GetColor(TileConfig ? TileConfig->LetterColor : "").value_or(Engine::Color())};
}

// The parsed colour is read unchecked, so the literal must stay a valid colour text; the same
// holds for LetterColorWrong.
Engine::Color CustomTile::LetterColorHinted() {
  return *ColorHelper::GetColor("#A05714");
}

Engine::Color CustomTile::LetterColorWrong() {
  return *ColorHelper::GetColor("#FFEED6");
}

// Stays empty when no colour can be read, so the caller can tell that from white, unlike with
// LetterFilledColor.
std::optional<Engine::Color> CustomTile::LetterColorOutline() const {
  return ColorHelper::GetColor(TileConfig ? TileConfig->OutlineColor : "");
}

std::optional<Engine::Color> CustomTile::LetterColorShadow() const {
  return ColorHelper::GetColor(TileConfig ? TileConfig->ShadowColor : "");
}

}  // namespace Zelkin
