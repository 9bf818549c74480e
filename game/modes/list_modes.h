#pragma once

#include "game/modes/level_mode.h"

namespace Zelkin {

class LevelTable;

/// A mode with a screen of its own, whose levels are the rows of a table.
class ListMode : public LevelMode {
 public:
  /// The table is there before the document is; this only cleans its rows.
  void Parse(const Veltrane::AttrDic&) override;
  int MaxLevel() const override;
  void StartMode() override;
  std::shared_ptr<Veltrane::CurrencySetReward> RewardOf(int level) const override;
  int GetChapterStartLevel(int currentLevel) const override;
  int GetChapterEndLevel(int currentLevel) const override;
  std::optional<std::string> NotificationHintWord() const override;

 protected:
  ListMode(GameModeManager& modes, const char* screen) : LevelMode(modes), _screen(screen) {}

  virtual LevelTable Levels() const = 0;
  /// Null when no level is in progress.
  virtual const std::vector<std::string>* FoundWords() const = 0;

 private:
  const char* _screen;  // the path of its template
};

class SearchMode final : public ListMode {
 public:
  explicit SearchMode(GameModeManager& modes) : ListMode(modes, "Screens/WordSearch/WordSearchGameScreenPrefab") {}
  PlayerWordSearchModel& Player() const override;

 private:
  LevelTable Levels() const override;
  const std::vector<std::string>* FoundWords() const override;
  void DropProgress() override { Player().OldSearchLevelProgress.reset(); }
};

/// A mode with a heap of letters.
class HeapMode : public ListMode {
 public:
  PlayerStackModel& Player() const override = 0;

 protected:
  using ListMode::ListMode;

 private:
  const std::vector<std::string>* FoundWords() const override;
  void DropProgress() override { Player().OldStackLevelProgress.reset(); }
};

class StackMode final : public HeapMode {
 public:
  explicit StackMode(GameModeManager& modes) : HeapMode(modes, "Screens/Stacks/StacksScreen") {}
  PlayerStackModel& Player() const override;

 private:
  LevelTable Levels() const override;
};

class StackCrossedMode final : public HeapMode {
 public:
  explicit StackCrossedMode(GameModeManager& modes) : HeapMode(modes, "Screens/StackCrossed/StackCrossedScreen") {}
  PlayerStackModel& Player() const override;

 private:
  LevelTable Levels() const override;
};

}  // namespace Zelkin
