#pragma once

#include <functional>

#include "game/tools/content_maker/content.h"

namespace Zelkin::ContentMaker {

/// One level as its designer wrote it.
struct Draft {
  const Json& Source;
  std::int64_t Number;  // its place in the file, from 1
  std::string Name;     // "crossed_12"
  Json::Members Pay;    // currency to amount; empty when it pays nothing

  std::vector<std::string> Grid(std::string_view name = "grid") const;
  /// The runs of two or more letters of its grid, first those across.
  std::vector<std::string> WordsOfGrid() const;
  /// Its "words"; `first` as in NeedLetters.
  Json::List WordList(char first = 'A') const;
  /// Word to clue.
  const Json::Members& Clues() const;
  const std::string& Title() const { return Need<std::string>(Source, "title"); }
};

/// Runs work on each level of a mode's file, in order. A level may have these keys alone.
void ForEachLevel(Content& content, const std::string& mode, const std::vector<std::string>& keys,
                  const std::function<void(const Draft&)>& work);

/// A text a letter; "." is an empty cell.
Json::List Cells(std::string_view letters);

}  // namespace Zelkin::ContentMaker
