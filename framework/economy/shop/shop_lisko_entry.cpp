/*
 * Shows a category as a title and rows of item views, created on demand and kept on one shelf per
 * entry type. Configure empties the map of views in use, lets Fill configure or create a view for
 * each item, and then switches rows and views on or off by how many were used. Offsets and
 * animations look items up in that map, so they find those of the last Configure until the entry
 * is recycled.
 */
#include "framework/economy/shop/shop_lisko_entry.h"

#include "engine/ui/graphics/label.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void ShopLiskoEntryItemsConfig::ItemData::Describe(Engine::TypeBuilder<ItemData>& type) {
  type.Field("itemPrefab", &ItemData::ItemPrefab).Field("axisGroups", &ItemData::AxisGroups);
}

void ShopLiskoEntryItemsConfig::Describe(Engine::TypeBuilder<ShopLiskoEntryItemsConfig>& type) {
  type.Base<Engine::Component>().Field("itemsData", &ShopLiskoEntryItemsConfig::Data);
}

void ShopLiskoEntry::Describe(Engine::TypeBuilder<ShopLiskoEntry>& type) {
  type.Base<Engine::Component>()
      .Field("itemsRowPrefab", &ShopLiskoEntry::_itemsRowPrefab)
      .Field("itemsConfig", &ShopLiskoEntry::_itemsConfig)
      .Field("header", &ShopLiskoEntry::_header)
      .Field("title", &ShopLiskoEntry::_title)
      .Field("itemsLayout", &ShopLiskoEntry::_itemsLayout);
}

Engine::RectTransform* ShopLiskoEntry::ContentTransform() const {
  return Engine::RectTransform::Of(&Transform());
}

// Null, with a logged error, when the type has no entry or no prefab. A group count below 1 is
// corrected in the config itself, because Fill divides by it.
ShopLiskoEntryItemsConfig::ItemData* ShopLiskoEntry::DataOf(ShopCategory::EntryType type) const {
  auto* data = _itemsConfig->Data.Find(type);
  if (!data || !data->ItemPrefab) {
    const char* format = data ? "No prefab configured for item type {0}" : "No items config for item type {0}";
    LogE("ShopLiskoEntry", Engine::Format(format, Engine::ToText(type)));
    return nullptr;
  }
  if (data->AxisGroups < 1) {
    LogE("ShopLiskoEntry", Engine::Format("AxisGroups of item type {0} is below 1", Engine::ToText(type)));
    data->AxisGroups = 1;
  }
  return data;
}

void ShopLiskoEntry::Configure(const ShopCategory& category) {
  _title->SetText(category.Name);
  // Has to come before Fill, which takes the size of this map as the position of the next item.
  _itemsViews.clear();
  Fill(category);

  for (const auto& [type, shelf] : _shelves) {
    // Shelves of other types count as unused: their rows are hidden and their items left as they
    // are.
    const std::size_t used = type == category.PrefabType ? _itemsViews.size() : 0;
    // A row shows when its first item is in use. With 3 items to a row the first items are 0, 3
    // and 6, so 4 used items show two rows and hide the third.
    for (const Row& row : shelf.Rows) row.Object->SetActive(row.FirstItem < used);
    for (std::size_t at = 0; used > 0 && at < shelf.Items.size(); ++at) shelf.Items[at]->Host().SetActive(at < used);
  }
}

void ShopLiskoEntry::Fill(const ShopCategory& category) {
  const auto* data = DataOf(category.PrefabType);
  if (!data) return;
  const auto groups = static_cast<std::size_t>(data->AxisGroups);
  Shelf& shelf = _shelves[category.PrefabType];
  for (const ShopItemConfig& item : category.Items) {
    // An empty id ends the filling: the items before it stay, and those after it are not shown.
    if (item.Id.empty()) {
      LogE("ShopLiskoEntry", "Invalid shop item configuration id");
      return;
    }
    // This relies on the ids within a category being distinct, as the map holds one view for each
    // id.
    const std::size_t index = _itemsViews.size();
    if (index == shelf.Items.size()) {
      // With 3 groups, item 5 goes to row 1 of a vertical list (5 / 3) and to row 2 of a
      // horizontal one (5 % 3). Positions rise by one, so a missing row is the next to be added.
      const std::size_t row = IsHorizontalAxis ? index % groups : index / groups;
      if (row == shelf.Rows.size())
        shelf.Rows.push_back({&Engine::Instantiate(*_itemsRowPrefab, _itemsLayout.Get()), index});
      ShopItemView& view = Engine::Instantiate(*data->ItemPrefab, &shelf.Rows[row].Object->Transform());
      // Subscribed on creation alone, since the view is used again and would otherwise report a
      // press several times.
      view.ButtonPressed += Engine::Method<&ShopLiskoEntry::OnItemPressed>(this);
      shelf.Items.emplace_back(&view);
    }
    shelf.Items[index]->Configure(item, category.ItemsBackground);
    _itemsViews.Set(item.Id, shelf.Items[index]);
  }
}

std::optional<float> ShopLiskoEntry::GetItemOffsetInsideCategory(const std::string& itemId, bool horizontal) const {
  const auto* view = _itemsViews.Find(itemId);
  if (!view) {
    LogW("Item was not found in the category. ItemID=" + itemId);
    return std::nullopt;
  }
  // Measured against the whole entry, since that is what the list scrolls to; the item's own position counts from its row.
  const Engine::RectTransform &item = (*view)->MainRectTransform(), &entry = *ContentTransform();
  // The layout has to be up to date before anything is measured, as items may just have been
  // switched on or filled.
  Engine::Layouts::Get().Rebuild(*ContentTransform());
  const Engine::Vec3 middle = entry.ToLocal(item.ToWorld(item.Rect().Center()));
  const Engine::Rect area = entry.Rect();
  // An entry without extent gives 0 and avoids a division by zero.
  if (area.Width <= 0 || area.Height <= 0) return 0;
  // The vertical share is turned round to count from the top: in an area from -200 with height
  // 400, a middle at 100 lies at 0.75 from below and gives 0.25.
  return horizontal ? (middle.X - area.X) / area.Width : 1 - (middle.Y - area.Y) / area.Height;
}

bool ShopLiskoEntry::AnimateItem(const std::string& itemId) {
  const auto* view = _itemsViews.Find(itemId);
  if (view) (*view)->Animate();
  return view != nullptr;
}

}  // namespace Veltrane
