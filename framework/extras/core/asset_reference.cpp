/*
 * Cuts a file path down to the form that asset references store: "Assets/Resources/themes/sea.png"
 * becomes "themes/sea", and strippedPath stays untouched when there is no "Resources/".
 */
#include "framework/extras/core/asset_reference.h"

namespace Veltrane {

bool EnjinObjectReferenceUtils::TryStripResourcesPath(std::string_view fullPath, std::string& strippedPath) {
  constexpr std::string_view kFolder = "Resources/";
  const std::size_t at = fullPath.rfind(kFolder);
  if (at == std::string_view::npos) return false;
  strippedPath = Engine::Path(fullPath.substr(at + kFolder.size())).replace_extension().string();
  return true;
}

}  // namespace Veltrane
