#pragma once

#include "framework/platform/locale/localization.h"

namespace Veltrane {

class IStreamReader;

/// The form of packaged, downloaded and cached texts: [{"key": "text"}, ...].
class LanguageFile {
 public:
  /// Throws SerializationError or Engine::JsonError for anything else; the table keeps what was read until then.
  static void LoadLocalizationData(IStreamReader& reader, Localization::Table& table);
  /// A whole file, or an exception.
  static Localization::Table Parse(std::string_view json);
};

}  // namespace Veltrane
