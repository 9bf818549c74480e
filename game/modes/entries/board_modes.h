#pragma once

#include "game/modes/entries/level_mode.h"

namespace Zelkin {

class LevelModelCollection;

/// A mode that is played on the board screen, with levels from the configuration document.
class BoardMode : public LevelMode {
 public:
  using LevelMode::LevelMode;

  PlayerBoardModel& Player() const override = 0;
  /// Null unless this is the played mode and the document was parsed.
  virtual const LevelModelCollection* Levels() const = 0;

  int MaxLevel() const override;
  std::optional<std::string> NotificationHintWord() const override;
  std::shared_ptr<Veltrane::CurrencySetReward> RewardOf(int level) const override;
};

/// The player finds the words in any order.
class WheelMode : public BoardMode {
 public:
  using BoardMode::BoardMode;
  void StartMode() override;
  int GetChapterStartLevel(int currentLevel) const override;
  void CheatJumpLevel(int level) override;
};

/// The player selects a word and answers its clue.
class CrosswordMode : public BoardMode {
 public:
  using BoardMode::BoardMode;
  void StartMode() override;
  bool HasChapters() const override { return false; }
  void CheatJumpLevel(int level) override;

 private:
  virtual const char* ScreenPath() const = 0;
};

/// A crossword without clues.
class CrossedMode final : public WheelMode {
 public:
  using WheelMode::WheelMode;
  void Parse(const Veltrane::AttrDic& config) override;
  PlayerBoardModel& Player() const override;
  const LevelModelCollection* Levels() const override;
};

/// Words in rows that do not cross.
class UncrossedMode final : public WheelMode {
 public:
  using WheelMode::WheelMode;
  void Parse(const Veltrane::AttrDic& config) override;
  PlayerBoardModel& Player() const override;
  const LevelModelCollection* Levels() const override;
};

/// A crossword with clues.
class CrosswordCrossedMode final : public CrosswordMode {
 public:
  using CrosswordMode::CrosswordMode;
  void Parse(const Veltrane::AttrDic& config) override;
  PlayerBoardModel& Player() const override;
  const LevelModelCollection* Levels() const override;

 private:
  const char* ScreenPath() const override { return "WheelBoard/BoardMainCrossword"; }
};

/// QUARRICK: clues and pictures, answered on a keyboard.
class CrosswordUncrossedMode final : public CrosswordMode {
 public:
  using CrosswordMode::CrosswordMode;
  void Parse(const Veltrane::AttrDic& config) override;
  bool HasChapters() const override { return true; }
  PlayerBoardModel& Player() const override;
  const LevelModelCollection* Levels() const override;

 private:
  const char* ScreenPath() const override { return "WheelBoard/BoardMainCrosswordKeyboard"; }
};

/// A crossword whose clues share a theme.
class VessenThemeWheelMode final : public CrosswordMode {
 public:
  using CrosswordMode::CrosswordMode;
  void Parse(const Veltrane::AttrDic& config) override;
  PlayerBoardModel& Player() const override;
  const LevelModelCollection* Levels() const override;

 private:
  const char* ScreenPath() const override { return "WheelBoard/BoardMainCrosswordTheme"; }
};

/// A crossword whose clues are phrases with a gap.
class VessenThemeHintWheelMode final : public CrosswordMode {
 public:
  using CrosswordMode::CrosswordMode;
  void Parse(const Veltrane::AttrDic& config) override;
  PlayerBoardModel& Player() const override;
  const LevelModelCollection* Levels() const override;

 private:
  const char* ScreenPath() const override { return "WheelBoard/BoardMainCrosswordThemeHint"; }
};

}  // namespace Zelkin
