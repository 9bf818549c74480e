// Turns the levels of word search and the word stacks into tables of the configuration, a file a mode in tables/.
#include <algorithm>

#include "game/tools/content_maker/draft.h"

namespace Zelkin::ContentMaker {

namespace {

Json::Members SearchColumns(const Draft& level) {
  return {{"WordList", Need<Json::List>(level.Source, "words")},
          {"BoardWidth", Need<std::int64_t>(level.Source, "width")},
          {"BoardHeight", Need<std::int64_t>(level.Source, "height")}};
}

Json::Members StackColumns(const Draft& level) {
  Json::Members columns{{"WordList", Need<Json::List>(level.Source, "words")}};
  if (level.Source.Find("heap")) {
    Json::List rows;
    for (const std::string& row : level.Grid("heap")) rows.emplace_back(Json::Members{{"Letters", Cells(row)}});
    std::reverse(rows.begin(), rows.end());  // written as seen, stored from the floor up
    columns.emplace_back("PrefixLayout", Json::Members{{"Rows", rows}});
  }
  return columns;
}

Json::Members StackCrossedColumns(const Draft& level) {
  const std::vector<std::string> grid = level.Grid();
  std::vector<std::string> lines = grid;
  for (std::size_t column = 0; column < grid[0].size(); ++column) {
    std::string& down = lines.emplace_back();
    for (const std::string& row : grid) down += row[column];
  }
  Json::List words, board;
  std::string letters;
  for (const std::string& line : lines) {
    for (const std::string_view run : Engine::Split(line, '.')) {
      if (run.size() < 2) continue;
      words.emplace_back(std::string(run));
      letters += run;
    }
  }
  for (const std::string& row : grid) board.emplace_back(Cells(row));
  const Json layout = Json::Members{{"letters", Cells(letters)}, {"board", board}};
  return {{"WordList", words}, {"CrossedLayout", layout.Write()}};
}

struct TableMode {
  std::string File, Class, List, IdPrefix;
  Json::Members (*Columns)(const Draft& level);
};

void MakeTable(Content& content, const TableMode& mode, const Json& drafts) {
  if (!drafts.Get<Json::List>()) throw std::runtime_error("expected a list of levels");
  Json::List rows;
  for (const Json& source : *drafts.Get<Json::List>()) {
    const std::size_t number = rows.size() + 1;
    const Draft level{source, Engine::Format("{0}_{1}", mode.File, number), content};
    Json::Members row = mode.Columns(level);
    row.emplace_back("Id", Engine::Format("{0}{1:000}", mode.IdPrefix, number));
    row.emplace_back("Title", level.TitleKey());
    if (source.Find("coins")) {
      const Json::Members currency{{"gold", Need<std::int64_t>(source, "coins")}};
      row.emplace_back("Rewards", Json::Members{{"Currency", currency}});
    }
    rows.emplace_back(std::move(row));
  }
  const Json table = Json::Members{{"class", mode.Class}, {mode.List, Json::Members{{"_configs", rows}}}};
  content.Write(Path("tables") / (mode.File + ".json"), table.Write());
}

}  // namespace

void MakeLevelTables(Content& content) {
  const TableMode modes[] = {
      {"search", "SearchLevelsConfigTabular", "SearchLevelConfigList", "WSR_", SearchColumns},
      {"stacks", "StackLevelsConfigTabular", "StackLevelConfigList", "WS_", StackColumns},
      {"stacks_crossed", "StackCrossedLevelsConfigTabular", "StackLevelConfigList", "WSC_", StackCrossedColumns},
  };
  for (const TableMode& mode : modes) {
    const Path file = Path("levels") / (mode.File + ".json");
    InFile(file, [&] { MakeTable(content, mode, content.ReadJson(file)); });
  }
}

}  // namespace Zelkin::ContentMaker
