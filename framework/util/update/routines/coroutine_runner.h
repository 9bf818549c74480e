#pragma once

#include "engine/frame/routine.h"

namespace Veltrane {

/// Runs resumable per-frame routines for services, which have no scene object of their own.
class ICoroutineRunner {
 public:
  virtual ~ICoroutineRunner() = default;
  /// Returns the routine, for passing to StopCoroutine. An empty routine is ignored.
  virtual Engine::Routine StartCoroutine(Engine::Routine routine) = 0;
  virtual void StopCoroutine(const Engine::Routine& routine) = 0;
};

}  // namespace Veltrane
