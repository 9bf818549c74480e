#include "framework/extras/console/console_application.h"

#include <cerrno>

#include "engine/object/text.h"
#include "framework/extras/console/console_help_command.h"

namespace Veltrane {

ConsoleApplication::ConsoleApplication()
    : Name(program_invocation_short_name), _helpCommand(std::make_shared<ConsoleHelpCommand>(*this)) {
  AddCommand("help|--help", _helpCommand);
}

ConsoleCommand& ConsoleApplication::AddCommand(std::string key, std::shared_ptr<ConsoleCommand> command) {
  if (!command) command = std::make_shared<ConsoleCommand>();
  command->WithOptions(_options).Define();
  return *_commands.Set(std::move(key), std::move(command));
}

ConsoleCommandOption ConsoleApplication::AddOption(ConsoleCommandOption option) {
  for (const auto& [key, command] : _commands) command->WithOption(option);
  return _options.emplace_back(std::move(option));
}

ConsoleCommand* ConsoleApplication::FindCommand(std::string_view name) const {
  return Search(Engine::Split(name, ConsoleCommand::ArgSeparator)).Command.get();
}

ConsoleApplication::Match ConsoleApplication::Search(const std::vector<std::string_view>& words) const {
  Match best;
  if (words.empty()) return best;
  for (const auto& [key, command] : _commands) {
    for (const std::string_view alias : Engine::Split(key, ConsoleCommandOption::NameSeparatorChar)) {
      const std::vector<std::string_view> own = Engine::Split(alias, ConsoleCommand::ArgSeparator);
      std::string dashed(alias);
      std::replace(dashed.begin(), dashed.end(), ConsoleCommand::ArgSeparator, '-');
      if (own.size() > 1 && words[0] == dashed) return {command, 1};
      const auto count = std::mismatch(own.begin(), own.end(), words.begin(), words.end()).first - own.begin();
      if (count > best.Words) best = {command, count};
    }
  }
  return best;
}

void ConsoleApplication::Run(std::vector<std::string> arguments) {
  const Match match = arguments.empty() ? Match{_helpCommand} : Search({arguments.begin(), arguments.end()});
  _currentCommand = match.Command;
  if (!match.Command) throw ConsoleException("Could not find any valid command");
  match.Command->SetOptionValues({arguments.begin() + match.Words, arguments.end()});
  BeforeCommandExecute.Raise(*match.Command);
  match.Command->Execute();
}

void ConsoleApplication::ShowHelp() {
  if (std::exchange(_currentCommand, _helpCommand) != _helpCommand) _helpCommand->Execute();
}

}  // namespace Veltrane
