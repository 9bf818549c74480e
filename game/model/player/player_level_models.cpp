/*
 * Ties the progress models of the modes to their field names in saved games, mends numbers that
 * cannot be played, and settles whether a board is resumed or begun anew. Each player model's
 * Describe names a repair that runs after reading, so later code can count on a playable level.
 * LoadSavedLevel picks between the stored SavedLevelModel and a new one, and hands the caller the
 * bonus word list that lives inside it. LevelUp is the way to change the level when listeners have
 * to hear of it.
 */
#include "game/model/player/player_level_models.h"

#include "framework/util/log/log.h"
#include "game/model/levels/level_model.h"
#include "game/model/progress/sane_counters.h"

namespace Zelkin {

// The level is stored before the event is raised, so a listener that reads Level gets the new one.
void PlayerLevelModel::LevelUp(int level) {
  Level = level;
  OnLevelChanged.Raise();
}

// The first level is enforced apart from KeepSane, whose lower bound of 0 would let level 0
// through. A saved -5 is logged and becomes the first level, while 2,000,000,000 passes the check
// and is then cut to 1,000,000,000.
void PlayerLevelModel::RepairLevel() {
  if (Level < LevelModel::kFirstLevelNumber) {
    LogW(Engine::Format("The saved game is at level {0}, which does not exist: it starts at the first", Level));
    Level = LevelModel::kFirstLevelNumber;
  }
  KeepSane(Level);
}

void PlayerBoardModel::LoadSavedLevel(const LevelModel& level, std::vector<std::string>& wordsFound,
                                      SharedWords& bonusWordsFound) {
  // A null SavedLevel ends the test before it is dereferenced. Board size and hash are not
  // compared here: LoadWords does that and, when they differ, resets the same object in place.
  const bool matches =
      SavedLevel && SavedLevel->Level == level.Level && SavedLevel->LevelModelIndex == level.LevelModelIndex;
  if (matches) {
    SavedLevel->LoadWords(wordsFound, level, bonusWordsFound);
  } else {
    // A new entry has no found words, so wordsFound stays as the caller passed it.
    SavedLevel = SavedLevelModel::Create(level, bonusWordsFound);
  }
  // Stays false when LoadWords reset the entry in place, since it follows level and variant alone.
  SavedLevel->NewlyCreated = !matches;
  SavedLevel->Playing = true;
}

void PlayerCrossWordModel::Describe(Engine::TypeBuilder<PlayerCrossWordModel>& type) {
  type.Field("SavedLevel", &PlayerCrossWordModel::SavedLevel)
      .Field("CurrentCrossWordLevel", &PlayerCrossWordModel::Level)
      .AfterRead(&PlayerCrossWordModel::RepairLevel);
}

void PlayerCrosswordCrossedModel::Describe(Engine::TypeBuilder<PlayerCrosswordCrossedModel>& type) {
  type.Field("Level", &PlayerCrosswordCrossedModel::Level)
      .Field("SavedLevel", &PlayerCrosswordCrossedModel::SavedLevel)
      .AfterRead(&PlayerCrosswordCrossedModel::RepairLevel);
}

void UncrossedProgressDataModel::Describe(Engine::TypeBuilder<UncrossedProgressDataModel>& type) {
  type.Field("SolvedWords", &UncrossedProgressDataModel::SolvedWords)
      .Field("BonusWords", &UncrossedProgressDataModel::BonusWords)
      .Field("TimePlayed", &UncrossedProgressDataModel::TimePlayed)
      .Field("Id", &UncrossedProgressDataModel::Id);
}

void PlayerUncrossModel::Describe(Engine::TypeBuilder<PlayerUncrossModel>& type) {
  type.Field("SavedLevel", &PlayerUncrossModel::SavedLevel)
      .Field("PlayerUncrossedLevel", &PlayerUncrossModel::Level)
      .Field("uncrossProgressDtModel", &PlayerUncrossModel::uncrossProgressDtModel)
      .AfterRead(&PlayerUncrossModel::RepairLevel);
}

void PlayerWordSearchModel::Describe(Engine::TypeBuilder<PlayerWordSearchModel>& type) {
  type.Field("Level", &PlayerWordSearchModel::Level)
      .Field("OldSearchLevelProgress", &PlayerWordSearchModel::OldSearchLevelProgress)
      .AfterRead(&PlayerWordSearchModel::RepairLevel);
}

void PlayerWordStackModel::Describe(Engine::TypeBuilder<PlayerWordStackModel>& type) {
  type.Field("Level", &PlayerWordStackModel::Level)
      .Field("Score", &PlayerWordStackModel::Score)
      .Field("OldStackLevelProgress", &PlayerWordStackModel::OldStackLevelProgress)
      .AfterRead(&PlayerWordStackModel::RepairLevelAndScore);
}

// Does both repairs in the one function that Describe names. The level has its own lower bound,
// while a score of 0 is valid and needs no more than KeepSane.
void PlayerWordStackModel::RepairLevelAndScore() {
  RepairLevel();
  KeepSane(Score);
}

void PlayerWordStackCrossedModel::Describe(Engine::TypeBuilder<PlayerWordStackCrossedModel>& type) {
  type.Field("Level", &PlayerWordStackCrossedModel::Level)
      .Field("OldStackLevelProgress", &PlayerWordStackCrossedModel::OldStackLevelProgress)
      .AfterRead(&PlayerWordStackCrossedModel::RepairLevel);
}

}  // namespace Zelkin
