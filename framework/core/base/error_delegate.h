#pragma once

#include "engine/object/callback.h"
#include "framework/core/base/error.h"

namespace Veltrane {

/// Hears how an asynchronous operation ended; null or an empty error means success.
using ErrorDelegate = Engine::Callback<void(const Error*)>;

}  // namespace Veltrane
