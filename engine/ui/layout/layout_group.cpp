/*
 * Arranges children in rows, columns or grids, one axis at a time. Both layouts collect their
 * children with Arranged, work out the length of the whole block, let BeginOf align that block
 * inside the padding, and set each child with Place. Wish reports the same sums upwards, so that
 * groups can nest. Distances run from the left or the top throughout, and only Place converts them
 * for the rectangle. Heights may depend on widths, so the horizontal axis has to be arranged
 * before the vertical one is measured.
 */
#include "engine/ui/layout/layout_group.h"

#include <cmath>

#include "engine/scene/scene_object.h"
#include "engine/ui/layout/layout_element.h"

namespace Engine {

namespace {
std::optional<Json> ExpandPadding(const Json& json) {
  // [40, 10] becomes left and right 40, top and bottom 10, and a plain 8 goes to all four. Other
  // forms return nullopt.
  const auto* list = json.Get<Json::List>();
  const bool isPair = list && list->size() == 2;
  if (!json.IsNumber() && !isPair) return std::nullopt;
  const Json& sides = isPair ? (*list)[0] : json;
  const Json& ends = isPair ? (*list)[1] : json;
  return Json(Json::Members{{"left", sides}, {"right", sides}, {"top", ends}, {"bottom", ends}});
}
}  // namespace

void Describe(TypeBuilder<Padding>& type) {
  type.Field("left", &Padding::Left)
      .Field("right", &Padding::Right)
      .Field("top", &Padding::Top)
      .Field("bottom", &Padding::Bottom)
      .Short(&ExpandPadding);
}

void Describe(EnumBuilder<Alignment>& values) {
  using enum Alignment;
  values.Values<TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight>();
}

// ---------------------------------------------------------------- LayoutGroup

void LayoutGroup::Describe(TypeBuilder<LayoutGroup>& type) {
  type.Base<LayoutController>().Field("padding", &LayoutGroup::_padding).Field("alignment", &LayoutGroup::_alignment);
}

const std::vector<RectTransform*>& LayoutGroup::Arranged() const {
  // One buffer serves all calls on this group, so a caller must not call Arranged again while it
  // still walks the result.
  _arranged.clear();
  for (const auto& child : Transform().Children()) {
    Engine::RectTransform* rect = Engine::RectTransform::Of(child.get());
    if (!rect || !rect->Host().IsActiveSelf()) continue;
    const auto* element = rect->Host().GetComponent<LayoutElement>();
    if (!element || !element->StaysOut()) _arranged.push_back(rect);
  }
  return _arranged;
}

float LayoutGroup::BeginOf(Axis axis, float length) const {
  const int place = static_cast<int>(_alignment);
  // Relies on the enum's order, three per row from the top: BottomLeft is 6, so its share is 6 % 3
  // / 2 = 0 across and 6 / 3 / 2 = 1 down.
  const float share = static_cast<float>(axis == Axis::Horizontal ? place % 3 : place / 3) / 2;
  // Negative when the block is too long; the share then splits the overflow, so a centred block
  // sticks out equally at both ends.
  const float free = Along(RectTransform().Size(), axis) - PaddingAlong(axis) - length;
  return static_cast<float>(axis == Axis::Horizontal ? _padding.Left : _padding.Top) + free * share;
}

void LayoutGroup::Place(Engine::RectTransform& child, Axis axis, float begin, float length) const {
  // Vertical spans count from the bottom: in a height of 300, a child 20 from the top and 50 long
  // starts at 230.
  child.SetSpan(axis, axis == Axis::Horizontal ? begin : RectTransform().Height() - begin - length, length);
}

// ---------------------------------------------------------------- LinearLayout

void LinearLayout::Describe(TypeBuilder<LinearLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("spacing", &LinearLayout::_spacing)
      .Field("controlWidth", &LinearLayout::_controlsWidth)
      .Field("controlHeight", &LinearLayout::_controlsHeight)
      .Field("expandWidth", &LinearLayout::_expandsWidth)
      .Field("expandHeight", &LinearLayout::_expandsHeight);
}

LayoutWish LinearLayout::WishOf(const Engine::RectTransform& child, Axis axis) const {
  const bool controls = axis == Axis::Horizontal ? _controlsWidth : _controlsHeight;
  const bool expands = axis == Axis::Horizontal ? _expandsWidth : _expandsHeight;
  // With equal minimum and preferred sizes and no flexibility, the child keeps its current length
  // in Arrange.
  if (!controls) return {Along(child.Size(), axis), Along(child.Size(), axis), 0};
  return Layouts::Measure(child, axis, expands);
}

LayoutWish LinearLayout::Wish(Axis axis) const {
  LayoutWish all{0, 0, 0};
  const auto& children = Arranged();
  for (const Engine::RectTransform* child : children) {
    const LayoutWish wish = WishOf(*child, axis);
    // Lengths add up along the main axis; across it, the largest child decides.
    if (axis == _main) {
      all = {all.Min + wish.Min, all.Preferred + wish.Preferred, all.Flexible + wish.Flexible};
    } else {
      all = {std::max(all.Min, wish.Min), std::max(all.Preferred, wish.Preferred),
             std::max(all.Flexible, wish.Flexible)};
    }
  }
  // The test for empty comes first because size() - 1 is unsigned and would wrap around.
  const float around = PaddingAlong(axis) +
                       (axis == _main && !children.empty() ? _spacing * static_cast<float>(children.size() - 1) : 0);
  return {all.Min + around, all.Preferred + around, all.Flexible};
}

void LinearLayout::Arrange(Axis axis) {
  const auto& children = Arranged();
  if (children.empty()) return;
  const float room = Along(RectTransform().Size(), axis) - PaddingAlong(axis);
  if (axis != _main) {
    for (Engine::RectTransform* child : children) {
      const LayoutWish wish = WishOf(*child, axis);
      // The minimum wins even over the room: with room 100 and preferred 150 a child gets 100, but
      // with a minimum of 120 it gets 120.
      const float length = std::max(wish.Min, wish.Flexible > 0 ? room : std::min(wish.Preferred, room));
      Place(*child, axis, BeginOf(axis, length), length);
    }
    return;
  }

  const float gaps = _spacing * static_cast<float>(children.size() - 1);
  LayoutWish all{0, 0, 0};
  for (const Engine::RectTransform* child : children) {
    const LayoutWish wish = WishOf(*child, axis);
    all = {all.Min + wish.Min, all.Preferred + wish.Preferred, all.Flexible + wish.Flexible};
  }
  // With too little space, all shrink from their preferred towards their minimum size; spare space goes to flexible
  // children.
  const float content = room - gaps;
  // Minimums of 100, preferred sizes of 300 and content 200 give share 0.5, so a child ranging
  // from 40 to 120 gets 80. Where both sums are equal, 1 avoids a division by zero.
  const float share =
      all.Preferred > all.Min ? std::clamp((content - all.Min) / (all.Preferred - all.Min), 0.0f, 1.0f) : 1.0f;
  // Spare is per unit of weight: 200 left over for weights 1 and 3 gives 50 per unit, so the
  // children grow by 50 and 150.
  const float spare = all.Flexible > 0 ? std::max(content - all.Preferred, 0.0f) / all.Flexible : 0.0f;
  // If any child is flexible and there is room to spare, the block fills the content and alignment
  // has no effect on this axis.
  float at = BeginOf(axis, Lerp(all.Min, all.Preferred, share) + spare * all.Flexible + gaps);
  for (Engine::RectTransform* child : children) {
    const LayoutWish wish = WishOf(*child, axis);
    const float length = Lerp(wish.Min, wish.Preferred, share) + spare * wish.Flexible;
    Place(*child, axis, at, length);
    at += length + _spacing;
  }
}

// ---------------------------------------------------------------- GridLayout

void GridLayout::Describe(TypeBuilder<GridLayout>& type) {
  type.Base<LayoutGroup>()
      .Field("cell", &GridLayout::_cell)
      .Field("spacing", &GridLayout::_spacing)
      .Field("columns", &GridLayout::_columns)
      .Field("fillsColumns", &GridLayout::_fillsColumns);
}

GridLayout::Counts GridLayout::Count(std::size_t children) const {
  const int count = static_cast<int>(children);
  int columns = _columns;
  if (columns <= 0) {
    const float pitch = _cell.X + _spacing.X;
    // The last column needs no spacing after it, so one spacing is added to the room: 320 wide
    // with cells of 100 and spacing 10 gives 330 / 110 = 3 columns. The small addend below keeps
    // rounding errors from losing a column.
    const float room = RectTransform().Width() - PaddingAlong(Axis::Horizontal) + _spacing.X;
    columns = pitch > 0 ? std::max(1, static_cast<int>(room / pitch + 0.001f)) : std::max(count, 1);
  }
  // Rounds up, so 7 children in 3 columns take 3 rows.
  return {columns, (count + columns - 1) / columns};
}

LayoutWish GridLayout::Wish(Axis axis) const {
  // Rows follow from the current width when the column count is open; the horizontal wish is then
  // a single column.
  const Counts counts = Count(Arranged().size());
  // Where the width decides how many columns there are, a layout that fits its width would grow at every turn.
  const int cells = axis == Axis::Vertical ? counts.Rows : std::max(_columns, 1);
  const float gaps = static_cast<float>(std::max(cells - 1, 0)) * Along(_spacing, axis);
  const float length = PaddingAlong(axis) + static_cast<float>(cells) * Along(_cell, axis) + gaps;
  return {length, length, 0};
}

void GridLayout::Arrange(Axis axis) {
  const auto& children = Arranged();
  const Counts counts = Count(children.size());
  const int across = _fillsColumns ? counts.Rows : counts.Columns;  // cells per line
  // Happens when columns are filled and there are no children, giving 0 rows; the divisions below
  // need at least 1.
  if (across == 0) return;
  const int count = static_cast<int>(children.size());
  // Counts occupied cells, so that 2 children in 5 columns are aligned as a block of 2.
  const int used =
      (axis == Axis::Horizontal) != _fillsColumns ? std::min(across, count) : (count + across - 1) / across;
  const float pitch = Along(_cell, axis) + Along(_spacing, axis);
  const float begin = BeginOf(axis, static_cast<float>(used) * pitch - Along(_spacing, axis));
  for (std::size_t at = 0; at < children.size(); ++at) {
    const int inLine = static_cast<int>(at) % across, line = static_cast<int>(at) / across;
    const int cell = (axis == Axis::Horizontal) != _fillsColumns ? inLine : line;
    Place(*children[at], axis, begin + static_cast<float>(cell) * pitch, Along(_cell, axis));
  }
}

}  // namespace Engine
