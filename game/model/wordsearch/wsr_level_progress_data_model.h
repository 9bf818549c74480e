#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/object/type.h"

namespace Zelkin {

// The saved form of a word search in progress. Enumerations are held as their numbers.

/// A hidden word: where it was placed, and where the player traced it.
struct WordDataModel {
  static void Describe(Engine::TypeBuilder<WordDataModel>& type);

  int wordType = 0;
  std::string word;
  bool hinted = false;
  int startPosX = 0, startPosY = 0, direction = 0;
  bool isSolved = false;
  int solvedDirection = 0, solvedstartPosX = 0, solvedstartPosY = 0;
};

struct BoardTileDataModel {
  static void Describe(Engine::TypeBuilder<BoardTileDataModel>& type);

  char16_t character = 0;
  int posX = 0, posY = 0;
  bool isFakeTile = false;  // a filler letter
  int displayType = 0;
};

struct WSRLevelProgressDataModel {
  static void Describe(Engine::TypeBuilder<WSRLevelProgressDataModel>& type);

  int GameMode = 0;
  int BoardWidth = 0;  // 0 or less: no level is in progress
  int BoardHeight = 0;
  std::vector<WordDataModel> Words;
  std::vector<BoardTileDataModel> BoardTileData;  // cell (x, y) is at x * BoardHeight + y
  std::vector<std::string> FoundWords;
  std::int64_t TimePlayed = 0;  // seconds
  int TotalCombinations = 0;
  int TotalInvalidCombinations = 0;

  void Repair();
};

}  // namespace Zelkin
