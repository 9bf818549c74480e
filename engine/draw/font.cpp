/*
 * Finds a system font file for a family and weight, measures letters and letter pairs from it, and
 * rasterises single letters into coverage bitmaps. The metric and drawing methods go through Open,
 * which looks the file up on first use and shares one Face among the fonts that end at the same
 * file. In a Face, FreeType supplies outlines and metrics, while HarfBuzz is used just for the
 * width of letter pairs. Measures and kernings are kept in maps inside the shared Face without
 * locks, and Draw sets the size on that same face, so calls must not run in parallel.
 */
#include "engine/draw/font.h"

#include <ft2build.h>
#include <hb.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include <cmath>
#include <cstdlib>

#include "engine/files/file.h"
#include "engine/files/mapped_file.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

// Makes a deleter for std::unique_ptr out of a C library's release function. It holds no data; the
// function is part of the type.
template <auto Free>
struct FreedBy {
  template <class T>
  void operator()(T* made) const {
    Free(made);
  }
};

/// Never freed, since the last font may go after any static.
FT_Library Library() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

/// Every font file of the system, by its name in lower case without extension.
const std::map<std::string, Path>& SystemFonts() {
  static const std::map<std::string, Path> fonts = [] {
    // A variable that is set but empty counts as unset, so the default applies in both cases.
    const auto setting = [](const char* name, std::string otherwise) {
      const char* value = std::getenv(name);
      return value && *value ? std::string(value) : otherwise;
    };
    const std::string home = setting("HOME", "");
    // The order decides between files of the same name: the user's own folders come first, and the
    // first file found is kept.
    std::vector<Path> folders{Path(home) / ".fonts", Path(setting("XDG_DATA_HOME", home + "/.local/share")) / "fonts"};
    const std::string shared = setting("XDG_DATA_DIRS", "/usr/local/share:/usr/share");
    for (std::string_view folder : Split(shared, ':')) folders.push_back(Path(folder) / "fonts");
    std::map<std::string, Path> found;
    for (const Path& folder : folders) {
      std::error_code error;
      constexpr auto kSkip = std::filesystem::directory_options::skip_permission_denied;
      // With an error code, a folder that does not exist gives the end iterator instead of
      // throwing, so the loop simply does not run. An error while advancing ends the walk through
      // that folder in the same way.
      for (auto entry = std::filesystem::recursive_directory_iterator(folder, kSkip, error);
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

// Spaces are taken out of the family, so "DejaVu Sans" with "Bold" looks for "dejavusans-bold",
// then "dejavusans-regular", then "dejavusans". The result is an empty path if no file fits.
Path FileOf(const std::string& family, const std::string& weight) {
  const auto& fonts = SystemFonts();
  std::string name = ToLower(family);
  std::erase(name, ' ');
  for (const std::string& stem : {name + "-" + ToLower(weight), name + "-regular", name}) {
    if (const auto found = fonts.find(stem); found != fonts.end()) return found->second;
  }
  // As the map is sorted, the first name not below "family-" is the only one to test: if it lacks
  // that prefix, no font has it. This accepts whichever weight comes first in the alphabet.
  const auto near = fonts.lower_bound(name + "-");
  return near != fonts.end() && near->first.starts_with(name + "-") ? near->second : Path();
}

/// Dilates the coverage by `growth` pixels: what is that near to the letter belongs to it.
///
/// Without std::sqrt, std::min and the like: GCC does not inline them into a function with options of its own, and then
/// vectorises nothing.
[[gnu::optimize("O3", "fast-math")]] void Grow(Bitmap& glyph, float growth) {
  constexpr float kFar = 1e4f;
  // A covered pixel further away than growth + 1 adds nothing to the result below, so the search
  // across columns can stop there. A growth of 1.5 gives a reach of 3.
  const int width = glyph.Width, height = glyph.Height, reach = static_cast<int>(std::ceil(growth)) + 1;
  const std::size_t count = glyph.Coverage.size();
  // For each pixel, the nearest one of its column that the letter covers: how far it is, and the part that is not covered
  std::vector<float> steps(count, kFar), bare(count, kFar);
  // A half covered pixel is a letter whose edge lies part of a pixel further off: coverage 51
  // gives a bare part of 0.8, full coverage gives 0.
  for (std::size_t at = 0; at < count; ++at) {
    if (glyph.Coverage[at]) steps[at] = 0, bare[at] = 1 - static_cast<float>(glyph.Coverage[at]) / 255;
  }
  // Takes over the neighbour's nearest pixel, one step further away, if that beats what the row
  // knows so far.
  const auto learn = [&](int row, int neighbour) {
    const std::ptrdiff_t to = std::ptrdiff_t{row} * width, from = std::ptrdiff_t{neighbour} * width;
    float *toSteps = &steps[0] + to, *toBare = &bare[0] + to;
    const float *fromSteps = &steps[0] + from, *fromBare = &bare[0] + from;
    for (int x = 0; x < width; ++x) {
      const bool isNearer = fromSteps[x] + 1 + fromBare[x] < toSteps[x] + toBare[x];
      toSteps[x] = isNearer ? fromSteps[x] + 1 : toSteps[x];
      toBare[x] = isNearer ? fromBare[x] : toBare[x];
    }
  };
  // Downwards first, then upwards. Each row reads a neighbour that the same pass has already
  // updated, so distances travel through the whole column in two passes.
  for (int y = 1; y < height; ++y) learn(y, y - 1);
  for (int y = height - 2; y >= 0; --y) learn(y, y + 1);

  std::vector<float> nearest(static_cast<std::size_t>(width));
  float* toNearest = nearest.data();
  for (int y = 0; y < height; ++y) {
    const std::ptrdiff_t row = std::ptrdiff_t{y} * width;
    std::uint8_t* to = &glyph.Coverage[0] + row;
    std::fill(nearest.begin(), nearest.end(), kFar);
    // Joins the columns: a pixel whose column dx = 4 away has its nearest cover 3 rows off lies at
    // sqrt(9 + 16) = 5, plus the bare part.
    for (int dx = -reach; dx <= reach; ++dx) {
      const float *fromSteps = &steps[0] + row + dx, *fromBare = &bare[0] + row + dx;
      const auto across = static_cast<float>(dx * dx);
      // The limits keep x + dx inside the row: dx = -2 starts at x = 2, dx = 2 ends at width - 2.
      // In a bitmap narrower than the reach, the range is empty.
      for (int x = std::max(0, -dx), end = std::min(width, width - dx); x < end; ++x) {
        const float distance = __builtin_sqrtf(fromSteps[x] * fromSteps[x] + across) + fromBare[x];
        toNearest[x] = distance < toNearest[x] ? distance : toNearest[x];
      }
    }
    // The edge fades over one pixel. With a growth of 1.5, a distance of 1.5 or less gives 255, 2
    // gives 128 and 2.5 gives 0. Overwriting the coverage here is fine, since the distances were
    // taken from it beforehand.
    for (int x = 0; x < width; ++x) {
      const float depth = growth + 1 - toNearest[x], share = depth < 0 ? 0 : depth > 1 ? 1 : depth;
      to[x] = static_cast<std::uint8_t>(static_cast<int>(share * 255 + 0.5f));
    }
  }
}

/// Moves a letter's edge outwards by `growth` pixels, inwards if that is negative.
void Thicken(Bitmap& glyph, float growth) {
  const auto invert = [&] {
    for (std::uint8_t& coverage : glyph.Coverage) coverage = static_cast<std::uint8_t>(255 - coverage);
  };
  // This needs uncovered pixels around the letter to grow from; the margin in Draw, at least one
  // pixel wide, provides them.
  if (growth < 0) invert();  // what is around the letter grows
  Grow(glyph, std::abs(growth));
  if (growth < 0) invert();
}

}  // namespace

struct Font::Face {
  explicit Face(const Path& file) : File(file) {
    const std::string_view bytes = File.Bytes();
    FT_Face face = nullptr;
    FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes.data()), static_cast<FT_Long>(bytes.size()), 0,
                       &face);
    Letters.reset(face);
    // Draw works on outlines, so a font that has only fixed bitmaps is treated like a file that is
    // no font.
    if (face && !FT_IS_SCALABLE(face)) Letters.reset();
    if (!Letters) return;
    // Turns the font's design units into shares of the font size: at 1000 units per em, an advance
    // of 600 becomes 0.6.
    Unit = 1 / static_cast<float>(face->units_per_EM);
    Ascent = static_cast<float>(face->ascender) * Unit;
    // FreeType counts the descender upwards, so it is negative below the baseline; the sign is
    // turned here.
    Descent = static_cast<float>(-face->descender) * Unit;
    // Both helpers are released at the end of the constructor. HarfBuzz counts references, so the
    // font in Spacing keeps its face and data alive.
    const std::unique_ptr<hb_blob_t, FreedBy<hb_blob_destroy>> blob(
        hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()), HB_MEMORY_MODE_READONLY, nullptr, nullptr));
    const std::unique_ptr<hb_face_t, FreedBy<hb_face_destroy>> tables(hb_face_create(blob.get(), 0));
    Spacing.reset(hb_font_create(tables.get()));
  }

  bool Has(char32_t letter) const { return Letters && FT_Get_Char_Index(Letters.get(), letter) != 0; }

  struct Measures {
    float Advance = 0;
    Rect Ink;
  };
  const Measures& Measure(char32_t letter) {
    // The entry is made before loading, so a letter that fails to load stays at zero and is not
    // tried again. References into the map survive later insertions.
    const auto [at, isNew] = Known.try_emplace(letter);
    // Unscaled loading gives design units, whatever size Draw last set on this shared face.
    if (isNew && Letters && FT_Load_Char(Letters.get(), letter, FT_LOAD_NO_SCALE) == 0) {
      const FT_Glyph_Metrics& metrics = Letters->glyph->metrics;
      const auto share = [&](FT_Pos length) { return static_cast<float>(length) * Unit; };
      // The bearing reaches from the baseline up to the top of the ink, so the lower edge is
      // bearing less height: 700 - 900 = -200 lies below the baseline.
      at->second = {share(metrics.horiAdvance),
                    {share(metrics.horiBearingX), share(metrics.horiBearingY - metrics.height), share(metrics.width),
                     share(metrics.height)}};
    }
    return at->second;
  }

  /// The width of letters that stand together; each is still drawn by itself.
  float WidthOf(std::initializer_list<char32_t> letters) const {
    // Ligatures are off, because a pair that melts into one glyph would give a width that is not
    // that of two separately drawn letters.
    static constexpr hb_feature_t kApart[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END},
                                              {HB_TAG('c', 'l', 'i', 'g'), 0, 0, HB_FEATURE_GLOBAL_END}};
    const std::unique_ptr<hb_buffer_t, FreedBy<hb_buffer_destroy>> text(hb_buffer_create());
    for (const char32_t letter : letters) hb_buffer_add(text.get(), letter, 0);
    hb_buffer_set_content_type(text.get(), HB_BUFFER_CONTENT_TYPE_UNICODE);
    hb_buffer_guess_segment_properties(text.get());
    hb_shape(Spacing.get(), text.get(), kApart, std::size(kApart));
    unsigned count = 0;
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(text.get(), &count);
    hb_position_t width = 0;
    for (unsigned at = 0; at < count; ++at) width += places[at].x_advance;
    // A HarfBuzz font without a scale of its own measures in design units, as FreeType does above.
    return static_cast<float>(width) * Unit;
  }

  // FreeType and HarfBuzz read this memory without copying it. It stands before them so that it is
  // destroyed after them.
  MappedFile File;
  std::unique_ptr<FT_FaceRec, FreedBy<FT_Done_Face>> Letters;  // null if the file is no font with outlines
  std::unique_ptr<hb_font_t, FreedBy<hb_font_destroy>> Spacing;
  float Unit = 0;  // of the font's own measures
  float Ascent = 1, Descent = 0.25f;
  std::unordered_map<char32_t, Measures> Known;
  std::unordered_map<std::uint64_t, float> Kernings;
};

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

