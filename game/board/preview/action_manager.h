#pragma once

#include <memory>
#include <vector>

#include "engine/motion/tween.h"

namespace Zelkin {

/// Something that an ActionManager starts in its turn, and then asks until it is finished.
class PooledAction : public Engine::Object {
 public:
  /// It runs once it has all the starts that it needs: one, and one for each additional starter.
  void Start();
  bool IsStarted() const { return _isStarted; }
  virtual bool IsFinished() const = 0;
  /// For a second queue: the action then waits for its turn in both, and holds both back.
  std::shared_ptr<PooledAction> GetAdditionalStarter();

 protected:
  virtual void StartImplementation() = 0;

 private:
  class AdditionalStarter;
  void CountStart();

  int _startNeeded = 1;
  bool _isStarted = false;
};

/// Finished as soon as it has run.
class PooledActionCall final : public PooledAction {
 public:
  explicit PooledActionCall(Engine::Action action) : _action(std::move(action)) {}
  bool IsFinished() const override { return !_action; }

 private:
  void StartImplementation() override { std::exchange(_action, nullptr)(); }
  Engine::Action _action;
};

/// Makes a tween when its turn comes, and is finished when that no longer plays.
class PooledActionPlayAnim final : public PooledAction {
 public:
  explicit PooledActionPlayAnim(Engine::Callback<Engine::Tween()> play) : _play(std::move(play)) {}
  ~PooledActionPlayAnim() override { _sequence.Kill(); }
  bool IsFinished() const override { return !_play && !_sequence.IsPlaying(); }

 private:
  void StartImplementation() override { _sequence = std::exchange(_play, nullptr)(); }
  Engine::Callback<Engine::Tween()> _play;
  Engine::Tween _sequence;
};

/// A queue of actions, which its owner updates every frame.
class ActionManager {
 public:
  enum class UpdateBehaviour { Pooled = 0, Concurrent = 1 };  // one after another, or all together

  explicit ActionManager(UpdateBehaviour behaviour = UpdateBehaviour::Pooled) : _behaviour(behaviour) {}

  void Add(std::shared_ptr<PooledAction> action) { _actions.push_back(std::move(action)); }
  void Update();
  void Clear() { _actions.clear(); }

 private:
  std::vector<std::shared_ptr<PooledAction>> _actions;
  UpdateBehaviour _behaviour;
};

}  // namespace Zelkin
