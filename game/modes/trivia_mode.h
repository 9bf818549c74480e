#pragma once

#include "game/model/modes/game_mode.h"

namespace Zelkin {

class GameModeManager;

/// Rounds of questions without an end, and the only mode with wheels of prizes. A level is a round.
class TriviaMode final : public IGameMode {
 public:
  explicit TriviaMode(GameModeManager& modes) : _modes(modes) {}

  void Parse(const Veltrane::AttrDic& config) override;
  int CurrentLevel() const override;
  int MaxLevel() const override;
  bool NoMoreLevels() const override { return false; }
  void StartMode() override;
  void LevelUp(int) override {}  // rounds are counted by their milestones
  int GetChapterStartLevel(int) const override { return 1; }
  int GetChapterEndLevel(int) const override { return MaxLevel(); }
  void CheatJumpLevel(int) override {}
  std::optional<std::string> NotificationHintWord() const override { return std::nullopt; }

 private:
  GameModeManager& _modes;
};

}  // namespace Zelkin
