#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/callback.h"
#include "engine/object/object.h"
#include "engine/object/ordered_map.h"
#include "framework/backend/protocol/messages.h"

namespace Veltrane {

/// A command that the server pushed to the client.
class STCCommand {
 public:
  explicit STCCommand(const Rpc::Packet_PushCommand& command);
  virtual ~STCCommand() = default;

  const std::string& Id() const;
  const std::string& Name() const;
  std::int64_t Timestamp() const;
  const google::protobuf::Any& Data() const;
  const Rpc::Packet_PushCommand& Command() const { return *_command; }

  virtual void Exec() = 0;

 private:
  std::shared_ptr<const Rpc::Packet_PushCommand> _command;
};

class ISTCCommandFactory {
 public:
  virtual ~ISTCCommandFactory() = default;
  virtual std::unique_ptr<STCCommand> Create(const Rpc::Packet_PushCommand& command) = 0;
};

using CommandCallback = Engine::Callback<void(STCCommand&)>;

/// Runs pushed commands by their name:
///
///   _receiver->RegisterCommand("gift.granted", Method<&Gifts::OnGranted>(this));
class ICommandReceiver {
 public:
  virtual ~ICommandReceiver() = default;
  /// False when nobody handles that name.
  virtual bool Receive(const Rpc::Packet_PushCommand& command) = 0;
  /// Both throw for an empty name or handler, and for a name that is taken.
  virtual void RegisterCommand(const std::string& name, std::shared_ptr<ISTCCommandFactory> factory) = 0;
  virtual void RegisterCommand(const std::string& name, CommandCallback cbk) = 0;
  virtual void UnregisterCommand(const std::string& name) = 0;
};

class CommandReceiver final : public Engine::Object, public ICommandReceiver {
 public:
  bool Receive(const Rpc::Packet_PushCommand& command) override;
  void RegisterCommand(const std::string& name, std::shared_ptr<ISTCCommandFactory> factory) override;
  void RegisterCommand(const std::string& name, CommandCallback cbk) override;
  void UnregisterCommand(const std::string& name) override { _registeredCommands.erase(name); }

  std::vector<std::string> RegisteredCommands() const;
  /// It sees every command before that runs.
  void SetListener(CommandCallback listener) { _onCommandExecuted = std::move(listener); }

 private:
  CommandCallback _onCommandExecuted;
  Engine::OrderedMap<std::string, std::shared_ptr<ISTCCommandFactory>> _registeredCommands;
};

}  // namespace Veltrane
