#pragma once

#include "framework/util/log/log.h"

namespace Veltrane {

/// Runs code whose failure must not stop the caller, such as a listener. Logs an exception and returns false.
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
