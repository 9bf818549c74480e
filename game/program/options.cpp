/*
 * Turns the command line into Options, reading from left to right, so a repeated option overrides
 * the earlier one, while pictures add up. A word without a dash is the mode. Anything that cannot
 * be understood throws std::invalid_argument with a text that names the option.
 */
#include "game/program/options.h"

#include <stdexcept>

#include "engine/object/text.h"
#include "game/model/tables/game_mode_data.h"

namespace Zelkin {

namespace {

// Returns the enumerator's own spelling, so that "search" becomes "SEARCH" and the rest of the
// program can rely on it.
std::string ModeNamed(std::string_view name) {
  for (const auto& mode : Engine::Type::Of<GameMode>().Enumerators) {
    if (Engine::EqualsIgnoringCase(name, mode.Name)) return std::string(mode.Name);
  }
  throw std::invalid_argument(Engine::Format("Unknown mode {0}\n{1}", name, Options::ModeHelp()));
}

template <class Number>
Number Whole(std::string_view option, std::string_view text) {
  const auto number = Engine::ParseNumber<Number>(text);
  // For an unsigned number the comparison can never be true, so there a minus sign is left to
  // ParseNumber.
  if (!number || *number < 0)
    throw std::invalid_argument(Engine::Format("{0} wants a whole number, not \"{1}\"", option, text));
  return *number;
}
}  // namespace

std::string Options::ModeHelp() {
  std::string text = "\nModes, in capitals or not:\n";
  for (const auto& mode : Engine::Type::Of<GameMode>().Enumerators) {
    // Names are padded to 26 columns so that the descriptions line up. Each mode must have a
    // description, as it is dereferenced unchecked.
    text += Engine::Format("  {0,-26}{1}\n", mode.Name, *mode.Description);
  }
  return text;
}

Options Options::Read(int count, char** arguments) {
  Options options;
  std::string_view mode;
  for (int at = 1; at < count; ++at) {
    const std::string_view option = arguments[at];
    // Moves the loop's index on to the argument it returns, so that the loop does not take the
    // value for an option. Call it once per option.
    const auto value = [&]() -> std::string_view {
      if (at + 1 >= count) throw std::invalid_argument(Engine::Format("{0} wants a value", option));
      return arguments[++at];
    };
    if (option == "--help" || option == "-h") {
      options.ShowHelp = true;
    } else if (option == "--headless") {
      options.Headless = true;
    } else if (option == "--frames") {
      options.Frames = Whole<int>(option, value());
      // In Options 0 stands for no limit, so it cannot be asked for as a number.
      if (options.Frames == 0) throw std::invalid_argument("--frames wants at least one");
    } else if (option == "--seed") {
      options.Seed = Whole<unsigned>(option, value());
    } else if (option == "--data") {
      options.Data = value();
    } else if (option == "--backend") {
      options.Backend = value();
      // An empty name would mean playing without a server, the opposite of what was asked.
      if (options.Backend.empty()) throw std::invalid_argument("--backend wants a file");
    } else if (option == "--scene") {
      options.Scene = value();
      if (options.Scene.empty()) throw std::invalid_argument("--scene wants a name");
    } else if (option == "--touches") {
      options.Touches = value();
    } else if (option == "--picture") {
      const std::string_view picture = value();
      const std::size_t at = picture.rfind('@');
      if (at == std::string_view::npos || at == 0) throw std::invalid_argument("--picture wants FILE@FRAME");
      options.Pictures.push_back({std::string(picture.substr(0, at)), Whole<int>(option, picture.substr(at + 1))});
    } else if (option == "--size") {
      const std::string_view size = value();
      // For 720x1280 the parts are 720 and 1280.
      const std::size_t by = size.find('x');
      if (by == std::string_view::npos) throw std::invalid_argument("--size wants WIDTHxHEIGHT");
      options.Width = Whole<int>(option, size.substr(0, by));
      options.Height = Whole<int>(option, size.substr(by + 1));
      if (options.Width < 1 || options.Height < 1 || options.Width > 16384 || options.Height > 16384) {
        throw std::invalid_argument("--size wants sides from 1 to 16384 pixels");
      }
    } else if (!option.starts_with('-')) {
      if (!mode.empty()) throw std::invalid_argument(Engine::Format("One mode at a time: {0} or {1}", mode, option));
      mode = option;
      options.Mode = ModeNamed(mode);
    } else {
      throw std::invalid_argument(Engine::Format("Unknown option {0}; --help lists them", option));
    }
  }
  return options;
}

}  // namespace Zelkin
