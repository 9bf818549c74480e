#pragma once

#include <memory>
#include <vector>

#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/scroll_rect.h"

namespace Engine {

/// The view of a visible list item. It is reused for many items over time.
class ListItem : public Object {
 public:
  /// Its own copy of the list's item template.
  SceneObject& Root() const { return *_root; }
  Engine::RectTransform& RectTransform() const { return static_cast<Engine::RectTransform&>(_root->Transform()); }
  int Index() const { return _index; }

  /// Called once, after the template is instantiated: look up the item's components here.
  virtual void CollectViews() {}

 private:
  friend class RecyclingList;
  Ref<SceneObject> _root;
  int _index = -1;
};

/// A list or grid of any length: only the visible items are instantiated.
///
///   class WordList : public RecyclingList {
///     void UpdateItem(ListItem& item) override {
///     item.Root().GetComponentInChildren<Label>()->SetText(_words[item.Index()]); }
///   };
///   list.Reset(words.size());
///
///   "WordList": { "content": "@Content", "horizontal": false, "item": "ui/word_row", "defaultItemSize": 120,
///   "spacing": 10 }
///
/// Pages, each as long as the view:
///
///   "HelpPages": { "content": "@Content", "vertical": false, "item": "ui/help_page", "defaultItemSize": 0, "snaps":
///   true }
///
/// Item callbacks may change the list, and may destroy the item's object, which is then replaced. What they throw is
/// logged.
///
/// It runs along its scroll axis and controls the content's rectangle. The item template may be a file, or an object of
/// the same template, which is then hidden.
class RecyclingList : public ScrollRect {
 public:
  static void Describe(TypeBuilder<RecyclingList>& type);

  // The items
  int Count() const { return static_cast<int>(_sizes.size()); }
  /// Replaces all items with `count` new ones and scrolls to the start.
  void Reset(int count, bool keepsVelocity = false);
  void Insert(int at, int count);
  void Remove(int at, int count);
  /// Updates all visible items.
  virtual void Refresh(bool keepsVelocity = false);
  /// Raised with the old and the new count after each of the calls above.
  Event<int, int> ItemsRefreshed;

  // What is in view
  int VisibleCount() const { return static_cast<int>(_visible.size()); }
  const std::vector<std::shared_ptr<ListItem>>& Visible() const { return _visible; }
  /// Null if that item is not in view.
  ListItem* VisibleItem(int index) const;

  // Sizes, along the list
  float DefaultItemSize() const { return _defaultSize > 0 ? _defaultSize : ViewLength(); }
  float ItemSize(int index) const { return _sizes.at(static_cast<std::size_t>(index)); }
  void SetItemSize(int index, float size);
  /// Sets a visible item's size to its layout's preferred size.
  void MeasureItem(ListItem& item);
  const Engine::Padding& Padding() const { return _padding; }
  void SetPadding(Engine::Padding padding) { _isOld = std::exchange(_padding, padding) != padding || _isOld; }

  // Scroll position: 0 at the start, 1 at the end
  double ScrollPosition() const;
  void SetScrollPosition(double position);
  Event<double> ScrollPositionChanged;
  /// Scrolls so that the point `pivot` of an item is at the point `offset` of the view, both from 0 (start) to 1 (end).
  /// `progress` receives the fraction done and may return false to cancel. Returns false if another such scroll is
  /// running and may not be replaced.
  bool SmoothScrollTo(int index, float duration, float offset = 0, float pivot = 0, Callback<bool(float)> progress = {},
                      Action done = {}, bool replacesRunning = true);

  bool IsHorizontal() const { return ScrollsHorizontally && !ScrollsVertically; }
  bool IsDragEnabled = true;
  /// Comes to rest with an item at the start of the view; a flick moves to the next one.
  bool Snaps = false;
  bool UsesUnscaledTime = true;

  /// Prepares it for use. Called automatically at its start.
  void Init();

  void OnBeginDrag(PointerData& event) override;
  void OnEndDrag(PointerData& event) override;
  void OnScroll(PointerData& event) override;

 protected:
  virtual std::shared_ptr<ListItem> CreateItem(int index);
  /// Fills the view with the data for its index.
  virtual void UpdateItem(ListItem& item) = 0;
  /// Called when the view's item leaves the viewport.
  virtual void OnBeforeRecycle(ListItem&) {}
  /// All views leave their items; the next refresh fills them again.
  void RecycleVisible();

  void OnStart() override { Init(); }
  void OnLateUpdate() override;

 private:
  struct Glide {
    int Number;  // unique
    int Index;
    float Time, Duration, Offset, Pivot, From;
    Callback<bool(float)> Progress;
    Action Done;
  };

  Axis MainAxis() const { return IsHorizontal() ? Axis::Horizontal : Axis::Vertical; }
  float ViewLength() const { return Along(Viewport().Size(), MainAxis()); }
  /// The scroll offset from the start of the content.
  float ScrollOffset() const;
  void ScrollTo(float distance);
  /// Updates the lines after the viewport is resized.
  void FollowView();
  void ArrangeLines();
  void SnapTo(int line);
  /// The line at an offset in the content.
  int LineAt(float place) const;
  void ShowVisible();
  /// False if the item was destroyed at once: do not retry before the next frame.
  bool Show(int index, std::size_t place);
  bool IsVisible(const ListItem& item) const { return item._root && VisibleItem(item._index) == &item; }
  void Place(ListItem& item);
  /// The item must already be out of _visible.
  void Recycle(const std::shared_ptr<ListItem>& item);
  void StepGlide();

  Ref<SceneObject> _template;
  float _defaultSize = 100, _spacing = 0;
  Engine::Padding _padding;
  int _columns = 1;

  std::vector<float> _sizes;   // of each item
  std::vector<float> _begins;  // of each line, and the end of the last one
  std::vector<std::shared_ptr<ListItem>> _visible, _spare;
  Vec2 _view;  // the viewport size that the lines were arranged for
  std::optional<Glide> _glide;
  int _glides = 0;  // begun so far
  double _toldPosition = 0;
  bool _isReady = false;
  bool _isOld = true;  // the lines need arranging
};

}  // namespace Engine