// Made on first request. If the constructor made it, a bold font would make another bold font,
// without end.
const std::shared_ptr<Font>& Font::Bold() const {
  if (!_bold) _bold = std::make_shared<Font>(_family, "Bold");
  return _bold;
}

// The face found by the first call stays, so family and weight must be set before it; later
// changes to them have no effect on this font.
Font::Face& Font::Open() const {
  if (_face) return *_face;
  static std::map<Path, std::shared_ptr<Face>> faces;
  Path file = FileOf(_family, _weight);
  if (file.empty()) {
    Console::ErrorOnce(Format("There is no font \"{0}\"; another one takes its place", _family));
    const auto& fonts = SystemFonts();
    const auto plain = fonts.find("dejavusans");
    if (!fonts.empty()) file = (plain == fonts.end() ? fonts.begin() : plain)->second;
  }
  // Keyed by file rather than family, so different names that lead to one file share its face and
  // its measurements. The map keeps faces until the program ends.
  auto& face = faces[file];
  if (!face) face = std::make_shared<Face>(file);
  _face = face;
  return *_face;
}

const Font& Font::For(char32_t letter) const {
  // Spaces and control characters stay with this font and do not start a search.
  if (letter <= U' ' || Open().Has(letter)) return *this;
  static const std::vector<std::unique_ptr<Font>> wide = [] {
    std::vector<std::unique_ptr<Font>> fonts;
    for (const char* family : {"DejaVu Sans", "Noto Sans", "FreeSans", "Liberation Sans"}) {
      // Missing families are left out here, since Open would report them and put another font in
      // their place. The files themselves are opened only once a search reaches them.
      if (!FileOf(family, "Regular").empty()) fonts.push_back(std::make_unique<Font>(family, "Regular"));
    }
    return fonts;
  }();
  const auto found = std::find_if(wide.begin(), wide.end(), [&](const auto& font) { return font->Open().Has(letter); });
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
  // The pair makes one key, left letter in the upper 32 bits, so "AV" and "VA" have separate
  // entries.
  const auto [at, isNew] = face.Kernings.try_emplace(static_cast<std::uint64_t>(left) << 32 | right, 0.0f);
  if (isNew && face.Letters && left > U' ' && right > U' ') {
    // What the pair gains or loses by standing together: a width of 1.1 for two letters of 0.6
    // each gives -0.1.
    at->second = face.WidthOf({left, right}) - face.WidthOf({left}) - face.WidthOf({right});
  }
  return at->second;
}

