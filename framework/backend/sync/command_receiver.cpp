/*
 * Runs the handler registered for a pushed command's name. A plain callback is wrapped in a
 * factory first, so Receive follows one path for both kinds of handler. The message is copied into
 * a command object that lives until Receive returns; the listener sees it, then it runs.
 * Registration has to come first: a name without a factory is turned away with false and not kept
 * for later.
 */
#include "framework/backend/sync/command_receiver.h"

#include "QV/Rpc/Tarquil/packet_service.pb.h"

namespace Veltrane {

namespace {

class CallbackSTCCommand final : public STCCommand {
 public:
  class Factory final : public ISTCCommandFactory {
   public:
    explicit Factory(CommandCallback callback) : _callback(std::move(callback)) {}
    std::unique_ptr<STCCommand> Create(const Rpc::Packet_PushCommand& command) override {
      // The command gets its own copy of the callback, so a handler may unregister its own name
      // while it runs.
      return std::make_unique<CallbackSTCCommand>(command, _callback);
    }

   private:
    CommandCallback _callback;
  };

  CallbackSTCCommand(const Rpc::Packet_PushCommand& command, CommandCallback callback)
      : STCCommand(command), _callback(std::move(callback)) {}
  void Exec() override { _callback(*this); }

 private:
  CommandCallback _callback;
};

}  // namespace

// Copies the message, so the command does not depend on the caller's response staying alive.
STCCommand::STCCommand(const Rpc::Packet_PushCommand& command)
    : _command(std::make_shared<const Rpc::Packet_PushCommand>(command)) {}

const std::string& STCCommand::Id() const {
  return _command->id();
}
const std::string& STCCommand::Name() const {
  return _command->name();
}
std::int64_t STCCommand::Timestamp() const {
  return _command->ts().seconds();
}
const google::protobuf::Any& STCCommand::Data() const {
  return _command->data();
}

bool CommandReceiver::Receive(const Rpc::Packet_PushCommand& command) {
  const auto* factory = _registeredCommands.Find(command.name());
  if (!factory) return false;
  const std::unique_ptr<STCCommand> created = (*factory)->Create(command);
  // A null from a factory is a programming error and throws, while an unknown name just gives
  // false.
  if (!created) throw std::logic_error("The factory made no command of \"" + command.name() + "\"");
  _onCommandExecuted(*created);
  created->Exec();
  return true;
}

void CommandReceiver::RegisterCommand(const std::string& name, std::shared_ptr<ISTCCommandFactory> factory) {
  if (!factory) throw std::invalid_argument("Invalid Command Factory");
  if (name.empty()) throw std::invalid_argument("Invalid command name");
  // A second handler does not replace the first; unregister the name before giving it another.
  if (_registeredCommands.contains(name)) throw std::logic_error("Already registered STC Command");
  _registeredCommands.Set(name, std::move(factory));
}

void CommandReceiver::RegisterCommand(const std::string& name, CommandCallback cbk) {
  std::shared_ptr<ISTCCommandFactory> factory;
  // An empty callback leaves the factory null, and the other overload then rejects it.
  if (cbk) factory = std::make_shared<CallbackSTCCommand::Factory>(std::move(cbk));
  RegisterCommand(name, std::move(factory));
}

std::vector<std::string> CommandReceiver::RegisteredCommands() const {
  std::vector<std::string> names;
  for (const auto& [name, factory] : _registeredCommands) names.push_back(name);
  return names;
}

}  // namespace Veltrane
