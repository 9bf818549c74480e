/*
 * Encodes a texture as PNG and writes it to a file; whatever either step throws comes back as an
 * Error, so callers need no try block.
 */
#include "framework/data/storage/files/image_utils.h"

#include "engine/draw/picture.h"
#include "engine/object/failure.h"
#include "framework/data/storage/files/file_utils.h"

namespace Veltrane {

std::optional<Error> ImageUtils::SaveTextureToFile(const Engine::Picture& texture, const std::string& fileName) {
  try {
    FileUtils::WriteAllBytes(fileName, texture.EncodePng());
    return std::nullopt;
  } catch (...) {
    return Error("Could not write the file. " + Engine::Failure(std::current_exception()).ToString());
  }
}

}  // namespace Veltrane
