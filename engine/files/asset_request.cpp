/*
 * Queues a load for the main thread and returns at once the request that will hold its result.
 */
#include "engine/files/asset_request.h"

#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Engine {

std::shared_ptr<AssetRequest> AssetRequest::Begin(std::function<std::shared_ptr<Object>()> read) {
  auto request = std::make_shared<AssetRequest>();
  Loop::RunOnMainThread([request, read = std::move(read)] {
    try {
      request->_object = read();
    } catch (...) {
      Console::Exception(std::current_exception());
    }
    // Set on failure too, else waiting routines would never resume.
    request->_isDone = true;
  });
  return request;
}

}  // namespace Engine
