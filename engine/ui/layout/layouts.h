#pragma once

#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Engine {

/// A rectangle's size request along one axis. Negative means unset.
struct LayoutWish {
  float Min = -1;        // it never gets less
  float Preferred = -1;  // what it gets when there is room
  float Flexible = -1;   // its weight when spare space is distributed
};

/// A component that knows how large its object should be: a text, a layout of children, a LayoutElement.
struct ILayoutElement {
  virtual ~ILayoutElement() = default;
  virtual LayoutWish Wish(Axis axis) const = 0;
  /// Whether it overrides the object's other layout elements.
  virtual bool Overrules() const { return false; }
};

/// A component that sizes and positions its own rectangle or its children's. It runs only after a change: first for all
/// widths of a tree, then for its heights.
class LayoutController : public UiComponent {
 public:
  static void Describe(TypeBuilder<LayoutController>& type) {
    type.Base<UiComponent>().AfterRead(&LayoutController::Changed);
  }

  virtual void Arrange(Axis axis) = 0;
  virtual bool ArrangesChildren() const { return false; }
  /// Whether it must run again when the parent is resized.
  virtual bool FollowsParent() const { return false; }

 protected:
  /// Call after changing a setting.
  void Changed();
  void OnEnable() override;
  void OnDisable() override;
};

/// Runs the layout pass: once a frame, before drawing, and only where something has changed.
class Layouts : public Object {
 public:
  Layouts();
  static Layouts& Get();

  /// Schedules a layout because the rectangle's size request has changed.
  void Mark(RectTransform& rect);
  /// Lays out a rectangle and its descendants at once, for code that needs the new sizes now.
  void Rebuild(RectTransform& rect);

  /// The combined request of an object's layout elements. If none is set, it is the current size or, for a rectangle
  /// that stretches with its parent, the spare space.
  static LayoutWish Measure(const RectTransform& rect, Axis axis, bool isFlexible = false);

  /// The number of trees laid out so far, for detecting needless work.
  int Count() const { return _count; }

 private:
  friend class RectTransform;
  void Run();
  void MarkResized();
  void TellResized();
  void ArrangeMarked();
  static void Arrange(RectTransform& rect, Axis axis);
  void Resized(RectTransform& rect);

  std::vector<Ref<RectTransform>> _resized, _untold, _marked;
  int _count = 0;
};

}  // namespace Engine
