/*
 * Translates drawing calls in local coordinates into patches of a frame; no pixel of the view is
 * touched here. An area is placed with QuadOf() or SteadyQuadOf(), Prepare() fills in colours and
 * the ramps across the quad, and the Add methods attach a source bitmap, work out the bounds and
 * file the patch under the current clip and mask. Scaled pictures, letters and rounded shapes come
 * from caches, and patches keep plain pointers to them, so those bitmaps have to outlast the
 * frame. Begin() has to come first; clips and masks share one stack and must nest.
 */
#include "engine/draw/render/brush.h"

#include <cmath>

namespace Engine {

namespace {

constexpr float kFaintest = 1.0f / 512;                      // lower opacity is invisible
constexpr float kLargestLetter = 2000, kLetterStep = 0.25f;  // in pixels

constexpr float kLargestCachedSide = 4096;  // of a cached picture; larger ones are stretched
constexpr int kLargestBackdrop = 8192;

/// Rounds up to one of three sizes per doubling.
float NearSize(float size) {
  // For a size of 21, log2 times 3 is 13.18, which goes up to 14 and gives 25.4; sizes from 20.3
  // to 25.4 thus share one step. The 0.01 lets a size that is already on a step, such as 16, stay
  // there despite rounding errors.
  return std::exp2(std::ceil(std::log2(size) * 3 - 0.01f) / 3);
}

PremultipliedColor WithOpacity(const Color& color, float alpha) {
  const float share = std::clamp(color.A * alpha, 0.0f, 1.0f);
  const auto part = [&](float value) { return std::clamp(value, 0.0f, 1.0f) * share; };
  return {part(color.R), part(color.G), part(color.B), share};
}

int Whole(float value) {
  return static_cast<int>(std::lround(std::clamp(value, -1e6f, 1e6f)));
}
int Down(float value) {  // much faster than std::floor
  // The limits keep the cast defined. std::max returns its first argument when the comparison
  // fails, so in this order NaN ends up as -1e6 too.
  value = std::min(std::max(-1e6f, value), 1e6f);
  const int whole = static_cast<int>(value);
  return whole - (value < static_cast<float>(whole));
}
int Up(float value) {
  return -Down(-value);
}
bool IsWhole(float value) {
  return std::abs(value - static_cast<float>(Down(value + 0.5f))) < 0.004f;
}

/// The pixel range between two edges of a piece. An outer edge includes every pixel it touches; an inner one splits
/// pixels by their centres.
void PixelsBetween(float from, float to, bool isFirst, bool isLast, int& low, int& high) {
  constexpr float kTouch = 0.004f;
  // An inner edge at 10.3 gives 10 both as the end of one piece and as the start of the next, so
  // no pixel is drawn twice or left out. An outer end at 20.3 gives 21, but kTouch keeps one at
  // 20.001 from claiming another pixel.
  low = isFirst ? Down(from + kTouch) : Up(from - 0.5f);
  high = isLast ? Up(to - kTouch) : Up(to - 0.5f);
}

/// One slice along an axis, and its texel range in texel-centre coordinates.
struct Piece {
  float From = 0, To = 1, FirstTexel = 0, LastTexel = 0;
};

/// Splits a side of `length` pixels into three slices. The ends are `start` and `end` texels, at `scale` pixels each.
void Slice(float length, float start, float end, float scale, int texels, Piece (&pieces)[3]) {
  // Ends that do not fit shrink together: for 60 pixels and two ends of 40 texels at scale 1,
  // shrink is 0.75 and they meet at 0.5, with nothing left for the middle.
  const float shrink = std::min(scale, length / std::max(start + end, 1e-3f));
  const float from = start * shrink / length, to = 1 - end * shrink / length, count = static_cast<float>(texels);
  pieces[0] = {0, from, -0.5f, start - 0.5f};
  // The middle runs from texel centre to texel centre, so stretching it blends in nothing of the
  // ends. With 32 texels and ends of 10 it spans 10 to 21. If no texel is left between the ends,
  // it stays on a single one.
  pieces[1] = {from, to, start, std::max(start, count - end - 1)};
  pieces[2] = {to, 1, count - end - 0.5f, count - 0.5f};
}

Ramp TexelsOf(const Ramp& place, const Piece& piece) {
  // The piece must have a length, which AddSliced() ensures by skipping narrow ones first.
  const float step = (piece.LastTexel - piece.FirstTexel) / (piece.To - piece.From);
  return place * step + (piece.FirstTexel - piece.From * step);
}

PixelBox WholeOf(const Picture& picture) {
  return {0, 0, picture.Width(), picture.Height()};
}

PixelBox PartOf(const Sprite& sprite) {
  const Rect area = sprite.Area();
  const int width = sprite.Picture->Width(), height = sprite.Picture->Height();
  // Sprite areas count from the bottom, texel rows from the top: in a picture 64 high, an area
  // from 16 to 32 becomes rows 32 to 48. The clamps leave at least one texel, even for an area
  // that is empty or lies outside.
  const int left = std::clamp(Whole(area.X), 0, width - 1),
            top = std::clamp(height - Whole(area.Y + area.Height), 0, height - 1);
  return {left, top, std::clamp(Whole(area.X + area.Width), left + 1, width),
          std::clamp(height - Whole(area.Y), top + 1, height)};
}

}  // namespace

void Brush::Begin(int width, int height) {
  _frame.Clear();
  _pictures.NextFrame();
  _shapes.NextFrame();
  _glyphs.NextFrame();
  // A trace that missed the previous frame no longer counts as known in TraceOf(), so dropping it
  // loses nothing, and owners that are gone do not pile up.
  if (++_number % 64 == 0) {
    std::erase_if(_traces, [&](const auto& trace) { return trace.second.LastFrame < _number - 1; });
  }
  _width = width;
  _height = height;
  _now = {{0, 0, width, height}, -1};
  _levels.clear();
  _openMask = -1;
  Place = {};
  Alpha = 1;
  SetOwner(nullptr);
}

void Brush::SetOwner(const void* owner) {
  _owner = owner;
  _isTraced = owner == nullptr;
  _trace = {};
}

Vec2 Brush::PointOf(Vec2 local) const {
  const Vec3 place = Place * Vec3(local);
  return {place.X, static_cast<float>(_height) - place.Y};
}

Quad Brush::QuadOf(const Rect& area) const {
  Quad quad;
  quad.Corner = PointOf({area.X, area.Y + area.Height});
  quad.Across = PointOf(area.High()) - quad.Corner;
  quad.Down = PointOf(area.Low()) - quad.Corner;
  // Turned and mirrored quads are not straight. A slant below 0.02 pixels is removed, so that
  // straight quads can be handled by their edges alone.
  quad.IsStraight =
      std::abs(quad.Across.Y) < 0.02f && std::abs(quad.Down.X) < 0.02f && quad.Across.X > 0 && quad.Down.Y > 0;
  if (quad.IsStraight) quad.Across.Y = quad.Down.X = 0;
  return quad;
}

// Compares Place with the owner's place in the previous frame. The lookup happens once after
// SetOwner(), so Place must be set before it; LastFrame keeps a second lookup in the same frame
// from comparing the place with itself. An owner that was missing in the previous frame counts as
// resting, however far it has jumped.
const Brush::Trace& Brush::TraceOf() {
  if (std::exchange(_isTraced, true)) return _trace;
  Trace& trace = _traces[_owner];
  if (trace.LastFrame != _number) {
    const bool isKnown = trace.LastFrame == _number - 1;
    const auto flat = [](const Matrix& place) {
      return std::array{place.Origin.Flat(), place.Right.Flat(), place.Up.Flat()};
    };
    const auto grows = [&](Vec3 Matrix::*axis) {
      const float before = (trace.Place.*axis).Flat().Length(), now = (Place.*axis).Flat().Length();
      return std::abs(now - before) > 1e-4f * before;
    };
    trace.IsMoving = isKnown && flat(trace.Place) != flat(Place);
    trace.IsGrowing = trace.IsMoving && (grows(&Matrix::Right) || grows(&Matrix::Up));
    trace.Place = Place;
    trace.LastFrame = _number;
  }
  return _trace = trace;
}

Quad Brush::SteadyQuadOf(const Rect& area) {
  if (area.Width < 0 || area.Height < 0) return {};
  Quad quad = QuadOf(area);
  if (IsMoving() || !quad.IsStraight) return quad;
  // Round edges, not sizes, so that adjacent areas stay adjacent.
  const Vec2 end = quad.Corner + quad.Across + quad.Down;
  quad.Corner = {std::round(quad.Corner.X), std::round(quad.Corner.Y)};
  // Areas from 10.4 to 20.6 and from 20.6 to 30.4 become 10 to 21 and 21 to 30. Thin areas keep at
  // least one pixel.
  quad.Across.X = std::max(1.0f, std::round(end.X) - quad.Corner.X);
  quad.Down.Y = std::max(1.0f, std::round(end.Y) - quad.Corner.Y);
  return quad;
}

bool Brush::Prepare(const Quad& quad, const Paint& paint, Patch& patch) const {
  const float area = quad.Across.X * quad.Down.Y - quad.Across.Y * quad.Down.X;
  // Written as a negation so that NaN is refused too. A mirrored quad has a negative area and is
  // still drawn.
  if (!(std::abs(area) > 1e-3f) || !std::isfinite(area)) return false;
  const PremultipliedColor colors[] = {
      WithOpacity(paint.Color.TopLeft, Alpha), WithOpacity(paint.Color.TopRight, Alpha),
      WithOpacity(paint.Color.BottomLeft, Alpha), WithOpacity(paint.Color.BottomRight, Alpha)};
  if (std::max({colors[0].A, colors[1].A, colors[2].A, colors[3].A}) < kFaintest) return false;
  std::copy(std::begin(colors), std::end(colors), patch.Colors);
  patch.IsPlain = colors[0] == colors[1] && colors[0] == colors[2] && colors[0] == colors[3];
  patch.Overbright = paint.Overbright;
  patch.IsGrey = paint.IsGrey;
  patch.IsAdditive = paint.IsAdditive;

  // A ramp holds its value at the centre of the view's first pixel and its change per pixel to the
  // right and down. For a corner at 10, 20 and a size of 100 by 50, S starts at -0.095 and grows
  // by 0.01, which makes 0.005 at pixel 10, half a pixel inside the left edge.
  const auto ramp = [&](float right, float downwards) {
    const Vec2 first = Vec2{0.5f, 0.5f} - quad.Corner;
    return Ramp{first.X * right + first.Y * downwards, right, downwards};
  };
  patch.S = ramp(quad.Down.Y / area, -quad.Down.X / area);
  patch.T = ramp(-quad.Across.Y / area, quad.Across.X / area);
  patch.Width = std::abs(area) / std::max(quad.Height(), 1e-3f);
  patch.Height = std::abs(area) / std::max(quad.Width(), 1e-3f);
  return true;
}

void Brush::Add(const Quad& quad, Patch& patch) {
  const bool hasLeft = patch.Left <= 0, hasRight = patch.Right >= 1, hasTop = patch.Top <= 0,
             hasBottom = patch.Bottom >= 1;
  PixelBox& box = patch.Bounds;
  patch.IsStraight = quad.IsStraight;
  if (quad.IsStraight) {
    const auto x = [&](float share) { return quad.Corner.X + quad.Across.X * share; };
    const auto y = [&](float share) { return quad.Corner.Y + quad.Down.Y * share; };
    const float left = x(patch.Left), right = x(patch.Right), top = y(patch.Top), bottom = y(patch.Bottom);
    PixelsBetween(left, right, hasLeft, hasRight, box.Left, box.Right);
    PixelsBetween(top, bottom, hasTop, hasBottom, box.Top, box.Bottom);
    // Softening is needed only where an outer edge cuts through a pixel. Inner edges do not count,
    // as PixelsBetween() gives each of their pixels to one side.
    patch.IsSmooth = !((!hasLeft || IsWhole(left)) && (!hasRight || IsWhole(right)) && (!hasTop || IsWhole(top)) &&
                       (!hasBottom || IsWhole(bottom)));
  } else {
    const auto corner = [&](float s, float t) { return quad.Corner + quad.Across * s + quad.Down * t; };
    const Vec2 corners[] = {corner(patch.Left, patch.Top), corner(patch.Right, patch.Top),
                            corner(patch.Left, patch.Bottom), corner(patch.Right, patch.Bottom)};
    const auto [left, right] = std::minmax({corners[0].X, corners[1].X, corners[2].X, corners[3].X});
    const auto [top, bottom] = std::minmax({corners[0].Y, corners[1].Y, corners[2].Y, corners[3].Y});
    // Only a rough box, with half a pixel more for the soft edges; the ramps tell which of its
    // pixels are inside.
    box = {Down(left - 0.5f), Down(top - 0.5f), Up(right + 0.5f), Up(bottom + 0.5f)};
    patch.IsSmooth = hasLeft || hasRight || hasTop || hasBottom;
  }
  Add(patch);
}

void Brush::Add(const Patch& patch) {
  const PixelBox bounds = patch.Bounds.Intersect(_now.Clip);
  if (bounds.IsEmpty()) return;
  std::vector<Patch>& patches =
      _openMask < 0 ? _frame.Patches : _frame.Masks[static_cast<std::size_t>(_openMask)].Patches;
  Patch& added = patches.emplace_back(patch);
  added.Bounds = bounds;
  added.Mask = _now.Mask;
  // Source is a pointer and Mask an index, and both can stay the same while the content behind
  // them changes. The content's own id and hash are therefore mixed into Outside.
  if (added.Source) added.Outside ^= added.Source->Id * 0x9E3779B97F4A7C15ull;
  if (added.Mask >= 0) added.Outside ^= _frame.Masks[static_cast<std::size_t>(added.Mask)].Hash;
}

void Brush::AddWhole(const Quad& quad, Patch& patch, const Bitmap& source) {
  patch.Source = &source;
  // Texels are counted from their centres, so the rim of the first one, where S is 0, lies at
  // -0.5.
  patch.U = patch.S * static_cast<float>(source.Width) + -0.5f;
  patch.V = patch.T * static_cast<float>(source.Height) + -0.5f;
  Add(quad, patch);
}

void Brush::AddSprite(const Quad& quad, Patch& patch, const Sprite& sprite) {
  AddPicture(quad, patch, *sprite.Picture, PartOf(sprite));
}

bool Brush::IsBackdropSize(int width, int height) const {
  return (width > _width * 5 / 4 || height > _height * 5 / 4) && std::max(width, height) <= kLargestBackdrop;
}

void Brush::PrefetchBackdrop(const Picture& picture) {
  // The picture is scaled to cover the view and centred: 4000 by 1500 in a view of 1920 by 1080
  // gets the factor 0.72, thus 2880 by 1080, of which columns 480 to 2400 are wanted. AddPicture()
  // asks for the same window only if the picture is shown just like that.
  const Vec2 fit = Vec2{static_cast<float>(_width), static_cast<float>(_height)} / picture.Size();
  PictureWish wish{picture.ContentId(), WholeOf(picture), picture.Size() * std::max(fit.X, fit.Y)};
  const int left = (wish.Width() - _width) / 2, top = (wish.Height() - _height) / 2;
  wish.Window = {left, top, left + _width, top + _height};
  if (IsBackdropSize(wish.Width(), wish.Height())) _pictures.Prefetch(picture, wish);
}

void Brush::AddPicture(const Quad& quad, Patch& patch, const Picture& picture, const PixelBox& part) {
  const PictureCopy* copy = nullptr;
  if (const int width = Whole(quad.Width()), height = Whole(quad.Height());
      quad.IsStraight && IsBackdropSize(width, height) && part == WholeOf(picture)) {
    const int left = Whole(quad.Corner.X), top = Whole(quad.Corner.Y);
    // This is the view as seen from the scaled picture: with the left edge at -400, a view 1920
    // wide shows columns 400 to 2320. Only when the picture fills the whole view is a copy of just
    // this window used.
    const PixelBox seen = PixelBox{-left, -top, _width - left, _height - top}.Intersect({0, 0, width, height});
    if (seen.Width() == _width && seen.Height() == _height)
      copy = &_pictures.Find(picture, {picture.ContentId(), part, {quad.Width(), quad.Height()}, seen});
  }
  if (!copy) copy = &CopyOf(picture, part, quad.Width(), quad.Height());
  patch.Source = &copy->Pixels;
  // copy->Width is the size of the whole scaled part, while Pixels begin at the window, so the
  // window's corner has to be taken off.
  patch.U = patch.S * static_cast<float>(copy->Width) + (-0.5f - static_cast<float>(copy->Window.Left));
  patch.V = patch.T * static_cast<float>(copy->Height) + (-0.5f - static_cast<float>(copy->Window.Top));
  Add(quad, patch);
}

void Brush::AddSliced(const Quad& quad, const Patch& whole, const Bitmap& source, const Border& texels, Vec2 scale,
                      bool fillsCenter, bool isCenterPlain) {
  Piece across[3], down[3];
  Slice(whole.Width, texels.Left, texels.Right, scale.X, source.Width, across);
  Slice(whole.Height, texels.Top, texels.Bottom, scale.Y, source.Height, down);
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      const bool isCenter = row == 1 && column == 1;
      const Piece &x = across[column], &y = down[row];
      Patch patch = whole;  // may already be cut
      // Sides between 0 and 1 count as inner ones in Add(), so they are not softened and
      // neighbouring pieces show no seam.
      patch.Left = std::max(whole.Left, x.From), patch.Right = std::min(whole.Right, x.To);
      patch.Top = std::max(whole.Top, y.From), patch.Bottom = std::min(whole.Bottom, y.To);
      if ((isCenter && !fillsCenter) || patch.Right - patch.Left < 1e-6f || patch.Bottom - patch.Top < 1e-6f) continue;
      if (!isCenter || !isCenterPlain) {
        patch.Source = &source;
        patch.U = TexelsOf(whole.S, x);
        patch.V = TexelsOf(whole.T, y);
      }
      Add(quad, patch);
    }
  }
}

