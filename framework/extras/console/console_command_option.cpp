/*
 * Keeps an option's texts and the value gathered for it in one state that all copies share.
 * SetValue folds each new occurrence into the held text, and the typed getters read that text
 * again on each call, or the default while nothing has been set.
 */
#include "framework/extras/console/console_command_option.h"

#include "engine/object/text.h"

namespace Veltrane {

namespace {

std::optional<int> AsInteger(std::string_view text) {
  return Engine::ParseNumber<int>(Engine::Trim(text));
}

std::vector<std::string> SplitToTexts(std::string_view text, char separator) {
  const std::vector<std::string_view> parts = Engine::Split(text, separator);
  return {parts.begin(), parts.end()};
}

}  // namespace

ConsoleCommandOption::ConsoleCommandOption(std::string config)
    : _state(std::make_shared<State>(State{std::move(config)})) {}

ConsoleCommandOption ConsoleCommandOption::WithDescription(std::string description) {
  _state->Description = std::move(description);
  return *this;
}

ConsoleCommandOption ConsoleCommandOption::WithDefaultValue(std::string value) {
  _state->DefaultValue = std::move(value);
  return *this;
}

std::vector<std::string> ConsoleCommandOption::Names() const {
  return SplitToTexts(Config(), NameSeparatorChar);
}

void ConsoleCommandOption::SetValue(const std::string& value) {
  std::optional<std::string>& held = _state->Value;
  const std::optional<int> sum = held ? AsInteger(*held) : std::nullopt;
  // A bare flag adds 1, so three flags in a row are held as "", "2" and then "3", while "a" and
  // "b" give "a,b".
  const std::optional<int> more = value.empty() ? 1 : AsInteger(value);
  if (!held) {
    held = value;
  } else if (held->empty() && value.empty()) {
    held = "2";
  } else if (sum && more) {
    // The sum is made in 64 bits, since two int values can add up to more than an int holds.
    held = Engine::ToText(std::int64_t{*sum} + *more);
  } else {
    *held += ValueSeparatorChar + value;
  }
}

int ConsoleCommandOption::IntValue() const {
  return Value() ? AsInteger(*Value()).value_or(1) : 0;
}

bool ConsoleCommandOption::BoolValue() const {
  // Only the word "false", in any case, is false: "0" and a bare flag are true.
  return Value() && !Engine::EqualsIgnoringCase(*Value(), "false");
}

std::optional<std::vector<std::string>> ConsoleCommandOption::ListValue() const {
  if (!Value()) return std::nullopt;
  return SplitToTexts(*Value(), ValueSeparatorChar);
}

}  // namespace Veltrane
