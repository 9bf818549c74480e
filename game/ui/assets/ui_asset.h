#pragma once

#include <limits>
#include <optional>
#include <string>
#include <string_view>

#include "engine/math/vector.h"

namespace Veltrane {
class Attr;
}

namespace Zelkin {

/// Where the configuration puts an element of a screen: by a rectangle, or by anchors.
///
///   { "rect": [10, 20, 100, 50], "rotation": [0, 0, 45] }
///   { "rect": [0, 0, 0, 0], "rotation": [0, 0, 0], "anchor": [0, 0, 1, 1], "offset": [8, 8, -8, -8], "pivot": [0.5, 0.5] }
struct UiAsset {
  static constexpr const char* RectKey = "rect";
  static constexpr const char* RotationKey = "rotation";
  static constexpr const char* AnchorKey = "anchor";
  static constexpr const char* OffsetKey = "offset";
  static constexpr const char* PivotKey = "pivot";

  static constexpr Engine::Vec2 NotSet{-std::numeric_limits<float>::infinity(),
                                       -std::numeric_limits<float>::infinity()};
  static bool IsSet(Engine::Vec2 value) { return value.X != NotSet.X; }

  UiAsset() = default;
  /// A list of the wrong length is logged and ends the reading; what was not read is zero.
  explicit UiAsset(const Veltrane::Attr& value);
  /// Null unless the key holds a dictionary with entries.
  static std::optional<UiAsset> GetAsset(const Veltrane::Attr& dictionary, std::string_view key);

  Engine::Rect Rect;  // the anchored position and the size
  Engine::Vec3 Rotation;
  Engine::Vec2 AnchorMax = NotSet, AnchorMin = NotSet, OffsetMax = NotSet, OffsetMin = NotSet, Pivot = NotSet;
};

/// The placement of a text, with its colours.
struct TextUiAsset : UiAsset {
  static constexpr const char* kColor = "color";
  static constexpr const char* kUnderlayColor = "underlay";
  static constexpr const char* kOutlineColor = "outline";

  explicit TextUiAsset(const Veltrane::Attr& value);
  /// Neither outline nor underlay is switched on.
  TextUiAsset(Engine::Color color, Engine::Color underlayColor, Engine::Color outlineColor, const UiAsset& placement)
      : UiAsset(placement), Color(color), OutlineColor(outlineColor), UnderlayColor(underlayColor) {}
  static std::optional<TextUiAsset> GetAsset(const Veltrane::Attr& dictionary, std::string_view key);

  Engine::Color Color, OutlineColor, UnderlayColor;
  bool HasUnderlay = false, HasOutline = false;
};

/// The placement of an image, with the name of its picture.
struct DownloadableUiAsset : UiAsset {
  static constexpr const char* TextureNameKey = "texture";

  explicit DownloadableUiAsset(const Veltrane::Attr& value);
  DownloadableUiAsset(std::string texture, const UiAsset& placement)
      : UiAsset(placement), Texture(std::move(texture)) {}
  /// Null unless the value is a dictionary with entries.
  static std::optional<DownloadableUiAsset> CreateDownloadableUiAsset(const Veltrane::Attr& value);
  static std::optional<DownloadableUiAsset> GetAsset(const Veltrane::Attr& dictionary, std::string_view key);

  std::string Texture;  // empty: the image keeps what it shows
};

}  // namespace Zelkin
