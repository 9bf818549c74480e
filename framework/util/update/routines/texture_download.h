#pragma once

#include <memory>
#include <string>

#include "engine/draw/picture.h"
#include "framework/util/error/error.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

/// Receives either a texture or an error; the other is null.
using TextureCallback = Engine::Callback<void(std::shared_ptr<Engine::Picture> texture, const Error* error)>;

/// Downloads a texture and calls the callback once, on success or failure.
Engine::Routine DownloadTexture(ICoroutineRunner& runner, std::string url, TextureCallback cbk);
/// The underlying routine, not started yet.
Engine::Routine DownloadTextureCoroutine(std::string url, TextureCallback cbk);

}  // namespace Veltrane