void Brush::AddLine(std::span<const LinePoint> points) {
  if (points.size() < 2) return;
  Patch patch;
  patch.What = Patch::Kind::Line;
  // Points are referred to by index, since _frame.Points can move when it grows. Lines do not pass
  // through Prepare(), so Alpha goes into the points' colours here.
  patch.FirstPoint = static_cast<int>(_frame.Points.size());
  patch.PointCount = static_cast<int>(points.size());
  Vec2 low{1e6f, 1e6f}, high{-1e6f, -1e6f};
  for (const LinePoint& point : points) {
    const Vec2 place = PointOf(point.Position);
    const float radius = point.Width * Scale() / 2, reach = radius + 1;
    _frame.Points.push_back({place, radius, WithOpacity(point.Color, Alpha)});
    low = {std::min(low.X, place.X - reach), std::min(low.Y, place.Y - reach)};
    high = {std::max(high.X, place.X + reach), std::max(high.Y, place.Y + reach)};
  }
  patch.Bounds = {Down(low.X), Down(low.Y), Up(high.X), Up(high.Y)};
  patch.Outside =
      HashOf(&_frame.Points[static_cast<std::size_t>(patch.FirstPoint)], points.size() * sizeof(PatchPoint));
  Add(patch);
}

void Brush::AddLetter(const TextLayout::Letter& letter, const LetterLook& look, const Gradient& color) {
  const float wanted = letter.Size * Scale();
  if (!(wanted >= 1) || wanted > kLargestLetter) return;
  // A square as high as the font size whose upper left corner is the pen
  const float baseline = letter.Cell.Y + letter.Font->Descent() * letter.Size;
  const Quad square = QuadOf({letter.Cell.X + look.Offset.X * letter.Size, baseline + (look.Offset.Y - 1) * letter.Size,
                              letter.Size, letter.Size});
  const Vec2 pen = square.Corner;
  Font::Cut cut;
  cut.Size = SizeFor(wanted, kLetterStep);
  // Clamped: larger values are a mistake and would take seconds or minutes to rasterise
  cut.Growth = std::round(std::clamp(look.Growth, -0.25f, 0.25f) * cut.Size * 4) / 4;
  cut.Softness = std::round(std::clamp(look.Softness, 0.0f, 1.0f) * cut.Size * 4) / 4;
  const auto isAsMade = [&](float side) { return std::abs(side - cut.Size) <= kLetterStep; };
  // An upright letter within a quarter pixel of the cut's size is copied without stretching. It is
  // then drawn for one of four positions inside a pixel: a pen at 10.6 takes quarter 2 and starts
  // at 10. Other letters are stretched and keep the exact pen.
  const bool isExact = square.IsStraight && isAsMade(square.Across.X) && isAsMade(square.Down.Y);
  if (isExact) cut.Quarter = static_cast<int>((pen.X - std::floor(pen.X)) * 4);
  const Glyph& glyph = GlyphOf(*letter.Font, letter.Code, cut);
  if (!glyph.Pixels.Width) return;
  const Vec2 start{static_cast<float>(glyph.Left), static_cast<float>(glyph.Top)};
  const Vec2 size{static_cast<float>(glyph.Pixels.Width), static_cast<float>(glyph.Pixels.Height)};
  Quad quad;
  if (isExact) {
    // A baseline on whole pixels is sharper, but rounding it during motion would make the letter
    // jerk.
    quad = {Vec2{std::floor(pen.X), IsMoving() ? pen.Y : std::round(pen.Y)} + start, {size.X, 0}, {0, size.Y}, true};
  } else {
    const Vec2 across = square.Across / cut.Size, down = square.Down / cut.Size;
    quad = {pen + across * start.X + down * start.Y, across * size.X, down * size.Y, square.IsStraight};
  }
  Patch patch;
  if (Prepare(quad, {color}, patch)) AddWhole(quad, patch, glyph.Pixels);
}

