#include "engine/draw/picture.h"

#include <SDL_image.h>

#include <future>

#include "engine/files/resources.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

constexpr int kLargestSide = 16384;
constexpr int kLargestSideOfPhoto = 2048;
constexpr std::int64_t kMostPixels = 64 * 1024 * 1024;
constexpr int kPixelsOfABand = 60'000, kMostBands = 8;

struct Freed {
  void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, Freed>;

SDL_RWops* Source(std::string_view bytes) {
  return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
}

bool IsSize(double width, double height) {
  return width >= 1 && height >= 1 && width <= kLargestSide && height <= kLargestSide && width * height <= kMostPixels;
}

std::uint32_t Premultiplied(std::uint32_t color) {
  const std::uint32_t alpha = color >> 24;
  if (alpha == 255) return color;
  std::uint32_t result = alpha << 24;
  for (int shift = 0; shift < 24; shift += 8) result |= (((color >> shift) & 255) * alpha + 127) / 255 << shift;
  return result;
}

std::uint32_t Plain(std::uint32_t color) {
  const std::uint32_t alpha = color >> 24;
  if (alpha == 255 || alpha == 0) return color;
  std::uint32_t result = alpha << 24;
  for (int shift = 0; shift < 24; shift += 8)
    result |= std::min((((color >> shift) & 255) * 255 + alpha / 2) / alpha, 255u) << shift;
  return result;
}

std::uint32_t Premultiplied(const Color& color) {
  const auto part = [](float value) { return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
  return Premultiplied(part(color.A) << 24 | part(color.R) << 16 | part(color.G) << 8 | part(color.B));
}

/// Takes over a decoded surface, and converts it to the bytes R, G, B, A if it has others.
Surface AsRgba(SDL_Surface* decoded) {
  Surface surface(decoded);
  if (!surface || surface->format->format == SDL_PIXELFORMAT_RGBA32) return surface;
  return Surface(SDL_ConvertSurfaceFormat(decoded, SDL_PIXELFORMAT_RGBA32, 0));
}

/// Decodes a PNG or JPEG into the bytes R, G, B, A. SDL_image mislabels two kinds of pixels: it calls the red, green, blue
/// and lightness of a CMYK JPEG BGRA, and version 2.6 the pairs of grey and alpha of a grey PNG RGB565.
Surface DecodeRgba(std::string_view bytes, const char* kind) {
  Surface decoded(IMG_LoadTyped_RW(Source(bytes), 1, kind));
  const bool isPng = std::string_view(kind) == "PNG";
  const Uint32 mislabelled = isPng ? SDL_PIXELFORMAT_RGB565 : SDL_PIXELFORMAT_BGRA32;
  if (!decoded || decoded->format->format != mislabelled) return AsRgba(decoded.release());
  Surface surface(SDL_CreateRGBSurfaceWithFormat(0, decoded->w, decoded->h, 32, SDL_PIXELFORMAT_RGBA32));
  for (int y = 0; surface && y < surface->h; ++y) {
    const auto* from =
        static_cast<const std::uint8_t*>(decoded->pixels) + static_cast<std::ptrdiff_t>(y) * decoded->pitch;
    auto* to = static_cast<std::uint8_t*>(surface->pixels) + static_cast<std::ptrdiff_t>(y) * surface->pitch;
    for (int x = 0; x < surface->w; ++x, from += isPng ? 2 : 4, to += 4) {
      for (int part = 0; part < 3; ++part) to[part] = isPng ? from[0] : (from[part] * from[3] + 127) / 255;
      to[3] = isPng ? from[1] : 255;
    }
  }
  return surface;
}

/// Copies an RGBA surface into a bitmap of the same width, from the given row on.
void CopyRows(const SDL_Surface& surface, Bitmap& bitmap, int firstRow) {
  std::uint32_t* to = &bitmap.Colors[static_cast<std::size_t>(firstRow) * static_cast<std::size_t>(bitmap.Width)];
  for (int y = 0; y < surface.h; ++y, to += surface.w) {
    const auto* row = static_cast<const std::uint8_t*>(surface.pixels) + static_cast<std::ptrdiff_t>(y) * surface.pitch;
    for (int x = 0; x < surface.w; ++x, row += 4) {
      to[x] = Premultiplied(std::uint32_t{row[3]} << 24 | row[0] << 16 | row[1] << 8 | row[2]);
    }
  }
}

Bitmap FromSurface(Surface surface) {
  if (!surface || !IsSize(surface->w, surface->h)) return {};
  Bitmap bitmap = Bitmap::Unfilled(surface->w, surface->h);
  CopyRows(*surface, bitmap, 0);
  bitmap.Seal();
  return bitmap;
}

/// Rasterises an SVG to fit the size, keeping its aspect ratio.
Surface DrawWholeSvg(const std::string& text, int width, int height) {
  const std::unique_ptr<SDL_RWops, int (*)(SDL_RWops*)> source(Source(text),
                                                               [](SDL_RWops* open) { return SDL_RWclose(open); });
  return AsRgba(IMG_LoadSizedSVG_RW(source.get(), width, height));
}

/// The value of an attribute in an SVG's opening tag.
std::string_view Attribute(std::string_view tag, std::string_view name) {
  for (std::size_t at = tag.find(name); at != std::string_view::npos; at = tag.find(name, at + 1)) {
    const std::size_t equals = at + name.size();
    if (at == 0 || !std::isspace(static_cast<unsigned char>(tag[at - 1])) || tag.substr(equals, 1) != "=") continue;
    const char quote = tag.substr(equals + 1, 1) == "'" ? '\'' : '"';
    const std::size_t end = tag.find(quote, equals + 2);
    if (end != std::string_view::npos) return tag.substr(equals + 2, end - equals - 2);
  }
  return {};
}

/// An SVG's opening tag, without its ">"; empty if the text is not an SVG.
std::string_view SvgTag(std::string_view text) {
  const std::size_t start = text.substr(0, 4096).find("<svg");
  return start == std::string_view::npos ? "" : text.substr(start, text.find('>', start) - start);
}

/// Left, top, width and height; all zero when the tag has none.
std::array<float, 4> ViewBox(std::string_view tag) {
  std::string box(Attribute(tag, "viewBox"));
  std::replace(box.begin(), box.end(), ',', ' ');
  std::vector<float> numbers;
  for (std::string_view part : Split(box, ' ')) {
    if (!part.empty()) numbers.push_back(ParseNumber<float>(part).value_or(0));
  }
  if (numbers.size() != 4) return {};
  return {numbers[0], numbers[1], numbers[2], numbers[3]};
}

/// Whether some lengths are shares of the view box, so that a part of it would look different. In gradients they are
/// shares of what is filled.
bool HasRelativeLengths(std::string_view text) {
  const bool isGradientRelative = text.find("userSpaceOnUse") != std::string_view::npos;
  for (std::size_t at = text.find('%'); at != std::string_view::npos; at = text.find('%', at + 1)) {
    const std::string_view tag = text.substr(text.rfind('<', at) + 1);
    const bool isGradient = tag.starts_with("linearGradient") || tag.starts_with("radialGradient");
    if (isGradient ? isGradientRelative : !tag.starts_with("stop")) return true;
  }
  return false;
}

/// Rasterises a window of an SVG that is scaled to `size`. The rasteriser clears every row once per shape, so a
/// landscape takes most of a second on one thread: the window is drawn in parallel horizontal bands, each with its own
/// view box. Empty if the SVG cannot be split this way.
Bitmap DrawSvgWindow(const std::string& text, Vec2 size, Vec2 corner, int columns, int allRows) {
  const std::string_view tag = SvgTag(text);
  const auto [left, top, boxWidth, boxHeight] = ViewBox(tag);
  const Vec2 unit = Vec2{boxWidth, boxHeight} / size;  // of a pixel
  const bool keepsProportions = boxHeight > 0 && std::abs(boxWidth / unit.Y - size.X) < 3;
  // The rasteriser gives a stroke one width on both axes, so a drawing with strokes cannot be stretched here.
  const bool canStretch = boxWidth > 0 && boxHeight > 0 && text.find("stroke") == std::string::npos;
  if (!(keepsProportions || canStretch) || tag.ends_with('/') || HasRelativeLengths(text)) return {};

  const auto tagEnd = static_cast<std::size_t>(tag.data() + tag.size() - text.data());
  if (text.find("<svg", tagEnd) != std::string::npos) return {};  // a nested one's view box would replace the band's
  const int count = std::clamp(columns * allRows / kPixelsOfABand, 1, std::min(kMostBands, allRows));
  Bitmap bitmap = Bitmap::Unfilled(columns, allRows);
  std::vector<std::future<bool>> bands;
  for (int band = 0; band < count; ++band) {
    const int first = allRows * band / count, rows = allRows * (band + 1) / count - first;
    const Vec2 start = Vec2{left, top} + (corner + Vec2{0, static_cast<float>(first)}) * unit;
    const Vec2 box = Vec2{static_cast<float>(columns), static_cast<float>(rows)} * unit;
    // Of duplicate attributes, the later one wins.
    const std::string attributes =
        Format(R"( viewBox="{0} {1} {2} {3}" width="{4}" height="{5}" preserveAspectRatio="none")", start.X, start.Y,
               box.X, box.Y, columns, rows);
    bands.push_back(std::async(band > 0 ? std::launch::async : std::launch::deferred, [&, attributes, first, rows] {
      const Surface drawn = DrawWholeSvg(std::string(text).insert(tagEnd, attributes), columns, rows);
      if (!drawn || drawn->w != columns || drawn->h != rows) return false;
      CopyRows(*drawn, bitmap, first);
      return true;
    }));
  }
  if (std::ranges::count(bands, false, &std::future<bool>::get) > 0) return {};
  bitmap.Seal();
  return bitmap;
}

Bitmap DrawSvg(const std::string& text, int width, int height) {
  if (width * height >= 2 * kPixelsOfABand) {
    const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    if (Bitmap drawn = DrawSvgWindow(text, size, {}, width, height); drawn.Width) return drawn;
  }
  return FromSurface(DrawWholeSvg(text, width, height));
}

/// An SVG's declared size; zero if the text is not an SVG.
Vec2 SizeOfSvg(std::string_view text) {
  const std::string_view tag = SvgTag(text);
  const auto length = [&](std::string_view name) {
    std::string_view value = Trim(Attribute(tag, name));
    if (value.ends_with("px")) value.remove_suffix(2);
    return ParseNumber<float>(value).value_or(0);
  };
  const Vec2 size{length("width"), length("height")};
  if (size.X > 0 && size.Y > 0) return size;
  const std::array<float, 4> box = ViewBox(tag);
  return {box[2], box[3]};
}

/// "PNG", "JPG", or null for anything else.
const char* KindOfPhoto(std::string_view bytes) {
  return bytes.starts_with("\x89PNG\r\n\x1A\n") ? "PNG" : bytes.starts_with("\xFF\xD8") ? "JPG" : nullptr;
}

/// Checks a PNG or JPEG file before decoding: its declared size must not exhaust memory. A PNG must also have all its
/// chunks, since the decoder does not notice the end of the data and may go on for ever.
bool IsSafeToDecode(std::string_view bytes, int largestSide = kLargestSide) {
  const auto isSound = [&](double width, double height) {
    return IsSize(width, height) && std::max(width, height) <= largestSide;
  };
  const auto number = [&](std::size_t at, std::size_t size) {
    double value = 0;
    for (std::size_t i = 0; i < size; ++i)
      value = value * 256 + static_cast<std::uint8_t>(at + i < bytes.size() ? bytes[at + i] : 0);
    return value;
  };
  if (bytes[0] != '\xFF') {
    const auto isChunk = [&](std::size_t at, std::string_view type) {
      return at + 8 <= bytes.size() && bytes.substr(at + 4, 4) == type;
    };
    std::size_t at = 8;
    if (!isChunk(at, "IHDR") || !isSound(number(16, 4), number(20, 4))) return false;
    while (at < bytes.size() && !isChunk(at, "IEND")) at += 12 + static_cast<std::size_t>(number(at, 4));
    return at < bytes.size();
  }
  for (std::size_t at = 2; at + 9 < bytes.size() && bytes[at] == '\xFF';) {
    const int marker = static_cast<std::uint8_t>(bytes[at + 1]);
    if (marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC) {
      return isSound(number(at + 7, 2), number(at + 5, 2));
    }
    const bool hasLength = marker > 0x01 && (marker < 0xD0 || marker > 0xD7);  // the decoder skips those without
    at += marker == 0xFF ? 1 : 2 + (hasLength ? static_cast<std::size_t>(number(at + 2, 2)) : 0);
  }
  return false;
}

/// An SDL write callback that appends to a string.
std::size_t Append(SDL_RWops* stream, const void* data, std::size_t size, std::size_t count) {
  static_cast<std::string*>(stream->hidden.unknown.data1)->append(static_cast<const char*>(data), size * count);
  return count;
}

}  // namespace

void Picture::Describe(TypeBuilder<Picture>& type) {
  type.Base<Asset>();
}

Picture::Picture(int width, int height, Color color) : _pixels(std::max(width, 1), std::max(height, 1), true) {
  std::fill(_pixels.Colors.begin(), _pixels.Colors.end(), Premultiplied(color));
  _pixels.Seal();
}

Picture::Picture(Bitmap pixels) : _pixels(std::move(pixels)) {}

std::shared_ptr<Picture> Picture::Named(std::string_view name) {
  if (auto found = Resources::Get().Load<Picture>(name)) return found;
  Console::ErrorOnce(Format("There is no picture \"{0}\"", name));
  return Missing();
}

const std::shared_ptr<Picture>& Picture::Missing() {
  static const std::shared_ptr<Picture> missing = [] {
    Bitmap pixels(64, 64, true);
    for (int i = 0; i < 64 * 64; ++i)
      pixels.Colors[static_cast<std::size_t>(i)] = ((i / 8) ^ (i / 512)) & 1 ? 0xFFB9A5CF : 0xFFE6DDF0;
    pixels.Seal();
    auto picture = std::make_shared<Picture>(std::move(pixels));
    picture->Name = "missing";
    return picture;
  }();
  return missing;
}

std::shared_ptr<Picture> Picture::Decode(std::string_view bytes) {
  auto picture = std::make_shared<Picture>();
  return picture->Load(bytes) ? picture : nullptr;
}

std::shared_ptr<Picture> Picture::DecodePhoto(std::string_view bytes) {
  return KindOfPhoto(bytes) && IsSafeToDecode(bytes, kLargestSideOfPhoto) ? Decode(bytes) : nullptr;
}

bool Picture::Load(std::string_view bytes) {
  static const bool isReady = [] {  // once, thread-safe
    // SDL 3 leaks memory if several threads at once are the first to use a pixel format.
    SDL_FreeSurface(SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_RGBA32));
    return IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG) != 0;
  }();
  if (!isReady || bytes.size() > static_cast<std::size_t>(std::numeric_limits<int>::max())) return false;
  if (const char* kind = KindOfPhoto(bytes)) {
    Bitmap pixels = IsSafeToDecode(bytes) ? FromSurface(DecodeRgba(bytes, kind)) : Bitmap();
    if (!pixels.Width) return false;
    _pixels = std::move(pixels);
    _drawing.clear();
    return true;
  }
  const Vec2 size = SizeOfSvg(bytes);
  const bool isComplete = bytes.find("</svg>") != std::string_view::npos || SvgTag(bytes).ends_with('/');
  if (!isComplete || !IsSize(size.X, size.Y)) return false;
  _pixels = {};  // few drawings are ever shown at their own size: Pixels() rasterises it on demand
  _pixels.Width = static_cast<int>(std::lround(size.X));
  _pixels.Height = static_cast<int>(std::lround(size.Y));
  _pixels.Seal();
  _drawing = bytes;
  return true;
}

