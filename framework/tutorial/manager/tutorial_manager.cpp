/*
 * Runs the configured tutorials and relays their events. Start reads the configuration, has the
 * factory build each tutorial, and starts or resumes those that are enabled and not yet completed;
 * Update then drives them. The manager observes each tutorial, so events come back through its own
 * handlers, which record progress in the model, track the active tutorial and pass the event on to
 * the manager's observers. Run, ForceComplete and ForceRestart call Start first, so they need not
 * wait for the loaded event.
 */
#include "framework/tutorial/manager/tutorial_manager.h"

#include "framework/backend/sync/command_queue.h"
#include "framework/core/appevents/app_events.h"
#include "framework/tutorial/observers/syncing_tutorial_observers.h"
#include "framework/tutorial/tutorial.h"
#include "framework/tutorial/tutorial_manager_model.h"

namespace Veltrane {

using Engine::Method;

void TutorialFactory::Describe(Engine::TypeBuilder<TutorialFactory>& type) {
  // Optional, because the syncing observers do nothing when the queue is null.
  type.Optional(&TutorialFactory::_commandQueue);
}

std::shared_ptr<ITutorial> TutorialFactory::Create(const TutorialConfig& config, bool completed) {
  auto tutorial = std::make_shared<Tutorial>(config, completed);
  // Both flags may be set: whichever observer hears OnTriggered first, Send is called with auto
  // sync on, and auto sync is off afterwards.
  if (config.ForceSyncAtStart) {
    tutorial->AdoptObserver(std::make_shared<SyncWhenTriggeredTutorialObserver>(_commandQueue));
  }
  if (config.DisableStateSyncing) tutorial->AdoptObserver(std::make_shared<NonSyncingTutorialObserver>(_commandQueue));
  return tutorial;
}

void TutorialManager::Describe(Engine::TypeBuilder<TutorialManager>& type) {
  type.Optional(&TutorialManager::_scheduler)
      .Required(&TutorialManager::_configSource)
      .Required(&TutorialManager::_modelSource)
      .Required(&TutorialManager::_tutorialFactory)
      .Required(&TutorialManager::AppEvents, &TutorialManager::SetAppEvents);
}

void TutorialManager::SetAppEvents(IAppEvents* appEvents) {
  // Leaves the former source first, so that a second call does not keep handlers on both. Passing
  // null only unsubscribes.
  if (_appEvents) {
    _appEvents->GameWasLoaded().Remove(Method<&TutorialManager::OnGameWasLoaded>(this));
    _appEvents->GameWillRestart().Remove(Method<&TutorialManager::Reset>(this));
  }
  _appEvents = appEvents;
  if (!_appEvents) return;
  // The priority is read at this moment; changing GameWasLoadedPriority later does not move the
  // handler.
  _appEvents->GameWasLoaded().Add(GameWasLoadedPriority, Method<&TutorialManager::OnGameWasLoaded>(this));
  _appEvents->GameWillRestart().Add(0, Method<&TutorialManager::Reset>(this));
}

void TutorialManager::OnGameWasLoaded() {
  if (!AutoStart) return;
  // If Run has started the tutorials before the first load, _hasLoaded is still false and they
  // keep running, as Start then returns at once. On a second load, Reset clears _running so that
  // Start builds them anew.
  if (_hasLoaded) Reset();  // anew without a restart: what was running belongs to screens that are gone
  Start();
  // Set last, because the Reset inside Start clears it.
  _hasLoaded = true;
}

void TutorialManager::Start() {
  if (_running) return;
  const TutorialManagerConfig* config = _configSource ? _configSource->TutorialManagerConfig() : nullptr;
  if (!config) throw std::logic_error("Could not load tutorial config");
  // A Start that threw halfway leaves the tutorials it had added in the list; this removes them
  // before the next attempt.
  Reset();
  _running = true;  // already now: a tutorial that resumes may call the manager
  try {
    for (const TutorialObserverConfig& entry : config->Observers) AddObserver(entry.Observer.get());
    for (const auto& tutorial : config->Tutorials) {
      if (!tutorial) throw std::logic_error("tutorial was not created from tutorial config");
      AddTutorial(*tutorial);
    }
  } catch (...) {
    _running = false;
    throw;
  }
  if (_scheduler) _scheduler->Add(this, UpdateableTimeMode::GameTimeUnscaled);
}

void TutorialManager::AddTutorial(const TutorialConfig& config) {
  if (!_tutorialFactory) throw std::logic_error("tutorial manager does not have a tutorial factory");
  const bool completed = HasCompletedTutorial(config.TutorialName);
  const std::shared_ptr<ITutorial> tutorial = _tutorialFactory->Create(config, completed);
  if (!tutorial) throw std::logic_error("tutorial was not created from tutorial config");
  if (tutorial->Name().empty()) throw std::logic_error("tutorial without name");
  // Names are the key for Find and for the saved progress, so they must be unique.
  if (Find(tutorial->Name())) throw std::logic_error("multiple tutorials with name '" + tutorial->Name() + "'");

  // Loading, observing and listing come before the start: without a trigger the first step can
  // begin inside Start, and its events and lookups by name must already work.
  if (auto* aware = dynamic_cast<ITutorialManagerAware*>(tutorial.get())) aware->Load(this);
  tutorial->AddObserver(this);
  _tutorials.push_back(tutorial);
  // Completed and disabled tutorials stay listed, so Find still returns them; a completed one that
  // is repeatable restarts from its own Update.
  if (completed || !config.Enabled) return;
  const ITutorialManagerModel* model = ModelIf(&TutorialManagerConfig::SaveTutorialCheckpoints);
  // No checkpoint and an empty one mean the same: begin with the trigger instead of resuming at a
  // step.
  const std::string checkpoint = model ? model->GetTutorialCheckpoint(tutorial->Name()).value_or("") : "";
  if (checkpoint.empty()) {
    tutorial->Start();
  } else {
    tutorial->Run(checkpoint);
  }
}

void TutorialManager::Reset() {
  if (_scheduler) _scheduler->Remove(this);
  // The list is emptied first, so a callback during the resets finds no tutorial by name, while
  // the local copy keeps them alive. The manager stops observing each one before resetting it, so
  // its own observers hear no OnReset from here.
  const auto tutorials = std::exchange(_tutorials, {});
  for (const auto& tutorial : tutorials) {
    tutorial->RemoveObserver(this);
    tutorial->Reset();
  }
  for (const auto& tutorial : tutorials) TutorialComponents::Dispose(tutorial.get());
  _activeTutorial = nullptr;
  _running = _hasLoaded = false;
}

void TutorialManager::Dispose() {
  Reset();
  // Reset keeps the observers registered; only disposal drops them all.
  _observers.Clear();
}

void TutorialManager::Update(float elapsed) {
  // Goes by index and reads the size anew each time, since a changed list would invalidate
  // iterators.
  for (std::size_t index = 0; index < _tutorials.size(); ++index) {
    const std::shared_ptr<ITutorial> tutorial = _tutorials[index];  // an update may reset the list
    tutorial->Update(elapsed);
  }
}

std::shared_ptr<ITutorial> TutorialManager::Find(const std::string& name) const {
  const auto found = std::ranges::find_if(_tutorials, [&](auto& tutorial) { return tutorial->Name() == name; });
  return found == _tutorials.end() ? nullptr : *found;
}

ITutorialManagerModel* TutorialManager::ModelIf(bool TutorialManagerConfig::*saves) const {
  const TutorialManagerConfig* config = _configSource ? _configSource->TutorialManagerConfig() : nullptr;
  // A missing configuration counts as saving switched on. Without a model source the result is
  // null, so callers have to check it.
  return _modelSource && (!config || config->*saves) ? _modelSource->TutorialManagerModel() : nullptr;
}

bool TutorialManager::HasCompletedTutorial(const std::string& tutorialName) const {
  const ITutorialManagerModel* model = ModelIf(&TutorialManagerConfig::SaveCompletedTutorials);
  return model && model->HasCompletedTutorial(tutorialName);
}

bool TutorialManager::Run(const std::string& tutorialName, const std::string& stepName) {
  Start();
  // While one tutorial is active, another is refused; the active one itself may be sent to a
  // different step.
  if (_activeTutorial && _activeTutorial->Name() != tutorialName) return false;
  const auto tutorial = Find(tutorialName);
  return tutorial && tutorial->Run(stepName);
}

bool TutorialManager::ForceComplete(const std::string& tutorialName) {
  Start();
  const auto tutorial = Find(tutorialName);
  if (!tutorial) return false;
  tutorial->Reset();
  // Calls the handler directly: the completion is recorded and relayed to the manager's observers,
  // but the tutorial's own observers hear only OnReset, and it ends up stopped, not completed.
  OnCompleted(*tutorial);
  return true;
}

bool TutorialManager::ForceRestart(const std::string& tutorialName) {
  Start();
  const auto tutorial = Find(tutorialName);
  if (!tutorial) return false;
  // Bypasses ModelIf, so that old progress is forgotten even with saving switched off.
  if (ITutorialManagerModel* model = _modelSource ? _modelSource->TutorialManagerModel() : nullptr) {
    model->RemoveCompletedTutorial(tutorialName);
    model->SetTutorialCheckpoint(tutorialName, std::nullopt);
  }
  // Needed here because the manager's OnReset leaves _activeTutorial alone.
  if (_activeTutorial == tutorial.get()) _activeTutorial = nullptr;
  tutorial->Reset();
  tutorial->Start();
  return true;
}

void TutorialManager::OnStepStarted(ITutorial& tutorial, ITutorialStep& step) {
  _observers.Notify(&ITutorialObserver::OnStepStarted, tutorial, step);
}

void TutorialManager::OnStepCompleted(ITutorial& tutorial, ITutorialStep& step) {
  _observers.Notify(&ITutorialObserver::OnStepCompleted, tutorial, step);
}

void TutorialManager::OnCheckpointReached(ITutorial& tutorial, const std::string& checkpoint) {
  if (auto* model = ModelIf(&TutorialManagerConfig::SaveTutorialCheckpoints)) {
    model->SetTutorialCheckpoint(tutorial.Name(), checkpoint);
  }
  _observers.Notify(&ITutorialObserver::OnCheckpointReached, tutorial, checkpoint);
}

void TutorialManager::OnTriggered(ITutorial& tutorial) {
  // Set before notifying, so that an observer asking HasActive already gets true.
  _activeTutorial = &tutorial;
  _observers.Notify(&ITutorialObserver::OnTriggered, tutorial);
}

void TutorialManager::OnCompleted(ITutorial& tutorial) {
  if (auto* model = ModelIf(&TutorialManagerConfig::SaveCompletedTutorials))
    model->AddCompletedTutorial(tutorial.Name());
  _observers.Notify(&ITutorialObserver::OnCompleted, tutorial);
  // Cleared after notifying: until then an observer's Run of another tutorial is refused. The
  // comparison matters because ForceComplete can complete a tutorial that is not the active one.
  if (_activeTutorial == &tutorial) _activeTutorial = nullptr;
}

void TutorialManager::OnReset(ITutorial& tutorial) {
  _observers.Notify(&ITutorialObserver::OnReset, tutorial);
}

}  // namespace Veltrane
