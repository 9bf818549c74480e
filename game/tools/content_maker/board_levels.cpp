// Turns the levels of the board modes, as content/levels/README.md describes them, into entries of the configuration.
#include <algorithm>

#include "game/tools/content_maker/draft.h"

namespace Zelkin::ContentMaker {

namespace {

// Keeps the grid as one list of cells for each row, unlike the single flat board of UncrossedData.
// Clues are optional, because the mode "crossed" does not have them among its keys.
Json::Members CrossedData(const Draft& level) {
  Json::List board;
  for (const std::string& row : level.Grid()) board.emplace_back(Cells(row));
  Json::Members data{{"letters", Cells(Need<std::string>(level.Source, "letters"))}, {"board", board}};
  if (level.Source.Find("clues")) {
    data.emplace_back("questions", level.Clues());
    // A clue for a word that is not in the grid is refused.
    AllowKeys(*level.Source.Find("clues"), level.WordsOfGrid());
  }
  return data;
}

Json::Members UncrossedData(const Draft& level) {
  const std::vector<std::string> grid = level.Grid();
  std::string cells;
  Json::List words;
  for (const std::string& row : grid) {
    cells += row;
    for (const std::string_view run : Engine::Split(row, '.')) {
      // Dots separate the words, and a single letter is not a word: the row "CAT.A.DOG" gives CAT
      // and DOG.
      if (run.size() > 1) words.emplace_back(std::string(run));
    }
  }
  // The board is all rows joined, so the size is needed to tell them apart again: "CAT." and
  // "..DO" give eight cells and the size [2, 4]. The width is taken from the first row.
  return {{"letters", Cells(Need<std::string>(level.Source, "letters"))},
          {"board", Cells(cells)},
          {"size", Json::List{std::ssize(grid), std::ssize(grid[0])}},
          {"words", words}};
}

// The words, questions and pictures are parallel lists in the order of the clues, and the first
// letters spell the keyword: SUN, EAR and ANT give "SEA".
Json::Members QuarrickData(const Draft& level) {
  const Json* named = level.Source.Find("pictures");
  std::string keyword;
  std::vector<std::string> answers;
  Json::List words, questions, pictures;
  for (const auto& [word, clue] : level.Clues()) {
    NeedLetters(clue, word);
    answers.push_back(word);
    keyword += word.substr(0, 1);
    words.emplace_back(word);
    questions.push_back(clue);
    // A word without a picture gets an empty string, which keeps the three lists equally long and
    // their indexes in step.
    pictures.push_back(named && named->Find(word) ? *named->Find(word) : Json(std::string()));
  }
  // The loop only looks up words that have clues, so a misspelt name among the pictures would go
  // unnoticed without this.
  if (named) AllowKeys(*named, answers);
  return {{"topic", level.Title()},
          {"keyword", keyword},
          {"words", words},
          {"questions", questions},
          {"pictures", pictures}};
}

// One row describes a mode: its file without the extension, the keys handed to ForEachLevel, the
// path below "config" and the function that makes the data.
struct BoardMode {
  std::string File;
  std::vector<std::string> Keys;
  std::vector<std::string> Section;
  Json::Members (*Data)(const Draft& level);
  bool HasTitles = false;  // all of its levels, or none
};

/// A file whose levels have a grid and clues is a mode of its own, and names its section.
void FindClueModes(const Content& content, std::vector<BoardMode>& modes) {
  for (const Path& file : content.List("levels")) {
    InFile(file, [&] {
      const Json levels = content.ReadJson(file);
      const auto* list = levels.Get<Json::List>();
      const auto hasClues = [](const Json& level) {
        return level.Find("letters") && level.Find("grid") && level.Find("clues");
      };
      // One level with all three members is enough to make the file a clue mode. Other files are
      // passed over without an error.
      if (!list || std::ranges::none_of(*list, hasClues)) return;
      std::string section = file.stem();
      // The file daily_words.json gets the section "daily-words".
      std::ranges::replace(section, '_', '-');
      const auto titles = std::ranges::count_if(*list, [](const Json& level) { return level.Find("title"); });
      // Titles count as expected only above half: of 10 levels, 6 with a title are enough and 5
      // are not.
      const bool hasTitles = 2 * titles > std::ssize(*list);  // so that the few that differ are blamed
      std::vector<std::string> keys{"letters", "grid", "clues"};
      if (hasTitles) keys.push_back("title");
      modes.push_back({file.stem(), keys, {section, "levels"}, CrossedData, hasTitles});
    });
  }
}

}  // namespace

void AddBoardLevels(Content& content) {
  std::vector<BoardMode> modes = {
      {"quarrick", {"title", "clues", "pictures"}, {"crossword-uncrossed", "levels"}, QuarrickData, true},
      {"crossed", {"letters", "grid"}, {"crossed-levels", "crossed-levels"}, CrossedData},
      {"uncrossed", {"letters", "grid"}, {"uncrossed-levels", "uncrossed-levels"}, UncrossedData},
  };
  // The modes found are appended to the fixed ones and go through the same loop.
  FindClueModes(content, modes);
  for (const BoardMode& mode : modes) {
    Json::Members entries;
    ForEachLevel(content, mode.File, mode.Keys, [&](const Draft& level) {
      Json::Members entry{{"level_id", level.Number}, {"data", mode.Data(level)}};
      if (mode.HasTitles) entry.emplace_back("title", level.Title());
      if (!level.Pay.empty()) entry.emplace_back("rewards", level.Pay);
      if (level.Source.Find("clues")) entry.emplace_back("name", level.Name);
      // The number is the key as text and is repeated inside the entry as "level_id".
      entries.emplace_back(std::to_string(level.Number), entry);
    });
    content.AddToConfig(mode.Section, entries);
  }
}

}  // namespace Zelkin::ContentMaker
