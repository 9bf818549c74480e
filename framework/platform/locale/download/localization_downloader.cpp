#include "framework/platform/locale/download/localization_downloader.h"

#include "framework/data/storage/files/paths_manager.h"

namespace Veltrane {

LocalizationDownloader::LocalizationDownloader(const std::string& bundleDir)
    : BundlePath(PathsManager::Combine(PathsManager::DataPath(), bundleDir)) {}

std::string LocalizationDownloader::GetLocalizationPath(const std::string& lang) const {
  return PathsManager::Combine(BundlePath, lang + ".json");
}

}  // namespace Veltrane
