#pragma once

#include <memory>
#include <vector>

#include "engine/math/vector.h"
#include "engine/object/event.h"
#include "game/board/context/base_board_initialization_manager.h"

namespace Engine {
class GridLayout;
class RectTransform;
}  // namespace Engine

namespace Zelkin {

class BoardCollectibles;
class BoardContext;
class LevelModel;
class Tile;
enum class CollectibleType;

class IBoardGeneratorTileValidator {
 public:
  virtual ~IBoardGeneratorTileValidator() = default;
  virtual bool CanDisplayTile(int row, int column) = 0;
};

/// Lays a level out as square tiles, centred in the tiles area, whose origin is its top left corner. Every cell gets a
/// tile; those of empty or refused cells are invisible.
class BoardGenerator final : public OnBaseBoardStartInitManager {
 public:
  enum class VerticalAlignment { CENTER = 0, BOTTOM = 1 };

  BoardGenerator(BoardContext& board, BoardCollectibles& collectibles);
  void OnStartInit() override { VerticalAlign = VerticalAlignment::CENTER; }

  /// Replaces the board's tiles by those of `Level`.
  void GenerateBoard();
  /// Sizes and places the tiles anew when the area has changed since the last time, as with a resized window. Where they
  /// scroll, their collectibles follow them.
  void FollowArea();

  Engine::RectTransform& TileParent() const;
  /// Its centre in the area.
  Engine::Vec2 GetTilePosition(const Tile& tile) const;
  float LineHeight() const;
  /// Between the centres of two, which may be further apart than a line is high.
  float RowDistance() const { return FinalSize.Y + _verticalSeparation; }
  void SetMargins(float x, float y) { _margin = {x, y}; }
  void ResetMargins() { _margin = {}; }

  bool CanDisplayTile(int row, int column) const;
  void RegisterTileValidator(IBoardGeneratorTileValidator& validator);
  void UnRegisterTileValidator(IBoardGeneratorTileValidator& validator) { std::erase(_validators, &validator); }
  static bool CanCollectibleAppearInFinishedLevels(CollectibleType type);

  const std::shared_ptr<LevelModel>& Level;  // the board's
  VerticalAlignment VerticalAlign = VerticalAlignment::CENTER;
  Engine::Vec2 FinalSize;  // of a tile
  float Bottom = 0;        // the centre of the last displayed row
  Engine::Event<> OnBoardGenerated;

 private:
  void CalculateBoardSizes();
  void GenerateTiles();
  void Place(Tile& tile) const;
  /// The scrolling list that places the tiles of a keyboard board; null on others.
  Engine::GridLayout* ScrollingGrid() const;

  BoardContext& _board;
  BoardCollectibles& _collectibles;
  std::vector<IBoardGeneratorTileValidator*> _validators;
  Engine::Vec2 _area;    // as it was at the last layout
  Engine::Vec2 _margin;  // from the corner to the first tile's centre
  float _verticalSeparation = 0;
};

}  // namespace Zelkin
