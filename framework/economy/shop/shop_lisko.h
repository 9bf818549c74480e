#pragma once

#include "framework/economy/shop/shop_lisko_entry.h"
#include "framework/ui/lists/enriched_lisko.h"

namespace Veltrane {

/// The shop's list of categories. One of them is in focus, and the focus follows the scrolling.
class ShopLisko final : public EnrichedLisko<ShopCategory, ShopLiskoEntry> {
 public:
  static void Describe(Engine::TypeBuilder<ShopLisko>& type);
  /// A scroll brings its target to the middle of the view.
  static constexpr float NormalizedOffsetFromViewPortStart = 0.5f;

  bool ShowCategoryTitles = true;
  Engine::Event<ShopItemView&> ItemClicked;
  Engine::Event<int, int> FocusedCategoryChanged;  // from, or -1, and to

  std::optional<int> FocusedCategory() const { return _focusedCategoryIdx; }
  void SetCategory(int index);
  void ScrollToCategory(int index, Engine::Action onFinished = {}) { ScrollToCategoryItem(index, "", onFinished); }
  /// Ends with the item's animation.
  void ScrollToCategoryItem(int index, const std::string& itemId, Engine::Action onFinished = {});
  void ScrollToCategoryItem(const std::string& itemId, Engine::Action onFinished = {});
  /// False when it is not in view.
  bool AnimateItem(int index, const std::string& itemId);

 protected:
  void OnAwake() override;
  void OnViewsHolderCreated(Engine::ListItem& holder) override;

 private:
  ShopLiskoEntry* VisibleEntry(int index) const;
  bool TryScrollInside(int index, const std::string& itemId, const Engine::Action& done);
  void OnScrolled(double position);
  bool HasMovedAway(int index) const;
  void OnItemClicked(ShopItemView& item) { ItemClicked.Raise(item); }

  float _changeFocusedCategoryMarginPercent = 1.3f;
  float _scrollDuration = 0.25f;
  std::optional<int> _focusedCategoryIdx;
  double _prevScrollPos = 0;
};

}  // namespace Veltrane
