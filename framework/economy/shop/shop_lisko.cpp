/*
 * Keeps one category of a scrolling list in focus and scrolls to a category or to an item in it.
 * User scrolling arrives in OnScrolled, which jumps to an end or steps to a neighbour, while a
 * requested scroll looks up the category, brings it into view, scrolls again to the item and
 * animates it. Both paths end in SetCategory, which stores the focus and raises the event. Until a
 * first SetCategory or finished scroll has set a focus, scroll events change nothing.
 */
#include "framework/economy/shop/shop_lisko.h"

#include <algorithm>
#include <cmath>

#include "framework/util/log/log.h"

namespace Veltrane {

void ShopLisko::Describe(Engine::TypeBuilder<ShopLisko>& type) {
  type.Base<LiskoBase>()
      .Field("changeFocusedCategoryMarginPercent", &ShopLisko::_changeFocusedCategoryMarginPercent)
      .Field("scrollDuration", &ShopLisko::_scrollDuration);
}

void ShopLisko::OnAwake() {
  EnrichedLisko::OnAwake();
  ScrollPositionChanged += Engine::Method<&ShopLisko::OnScrolled>(this);
}

void ShopLisko::OnViewsHolderCreated(Engine::ListItem& holder) {
  ShopLiskoEntry* entry = ViewOf(holder);
  if (!entry) return;
  // The entry reads the axis when it places a new item in a row, so this has to be set before its
  // first Configure.
  entry->IsHorizontalAxis = IsHorizontal();
  entry->SetHeaderVisible(ShowCategoryTitles);
  entry->ItemClicked += Engine::Method<&ShopLisko::OnItemClicked>(this);
}

ShopLiskoEntry* ShopLisko::VisibleEntry(int index) const {
  const Engine::ListItem* item = VisibleItem(index);
  return item ? ViewOf(*item) : nullptr;
}

void ShopLisko::SetCategory(int index) {
  if (index < 0 || index >= Count()) {
    LogE(Engine::Format("Trying to set a wrong category: {0}", index));
  } else if (_focusedCategoryIdx != index) {
    // The new index is stored before the event is raised, so a handler that asks FocusedCategory()
    // gets the new one. Going from 2 to 3 raises (2, 3); the first focus on 3 raises (-1, 3).
    FocusedCategoryChanged.Raise(std::exchange(_focusedCategoryIdx, index).value_or(-1), index);
  }
}

void ShopLisko::OnScrolled(double position) {
  if (!_focusedCategoryIdx || position == _prevScrollPos || Count() == 0) return;
  const bool goesForward = position > std::exchange(_prevScrollPos, position);
  constexpr double kEdge = 0.001;  // an elastic list comes to rest a hair before its end
  // At the ends the focus jumps, however far it has to go: with 10 categories, 0.0005 gives 0 and
  // 0.9995 gives 9. In between it moves by one step per scroll event.
  if (position <= kEdge || position >= 1 - kEdge) {
    SetCategory(position <= kEdge ? 0 : Count() - 1);
  } else if (HasMovedAway(*_focusedCategoryIdx)) {
    SetCategory(std::clamp(*_focusedCategoryIdx + (goesForward ? 1 : -1), 0, Count() - 1));
  }
}

// An entry out of view has moved away, and in a vertical list that is the sole test. In a
// horizontal one the distance from the middle counts too: with a view 1000 wide and a margin of
// 1.3, the focus leaves beyond about 385, since 385 * 1.3 exceeds 500.
bool ShopLisko::HasMovedAway(int index) const {
  const ShopLiskoEntry* entry = VisibleEntry(index);
  if (!entry || !IsHorizontal()) return !entry;
  const Engine::Rect view = Viewport().Rect();
  const float fromMiddle = Viewport().ToLocal(entry->Transform().Position()).X - view.Center().X;
  return std::abs(fromMiddle * _changeFocusedCategoryMarginPercent) > view.Width / 2;
}

void ShopLisko::ScrollToCategoryItem(const std::string& itemId, Engine::Action onFinished) {
  for (int index = 0; index < Count(); ++index) {
    const auto& items = Data()[index].Items;
    // The first category that holds the id wins.
    if (std::ranges::find(items, itemId, &ShopItemConfig::Id) != items.end()) {
      return ScrollToCategoryItem(index, itemId, std::move(onFinished));
    }
  }
  LogE("Trying to scroll to an item, but the category couldn't be found");
  onFinished();
}

void ShopLisko::ScrollToCategoryItem(int index, const std::string& itemId, Engine::Action onFinished) {
  const Engine::Action done = Engine::Tied(this, [this, index, onFinished] {
    _prevScrollPos = ScrollPosition();  // or a scroll that ends at an edge would hand the focus to the category there
    SetCategory(index);
    onFinished();
  });
  // For a wrong index SetCategory logs the error and keeps the focus, and onFinished still runs.
  if (index < 0 || index >= Count()) return done();
  if (TryScrollInside(index, itemId, done)) return;
  // Where an item lies is known only once its category is in view: then a second scroll takes over.
  const auto goesOn = [this, index, itemId, done](float share) {
    // False once the second scroll has started. At a full share the last attempt is left to
    // arrived, which also ends the scroll when there is no item to go to.
    return share >= 1 || !TryScrollInside(index, itemId, done);
  };
  const auto arrived = [this, index, itemId, done] {
    if (!TryScrollInside(index, itemId, done)) done();
  };
  SmoothScrollTo(index, _scrollDuration, NormalizedOffsetFromViewPortStart, IsHorizontal() ? 0.5f : 0,
                 Engine::Tied(this, goesOn), Engine::Tied(this, arrived));
}

// False when the id is empty, the category is not in view or the scroll did not start; the caller
// then still has to see to done.
bool ShopLisko::TryScrollInside(int index, const std::string& itemId, const Engine::Action& done) {
  const ShopLiskoEntry* entry = itemId.empty() ? nullptr : VisibleEntry(index);
  if (!entry) return false;
  // An unknown item counts as offset 0, so the scroll goes to the start of the category and done
  // still runs.
  const float pivot = entry->GetItemOffsetInsideCategory(itemId, IsHorizontal()).value_or(0);
  const auto arrived = [this, index, itemId, done] {
    // The entry is looked up again by index, since views are recycled while the list scrolls.
    AnimateItem(index, itemId);
    done();
  };
  return SmoothScrollTo(index, _scrollDuration, NormalizedOffsetFromViewPortStart, pivot, {},
                        Engine::Tied(this, arrived));
}

bool ShopLisko::AnimateItem(int index, const std::string& itemId) {
  ShopLiskoEntry* entry = VisibleEntry(index);
  if (!entry) LogE("Trying to animate an Item of a Category that is not visible");
  return entry && entry->AnimateItem(itemId);
}

}  // namespace Veltrane
