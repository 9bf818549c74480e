#pragma once

#include <stdexcept>
#include <vector>

#include "framework/util/update/routines/coroutine_runner.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// A routine yielded something that its runner cannot wait for.
class InvalidYieldStatementException : public std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// Steps routines in its own Update, without the engine. They may wait for the next update or for another routine only.
class UpdateCoroutineRunner final : public Engine::Object, public ICoroutineRunner, public IUpdateable {
 public:
  /// The first step runs in the next Update.
  Engine::Routine StartCoroutine(Engine::Routine routine) override;
  /// Its nested routines keep running; a routine that waits for it never resumes.
  void StopCoroutine(const Engine::Routine& routine) override;
  /// If a routine throws, the update ends; the remaining routines are stepped in the next one.
  void Update() override;

 private:
  struct CoroutineNode {
    Engine::Routine Enumerator;
    std::shared_ptr<CoroutineNode> WaitForCoroutine;
    bool Finished = false;
    bool Stopped = false;
  };
  void UpdateCoroutine(CoroutineNode& node);

  std::vector<std::shared_ptr<CoroutineNode>> _listCoroutines;  // stepped newest (last) first
};

/// Runs a routine to completion synchronously, ignoring its waits.
class ImmediateCoroutineRunner final : public Engine::Object, public ICoroutineRunner {
 public:
  Engine::Routine StartCoroutine(Engine::Routine routine) override {
    while (routine.MoveNext()) continue;
    return routine;
  }
  void StopCoroutine(const Engine::Routine&) override {}
};

}  // namespace Veltrane
