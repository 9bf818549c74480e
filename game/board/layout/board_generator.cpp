/*
 * Turns the level's rows and columns into tiles and keeps them fitted to the tiles area.
 * CalculateBoardSizes derives the tile size, margins and row gap, GetTilePosition turns those into
 * offsets, and Place applies them, so sizes have to be computed before tiles are placed. When the
 * board has a scrolling grid, the grid gets a cell size and does the placing instead. FollowArea
 * repeats the sizing for existing tiles when the remembered area no longer matches.
 */
#include "game/board/layout/board_generator.h"

#include "engine/motion/tween.h"
#include "engine/ui/layout/layout_group.h"
#include "framework/core/services/services.h"
#include "game/board/context/board_context.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/board/layout/board_collectibles.h"
#include "game/board/layout/tiles_modifier.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/board/tiles/collectible_spawner.h"
#include "game/model/levels/collectible_model.h"

namespace Zelkin {

// Level refers to the board's own pointer, so a level set there later is seen here without an
// update.
BoardGenerator::BoardGenerator(BoardContext& board, BoardCollectibles& collectibles)
    : OnBaseBoardStartInitManager(OnBaseBoardStartInitManagerOrder::FIRSTS),
      Level(board.LevelModel),
      _board(board),
      _collectibles(collectibles) {
  board.BaseBoardInitializationManager.RegisterOnStartInitManager(*this);
}

Engine::RectTransform& BoardGenerator::TileParent() const {
  return _board.WheelModeManager->View().TilesBackLayer();
}

Engine::GridLayout* BoardGenerator::ScrollingGrid() const {
  return _board.Config.CrosswordWordController ? _board.Config.CrosswordWordController->RowGrid() : nullptr;
}

float BoardGenerator::LineHeight() const {
  return FinalSize.Y + static_cast<float>(_board.Config.TileSeparation);
}

void BoardGenerator::GenerateBoard() {
  CalculateBoardSizes();
  GenerateTiles();
  if (_board.WheelModeManager->IsTilesModificationAllowed()) {
    // Modifiers need finished tiles, and the LineUp after them also sizes the collectibles they
    // add.
    for (ITilesModifier* modifier : Veltrane::Services::Get().ResolveList<ITilesModifier>()) {
      modifier->ModifyTiles(_board.LetterTiles(), _board.CurrentGameType, *_board.LevelModel);
    }
  }
  _collectibles.LineUp();
  OnBoardGenerated.Raise();
}

void BoardGenerator::FollowArea() {
  const bool scrolls = ScrollingGrid() != nullptr;
  if (scrolls) _collectibles.LineUp();
  if (_board.TileList.empty() || TileParent().Size() == _area) return;
  Engine::TweensOf("TileShake").Complete();  // or they would end in their former places
  CalculateBoardSizes();
  if (scrolls) return;
  for (const Engine::Ref<Tile>& tile : _board.TileList) {
    if (tile) Place(*tile);
  }
  _collectibles.LineUp();
}

void BoardGenerator::CalculateBoardSizes() {
  constexpr float kUncrossedRowGap = 50, kSmallestRow = 120;
  WheelModeManager& rules = *_board.WheelModeManager;
  _area = TileParent().Size();
  _verticalSeparation =
      static_cast<float>(rules.View().VerticalTileSeparation()) + (Level->IsUncross ? kUncrossedRowGap : 0);
  const auto columns = static_cast<float>(std::max(1, rules.ColumnsToDisplayCount()));
  const auto rows = static_cast<float>(std::max(1, rules.RowsToDisplayCount()));

  // Caps the side at a quarter of the area's shorter edge, so a board with few cells does not get
  // huge tiles; TRIVIA divides by 1.2 instead.
  const float largest = std::min(_area.X, _area.Y) / (Level->SharedData->Type == LevelType::TRIVIA ? 1.2f : 4);
  const float byWidth = (_area.X - static_cast<float>(_board.Config.TileSeparation) * (columns - 1)) / columns;
  if (Engine::GridLayout* grid = ScrollingGrid()) {
    // All rows are in view, unless that would make them tiny
    const float gaps =
        grid->Spacing().Y * (rows - 1) + static_cast<float>(grid->Padding().Top + grid->Padding().Bottom);
    // Ten rows in a height of 900 with 100 of gaps would get 80 each, so the floor raises that to
    // 120 and the list scrolls. The width and the cap apply after the floor and can still give
    // less.
    const float side = std::min({byWidth, largest, std::max(kSmallestRow, (_area.Y - gaps) / rows)});
    grid->SetEnabled(true);
    grid->SetCellSize({side, side});
    grid->SetColumnCount(static_cast<int>(columns));
    return;
  }

  // An area of 400 by 600 with 5 columns, 5 rows and no gaps gives byWidth 80, byHeight 120 and,
  // outside TRIVIA, largest 100, so the side is 80. The margins become 40 and 140, which leaves
  // 100 free above and below.
  const float byHeight = (_area.Y - _verticalSeparation * (rows - 1)) / rows;
  const float side = std::max(1.0f, std::min({byWidth, byHeight, largest}));
  FinalSize = {side, side};
  _margin = {side / 2 + (byWidth - side) * columns / 2, side / 2 + (byHeight - side) * rows / 2};
  // All the spare height goes above: in the same example the margin becomes 240 and the last row
  // ends at 600, the lower edge.
  if (VerticalAlign == VerticalAlignment::BOTTOM && side == byWidth) _margin.Y = side / 2 + (byHeight - side) * rows;
  Bottom = (_verticalSeparation + side) * (1 - rows) - _margin.Y;
}

void BoardGenerator::GenerateTiles() {
  _board.Reset();
  const BoardConfigData& config = _board.Config;
  Engine::GridLayout* grid = ScrollingGrid();
  const Engine::Color hintColor = _board.EventModeHandlers->BoardModifier->WheelLetterColor();
  // resize keeps rows that exist and the loop appends to them, so the grid has to be empty by now.
  _board.TileBoard.resize(Level->Rows);
  for (int row = 0; row < Level->Rows; ++row) {
    for (int column = 0; column < Level->Columns; ++column) {
      Tile& tile = Engine::Instantiate(*config.TilePrefab, grid ? &grid->Transform() : &TileParent());
      tile.Host().Name = config.TilePrefab->Host().Name + Engine::ToText(row + column);
      tile.Init(config.CollectibleSpawner.Get(), row, column, Engine::Method<&BoardContext::OnTileSelected>(&_board),
                hintColor, config.CustomTile, _board);
      if (!tile.IsBlank()) tile.SpawnCollectible(_collectibles.GetCollectibleAtPos(tile.BoardPosition));
      if (!grid) Place(tile);
      // A refused cell still enters both lists, which keeps the indices of TileBoard equal to row
      // and column.
      if (!CanDisplayTile(row, column)) tile.DisableTileView();
      _board.TileBoard[row].emplace_back(&tile);
      _board.TileList.emplace_back(&tile);
    }
  }
}

void BoardGenerator::Place(Tile& tile) const {
  Engine::RectTransform& rect = tile.RectTransform();
  // Both anchors sit in the top left corner, so tiles further down have a more negative Y.
  rect.SetAnchors({0, 1}, {0, 1});
  rect.SetSize(FinalSize);
  rect.SetAnchoredPosition(GetTilePosition(tile));
}

Engine::Vec2 BoardGenerator::GetTilePosition(const Tile& tile) const {
  const auto [row, column] = tile.BoardPosition;
  return {_margin.X + (FinalSize.X + static_cast<float>(_board.Config.TileSeparation)) * static_cast<float>(column),
          -_margin.Y - RowDistance() * static_cast<float>(row)};
}

bool BoardGenerator::CanDisplayTile(int row, int column) const {
  return !_board.IsBoardTileEmpty(row, column) &&
         std::ranges::all_of(_validators, [&](auto* validator) { return validator->CanDisplayTile(row, column); });
}

void BoardGenerator::RegisterTileValidator(IBoardGeneratorTileValidator& validator) {
  // Removing it first keeps a repeated registration from listing it twice. The pointer is not
  // owned, so a validator must unregister before it is destroyed.
  UnRegisterTileValidator(validator);
  _validators.push_back(&validator);
}

bool BoardGenerator::CanCollectibleAppearInFinishedLevels(CollectibleType type) {
  return type != CollectibleType::BAG && type != CollectibleType::RESOURCE && type != CollectibleType::SQUIRREL;
}

}  // namespace Zelkin