Glyph Font::Draw(char32_t letter, const Cut& cut) const {
  Glyph glyph;
  glyph.Size = cut.Size;
  const FT_Face face = Open().Letters.get();
  // FreeType takes 64ths of a point, and with no resolution given a point is one pixel: size 18.5
  // becomes 1184. The size is set on each call because other fonts may share the face.
  if (!face || FT_Set_Char_Size(face, 0, std::lround(cut.Size * 64), 0, 0) != 0 ||
      FT_Load_Char(face, letter, FT_LOAD_NO_HINTING) != 0 || face->glyph->outline.n_points == 0) {
    return glyph;
  }
  FT_Outline& outline = face->glyph->outline;  // in 64ths of a pixel, y upwards
  // A quarter pixel is 16 of the 64ths. The shift comes before the box is taken, so the box
  // includes it.
  FT_Outline_Translate(&outline, cut.Quarter * 16, 0);
  FT_BBox box;
  // This box surrounds the curves' control points too, so it may be larger than the ink but does
  // not cut it.
  FT_Outline_Get_CBox(&outline, &box);
  // Room for growth and blur: a growth of 1.5 with a softness of 2 gives 5 pixels on each side.
  // Thinning needs no extra room.
  const int margin = static_cast<int>(std::ceil(std::max(cut.Growth, 0.0f) + cut.Softness)) + 1;
  // The shift rounds down for negative values too: -10 becomes -1, not 0. Its counterpart rounds
  // up: 130 becomes 3.
  const auto low = [&](FT_Pos edge) { return static_cast<int>(edge >> 6) - margin; };
  const auto high = [&](FT_Pos edge) { return static_cast<int>((edge + 63) >> 6) + margin; };
  const int left = low(box.xMin), bottom = low(box.yMin);
  glyph.Left = left;
  // The outline counts upwards and the glyph downwards, so an upper edge 12 pixels above the
  // baseline gives -12.
  glyph.Top = -high(box.yMax);
  glyph.Pixels = Bitmap(high(box.xMax) - left, high(box.yMax) - bottom, false);
  // Moves the lower left corner of the box to the origin, where FreeType expects the bitmap to
  // begin.
  FT_Outline_Translate(&outline, FT_Pos{-left} * 64, FT_Pos{-bottom} * 64);
  FT_Bitmap target{};
  target.width = static_cast<unsigned>(glyph.Pixels.Width);
  target.rows = static_cast<unsigned>(glyph.Pixels.Height);
  // A positive pitch tells FreeType that the top row comes first in memory.
  target.pitch = glyph.Pixels.Width;
  target.buffer = glyph.Pixels.Coverage.data();
  target.num_grays = 256;
  target.pixel_mode = FT_PIXEL_MODE_GRAY;
  FT_Outline_Get_Bitmap(Library(), &outline, &target);
  // Growth comes before blur, because Grow reads partial coverage as the position of a sharp edge.
  if (cut.Growth != 0) Thicken(glyph.Pixels, cut.Growth);
  if (cut.Softness > 0) glyph.Pixels = glyph.Pixels.Blurred(cut.Softness);
  glyph.Pixels.Seal();
  return glyph;
}

const void* Font::Identity() const {
  // The shared face's address serves as identity, so two families that fell back to the same file
  // compare equal.
  return &Open();
}

}  // namespace Engine
