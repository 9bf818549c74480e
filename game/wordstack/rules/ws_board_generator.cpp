/*
 * Builds a heap of letters as column strings, each from the floor up, so laying a word is a string
 * insertion and no column can have a hole. GeneratePuzzle shuffles the words, draws an allowed
 * start for each, lays it, and turns the columns into a grid at the end. The searches for starts
 * keep the heap within its limits and every start on or among letters already there. Lay checks
 * neither, so a placement must come from those searches or, as in LayInRows, from an order of
 * words that ensures the same.
 */
#include "game/wordstack/rules/ws_board_generator.h"

#include <algorithm>
#include <array>
#include <map>

#include "engine/math/random.h"
#include "framework/data/base/list_extensions.h"

namespace Zelkin {

namespace {

std::vector<std::u16string> ToLetters(std::span<const std::string> words) {
  std::vector<std::u16string> letters;
  for (const std::string& word : words) letters.push_back(Engine::ToUtf16(word));
  return letters;
}

WSWordDirection Across(WSWordDirection direction) {
  return direction == WSWordDirection::HORIZONTAL ? WSWordDirection::VERTICAL : WSWordDirection::HORIZONTAL;
}

}  // namespace

std::optional<WSLetterGrid> WSBoardGenerator::GeneratePuzzle(std::span<const std::string> words, Engine::Vec2Int limits,
                                                             bool isShuffle) {
  std::vector<std::u16string> order = ToLetters(words);
  Veltrane::ListExtensions::Shuffle(order);
  if (isShuffle) {  // a narrow heap starts with a word that fits on its floor
    // If no word is short enough the order stays as it is, and the first word stands upright when
    // the height allows that.
    const auto fitting = std::ranges::find_if(order, [&](const auto& word) { return std::ssize(word) <= limits.X; });
    if (fitting != order.end()) std::iter_swap(order.begin(), fitting);
  }

  WSBoardGenerator heap(limits);
  std::optional<Placement> last;
  for (std::u16string& word : order) {
    const int length = static_cast<int>(word.size());
    // Each word first tries the direction across the previous one, which interlocks them;
    // GetNewWordStartPos falls back to the same direction if nothing is free.
    last = last ? heap.GetNewWordStartPos(length, Across(last->Direction)) : heap.GetFirstWordStartPos(length);
    if (!last) return std::nullopt;
    if (Engine::Random::Shared().Range(0, 2) == 1) std::ranges::reverse(word);
    heap.Lay(word, *last);
  }
  return heap.ToGrid();
}

// Sorting by falling length puts every letter of row y on a column that already holds exactly y
// letters, as Lay needs. Lengths 3, 5 and 4 become rows of 5, 4 and 3, with columns 3, 3, 3, 2 and
// 1 high. The empty limits do no harm because Lay never reads them.
WSLetterGrid WSBoardGenerator::LayInRows(std::span<const std::string> words) {
  std::vector<std::u16string> rows = ToLetters(words);
  std::ranges::stable_sort(rows, std::greater(), [](const std::u16string& word) { return word.size(); });
  WSBoardGenerator heap({});
  for (int y = 0; y < std::ssize(rows); ++y) {
    heap.Lay(rows[y], {{0, y}, WSWordDirection::HORIZONTAL, PlacementRule::PUSH_UP});
  }
  return heap.ToGrid();
}

// Counts letters but tries no placement. Words of 11 to 13 letters pass although they can only
// stand upright, and the total may reach 10 * 13 = 130.
bool WSBoardGenerator::FitsABoard(std::span<const std::string> words) {
  std::size_t letters = 0;
  for (const std::string& word : words) {
    const std::size_t length = Engine::Length16(word);
    if (length < 2 || length > MAX_BOARD_HEIGHT) return false;
    letters += length;
  }
  return letters > 0 && letters <= MAX_BOARD_WIDTH * MAX_BOARD_HEIGHT;
}

auto WSBoardGenerator::GetFirstWordStartPos(int length) const -> std::optional<Placement> {
  if (length <= _limits.X) return Placement{{}, WSWordDirection::HORIZONTAL, PlacementRule::PUSH_UP};
  if (length <= _limits.Y) return Placement{{}, WSWordDirection::VERTICAL, PlacementRule::PUSH_UP};
  return std::nullopt;
}

auto WSBoardGenerator::GetNewWordStartPos(int length, WSWordDirection direction) const -> std::optional<Placement> {
  const auto preferred = GetNewWordStartPosByDirection(length, direction);
  return preferred ? preferred : GetNewWordStartPosByDirection(length, Across(direction));
}

auto WSBoardGenerator::GetNewWordStartPosByDirection(int length, WSWordDirection direction) const
    -> std::optional<Placement> {
  std::array rules{PlacementRule::INSERT, PlacementRule::PUSH_UP};
  // The rules are tried in random order, and the second one only counts when the first offers no
  // start.
  Veltrane::ListExtensions::Shuffle(rules);
  for (const PlacementRule rule : rules) {
    const Cells starts = direction == WSWordDirection::VERTICAL
                             ? GetAllPossiblePositionToPlaceWordVertical(length, rule)
                             : GetAllPossiblePositionToPlaceWordHorizontal(length, rule);
    if (starts.empty()) continue;
    return Placement{starts[Engine::Random::Shared().Range(0, static_cast<int>(starts.size()))], direction, rule};
  }
  return std::nullopt;
}

auto WSBoardGenerator::GetAllPossiblePositionToPlaceWordHorizontal(int length, PlacementRule rule) const -> Cells {
  const int width = GetCurrentMaxBoardWidth();
  Cells starts;
  if (rule == PlacementRule::INSERT) {
    // Inserting opens one new column per letter, so the whole width grows by the word's length: 6
    // columns and a word of 4 just fit a limit of 10.
    for (int x = 0; x < width && width + length <= _limits.X; ++x) starts.push_back({x, 0});
    return starts;
  }
  // Each column under the word gains one letter, so it must still be below the limit. Columns past
  // the right edge count as height 0 and pass.
  const auto canRise = [&](int first) {
    for (int x = first; x < first + length; ++x) {
      if (GetCurrentMaxHeightOfThisColumn(x) >= _limits.Y) return false;
    }
    return true;
  };
  // Starting at an existing column keeps the word attached to the heap, even if its end reaches
  // beyond the right edge.
  for (int x = 0; x < width && x + length <= _limits.X; ++x) {
    if (canRise(x)) starts.push_back({x, 0});
  }
  if (!canRise(0)) return starts;
  const int height = GetCurrentMaxBoardHeight();
  // Higher rows are only used from the left edge, and only where the row below has enough letters
  // without a gap to carry the whole word.
  for (int y = 1; y < height && GetMaxLetterOfThisRow(y - 1) >= length; ++y) starts.push_back({0, y});
  return starts;
}

auto WSBoardGenerator::GetAllPossiblePositionToPlaceWordVertical(int length, PlacementRule rule) const -> Cells {
  const int width = GetCurrentMaxBoardWidth();
  Cells starts;
  // The map is ordered by height, so the loop below meets the lowest columns first.
  std::map<int, Cells> byHeight;
  for (int x = 0; x < width; ++x) {
    const int height = GetCurrentMaxHeightOfThisColumn(x);
    if (height + length > _limits.Y) continue;
    if (rule == PlacementRule::PUSH_UP) {
      // The upper bound is included: y equal to height lays the word on top, and a smaller y
      // splits the column.
      for (int y = 0; y <= height; ++y) byHeight[height].push_back({x, y});
    } else if (width < _limits.X) {
      starts.push_back({x, 0});
    }
  }
  // Only the columns of the two lowest heights grow, which keeps the heap compact.
  int groups = 0;
  for (const auto& [height, cells] : byHeight) {
    if (++groups <= 2) starts.insert(starts.end(), cells.begin(), cells.end());
  }
  return starts;
}

void WSBoardGenerator::Lay(const std::u16string& word, const Placement& placement) {
  const bool isVertical = placement.Direction == WSWordDirection::VERTICAL;
  const auto [left, bottom] = placement.Start;
  const std::size_t columns = isVertical ? 1 : word.size();
  // The new columns start empty and push those from left onwards to the right; PUSH_UP instead
  // uses the columns that are there.
  if (placement.Rule == PlacementRule::INSERT) _columns.insert(_columns.begin() + left, columns, {});
  _columns.resize(std::max(_columns.size(), left + columns));
  for (std::size_t column = 0; column < columns; ++column) {
    // Letters from bottom upwards move up to make room: "XY" laid upright at 1 in "AB" gives
    // "AXYB". The insertion throws if bottom is above the column's top.
    _columns[left + column].insert(bottom, isVertical ? word : word.substr(column, 1));
  }
}

int WSBoardGenerator::GetCurrentMaxBoardHeight() const {
  std::size_t height = 1;
  for (const std::u16string& column : _columns) height = std::max(height, column.size());
  return static_cast<int>(height);
}

int WSBoardGenerator::GetCurrentMaxHeightOfThisColumn(int x) const {
  // Height 0 past the right edge also ends the count in GetMaxLetterOfThisRow, which relies on y
  // not being negative.
  return x < GetCurrentMaxBoardWidth() ? static_cast<int>(_columns[x].size()) : 0;
}

int WSBoardGenerator::GetMaxLetterOfThisRow(int y) const {
  int count = 0;
  while (GetCurrentMaxHeightOfThisColumn(count) > y) ++count;
  return count;
}

WSLetterGrid WSBoardGenerator::ToGrid() const {
  WSLetterGrid grid(GetCurrentMaxBoardWidth(), GetCurrentMaxBoardHeight());
  for (int x = 0; x < grid.Width(); ++x) {
    for (int y = 0; y < std::ssize(_columns[x]); ++y) grid[{x, y}].Letter = _columns[x][y];
  }
  return grid;
}

}  // namespace Zelkin
