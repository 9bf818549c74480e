/*
 * Keeps a batch of commands in two forms: a list with callbacks and sizes, and the protobuf
 * message that is sent. Add and Remove change both at the same index, and the byte total with
 * them. A packet starts with kNoId and gets its real id from the queue when it is first sent.
 */
#include "framework/backend/sync/packet.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "framework/backend/protocol/timestamp_extensions.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void PackedCommand::OnFinished(const google::protobuf::Any* data, const Error* error) const {
  for (const auto& callback : Finished) RunGuarded([&] { callback(data, error); });
}

Packet::Packet() : _data(std::make_unique<Rpc::Packet_Data>()) {
  _data->set_pid(kNoId);
  *_data->mutable_ts() = TimestampExtensions::Now();
}

Packet::~Packet() = default;

std::int64_t Packet::Id() const {
  return _data->pid();
}
void Packet::SetId(std::int64_t id) {
  _data->set_pid(id);
}

// An empty packet counts as atomic, so it needs no flush to be sent.
bool Packet::Atomic() const {
  return std::ranges::all_of(_commands, [](const PackedCommand& packed) { return packed.Command->IsAtomic(); });
}

bool Packet::Add(std::shared_ptr<Command> cmd, ICommandQueue::Finished callback) {
  if (!cmd) return false;
  PackedCommand added{cmd, {std::move(callback)}, cmd->Cmd().ByteSizeLong()};
  if (cmd->IsUnique()) {
    // Strictly newer, so at equal seconds the later call wins: against an old command at 100, a
    // new one at 100 replaces it and one at 99 is refused.
    const auto isNewer = [&](const PackedCommand& old) {
      return old.Command->Name() == cmd->Name() && old.Command->Timestamp() > cmd->Timestamp();
    };
    if (std::ranges::any_of(_commands, isNewer)) return false;
    // Callbacks of the replaced commands move to the new one, so their callers still get an
    // answer.
    Remove([&](const PackedCommand& old) {
      if (old.Command->Name() != cmd->Name()) return false;
      added.Finished.insert(added.Finished.end(), old.Finished.begin(), old.Finished.end());
      return true;
    });
  }
  std::erase(added.Finished, nullptr);
  *_data->add_commands() = cmd->Cmd();
  _size += added.Size;
  _commands.push_back(std::move(added));
  return true;
}

int Packet::Remove(const FilterDelegate& filter) {
  const int before = Count();
  // From the back, so the indexes still to be checked stay valid in both the list and the message.
  for (int at = before - 1; at >= 0; --at) {
    if (!filter(_commands[at])) continue;
    _size -= _commands[at].Size;
    _commands.erase(_commands.begin() + at);
    _data->mutable_commands()->DeleteSubrange(at, 1);
  }
  return before - Count();
}

void Packet::Remove(const PackedCommand& packedCommand) {
  // The lambda holds its own pointer, because the argument may be an entry of this packet that the
  // removal destroys.
  Remove([command = packedCommand.Command](const PackedCommand& packed) { return packed.Command == command; });
}

// The result points into the list, so a later Add or Remove can invalidate it; copy the entry
// first.
const PackedCommand* Packet::GetCommand(const std::string& id) const {
  const auto found = std::ranges::find_if(_commands, [&](const auto& packed) { return packed.Command->Id() == id; });
  return found == _commands.end() ? nullptr : &*found;
}

void Packet::OnFinished(const google::protobuf::Any* data, const Error* error) const {
  // Walks a copy, since a callback may change the packet.
  for (const PackedCommand& packed : std::vector(_commands)) packed.OnFinished(data, error);
}

}  // namespace Veltrane
