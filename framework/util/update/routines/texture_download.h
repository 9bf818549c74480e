#pragma once

#include <memory>
#include <string>

#include "engine/draw/picture.h"
#include "framework/core/base/error.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

/// Gets the picture and no error, or no picture and an error.
using TextureCallback = Engine::Callback<void(std::shared_ptr<Engine::Picture> texture, const Error* error)>;

/// Fetches a picture from the web and tells the callback once, whatever comes of it.
Engine::Routine DownloadTexture(ICoroutineRunner& runner, std::string url, TextureCallback cbk);
/// The routine behind it, not started yet.
Engine::Routine DownloadTextureCoroutine(std::string url, TextureCallback cbk);

}  // namespace Veltrane
