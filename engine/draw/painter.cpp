/*
 * Turns calls for shapes, sprites, text, lines and meshes into patches, which it records in a
 * frame. Most calls map their area through the current matrix to a Spot in view pixels, snap it,
 * let Prepare fill in colours, bounds and ramps, and then attach texels and add the patch. A ramp
 * is a value that changes linearly over the view, given by its start and its change per pixel to
 * the right and down. Begin resets the frame, the clip and the masks. A clip or mask, once pushed,
 * holds for later patches until PopMask restores the level before it.
 */
#include "engine/draw/painter.h"

#include <cmath>
#include <numbers>

#include "engine/draw/recorder.h"
#include "engine/object/type.h"

namespace Engine {

namespace {

// A shape's bitmap that has not been used for this many frames is dropped at the next check.
constexpr int kKeptFrames = 600;

/// An area on the view: its top left corner and its two sides, in pixels from the view's top left.
struct Spot {
  // Across runs along the top side and Down along the left one, so rotated and skewed areas fit as
  // well. IsStraight means upright and not mirrored.
  Vec2 Corner, Across, Down;
  bool IsStraight = false;

  float Width() const { return Across.Length(); }
  float Height() const { return Down.Length(); }
};

// Premultiplies the colour. Only the opacity is clamped, so a colour channel above 1 keeps its
// extra brightness.
Light LightOf(const Color& color, float alpha) {
  const float share = std::clamp(color.A * alpha, 0.0f, 1.0f);
  return {color.R * share, color.G * share, color.B * share, share};
}

/// Whole pixels, so that edges are sharp; nothing becomes thinner than one.
void Snap(Spot& spot) {
  if (!spot.IsStraight) return;
  // Both ends are rounded, not the size, so areas that share an edge still meet: 10.4 to 15.6
  // becomes 10 to 16. The end must be taken before the corner changes.
  const Vec2 end = spot.Corner + spot.Across + spot.Down;
  spot.Corner = {std::round(spot.Corner.X), std::round(spot.Corner.Y)};
  spot.Across = {std::max(1.0f, std::round(end.X) - spot.Corner.X), 0};
  spot.Down = {0, std::max(1.0f, std::round(end.Y) - spot.Corner.Y)};
}

/// Part of a shape along one side, and the texels that it shows: places of texel centres.
struct Piece {
  float From = 0, To = 1, FirstTexel = 0, LastTexel = 0;
};

/// Three pieces of a side `length` long whose ends keep their width.
void Slice(float length, float start, float end, float scale, int firstTexel, int texels, Piece (&pieces)[3]) {
  // Ends that do not fit are shrunk together: two ends of 8 on a side of 10 get the factor 0.625
  // and take 5 each. The lower limit avoids dividing by zero when there are no ends.
  const float shrink = std::min(1.0f, length / std::max((start + end) * scale, 1e-3f));
  const float from = start * scale * shrink / length, to = 1 - end * scale * shrink / length;
  const auto first = static_cast<float>(firstTexel), count = static_cast<float>(texels);
  // The ends run from texel edge to texel edge, the middle from texel centre to texel centre, so
  // that stretching it does not blend in texels of the ends. With 19 texels and ends of 9, these
  // are -0.5 to 8.5, 9 to 9, and 9.5 to 18.5.
  pieces[0] = {0, from, first - 0.5f, first + start - 0.5f};
  pieces[1] = {from, to, first + start, first + count - end - 1};
  pieces[2] = {to, 1, first + count - end - 0.5f, first + count - 0.5f};
  // Ends that together take up the whole source leave no texel for the middle; it then stays on
  // one place instead of running backwards.
  if (pieces[1].LastTexel < pieces[1].FirstTexel) pieces[1].LastTexel = pieces[1].FirstTexel;
}

// Maps the share of the side to texels, so that From yields FirstTexel and To yields LastTexel.
// The piece must not be empty, which AddSliced checks beforehand.
Ramp Texels(const Ramp& place, const Piece& piece) {
  const float step = (piece.LastTexel - piece.FirstTexel) / (piece.To - piece.From);
  return place * step + (piece.FirstTexel - piece.From * step);
}

// The clamp comes first, because converting a float beyond the range of int is undefined.
int Whole(float value) {
  return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
}

}  // namespace

void Describe(EnumBuilder<FillMethod>& values) {
  using enum FillMethod;
  values.Values<None, Horizontal, Vertical, Radial90, Radial180, Radial360>();
}

std::size_t Painter::Recorder::HashShape::operator()(const ShapeKey& key) const {
  std::uint64_t hash = 0;
  for (int value : {key.Width, key.Height, key.Radius, key.Border, key.Softness}) {
    hash = (hash ^ static_cast<std::uint32_t>(value)) * 0x9E3779B97F4A7C15ull;
    // Multiplication carries only towards higher bits; this brings them back down, so the low bits
    // depend on the whole value too.
    hash ^= hash >> 32;
  }
  return hash;
}

void Painter::Recorder::Begin(int width, int height) {
  Frame.Clear();
  Renditions.NextFrame();
  // Old shapes are looked for only every 60th frame, so one may stay a little longer than
  // kKeptFrames.
  if (++Number % 60 == 0) {
    std::erase_if(Shapes, [&](const auto& shape) { return shape.second.LastFrame < Number - kKeptFrames; });
  }
  Width = width;
  Height = height;
  // The clip starts as the whole view, and -1 stands for no mask. Levels left open in the last
  // frame are dropped with the lists below.
  Now = {{0, 0, width, height}, -1};
  Levels.clear();
  OpenMasks.clear();
}

const Bitmap& Painter::Recorder::FindShape(const ShapeKey& key) {
  ShapeEntry& entry = Shapes[key];
  entry.LastFrame = Number;
  // A new entry has no width yet. Callers must ask for at least one pixel, or the shape would be
  // drawn anew each time.
  if (entry.Pixels.Width) return entry.Pixels;
  // Lengths in the key are whole quarter pixels, so nearly equal shapes share a bitmap.
  const auto length = [](int quarters) { return static_cast<float>(quarters) / 4; };
  const float softness = length(key.Softness), radius = length(key.Radius), border = length(key.Border);
  Bitmap& pixels = entry.Pixels = Bitmap(key.Width, key.Height, false);
  const Vec2 half = Vec2{static_cast<float>(key.Width), static_cast<float>(key.Height)} / 2;
  const Vec2 inner = half - Vec2{1, 1} * (softness / 2 + radius);  // between the centres of the round corners
  for (int y = 0; y < key.Height; ++y) {
    for (int x = 0; x < key.Width; ++x) {
      const Vec2 from{std::abs(static_cast<float>(x) + 0.5f - half.X) - inner.X,
                      std::abs(static_cast<float>(y) + 0.5f - half.Y) - inner.Y};
      // The signed distance from the pixel's centre to the outline, negative inside. In a 20 by 20
      // shape with radius 4, the pixel at column 0, row 10 gets 3.5 - 4 = -0.5, which makes it
      // fully covered below.
      const float distance = Vec2{std::max(from.X, 0.0f), std::max(from.Y, 0.0f)}.Length() +
                             std::min(std::max(from.X, from.Y), 0.0f) - radius;
      // Coverage at a depth inside the edge, one half on the edge itself. A hard edge fades over
      // one pixel, a soft one over `softness` pixels along a smooth curve that starts and ends
      // flat.
      const auto inside = [&](float depth) {
        if (softness <= 1) return std::clamp(depth + 0.5f, 0.0f, 1.0f);
        const float share = std::clamp(depth / softness + 0.5f, 0.0f, 1.0f);
        return share * share * (3 - 2 * share);
      };
      // A border is the shape less the same shape moved inwards by the border's width, which
      // leaves a ring.
      const float coverage = inside(-distance) - (border > 0 ? inside(-distance - border) : 0);
      pixels.Coverage[static_cast<std::size_t>(y * key.Width + x)] =
          static_cast<std::uint8_t>(std::clamp(coverage, 0.0f, 1.0f) * 255 + 0.5f);
    }
  }
  pixels.Seal();
  return pixels;
}

/// The part of a painter's work that only this file knows.
struct Painting {
  Painter::Recorder& Recorder;
  const Matrix& Place;
  float Alpha;

