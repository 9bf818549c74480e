#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/draw/sprite.h"

namespace Engine {

/// Finds the picture of a page by its name; null when there is none.
using PageFinder = std::function<std::shared_ptr<Picture>(std::string_view name)>;

/// Reads the regions that a skeleton is drawn with, cut from one or more pages:
///
///   # x, y, width and height in pixels, from the page's top left corner as paint programs count
///   page hero_front
///   head  0 0 120 140
///   body  128 0 160 220
///
/// Throws RecordError, with the line number, for invalid input.
std::shared_ptr<Atlas> ReadSkeletonAtlas(std::string_view text, const PageFinder& findPage);

}  // namespace Engine