const Bitmap& Brush::ShapeOf(int width, int height, float radius, float border, float softness) {
  const auto rounded = [](float length) { return std::round(length * 4) / 4; };
  // The shape below is computed from the rounded key, not from the arguments, so that equal keys
  // stand for equal pixels.
  const ShapeKey key{width, height, rounded(radius), rounded(border), rounded(softness)};
  if (const Bitmap* known = _shapes.Find(key)) return *known;
  Bitmap pixels(width, height, false);
  const Vec2 half = Vec2{static_cast<float>(width), static_cast<float>(height)} / 2;
  const float fade = std::max(key.Softness, 1.0f);
  const Vec2 inner = half - Vec2{1, 1} * (key.Softness / 2 + key.Radius);  // between the centres of the round corners
  const auto inside = [&](float depth) {
    const float share = std::clamp(depth / fade + 0.5f, 0.0f, 1.0f);
    return key.Softness > 1 ? share * share * (3 - 2 * share) : share;
  };
  // One quarter; the others mirror it.
  for (int y = 0; y < (height + 1) / 2; ++y) {
    for (int x = 0; x < (width + 1) / 2; ++x) {
      const Vec2 from = half - Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} - inner;
      // This is how far the pixel's centre lies inside the outline, negative outside. For 40 by 40
      // with radius 8 and no softness, the left column halfway down has from.X 7.5, so a depth of
      // 0.5 and full coverage; the corner pixel has a depth of -2.6 and none.
      const float depth = key.Radius - Vec2{std::max(from.X, 0.0f), std::max(from.Y, 0.0f)}.Length() -
                          std::min(std::max(from.X, from.Y), 0.0f);
      // Taking away the same shape shrunk by the border leaves a ring.
      const float coverage = inside(depth) - (key.Border > 0 ? inside(depth - key.Border) : 0);
      for (const int row : {y, height - 1 - y}) {
        for (const int column : {x, width - 1 - x}) {
          pixels.Coverage[static_cast<std::size_t>(row * width + column)] =
              static_cast<std::uint8_t>(coverage * 255 + 0.5f);
        }
      }
    }
  }
  pixels.Seal();
  return _shapes.Add(key, std::move(pixels));
}