  // Local y points up and the view's y down, so a place is subtracted from the view's height and
  // the top left corner is the one with the greatest local y.
  Spot SpotOf(const Rect& area) const {
    const auto point = [&](Vec2 local) {
      const Vec3 place = Place * Vec3(local);
      return Vec2{place.X, static_cast<float>(Recorder.Height) - place.Y};
    };
    Spot spot;
    spot.Corner = point({area.X, area.Y + area.Height});
    spot.Across = point(area.High()) - spot.Corner;
    spot.Down = point(area.Low()) - spot.Corner;
    // Deviations below 0.02 pixels count as rounding errors. Mirrored areas are not straight, so
    // Snap leaves them alone.
    spot.IsStraight =
        std::abs(spot.Across.Y) < 0.02f && std::abs(spot.Down.X) < 0.02f && spot.Across.X > 0 && spot.Down.Y > 0;
    return spot;
  }

  /// A patch all over a spot; false when nothing of it would be seen.
  bool Prepare(const Spot& spot, const Paint& paint, Patch& patch) const {
    // The signed area of the parallelogram; mirrored spots make it negative. The negated
    // comparison also turns away NaN.
    const float area = spot.Across.X * spot.Down.Y - spot.Across.Y * spot.Down.X;
    if (!(std::abs(area) > 1e-3f) || !std::isfinite(area)) return false;
    const Light colors[] = {LightOf(paint.Color.TopLeft, Alpha), LightOf(paint.Color.TopRight, Alpha),
                            LightOf(paint.Color.BottomLeft, Alpha), LightOf(paint.Color.BottomRight, Alpha)};
    // Below 1/512, an opacity would round to 0 of 255.
    if (std::max({colors[0].A, colors[1].A, colors[2].A, colors[3].A}) < 1.0f / 512) return false;
    std::copy(std::begin(colors), std::end(colors), patch.Colors);
    patch.IsPlain = colors[0] == colors[1] && colors[0] == colors[2] && colors[0] == colors[3];
    patch.Overbright = paint.Overbright;
    patch.IsGrey = paint.IsGrey;
    patch.IsAdditive = paint.IsAdditive;
    patch.Mask = Recorder.Now.Mask;

    const Vec2 other = spot.Corner + spot.Across + spot.Down;
    const auto [low, high] =
        std::minmax({spot.Corner.X, other.X, spot.Corner.X + spot.Across.X, spot.Corner.X + spot.Down.X});
    const auto [top, bottom] =
        std::minmax({spot.Corner.Y, other.Y, spot.Corner.Y + spot.Across.Y, spot.Corner.Y + spot.Down.Y});
    const auto down = [](float value) { return Whole(std::floor(value)); };
    // About a pixel wider than the spot, as room for smooth edges, with right and bottom
    // exclusive: 10 to 20 becomes 9 to 21.
    patch.Bounds = PixelBox{down(low - 0.5f), down(top - 0.5f), down(high + 1.5f), down(bottom + 1.5f)}.Intersect(
        Recorder.Now.Clip);
    if (patch.Bounds.IsEmpty()) return false;

    // Ramps start at the centre of the view's first pixel, hence the half.
    const auto ramp = [&](float right, float downwards) {
      const Vec2 first = Vec2{0.5f, 0.5f} - spot.Corner;
      return Ramp{first.X * right + first.Y * downwards, right, downwards};
    };
    // S and T are the shares of the way across and down, found by inverting the two sides as a
    // matrix. On a straight spot 200 wide, S grows by 1/200 per pixel to the right. The signed
    // area keeps this right for mirrored spots.
    patch.S = ramp(spot.Down.Y / area, -spot.Down.X / area);
    patch.T = ramp(-spot.Across.Y / area, spot.Across.X / area);
    // The distance between opposite sides, which in a skewed spot is less than the length of a
    // side.
    patch.Width = std::abs(area) / std::max(spot.Height(), 1e-3f);
    patch.Height = std::abs(area) / std::max(spot.Width(), 1e-3f);
    const auto isWhole = [](float value) { return std::abs(value - std::round(value)) < 0.01f; };
    // Edges that lie exactly on pixel borders need no smoothing.
    patch.IsSmooth =
        !(spot.IsStraight && isWhole(spot.Corner.X) && isWhole(spot.Corner.Y) && isWhole(other.X) && isWhole(other.Y));
    return true;
  }

