/*
 * Builds a playable level from its configuration entry and finds the words on its board. The data
 * comes in two shapes: rows of cells with crossing words, or a flat list of cells with a list of
 * the words that count. The constructor parses letters, collectibles and board first, then scans
 * the board for words, and then gives each word its question. FindFlaw checks the finished level,
 * and HashOf makes a number from the entry that stays the same as long as the entry's hashed text
 * does.
 */
#include "game/model/levels/level_model.h"

#include <algorithm>
#include <set>

#include "framework/economy/models/reward.h"
#include "framework/util/log/log.h"
#include "game/model/levels/collectible_model.h"
#include "game/model/tables/reward_parser.h"

namespace Zelkin {

using Veltrane::Attr;
using Veltrane::AttrDic;
using Veltrane::AttrList;

namespace {

// Bounds what a faulty size in the data can make ResizeBoard allocate.
constexpr int kLongestBoardSide = 100;

char16_t FirstLetterOf(const Attr& cell) {
  const std::string text = cell.ToValue<std::string>();
  if (text.empty()) return 0;
  // ASCII is taken as it is; other text is decoded first, since its first byte alone is no letter.
  return static_cast<unsigned char>(text[0]) < 0x80 ? static_cast<char16_t>(text[0]) : Engine::ToUtf16(text)[0];
}

/// The entry as it was when its texts were keys that hold its name, in a table of their own: levels in progress from then
/// go on, and a corrected text begins none anew.
AttrDic WithKeysForTexts(const AttrDic& model) {
  const std::string name = model["name"].ToString();
  if (name.empty()) return model;
  // Works on a clone, because the constructor still reads the real title and questions from the
  // model. What is set in data has to show in entry, which is what gets hashed.
  AttrDic entry = model.Clone().AsDic(), data = entry["data"].AsDic();
  entry.Remove("name");
  if (entry.ContainsKey("title")) entry.Set("title", "title_" + name);
  if (data.ContainsKey("topic")) data.Set("topic", "title_" + name);
  // For the name "sea" and the word "FISH" this gives "clue_sea_FISH".
  const auto keyOf = [&](const std::string& word) { return "clue_" + name + "_" + word; };
  if (const Attr clues = data["questions"]; clues.IsDic()) {
    for (const std::string& word : clues.AsDic().Keys()) clues.AsDic().Set(word, keyOf(word));
  } else {
    // Questions that are no dictionary are replaced by a list of keys in the order of the words.
    AttrList keys;
    for (const Attr& word : data["words"].AsList()) keys.Add(keyOf(word.ToString()));
    data.Set("questions", keys);
  }
  return entry;
}

}  // namespace

// A daily puzzle has no shared data to join, so the other constructor makes its own, with the type
// forced.
LevelModel::LevelModel(const AttrDic& data, int level) : LevelModel(data, 0, level, nullptr, LevelType::DAILY_PUZZLE) {}

// The order of the steps matters. FindWords needs the board, IsUncross and Words_Uncross; the
// questions need the words; TypeByCollectibles needs the collectibles.
LevelModel::LevelModel(const AttrDic& model, int levelModelIndex, int level,
                       std::shared_ptr<const LevelModelShared> levelModelShared,
                       std::optional<LevelType> forcedLevelType)
    : SharedData(std::move(levelModelShared)),
      Level(level),
      LevelHash(HashOf(WithKeysForTexts(model).ToString())),
      LevelModelIndex(levelModelIndex),
      Title(model["title"].ToValue<std::string>()) {
  const AttrDic data = model["data"].AsDic();
  ParseLetters(data["letters"].AsList());
  ParseCollectibles(model);
  // The presence of "words" alone decides which of the two shapes the data has.
  IsUncross = data.ContainsKey("words");
  if (IsUncross) {
    ParseFlatBoard(data);
    Words_Uncross = data["words"].AsList().ToList<std::string>();
  } else {
    ParseBoardRows(data["board"].AsList());
  }
  if (model.ContainsKey("rewards")) Reward = RewardParser::ParseCurrencySetReward(model["rewards"].AsDic());

  FindWords();
  const Attr questions = data["questions"];
  for (auto& [text, word] : Words) word.Question = questions[text].ToValue<std::string>();

  if (model["custom_data"].IsDic()) ParseCustomData(model["custom_data"].AsDic());
  // A forced type goes before the one the collectibles suggest. It has no effect when the caller
  // passes shared data.
  if (!SharedData) {
    SharedData = std::make_shared<LevelModelShared>(model, level, forcedLevelType.value_or(TypeByCollectibles()));
  }
}

// The text says what is wrong; an empty one means that nothing was found.
std::string LevelModel::FindFlaw() const {
  if (Words.empty()) return "it has no words";
  if (OriginalLetters.empty()) return {};  // answers are typed
  // A multiset, so that repeated letters count: A, L and T spell "ALT" but not "ALL". Its sorted
  // order is also what std::ranges::includes requires.
  const std::multiset<char16_t> letters(OriginalLetters.begin(), OriginalLetters.end());
  for (const auto& [text, word] : Words) {
    const std::u16string spelled = Engine::ToUtf16(text);
    const bool isSpelled = std::ranges::includes(letters, std::multiset<char16_t>(spelled.begin(), spelled.end()));
    if (!isSpelled) return Engine::Format("its letters do not spell {0}", text);
  }
  return {};
}

bool LevelModel::HasReward() const {
  return Reward && !Reward->Currency.IsEmpty();
}

char16_t LevelModel::LetterAt(int row, int column) const {
  // Positions off the board give the null letter instead of reading past it, so neighbours can be
  // asked for without a check.
  return row >= 0 && row < Rows && column >= 0 && column < Columns ? Board[row][column] : u'\0';
}

std::shared_ptr<BaseCollectibleModel> LevelModel::GetCollectibleAtPos(BoardPosition position) const {
  for (const auto& collectible : _collectibles) {
    // If several lie on one cell, the first in the order of the data is given.
    if (collectible->Position == position) return collectible;
  }
  return nullptr;
}

std::int32_t LevelModel::HashOf(std::string_view text) {
  // Unsigned, so that overflow wraps in a defined way. For "a" the halves become 177604 and 5381,
  // and the result is 372029373.
  std::uint32_t halves[] = {5381, 5381};  // letters go to the two in turn
  int turn = 0;
  for (const char16_t letter : Engine::ToUtf16(text)) {
    if (letter == 0) break;
    halves[turn] = (halves[turn] * 33) ^ letter;
    turn = 1 - turn;
  }
  return static_cast<std::int32_t>(halves[0] + halves[1] * 1566083941u);
}

void LevelModel::ParseLetters(const AttrList& letters) {
  for (const Attr& item : letters) {
    Letters += FirstLetterOf(item);
    // A bad letter is reported but kept, so the number of letters still matches the data.
    if (IsEmpty(Letters.back())) LogE(Engine::Format("ERROR: Level {0} contains null or empty letters", Level));
  }
  OriginalLetters = Letters;
}

void LevelModel::ResizeBoard(int rows, int columns) {
  if (rows < 0 || columns < 0 || rows > kLongestBoardSide || columns > kLongestBoardSide) {
    LogE(Engine::Format("Level {0} has a board of {1} x {2} cells", Level, rows, columns));
    // A bad size leaves a board without cells. FindWords then finds nothing, and FindFlaw reports
    // a level without words.
    rows = columns = 0;
  }
  Rows = rows;
  Columns = columns;
  Board.assign(rows, std::u16string(columns, u'\0'));
}

void LevelModel::ParseBoardRows(const AttrList& rows) {
  // The first row sets the width for all; cells beyond it in longer rows are ignored.
  ResizeBoard(rows.Count(), rows[0].AsList().Count());
  for (int row = 0; row < Rows; ++row) {
    const Attr cells = rows[row];
    for (int column = 0; column < Columns; ++column) Board[row][column] = FirstLetterOf(cells[column]);
  }
}

void LevelModel::ParseFlatBoard(const AttrDic& data) {
  ResizeBoard(data["size"][0].ToInt(), data["size"][1].ToInt());
  const Attr cells = data["board"];
  for (int row = 0; row < Rows; ++row) {
    // Cells are stored row after row: with 4 columns, row 2 and column 1 is cell 2 * 4 + 1 = 9.
    for (int column = 0; column < Columns; ++column) Board[row][column] = FirstLetterOf(cells[row * Columns + column]);
  }
}

void LevelModel::ParseCollectibles(const AttrDic& model) {
  const Attr given = model["collectibles"];
  if (given.IsValue()) return;
  // A single collectible may stand without a list around it, and is treated as a list of one.
  for (const Attr& entry : given.IsDic() ? AttrList::Of(given) : given.AsList()) {
    // Entries with no known kind give null and are dropped. Those of type NONE are not null and
    // stay in the list.
    if (auto collectible = BaseCollectibleModel::Parse(entry.AsDic())) _collectibles.push_back(std::move(collectible));
  }
}

void LevelModel::ParseCustomData(const AttrDic& customData) {
  // Other modes, or one without data, leave SpecificMode as it is.
  if (customData["mode"] != "growing" || !customData.ContainsKey("data")) return;
  GrowingLayoutMode::Steps steps;
  for (const Attr& row : customData["data"].AsList()) {
    for (const Attr& word : row["words"].AsList()) steps.Set(word.ToString(), row["step"].ToInt());
  }
  SpecificMode = std::make_shared<GrowingLayoutMode>(std::move(steps));
}

void LevelModel::FindWords() {
  for (int row = 0; row < Rows; ++row) {
    for (int column = 0; column < Columns; ++column) {
      if (IsBoardTileEmpty(row, column)) continue;
      // A word begins where the cell before it is empty. This also keeps the tail of a longer run
      // from counting as a word.
      if (IsBoardTileEmpty(row, column - 1)) AddWordAt(row, column, WordData::WordDirection::HORIZONTAL);
      // On an uncross board letters that happen to stand below each other form no word.
      if (!IsUncross && IsBoardTileEmpty(row - 1, column)) AddWordAt(row, column, WordData::WordDirection::VERTICAL);
    }
  }
}

void LevelModel::AddWordAt(int row, int column, WordData::WordDirection direction) {
  WordData word{row, column, direction};
  std::u16string run;
  // The length of the run is also the index of the next cell, so the loop ends at the first empty
  // one.
  for (BoardPosition cell = word.CellOf(0); !IsBoardTileEmpty(cell.Row, cell.Column);
       cell = word.CellOf(static_cast<int>(run.size()))) {
    run += Board[cell.Row][cell.Column];
  }
  // A lone letter is usually just part of a word in the other direction.
  if (run.size() < 2) return;
  word.Word = Engine::ToUtf8(run);
  // Neighbouring letters may form a run that the level does not list; such a run is no word of it.
  if (IsUncross && std::ranges::find(Words_Uncross, word.Word) == Words_Uncross.end()) return;
  // The first place found is kept for a repeated word, scanning from the top row and from left to
  // right.
  if (!Words.contains(word.Word)) Words.Set(word.Word, word);
}

LevelType LevelModel::TypeByCollectibles() const {
  for (const auto& collectible : _collectibles) {
    // The first bomb or squirrel in the list decides: a butterfly, a squirrel and a bomb make a
    // SQUIRREL level. A bomb with a bad position has become NONE and does not count.
    if (collectible->Type == CollectibleType::BOMB) return LevelType::BOMB;
    if (collectible->Type == CollectibleType::SQUIRREL) return LevelType::SQUIRREL;
  }
  return LevelType::NORMAL;
}

}  // namespace Zelkin
