#pragma once

#include "engine/motion/tween.h"

namespace Engine {
class Label;
class ScrollRect;
}  // namespace Engine

namespace Zelkin::Pallomar {

/// Helpers of the main screen and the crossword screens.
struct Utils {
  static constexpr float DEFAULT_SCREEN_HEIGHT = 2436;

  /// These queue the pictures of the next theme or tile skin for download, when that feature is on.
  static void PreloadThemeImage();
  static void PreloadTileRewardImage();

  /// The width of a canvas that is DEFAULT_SCREEN_HEIGHT high.
  static float GetCanvasWidth();
  /// Counts from the number that the label shows. Throws std::invalid_argument when it shows none.
  static Engine::Tween DoCounter(Engine::Label& text, int targetValue, float time);
  /// Scrolls by changing the top padding of the content's grid.
  static Engine::Tween ScrollUsingTopPadding(Engine::ScrollRect& scrollRect, int targetValue, float time);
};

}  // namespace Zelkin::Pallomar
