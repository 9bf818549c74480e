// Turns the levels of word search and the word stacks into tables of the configuration, a file a mode in tables/.
#include <algorithm>

#include "game/tools/content_maker/draft.h"

namespace Zelkin::ContentMaker {

namespace {

// Search words are checked from 'a', while the stack modes keep the default 'A'.
Json::Members SearchColumns(const Draft& level) {
  return {{"WordList", level.WordList('a')},
          {"BoardWidth", Need<std::int64_t>(level.Source, "width")},
          {"BoardHeight", Need<std::int64_t>(level.Source, "height")}};
}

// The heap is optional: without it the columns stay as they were, with no "PrefixLayout".
void AddHeap(const Draft& level, Json::Members& columns) {
  if (!level.Source.Find("heap")) return;
  Json::List rows;
  for (const std::string& row : level.Grid("heap")) rows.emplace_back(Json::Members{{"Letters", Cells(row)}});
  std::reverse(rows.begin(), rows.end());  // written as seen, stored from the floor up
  columns.emplace_back("PrefixLayout", Json::Members{{"Rows", rows}});
}

Json::Members StackColumns(const Draft& level) {
  Json::Members columns{{"WordList", level.WordList()}};
  AddHeap(level, columns);
  return columns;
}

// The words come from the grid itself, so they cannot disagree with the board. A letter where two
// words cross is listed once for each of them: the rows "AB" and "C." give the words AB and AC,
// and the letters A, B, A, C.
Json::Members StackCrossedColumns(const Draft& level) {
  Json::List words, board;
  std::string letters;
  for (const std::string& word : level.WordsOfGrid()) {
    words.emplace_back(word);
    letters += word;
  }
  for (const std::string& row : level.Grid()) board.emplace_back(Cells(row));
  const Json layout = Json::Members{{"letters", Cells(letters)}, {"board", board}};
  // The layout goes into its column as written JSON text, not as a nested object.
  Json::Members columns{{"WordList", words}, {"CrossedLayout", layout.Write()}};
  AddHeap(level, columns);
  return columns;
}

// What sets one mode apart. File names both the level file that is read and the table that is
// written, Keys are what a level may contain, and Columns makes the part of a row that differs
// between modes.
struct TableMode {
  std::string File;
  std::vector<std::string> Keys;
  std::string Class, List, IdPrefix;
  Json::Members (*Columns)(const Draft& level);
};

}  // namespace

void MakeLevelTables(Content& content) {
  const TableMode modes[] = {
      {"search",
       {"title", "width", "height", "words"},
       "SearchLevelsConfigTabular",
       "SearchLevelConfigList",
       "WSR_",
       SearchColumns},
      {"stacks", {"title", "words", "heap"}, "StackLevelsConfigTabular", "StackLevelConfigList", "WS_", StackColumns},
      {"stacks_crossed",
       {"title", "grid", "heap"},
       "StackCrossedLevelsConfigTabular",
       "StackLevelConfigList",
       "WSC_",
       StackCrossedColumns},
  };
  for (const TableMode& mode : modes) {
    Json::List rows;
    // The work runs before ForEachLevel returns, so it may hold references to rows and mode, and
    // rows is complete when the table is built.
    ForEachLevel(content, mode.File, mode.Keys, [&](const Draft& level) {
      Json::Members row = mode.Columns(level);
      // The number is padded to three digits: level 7 of the search mode gets "WSR_007".
      row.emplace_back("Id", Engine::Format("{0}{1:000}", mode.IdPrefix, level.Number));
      row.emplace_back("Title", level.Title());
      if (!level.Pay.empty()) row.emplace_back("Rewards", Json::Members{{"Currency", level.Pay}});
      rows.emplace_back(std::move(row));
    });
    const Json table = Json::Members{{"class", mode.Class}, {mode.List, Json::Members{{"_configs", rows}}}};
    content.Write(Path("tables") / (mode.File + ".json"), table.Write());
  }
}

}  // namespace Zelkin::ContentMaker
