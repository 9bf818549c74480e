#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/wordsearch/rules/word_direction.h"

namespace Zelkin::WordSearch {

/// A board being laid out by hand. Its letters follow from the placed words, so the two cannot disagree.
class EditorLayout {
 public:
  explicit EditorLayout(Engine::Vec2Int size = {}) : _size(size) {}

  Engine::Vec2Int Size() const { return _size; }
  /// 0 for an empty cell.
  char16_t LetterAt(Engine::Vec2Int cell) const { return LetterAt(cell, nullptr); }

  /// Where a word would lie from one cell to another. Null unless they are in line and as far apart as it is long.
  static std::optional<Placement> Span(const std::string& word, Engine::Vec2Int first, Engine::Vec2Int last);
  /// Replaces an earlier placement of the word. False when it would change a letter of another.
  bool Place(const std::string& word, Placement placement);
  /// Removes every word that runs through a cell.
  void ClearAt(Engine::Vec2Int cell);
  void ClearAll() { _resultWord.clear(); }

  // The tab-separated row of the level table
  /// The placed words, and where they lie.
  std::string Row(bool isReverse) const;
  /// Words that the game places itself.
  std::string AutoLayoutRow(std::vector<std::string> words, bool isReverse) const;

 private:
  char16_t LetterAt(Engine::Vec2Int cell, const std::string* ignoredWord) const;
  std::string Row(const std::vector<std::string>& words, bool isReverse, const std::string& placements) const;

  Engine::Vec2Int _size;
  std::map<std::string, Placement> _resultWord;  // sorted, as the row lists them
};

}  // namespace Zelkin::WordSearch
