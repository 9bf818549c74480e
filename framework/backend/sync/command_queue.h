#pragma once

#include <memory>
#include <optional>

#include "engine/object/event.h"
#include "framework/util/error/error.h"
#include "framework/util/types/disposable.h"

namespace google::protobuf {
class Any;
}

namespace Veltrane {

class Command;
class PackedCommand;

/// Commands to the backend, by which it learns what the player did. They are sent in packets, at intervals and on
/// demand.
///
///   _commandQueue->Add(std::make_shared<CustomCommand>("claim", data), Method<&Prize::OnClaimed>(this));
///   _commandQueue->Send();
class ICommandQueue : public virtual IDisposable {
 public:
  using Any = google::protobuf::Any;
  /// Gives the player's state as it is now; none when there is nothing to sync.
  using SyncDelegate = Engine::Callback<std::optional<Any>()>;
  /// An answer and how it went. Both may be none.
  using Finished = Engine::Callback<void(const Any* response, const Error* error)>;

  /// Seconds; it counts from the next Start on.
  virtual int SendInterval() const = 0;
  virtual void SetSendInterval(int seconds) = 0;
  /// Whether an empty packet goes out when there is nothing else. While syncing is enabled, one always does.
  virtual bool PingEnabled() const = 0;
  virtual void SetPingEnabled(bool enabled) = 0;

  /// Asked for the state before every send, while it is enabled.
  virtual void SetAutoSync(SyncDelegate source) = 0;
  virtual bool AutoSyncEnabled() const = 0;
  virtual void SetAutoSyncEnabled(bool enabled) = 0;

  /// The queue itself is in trouble.
  virtual Engine::Event<const Error&>& GeneralError() = 0;
  virtual Engine::Event<Command&, const Error&, const Any*>& CommandError() = 0;
  virtual Engine::Event<Command&, const Any*>& CommandResponse() = 0;

  virtual void Start() = 0;
  /// No more sends at intervals; Send still works.
  virtual void Stop() = 0;
  /// Forgets whatever waits or is under way. Callbacks of forgotten commands are never called.
  virtual void Reset() = 0;

  virtual void Add(std::shared_ptr<Command> cmd, Finished callback = {}) = 0;
  /// Takes out those that wait and that the filter picks; how many that were.
  virtual int Remove(const Engine::Callback<bool(const PackedCommand&)>& filter) = 0;
  /// All that waits goes with the next send, whatever comes later.
  virtual void Flush() = 0;
  /// Sends at the end of the frame, after the player was saved; with the player's state if syncing is on now. `finish`
  /// runs when the send has ended, well or not.
  virtual void Send(Engine::Action finish = {}) = 0;
};

}  // namespace Veltrane
