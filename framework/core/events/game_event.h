#pragma once

#include <memory>
#include <typeindex>
#include <vector>

#include "engine/object/callback.h"
#include "engine/object/type.h"

namespace Veltrane {

/// A message between features that do not know each other. Any class can be an event; one that designers configure in a
/// template must also derive from Engine::Object and be described.
///
///   _events->Raise(OpenShopEvent("coins"));
///   _listener = Register<OpenShopEvent>(*_events, Method<&Shop::OnOpen>(this));
class IGameEvent {
 public:
  virtual ~IGameEvent() = default;
};

/// Marks an event class that designers may make a GameEventAsset for.
struct PublishGameEventAssetAttribute {};

/// A non-owning pointer to an event, valid only during Raise.
class GameEventData {
 public:
  GameEventData() = default;
  explicit GameEventData(const IGameEvent& event) : _event(&event) {}

  std::type_index Type() const { return _event ? typeid(*_event) : typeid(void); }
  const IGameEvent* Event() const { return _event; }
  void SetEvent(const IGameEvent& event) { _event = &event; }

  /// Logs an error and returns null if the event is not a T.
  template <class T>
  const T* GetEvent() const {
    const T* event = dynamic_cast<const T*>(_event);
    if (!event) LogMismatch(typeid(T));
    return event;
  }
  template <class T>
  void Handle(const Engine::Callback<void(const T&)>& handler) const {
    if (const T* event = GetEvent<T>()) handler(*event);
  }

 private:
  void LogMismatch(const std::type_info& wanted) const;

  const IGameEvent* _event = nullptr;
};

/// Implementations must derive from Engine::Object.
class IGameEventListener {
 public:
  virtual ~IGameEventListener() = default;
  virtual void OnEvent(GameEventData data) = 0;
};

/// The event bus. Listeners are held weakly: a destroyed one needs no removal.
class IGameEventDispatcher {
 public:
  virtual ~IGameEventDispatcher() = default;
  /// Calls the listeners of the event's exact class, in registration order. An exception does not stop the rest.
  /// Registration changes made meanwhile apply from the next raise.
  virtual void Raise(const IGameEvent& event) = 0;
  /// A listener that is registered twice is called twice.
  virtual void Register(std::type_index type, IGameEventListener* listener) = 0;
  virtual void Unregister(std::type_index type, IGameEventListener* listener) = 0;
  /// Unregisters it from all event types.
  virtual void Unregister(IGameEventListener* listener) = 0;
};

/// Turns a callback into a listener.
template <class T>
class GameEventListener final : public Engine::Object, public IGameEventListener {
 public:
  explicit GameEventListener(Engine::Callback<void(const T&)> handler) : _handler(std::move(handler)) {}
  std::type_index EventType() const { return typeid(T); }
  void OnEvent(GameEventData data) override { data.Handle<T>(_handler); }

 private:
  Engine::Callback<void(const T&)> _handler;
};

/// The handler stays registered while the result is alive.
template <class T>
[[nodiscard]] std::shared_ptr<GameEventListener<T>> Register(IGameEventDispatcher& dispatcher,
                                                             Engine::Callback<void(const T&)> handler) {
  auto listener = std::make_shared<GameEventListener<T>>(std::move(handler));
  dispatcher.Register(typeid(T), listener.get());
  return listener;
}
template <class T>
void Register(IGameEventDispatcher& dispatcher, IGameEventListener* listener) {
  dispatcher.Register(typeid(T), listener);
}
template <class T>
void Unregister(IGameEventDispatcher& dispatcher, IGameEventListener* listener) {
  dispatcher.Unregister(typeid(T), listener);
}

/// Holds one owner's handlers, to remove them together. Destroying the list removes them too.
class GameEventListenerList {
 public:
  explicit GameEventListenerList(IGameEventDispatcher* dispatcher = nullptr) : _dispatcher(dispatcher) {}

  template <class T>
  void Register(Engine::Callback<void(const T&)> handler) {
    _listeners.push_back(Veltrane::Register<T>(*_dispatcher, std::move(handler)));
  }
  void Unregister();

 private:
  Engine::Ref<IGameEventDispatcher> _dispatcher;
  std::vector<std::shared_ptr<IGameEventListener>> _listeners;
  std::vector<std::shared_ptr<IGameEventListener>> _former;  // an event that is being raised still reaches them
};

class GameEvent {
 public:
  /// The name by which a GameEventAsset refers to the class.
  template <class T>
  static std::string GetEventName() {
    return Engine::NameOf<T>();
  }
  template <class T>
  static int GetEventId() {
    return static_cast<int>(std::hash<std::string>()(GetEventName<T>()));
  }
};

}  // namespace Veltrane
