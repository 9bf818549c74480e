/*
 * Describes the saved word search for the type system, from the progress record down to its words
 * and board tiles. The record lists words and tiles as fields, so the three descriptions together
 * cover the nested data. Repair is attached to the record alone and runs after a read.
 */
#include "game/model/wordsearch/wsr_level_progress_data_model.h"

#include "game/model/progress/sane_counters.h"

namespace Zelkin {

void WordDataModel::Describe(Engine::TypeBuilder<WordDataModel>& type) {
  type.Field("wordType", &WordDataModel::wordType)
      .Field("word", &WordDataModel::word)
      .Field("hinted", &WordDataModel::hinted)
      .Field("startPosX", &WordDataModel::startPosX)
      .Field("startPosY", &WordDataModel::startPosY)
      .Field("direction", &WordDataModel::direction)
      .Field("isSolved", &WordDataModel::isSolved)
      .Field("solvedDirection", &WordDataModel::solvedDirection)
      .Field("solvedstartPosX", &WordDataModel::solvedstartPosX)
      .Field("solvedstartPosY", &WordDataModel::solvedstartPosY);
}

void BoardTileDataModel::Describe(Engine::TypeBuilder<BoardTileDataModel>& type) {
  type.Field("character", &BoardTileDataModel::character)
      .Field("posX", &BoardTileDataModel::posX)
      .Field("posY", &BoardTileDataModel::posY)
      .Field("isFakeTile", &BoardTileDataModel::isFakeTile)
      .Field("displayType", &BoardTileDataModel::displayType);
}

// AfterRead ties Repair to the type, so the repair belongs to reading and needs no separate call
// by whoever loads a record.
void WSRLevelProgressDataModel::Describe(Engine::TypeBuilder<WSRLevelProgressDataModel>& type) {
  type.Field("GameMode", &WSRLevelProgressDataModel::GameMode)
      .Field("BoardWidth", &WSRLevelProgressDataModel::BoardWidth)
      .Field("BoardHeight", &WSRLevelProgressDataModel::BoardHeight)
      .Field("Words", &WSRLevelProgressDataModel::Words)
      .Field("BoardTileData", &WSRLevelProgressDataModel::BoardTileData)
      .Field("FoundWords", &WSRLevelProgressDataModel::FoundWords)
      .Field("TimePlayed", &WSRLevelProgressDataModel::TimePlayed)
      .Field("TotalCombinations", &WSRLevelProgressDataModel::TotalCombinations)
      .Field("TotalInvalidCombinations", &WSRLevelProgressDataModel::TotalInvalidCombinations)
      .AfterRead(&WSRLevelProgressDataModel::Repair);
}

// Covers just the time and the two counts; board size, words and tiles stay as they were read. A
// new counter must be added here as well as to Describe, or it is read without this check.
void WSRLevelProgressDataModel::Repair() {
  KeepSane(TimePlayed, TotalCombinations, TotalInvalidCombinations);
}

}  // namespace Zelkin
