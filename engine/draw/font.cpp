#include "engine/draw/font.h"

#include <SDL_ttf.h>

#include <cstdlib>

#include "engine/files/file.h"
#include "engine/files/mapped_file.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

constexpr int kMeasure = 1000;  // the size at which letters are measured

struct Closed {
  void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using OpenFont = std::unique_ptr<TTF_Font, Closed>;

/// From memory: given a path, the library seeks and reads for every glyph. Null if the file is no font.
OpenFont OpenAt(const MappedFile& file, int size) {
  SDL_RWops* source = SDL_RWFromConstMem(file.Bytes().data(), static_cast<int>(file.Bytes().size()));
  return OpenFont(source ? TTF_OpenFontRW(source, 1, size) : nullptr);
}

/// Every font file of the system, by its name in lower case without extension.
const std::map<std::string, Path>& SystemFonts() {
  static const std::map<std::string, Path> fonts = [] {
    const auto setting = [](const char* name, std::string otherwise) {
      const char* value = std::getenv(name);
      return value && *value ? std::string(value) : otherwise;
    };
    const std::string home = setting("HOME", "");
    std::vector<Path> folders{Path(home) / ".fonts", Path(setting("XDG_DATA_HOME", home + "/.local/share")) / "fonts"};
    const std::string shared = setting("XDG_DATA_DIRS", "/usr/local/share:/usr/share");
    for (std::string_view folder : Split(shared, ':')) folders.push_back(Path(folder) / "fonts");
    std::map<std::string, Path> found;
    for (const Path& folder : folders) {
      std::error_code error;
      for (auto entry = std::filesystem::recursive_directory_iterator(folder, error);
           entry != std::filesystem::recursive_directory_iterator(); entry.increment(error)) {
        const std::string extension = ToLower(entry->path().extension().string());
        if (extension == ".ttf" || extension == ".otf")
          found.try_emplace(ToLower(entry->path().stem().string()), entry->path());
      }
    }
    return found;
  }();
  return fonts;
}

Path FileOf(const std::string& family, const std::string& weight) {
  const auto& fonts = SystemFonts();
  std::string name = ToLower(family);
  std::erase(name, ' ');
  for (const std::string& stem : {name + "-" + ToLower(weight), name + "-regular", name}) {
    if (const auto found = fonts.find(stem); found != fonts.end()) return found->second;
  }
  const auto near = fonts.lower_bound(name + "-");
  return near != fonts.end() && near->first.starts_with(name + "-") ? near->second : Path();
}

/// Dilates the coverage by `growth` pixels.
Bitmap Grown(const Bitmap& glyph, float growth) {
  const int reach = static_cast<int>(std::ceil(growth));
  Bitmap result(glyph.Width, glyph.Height, false);
  for (int dy = -reach; dy <= reach; ++dy) {
    for (int dx = -reach; dx <= reach; ++dx) {
      const int share = static_cast<int>(
          std::clamp(growth + 1 - std::hypot(static_cast<float>(dx), static_cast<float>(dy)), 0.0f, 1.0f) * 256);
      if (share == 0) continue;
      for (int y = std::max(0, -dy); y < std::min(glyph.Height, glyph.Height - dy); ++y) {
        const int left = std::max(0, -dx), right = std::min(glyph.Width, glyph.Width - dx);
        const std::uint8_t* from = &glyph.Coverage[static_cast<std::size_t>((y + dy) * glyph.Width)] + dx;
        std::uint8_t* to = &result.Coverage[static_cast<std::size_t>(y * glyph.Width)];
        for (int x = left; x < right; ++x) to[x] = std::max(to[x], static_cast<std::uint8_t>(from[x] * share >> 8));
      }
    }
  }
  return result;
}

}  // namespace

struct Font::Face {
  explicit Face(const Path& file) : File(file), Measuring(OpenAt(File, kMeasure)), Drawing(OpenAt(File, 32)) {
    if (!Measuring || !Drawing) return;
    TTF_SetFontHinting(Measuring.get(), TTF_HINTING_NONE);
    TTF_SetFontHinting(Drawing.get(), TTF_HINTING_NONE);
    Ascent = static_cast<float>(TTF_FontAscent(Measuring.get())) / kMeasure;
    Descent = static_cast<float>(-TTF_FontDescent(Measuring.get())) / kMeasure;
  }

