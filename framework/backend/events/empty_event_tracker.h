/*
 * Takes the calls of the tracker interface and drops them, so that code which reports events can
 * run without a backend. The two event getters return real members, so listeners can subscribe and
 * unsubscribe as usual, though nothing in this class raises them. Error delegates that are passed
 * in are never called.
 */
#pragma once

#include "engine/object/object.h"
#include "framework/backend/events/event_tracker.h"

namespace Veltrane {

/// Tracks nothing. Tests derive from it to hear the events that they care about.
class EmptyEventTracker : public Engine::Object, public IEventTracker {
 public:
  Engine::Event<AttrDic&>& DataSetup() override { return _dataSetup; }
  Engine::Event<const Error&>& GeneralError() override { return _generalError; }
  void Start() override {}
  void Stop() override {}
  void Reset() override {}
  void LeaveAccount() override {}
  // True tells the caller that no other send was under way.
  bool Send() override { return true; }
  // Callers have to expect null here; VeltraneEventTracker, for one, removes null entries from a
  // list of urgent events.
  std::shared_ptr<IEvent> CreateEvent(const std::string&, AttrDic, ErrorDelegate) override { return nullptr; }
  void TrackSystemEvent(const std::string&, AttrDic, ErrorDelegate) override {}
  void TrackUrgentSystemEvent(const std::string&, AttrDic, ErrorDelegate, bool) override {}
  void TrackUrgentSystemEvent(std::shared_ptr<IEvent>, bool) override {}
  void TrackUrgentSystemEvent(const EventList&, bool) override {}
  void TrackEvent(const std::string&, AttrDic, ErrorDelegate) override {}
  void TrackFunnel(const FunnelOperation&) override {}
  void TrackLevelUp(int, AttrDic) override {}
  void TrackResource(const ResourceOperation&) override {}
  void SetTheme(const std::string&) override {}
  void SetGameplay(const std::string&) override {}
  void Dispose() override {}

 private:
  Engine::Event<AttrDic&> _dataSetup;
  Engine::Event<const Error&> _generalError;
};

}  // namespace Veltrane
