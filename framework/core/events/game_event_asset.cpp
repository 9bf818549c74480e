/*
 * Carries an event from the dispatcher to components in the scenes. An asset passes it to each
 * registered GameEventAssetListener, which finds its signal for that asset and raises the target.
 * Assets of one file share a listener list, so the copy that gets the event need not be the one a
 * component registered with.
 */
#include "framework/core/events/game_event_asset.h"

#include <unordered_map>

#include "engine/frame/loop.h"
#include "engine/object/first_failure.h"

namespace Veltrane {

void GameEventAsset::Describe(Engine::TypeBuilder<GameEventAsset>& type) {
  type.Base<Engine::Asset>().Field("eventName", &GameEventAsset::EventName);
}

struct GameEventAsset::ListenersByFile : Engine::Object {
  std::unordered_map<std::string, std::shared_ptr<Listeners>> Lists;
};

void GameEventAsset::OnLoaded() {
  // The first asset of a file contributes its list; later ones swap theirs for it. Register must
  // come after this, or the listener stays in the discarded list.
  _eventListeners =
      Engine::Loop::Current().Part<ListenersByFile>().Lists.try_emplace(File, _eventListeners).first->second;
}

void GameEventAsset::OnEvent(GameEventData data) {
  Engine::FirstFailure failure;
  // Loops over a copy, since a target may enable or disable listeners and so change the shared
  // list.
  for (const auto& listener : Listeners(*_eventListeners)) {
    failure.Guard([&] {
      if (listener) listener->OnEventRaised(*this, data);
    });
  }
  // Waits until the loop is done, so one failing listener does not keep the event from the others.
  failure.Rethrow();
}

void GameEventAsset::Register(GameEventAssetListener* listener) {
  if (std::ranges::find(*_eventListeners, listener) == _eventListeners->end()) _eventListeners->emplace_back(listener);
}

void GameEventAsset::Unregister(GameEventAssetListener* listener) {
  std::erase(*_eventListeners, listener);
}

void GameEventsGroup::Describe(Engine::TypeBuilder<GameEventsGroup>& type) {
  type.Base<Engine::Asset>().Field("eventAssets", &GameEventsGroup::EventAssets);
}

void GameEventAssetListener::Signal::Describe(Engine::TypeBuilder<Signal>& type) {
  type.Field("eventsAsset", &Signal::EventsAsset).Field("target", &Signal::Target);
}

void GameEventAssetListener::Describe(Engine::TypeBuilder<GameEventAssetListener>& type) {
  type.Base<Engine::Component>().Field("signals", &GameEventAssetListener::_signals);
}

void GameEventAssetListener::OnEnable() {
  for (const Signal& signal : _signals) {
    // FindSignal returns the first match, so for files A, B, A the third signal finds the first
    // and is rejected.
    if (!signal.EventsAsset || FindSignal(*signal.EventsAsset) != &signal) {
      throw std::invalid_argument("Every signal needs an event asset of its own");
    }
  }
  // A separate pass, so a bad signal throws before anything is registered.
  for (const Signal& signal : _signals) signal.EventsAsset->Register(this);
}

void GameEventAssetListener::OnDisable() {
  for (const Signal& signal : _signals) {
    if (signal.EventsAsset) signal.EventsAsset->Unregister(this);
  }
}

void GameEventAssetListener::OnEventRaised(const GameEventAsset& asset, GameEventData data) {
  if (const Signal* signal = FindSignal(asset)) signal->Target.Raise(data);
}

const GameEventAssetListener::Signal* GameEventAssetListener::FindSignal(const GameEventAsset& asset) const {
  // Compares shared lists, not addresses, because the raising asset may be another copy from the
  // same file.
  const auto found = std::ranges::find_if(
      _signals, [&](const Signal& signal) { return signal.EventsAsset && signal.EventsAsset->IsSame(asset); });
  return found == _signals.end() ? nullptr : &*found;
}

}  // namespace Veltrane