  struct Measures {
    float Advance = 0;
    Rect Ink;
  };
  const Measures& Measure(char32_t letter) {
    const auto [at, isNew] = Letters.try_emplace(letter);
    if (isNew && Measuring) {
      int left = 0, right = 0, low = 0, high = 0, advance = 0;
      TTF_GlyphMetrics32(Measuring.get(), letter, &left, &right, &low, &high, &advance);
      const auto share = [](int length) { return static_cast<float>(length) / kMeasure; };
      at->second = {share(advance), {share(left), share(low), share(right - left), share(high - low)}};
    }
    return at->second;
  }

  int WidthOf(const std::u32string& letters) const {
    std::string text;
    for (char32_t letter : letters) {
      if (letter < 0x10000) {
        text += ToUtf8(static_cast<char16_t>(letter));
      } else {
        const char16_t pair[] = {static_cast<char16_t>(0xD7C0 + (letter >> 10)),
                                 static_cast<char16_t>(0xDC00 + (letter & 0x3FF))};
        text += ToUtf8(std::u16string_view(pair, 2));
      }
    }
    int width = 0, height = 0;
    TTF_SizeUTF8(Measuring.get(), text.c_str(), &width, &height);
    return width;
  }

  /// Coverage of a plain letter with `margin` empty pixels around.
  Glyph Render(char32_t letter, const Cut& cut, int margin);

  MappedFile File;
  OpenFont Measuring, Drawing;
  float Ascent = 1, Descent = 0.25f;
  float DrawnSize = 0;
  std::unordered_map<char32_t, Measures> Letters;
  std::unordered_map<std::uint64_t, float> Kernings;
};

Glyph Font::Face::Render(char32_t letter, const Cut& cut, int margin) {
  Glyph glyph;
  glyph.Size = cut.Size;
  if (!Drawing) return glyph;
  // Rendered at four times the width: each column is a quarter pixel, for subpixel positioning.
  if (DrawnSize != cut.Size) {
    const auto dots = static_cast<unsigned>(std::lround(cut.Size * 72));
    TTF_SetFontSizeDPI(Drawing.get(), 1, dots * 4, dots);
    DrawnSize = cut.Size;
  }
  int left = 0, right = 0, low = 0, high = 0, advance = 0;
  TTF_GlyphMetrics32(Drawing.get(), letter, &left, &right, &low, &high, &advance);
  const std::unique_ptr<SDL_Surface, void (*)(SDL_Surface*)> surface(
      TTF_RenderGlyph32_Blended(Drawing.get(), letter, {255, 255, 255, 255}), &SDL_FreeSurface);
  if (!surface || right <= left || high <= low) return glyph;
  const int pen = std::max(0, -left), baseline = TTF_FontAscent(Drawing.get());  // where these lie in the surface
  const auto coverage = [&](int x, int y) {  // x in quarter pixels from the pen, y from the baseline
    x += pen, y += baseline;
    if (x < 0 || y < 0 || x >= surface->w || y >= surface->h) return 0u;
    const auto* row =
        static_cast<const std::uint8_t*>(surface->pixels) + static_cast<std::ptrdiff_t>(y) * surface->pitch;
    return reinterpret_cast<const std::uint32_t*>(row)[x] >> 24;
  };
  glyph.Left = static_cast<int>(std::floor(static_cast<float>(left + cut.Quarter) / 4)) - margin;
  glyph.Top = -high - 1 - margin;
  const int end = static_cast<int>(std::ceil(static_cast<float>(right + cut.Quarter) / 4)) + 1 + margin;
  glyph.Pixels = Bitmap(end - glyph.Left, high - low + 2 + 2 * margin, false);
  for (int y = 0; y < glyph.Pixels.Height; ++y) {
    for (int x = 0; x < glyph.Pixels.Width; ++x) {
      unsigned sum = 2;
      for (int quarter = 0; quarter < 4; ++quarter)
        sum += coverage((x + glyph.Left) * 4 + quarter - cut.Quarter, y + glyph.Top);
      glyph.Pixels.Coverage[static_cast<std::size_t>(y * glyph.Pixels.Width + x)] = static_cast<std::uint8_t>(sum / 4);
    }
  }
  return glyph;
}

