#pragma once

#include "framework/platform/locale/localization.h"

namespace Veltrane {

class LocalizedStringFormatter {
 public:
  /// A text as the options show it. `placeholder`: it stands in for a missing translation. `overrideText` tells whether
  /// the key took the text's place.
  static std::string Decorate(std::string_view key, std::string_view text, Localization::Options options,
                              std::string_view language, bool placeholder, bool& overrideText);
  /// Fills in {0}, {1}. A text that does not fit its parameters is returned as it is, and flagged.
  static std::string Format(std::string_view text, bool& formatError, const std::vector<std::string>& paramTexts);
  /// The room that a long translation would take.
  static std::string Padding(std::string_view text);
};

}  // namespace Veltrane
