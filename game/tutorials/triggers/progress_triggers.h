/*
 * Tests whether the player's progress lets a tutorial begin. Two bases fix the procedure and leave
 * gaps for derived classes: IsPlayingLevelTrigger asks for a level number, LevelWatchingTrigger
 * for a condition and, if STACKS is not meant, a model. Fields named in Describe are read when a
 * trigger starts, so they have to be set by then.
 */
#pragma once

#include "framework/tutorial/components/base_tutorial_component.h"
#include "game/model/economy/commodity_type.h"
#include "game/model/tables/game_mode_data.h"

namespace Zelkin {

class GameModeManager;
class PlayerLevelModel;

/// The mark of the game's triggers.
inline Veltrane::TutorialTriggerAttribute GameTriggerLabel(std::string description) {
  // Puts the triggers under one shared heading, with the description as the only difference
  // between them.
  return {{"Tutorial Active Trigger", std::move(description)}};
}

// These look once, when they start. Put them behind what has to come first in a sequence.

/// The tutorial's switch in the configuration is on.
class IsTutorialActiveTutorialComponent final : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<IsTutorialActiveTutorialComponent>& type);
  void Start() override;

 private:
  // Names the switch among the configuration's tutorial globals; it has no default, and Start
  // warns when it is empty.
  std::string _globalKey;
};

class IsGameModeActiveTrigger final : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<IsGameModeActiveTrigger>& type);
  void Start() override;
  // Stays at STACKS unless the "mode" field sets another.
  GameMode GameModeTrigger = GameMode::STACKS;
};

/// The player is at exactly this level of a mode.
class IsPlayingLevelTrigger : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<IsPlayingLevelTrigger>& type);
  // Final because derived classes differ only in where the level comes from, which they say in
  // PlayerLevel.
  void Start() final;

 private:
  virtual int PlayerLevel(const GameModeManager& modes) const = 0;
  // Left at 0, it matches only a player whose level is 0.
  int _level = 0;
};

// The level is not fixed to the first, whatever the name says: it is the one set in the inherited
// "level" field.
class IsPlayingFirstCrosswordCrossedLevelTrigger final : public IsPlayingLevelTrigger {
 public:
  static void Describe(Engine::TypeBuilder<IsPlayingFirstCrosswordCrossedLevelTrigger>& type) {
    // Naming the base brings in its "level" field, which this class does not list itself.
    type.Base<IsPlayingLevelTrigger>().Mark(GameTriggerLabel(""));
  }

 private:
  int PlayerLevel(const GameModeManager& modes) const override;
};

/// Of QUARRICK.
class IsPlayingFirstCrosswordUncrossedLevelTrigger final : public IsPlayingLevelTrigger {
 public:
  static void Describe(Engine::TypeBuilder<IsPlayingFirstCrosswordUncrossedLevelTrigger>& type) {
    type.Base<IsPlayingLevelTrigger>().Mark(GameTriggerLabel(""));
  }

 private:
  int PlayerLevel(const GameModeManager& modes) const override;
};

class IsPlayingFirstTriviaLevelTrigger final : public IsPlayingLevelTrigger {
 public:
  static void Describe(Engine::TypeBuilder<IsPlayingFirstTriviaLevelTrigger>& type) {
    type.Base<IsPlayingLevelTrigger>().Mark(GameTriggerLabel(""));
  }

 private:
  int PlayerLevel(const GameModeManager& modes) const override;
};

class IsPlayingFirstUncrossedLevelTrigger final : public IsPlayingLevelTrigger {
 public:
  static void Describe(Engine::TypeBuilder<IsPlayingFirstUncrossedLevelTrigger>& type) {
    type.Base<IsPlayingLevelTrigger>().Mark(GameTriggerLabel(""));
  }

 private:
  int PlayerLevel(const GameModeManager& modes) const override;
};