  // While a mask is open, patches become part of the mask instead of the picture.
  void Add(const Patch& patch) const {
    (Recorder.OpenMasks.empty() ? Recorder.Frame.Patches : Recorder.Frame.MaskPatches).push_back(patch);
  }

  void AddWhole(Patch& patch, const Bitmap& source) const {
    patch.Source = &source;
    patch.Texels = {0, 0, source.Width, source.Height};
    // Texel centres lie at whole numbers, so the source reaches from -0.5 to width - 0.5.
    patch.U = patch.S * static_cast<float>(source.Width) + -0.5f;
    patch.V = patch.T * static_cast<float>(source.Height) + -0.5f;
    Add(patch);
  }

  /// Nine pieces: corners as they are, sides stretched one way, the middle both ways.
  void AddSliced(const Patch& whole, const Bitmap& source, const Border& border, float scale, bool fillsCenter,
                 bool isCenterPlain) const {
    Piece across[3], down[3];
    Slice(whole.Width, border.Left, border.Right, scale, 0, source.Width, across);
    Slice(whole.Height, border.Top, border.Bottom, scale, 0, source.Height, down);
    for (int row = 0; row < 3; ++row) {
      for (int column = 0; column < 3; ++column) {
        const bool isCenter = row == 1 && column == 1;
        const Piece &x = across[column], &y = down[row];
        // Pieces without width or height are left out; Texels would divide by nearly zero for
        // them.
        if ((isCenter && !fillsCenter) || x.To - x.From < 1e-6f || y.To - y.From < 1e-6f) continue;
        Patch patch = whole;
        patch.Left = x.From, patch.Right = x.To, patch.Top = y.From, patch.Bottom = y.To;
        // A plain middle gets no source and so shows the bare colour, which fits where the texels
        // there are fully covered.
        if (!isCenter || !isCenterPlain) {
          patch.Source = &source;
          patch.Texels = {0, 0, source.Width, source.Height};
          patch.U = Texels(whole.S, x);
          patch.V = Texels(whole.T, y);
        }
        Add(patch);
      }
    }
  }

