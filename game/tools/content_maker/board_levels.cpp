// Turns the levels of the board modes, as content/levels/README.md describes them, into entries of the configuration.
#include "game/tools/content_maker/draft.h"

namespace Zelkin::ContentMaker {

namespace {

Json::Members CrossedData(const Draft& level) {
  Json::List board;
  for (const std::string& row : level.Grid()) board.emplace_back(Cells(row));
  Json::Members data{{"letters", Cells(Need<std::string>(level.Source, "letters"))}, {"board", board}};
  if (level.Source.Find("clues")) data.emplace_back("questions", level.Clues());
  return data;
}

Json::Members UncrossedData(const Draft& level) {
  const std::vector<std::string> grid = level.Grid();
  std::string cells;
  Json::List words;
  for (const std::string& row : grid) {
    cells += row;
    for (const std::string_view run : Engine::Split(row, '.')) {
      if (run.size() > 1) words.emplace_back(std::string(run));
    }
  }
  return {{"letters", Cells(Need<std::string>(level.Source, "letters"))},
          {"board", Cells(cells)},
          {"size", Json::List{std::ssize(grid), std::ssize(grid[0])}},
          {"words", words}};
}

Json::Members QuarrickData(const Draft& level) {
  const Json* named = level.Source.Find("pictures");
  std::string keyword;
  Json::List words, questions, pictures;
  for (const auto& [word, key] : level.Clues()) {
    keyword += word.substr(0, 1);
    words.emplace_back(word);
    questions.push_back(key);
    pictures.push_back(named && named->Find(word) ? *named->Find(word) : Json(std::string()));
  }
  return {{"topic", level.TitleKey()},
          {"keyword", keyword},
          {"words", words},
          {"questions", questions},
          {"pictures", pictures}};
}

struct BoardMode {
  const char* File;
  std::vector<std::string> Section;
  Json::Members (*Data)(const Draft& level);
};

void AddLevels(Content& content, const BoardMode& mode, const Json& drafts) {
  if (!drafts.Get<Json::List>()) throw std::runtime_error("expected a list of levels");
  Json::Members entries;
  for (const Json& source : *drafts.Get<Json::List>()) {
    const std::int64_t id = std::ssize(entries) + 1;
    const Draft level{source, Engine::Format("{0}_{1}", mode.File, id), content};
    Json::Members entry{{"level_id", id}, {"data", mode.Data(level)}};
    if (source.Find("title")) entry.emplace_back("title", level.TitleKey());
    if (source.Find("coins"))
      entry.emplace_back("rewards", Json::Members{{"gold", Need<std::int64_t>(source, "coins")}});
    entries.emplace_back(std::to_string(id), entry);
  }
  content.AddToConfig(mode.Section, entries);
}

}  // namespace

void AddBoardLevels(Content& content) {
  const BoardMode modes[] = {
      {"crossword_crossed", {"crossword-crossed", "levels"}, CrossedData},
      {"vessen_theme_wheel", {"vessen-theme-wheel", "levels"}, CrossedData},
      {"vessen_theme_hint_wheel", {"vessen-theme-hint-wheel", "levels"}, CrossedData},
      {"quarrick", {"crossword-uncrossed", "levels"}, QuarrickData},
      {"crossed", {"crossed-levels", "crossed-levels"}, CrossedData},
      {"uncrossed", {"uncrossed-levels", "uncrossed-levels"}, UncrossedData},
  };
  for (const BoardMode& mode : modes) {
    const Path file = Path("levels") / (mode.File + std::string(".json"));
    InFile(file, [&] { AddLevels(content, mode, content.ReadJson(file)); });
  }
}

}  // namespace Zelkin::ContentMaker
