#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/render/bitmap.h"
#include "engine/math/vector.h"
#include "engine/object/asset.h"

namespace Engine {

/// A letter as the renderer draws it: coverage, and where its top left pixel lies from the pen (y downwards).
struct Glyph {
  Bitmap Pixels;
  int Left = 0, Top = 0;
  float Size = 0;  // the font size that it was made for, in pixels
};

/// A typeface in one thickness, found among the system's fonts by its family's name.
///
///   content/fonts/title.json: { "family": "Quicksand", "weight": "Bold" }
///
/// Only for the main thread.
class Font : public Asset {
 public:
  static void Describe(TypeBuilder<Font>& type);

  Font();
  Font(std::string family, std::string weight);
  ~Font() override;

  /// The game's own typeface, for text that names none.
  static const std::shared_ptr<Font>& Default();
  /// The thicker one of its family, for <b>.
  const std::shared_ptr<Font>& Bold() const;

  /// This font, or another one of the system where it lacks a letter.
  const Font& For(char32_t letter) const;

  // Measures for a font size of 1
  float Ascent() const;   // from the line that letters stand on to the top of the row
  float Descent() const;  // and to its bottom, as a positive number
  float LineHeight() const { return Ascent() + Descent(); }
  float Advance(char32_t letter) const;
  /// What two neighbours stand further apart than others; closer when below 0.
  float Kerning(char32_t left, char32_t right) const;
  /// What is inked of a letter, from the pen.
  Rect Ink(char32_t letter) const;

  /// How a letter is to be drawn.
  struct Cut {
    float Size = 0;    // in pixels
    int Quarter = 0;   // how far behind a whole pixel it begins
    float Growth = 0;  // pixels that are added all around
    float Softness = 0;
    bool operator==(const Cut&) const = default;
  };
  /// Makes it anew: the renderer keeps what it needs again. Nothing to see: no pixels.
  Glyph Draw(char32_t letter, const Cut& cut) const;
  /// The same for two fonts that draw the same letters.
  const void* Identity() const;

 private:
  struct Face;
  Face& Open() const;

  std::string _family = "Quicksand", _weight = "Medium";
  mutable std::shared_ptr<Face> _face;  // shared by all that name the same file
  mutable std::shared_ptr<Font> _bold;
};

}  // namespace Engine
