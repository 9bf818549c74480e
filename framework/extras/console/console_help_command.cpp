/*
 * Gives help by raising one event for each line, so nothing is printed unless something has
 * subscribed to EmitLogMessage. Execute writes the application's texts first, then either the list
 * of commands or one command with its options, depending on the words given. Define must have run
 * before Execute, which counts on finding the "command" option.
 */
#include "framework/extras/console/console_help_command.h"

#include "engine/object/text.h"
#include "framework/extras/console/console_application.h"

namespace Veltrane {

Engine::Event<const std::string&>& ConsoleHelpCommand::EmitLogMessage() {
  static Engine::Event<const std::string&> event;
  return event;
}

void ConsoleHelpCommand::Define() {
  WithDescription("show help about the console application");
  // The name "*" collects the plain words, joined by spaces, so several words reach Execute as one
  // command name; "command" is the name Execute reads them by.
  WithOption(ConsoleCommandOption("*|command").WithDescription("the command to show help for"));
}

void ConsoleHelpCommand::Execute() {
  LogMessage(_application.Name);
  LogMessage("----");
  for (const auto& paragraph : {_application.Description, _application.HelpText}) {
    if (!paragraph) continue;
    LogMessage(*paragraph);
    LogMessage("");
  }

  const std::string name = (*this)["command"]->Value().value_or("");
  if (name.empty()) {
    for (const auto& [key, command] : _application) WriteCommandInfo(key, *command);
    return;
  }
  const ConsoleCommand* command = _application.FindCommand(name);
  if (!command) throw ConsoleException("Could not find the command");
  WriteCommandInfo(name, *command);
  LogMessage("----");
  for (const ConsoleCommandOption& option : *command) WriteOptionInfo(option);
}

void ConsoleHelpCommand::WriteCommandInfo(std::string_view name, const ConsoleCommand& command) {
  LogMessage(Engine::Format("{0}: {1}", name, command.Description));
}

void ConsoleHelpCommand::WriteOptionInfo(const ConsoleCommandOption& option) {
  LogMessage(Engine::Format("{0}: {1}", option.Config(), option.Description()));
}

}  // namespace Veltrane
