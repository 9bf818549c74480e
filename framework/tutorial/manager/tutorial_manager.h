#pragma once

#include "engine/object/type.h"
#include "framework/tutorial/tutorial_observers.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEvents;
class ICommandQueue;
class ITutorialManagerConfigSource;
class ITutorialManagerModel;
class ITutorialManagerModelSource;
class TutorialConfig;
class TutorialManagerConfig;

class ITutorialFactory {
 public:
  virtual ~ITutorialFactory() = default;
  virtual std::shared_ptr<ITutorial> Create(const TutorialConfig& config, bool completed) = 0;
};

/// Adds the syncing observers that a tutorial's configuration asks for.
class TutorialFactory final : public Engine::Object, public ITutorialFactory {
 public:
  static void Describe(Engine::TypeBuilder<TutorialFactory>& type);
  std::shared_ptr<ITutorial> Create(const TutorialConfig& config, bool completed) override;

 private:
  ICommandQueue* _commandQueue = nullptr;
};

/// Starts when the game has loaded, and resets when it restarts. It saves nothing itself: what it writes into the model
/// is stored with the next save.
class TutorialManager final : public Engine::Object,
                              public ITutorialManager,
                              public ITutorialObserver,
                              public IDeltaUpdateable<>,
                              public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<TutorialManager>& type);

  bool AutoStart = true;
  int GameWasLoadedPriority = 0;

  IAppEvents* AppEvents() const { return _appEvents; }
  void SetAppEvents(IAppEvents* appEvents);

  bool HasActive() const override { return static_cast<bool>(_activeTutorial); }
  bool Run(const std::string& tutorialName, const std::string& stepName = {}) override;
  void AddObserver(ITutorialObserver* observer) override { _observers.Add(observer); }
  void RemoveObserver(ITutorialObserver* observer) override { _observers.Remove(observer); }
  void Start() override;
  bool HasCompletedTutorial(const std::string& tutorialName) const override;
  bool ForceComplete(const std::string& tutorialName) override;
  /// Forgets its progress and lets it wait for its trigger again. False for an unknown name.
  bool ForceRestart(const std::string& tutorialName);
  void Reset();

  void Update(float elapsed) override;
  void Dispose() override;

  void OnStepStarted(ITutorial& tutorial, ITutorialStep& step) override;
  void OnStepCompleted(ITutorial& tutorial, ITutorialStep& step) override;
  void OnCheckpointReached(ITutorial& tutorial, const std::string& checkpoint) override;
  void OnTriggered(ITutorial& tutorial) override;
  void OnCompleted(ITutorial& tutorial) override;
  void OnReset(ITutorial& tutorial) override;

 private:
  void OnGameWasLoaded();
  void AddTutorial(const TutorialConfig& config);
  std::shared_ptr<ITutorial> Find(const std::string& name) const;
  /// The model, unless the configuration has that kind of saving switched off.
  ITutorialManagerModel* ModelIf(bool TutorialManagerConfig::*saves) const;

  IUpdateScheduler* _scheduler = nullptr;
  ITutorialManagerConfigSource* _configSource = nullptr;
  ITutorialManagerModelSource* _modelSource = nullptr;
  ITutorialFactory* _tutorialFactory = nullptr;
  IAppEvents* _appEvents = nullptr;

  std::vector<std::shared_ptr<ITutorial>> _tutorials;
  TutorialObservers _observers;
  Engine::Ref<ITutorial> _activeTutorial;
  bool _running = false;
  bool _hasLoaded = false;  // the game, since the last reset
};

}  // namespace Veltrane