std::string Picture::EncodePng() const {
  auto plain = Pixels().Colors;
  std::ranges::transform(plain, plain.begin(), &Plain);
  const Surface surface(
      SDL_CreateRGBSurfaceWithFormatFrom(plain.data(), Width(), Height(), 32, Width() * 4, SDL_PIXELFORMAT_ARGB8888));
  std::string bytes;
  SDL_RWops* stream = SDL_AllocRW();
  if (!surface || !stream) throw std::bad_alloc();
  stream->type = SDL_RWOPS_UNKNOWN;
  stream->hidden.unknown.data1 = &bytes;
  stream->write = &Append;
  const int result = IMG_SavePNG_RW(surface.get(), stream, 0);
  SDL_FreeRW(stream);
  if (result != 0) throw std::runtime_error(Format("The picture cannot be written as PNG: {0}", SDL_GetError()));
  return bytes;
}

Color Picture::Pixel(int x, int y) const {
  if (x < 0 || y < 0 || x >= Width() || y >= Height()) return {0, 0, 0, 0};
  const std::uint32_t color =
      Plain(Pixels().Colors[static_cast<std::size_t>(Height() - 1 - y) * static_cast<std::size_t>(Width()) +
                            static_cast<std::size_t>(x)]);
  const auto part = [&](int shift) { return static_cast<float>((color >> shift) & 255) / 255; };
  return {part(16), part(8), part(0), part(24)};
}

