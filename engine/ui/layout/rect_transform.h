#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/transform.h"

namespace Engine {

enum class Axis { Horizontal, Vertical };

inline float Along(const Vec2& value, Axis axis) {
  return axis == Axis::Horizontal ? value.X : value.Y;
}
inline float& Along(Vec2& value, Axis axis) {
  return axis == Axis::Horizontal ? value.X : value.Y;
}

class LayoutController;

/// Notified after it is enabled and when its object's rectangle is resized: once a frame, and again if a listener changes
/// the size.
struct IResizeListener {
  virtual ~IResizeListener() = default;
  virtual void OnResized() = 0;
};

/// A transform with a size: a rectangle anchored to its parent's.
///
/// The anchors are points of the parent, in fractions of its size: (0, 0) is the lower left corner, (1, 1) the upper
/// right. Where both anchors coincide the rectangle keeps its size; where they differ it stretches with the parent. The
/// pivot is a point of the rectangle itself: it is at the object's position, and the object rotates and scales about
/// it. A template's "position" is the offset from the anchors to the pivot.
///
/// In a template, "rect" is a shorthand for all of this. Its words come in any order; what is omitted stays as it was:
///
///   "center 900x640"            a size, in the middle of the parent
///   "top right 96 -20,-20"      in a corner, moved by so much: to the right and up are above 0
///   "bottom *x200"              as wide as the parent; *-40 is 40 less, 50% a share of it, 50%-20 both
///   "fill"                      all of the parent; "fill 40" leaves a margin, "fill 40,20" others at the sides and at
///                               top and bottom, "fill 10,20,30,40" one each: left, top, right, bottom
///   "top *x300 pivot top"       the pivot, which is the centre unless said
///
/// A new child fills its parent; an object with no such parent is a square of 100.
///
/// Or field by field: { "anchorMin": [0, 0.5], "anchorMax": [1, 0.5], "size": [0, 90], "position": [0, 20] }.
class RectTransform final : public Transform {
 public:
  static void Describe(TypeBuilder<RectTransform>& type);

  /// The rectangle, relative to its pivot.
  Engine::Rect Rect() const;
  Vec2 Size() const;
  float Width() const { return Size().X; }
  float Height() const { return Size().Y; }
  /// Resizes it around its pivot, regardless of the anchors.
  void SetSize(Vec2 size);
  void SetSize(Axis axis, float length);

  Vec2 AnchorMin() const { return _anchorMin; }
  Vec2 AnchorMax() const { return _anchorMax; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 Pivot() const { return _pivot; }
  void SetPivot(Vec2 pivot);
  /// From the anchors to the pivot.
  Vec2 AnchoredPosition() const { return PositionFromOrigin().Flat(); }
  void SetAnchoredPosition(Vec2 position);
  /// How much larger it is than the part of the parent between its anchors.
  Vec2 SizeDelta() const { return _sizeDelta; }
  void SetSizeDelta(Vec2 delta);
  /// From the lower anchor to the lower left corner, and from the upper one to the upper right corner.
  Vec2 OffsetMin() const { return AnchoredPosition() - _sizeDelta * _pivot; }
  void SetOffsetMin(Vec2 offset);
  Vec2 OffsetMax() const { return AnchoredPosition() + _sizeDelta * (Vec2{1, 1} - _pivot); }
  void SetOffsetMax(Vec2 offset);

  /// Applies a template's "rect" shorthand. Throws RecordError if it is malformed.
  void Place(std::string_view words);

  /// For layouts: sets its distance from the parent's left or lower edge, and its length.
  void SetSpan(Axis axis, float begin, float length);

  struct Corners {
    Vec3 LowerLeft, UpperLeft, UpperRight, LowerRight;
  };
  Corners LocalCorners() const;
  Corners WorldCorners() const;

  void SetParent(Transform* parent, bool keepWorldPlace = true) override;

  /// Downcasts; null if the transform is not a RectTransform.
  static RectTransform* Of(const Transform* transform);
  RectTransform* ParentRect() const { return Of(Parent()); }

 protected:
  std::shared_ptr<Transform> MakeForChild() const override;
  Vec3 Origin() const override;
  void OnChildrenChanged() override;
  void OnParentChanged() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class LayoutController;
  friend class Layouts;

  void MarkResized();
  void OnParentResized();
  void AfterRead();

  Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _sizeDelta{100, 100};
  std::string _words;  // a template's shorthand, until it is applied
  mutable Vec2 _size;
  mutable bool _sizeIsOld = true;

  // Layout state
  std::vector<LayoutController*> _controllers;  // the enabled ones on this object
  Vec2 _seenSize{-1, -1}, _toldSize{-1, -1};    // as last seen by layouts and by listeners
  Vec2 _arrangedSize{-1, -1};                   // the size its controllers last ran for
  Vec2 _placedSize{-1, -1};                     // the size its parent's layout gave it
  bool _isListedAsResized = false;
  bool _isListedForLayout = false;
};

}  // namespace Engine
