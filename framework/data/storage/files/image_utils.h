#pragma once

#include <optional>
#include <string>

#include "framework/util/error/error.h"

namespace Engine {
class Picture;
}

namespace Veltrane {

class ImageUtils {
 public:
  /// As a PNG file. Empty on success.
  static std::optional<Error> SaveTextureToFile(const Engine::Picture& texture, const std::string& fileName);
};

}  // namespace Veltrane
