/*
 * Wraps the children into rows and sets their local positions so that the point named by Anchor
 * falls on the grid's origin. Both forms of Init call BuildRows and then PlaceRows, but shrink
 * differently. Init() rebuilds the rows with smaller items, so the wrapping can change; Init(int)
 * keeps its rows and scales the grid itself. Only Init() stores its rows in _rowsData, which
 * GetTotalHeight measures.
 */
#include "framework/ui/layout/flexible_grid.h"

namespace Veltrane {

using Engine::Vec2;
using Engine::Vec3;

namespace {
/// The point of the block that lies at the grid's origin, in shares from its upper left corner.
Vec2 OriginOf(GridAnchor anchor) {
  // Indexed by the enum's value, so the order must stay that of GridAnchor. Shares run right and
  // down: TOP_LEFT is {0, 0}, BOTTOM_RIGHT {1, 1}.
  constexpr Vec2 kShares[] = {{0.5f, 0.5f}, {0.5f, 0}, {0.5f, 1}, {0, 0.5f}, {1, 0.5f}, {0, 0}, {1, 0}, {0, 1}, {1, 1}};
  const auto index = static_cast<std::size_t>(anchor);
  return index < std::size(kShares) ? kShares[index] : Vec2();
}
}  // namespace

void Describe(Engine::EnumBuilder<GridAnchor>& values) {
  using enum GridAnchor;
  values.Values<CENTER, TOP, BOTTOM, LEFT, RIGHT, TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT>();
}

void FlexibleGrid::Describe(Engine::TypeBuilder<FlexibleGrid>& type) {
  type.Base<Engine::UiComponent>()
      .Field("maxWidth", &FlexibleGrid::MaxWidth)
      .Field("maxHeight", &FlexibleGrid::MaxHeight)
      .Field("spacing", &FlexibleGrid::Spacing)
      .Field("anchor", &FlexibleGrid::Anchor)
      .Field("scaleToFit", &FlexibleGrid::ScaleToFit)
      .Field("sizeReducePercentage", &FlexibleGrid::SizeReducePercentage);
}

void FlexibleGrid::Init() {
  // Replaces any width set before, and a later Init(int) uses it too.
  MaxWidth = RectTransform().Width();
  // Undoes the scale that Init(int) may have left on the grid.
  Transform().SetLocalScale({1, 1, 1});
  // With a step of 0.1 the items are tried at 1, 0.9, 0.8 and so on. Spacing is not scaled.
  for (float retry = 0; SizeReducePercentage * retry <= 1; ++retry) {
    const float scale = 1 - SizeReducePercentage * retry;
    _rowsData = BuildRows(scale, SIZE_MAX);
    PlaceRows(_rowsData);
    const bool fits = WidthOf(_rowsData) <= std::max(MaxWidth, 0.0f) && HeightOf(_rowsData) <= MaxHeight;
    if (fits || !ScaleToFit) {
      // The rows were measured at this scale, so the children must take the same one.
      for (const auto& child : Transform().Children()) child->SetLocalScale(Vec3(1, 1, 1) * scale);
      return;
    }
    if (SizeReducePercentage <= 0) return;  // another attempt would be no smaller
  }
}

void FlexibleGrid::Init(int maxElementPerColumn) {
  const Rows rows = BuildRows(1, static_cast<std::size_t>(std::max(maxElementPerColumn, 1)));
  PlaceRows(rows);
  float scale = 1;
  if (ScaleToFit && !rows.empty()) {
    // Rows 400 wide in a MaxWidth of 300 give 0.75; if the height then asks for 0.5, the smaller
    // scale wins.
    if (WidthOf(rows) > std::max(MaxWidth, 0.0f)) scale = MaxWidth / WidthOf(rows);
    if (HeightOf(rows) > MaxHeight) scale = std::min(scale, MaxHeight / HeightOf(rows));
  }
  Transform().SetLocalScale(Vec3(1, 1, 1) * scale);
}

FlexibleGrid::Rows FlexibleGrid::BuildRows(float scale, std::size_t maxPerRow) const {
  Rows rows;
  float line = 0;
  for (const auto& child : Transform().Children()) {
    auto* item = child->Host().GetComponent<FlexibleGridItem>();
    if (!item) throw std::logic_error(child->Host().LogContext() + " has no FlexibleGridItem");
    const Vec2 size = item->GetSize() * scale;
    // Reaching MaxWidth already wraps: with 300 and a spacing of 10, a row of 190 does not take an
    // item of 100. An item wider than MaxWidth still gets a row.
    if (rows.empty() || rows.back().Size.X + size.X + Spacing.X >= MaxWidth || rows.back().Items.size() >= maxPerRow) {
      // The centre line of the row, with y falling downwards. Items 40 high with a spacing of 10
      // lie at -20, then -70.
      line = rows.empty() ? -size.Y / 2 : line - size.Y - Spacing.Y;
      rows.emplace_back();
    }
    GridRowData& row = rows.back();
    const float left = row.Items.empty() ? 0 : row.Size.X + Spacing.X;
    row.Items.push_back({item, {left + size.X / 2, line}});
    row.Size = {left + size.X, size.Y};
  }
  return rows;
}

void FlexibleGrid::PlaceRows(const Rows& rows) const {
  const Vec2 origin = OriginOf(Anchor);
  for (const GridRowData& row : rows) {
    // Each row is shifted by its own width, so CENTER centres every row by itself, but all rows
    // share one vertical shift.
    const Vec2 offset{-row.Size.X * origin.X, HeightOf(rows) * origin.Y};
    for (const auto& [item, position] : row.Items) {
      item->Transform().SetLocalPosition({offset.X + position.X, offset.Y + position.Y, 0});
    }
  }
}

float FlexibleGrid::HeightOf(const Rows& rows) const {
  const auto count = static_cast<float>(rows.size());
  // The first row's height stands for all: three rows of 40 with a spacing of 10 make 140.
  return rows.empty() ? 0 : Spacing.Y * (count - 1) + rows.front().Size.Y * count;
}

float FlexibleGrid::WidthOf(const Rows& rows) {
  float width = 0;
  for (const GridRowData& row : rows) width = std::max(width, row.Size.X);
  return width;
}

}  // namespace Veltrane
