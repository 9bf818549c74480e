#pragma once

#include <memory>
#include <vector>

#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/scroll_rect.h"

namespace Engine {

/// A view of a list's item, while that is to be seen. The same one serves many items over time.
class ListItem : public Object {
 public:
  /// Its own copy of the list's item template.
  SceneObject& Root() const { return *_root; }
  Engine::RectTransform& RectTransform() const { return static_cast<Engine::RectTransform&>(_root->Transform()); }
  int Index() const { return _index; }

  /// Called once, when the copy is there: the time to look up what shows the item.
  virtual void CollectViews() {}

 private:
  friend class RecyclingList;
  Ref<SceneObject> _root;
  int _index = -1;
};

/// A list, or a grid, that may be as long as it likes: only what is in view exists.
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
/// Whoever is told of an item may change the list, and destroy the item's object: another one then takes its place.
///
/// It runs along the axis in which it scrolls. The content's rectangle is the list's own matter. The item template may
/// be a file, or an object of the same template, which is then hidden.
class RecyclingList : public ScrollRect {
 public:
  static void Describe(TypeBuilder<RecyclingList>& type);

  // The items
  int Count() const { return static_cast<int>(_sizes.size()); }
  /// So many new items, from the beginning.
  void Reset(int count, bool keepsVelocity = false);
  void Insert(int at, int count);
  void Remove(int at, int count);
  /// Shows all that are in view anew.
  virtual void Refresh(bool keepsVelocity = false);
  /// With the former and the new count, after each of these.
  Event<int, int> ItemsRefreshed;

  // What is in view
  int VisibleCount() const { return static_cast<int>(_visible.size()); }
  const std::vector<std::shared_ptr<ListItem>>& Visible() const { return _visible; }
  /// None when that item is not in view.
  ListItem* VisibleItem(int index) const;

  // Sizes, along the list
  float DefaultItemSize() const { return _defaultSize > 0 ? _defaultSize : ViewLength(); }
  float ItemSize(int index) const { return _sizes.at(static_cast<std::size_t>(index)); }
  void SetItemSize(int index, float size);
  /// Gives an item that is in view the size that its layout wants.
  void MeasureItem(ListItem& item);
  int ColumnCount() const { return _columns; }
  const Engine::Padding& Padding() const { return _padding; }
  void SetPadding(Engine::Padding padding) { _isOld = std::exchange(_padding, padding) != padding || _isOld; }

  // Where it stands: 0 at its beginning, 1 at its end
  double ScrollPosition() const;
  void SetScrollPosition(double position);
  Event<double> ScrollPositionChanged;
  /// Brings an item into view. `offset` says where in the view, `pivot` which point of the item, both from 0, the
  /// beginning, to 1. `progress` is told how far it has come and may end it by saying false. False: another such scroll
  /// runs and may not be replaced.
  bool SmoothScrollTo(int index, float duration, float offset = 0, float pivot = 0, Callback<bool(float)> progress = {},
                      Action done = {}, bool replacesRunning = true);

  bool IsHorizontal() const { return ScrollsHorizontally && !ScrollsVertically; }
  bool IsDragEnabled = true;
  /// Comes to rest with an item at the beginning of the view; a flick leads to the next one.
  bool Snaps = false;
  bool UsesUnscaledTime = true;

  /// Makes it ready for use. Done by itself at its start.
  void Init();

  void OnBeginDrag(PointerData& event) override;
  void OnEndDrag(PointerData& event) override;
  void OnScroll(PointerData& event) override;

 protected:
  virtual std::shared_ptr<ListItem> CreateItem(int index);
  /// Shows the item of its index.
  virtual void UpdateItem(ListItem& item) = 0;
  /// The item that it showed goes out of view.
  virtual void OnBeforeRecycle(ListItem&) {}

  void OnStart() override { Init(); }
  void OnLateUpdate() override;

 private:
  struct Glide {
    int Number;  // no two have the same
    int Index;
    float Time, Duration, Offset, Pivot, From;
    Callback<bool(float)> Progress;
    Action Done;
  };

  Axis MainAxis() const { return IsHorizontal() ? Axis::Horizontal : Axis::Vertical; }
  float ViewLength() const { return Along(Viewport().Size(), MainAxis()); }
  /// How much of the content lies before the view.
  float Scrolled() const;
  void ScrollTo(float distance);
  /// Brings lines in line with the view when that has another size.
  void FollowView();
  void ArrangeLines();
  void SnapTo(int line);
  /// The line that a place of the content lies in.
  int LineAt(float place) const;
  void ShowVisible();
  /// False when that was destroyed at once: not again before the next frame.
  bool Show(int index, std::size_t place);
  bool IsVisible(const ListItem& item) const { return item._root && VisibleItem(item._index) == &item; }
  void Place(ListItem& item);
  /// For one that is no longer among the visible ones.
  void Recycle(const std::shared_ptr<ListItem>& item);
  void StepGlide();

  Ref<SceneObject> _template;
  float _defaultSize = 100, _spacing = 0;
  Engine::Padding _padding;
  int _columns = 1;

  std::vector<float> _sizes;   // of each item
  std::vector<float> _begins;  // of each line, and the end of the last one
  std::vector<std::shared_ptr<ListItem>> _visible, _spare;
  Vec2 _view;  // its size, as lines were arranged for it
  std::optional<Glide> _glide;
  int _glides = 0;  // begun so far
  double _toldPosition = 0;
  bool _isReady = false;
  bool _isOld = true;  // lines have to be arranged anew
};

}  // namespace Engine