void Font::Describe(TypeBuilder<Font>& type) {
  type.Base<Asset>().Field("family", &Font::_family).Field("weight", &Font::_weight);
}

Font::Font() = default;
Font::Font(std::string family, std::string weight) : _family(std::move(family)), _weight(std::move(weight)) {}
Font::~Font() = default;

const std::shared_ptr<Font>& Font::Default() {
  static const auto font = std::make_shared<Font>();
  return font;
}

const std::shared_ptr<Font>& Font::Bold() const {
  if (!_bold) _bold = std::make_shared<Font>(_family, "Bold");
  return _bold;
}

Font::Face& Font::Open() const {
  if (_face) return *_face;
  static std::map<Path, std::shared_ptr<Face>> faces;
  static const bool isReady = TTF_Init() == 0;
  Path file = isReady ? FileOf(_family, _weight) : Path();
  if (file.empty()) {
    Console::ErrorOnce(Format("There is no font \"{0}\"; another one takes its place", _family));
    const auto& fonts = SystemFonts();
    const auto plain = fonts.find("dejavusans");
    if (isReady && !fonts.empty()) file = (plain == fonts.end() ? fonts.begin() : plain)->second;
  }
  auto& face = faces[file];
  if (!face) face = std::make_shared<Face>(file);
  _face = face;
  return *_face;
}

const Font& Font::For(char32_t letter) const {
  const auto has = [&](const Font& font) {
    return font.Open().Measuring && TTF_GlyphIsProvided32(font.Open().Measuring.get(), letter);
  };
  if (letter <= U' ' || has(*this)) return *this;
  static const std::vector<std::unique_ptr<Font>> wide = [] {
    std::vector<std::unique_ptr<Font>> fonts;
    for (const char* family : {"DejaVu Sans", "Noto Sans", "FreeSans", "Liberation Sans"}) {
      if (!FileOf(family, "Regular").empty()) fonts.push_back(std::make_unique<Font>(family, "Regular"));
    }
    return fonts;
  }();
  const auto found = std::find_if(wide.begin(), wide.end(), [&](const auto& font) { return has(*font); });
  return found == wide.end() ? *this : **found;
}

float Font::Ascent() const {
  return Open().Ascent;
}
float Font::Descent() const {
  return Open().Descent;
}
float Font::Advance(char32_t letter) const {
  return Open().Measure(letter).Advance;
}
Rect Font::Ink(char32_t letter) const {
  return Open().Measure(letter).Ink;
}

float Font::Kerning(char32_t left, char32_t right) const {
  Face& face = Open();
  const auto [at, isNew] = face.Kernings.try_emplace(static_cast<std::uint64_t>(left) << 32 | right, 0.0f);
  if (isNew && face.Measuring && left > U' ' && right > U' ') {
    // The library only measures whole strings. Measured between two Hs, which do not kern, everything but the pair's
    // kerning cancels out.
    const int width = face.WidthOf({U'H', left, right, U'H'}) - face.WidthOf({U'H', left, U'H'}) -
                      face.WidthOf({U'H', right, U'H'}) + face.WidthOf(U"HH");
    at->second = static_cast<float>(width) / kMeasure;
  }
  return at->second;
}

Glyph Font::Draw(char32_t letter, const Cut& cut) const {
  Glyph glyph = Open().Render(letter, cut, static_cast<int>(std::ceil(cut.Growth + cut.Softness)));
  if (!glyph.Pixels.Width) return glyph;
  if (cut.Growth > 0) glyph.Pixels = Grown(glyph.Pixels, cut.Growth);
  if (cut.Softness > 0) glyph.Pixels = glyph.Pixels.Blurred(cut.Softness);
  glyph.Pixels.Seal();
  return glyph;
}

const void* Font::Identity() const {
  return &Open();
}

}  // namespace Engine
