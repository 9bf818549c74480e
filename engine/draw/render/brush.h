#pragma once

#include <unordered_map>

#include "engine/draw/render/cache.h"
#include "engine/draw/render/painter.h"
#include "engine/draw/render/patch.h"
#include "engine/draw/render/picture_cache.h"

namespace Engine {

/// An area on the view: its top left corner and its two sides, in pixels from the view's top left.
struct Quad {
  Vec2 Corner, Across, Down;
  bool IsStraight = false;  // axis-aligned

  float Width() const { return IsStraight ? Across.X : Across.Length(); }
  float Height() const { return IsStraight ? Down.Y : Down.Length(); }
};

/// Turns painter calls into patches, and holds the caches and motion history that span frames.
class Brush {
 public:
  void Begin(int width, int height);
  const DrawList& Frame() const { return _frame; }

  // Drawing state
  Matrix Place;
  float Alpha = 1;
  void SetOwner(const void* owner);
  /// True if the owner has moved since the last frame: it is then not snapped to whole pixels.
  bool IsMoving() { return TraceOf().IsMoving; }
  /// True if the owner's scale has changed since the last frame. Shapes and letters of similar size are then stretched,
  /// to avoid rasterising every frame.
  bool IsGrowing() { return TraceOf().IsGrowing; }

  // From local units to view pixels
  Vec2 PointOf(Vec2 local) const;
  Quad QuadOf(const Rect& area) const;
  /// Snapped to whole pixels, unless moving or rotated. Empty for a negative size.
  Quad SteadyQuadOf(const Rect& area);
  float Scale() const { return Vec2{Place.Up.X, Place.Up.Y}.Length(); }

  /// Sets up a patch that covers the quad; false if it would be invisible.
  bool Prepare(const Quad& quad, const Paint& paint, Patch& patch) const;
  /// Adds the part of the quad that the patch selects. These complete the given patch: copies would cost a good part of
  /// a frame.
  void Add(const Quad& quad, Patch& patch);
  void AddWhole(const Quad& quad, Patch& patch, const Bitmap& source);
  void AddSprite(const Quad& quad, Patch& patch, const Sprite& sprite);
  void AddPicture(const Quad& quad, Patch& patch, const Picture& picture, const PixelBox& part);
  void PrefetchBackdrop(const Picture& picture);
  /// Nine-slice: corners at `scale` pixels per texel, edges stretched along one axis, the centre along both.
  void AddSliced(const Quad& quad, const Patch& whole, const Bitmap& source, const Border& texels, Vec2 scale,
                 bool fillsCenter, bool isCenterPlain);
  void AddLine(std::span<const LinePoint> points);
  /// Lengths are fractions of the font size.
  struct LetterLook {
    float Growth = 0, Softness = 0;
    Vec2 Offset;
  };
  void AddLetter(const TextLayout::Letter& letter, const LetterLook& look, const Gradient& color);

  /// The coverage of a rounded, softened rectangle. The caller shortens long sides and stretches the result.
  const Bitmap& ShapeOf(int width, int height, float radius, float border, float softness);
  /// The size to rasterise at for a given display size.
  float SizeFor(float size, float precision);
  const Bitmap& PixelsOf(const Sprite& sprite, float width, float height);
  const Bitmap& PixelsOf(const Picture& picture, float width, float height);

  void PushClip(const Quad& quad);
  void BeginMask();
  void UseMask();
  void PopMask();

 private:
  // Keys are hashed by their bytes, so they have no padding.
  struct ShapeKey {
    int Width, Height;
    float Radius, Border, Softness;
    bool operator==(const ShapeKey&) const = default;
  };
  struct GlyphKey {
    std::uint64_t Face, Letter;
    Font::Cut Cut;
    bool operator==(const GlyphKey&) const = default;
  };
  static_assert(sizeof(GlyphKey) == 2 * sizeof(std::uint64_t) + sizeof(Font::Cut));
  struct HashKey {
    template <class Key>
    std::size_t operator()(const Key& key) const {
      return HashOf(&key, sizeof key);
    }
  };
  struct Level {
    PixelBox Clip;
    int Mask = -1;
  };
  struct Trace {
    Matrix Place;
    int LastFrame = -1;
    bool IsMoving = false, IsGrowing = false;
  };
  const Trace& TraceOf();
  /// Whether a picture of that size is so much larger than the view that only its visible part should be rendered.
  bool IsBackdropSize(int width, int height) const;
  /// The part at about that size.
  const PictureCopy& CopyOf(const Picture& picture, const PixelBox& part, float width, float height);
  void Add(const Patch& patch);
  const Glyph& GlyphOf(const Font& font, char32_t letter, const Font::Cut& cut);

  DrawList _frame;
  int _width = 0, _height = 0, _number = 0;
  Level _now;
  std::vector<Level> _levels;
  int _openMask = -1;

  const void* _owner = nullptr;
  Trace _trace;  // the owner's
  bool _isTraced = false;
  std::unordered_map<const void*, Trace> _traces;

  PictureCache _pictures;
  Cache<ShapeKey, Bitmap, HashKey> _shapes;
  Cache<GlyphKey, Glyph, HashKey> _glyphs;
};

}  // namespace Engine
