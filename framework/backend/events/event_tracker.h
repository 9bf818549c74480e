#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/event.h"
#include "framework/data/attr/attr.h"
#include "framework/util/error/error_delegate.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// A tracking event that is complete and can be sent.
class IEvent {
 public:
  virtual ~IEvent() = default;
  virtual const ErrorDelegate& ResponseDelegate() const = 0;
  virtual std::string Name() const = 0;
  /// Its place in the sequence of the session's events; -1 for none.
  virtual int Number() const = 0;
  virtual void SetNumber(int number) = 0;
};

/// A step that a player reached on a way such as the tutorial.
struct FunnelOperation {
  std::string Step;
  std::string Type;
  bool AutoCompleted = false;
  bool System = false;  // tracked as a system event
  AttrDic AdditionalData;
};

/// A gain or a spending of a resource.
struct ResourceOperation {
  std::string ResourceName;
  int Amount = 0;  // negative when spent
  std::string Category;
  std::string Subcategory;
  std::string ItemId;
  std::string ItemId2;
  int LostAmount = 0;  // what a cap cut off
  AttrDic AdditionalData;

  std::int64_t PotentialAmount() const { return std::int64_t{Amount} + LostAmount; }
};

/// How every feature reports to the backend's analytics:
///
///   _eventTracker->TrackEvent("game.level_start", {{"level", 12}, {"mode", "crossed"}});
///
/// The tracker adds the common attributes to the very dictionary that it is given.
class IEventTracker : public virtual IDisposable {
 public:
  using EventList = std::vector<std::shared_ptr<IEvent>>;

  /// Raised with the attributes of every event, before they are completed.
  virtual Engine::Event<AttrDic&>& DataSetup() = 0;
  /// A send failed in a way that concerns the whole session.
  virtual Engine::Event<const Error&>& GeneralError() = 0;

  /// Begins and ends the sends at intervals. Tracking and Send work either way.
  virtual void Start() = 0;
  virtual void Stop() = 0;
  /// Numbers the events from 1 again and cancels the session's call under way. Pending events stay.
  virtual void Reset() = 0;
  /// Before the player changes to another account: tells the backend of the restart that follows, and drops the events
  /// that still wait, since they would go out under the other account's id.
  virtual void LeaveAccount() = 0;
  /// False when a send is running; another one follows it then.
  virtual bool Send() = 0;

  /// An event that is not tracked yet; null when tracking is off.
  virtual std::shared_ptr<IEvent> CreateEvent(const std::string& eventName, AttrDic data = {},
                                              ErrorDelegate del = {}) = 0;
  /// Goes with the tracker's next send.
  virtual void TrackSystemEvent(const std::string& eventName, AttrDic data = {}, ErrorDelegate del = {}) = 0;
  /// Starts a send at once. Forced events do not wait for one under way: they get two calls of their own, one without the
  /// session, and are not sent again.
  virtual void TrackUrgentSystemEvent(const std::string& eventName, AttrDic data = {}, ErrorDelegate del = {},
                                      bool force = false) = 0;
  virtual void TrackUrgentSystemEvent(std::shared_ptr<IEvent> e, bool force = false) = 0;
  virtual void TrackUrgentSystemEvent(const EventList& events, bool force = false) = 0;
  /// An event of the game: it travels with the player's state, in the command queue.
  virtual void TrackEvent(const std::string& eventName, AttrDic data = {}, ErrorDelegate del = {}) = 0;

  virtual void TrackFunnel(const FunnelOperation& op) = 0;
  virtual void TrackLevelUp(int lvl, AttrDic data = {}) = 0;
  virtual void TrackResource(const ResourceOperation& op) = 0;

  /// Once both are set, every event carries them.
  virtual void SetTheme(const std::string& theme) = 0;
  virtual void SetGameplay(const std::string& gameplay) = 0;
};

}  // namespace Veltrane
