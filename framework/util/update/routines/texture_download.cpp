/*
 * Downloads a picture over the web and hands the callback either the decoded texture or an error,
 * with failed requests and undecodable bytes reported the same way.
 */
#include "framework/util/update/routines/texture_download.h"

#include "engine/files/web_request.h"

namespace Veltrane {

Engine::Routine DownloadTexture(ICoroutineRunner& runner, std::string url, TextureCallback cbk) {
  return runner.StartCoroutine(DownloadTextureCoroutine(std::move(url), std::move(cbk)));
}

Engine::Routine DownloadTextureCoroutine(std::string url, TextureCallback cbk) {
  const auto request = std::make_shared<Engine::WebRequest>(url);
  request->Send();
  co_yield request;
  if (!request->Error().empty()) {
    // The error lives on this routine's frame, so the callback must copy whatever it needs after
    // returning.
    const Error error(request->Error());
    cbk(nullptr, &error);
  } else if (const auto texture = Engine::Picture::DecodePhoto(request->Bytes())) {
    cbk(texture, nullptr);
  } else {
    const Error error("Could not load texture.");
    cbk(nullptr, &error);
  }
}

}  // namespace Veltrane
