#pragma once

#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Engine {

/// How long a rectangle would like to be along an axis. Below 0: no say in it.
struct LayoutWish {
  float Min = -1;        // it never gets less
  float Preferred = -1;  // what it gets when there is room
  float Flexible = -1;   // its share of the room that is left over
};

/// A component that knows how large its object should be: a text, a layout of children, a LayoutElement.
struct ILayoutElement {
  virtual ~ILayoutElement() = default;
  virtual LayoutWish Wish(Axis axis) const = 0;
  /// What this one says holds over the others of its object.
  virtual bool Overrules() const { return false; }
};

/// A component that gives sizes and places, to its own rectangle or to its children's. It is asked again only when
/// something has changed: first for all widths of a tree, then, with those settled, for its heights.
class LayoutController : public UiComponent {
 public:
  static void Describe(TypeBuilder<LayoutController>& type) {
    type.Base<UiComponent>().AfterRead(&LayoutController::Changed);
  }

  virtual void Arrange(Axis axis) = 0;
  virtual bool ArrangesChildren() const { return false; }
  /// It has to look again when its parent has another size.
  virtual bool FollowsParent() const { return false; }

 protected:
  /// To be called after every change of a setting.
  void Changed();
  void OnEnable() override;
  void OnDisable() override;
};

/// Keeps rectangles in order: once a frame, before anything is drawn, and only where something has changed.
class Layouts : public Object {
 public:
  Layouts();
  static Layouts& Get();

  /// What a rectangle wants has changed.
  void Mark(RectTransform& rect);
  /// Arranges a rectangle and what hangs on it at once, for code that needs the new sizes now.
  void Rebuild(RectTransform& rect);

  /// What all components of an object want together. Where none has a say it is the size that it has, or else, where it
  /// grows with its parent, the room that is left over.
  static LayoutWish Measure(const RectTransform& rect, Axis axis, bool isFlexible = false);

  /// How many trees were arranged so far, for those who look for needless work.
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
