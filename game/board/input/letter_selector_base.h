#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/board/input/word_preview.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

class LevelModel;

/// What the player spells words with: the letter wheel or the keyboard. It shows the word in its preview and hands it
/// to the board.
class LetterSelectorBase : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<LetterSelectorBase>& type);

  /// At each level's start; its object may be inactive then.
  virtual void Init(const LevelModel& level, BoardContext& board);
  virtual void InstantiateRandomLetters(int /*seed*/, std::u16string_view /*letters*/) {}
  virtual void RemoveLetters(const std::vector<std::string>& /*lettersToRemove*/) {}
  virtual void Shuffle() {}
  virtual void InitTutorial() {}
  virtual void EndTutorial() {}
  virtual std::string GetCurrentSelectedWord() const { return {}; }
  /// In the middle of a word.
  virtual bool IsSpelling() const { return !GetCurrentSelectedWord().empty(); }

  // On crossword boards
  /// Another word was selected, by a tap on that letter of it or with -1.
  virtual void StartAtSpecificTile(int /*tileNumber*/) {}
  /// A hidden letter of the selected word was tapped.
  virtual void MoveCursor(int /*tileNumber*/) {}
  /// An input with a cursor places hints itself, at the cursor.
  virtual bool HasCursor() const { return false; }
  virtual bool GiveRandomHint() { return false; }
  virtual int FindFirstEmptyLetterToStart() { return 0; }

  /// Submits a word; without one, the one being formed.
  void ValidateWord(std::string word = {});
  /// Shows what the word turned out to be. Called by the board, after it has taken a right one.
  virtual void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);

  int SelectedLetterCount = 0, FailedSelectedLetterCount = 0;  // words of this level: submitted, and invalid
  std::string CorrectWordTutorial;
  Engine::Event<> OnLetterBoxSet;  // its letters exist
  Engine::Event<> OnInputStart;    // the player begins a word

 protected:
  bool TakesInput() const;

  Engine::Ref<BoardContext> _board;
  Engine::Ref<WordPreview> _preview;
};

}  // namespace Zelkin
