#pragma once

#include "engine/object/asset.h"
#include "engine/scene/component.h"
#include "engine/scene/designer_event.h"
#include "framework/core/events/game_event.h"

namespace Veltrane {

class GameEventAssetListener;

/// Represents an event class in content files, and forwards its events to listeners in the scenes. Those read from one
/// file share their listeners: when loading begins again, scenes get new ones, and the dispatcher keeps the old.
class GameEventAsset final : public Engine::Asset, public IGameEventListener {
 public:
  static void Describe(Engine::TypeBuilder<GameEventAsset>& type);

  std::string EventName;  // the event's class name

  void OnEvent(GameEventData data) override;
  void Register(GameEventAssetListener* listener);
  void Unregister(GameEventAssetListener* listener);
  void OnLoaded() override;
  /// Both stand for the same file, or are the same.
  bool IsSame(const GameEventAsset& other) const { return _eventListeners == other._eventListeners; }

 private:
  using Listeners = std::vector<Engine::Ref<GameEventAssetListener>>;
  struct ListenersByFile;
  std::shared_ptr<Listeners> _eventListeners = std::make_shared<Listeners>();
};

class IGameEventsGroup {
 public:
  virtual ~IGameEventsGroup() = default;
  virtual const std::vector<std::shared_ptr<GameEventAsset>>& Events() const = 0;
};

/// An event asset works only if it is in a group listed by the GameEventInstaller.
class GameEventsGroup final : public Engine::Asset, public IGameEventsGroup {
 public:
  static void Describe(Engine::TypeBuilder<GameEventsGroup>& type);

  std::vector<std::shared_ptr<GameEventAsset>> EventAssets;
  const std::vector<std::shared_ptr<GameEventAsset>>& Events() const override { return EventAssets; }
};

using EventWithParameters = Engine::DesignerEvent<GameEventData>;

/// Binds game events to operations in a template, while it is enabled:
///
///   "GameEventAssetListener": { "signals": [{ "eventsAsset": "events/open_shop", "target": "@/Shop.Open" }] }
class GameEventAssetListener final : public Engine::Component {
 public:
  struct Signal {
    static void Describe(Engine::TypeBuilder<Signal>& type);
    std::shared_ptr<GameEventAsset> EventsAsset;
    EventWithParameters Target;
  };

  static void Describe(Engine::TypeBuilder<GameEventAssetListener>& type);
  void OnEventRaised(const GameEventAsset& asset, GameEventData data);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  const Signal* FindSignal(const GameEventAsset& asset) const;

  std::vector<Signal> _signals;
};

}  // namespace Veltrane
