#pragma once

#include "engine/frame/routine.h"

namespace Veltrane {

/// Runs resumable per-frame routines for services, which have no scene object of their own.
class ICoroutineRunner {
 public:
  virtual ~ICoroutineRunner() = default;
  /// Gives back the same routine, which StopCoroutine takes. An empty one starts nothing.
  virtual Engine::Routine StartCoroutine(Engine::Routine routine) = 0;
  virtual void StopCoroutine(const Engine::Routine& routine) = 0;
};

}  // namespace Veltrane
