#pragma once

#include <vector>

#include "engine/ui/layout/ui_component.h"

namespace Veltrane {

/// What a FlexibleGrid places. Every child of a grid carries one.
class FlexibleGridItem : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<FlexibleGridItem>& type) { type.Base<Engine::Component>(); }
  virtual Engine::Vec2 GetSize() const = 0;
};

/// Where the block of rows lies from the grid's origin.
enum class GridAnchor { CENTER, TOP, BOTTOM, LEFT, RIGHT, TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT };
void Describe(Engine::EnumBuilder<GridAnchor>& values);

/// Lays items of different sizes out in rows that wrap, when Init is called. Items are placed by their centres.
class FlexibleGrid final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<FlexibleGrid>& type);

  float MaxWidth = 0, MaxHeight = 0;
  Engine::Vec2 Spacing;
  GridAnchor Anchor = GridAnchor::CENTER;
  bool ScaleToFit = false;
  float SizeReducePercentage = 0.1f;

  /// Within the width of its rectangle. With ScaleToFit the items shrink in steps until the block fits.
  void Init();
  /// Within MaxWidth, and at most so many items in a row. With ScaleToFit the whole grid shrinks.
  void Init(int maxElementPerColumn);
  /// Of the last Init without a limit; 0 without items.
  float GetTotalHeight() const { return HeightOf(_rowsData); }

 private:
  struct PlacedItem {
    FlexibleGridItem* Item;
    Engine::Vec2 Position;  // from the block's upper left corner
  };
  struct GridRowData {
    Engine::Vec2 Size;
    std::vector<PlacedItem> Items;
  };
  using Rows = std::vector<GridRowData>;

  Rows BuildRows(float scale, std::size_t maxPerRow) const;
  void PlaceRows(const Rows& rows) const;
  float HeightOf(const Rows& rows) const;
  static float WidthOf(const Rows& rows);

  Rows _rowsData;
};

}  // namespace Veltrane
