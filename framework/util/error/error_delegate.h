#pragma once

#include "engine/object/callback.h"
#include "framework/util/error/error.h"

namespace Veltrane {

/// The completion callback of an asynchronous operation; null or an empty error means success.
using ErrorDelegate = Engine::Callback<void(const Error*)>;

}  // namespace Veltrane
