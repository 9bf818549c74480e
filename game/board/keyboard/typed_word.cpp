#include "game/board/keyboard/typed_word.h"

#include <algorithm>
#include <limits>

namespace Zelkin::Keyboard {

namespace {

// Between two keys, in seconds
constexpr double kReaction = 0.3;   // nobody notices sooner that a word was wrong
constexpr double kRestart = 0.4;    // after which the player may begin anew
constexpr double kSlowRestart = 2;  // the same where a slow player could also just type on

}  // namespace

TypedWord::TypedWord(std::u16string answer, std::u16string given, int cell)
    : _answer(std::move(answer)), _given(std::move(given)), _cells(_given) {
  MoveCursor(0);
  if (cell >= 0 && !IsGiven(cell)) _cursor = cell;
}

void TypedWord::Give(std::u16string letters) {
  _given = std::move(letters);
  for (int cell = 0; cell < Length(); ++cell) {
    if (IsGiven(cell)) _cells[cell] = _given[cell];
  }
  if (!IsWrong() && !IsFull() && IsGiven(_cursor)) MoveCursor(_cursor);
}

void TypedWord::Type(char16_t letter, double time) {
  const double pause = _keys.empty() ? kRestart : time - _keys.back().Time;
  _keys.push_back({letter, time, AnswersFromHere(pause >= kRestart), _place});
  if (IsAnswered()) {
    BeginAnew();
    _cells = _answer;
    return MoveCursor(0);
  }
  if (_wasWrong && pause < kReaction) return;  // the player still types the wrong word
  if (_wasWrong || MayBeginAnew(pause)) BeginAnew();
  if (IsFull()) return;  // letters flew in while it was wrong

  int cell = std::min(_place, _cursor);
  while (cell < _cursor && _given[cell] != letter) ++cell;
  _place = cell + 1;
  if (cell < _cursor) return;  // the board shows this letter, and the player types it too
  _cells[cell] = letter;
  MoveCursor(cell);
}

void TypedWord::TakeBack() {
  const bool hasKey = !_keys.empty();
  const int lastCell = hasKey ? _place - 1 : _cursor;  // a tap chooses the letter to take back
  const int formerPlace = hasKey ? _keys.back().Place : lastCell;
  if (hasKey) _keys.pop_back();
  BeginAnew();
  if (!HasTyped()) return MoveCursor(0);
  _cursor = lastCell + Length();
  while (_cells[_cursor % Length()] == _given[_cursor % Length()]) --_cursor;
  _cursor %= Length();
  _cells[_cursor] = kEmpty;
  // Typing goes on as before that key. In a row that is empty now it begins anew, but at a tapped cell.
  if (HasTyped() || (_keys.empty() && _cursor == lastCell)) _place = formerPlace;
}

void TypedWord::Tap(int cell) {
  BeginAnew();
  _keys.clear();
  _cursor = _place = cell;
}

void TypedWord::TakeHint() {
  if (_wasWrong) BeginAnew();
  const int cell = _cursor;
  _cells[cell] = _given[cell] = _answer[cell];
  // It counts as typed long ago, so that the player may also begin the word anew.
  _keys.push_back({_answer[cell], -std::numeric_limits<double>::infinity(), {}, _place});
  MoveCursor(cell);
  if (IsFull()) return;
  // Players go on behind the hint, or type its letter too. A key that fits the next empty cell is for that one.
  const char16_t next = _answer[_cursor];
  if (next == _answer[0]) _keys.clear();  // or the key would begin the word anew
  if (_answer.find(next, _place) <= static_cast<std::size_t>(cell)) _place = cell + 1;
}

void TypedWord::Refuse() {
  _wasWrong = true;
  _cursor = -1;
}

void TypedWord::EndWrong() {
  if (!IsWrong()) return;
  _cells = _given;
  MoveCursor(0);
}

void TypedWord::MoveCursor(int from) {
  std::size_t cell = _cells.find(kEmpty, from);
  if (cell == std::u16string::npos) cell = _cells.find(kEmpty);
  _cursor = static_cast<int>(std::min(cell, _cells.size()));
}

void TypedWord::BeginAnew() {
  EndWrong();
  _wasWrong = false;
  _place = 0;
}

std::vector<std::u16string> TypedWord::AnswersFromHere(bool isStart) const {
  if (!isStart) return {_answer};
  std::u16string missing, upToLastMissing;
  for (int cell = 0; cell < Length(); ++cell) {
    if (IsGiven(cell)) continue;
    missing += _answer[cell];
    upToLastMissing = _answer.substr(0, cell + 1);
  }
  return {_answer, missing, upToLastMissing};
}

bool TypedWord::IsAnswered() const {
  std::u16string text;
  for (auto key = _keys.rbegin(); key != _keys.rend() && text.size() < _answer.size(); ++key) {
    text = key->Letter + text;
    if (std::ranges::count(key->Answers, text) > 0) return true;
  }
  return false;
}

bool TypedWord::MayBeginAnew(double pause) const {
  if (_keys.size() < 2 || HasTyped()) return false;  // the first key after a tap is for the tapped cell
  const auto end = _keys.end();
  const bool isThird = _keys.size() > 2 && end[-3].Letter == end[-1].Letter && end[-2].Letter == end[-1].Letter;
  // Where a single letter is missing nobody types on: its key has won already. Elsewhere the word's first letter tells.
  const bool lacksOne = std::ranges::count(_cells, kEmpty) == 1;
  const bool isFirstLetter = end[-1].Letter == _given[0];
  return !isThird && (lacksOne ? pause >= kRestart : isFirstLetter && pause >= kSlowRestart);
}

}  // namespace Zelkin::Keyboard
