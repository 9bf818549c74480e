#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Veltrane {

/// An option of a console command. Copies are the same option, so that one can serve several commands.
///
///   ConsoleCommandOption("o|output").WithDescription("where to write").WithDefaultValue("out.json")
///
/// The name "0", "1", ... takes the positional argument of that index, and "*" takes all of them.
class ConsoleCommandOption {
 public:
  static constexpr char NameSeparatorChar = '|';
  static constexpr char ValueSeparatorChar = ',';

  /// Its names, joined by "|".
  explicit ConsoleCommandOption(std::string config);
  ConsoleCommandOption WithDescription(std::string description);
  ConsoleCommandOption WithDefaultValue(std::string value);

  const std::string& Config() const { return _state->Config; }
  const std::string& Description() const { return _state->Description; }
  const std::optional<std::string>& DefaultValue() const { return _state->DefaultValue; }
  std::vector<std::string> Names() const;
  /// The last of its names.
  std::string Name() const { return Names().back(); }

  /// Values accumulate: flags are counted, numbers summed, and anything else is joined by commas.
  void SetValue(const std::string& value);
  /// The default until it is given a value. A bare flag is "".
  const std::optional<std::string>& Value() const { return _state->Value ? _state->Value : _state->DefaultValue; }
  /// 0 without a value, 1 for one that is no number.
  int IntValue() const;
  /// True for every value but "false".
  bool BoolValue() const;
  std::optional<std::vector<std::string>> ListValue() const;

 private:
  struct State {
    std::string Config, Description;
    std::optional<std::string> DefaultValue, Value;
  };
  std::shared_ptr<State> _state;
};

}  // namespace Veltrane