const Glyph& Brush::GlyphOf(const Font& font, char32_t letter, const Font::Cut& cut) {
  // The cut is part of the key, so its lengths should come rounded, as from AddLetter(); otherwise
  // each slight change of size would draw another glyph.
  const GlyphKey key{reinterpret_cast<std::uintptr_t>(font.Identity()), letter, cut};
  const Glyph* known = _glyphs.Find(key);
  return known ? *known : _glyphs.Add(key, font.Draw(letter, cut));
}

float Brush::SizeFor(float size, float precision) {
  // While something grows, its size stays on a few coarse steps, so that pixels are stretched
  // instead of made anew in each frame.
  if (IsGrowing()) size = NearSize(size);
  return std::max(1.0f, std::round(size / precision)) * precision;
}

const Bitmap& Brush::PixelsOf(const Sprite& sprite, float width, float height) {
  return CopyOf(*sprite.Picture, PartOf(sprite), width, height).Pixels;
}

const Bitmap& Brush::PixelsOf(const Picture& picture, float width, float height) {
  return CopyOf(picture, WholeOf(picture), width, height).Pixels;
}

const PictureCopy& Brush::CopyOf(const Picture& picture, const PixelBox& part, float width, float height) {
  // 8192 by 2048 becomes 4096 by 1024, which keeps the proportions. AddPicture() reads the copy's
  // own size and so stretches it over the quad.
  const float factor = std::min(1.0f, kLargestCachedSide / std::max({width, height, 1.0f}));
  PictureWish wish{picture.ContentId(), part, Vec2{width, height} * factor};
  wish.Window = {0, 0, wish.Width(), wish.Height()};
  return _pictures.Find(picture, wish);
}

