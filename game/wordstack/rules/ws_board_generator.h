#pragma once

#include <optional>
#include <span>
#include <string>
#include <vector>

#include "game/wordstack/rules/ws_letter_model.h"

namespace Zelkin {

/// Piles words up into a heap without gaps. Each word is laid in a straight line, forwards or backwards, and makes room
/// for itself, which may split the earlier ones. So the last word can always be read.
class WSBoardGenerator {
 public:
  static constexpr int MAX_BOARD_WIDTH = 10, MAX_BOARD_HEIGHT = 13;

  /// One attempt within the limits; null when a word finds no place. The grid is as large as its letters need.
  static std::optional<WSLetterGrid> GeneratePuzzle(std::span<const std::string> words, Engine::Vec2Int limits,
                                                    bool isShuffle);
  /// What always works: a word a row, the longest on the floor.
  static WSLetterGrid LayInRows(std::span<const std::string> words);
  /// There is a word, each can be traced in a line, and together they are no more than the largest heap holds.
  static bool FitsABoard(std::span<const std::string> words);

 private:
  enum class PlacementRule { INSERT = 0, PUSH_UP = 1 };
  struct Placement {
    Engine::Vec2Int Start;
    WSWordDirection Direction = WSWordDirection::HORIZONTAL;
    PlacementRule Rule = PlacementRule::INSERT;
  };
  using Cells = std::vector<Engine::Vec2Int>;

  explicit WSBoardGenerator(Engine::Vec2Int limits) : _limits(limits) {}

  std::optional<Placement> GetFirstWordStartPos(int length) const;
  std::optional<Placement> GetNewWordStartPos(int length, WSWordDirection direction) const;
  std::optional<Placement> GetNewWordStartPosByDirection(int length, WSWordDirection direction) const;
  Cells GetAllPossiblePositionToPlaceWordHorizontal(int length, PlacementRule rule) const;
  Cells GetAllPossiblePositionToPlaceWordVertical(int length, PlacementRule rule) const;
  void Lay(const std::u16string& word, const Placement& placement);

  int GetCurrentMaxBoardWidth() const { return static_cast<int>(_columns.size()); }
  int GetCurrentMaxBoardHeight() const;
  int GetCurrentMaxHeightOfThisColumn(int x) const;
  /// The letters of a row up to its first gap.
  int GetMaxLetterOfThisRow(int y) const;
  WSLetterGrid ToGrid() const;

  Engine::Vec2Int _limits;
  std::vector<std::u16string> _columns;  // each from the floor up
};

}  // namespace Zelkin
