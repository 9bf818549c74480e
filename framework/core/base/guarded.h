#pragma once

#include "framework/core/base/log.h"

namespace Veltrane {

/// Runs someone else's code, such as a listener, whose failure must not stop the caller: it is logged. False then.
template <class Work>
bool RunGuarded(const Work& work) {
  try {
    work();
    return true;
  } catch (...) {
    LogX(std::current_exception());
    return false;
  }
}

}  // namespace Veltrane
