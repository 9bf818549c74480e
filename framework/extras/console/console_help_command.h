#pragma once

#include "engine/object/event.h"
#include "framework/extras/console/console_command.h"

namespace Veltrane {

class ConsoleApplication;

/// Lists the commands of an application, or the options of one of them.
class ConsoleHelpCommand final : public ConsoleCommand {
 public:
  explicit ConsoleHelpCommand(const ConsoleApplication& application) : _application(application) {}

  /// Gets the help a line at a time: a program subscribes to print it.
  static Engine::Event<const std::string&>& EmitLogMessage();

  void Define() override;
  /// Throws ConsoleException when asked about an unknown command.
  void Execute() override;

  static void LogMessage(const std::string& line) { EmitLogMessage().Raise(line); }
  static void WriteCommandInfo(std::string_view name, const ConsoleCommand& command);
  static void WriteOptionInfo(const ConsoleCommandOption& option);

 private:
  const ConsoleApplication& _application;
};

}  // namespace Veltrane
