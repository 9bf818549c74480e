#pragma once

#include <stdexcept>

#include "engine/object/event.h"
#include "engine/object/ordered_map.h"
#include "framework/extras/console/console_command.h"

namespace Veltrane {

/// A command line that names no command.
class ConsoleException final : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// A command-line program with named commands, "help" among them.
///
///   ConsoleApplication tool;
///   tool.AddCommand("config get|get").WithOption(ConsoleCommandOption("0|key")).WithDelegate(&PrintValue);
///   tool.Run({arguments + 1, arguments + count});
///
/// A key is a list of aliases; one of several words may also be typed with dashes. It is meant to run one command line:
/// the values of a second run add to those of the first. Iterating gives keys and commands in order of registration.
class ConsoleApplication {
 public:
  ConsoleApplication();
  ConsoleApplication(const ConsoleApplication&) = delete;

  std::string Name;  // the program's, at first
  std::optional<std::string> Description, HelpText;
  Engine::Event<ConsoleCommand&> BeforeCommandExecute;

  /// Gives it the global options and defines it. Null adds a plain command.
  ConsoleCommand& AddCommand(std::string key, std::shared_ptr<ConsoleCommand> command = nullptr);
  /// An option of all commands, present and future.
  ConsoleCommandOption AddOption(ConsoleCommandOption option);

  /// By its whole key. Throws std::out_of_range for an unknown one.
  ConsoleCommand& operator[](std::string_view key) const { return *_commands.at(key); }
  /// Stores a command as it is.
  void Set(std::string key, std::shared_ptr<ConsoleCommand> command) {
    _commands.Set(std::move(key), std::move(command));
  }
  auto begin() const { return _commands.begin(); }
  auto end() const { return _commands.end(); }

  /// The command that these words would run, or null.
  ConsoleCommand* FindCommand(std::string_view name) const;
  /// The one of the last run, or null.
  ConsoleCommand* CurrentCommand() const { return _currentCommand.get(); }

  /// Without arguments it shows the help. Throws ConsoleException when they name no command.
  void Run(std::vector<std::string> arguments);
  /// Does nothing while the help is the current command.
  void ShowHelp();

 private:
  struct Match {
    std::shared_ptr<ConsoleCommand> Command;
    std::ptrdiff_t Words = 0;  // how many leading ones named it
  };
  Match Search(const std::vector<std::string_view>& words) const;

  Engine::OrderedMap<std::string, std::shared_ptr<ConsoleCommand>> _commands;
  std::vector<ConsoleCommandOption> _options;
  std::shared_ptr<ConsoleCommand> _helpCommand, _currentCommand;
};

}  // namespace Veltrane
