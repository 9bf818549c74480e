/*
 * Reads the designers' level files, checks their shape and hands the levels on one at a time.
 * ForEachLevel loads the mode's pay first, then its list of levels, and builds one Draft per entry
 * with its number, name and pay. The Draft's methods check their part of the source when they are
 * called, so a bad grid or word shows up once the work asks for it. A Draft refers to JSON that
 * lives inside ForEachLevel, so it must not be kept after work returns.
 */
#include "game/tools/content_maker/draft.h"

#include <algorithm>

namespace Zelkin::ContentMaker {

namespace {

constexpr std::int64_t kLevelsAPay = 5;

/// The gold for each fifth level of a mode; empty when it pays nothing.
std::vector<std::int64_t> ReadPay(const Content& content, const std::string& mode) {
  const Path file = "levels/pay.json";
  std::vector<std::int64_t> pay;
  InFile(file, [&] {
    const Json modes = content.ReadJson(file);
    if (!modes.Get<Json::Members>()) Fail(modes, "expected names and values in braces");
    const std::vector<Path> files = content.List("levels");
    for (const auto& [name, gold] : *modes.Get<Json::Members>()) {
      // The names of the other modes are checked too, so a misspelled mode fails here instead of
      // quietly paying nothing.
      if (!std::ranges::count(files, Path("levels") / (name + ".json")))
        Fail(gold, "there is no levels/" + name + ".json");
    }
    // A mode that is not named keeps the empty list, which ForEachLevel takes as no pay.
    if (!modes.Find(mode)) return;
    for (const Json& gold : Need<Json::List>(modes, mode)) {
      if (!gold.Get<std::int64_t>() || *gold.Get<std::int64_t>() <= 0) Fail(gold, "expected an amount of gold");
      pay.push_back(*gold.Get<std::int64_t>());
    }
  });
  return pay;
}

}  // namespace

std::vector<std::string> Draft::Grid(std::string_view name) const {
  std::vector<std::string> rows;
  for (const Json& row : Need<Json::List>(Source, name)) {
    const auto* text = row.Get<std::string>();
    // The first row sets the width for the rest; WordsOfGrid relies on this when it reads a column
    // through each row.
    if (!text || (!rows.empty() && text->size() != rows[0].size())) {
      Fail(row, "the rows of a grid are texts of equal length");
    }
    for (const std::string_view run : Engine::Split(*text, '.')) NeedLetters(row, run);
    rows.push_back(*text);
  }
  return rows;
}

std::vector<std::string> Draft::WordsOfGrid() const {
  std::vector<std::string> lines = Grid(), words;
  // Counted before the columns are appended to the same list, so that the inner loop reads the
  // original rows alone. The rows "AB" and "C." gain the columns "AC" and "B.", which gives the
  // words AB and AC.
  const std::size_t rows = lines.size();
  for (std::size_t column = 0; column < lines[0].size(); ++column) {
    std::string& down = lines.emplace_back();
    for (std::size_t row = 0; row < rows; ++row) down += lines[row][column];
  }
  for (const std::string& line : lines) {
    for (const std::string_view run : Engine::Split(line, '.')) {
      if (run.size() > 1) words.emplace_back(run);
    }
  }
  return words;
}

Json::List Draft::WordList(char first) const {
  const Json::List& words = Need<Json::List>(Source, "words");
  for (const Json& word : words) {
    if (!word.Get<std::string>()) Fail(word, "expected a word");
    NeedLetters(word, *word.Get<std::string>(), first);
  }
  return words;
}

const Json::Members& Draft::Clues() const {
  const auto& clues = Need<Json::Members>(Source, "clues");
  for (const auto& clue : clues) Need<std::string>(*Source.Find("clues"), clue.first);
  return clues;
}

void ForEachLevel(Content& content, const std::string& mode, const std::vector<std::string>& keys,
                  const std::function<void(const Draft&)>& work) {
  const std::vector<std::int64_t> pay = ReadPay(content, mode);
  const Path file = "levels/" + mode + ".json";
  InFile(file, [&] {
    const Json levels = content.ReadJson(file);
    if (!levels.Get<Json::List>()) throw std::runtime_error("expected a list of levels");
    std::int64_t number = 0;
    for (const Json& source : *levels.Get<Json::List>()) {
      AllowKeys(source, keys);
      Draft level{source, ++number, Engine::Format("{0}_{1}", mode, number), {}};
      if (!pay.empty() && number % kLevelsAPay == 0) {
        const std::int64_t later = number / kLevelsAPay - 1;
        // With two amounts, level 5 takes the first and level 10 the second; level 15 and later
        // paying levels repeat the last one.
        level.Pay.emplace_back("gold", pay[std::min(later, std::ssize(pay) - 1)]);
      }
      work(level);
    }
  });
}

Json::List Cells(std::string_view letters) {
  Json::List cells;
  for (const char letter : letters) cells.emplace_back(letter == '.' ? std::string() : std::string(1, letter));
  return cells;
}

}  // namespace Zelkin::ContentMaker
