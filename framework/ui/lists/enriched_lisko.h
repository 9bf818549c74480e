#pragma once

#include <vector>

#include "engine/ui/widgets/recycling_list.h"

namespace Veltrane {

/// The component on a list's item template. One view serves many items over time.
template <class T>
class IItemView {
 public:
  virtual ~IItemView() = default;
  virtual void Configure(const T& configData) = 0;
  /// It leaves its item.
  virtual void OnRecycle() = 0;
  /// The rectangle that holds its content, where that is not the whole item.
  virtual Engine::RectTransform* ContentTransform() const { return nullptr; }
};

/// What typed lists and grids share; the base to name in their descriptions.
class LiskoBase : public Engine::RecyclingList {
 public:
  static void Describe(Engine::TypeBuilder<LiskoBase>& type);

  bool AllowDifferentItemsSizes = false;  // each item is measured once it is configured
  bool AllowScrollWhenAllCellsAreBeingDisplayed = false;

  bool AllCellsAreBeingDisplayed() const { return VisibleCount() >= Count(); }
  void SetDragEnabled(bool enabled) { IsDragEnabled = enabled; }
  /// Where items may differ in size, it also keeps its velocity and scroll position.
  void Refresh(bool keepsVelocity = false) override;

 protected:
  LiskoBase() { ItemsRefreshed += Engine::Method<&LiskoBase::RefreshScrollActive>(this); }

 private:
  /// A list that shows all of its items does not give way to a drag.
  void RefreshScrollActive(int prevCount, int newCount);
};

/// The items of a list; it tells the list of every change.
template <class TConfig>
class EnrichedDataHelper {
 public:
  explicit EnrichedDataHelper(Engine::RecyclingList& list) : _list(list) {}

  int Count() const { return static_cast<int>(_items.size()); }
  const std::vector<TConfig>& List() const { return _items; }
  TConfig& operator[](int index) { return _items.at(static_cast<std::size_t>(index)); }

  void SetItems(std::vector<TConfig> items) {
    _items = std::move(items);
    _list.Reset(Count(), true);
  }
  /// The same, but as many items as before are replaced in place.
  void UpdateItems(std::vector<TConfig> items) {
    if (items.size() != _items.size()) return SetItems(std::move(items));
    _items = std::move(items);
    _list.Refresh();
  }
  void InsertOne(int index, TConfig item) {
    if (index < 0 || index > Count()) throw std::out_of_range("index");
    _items.insert(_items.begin() + index, std::move(item));
    _list.Insert(index, 1);
  }
  void RemoveOne(int index) {
    if (index < 0 || index >= Count()) throw std::out_of_range("index");
    _items.erase(_items.begin() + index);
    _list.Remove(index, 1);
  }

 private:
  Engine::RecyclingList& _list;
  std::vector<TConfig> _items;
};

/// A recycling list of items of one type, each shown by a view that is an IItemView of that type.
///
///   class PrizeList final : public EnrichedLisko<Prize, PrizeView> {
///    public:
///     static void Describe(Engine::TypeBuilder<PrizeList>& type) { type.Base<LiskoBase>(); }
///   };
///   list.Data().SetItems(prizes);
template <class ItemConfigType, class ItemViewType>
class EnrichedLisko : public LiskoBase {
 public:
  EnrichedDataHelper<ItemConfigType>& Data() { return _itemConfigs; }
  /// These follow views, not items: they are raised again and again while the list scrolls.
  Engine::Event<ItemViewType&> ItemAdded, ItemRemoved;

  static ItemViewType* ViewOf(const Engine::ListItem& holder) { return holder.Root().GetComponent<ItemViewType>(); }

 protected:
  virtual void OnViewsHolderCreated(Engine::ListItem&) {}

  std::shared_ptr<Engine::ListItem> CreateItem(int) override { return std::make_shared<Holder>(*this); }

  void UpdateItem(Engine::ListItem& holder) override {
    ItemViewType* view = ViewOf(holder);
    if (!view) return;
    view->Configure(_itemConfigs[holder.Index()]);
    if (AllowDifferentItemsSizes) MeasureItem(holder);
    ItemAdded.Raise(*view);
  }

  void OnBeforeRecycle(Engine::ListItem& holder) override {
    ItemViewType* view = ViewOf(holder);
    if (!view) return;
    view->OnRecycle();
    ItemRemoved.Raise(*view);
  }

 private:
  struct Holder final : Engine::ListItem {
    explicit Holder(EnrichedLisko& list) : List(list) {}
    void CollectViews() override { List.OnViewsHolderCreated(*this); }
    EnrichedLisko& List;
  };

  EnrichedDataHelper<ItemConfigType> _itemConfigs{*this};
};

/// A grid is a list whose template gives it "columns".
template <class ItemConfigType, class ItemViewType>
using LiskoGridAdapter = EnrichedLisko<ItemConfigType, ItemViewType>;

}  // namespace Veltrane
