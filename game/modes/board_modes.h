#pragma once

#include "game/modes/level_mode.h"

namespace Zelkin {

class GameModel;
class LevelModelCollection;
enum class ThemeMode;

/// A mode that is played on the board screen, with levels from the configuration document. AddBoardModes lists them.
class BoardMode : public LevelMode {
 public:
  /// All that sets one of these modes apart.
  struct Setup {
    const char* Screen;         // the path of its template
    const char *Section, *Key;  // of its levels in the document
    std::shared_ptr<LevelModelCollection> (*MakeLevels)(const Veltrane::AttrDic& entries);
    /// The place of its progress in the player's model.
    PlayerBoardModel& (*Player)(GameModel& model, ThemeMode theme);
    bool HasChapters = true;
    BoardTraits Traits = {};
  };

  BoardMode(GameModeManager& modes, Setup setup) : LevelMode(modes), _setup(std::move(setup)) {}

  PlayerBoardModel& Player() const final;
  /// Null unless this is the played mode and the document was parsed.
  const LevelModelCollection* Levels() const;

  void Parse(const Veltrane::AttrDic& config) final;
  int MaxLevel() const final;
  BoardTraits Traits() const final { return _setup.Traits; }
  bool HasChapters() const final { return _setup.HasChapters; }
  std::optional<std::string> NotificationHintWord() const final;
  std::shared_ptr<Veltrane::CurrencySetReward> RewardOf(int level) const final;

 protected:
  template <class Board>
  void OpenBoard() const;
  void DropProgress() final { Player().DeleteSavedLevel(); }

 private:
  Setup _setup;
};

/// The player finds the words in any order.
class WheelMode final : public BoardMode {
 public:
  using BoardMode::BoardMode;
  void StartMode() override;
  int GetChapterStartLevel(int currentLevel) const override;
  void CheatJumpLevel(int level) override;  // raises no OnLevelChanged
};

/// The player selects a word and answers its clue.
class CrosswordMode final : public BoardMode {
 public:
  using BoardMode::BoardMode;
  void StartMode() override;
};

void AddBoardModes(GameModeManager& modes);

}  // namespace Zelkin
