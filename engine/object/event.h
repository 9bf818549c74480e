#pragma once

#include <algorithm>
#include <memory>
#include <utility>
#include <vector>

#include "engine/object/callback.h"
#include "engine/object/first_failure.h"

namespace Engine {

/// Handlers, called in order of subscription. Changes made during a raise take effect with the next one.
///
///   Event<int> LevelChanged;
///   LevelChanged += Method<&HomeScreen::OnLevelChanged>(this);
///   LevelChanged.Raise(7);
template <class... Args>
class Event {
 public:
  using Handler = Callback<void(Args...)>;

  Event() = default;
  Event(const Event&) {}  // a copy starts without handlers
  Event& operator=(const Event&) { return *this; }

  void operator+=(Handler handler) {
    if (!handler) return;
    auto& handlers = Edit();
    if (handlers.size() == handlers.capacity()) {  // before it grows, drop dead handlers
      std::erase_if(handlers, [](const Handler& old) { return !old.IsAlive(); });
    }
    handlers.push_back(std::move(handler));
  }

  /// Removes the first equal handler.
  void operator-=(const Handler& handler) {
    if (!_handlers) return;
    auto& handlers = Edit();
    if (auto found = std::find(handlers.begin(), handlers.end(), handler); found != handlers.end()) {
      handlers.erase(found);
    }
  }

  void Clear() { _handlers = nullptr; }
  /// A snapshot of the handlers.
  std::vector<Handler> Handlers() const { return _handlers ? *_handlers : std::vector<Handler>(); }
  bool IsEmpty() const {
    return !_handlers ||
           std::none_of(_handlers->begin(), _handlers->end(), [](auto& handler) { return handler.IsAlive(); });
  }

  /// Every handler runs; then the first failure reaches the raiser, and others are logged.
  void Raise(Args... args) const {
    auto running = _handlers;
    if (!running) return;
    FirstFailure failure;
    for (const Handler& handler : *running) {
      failure.Guard([&] { handler.Call(static_cast<Args>(args)...); });  // `running` keeps it
    }
    failure.Rethrow();
  }

 private:
  std::vector<Handler>& Edit() {  // copy on write, while a raise iterates
    if (!_handlers) {
      _handlers = std::make_shared<std::vector<Handler>>();
    } else if (_handlers.use_count() > 1) {
      _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
    }
    return *_handlers;
  }

  std::shared_ptr<std::vector<Handler>> _handlers;
};

// Compiled once, in object.cpp.
extern template class Event<>;

}  // namespace Engine
