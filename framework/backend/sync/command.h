#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "framework/backend/protocol/messages.h"
#include "framework/util/error/error.h"

namespace Veltrane {

/// Something that the client tells the backend through the ICommandQueue. It gets its id and time when it is made.
class Command {
 public:
  using Any = google::protobuf::Any;
  /// A unique command replaces those of its name that still wait.
  enum class Unique { No = 0, Yes = 1 };
  /// A packet of atomic commands may be sent without a flush.
  enum class Atomic { No = 0, Yes = 1 };

  virtual ~Command();

  const std::string& Id() const;
  const std::string& Name() const;
  /// Whole seconds of the game clock.
  std::int64_t Timestamp() const;
  bool IsUnique() const;
  bool IsAtomic() const;
  const Rpc::Packet_Command& Cmd() const { return *_cmd; }

  /// An error here counts like one that the backend sent.
  virtual Error Validate(const Any& /*response*/) { return {}; }
  std::string ToString() const;

 protected:
  Command(const std::string& name, Unique unique, Atomic atomic = Atomic::Yes);
  Command(const std::string& name, Atomic atomic) : Command(name, Unique::No, atomic) {}

  std::unique_ptr<Rpc::Packet_Command> _cmd;
};

/// A snapshot of the player's state.
class SyncCommand final : public Command {
 public:
  explicit SyncCommand(const Any& data);
};

/// A tracking event.
class EventCommand final : public Command {
 public:
  EventCommand(const std::string& eventName, const Any& data);
};

/// For commands that a game and its backend agree on.
class CustomCommand : public Command {
 public:
  CustomCommand(const std::string& name, const Any& data, Unique unique, Atomic atomic = Atomic::Yes);
  CustomCommand(const std::string& name, const Any& data, Atomic atomic = Atomic::Yes)
      : CustomCommand(name, data, Unique::No, atomic) {}
};

}  // namespace Veltrane
