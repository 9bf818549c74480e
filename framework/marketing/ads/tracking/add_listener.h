#pragma once

#include <algorithm>
#include <vector>

#include "framework/util/log/log.h"

namespace Veltrane {

/// Appends a listener. A null or repeated one is refused, with an error under the tag.
template <class T>
void AddListenerOrLog(std::vector<T*>& listeners, T* listener, [[maybe_unused]] const char* logTag) {
  if (!listener) {
    LogE(logTag, "Attempting to add a nil listener");
  } else if (std::ranges::count(listeners, listener) > 0) {
    LogE(logTag, "Attempting to add duplicate listener");
  } else {
    listeners.push_back(listener);
  }
}

}  // namespace Veltrane