/// Looks when it starts, and again whenever the player's level in one mode changes.
class LevelWatchingTrigger : public Veltrane::BaseTutorialComponent {
 public:
  // Final, like Reset, so that a derived trigger cannot upset the pairing of subscription and
  // removal.
  void Start() final;
  void Reset() final;

 protected:
  /// That of STACKS.
  virtual PlayerLevelModel* WatchedModel(const GameModeManager& modes) const;
  // Asked in Start before a model is watched, and later from within the level event, so it must
  // not change a level itself.
  virtual bool IsMet(const GameModeManager& modes) const = 0;

 private:
  void Test();
  // Null before Start, after Reset, and when the condition was already met at Start; otherwise the
  // model that holds this trigger's handler.
  Engine::Ref<PlayerLevelModel> _watched;
};

// Keeps the default WatchedModel, so the level compared is that of STACKS, whichever mode is being
// played.
class IsPlayerReachLevelTrigger final : public LevelWatchingTrigger {
 public:
  static void Describe(Engine::TypeBuilder<IsPlayerReachLevelTrigger>& type);

 private:
  bool IsMet(const GameModeManager& modes) const override;
  // Left at 0, it lets a player at level 1 pass at once.
  int _level = 0;
};

/// The boost is unlocked in the played mode, and the player can pay for it: one cannot try a dead button. The derived ones watch the level of another mode.
class CanStartBoostTutorialTrigger : public LevelWatchingTrigger {
 public:
  static void Describe(Engine::TypeBuilder<CanStartBoostTutorialTrigger>& type);

 protected:
  static Veltrane::TutorialTriggerAttribute Label() { return GameTriggerLabel("Triggers when player unlock boost"); }

 private:
  // Private, yet the derived triggers use it through the virtual call: they change when the test
  // is repeated, not what it asks.
  bool IsMet(const GameModeManager& modes) const override;
  // The hint boost unless the "boostType" field sets another; derived triggers describe the field
  // through this base.
  CommodityType _boostType = CommodityType::BOOST_HINT;
};

// Repeats the boost test when the crossword level changes. With the inherited model, a level
// gained there would cause no new test.
class CanStartBoostCrossedTutorialTrigger final : public CanStartBoostTutorialTrigger {
 public:
  static void Describe(Engine::TypeBuilder<CanStartBoostCrossedTutorialTrigger>& type) {
    type.Base<CanStartBoostTutorialTrigger>().Mark(Label());
  }

 private:
  PlayerLevelModel* WatchedModel(const GameModeManager& modes) const override;
};

class CanStartBoostStackCrossedTutorialTrigger final : public CanStartBoostTutorialTrigger {
 public:
  static void Describe(Engine::TypeBuilder<CanStartBoostStackCrossedTutorialTrigger>& type) {
    type.Base<CanStartBoostTutorialTrigger>().Mark(Label());
  }

 private:
  // Only the source of the level event changes here; which boost is tested still comes from the
  // inherited field.
  PlayerLevelModel* WatchedModel(const GameModeManager& modes) const override;
};

class CanStartBoostUncrossedTutorialTrigger final : public CanStartBoostTutorialTrigger {
 public:
  static void Describe(Engine::TypeBuilder<CanStartBoostUncrossedTutorialTrigger>& type) {
    type.Base<CanStartBoostTutorialTrigger>().Mark(Label());
  }

 private:
  PlayerLevelModel* WatchedModel(const GameModeManager& modes) const override;
};

// Watches QUARRICK's level, which is kept in the crossword uncrossed model.
class CanStartBoostQuarrickTutorialTrigger final : public CanStartBoostTutorialTrigger {
 public:
  static void Describe(Engine::TypeBuilder<CanStartBoostQuarrickTutorialTrigger>& type) {
    type.Base<CanStartBoostTutorialTrigger>().Mark(Label());
  }

 private:
  PlayerLevelModel* WatchedModel(const GameModeManager& modes) const override;
};

}  // namespace Zelkin
