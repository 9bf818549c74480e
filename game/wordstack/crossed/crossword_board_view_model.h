#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/board/tiles/tile.h"

namespace Zelkin {

class LevelModel;
class WSLetterTileViewModel;

/// The crossword above the heap: its words are those of the level, and they fill as they are found.
class CrosswordBoardViewModel final : public Engine::UiComponent, public ICrossedBoard, public Engine::IResizeListener {
 public:
  static void Describe(Engine::TypeBuilder<CrosswordBoardViewModel>& type);

  /// {"letters": ["C", ...], "board": [["C", ""], ...]} as a board. Null, with an error in the log, when it is broken.
  static std::shared_ptr<const LevelModel> ParseLayout(const std::string& crossedLayout);

  /// A broken layout shows nothing.
  void Init(const std::string& crossedLayout, const std::vector<std::string>& foundWords);
  /// Copies of the heap's tiles fly to the last word's cells and reveal them.
  void OnFoundWord(const std::vector<std::string>& revealedWords,
                   const std::vector<Engine::Ref<WSLetterTileViewModel>>& destroyedLetters);
  void PlayTileDisappearAnimation();

  /// Null for a broken layout.
  const LevelModel* Layout() const { return _layout.get(); }
  /// None for a word that is not in the crossword.
  std::vector<Tile*> GetWordTiles(const std::string& word) const;
  bool IsBoardTileEmpty(int row, int column) const override;
  char16_t GetLetterOnTile(int row, int column) const override;
  void OnResized() override;

 private:
  void GenerateTiles();
  float CalculateTileSize() const;
  std::vector<Tile*> AllTiles() const;
  void PlayTileAppearAnimation();
  void SendLetter(const WSLetterTileViewModel& letter, Tile& target, std::size_t index);

  Engine::Ref<Tile> _tileTemplate;
  Engine::Ref<Engine::RectTransform> _tilesBackLayer;   // its size bounds the grid
  Engine::Ref<Engine::CanvasGroup> _plate;              // behind the grid
  float _tileSeparation = 1, _verticalSeprateTile = 1;  // between columns, and between rows

  std::shared_ptr<const LevelModel> _layout;
  TileGrid _tileBoard;
  std::vector<Engine::Ref<Tile>> _tileList;
};

}  // namespace Zelkin
