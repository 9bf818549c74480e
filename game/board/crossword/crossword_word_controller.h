#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/motion/tween.h"
#include "game/board/input/word_preview.h"
#include "game/model/words/word_data.h"

namespace Engine {
class GridLayout;
class Image;
class ScrollRect;
class Sprite;
}  // namespace Engine
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

struct HintLetterInfo {
  std::string Letter;
  int Index = 0;
};

/// The view of the selected word: its clue, perhaps with a picture, and a row of preview cells over its tiles. The
/// letter input types into these cells; the board's own tiles are never written.
class CrosswordWordController final : public WordPreview {
 public:
  static void Describe(Engine::TypeBuilder<CrosswordWordController>& type);

  /// At each level's start, before a word is selected.
  void Init(BoardContext& board);
  /// Shows a newly selected word.
  void UpdateSelectedWord(const WordData& wordData);
  /// Empty while no word is selected.
  const std::string& CurrentSelectedRowWord() const { return _selectedWordData.Word; }
  void PressRight() { OnStep.Raise(1); }
  void PressLeft() { OnStep.Raise(-1); }
  /// The player asks for the next clue (1), or the previous one (-1).
  Engine::Event<int> OnStep;

  // Typing
  /// The cell that the next letter goes to; past the last one when all are written, -1 while a wrong word shows.
  int Cursor() const { return _indexWordPreview; }
  void AddLetter(const std::string& letter) override;
  void AddLetterAtPos(const std::string& letter, int index) override;
  void SelectTileAtPos(int index) override;
  void RemoveLastLetter() override;
  /// Takes what was typed out of a cell.
  void ResetCell(int index);
  void Clear() override;
  /// Marks the cells as wrong one by one, then has the input begin anew.
  void ClearWrong() override;
  /// Reveals the letter at the cursor, unless it is revealed already.
  std::optional<HintLetterInfo> GetHintLetterIndex();

  // The letter that a board tile shows, and that its preview cell shows; empty for none
  std::string CheckTileIsActive(int index) const;
  std::string CheckPreviewTileIsActive(int index) const;
  bool CheckWordIsCompleted() const;
  bool ChecKPreviewWordIsCompleted() const;
  /// Null out of range.
  Tile* GetPreviewTileByIndex(int index) const;

  // Feedback
  /// After a wrong word.
  void ShakeClue();
  /// After a word that belongs to another clue: a note takes the caption's place for a while.
  void PointOutClue();
  /// The word's number, direction and length. Ends the note.
  void ShowCaption();
  /// Lifts the cells above a tutorial's overlay.
  void HighLightPreviewTile();
  void RemoveHighLightPreviewTile();

  // The picture and the scrolling rows of a keyboard board (crossword_word_controller_picture.cpp)
  /// Null on boards that do not scroll.
  Engine::GridLayout* RowGrid() const;
  void ShowBigPicture();
  void HideBigPicture();
  void OnScrollBarBeginDrag() {
    if (_isPictureShown) HideBigPicture();
  }
  void OnClickPictureSmallButton();

 private:
  void OnAwake() override;
  void OnLateUpdate() override;

  void ShowClue();
  void ClearAllTile();
  Tile* BoardTile(int index) const;
  int CellCount() const { return static_cast<int>(_previewTiles.size()); }
  bool IsSolved() const;
  void OnBoardTileRevealed(Tile& tile);
  Engine::Routine ClearWrongRoutine();

  void PreloadPictures() const;
  void ShowPicture();
  void ScrollToSelectedRow();

  Engine::Ref<Veltrane::LocalizedTextMesh> _descriptionWord, _descriptionWordSmall, _caption;
  Engine::Ref<Engine::Transform> _horizontalPreview;  // the clue's panel
  Engine::Ref<Tile> _tilePrefab;
  Engine::Ref<Engine::SceneObject> _pictureSmallButton, _pictureBigContainer;
  Engine::Ref<Engine::Image> _pictureSmallImage, _pictureBigImage;
  std::shared_ptr<Engine::Sprite> _imageIcon;  // until the picture has come
  Engine::Ref<Engine::ScrollRect> _scrollRect;

  Engine::Ref<BoardContext> _board;
  WordData _selectedWordData;
  std::vector<Engine::Ref<Tile>> _boardTiles, _previewTiles;
  int _indexWordPreview = 0;
  bool _isPictureShown = false, _mustScroll = false;
  Engine::Vec2 _scrolledCellSize;  // of the rows when they were last scrolled
  Engine::Tween _pictureTween, _scrollTween, _captionTween;
};

}  // namespace Zelkin
