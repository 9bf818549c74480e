#pragma once

#include <vector>

#include "engine/ui/layout/layouts.h"

namespace Engine {

/// Room kept free at the sides.
struct Padding {
  int Left = 0, Right = 0, Top = 0, Bottom = 0;
  bool operator==(const Padding&) const = default;
};
void Describe(TypeBuilder<Padding>& type);  // designers also write one number for all sides, or [sides, top and bottom]

/// How children are aligned when they do not fill their parent.
enum class Alignment { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight };
void Describe(EnumBuilder<Alignment>& values);

/// Arranges its object's active children in order, except those whose LayoutElement stays out.
class LayoutGroup : public LayoutController, public ILayoutElement {
 public:
  static void Describe(TypeBuilder<LayoutGroup>& type);

  const Engine::Padding& Padding() const { return _padding; }
  void SetPadding(Engine::Padding padding) { Set(_padding, padding); }
  Engine::Alignment Alignment() const { return _alignment; }

  bool ArrangesChildren() const final { return true; }

 protected:
  template <class T>
  void Set(T& setting, T value) {
    if (setting == value) return;
    setting = std::move(value);
    Changed();
  }
  /// The children to arrange, in order. Valid until the next call.
  const std::vector<Engine::RectTransform*>& Arranged() const;
  float PaddingAlong(Axis axis) const {
    return static_cast<float>(axis == Axis::Horizontal ? _padding.Left + _padding.Right
                                                       : _padding.Top + _padding.Bottom);
  }
  /// The aligned start of a block of this length, from the left or the top.
  float BeginOf(Axis axis, float length) const;
  /// Places a child at a distance from the left, or from the top.
  void Place(Engine::RectTransform& child, Axis axis, float begin, float length) const;

 private:
  Engine::Padding _padding;
  Engine::Alignment _alignment = Alignment::Center;
  mutable std::vector<Engine::RectTransform*> _arranged;
};

/// Children in a row or in a column.
///
/// Each gets its preferred size: that of the content for a text or a nested layout, otherwise its current size. Spare
/// space goes to children that would fill their parent, to those with a flexible LayoutElement, or to all along an axis
/// that expands.
class LinearLayout : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<LinearLayout>& type);

  float Spacing() const { return _spacing; }

  void Arrange(Axis axis) override;
  LayoutWish Wish(Axis axis) const override;

 protected:
  explicit LinearLayout(Axis main = Axis::Horizontal) : _main(main) {}

 private:
  LayoutWish WishOf(const Engine::RectTransform& child, Axis axis) const;

  const Axis _main;
  float _spacing = 0;
  bool _controlsWidth = true, _controlsHeight = true;
  bool _expandsWidth = false, _expandsHeight = false;
};

/// "HorizontalLayout": { "spacing": 20, "padding": [40, 10], "alignment": "Left", "expandWidth": true }
class HorizontalLayout : public LinearLayout {
 public:
  static void Describe(TypeBuilder<HorizontalLayout>& type) { type.Base<LinearLayout>(); }
};

/// "VerticalLayout": { "spacing": 40 }
class VerticalLayout : public LinearLayout {
 public:
  static void Describe(TypeBuilder<VerticalLayout>& type) { type.Base<LinearLayout>(); }
  VerticalLayout() : LinearLayout(Axis::Vertical) {}
};

/// Children in equal cells: "GridLayout": { "cell": [100, 100], "spacing": 10, "columns": 5 }
class GridLayout : public LayoutGroup {
 public:
  static void Describe(TypeBuilder<GridLayout>& type);

  Vec2 CellSize() const { return _cell; }
  void SetCellSize(Vec2 size) { Set(_cell, size); }
  Vec2 Spacing() const { return _spacing; }
  /// 0: as many as its width has room for.
  void SetColumnCount(int count) { Set(_columns, count); }
  /// Fill column by column from the top, instead of row by row from the left.
  void SetFillsColumns(bool fills) { Set(_fillsColumns, fills); }

  void Arrange(Axis axis) override;
  LayoutWish Wish(Axis axis) const override;

 private:
  struct Counts {
    int Columns, Rows;
  };
  Counts Count(std::size_t children) const;

  Vec2 _cell{100, 100}, _spacing;
  int _columns = 0;
  bool _fillsColumns = false;
};

}  // namespace Engine
