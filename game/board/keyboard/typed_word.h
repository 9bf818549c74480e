#pragma once

#include <string>
#include <vector>

namespace Zelkin::Keyboard {

/// A word of a crossword while the player types it: what its row of cells shows, and where the next letter goes. Whoever
/// has the board, the view and the clock tells it what happens.
///
///   TypedWord word(u"NAPKIN", u"_AP_IN");  // the board shows four letters
///   word.Type(u'N', 0.0);                  // Cells() is "NAP_IN" now, and Cursor() 3
///   word.Type(u'K', 0.2);                  // IsFull(): submit it, and Refuse() it if it is wrong
///
/// A letter fills the cell at the cursor, which then moves to the next empty cell. But players type the missing letters
/// or the whole word, and notice late that a word was wrong. So a letter that the board shows where the player has got
/// to is not typed once more, the answer counts as soon as the last keys spell it, and the rest of a wrong word shows
/// nothing.
class TypedWord {
 public:
  static constexpr char16_t kEmpty = u'_';

  /// `cell` is the one that the player selected the word by, or -1. Typing begins there if its letter is missing, or else
  /// at the first missing one.
  explicit TypedWord(std::u16string answer = {}, std::u16string given = {}, int cell = -1);

  // What happens to it
  /// The board shows these letters now. The cursor leaves a cell that was filled, which may complete the row.
  void Give(std::u16string letters);
  /// The time is in seconds, on any clock.
  void Type(char16_t letter, double time);
  /// Backspace.
  void TakeBack();
  /// A cell whose letter is missing was tapped: the next letter is for it.
  void Tap(int cell);
  /// The board gives the letter at the cursor. Not while the word is wrong.
  void TakeHint();
  /// The full row is wrong. It stays until EndWrong, or until the player goes on.
  void Refuse();
  void EndWrong();

  // What to show
  /// kEmpty stands for a letter that is neither given nor typed.
  const std::u16string& Cells() const { return _cells; }
  /// Past the last cell when the row is full, -1 while it is wrong.
  int Cursor() const { return _cursor; }
  bool IsFull() const { return _cursor == Length(); }
  bool IsWrong() const { return _cursor < 0; }

 private:
  struct Key {
    char16_t Letter;
    double Time;
    std::vector<std::u16string> Answers;  // that count when they are typed from this key on
    int Place;                            // _place before it
  };

  int Length() const { return static_cast<int>(_answer.size()); }
  bool IsGiven(int cell) const { return _given[cell] != kEmpty; }
  bool HasTyped() const { return _cells != _given; }
  /// To the next empty cell, around the end.
  void MoveCursor(int from);
  /// Ends a wrong word. The next key may be for the first cell, though its letter is given.
  void BeginAnew();
  /// The word; at a start also its missing letters, and the word up to the last of these.
  std::vector<std::u16string> AnswersFromHere(bool isStart) const;
  bool IsAnswered() const;
  /// Whether the last key, after this pause, may be for the first cell again: the row looks untouched. But a key that is
  /// pressed for the third time in a row has to show its letter.
  bool MayBeginAnew(double pause) const;

  std::u16string _answer, _given, _cells;
  int _cursor = 0;
  std::vector<Key> _keys;  // and hints since the row was selected, less those taken back
  int _place = 0;          // after the last key's cell; unlike the cursor it may be at a letter that is given
  bool _wasWrong = false;  // and the player has not begun anew
};

}  // namespace Zelkin::Keyboard
