#pragma once

#include <memory>
#include <vector>

#include "framework/backend/sync/command.h"
#include "framework/backend/sync/command_queue.h"

namespace Veltrane {

/// A command and who waits for its answer.
class PackedCommand {
 public:
  std::shared_ptr<Veltrane::Command> Command;
  /// Its own callback, then those of the commands that it replaced.
  std::vector<ICommandQueue::Finished> Finished;
  std::size_t Size = 0;  // in bytes, as it is sent

  /// A callback that throws is logged, and the others run.
  void OnFinished(const google::protobuf::Any* data, const Error* error) const;
};

/// A batch of commands, and the message that carries them.
class Packet {
 public:
  using FilterDelegate = Engine::Callback<bool(const PackedCommand&)>;
  static constexpr std::int64_t kNoId = -1;

  Packet();
  ~Packet();

  /// It holds the commands in the same order.
  Rpc::Packet_Data& Data() { return *_data; }
  const std::vector<PackedCommand>& Commands() const { return _commands; }
  int Count() const { return static_cast<int>(_commands.size()); }
  /// Of all commands, in bytes.
  std::size_t Size() const { return _size; }
  std::int64_t Id() const;
  void SetId(std::int64_t id);
  bool HasId() const { return Id() != kNoId; }
  bool Atomic() const;

  /// False, and nothing changes, for null and for a unique command that is older than one it would replace.
  bool Add(std::shared_ptr<Command> cmd, ICommandQueue::Finished callback = {});
  /// How many were taken out.
  int Remove(const FilterDelegate& filter);
  void Remove(const PackedCommand& packedCommand);
  /// Null when there is none.
  const PackedCommand* GetCommand(const std::string& id) const;
  void OnFinished(const google::protobuf::Any* data, const Error* error) const;

 private:
  std::vector<PackedCommand> _commands;
  std::size_t _size = 0;
  std::unique_ptr<Rpc::Packet_Data> _data;
};

}  // namespace Veltrane
