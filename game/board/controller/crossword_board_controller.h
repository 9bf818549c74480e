#pragma once

#include <map>

#include "game/board/controller/base_board_controller.h"

namespace Zelkin {

/// The board of the modes with clues: one word is selected, and only that one counts. Each found word sends a few
/// letters into the others, fewer as the level goes on.
class CrosswordBoardController final : public BaseBoardController {
 public:
  explicit CrosswordBoardController(Zelkin::BoardSceneController& boardSceneController);

  void Init(const BoardConfigData& config, std::shared_ptr<Zelkin::LevelModel> level,
            std::shared_ptr<Zelkin::EventModeHandlers> eventModeHandlers) override;
  void OnTileSelected(Tile& tile) override;
  /// For the clue in view; when that has no hidden letter left, for the next.
  bool GiveHintTile() override;
  void ShowEndLevelPopup(BoardResult result) override;

  const std::string& SelectedWord() const { return _selectedWord; }
  // To the nearest word that is not found, around the end
  void SelectNext() { SelectUnresolved(1); }
  void SelectPrevious() { SelectUnresolved(-1); }
  /// The tile number is the letter at which the input starts, or -1. Selecting the selected word again keeps what was
  /// typed.
  void SelectWordByIndex(int index, int tileNumber);
  void SelectWord(const std::string& word, int tileNumber) { SelectWordByIndex(GetWordIndex(word), tileNumber); }
  /// The first word again behind the last; empty for a negative index.
  std::string GetSelectedWordByIndex(int index) const;
  /// In the level's order; -1 for a word that it lacks.
  int GetWordIndex(const std::string& word) const;
  int GetWordsCount() const { return static_cast<int>(LevelModel->Words.size()); }

  /// A tutorial turns it off; it is on again after a found word and at each level's start.
  bool WordSelectionEnabled = true;
  Engine::Event<const WordData&> OnWordSelected;

 protected:
  /// A found word is reported once more when it was found while the player was spelling it.
  bool IsWanted(const std::string& word) const override { return word == _selectedWord || IsWordAlreadyFound(word); }
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word) override;
  void OnLastTileCompleteRevealAnim(const WordData& wordData) override;

 private:
  const WordData& WordAt(int index) const { return LevelModel->Words.begin()[index].second; }
  void SelectUnresolved(int step);
  void OnAnyWordFound(const WordData& word);
  /// The clue of a found word stays in view for a moment, unless the player goes on.
  void LeaveFoundWord();
  /// A finger is still on the wheel, and its letters would go on in the next clue.
  bool IsTracingFoundWord() const;
  void OnStep(int step) {
    if (TakesInput()) SelectUnresolved(step);
  }
  void SetTileNumbers();
  void SetPictureActive();

  /// Chooses the cells of the free letters that a found word brings. They are saved with it, and filled once its own
  /// letters are shown.
  void FindLettersToReveal(const WordData& found);
  Engine::Routine SendLetters(WordData found);
  /// The hidden tiles of a word that no letter will come to.
  std::vector<Tile*> EmptyTilesOf(const WordData& word) const;
  void SendLetter(Tile& tile, Engine::Vec3 origin);
  /// A letter whose cell was hinted meanwhile flies on to another one.
  void OnLetterArrived(Tile& tile);
  bool IsPartOfFoundWord(const Tile& tile) const;
  /// For a free letter; null when there is none.
  Tile* FindFreeTile() const;

  int _selectedWordIndex = -1;
  std::string _selectedWord;
  int _revealAmount = 0;  // of the next automatic reveal, in hundredths of the board's cells
  std::map<std::string, std::vector<Engine::Ref<Tile>>> _lettersToSend;  // by the found word that brings them
};

}  // namespace Zelkin
