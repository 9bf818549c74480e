#pragma once

#include "engine/motion/curve.h"
#include "engine/ui/layout/rect_transform.h"
#include "engine/ui/layout/ui_component.h"
#include "framework/economy/events/shop_events.h"

namespace Engine {
class LayoutElement;
class Scrollbar;
}  // namespace Engine

namespace Veltrane {

class ActivableItem;
class PortraitPage;
class ScrollbarSizeSetter;
class SnappingScrollRect;

enum class ItemIdentifier { None, Shop };
void Describe(Engine::EnumBuilder<ItemIdentifier>& values);

/// Switches the dragging of the menu's pages off and on; its buttons go on working.
struct SwippyMenuEnabledEvent : Engine::Object, IGameEvent {
  static void Describe(Engine::TypeBuilder<SwippyMenuEnabledEvent>& type) {
    type.Field("enabled", &SwippyMenuEnabledEvent::Enabled);
  }
  explicit SwippyMenuEnabledEvent(bool enabled = false) : Enabled(enabled) {}
  bool Enabled;
};

struct SwipyMenuItem {
  static void Describe(Engine::TypeBuilder<SwipyMenuItem>& type);
  Engine::Ref<PortraitPage> Page;
  Engine::Ref<Engine::LayoutElement> Button;
  Engine::Ref<ActivableItem> Icon;
  ItemIdentifier Identifier = ItemIdentifier::None;

  bool operator==(const SwipyMenuItem&) const = default;
};

/// A main menu of swiped pages over a bar of buttons, of which the current one is wider. It sits on an object as wide
/// as the bar, starts on the middle page, and leads to the shop page when a currency is missing.
/// tests/game/gallery/menu_page.json is a whole example.
class PortraitMenuControl final : public Engine::UiComponent, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<PortraitMenuControl>& type);

  // All are animated, and ignore a page that is not there.
  void GoTo(int index) { GoTo(index, false, false); }
  void GoTo(const SwipyMenuItem& item) { GoTo(GetItemIndex(item)); }
  void GoTo(ItemIdentifier identifier) { GoTo(GetIdentifiedItemIndex(identifier)); }
  void GoToAllowSame(int index) { GoTo(index, false, true); }
  void StepPage(int amount) { GoTo(_selected + amount); }
  /// Without the checks of GoTo.
  void UpdateSelection(int index, bool immediate);

  // -1 for none
  int SelectedIndex() const { return _selected; }
  int GetItemIndex(const SwipyMenuItem& item) const;
  int GetIdentifiedItemIndex(ItemIdentifier identifier) const;

  /// Of a button that is not selected.
  float ButtonPreferredWidth();
  /// The screen is wider than the canvas's reference.
  bool PageIsSmallerThanRefAspectRatio() const;
  void UpdateIconPositions();

  void OnResized() override;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnStart() override;

 private:
  int Count() const { return static_cast<int>(_items.size()); }
  SwipyMenuItem& Item(int index) { return _items.at(static_cast<std::size_t>(index)); }
  /// The scroll position at which a page is shown.
  float PositionOf(int index) const;

  void GoTo(int index, bool immediate, bool allowSame);
  Engine::Routine DelayedStart();
  void FitPages();
  void StopPages();
  void MovePages(int index, bool immediate);
  Engine::Routine DoAnimateScreensScrollview(int index);
  void OnSwiped();

  void SwitchButtons(int index, bool immediate);
  void TriggerButtonsActions(int oldIndex, int newIndex);
  void SwitchSelectionAnim(bool immediate);
  Engine::Routine DoAnimateSwitchItemSize();
  float TargetWidth(int index);

  void OnRequiredCurrency(const ShowRequiredCurrencyEvent& event);
  void HandlePendingShowRequiredCurrencyEvent();

  float _selectedItemSizeRatio = 1.5f;
  Engine::Ref<SnappingScrollRect> _scrollRect;
  Engine::Ref<Engine::Scrollbar> _scrollbar;
  Engine::Ref<ScrollbarSizeSetter> _scrollbarSizeSetter;
  Engine::Ref<Engine::RectTransform> _content;
  std::vector<SwipyMenuItem> _items;
  Engine::Curve _buttonSizeCurve, _screenTransitionCurve;

  float _barWidth = -1, _selectedWidth = 0, _unselectedWidth = 0;
  int _selected = -1;
  Engine::Routine _pageAnimation, _barAnimation;
  std::optional<ShowRequiredCurrencyEvent> _pendingRequest;
  Engine::Ref<IGameEventDispatcher> _gameEventDispatcher;
  GameEventListenerList _listeners;
};

}  // namespace Veltrane