void Picture::SetPixel(int x, int y, Color color) {
  if (x < 0 || y < 0 || x >= Width() || y >= Height()) return;
  Rasterise();
  _pixels.Colors[static_cast<std::size_t>(Height() - 1 - y) * static_cast<std::size_t>(Width()) +
                 static_cast<std::size_t>(x)] = Premultiplied(color);
  _drawing.clear();
  _isChanged = true;
}

std::uint64_t Picture::ContentId() const {
  if (std::exchange(_isChanged, false)) _pixels.Seal();
  return _pixels.Id;
}

const Bitmap& Picture::Pixels() const {
  Rasterise();
  if (std::exchange(_isChanged, false)) _pixels.Seal();
  return _pixels;
}

void Picture::Rasterise() const {
  if (_drawing.empty() || !_pixels.Colors.empty()) return;
  Bitmap drawn = DrawSvg(_drawing, Width(), Height());
  if (!drawn.Width) drawn = Bitmap(Width(), Height(), true);
  if (drawn.Width != Width() || drawn.Height != Height()) {
    drawn = drawn.Scaled({0, 0, drawn.Width, drawn.Height}, Width(), Height());
  }
  drawn.Id = _pixels.Id;  // the content is the same, so cached copies stay valid
  _pixels = std::move(drawn);
}

