#pragma once

#include "framework/gamedata/config/base_config.h"
#include "framework/tutorial/no_condition_tutorial_component.h"
#include "framework/util/collections/identified_item_reference.h"

namespace Veltrane {

// Triggers, actions and observers keep their state in these records: one object serves one place in one tutorial.

struct TutorialStepConfig {
  static void Describe(Engine::TypeBuilder<TutorialStepConfig>& type);
  /// Its label in a list of steps.
  std::string StepsListName() const;

  std::string Name = "New step";
  bool IsCheckpoint = false;  // an interrupted tutorial resumes here
  bool Enabled = true;
  std::shared_ptr<ITutorialComponent> Action = std::make_shared<NoConditionTutorialComponent>();
};

/// In a file: { "observer": { "class": "..." } }, or just the inner object.
struct TutorialObserverConfig {
  static void Describe(Engine::TypeBuilder<TutorialObserverConfig>& type);
  std::shared_ptr<ITutorialObserver> Observer;
};

///   { "name": "FirstWord", "repeatable": false, "trigger": { "class": "..." },
///     "steps": [ { "name": "Swipe", "checkpoint": true, "action": { "class": "..." } } ] }
class TutorialConfig final : public BaseConfig, public IIdentifiedItem {
 public:
  static void Describe(Engine::TypeBuilder<TutorialConfig>& type);
  std::string GetId() const override { return TutorialName; }
  std::string ListNiceName() const override { return TutorialName; }

  std::string TutorialName = "New tutorial";
  bool Enabled = true;
  bool Repeatable = true;
  bool ForceSyncAtStart = true;     // sends the player's state when it triggers
  bool DisableStateSyncing = true;  // and not again until it has ended
  std::shared_ptr<ITutorialComponent> Trigger = std::make_shared<NoConditionTutorialComponent>();
  std::vector<TutorialStepConfig> Steps;
  std::vector<TutorialObserverConfig> Observers;
};

/// All tutorials of the game; of those that could trigger in one frame the first does.
class TutorialManagerConfig final : public BaseConfig {
 public:
  static void Describe(Engine::TypeBuilder<TutorialManagerConfig>& type);

  std::vector<std::shared_ptr<TutorialConfig>> Tutorials;
  bool SaveCompletedTutorials = true;
  bool SaveTutorialCheckpoints = true;
  std::vector<TutorialObserverConfig> Observers;  // of all tutorials
};

class ITutorialManagerConfigSource {
 public:
  virtual ~ITutorialManagerConfigSource() = default;
  virtual const Veltrane::TutorialManagerConfig* TutorialManagerConfig() const = 0;
};

/// A tutorial by its name.
class ITutorialConfigReference final : public IdentifiedItemReference<TutorialConfig> {
 public:
  using IdentifiedItemReference::IdentifiedItemReference;

 protected:
  TutorialConfig* GetItem(const std::string& id) const override;
};

}  // namespace Veltrane