void Brush::PushClip(const Quad& quad) {
  _levels.push_back(_now);
  // Two opposite corners stand for the whole quad, so it should be straight. Intersecting lets an
  // inner clip only narrow the outer one.
  const Vec2 end = quad.Corner + quad.Across + quad.Down;
  _now.Clip = _now.Clip.Intersect({Whole(quad.Corner.X), Whole(quad.Corner.Y), Whole(end.X), Whole(end.Y)});
}

void Brush::BeginMask() {
  if (_openMask >= 0) throw std::logic_error("A mask is being drawn already");
  _openMask = static_cast<int>(_frame.MaskCount++);
  // Existing entries are used again along with their memory. The reference below must be taken
  // after this, since adding an entry can move the others.
  if (_frame.Masks.size() < _frame.MaskCount) _frame.Masks.emplace_back();
  PatchMask& mask = _frame.Masks[static_cast<std::size_t>(_openMask)];
  mask.Patches.clear();
  mask.Parent = _now.Mask;
  _levels.push_back(_now);
  // The mask's own patches are drawn without a mask; the surrounding one is kept as Parent
  // instead. The clip stays in force.
  _now.Mask = -1;
}

void Brush::UseMask() {
  if (_openMask < 0) throw std::logic_error("No mask was begun");
  PatchMask& mask = _frame.Masks[static_cast<std::size_t>(_openMask)];
  mask.Hash = mask.Parent < 0 ? 1 : _frame.Masks[static_cast<std::size_t>(mask.Parent)].Hash;
  for (const Patch& patch : mask.Patches) mask.Hash = (mask.Hash ^ patch.Hash()) * 0x9E3779B97F4A7C15ull;
  // The level is read but left on the stack, so that PopMask() can return to what was set before
  // BeginMask(). Clips pushed inside the mask must be gone by now, or the wrong level is on top.
  _now = _levels.back();
  _now.Mask = std::exchange(_openMask, -1);
}

void Brush::PopMask() {
  if (_levels.empty()) throw std::logic_error("There is no mask to take away");
  _now = _levels.back();
  _levels.pop_back();
}

}  // namespace Engine
