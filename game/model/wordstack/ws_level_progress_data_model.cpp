/*
 * Describes the saved word stack for the type system: the progress record, the heap as rows of
 * letters, and the hints that were given. WSLevelModel uses the same heap type for its
 * PrefixLayout, so a change to that description affects level data as well as saved progress.
 * Repair is attached to the progress record and runs after a read.
 */
#include "game/model/wordstack/ws_level_progress_data_model.h"

#include "game/model/progress/sane_counters.h"

namespace Zelkin {

void WSLayoutRowDataModel::Describe(Engine::TypeBuilder<WSLayoutRowDataModel>& type) {
  type.Field("Letters", &WSLayoutRowDataModel::Letters);
}

void WSLayoutDataModel::Describe(Engine::TypeBuilder<WSLayoutDataModel>& type) {
  type.Field("Rows", &WSLayoutDataModel::Rows);
}

void WSHintDataModel::Describe(Engine::TypeBuilder<WSHintDataModel>& type) {
  type.Field("Word", &WSHintDataModel::Word)
      .Field("Positions", &WSHintDataModel::Positions)
      .Field("BoostType", &WSHintDataModel::BoostType);
}

void WSLevelProgressDataModel::Describe(Engine::TypeBuilder<WSLevelProgressDataModel>& type) {
  type.Field("Id", &WSLevelProgressDataModel::Id)
      .Field("Layout", &WSLevelProgressDataModel::Layout)
      .Field("WordList", &WSLevelProgressDataModel::WordList)
      .Field("SolvedWords", &WSLevelProgressDataModel::SolvedWords)
      .Field("BonusWords", &WSLevelProgressDataModel::BonusWords)
      .Field("HintedWords", &WSLevelProgressDataModel::HintedWords)
      .Field("TotalCombinations", &WSLevelProgressDataModel::TotalCombinations)
      .Field("TimePlayed", &WSLevelProgressDataModel::TimePlayed)
      .Field("Combo", &WSLevelProgressDataModel::Combo)
      .AfterRead(&WSLevelProgressDataModel::Repair);
}

// Handles the three numbers only; the heap, the word lists and the hints stay as they were read.
void WSLevelProgressDataModel::Repair() {
  KeepSane(TotalCombinations, TimePlayed, Combo);
}

}  // namespace Zelkin
