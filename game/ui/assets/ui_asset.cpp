/*
 * Turns configuration dictionaries into placements for screen elements. The static getters give
 * null for anything but a dictionary with entries, and otherwise run a constructor. The base
 * constructor reads its lists in a fixed order and stops at the first one of a wrong length; the
 * derived constructors still go on to read their colours or texture.
 */
#include "game/ui/assets/ui_asset.h"

#include "engine/object/text.h"
#include "framework/util/log/log.h"
#include "game/model/tables/color_parser.h"

namespace Zelkin {

using Veltrane::Attr;

namespace {

/// False, with a line in the log, when the list has another length.
bool ReadNumbers(const Attr& value, const char* key, std::initializer_list<float*> targets) {
  const std::vector<float> numbers = value[key].AsList().ToList<float>();
  // Checked before anything is written, so a rect of three numbers changes none of the four
  // fields.
  if (numbers.size() != targets.size()) {
    LogE(Engine::Format("UI Asset must have {0} list equal to {1}, right now its length is {2}", key, targets.size(),
                        numbers.size()));
    return false;
  }
  auto number = numbers.begin();
  for (float* target : targets) *target = *number++;
  return true;
}

template <class Asset>
std::optional<Asset> ReadUnlessEmpty(const Attr& value) {
  if (!value.IsDic() || value.AsDic().Count() == 0) return std::nullopt;
  return Asset(value);
}

}  // namespace

// The empty initialisers replace the NotSet defaults of the header. After an early return the
// anchors are therefore zero, and IsSet holds for them.
UiAsset::UiAsset(const Attr& value) : AnchorMax(), AnchorMin(), OffsetMax(), OffsetMin(), Pivot() {
  if (!ReadNumbers(value, RectKey, {&Rect.X, &Rect.Y, &Rect.Width, &Rect.Height})) return;
  if (!ReadNumbers(value, RotationKey, {&Rotation.X, &Rotation.Y, &Rotation.Z})) return;
  // No anchors means placement by the rectangle. The pivot is marked NotSet too, so one given
  // without anchors is not read and the object keeps its own.
  if (value[AnchorKey].AsList().Count() == 0) {
    AnchorMax = AnchorMin = OffsetMax = OffsetMin = Pivot = NotSet;
    return;
  }
  if (!ReadNumbers(value, AnchorKey, {&AnchorMin.X, &AnchorMin.Y, &AnchorMax.X, &AnchorMax.Y})) return;
  if (!ReadNumbers(value, OffsetKey, {&OffsetMin.X, &OffsetMin.Y, &OffsetMax.X, &OffsetMax.Y})) return;
  // The pivot is optional: any other length passes without a log line and leaves it at zero.
  if (value[PivotKey].AsList().Count() == 2) ReadNumbers(value, PivotKey, {&Pivot.X, &Pivot.Y});
}

std::optional<UiAsset> UiAsset::GetAsset(const Attr& dictionary, std::string_view key) {
  return ReadUnlessEmpty<UiAsset>(dictionary[key]);
}

// The flags take the parser's result, so an effect is on only if its colour was accepted.
TextUiAsset::TextUiAsset(const Attr& value) : UiAsset(value) {
  ColorParser::DeserializeColor(value[kColor], Color);
  HasUnderlay = ColorParser::DeserializeColor(value[kUnderlayColor], UnderlayColor);
  HasOutline = ColorParser::DeserializeColor(value[kOutlineColor], OutlineColor);
}

std::optional<TextUiAsset> TextUiAsset::GetAsset(const Attr& dictionary, std::string_view key) {
  return ReadUnlessEmpty<TextUiAsset>(dictionary[key]);
}

DownloadableUiAsset::DownloadableUiAsset(const Attr& value)
    : UiAsset(value), Texture(value[TextureNameKey].ToValue<std::string>()) {}

std::optional<DownloadableUiAsset> DownloadableUiAsset::CreateDownloadableUiAsset(const Attr& value) {
  return ReadUnlessEmpty<DownloadableUiAsset>(value);
}

std::optional<DownloadableUiAsset> DownloadableUiAsset::GetAsset(const Attr& dictionary, std::string_view key) {
  return CreateDownloadableUiAsset(dictionary[key]);
}

}  // namespace Zelkin
