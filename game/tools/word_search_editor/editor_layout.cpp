/*
 * Keeps a board as a map from word to placement and finds its letters by walking the cells of the
 * placed words. A new word is checked against the letters of the others before it is stored, and
 * the finished board is written as one tab-separated row. As no grid of letters is stored,
 * removing a word leaves a shared letter in place while another word still covers it.
 */
#include "game/tools/word_search_editor/editor_layout.h"

#include <algorithm>

#include "engine/object/json.h"
#include "engine/object/text.h"

namespace Zelkin::WordSearch {

using Engine::Vec2Int;

namespace {
/// The letter of a placed word in a cell, or 0.
char16_t LetterOfWordAt(const std::string& word, Placement placement, Vec2Int cell) {
  const std::u16string letters = Engine::ToUtf16(word);
  for (int letter = 0; letter < std::ssize(letters); ++letter) {
    if (placement.Cell(letter) == cell) return letters[letter];
  }
  return 0;
}

/// As JSON, which escapes quotes and tabs.
std::string QuotedList(const std::vector<std::string>& texts) {
  std::string list;
  for (const std::string& text : texts) list += (list.empty() ? "" : ",") + Engine::Json(text).Write();
  return "[" + list + "]";
}
}  // namespace

char16_t EditorLayout::LetterAt(Vec2Int cell, const std::string* ignoredWord) const {
  for (const auto& [word, placement] : _resultWord) {
    // Skips the word being placed again, so that its old position does not stand in the way of the
    // new one.
    if (ignoredWord && word == *ignoredWord) continue;
    if (const char16_t letter = LetterOfWordAt(word, placement, cell)) return letter;
  }
  return 0;
}

std::optional<Placement> EditorLayout::Span(const std::string& word, Vec2Int first, Vec2Int last) {
  const std::optional<WordDirection> direction = DirectionBetween(first, last);
  if (!direction) return std::nullopt;
  const Placement placement{first, *direction};
  // Letters count from 0, so a word of 5 must have its letter 4 in the last cell.
  if (placement.Cell(static_cast<int>(Engine::Length16(word)) - 1) != last) return std::nullopt;
  return placement;
}

bool EditorLayout::Place(const std::string& word, Placement placement) {
  const std::u16string letters = Engine::ToUtf16(word);
  for (int letter = 0; letter < std::ssize(letters); ++letter) {
    const char16_t other = LetterAt(placement.Cell(letter), &word);
    // Words may cross where their letters agree. Nothing is stored before every letter has passed,
    // so a refused word keeps its earlier placement.
    if (other != 0 && other != letters[letter]) return false;
  }
  _resultWord[word] = placement;
  return true;
}

void EditorLayout::ClearAt(Vec2Int cell) {
  std::erase_if(_resultWord, [cell](const auto& entry) { return LetterOfWordAt(entry.first, entry.second, cell); });
}

std::string EditorLayout::Row(bool isReverse) const {
  std::vector<std::string> words, placements;
  for (const auto& [word, placement] : _resultWord) {
    words.push_back(Engine::ToUpper(word));
    placements.push_back(
        Engine::Format("{0},{1},{2}", placement.Start.X, placement.Start.Y, static_cast<int>(placement.Direction)));
  }
  // Both lists were filled in the same pass, so a word and its placement share an index.
  return Row(words, isReverse, QuotedList(placements));
}

std::string EditorLayout::AutoLayoutRow(std::vector<std::string> words, bool isReverse) const {
  for (std::string& word : words) word = Engine::ToUpper(word);
  // Sorted after the change to capitals, so the case typed does not affect the order.
  std::ranges::sort(words);
  return Row(words, isReverse, "\t");
}

std::string EditorLayout::Row(const std::vector<std::string>& words, bool isReverse,
                              const std::string& placements) const {
  return Engine::Format("WORDSEARCHLEVELEDITORROW01\t1\t\t{0}\t\t{1}\t{2}\t{3}\t{4}", QuotedList(words), _size.X,
                        _size.Y, isReverse, placements);
}

}  // namespace Zelkin::WordSearch