  /// Turns a share into the pieces of the plane that show.
  static bool Cut(const Fill& fill, Patch& patch) {
    const float amount = std::clamp(fill.Amount, 0.0f, 1.0f);
    if (fill.Method == FillMethod::None || amount >= 1) return true;
    if (amount <= 0) return false;
    // Origin 0 fills from the left, others from the right: 0.3 from the right keeps 0.7 to 1.
    if (fill.Method == FillMethod::Horizontal) {
      (fill.Origin == 0 ? patch.Right : patch.Left) = fill.Origin == 0 ? amount : 1 - amount;
      return true;
    }
    // Here origin 0 is the bottom. T runs downwards, so 0.3 from the bottom also keeps 0.7 to 1.
    if (fill.Method == FillMethod::Vertical) {
      (fill.Origin == 0 ? patch.Top : patch.Bottom) = fill.Origin == 0 ? 1 - amount : amount;
      return true;
    }
    // Where the hand turns, how far each way its half of the area reaches, and where it starts: degrees clockwise from
    // above
    struct Dial {
      Vec2 Center, Stretch;
      float Start;
    };
    static constexpr Dial kQuarters[] = {
        {{0, 1}, {1, 1}, 0}, {{0, 0}, {1, 1}, 90}, {{1, 0}, {1, 1}, 180}, {{1, 1}, {1, 1}, 270}};
    static constexpr Dial kHalves[] = {
        {{0.5f, 1}, {2, 1}, 270}, {{0, 0.5f}, {1, 2}, 0}, {{0.5f, 0}, {2, 1}, 90}, {{1, 0.5f}, {1, 2}, 180}};
    static constexpr Dial kWholes[] = {{{0.5f, 0.5f}, {1, 1}, 180},
                                       {{0.5f, 0.5f}, {1, 1}, 90},
                                       {{0.5f, 0.5f}, {1, 1}, 0},
                                       {{0.5f, 0.5f}, {1, 1}, 270}};
    const int origin = std::clamp(fill.Origin, 0, 3);
    const float full = fill.Method == FillMethod::Radial90    ? 90.0f
                       : fill.Method == FillMethod::Radial180 ? 180.0f
                                                              : 360.0f;
    const Dial& dial = (fill.Method == FillMethod::Radial90    ? kQuarters
                        : fill.Method == FillMethod::Radial180 ? kHalves
                                                               : kWholes)[origin];
    float from = dial.Start, to = dial.Start + full * amount;
    // Against the clock, the far end stays fixed and the start moves: a quarter turn from 0 filled
    // by 0.25 runs from 67.5 to 90 degrees.
    if (!fill.IsClockwise) {
      to = dial.Start + full;
      from = to - full * amount;
    }
    // Above 0 on the clockwise side of a hand at that angle, counted in pixels
    const auto side = [&](float degrees, float sign) {
      const float radians = degrees * std::numbers::pi_v<float> / 180;
      const float x = std::sin(radians) * dial.Stretch.Y * sign, y = std::cos(radians) * dial.Stretch.X * sign;
      Ramp ramp;
      ramp.Right = patch.T.Right * x + patch.S.Right * y;
      ramp.Down = patch.T.Down * x + patch.S.Down * y;
      ramp.Start = (patch.T.Start - dial.Center.Y) * x + (patch.S.Start - dial.Center.X) * y;
      return ramp * (1 / std::max(std::hypot(ramp.Right, ramp.Down), 1e-9f));
    };
    patch.CutA = side(from, 1);
    patch.CutB = side(to, -1);
    // Two half planes bound the sector. Up to 180 degrees, a pixel must lie in both: 0 to 90 is
    // where 0 to 180 and -90 to 90 overlap. Beyond that, either will do: 0 to 270 is 0 to 180
    // joined with 90 to 270.
    patch.Cuts = full * amount <= 180 ? Patch::Cut::Both : Patch::Cut::Either;
    return true;
  }
};

Painter::Painter() : _recorder(std::make_unique<Recorder>()) {}
Painter::~Painter() = default;

void Painter::Draw(const Rect& area, const Shape& shape, const Paint& paint) {
  const Painting painting{*_recorder, _place, _alpha};
  // Corners cannot be rounder than half the shorter side.
  const float radius = std::clamp(shape.Radius, 0.0f, std::min(area.Width, area.Height) / 2);
  // A plain rectangle needs no bitmap, only a coloured patch.
  if (radius <= 0 && shape.Border <= 0 && shape.Softness <= 0) {
    Spot spot = painting.SpotOf(area);
    Snap(spot);
    Patch patch;
    if (painting.Prepare(spot, paint, patch)) painting.Add(patch);
    return;
  }
  // A soft edge lies half outside and half inside the area, so the spot grows by half the softness
  // on each side.
  const float reach = shape.Softness / 2;
  Spot spot = painting.SpotOf({area.X - reach, area.Y - reach, area.Width + 2 * reach, area.Height + 2 * reach});
  Snap(spot);
  Patch patch;
  if (!painting.Prepare(spot, paint, patch)) return;
  // Measured after snapping, so that radius and border fit the size that is really drawn.
  const float scale = spot.Width() / std::max(area.Width + 2 * reach, 1e-3f);
  const auto quarters = [&](float length) { return Whole(length * scale * 4); };
  const int corner = static_cast<int>(std::ceil((radius + std::max(shape.Softness, shape.Border + reach)) * scale)) + 1;
  // The bitmap holds just the corners and one texel between them, and the pieces stretch it to any
  // size: a corner of 9 gives 19 texels for a side of 19 pixels or more. A smaller shape gets a
  // bitmap of its own size.
  const int width = std::min(Whole(std::ceil(patch.Width)), 2 * corner + 1),
            height = std::min(Whole(std::ceil(patch.Height)), 2 * corner + 1);
  if (width < 1 || height < 1) return;
  const Bitmap& pixels =
      _recorder->FindShape({width, height, quarters(radius), quarters(shape.Border), quarters(shape.Softness)});
  // The two ends always leave exactly one texel for the middle: 19 splits into 9, 1 and 9, and 10
  // into 5, 1 and 4.
  const Border border{static_cast<float>(width / 2), static_cast<float>(height / 2),
                      static_cast<float>((width - 1) / 2), static_cast<float>((height - 1) / 2)};
  // With a border the middle is empty and left out. Without one it is fully covered, so it can do
  // without texels.
  painting.AddSliced(patch, pixels, border, 1, shape.Border <= 0, true);
}

void Painter::Draw(const Sprite& sprite, const Rect& area, const Paint& paint, const Fill& fill) {
  if (!sprite.Picture) return;
  const Painting painting{*_recorder, _place, _alpha};
  Spot spot = painting.SpotOf(area);
  Snap(spot);
  Patch patch;
  // Cut comes before the lookup below, so a sprite filled to 0 asks for no resampled picture.
  if (!painting.Prepare(spot, paint, patch) || !Painting::Cut(fill, patch)) return;
  painting.AddWhole(
      patch, _recorder->Renditions.Find(*sprite.Picture, PartOf(sprite), Whole(spot.Width()), Whole(spot.Height())));
}

// The sprite's area counts from the bottom, a PixelBox from the top: in a picture 100 high, an
// area at 10 with height 20 becomes rows 70 to 90. The box is widened to at least one pixel before
// it is limited to the picture.
PixelBox Painter::PartOf(const Sprite& sprite) {
  const Rect area = sprite.Area();
  const int height = sprite.Picture->Height();
  PixelBox part{Whole(area.X), height - Whole(area.Y + area.Height), Whole(area.X + area.Width),
                height - Whole(area.Y)};
  part.Right = std::max(part.Right, part.Left + 1);
  part.Bottom = std::max(part.Bottom, part.Top + 1);
  return part.Intersect({0, 0, sprite.Picture->Width(), height});
}

void Painter::DrawSliced(const Sprite& sprite, const Rect& area, const Paint& paint, float scale, bool fillsCenter) {
  if (!sprite.Picture) return;
  const Painting painting{*_recorder, _place, _alpha};
  Spot spot = painting.SpotOf(area);
  Snap(spot);
  Patch patch;
  if (!painting.Prepare(spot, paint, patch)) return;
  const float factor = scale * spot.Width() / std::max(area.Width, 1e-3f);  // pixels of the view for one of the picture
  const PixelBox part = PartOf(sprite);
  const Bitmap& pixels =
      _recorder->Renditions.Find(*sprite.Picture, part, std::max(1, Whole(static_cast<float>(part.Width()) * factor)),
                                 std::max(1, Whole(static_cast<float>(part.Height()) * factor)));
  // The borders are converted to texels of the resampled picture, one of which is one view pixel,
  // so AddSliced gets a scale of 1.
  const auto side = [&](float length) { return std::round(length * factor); };
  const Border border{side(sprite.Border.Left), side(sprite.Border.Bottom), side(sprite.Border.Right),
                      side(sprite.Border.Top)};
  painting.AddSliced(patch, pixels, border, 1, fillsCenter, false);
}

void Painter::DrawTiled(const Sprite& sprite, const Rect& area, const Paint& paint, float scale) {
  if (!sprite.Picture) return;
  const Painting painting{*_recorder, _place, _alpha};
  Spot spot = painting.SpotOf(area);
  Snap(spot);
  Patch patch;
  if (!painting.Prepare(spot, paint, patch)) return;
  const float factor = scale * spot.Width() / std::max(area.Width, 1e-3f);
  const PixelBox part = PartOf(sprite);
  const Bitmap& pixels =
      _recorder->Renditions.Find(*sprite.Picture, part, std::max(1, Whole(static_cast<float>(part.Width()) * factor)),
                                 std::max(1, Whole(static_cast<float>(part.Height()) * factor)));
  patch.Source = &pixels;
  patch.Texels = {0, 0, pixels.Width, pixels.Height};
  patch.Repeats = true;
  // One texel per view pixel, so the tile keeps its size and the area only decides how many fit.
  patch.U = patch.S * spot.Width() + -0.5f;
  // T - 1 is 0 at the bottom and negative above. In an area 100 high with tiles of 30, whole tiles
  // stack upwards from the bottom and the cut one is at the top.
  patch.V = (patch.T + -1) * spot.Height() + -0.5f;  // the first row stands at the bottom
  painting.Add(patch);
}

void Painter::Draw(const Picture& picture, const Rect& area, const Rect& part, const Paint& paint) {
  const Painting painting{*_recorder, _place, _alpha};
  Spot spot = painting.SpotOf(area);
  Snap(spot);
  Patch patch;
  if (!painting.Prepare(spot, paint, patch) || part.Width == 0 || part.Height == 0) return;
  // The whole picture is resampled so that the part fits the spot: half a picture on 100 pixels
  // asks for 200. A negative width or height mirrors, hence the absolute values.
  const Bitmap& pixels = _recorder->Renditions.Find(picture, {0, 0, picture.Width(), picture.Height()},
                                                    std::max(1, Whole(spot.Width() / std::abs(part.Width))),
                                                    std::max(1, Whole(spot.Height() / std::abs(part.Height))));
  const auto width = static_cast<float>(pixels.Width), height = static_cast<float>(pixels.Height);
  patch.Source = &pixels;
  patch.Texels = {0, 0, pixels.Width, pixels.Height};
  patch.U = patch.S * (part.Width * width) + (part.X * width - 0.5f);
  // The part counts from the bottom, the texels from the top: the lowest quarter starts at 0.75 of
  // the height.
  patch.V = patch.T * (part.Height * height) + ((1 - part.Y - part.Height) * height - 0.5f);
  // Tolerance for rounding errors, so that a part that just fills the picture does not count as
  // repeating.
  constexpr float kBeyond = 1e-4f;
  patch.Repeats =
      part.X < -kBeyond || part.Y < -kBeyond || part.X + part.Width > 1 + kBeyond || part.Y + part.Height > 1 + kBeyond;
  painting.Add(patch);
}

void Painter::Draw(const Sprite& sprite, Vec2 center, Vec2 size, float degrees, const Paint& paint) {
  const Matrix before = _place;
  // Moves the origin to the centre, so the sprite turns around its middle. The matrix must be put
  // back afterwards, or later calls would be turned as well.
  _place = before * Matrix::Of(center, Rotation::FromAngles({0, 0, degrees}), {1, 1, 1});
  Draw(sprite, {-size.X / 2, -size.Y / 2, size.X, size.Y}, paint);
  _place = before;
}

void Painter::Draw(const TextLayout& text, const TextLook& look) {
  const Painting painting{*_recorder, _place, _alpha};
  // The length of the matrix's up axis: view pixels for one local unit.
  const float scale = Vec2{_place.Up.X, _place.Up.Y}.Length();
  const auto draw = [&](const TextLayout::Letter& letter, float growth, float softness, Vec2 offset,
                        const Gradient& color) {
    // Rounded to quarter pixels, so that close sizes give equal cuts: 16.2 becomes 16.25. The
    // negated comparison below also turns away NaN.
    const float size = std::round(letter.Size * scale * 4) / 4;
    if (!(size >= 1) || size > 2000) return;
    // The baseline lies above the cell's lower edge by the descent.
    const Vec2 pen = letter.Cell.Low() + Vec2{0, letter.Font->Descent() * letter.Size} + offset;
    // A unit square at the pen shows where the pen lands and how long and in which direction a
    // local unit runs on the view.
    const Spot unit = painting.SpotOf({pen.X, pen.Y, 1, 1});
    const Vec2 start = unit.Corner + unit.Down;  // the pen on the view
    // Growth and softness are shares of the font size, rounded to eighths of a pixel: 0.03 at size
    // 20 is 0.6 and becomes 0.625.
    Font::Cut cut{size, 0, std::round(growth * size * 8) / 8, std::round(softness * size * 8) / 8};
    // The fraction of the pen's place goes into the glyph: 12.6 gives quarter 2, and the spot
    // below starts from pixel 12. Upright text thus keeps one texel per pixel and still has fine
    // spacing.
    if (unit.IsStraight) cut.Quarter = Whole(std::floor((start.X - std::floor(start.X)) * 4));
    const Glyph& glyph = letter.Font->Draw(letter.Code, cut);
    if (!glyph.Pixels.Width) return;
    const auto left = static_cast<float>(glyph.Left), top = static_cast<float>(glyph.Top);
    const auto width = static_cast<float>(glyph.Pixels.Width), height = static_cast<float>(glyph.Pixels.Height);
    Spot spot;
    spot.IsStraight = unit.IsStraight;
    if (unit.IsStraight) {
      spot = {{std::floor(start.X) + left, std::round(start.Y) + top}, {width, 0}, {0, height}, true};
    } else {
      // The sides of one glyph pixel on the view. Dividing by the rounded size instead of the
      // exact one keeps the letter's true size.
      const Vec2 across = unit.Across / (letter.Size > 0 ? size / letter.Size : 1),
                 down = unit.Down / (letter.Size > 0 ? size / letter.Size : 1);
      spot = {start + across * left + down * top, across * width, down * height, false};
    }
    Patch patch;
    if (painting.Prepare(spot, {color}, patch)) painting.AddWhole(patch, glyph.Pixels);
  };
  // Pictures within the text get neither shadow nor outline, and letters without ink are passed
  // over.
  const auto isDrawn = [](const TextLayout::Letter& letter) {
    return letter.Font && !letter.Picture && letter.Ink.Width > 0;
  };
  // Shadows for the whole text come first, then the outlines, then the letters, so that no
  // letter's shadow or outline covers its neighbour. The shadow grows by the outline's width as
  // well, to match the outlined letter.
  if (look.ShadowColor.A > 0) {
    for (const TextLayout::Letter& letter : text.Letters()) {
      if (isDrawn(letter))
        draw(letter, look.ShadowGrowth + look.OutlineWidth, look.ShadowSoftness, look.ShadowOffset * letter.Size,
             look.ShadowColor);
    }
  }
  if (look.OutlineWidth > 0) {
    for (const TextLayout::Letter& letter : text.Letters()) {
      if (isDrawn(letter)) draw(letter, look.OutlineWidth, 0, {}, look.OutlineColor);
    }
  }
  for (const TextLayout::Letter& letter : text.Letters()) {
    Gradient color = look.Color;
    if (letter.HasColor) {  // its own colour; the text's opacity holds for all
      color = letter.Color;
      color.TopLeft.A *= look.Color.TopLeft.A, color.TopRight.A *= look.Color.TopRight.A;
      color.BottomLeft.A *= look.Color.BottomLeft.A, color.BottomRight.A *= look.Color.BottomRight.A;
    }
    if (letter.Picture) {
      // An untinted picture keeps its own colours and takes over only the opacity, that of the top
      // left corner.
      Draw(*letter.Picture, letter.Cell, {letter.IsTinted ? color : Gradient(Color{1, 1, 1, color.TopLeft.A})});
    } else if (isDrawn(letter)) {
      draw(letter, 0, 0, {}, color);
    }
  }
}

void Painter::DrawLine(std::span<const LinePoint> points) {
  if (points.size() < 2) return;
  const Painting painting{*_recorder, _place, _alpha};
  const float scale = Vec2{_place.Up.X, _place.Up.Y}.Length();
  Patch patch;
  patch.What = Patch::Kind::Line;
  patch.Mask = _recorder->Now.Mask;
  std::vector<PatchPoint>& all = _recorder->Frame.Points;
  // The patch refers to its points by index, since the shared list may move in memory as it grows.
  patch.FirstPoint = static_cast<int>(all.size());
  patch.PointCount = static_cast<int>(points.size());
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (const LinePoint& point : points) {
    // An area without size maps to a single place.
    const Vec2 place = painting.SpotOf({point.Position.X, point.Position.Y, 0, 0}).Corner;
    const float radius = point.Width * scale / 2;
    all.push_back({place, radius, LightOf(point.Color, _alpha)});
    // One pixel more than the radius, for the soft edge.
    const Vec2 reach{radius + 1, radius + 1};
    low = {std::min(low.X, place.X - reach.X), std::min(low.Y, place.Y - reach.Y)};
    high = {std::max(high.X, place.X + reach.X), std::max(high.Y, place.Y + reach.Y)};
  }
  patch.Bounds =
      PixelBox{Whole(std::floor(low.X)), Whole(std::floor(low.Y)), Whole(std::ceil(high.X)), Whole(std::ceil(high.Y))}
          .Intersect(_recorder->Now.Clip);
  if (!patch.Bounds.IsEmpty()) painting.Add(patch);
}

void Painter::DrawMesh(std::span<const Vertex> vertices, std::span<const std::uint16_t> triangles,
                       const Picture* picture) {
  const Painting painting{*_recorder, _place, _alpha};
  // Left over indices that make no full triangle are ignored, and a triangle that points past the
  // vertices is skipped.
  for (std::size_t at = 0; at + 2 < triangles.size(); at += 3) {
    if (std::max({triangles[at], triangles[at + 1], triangles[at + 2]}) >= vertices.size()) continue;
    const Vertex &a = vertices[triangles[at]], &b = vertices[triangles[at + 1]], &c = vertices[triangles[at + 2]];
    const auto place = [&](const Vertex& vertex) {
      return painting.SpotOf({vertex.Position.X, vertex.Position.Y, 0, 0}).Corner;
    };
    const Vec2 corner = place(a);
    Patch patch;
    // The triangle is half of a parallelogram with a at its corner, b at the end of Across and c
    // at the end of Down. S and T are then the weights of b and c.
    if (!painting.Prepare({corner, place(b) - corner, place(c) - corner, false}, {{a.Color, b.Color, c.Color, c.Color}},
                          patch))
      continue;
    // The fourth corner's colour continues the other three evenly, so blending four corners gives
    // the plain blend of three: 0.2, 0.5 and 0.4 lead to 0.7. It may leave the range 0 to 1, but
    // lies outside the triangle.
    const auto beyond = [](float first, float second, float third) { return second + third - first; };
    const Light &first = patch.Colors[0], &second = patch.Colors[1], &third = patch.Colors[2];
    patch.Colors[3] = {beyond(first.R, second.R, third.R), beyond(first.G, second.G, third.G),
                       beyond(first.B, second.B, third.B), beyond(first.A, second.A, third.A)};
    // Smooth edges would show as seams where triangles meet.
    patch.IsSmooth = false;
    patch.IsTriangle = true;
    if (picture) {
      patch.Source = &picture->Pixels();
      patch.Texels = {0, 0, picture->Width(), picture->Height()};
      // Adds the texture's change towards b and c, weighted by S and T, to its value at a, and
      // then converts to texel centres.
      const auto texture = [&](float start, float right, float down, float size) {
        return Ramp{patch.S.Start * right + patch.T.Start * down, patch.S.Right * right + patch.T.Right * down,
                    patch.S.Down * right + patch.T.Down * down} *
                   size +
               (start * size - 0.5f);
      };
      patch.U = texture(a.Texture.X, b.Texture.X - a.Texture.X, c.Texture.X - a.Texture.X,
                        static_cast<float>(picture->Width()));
      // Texture y counts upwards and rows downwards, so the start is flipped and the differences
      // change sign.
      patch.V = texture(1 - a.Texture.Y, a.Texture.Y - b.Texture.Y, a.Texture.Y - c.Texture.Y,
                        static_cast<float>(picture->Height()));
    }
    painting.Add(patch);
  }
}

void Painter::PushClip(const Rect& area) {
  const Painting painting{*_recorder, _place, 1};
  Spot spot = painting.SpotOf(area);
  // The clip is an upright box, so a turned or mirrored area becomes a mask instead. Either way
  // exactly one level is added, and PopMask ends both.
  if (!spot.IsStraight) {
    BeginMask();
    // The mask is drawn at full opacity. The painter's current alpha would otherwise fade what is
    // clipped a second time.
    const float alpha = std::exchange(_alpha, 1.0f);
    Draw(area, {});
    _alpha = alpha;
    UseMask();
    return;
  }
  _recorder->Levels.push_back(_recorder->Now);
  const Vec2 end = spot.Corner + spot.Across + spot.Down;
  // Intersecting means that an inner clip can only narrow the outer one.
  _recorder->Now.Clip =
      _recorder->Now.Clip.Intersect({Whole(spot.Corner.X), Whole(spot.Corner.Y), Whole(end.X), Whole(end.Y)});
}

void Painter::BeginMask() {
  _recorder->Levels.push_back(_recorder->Now);
  _recorder->OpenMasks.push_back(static_cast<int>(_recorder->Frame.MaskPatches.size()));
  // The mask's own patches are recorded without the outer mask; UseMask links that as the parent
  // instead.
  _recorder->Now.Mask = -1;
}

// Closes the mask begun last and applies it to what follows. Levels pushed since BeginMask must be
// popped before, because the top level is taken for the one that BeginMask saved.
void Painter::UseMask() {
  if (_recorder->OpenMasks.empty()) return;
  PatchMask mask;
  mask.FirstPatch = _recorder->OpenMasks.back();
  mask.PatchCount = static_cast<int>(_recorder->Frame.MaskPatches.size()) - mask.FirstPatch;
  mask.Parent = _recorder->Levels.back().Mask;
  _recorder->OpenMasks.pop_back();
  // Brings back the clip from before the mask. The level stays on the stack, so that PopMask can
  // later remove the mask as well.
  _recorder->Now = _recorder->Levels.back();
  _recorder->Now.Mask = static_cast<int>(_recorder->Frame.Masks.size());
  _recorder->Frame.Masks.push_back(mask);
}

void Painter::PopMask() {
  // A call too many is ignored.
  if (_recorder->Levels.empty()) return;
  _recorder->Now = _recorder->Levels.back();
  _recorder->Levels.pop_back();
}

}  // namespace Engine
