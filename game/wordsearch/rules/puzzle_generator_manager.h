#pragma once

#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin::WordSearch {

/// Hides words in a grid. Every call makes another board; all draws come from the engine's shared generator.
class PuzzleGeneratorManager {
 public:
  /// A level of the configuration, counted from 1. Null when it has no row.
  static std::shared_ptr<WSRLevelModel> GenerateLevelDataModel(int level);
  /// Null when the level has no row, or the row no word. The filler spells nothing offensive.
  static std::shared_ptr<BaseGamePlayModel> GenerateGamePlayBaseOnLevel(int level);

  /// Places the words in their order, taking the eight directions in turn. The board grows until they fit.
  /// With `forceOtherLetterAsChosenWord` directions are random, and the filler is made of the first word's letters.
  static PuzzleBoard GeneratePuzzleBoard(Engine::Vec2Int boardSize, const std::vector<std::string>& words,
                                         bool forceOtherLetterAsChosenWord = false);
  /// The cells from which so many letters stay on the board, column by column.
  static std::vector<Engine::Vec2Int> RandomPositionOnBoard(int length, Engine::Vec2Int boardSize,
                                                            WordDirection direction);
  static WordDirection RandomWordDirection();
};

}  // namespace Zelkin::WordSearch
