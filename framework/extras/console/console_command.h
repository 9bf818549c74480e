#pragma once

#include <string_view>
#include <vector>

#include "engine/object/callback.h"
#include "framework/extras/console/console_command_option.h"

namespace Veltrane {

class ConsoleCommand;
using ConsoleCommandDelegate = Engine::Callback<void(ConsoleCommand&)>;

/// A command of a ConsoleApplication: give it a delegate, or derive from it. Iterating gives its options.
class ConsoleCommand {
 public:
  static constexpr const char* WildcardString = "*";
  static constexpr char OptionStartChar = '-';
  static constexpr char OptionValueOperator = '=';
  static constexpr char ArgSeparator = ' ';

  virtual ~ConsoleCommand() = default;

  ConsoleCommandDelegate Delegate;
  std::string Description;
  std::vector<std::string> Arguments;  // of the last run, without the words that named the command

  ConsoleCommand& WithOption(ConsoleCommandOption option);
  ConsoleCommand& WithOptions(const std::vector<ConsoleCommandOption>& options);
  ConsoleCommand& WithDescription(std::string description);
  ConsoleCommand& WithDelegate(ConsoleCommandDelegate delegate);

  /// The first option with that name, or null.
  ConsoleCommandOption* operator[](std::string_view name);
  auto begin() const { return _options.begin(); }
  auto end() const { return _options.end(); }

  /// Called when it is added to an application: the place to add options.
  virtual void Define() {}
  virtual void Execute() { Delegate(*this); }

  /// Reads "--name=value", "--flag" and positional arguments. An unknown flag is ignored, and so is a plain argument
  /// right after it.
  void SetOptionValues(std::vector<std::string> arguments);
  /// False when no option has exactly that name; the flag "vvv" then still counts three times for an option "v".
  bool SetOptionValue(std::string_view name, const std::string& value);

 private:
  std::vector<ConsoleCommandOption> _options;
};

}  // namespace Veltrane
