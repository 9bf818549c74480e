/*
 * Builds the protobuf message behind each command. The base constructor fills the common data,
 * which the getters read back, and each derived constructor then copies its payload into its own
 * part of the same message.
 */
#include "framework/backend/sync/command.h"

#include "QV/Rpc/Tarquil/packet_service.pb.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/backend/protocol/timestamp_extensions.h"
#include "framework/util/crypto/random_utils.h"

namespace Veltrane {

Command::Command(const std::string& name, Unique unique, Atomic atomic)
    : _cmd(std::make_unique<Rpc::Packet_Command>()) {
  auto& common = *_cmd->mutable_common_data();
  // A fresh id for each command, so two with the same name can be told apart.
  common.set_id(RandomUtils::GetUuid());
  common.set_name(name);
  *common.mutable_ts() = TimestampExtensions::Now();
  common.set_unique(unique == Unique::Yes);
  common.set_atomic(atomic == Atomic::Yes);
}

// Defined where Packet_Command is a complete type, which unique_ptr needs to delete it.
Command::~Command() = default;

const std::string& Command::Id() const {
  return _cmd->common_data().id();
}
const std::string& Command::Name() const {
  return _cmd->common_data().name();
}
// Whole seconds only; a fraction in ts is left out.
std::int64_t Command::Timestamp() const {
  return _cmd->common_data().ts().seconds();
}
bool Command::IsUnique() const {
  return _cmd->common_data().unique();
}
bool Command::IsAtomic() const {
  return _cmd->common_data().atomic();
}

std::string Command::ToString() const {
  return ToLogText(*_cmd);
}

SyncCommand::SyncCommand(const Any& data) : Command("sync", Unique::Yes, Atomic::Yes) {
  *_cmd->mutable_sync_command()->mutable_data() = data;
}

// All events share the command name "event"; eventName goes into the payload's type.
EventCommand::EventCommand(const std::string& eventName, const Any& data) : Command("event", Unique::No, Atomic::No) {
  _cmd->mutable_event_command()->set_type(eventName);
  *_cmd->mutable_event_command()->mutable_data() = data;
}

CustomCommand::CustomCommand(const std::string& name, const Any& data, Unique unique, Atomic atomic)
    : Command(name, unique, atomic) {
  *_cmd->mutable_custom_command()->mutable_data() = data;
}

}  // namespace Veltrane
