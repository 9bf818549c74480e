#pragma once

#include <map>

#include "engine/object/ordered_map.h"
#include "framework/economy/shop/shop_item_view.h"
#include "framework/ui/lists/enriched_lisko.h"

namespace Veltrane {

/// How the items of each kind of category are shown.
class ShopLiskoEntryItemsConfig final : public Engine::Component {
 public:
  struct ItemData {
    static void Describe(Engine::TypeBuilder<ItemData>& type);
    Engine::Ref<ShopItemView> ItemPrefab;
    int AxisGroups = 1;  // items in a row of a vertical list; rows of a horizontal one
  };

  static void Describe(Engine::TypeBuilder<ShopLiskoEntryItemsConfig>& type);
  Engine::OrderedMap<ShopCategory::EntryType, ItemData> Data;
};

/// One category in the shop's list: its title and its items in rows. Rows and items are kept for the next category of
/// their kind, so that scrolling creates nothing.
class ShopLiskoEntry final : public Engine::Component, public IItemView<ShopCategory> {
 public:
  static void Describe(Engine::TypeBuilder<ShopLiskoEntry>& type);

  bool IsHorizontalAxis = false;
  Engine::Event<ShopItemView&> ItemClicked;

  void Configure(const ShopCategory& category) override;
  void OnRecycle() override { _itemsViews.clear(); }
  Engine::RectTransform* ContentTransform() const override;

  bool HeaderVisible() const { return _header->IsActive(); }
  void SetHeaderVisible(bool visible) { _header->SetActive(visible); }

  /// Where the middle of an item lies along the entry, from 0 to 1. Null, with a warning, for an unknown one.
  std::optional<float> GetItemOffsetInsideCategory(const std::string& itemId, bool horizontal) const;
  bool AnimateItem(const std::string& itemId);

 private:
  struct Row {
    Engine::Ref<Engine::SceneObject> Object;
    std::size_t FirstItem;
  };
  struct Shelf {
    std::vector<Row> Rows;
    std::vector<Engine::Ref<ShopItemView>> Items;
  };

  ShopLiskoEntryItemsConfig::ItemData* DataOf(ShopCategory::EntryType type) const;
  void Fill(const ShopCategory& category);
  void OnItemPressed(ShopItemView& item) { ItemClicked.Raise(item); }

  Engine::Ref<Engine::SceneObject> _itemsRowPrefab, _header;
  Engine::Ref<ShopLiskoEntryItemsConfig> _itemsConfig;
  Engine::Ref<Engine::Label> _title;
  Engine::Ref<Engine::RectTransform> _itemsLayout;

  std::map<ShopCategory::EntryType, Shelf> _shelves;
  Engine::OrderedMap<std::string, Engine::Ref<ShopItemView>> _itemsViews;  // those in use
};

}  // namespace Veltrane
