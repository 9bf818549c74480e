#pragma once

#include <functional>
#include <memory>

#include "engine/frame/routine.h"

namespace Engine {

/// A load that happens in the next frame. A routine that yields it resumes when it is done.
///
///   auto request = Resources::Get().LoadAsync<TextAsset>("words/es");
///   co_yield request;
///   if (auto words = request->Get<TextAsset>()) ...
class AssetRequest : public AsyncOperation {
 public:
  static std::shared_ptr<AssetRequest> Begin(std::function<std::shared_ptr<Object>()> read);

  bool IsDone() const override { return _isDone; }
  /// Null until it is done, or if the asset is missing or of another type.
  template <class T = Object>
  std::shared_ptr<T> Get() const {
    return std::dynamic_pointer_cast<T>(_object);
  }

 private:
  bool _isDone = false;
  std::shared_ptr<Object> _object;
};

}  // namespace Engine