std::shared_ptr<Picture> Picture::Scaled(int width, int height) const {
  auto copy = std::make_shared<Picture>(Render({0, 0, Width(), Height()}, std::max(width, 1), std::max(height, 1)));
  copy->Name = Name;
  return copy;
}

std::shared_ptr<Picture> Picture::Blurred(float radius) const {
  auto copy = std::make_shared<Picture>(Pixels().Blurred(radius));
  copy->Name = Name;
  return copy;
}

Bitmap Picture::RenderWindow(int width, int height, const PixelBox& window) const {
  const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
  const Vec2 corner{static_cast<float>(window.Left), static_cast<float>(window.Top)};
  if (Bitmap drawn = DrawSvgWindow(_drawing, size, corner, window.Width(), window.Height()); drawn.Width) return drawn;
  return Render({0, 0, Width(), Height()}, width, height).Scaled(window, window.Width(), window.Height());
}

Bitmap Picture::Render(const PixelBox& part, int width, int height) const {
  if (_drawing.empty()) return Pixels().Scaled(part, width, height);
  const Vec2 partSize{static_cast<float>(part.Width()), static_cast<float>(part.Height())};
  const Vec2 corner{static_cast<float>(part.Left), static_cast<float>(part.Top)};
  const auto draw = [&](Vec2 scale) {
    const int columns = static_cast<int>(std::lround(partSize.X * scale.X)),
              rows = static_cast<int>(std::lround(partSize.Y * scale.Y));
    return IsSize(columns, rows) ? DrawSvgWindow(_drawing, Size() * scale, corner * scale, columns, rows) : Bitmap();
  };
  const auto resized = [&](const Bitmap& drawn, const PixelBox& area) { return drawn.Scaled(area, width, height); };

  const Vec2 scale = Vec2{static_cast<float>(width), static_cast<float>(height)} / partSize;
  if (Bitmap drawn = draw(scale); drawn.Width) return drawn;
  const float largest = std::max(scale.X, scale.Y);
  if (Bitmap drawn = draw({largest, largest}); drawn.Width) return resized(drawn, {0, 0, drawn.Width, drawn.Height});

  // Some drawings can only be drawn whole.
  const Vec2 full = Size() * largest;
  if (IsSize(full.X, full.Y)) {
    const Bitmap drawn = DrawSvg(_drawing, static_cast<int>(std::ceil(full.X)), static_cast<int>(std::ceil(full.Y)));
    const Vec2 ratio = Vec2{static_cast<float>(drawn.Width), static_cast<float>(drawn.Height)} / Size();
    const Vec2 from = corner * ratio, to = (corner + partSize) * ratio;
    const auto whole = [](float value) { return static_cast<int>(std::lround(value)); };
    const PixelBox area =
        PixelBox{whole(from.X), whole(from.Y), whole(to.X), whole(to.Y)}.Intersect({0, 0, drawn.Width, drawn.Height});
    if (!area.IsEmpty()) return resized(drawn, area);
  }
  return resized(Pixels(), part);
}

}  // namespace Engine
