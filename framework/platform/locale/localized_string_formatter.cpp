/*
 * Shapes texts for the screen: Decorate applies the display options to a text that was looked up,
 * and Format puts values into one and reports a mismatch.
 */
#include "framework/platform/locale/localized_string_formatter.h"

#include <cmath>

#include "framework/util/log/log.h"

namespace Veltrane {

std::string LocalizedStringFormatter::Decorate(std::string_view key, std::string_view text,
                                               Localization::Options options, std::string_view language,
                                               bool placeholder, bool& overrideText) {
  overrideText = false;
  // This comes before the switch, so an empty text stays empty under every option, and ShowKeys
  // does not set overrideText for it.
  if (text.empty()) return "";
  switch (options) {
    case Localization::Options::None:
      return std::string(text);
    case Localization::Options::ShowKeys:
      overrideText = true;
      return Engine::Format("{0}<{1}>", language, key);
    case Localization::Options::ShowPlaceholderMarkers:
      return Engine::Format(placeholder ? "!{0}!" : "{0}", text);
    case Localization::Options::ShowPadding:
      return Padding(text);
  }
  throw std::out_of_range("options");
}

std::string LocalizedStringFormatter::Format(std::string_view text, bool& formatError,
                                             const std::vector<std::string>& paramTexts) {
  const std::vector<Engine::FormatValue> values(paramTexts.begin(), paramTexts.end());
  bool flawless = true;
  std::string formatted = Engine::FormatList(text, values, &flawless);
  formatError = !flawless;
  bool showsAll = true;
  for (std::size_t index = 0; index < values.size(); ++index) {
    // The closing brace is left out of the search, so that "{0:N2}" also counts as a place for
    // value 0.
    showsAll = showsAll && text.find("{" + std::to_string(index)) != std::string_view::npos;
  }
  // A value without a place is only logged; formatError and the returned text depend on flawless
  // alone.
  if (!flawless || !showsAll) {
    LogW(Engine::Format("A text needs a place for each value, from {{0}} on, and no other. It gets {0}: {1}",
                        values.size(), text));
  }
  return flawless ? formatted : std::string(text);
}

std::string LocalizedStringFormatter::Padding(std::string_view text) {
  // Rounding up gives even short texts extra room: a length of 4 makes 5.2, hence 6 letters.
  return std::string(static_cast<std::size_t>(std::ceil(static_cast<float>(Engine::Length16(text)) * 1.3f)), 'W');
}

}  // namespace Veltrane
