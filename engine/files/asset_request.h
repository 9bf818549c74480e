#pragma once

#include <functional>
#include <memory>

#include "engine/frame/routine.h"

namespace Engine {

/// Something that is read in the next frame. A routine that yields one goes on when it is there.
///
///   auto request = Resources::Get().LoadAsync<TextAsset>("words/es");
///   co_yield request;
///   if (auto words = request->Get<TextAsset>()) ...
class AssetRequest : public AsyncOperation {
 public:
  static std::shared_ptr<AssetRequest> Begin(std::function<std::shared_ptr<Object>()> read);

  bool IsDone() const override { return _isDone; }
  /// None when there is no such thing, when it is of another type, and before it is done.
  template <class T = Object>
  std::shared_ptr<T> Get() const {
    return std::dynamic_pointer_cast<T>(_object);
  }

 private:
  bool _isDone = false;
  std::shared_ptr<Object> _object;
};

}  // namespace Engine
