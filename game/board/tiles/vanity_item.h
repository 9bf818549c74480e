#pragma once

#include <optional>
#include <string>

#include "engine/math/vector.h"
#include "framework/data/attr/attr.h"

namespace Engine {
class Image;
}

namespace Zelkin {

/// A skin that the player can unlock.
class VanityItem {
 public:
  enum class ItemType { Tile = 0, Background = 1, Wheel = 2 };
  enum class UnlockTypes { UnlockByDefault = 0, UnlockByLevel = 2, UnlockByReward = 3, UnlockByAd = 6 };

  virtual ~VanityItem() = default;
  virtual ItemType Type() const = 0;
  /// Shows a sample of it in the place of an image.
  virtual void ShowItemInImage(Engine::Image&) const {}

  int UnlockIntValue() const { return UnlockValue.ToInt(); }
  std::string UnlockStringValue() const { return UnlockValue.ToString(); }
  /// A text is read as JSON; one that is none gives an empty dictionary.
  Veltrane::AttrDic UnlockDicValue() const;
  bool IsActive() const { return true; }

  std::string Id, NameTid;
  UnlockTypes UnlockType = UnlockTypes::UnlockByDefault;
  Veltrane::Attr UnlockValue;
  int DisplayOrder = 0;
  bool IsGroupMember = false;
};

/// A skin of the letter wheel.
class CustomWheel final : public VanityItem {
 public:
  ItemType Type() const override { return ItemType::Wheel; }

  std::string Image;
  std::optional<Engine::Color> LetterColor, PreviewColor, PreviewLetterColor;
};

}  // namespace Zelkin
