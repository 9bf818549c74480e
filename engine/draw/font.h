#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/bitmap.h"
#include "engine/math/vector.h"
#include "engine/object/asset.h"

namespace Engine {

/// A rasterised letter: coverage, and the offset of its top left pixel from the pen (y downwards).
struct Glyph {
  Bitmap Pixels;
  int Left = 0, Top = 0;
  float Size = 0;  // the font size it was rasterised at, in pixels
};

/// A typeface in one weight, looked up among the system's fonts by family name.
///
///   content/fonts/title.json: { "family": "Quicksand", "weight": "Bold" }
///
/// Main thread only.
class Font : public Asset {
 public:
  static void Describe(TypeBuilder<Font>& type);

  Font();
  Font(std::string family, std::string weight);
  ~Font() override;

  /// The game's typeface, for text that specifies no font.
  static const std::shared_ptr<Font>& Default();
  /// The family's bold weight, for <b>.
  const std::shared_ptr<Font>& Bold() const;

  /// This font, or a system fallback if it lacks the letter.
  const Font& For(char32_t letter) const;

  // Metrics at font size 1
  float Ascent() const;   // from the baseline to the top of the line
  float Descent() const;  // from the baseline to the bottom, positive
  float LineHeight() const { return Ascent() + Descent(); }
  float Advance(char32_t letter) const;
  /// Extra distance between two letters; negative moves them closer.
  float Kerning(char32_t left, char32_t right) const;
  /// The letter's ink bounds, relative to the pen.
  Rect Ink(char32_t letter) const;

  /// Rasterisation parameters.
  struct Cut {
    float Size = 0;    // in pixels
    int Quarter = 0;   // horizontal subpixel offset, in quarter pixels
    float Growth = 0;  // in pixels; negative makes the letter thinner
    float Softness = 0;
    bool operator==(const Cut&) const = default;
  };
  /// Rasterises a letter, uncached (the renderer caches glyphs). A blank letter has no pixels.
  Glyph Draw(char32_t letter, const Cut& cut) const;
  /// Equal for fonts that draw the same glyphs.
  const void* Identity() const;

 private:
  struct Face;
  Face& Open() const;

  std::string _family = "Quicksand", _weight = "Medium";
  mutable std::shared_ptr<Face> _face;  // shared by all fonts that use the same file
  mutable std::shared_ptr<Font> _bold;
};

}  // namespace Engine
