#pragma once

#include "game/tools/content_maker/content.h"

namespace Zelkin::ContentMaker {

/// One level as its designer wrote it.
struct Draft {
  const Json& Source;
  std::string Name;  // "crossed_12", for its text keys
  Content& Out;

  std::vector<std::string> Grid(std::string_view name = "grid") const {
    std::vector<std::string> rows;
    for (const Json& row : Need<Json::List>(Source, name)) {
      const auto* text = row.Get<std::string>();
      if (!text || (!rows.empty() && text->size() != rows[0].size())) {
        throw std::runtime_error("line " + std::to_string(row.Line) + ": the rows of a grid are texts of equal length");
      }
      rows.push_back(*text);
    }
    if (rows.empty()) throw std::runtime_error("line " + std::to_string(Source.Line) + ": the grid is empty");
    return rows;
  }

  /// Word to text key.
  Json::Members Clues() const {
    Json::Members keys;
    for (const auto& clue : Need<Json::Members>(Source, "clues")) {
      const std::string& word = clue.first;
      keys.emplace_back(word, Out.AddText("clue_" + Name + "_" + word, Need<std::string>(*Source.Find("clues"), word)));
    }
    return keys;
  }

  std::string TitleKey() const { return Out.AddText("title_" + Name, Need<std::string>(Source, "title")); }
};

/// A text a letter; "." is an empty cell.
inline Json::List Cells(std::string_view letters) {
  Json::List cells;
  for (const char letter : letters) cells.emplace_back(letter == '.' ? std::string() : std::string(1, letter));
  return cells;
}

}  // namespace Zelkin::ContentMaker
