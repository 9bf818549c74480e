/*
 * Turns a command line into option values for a command. SetOptionValues sorts the arguments into
 * options, skipped words, wildcard text and positional values, and passes them on by name through
 * SetOptionValue, which finds the option with operator[]. The wildcard is the exception: its words
 * are gathered and set once, at the end. Options must be added before the arguments are read,
 * since later ones get nothing from that reading.
 */
#include "framework/extras/console/console_command.h"

#include "engine/object/text.h"

namespace Veltrane {

namespace {

/// How many times `unit` must be repeated to give `text`; 0 when no number does.
std::size_t CountRepetitions(std::string_view text, std::string_view unit) {
  std::size_t count = 0;
  // For "vvv" and "v" the count reaches 3 with no text left; for "vvx" an "x" remains, so the
  // result is 0. An empty unit would match forever, hence the check.
  for (; !unit.empty() && text.starts_with(unit); ++count) text.remove_prefix(unit.size());
  return text.empty() ? count : 0;
}

std::string_view WithoutDashes(std::string_view text) {
  while (text.starts_with(ConsoleCommand::OptionStartChar)) text.remove_prefix(1);
  while (text.ends_with(ConsoleCommand::OptionStartChar)) text.remove_suffix(1);
  return text;
}

}  // namespace

ConsoleCommand& ConsoleCommand::WithOption(ConsoleCommandOption option) {
  _options.push_back(std::move(option));
  return *this;
}

ConsoleCommand& ConsoleCommand::WithOptions(const std::vector<ConsoleCommandOption>& options) {
  _options.insert(_options.end(), options.begin(), options.end());
  return *this;
}

ConsoleCommand& ConsoleCommand::WithDescription(std::string description) {
  Description = std::move(description);
  return *this;
}

ConsoleCommand& ConsoleCommand::WithDelegate(ConsoleCommandDelegate delegate) {
  Delegate = std::move(delegate);
  return *this;
}

// The pointer leads into _options, so adding another option can invalidate it.
ConsoleCommandOption* ConsoleCommand::operator[](std::string_view name) {
  for (ConsoleCommandOption& option : _options) {
    const std::vector<std::string> names = option.Names();
    if (std::find(names.begin(), names.end(), name) != names.end()) return &option;
  }
  return nullptr;
}

void ConsoleCommand::SetOptionValues(std::vector<std::string> arguments) {
  Arguments = std::move(arguments);
  ConsoleCommandOption* wildcard = (*this)[WildcardString];
  std::string wildcardText;
  int position = 0;
  bool followsUnknownFlag = false;
  for (const std::string& argument : Arguments) {
    // The mark lasts for one argument only, even when that is an option: in "--unknown --known x"
    // the known option clears it, and x becomes positional value "0".
    const bool isIgnored = std::exchange(followsUnknownFlag, false);
    if (argument.starts_with(OptionStartChar)) {
      const std::string_view option = WithoutDashes(argument);
      if (const std::size_t equals = option.find(OptionValueOperator); equals != std::string_view::npos) {
        SetOptionValue(option.substr(0, equals), std::string(option.substr(equals + 1)));
      } else {
        followsUnknownFlag = !SetOptionValue(option, "");
      }
    } else if (isIgnored) {
      continue;
    } else if (wildcard) {
      wildcardText += wildcardText.empty() ? argument : ArgSeparator + argument;
    } else {
      SetOptionValue(Engine::ToText(position++), argument);
    }
  }
  if (wildcard) wildcard->SetValue(wildcardText);
}

bool ConsoleCommand::SetOptionValue(std::string_view name, const std::string& value) {
  if (ConsoleCommandOption* option = (*this)[name]) {
    option->SetValue(value);
    return true;
  }
  if (!value.empty()) return false;
  for (ConsoleCommandOption& option : _options) {
    for (const std::string& optionName : option.Names()) {
      // The count is passed as a number in text, so SetValue can sum it: "-vvv" and then "-vv"
      // give 3 + 2 = 5.
      if (const std::size_t count = CountRepetitions(name, optionName)) option.SetValue(Engine::ToText(count));
    }
  }
  return false;
}

}  // namespace Veltrane
