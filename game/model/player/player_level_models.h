#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "game/model/progress/saved_level_model.h"
#include "game/model/wordsearch/wsr_level_progress_data_model.h"
#include "game/model/wordstack/ws_level_progress_data_model.h"

namespace Zelkin {

/// The player's progress in one mode and theme. Each mode saves the level under a name of its own.
class PlayerLevelModel : public Engine::Object {
 public:
  /// The next level to play. Writing it raises nothing.
  int Level = 1;
  Engine::Event<> OnLevelChanged;

  int LevelReached() const { return Level; }
  /// For PlayerProgress. What is left of a board that was won does not count as found.
  int Won() const { return Level - 1; }
  virtual std::ptrdiff_t Found() const = 0;
  /// Stores the level and raises OnLevelChanged, also when it is the same.
  void LevelUp(int level);

 protected:
  /// A saved game may hold any number, but nothing can be played below level 1.
  void RepairLevel();
};

/// Of a mode that is played on the letter wheel's board.
class PlayerBoardModel : public PlayerLevelModel {
 public:
  std::shared_ptr<SavedLevelModel> SavedLevel;  // the level in progress, or null

  /// Restores the found words from SavedLevel when that is of this level and variant; else starts a new one.
  /// Either way `bonusWordsFound` becomes the saved level's own list.
  void LoadSavedLevel(const LevelModel& level, std::vector<std::string>& wordsFound, SharedWords& bonusWordsFound);
  void DeleteSavedLevel() { SavedLevel = nullptr; }
  std::ptrdiff_t Found() const final {
    return SavedLevel && SavedLevel->Level == Level ? std::ssize(SavedLevel->WordsFound) : 0;
  }
};

class PlayerCrossWordModel final : public PlayerBoardModel {
 public:
  static void Describe(Engine::TypeBuilder<PlayerCrossWordModel>& type);
  int CurrentCrossWordLevel() const { return Level; }
};

/// Serves all four modes with clues.
class PlayerCrosswordCrossedModel final : public PlayerBoardModel {
 public:
  static void Describe(Engine::TypeBuilder<PlayerCrosswordCrossedModel>& type);
  int CurrentCrossWordLevel() const { return Level; }
};

struct UncrossedProgressDataModel {
  static void Describe(Engine::TypeBuilder<UncrossedProgressDataModel>& type);

  std::vector<std::string> SolvedWords, BonusWords;
  std::int64_t TimePlayed = 0;
  int Id = 0;
};

class PlayerUncrossModel final : public PlayerBoardModel {
 public:
  static void Describe(Engine::TypeBuilder<PlayerUncrossModel>& type);
  std::optional<UncrossedProgressDataModel> uncrossProgressDtModel;
  int PlayerUncrossedLevel() const { return Level; }
};

class PlayerWordSearchModel final : public PlayerLevelModel {
 public:
  static void Describe(Engine::TypeBuilder<PlayerWordSearchModel>& type);
  std::optional<WSRLevelProgressDataModel> OldSearchLevelProgress;
  int WordSearchLevel() const { return Level; }
  std::ptrdiff_t Found() const override {
    return OldSearchLevelProgress ? std::ssize(OldSearchLevelProgress->FoundWords) : 0;
  }
};

/// Of a mode with a heap of letters.
class PlayerStackModel : public PlayerLevelModel {
 public:
  std::optional<WSLevelProgressDataModel> OldStackLevelProgress;
  int WordStackLevel() const { return Level; }
  std::ptrdiff_t Found() const override {
    return OldStackLevelProgress ? std::ssize(OldStackLevelProgress->SolvedWords) : 0;
  }
};

class PlayerWordStackModel final : public PlayerStackModel {
 public:
  static void Describe(Engine::TypeBuilder<PlayerWordStackModel>& type);
  int Score = 0;  // both stack modes count here

 private:
  void RepairLevelAndScore();
};

class PlayerWordStackCrossedModel final : public PlayerStackModel {
 public:
  static void Describe(Engine::TypeBuilder<PlayerWordStackCrossedModel>& type);
};

}  // namespace Zelkin
