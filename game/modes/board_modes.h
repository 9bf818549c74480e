#pragma once

#include "game/modes/level_mode.h"

namespace Zelkin {

class LevelModelCollection;

/// A mode that is played on the board screen, with levels from the configuration document.
class BoardMode : public LevelMode {
 public:
  /// All that sets one of these modes apart: its screen, and where its levels and its player are.
  struct Setup {
    const char* Screen;         // the path of its template
    const char *Section, *Key;  // of its levels in the document
    void (*StoreLevels)(GameConfig& config, const Veltrane::AttrDic& entries);
    const LevelModelCollection* (*Levels)(const GameConfig& config);
    PlayerBoardModel* (*Player)(const GameModeManager& modes);
  };

  BoardMode(GameModeManager& modes, const Setup& setup) : LevelMode(modes), _setup(setup) {}

  PlayerBoardModel& Player() const final { return Loaded(_setup.Player(_modes)); }
  /// Null unless this is the played mode and the document was parsed.
  const LevelModelCollection* Levels() const { return _setup.Levels(Config()); }

  void Parse(const Veltrane::AttrDic& config) final;
  int MaxLevel() const final;
  std::optional<std::string> NotificationHintWord() const final;
  std::shared_ptr<Veltrane::CurrencySetReward> RewardOf(int level) const final;

 protected:
  template <class Board>
  void OpenBoard() const;

 private:
  Setup _setup;
};

/// The player finds the words in any order.
class WheelMode : public BoardMode {
 public:
  using BoardMode::BoardMode;
  void StartMode() final;
  int GetChapterStartLevel(int currentLevel) const final;
  void CheatJumpLevel(int level) final;
};

/// The player selects a word and answers its clue.
class CrosswordMode : public BoardMode {
 public:
  using BoardMode::BoardMode;
  void StartMode() final;
  bool HasChapters() const override { return false; }
  void CheatJumpLevel(int level) final;
};

/// A crossword without clues.
struct CrossedMode final : WheelMode {
  explicit CrossedMode(GameModeManager& modes);
};

/// Words in rows that do not cross.
struct UncrossedMode final : WheelMode {
  explicit UncrossedMode(GameModeManager& modes);
};

/// A crossword with clues.
struct CrosswordCrossedMode final : CrosswordMode {
  explicit CrosswordCrossedMode(GameModeManager& modes);
};

/// QUARRICK: clues and pictures, answered on a keyboard.
struct CrosswordUncrossedMode final : CrosswordMode {
  explicit CrosswordUncrossedMode(GameModeManager& modes);
  bool HasChapters() const override { return true; }
};

/// A crossword whose clues share a theme.
struct VessenThemeWheelMode final : CrosswordMode {
  explicit VessenThemeWheelMode(GameModeManager& modes);
};

/// A crossword whose clues are phrases with a gap.
struct VessenThemeHintWheelMode final : CrosswordMode {
  explicit VessenThemeHintWheelMode(GameModeManager& modes);
};

}  // namespace Zelkin
