#pragma once

#include <string>

#include "engine/object/object.h"

namespace Veltrane {

enum class CrashType { None, Crash, OutOfMemory };
/// What the game was doing; it is reported with a crash.
enum class CrashGameStateType { None, AdRunning };

/// Keeps a record of each run, and reports the runs that crashed.
class ICrashReporter {
 public:
  virtual ~ICrashReporter() = default;
  /// The id of this run; empty when nothing is recorded.
  virtual std::string ExecutionId() const = 0;
  virtual void GameStateStart(CrashGameStateType state) = 0;
  virtual void GameStateEnd(CrashGameStateType state) = 0;
  /// Does not wait for the answers.
  virtual void SendCrashes() = 0;
};

/// Knows whether the previous run crashed.
class ICrashTypeSource {
 public:
  virtual ~ICrashTypeSource() = default;
  virtual CrashType Crash() const = 0;
};

class EmptyCrashReporter final : public Engine::Object, public ICrashReporter {
 public:
  std::string ExecutionId() const override { return ""; }
  void GameStateStart(CrashGameStateType) override {}
  void GameStateEnd(CrashGameStateType) override {}
  void SendCrashes() override {}
};

}  // namespace Veltrane
