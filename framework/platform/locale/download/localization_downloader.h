#pragma once

#include "engine/object/type.h"

namespace Veltrane {

class LocalizationDownloader final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<LocalizationDownloader>&) {}
  explicit LocalizationDownloader(const std::string& bundleDir);

  /// The packaged file of a language.
  std::string GetLocalizationPath(const std::string& lang) const;

  std::string BundlePath;
};

}  // namespace Veltrane
