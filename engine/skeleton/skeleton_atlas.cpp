/*
 * Turns the lines of an atlas text into sprites cut from pictures. A "page" line sets the picture
 * for the regions after it, so the order of lines matters; ReadRegion checks each region against
 * that page. The first bad line ends the reading with an error.
 */
#include "engine/skeleton/skeleton_atlas.h"

#include "engine/object/record.h"

namespace Engine {

namespace {

std::shared_ptr<Sprite> ReadRegion(std::span<const std::string_view> words, const std::shared_ptr<Picture>& page,
                                   int line) {
  if (words.size() != 5) throw RecordError("expected \"page NAME\" or \"NAME x y width height\"", line);
  if (!page) throw RecordError(Format("the region \"{0}\" stands before the first page", words[0]), line);
  const auto number = [&](std::size_t index) {
    // What is no whole number becomes -1, which the range check below refuses.
    return static_cast<float>(ParseNumber<int>(words[index]).value_or(-1));
  };
  const Rect area{number(1), number(2), number(3), number(4)};
  const Vec2 size = page->Size();
  if (area.X < 0 || area.Y < 0 || area.Width < 1 || area.Height < 1 || area.High().X > size.X ||
      area.High().Y > size.Y) {
    throw RecordError(Format("the region \"{0}\" is no area of its page of {1} x {2}", words[0], size.X, size.Y), line);
  }
  // The sprite's area counts from the bottom: on a page 256 high, a region at y 0 with height 140
  // starts at 116.
  auto region = std::make_shared<Sprite>(page, Rect{area.X, size.Y - area.High().Y, area.Width, area.Height});
  region->Name = words[0];
  return region;
}

}  // namespace

std::shared_ptr<Atlas> ReadSkeletonAtlas(std::string_view text, const PageFinder& findPage) {
  auto atlas = std::make_shared<Atlas>();
  std::shared_ptr<Picture> page;
  int line = 0;
  for (const std::string_view row : Split(text, '\n')) {
    ++line;
    std::vector<std::string_view> words = Split(Trim(row), ' ');
    std::erase(words, "");
    if (words.empty() || words[0].starts_with('#')) continue;
    // Both words are required, so a region may itself be called "page".
    if (words.size() == 2 && words[0] == "page") {
      page = findPage(words[1]);
      if (!page) throw RecordError(Format("there is no picture for the page \"{0}\"", words[1]), line);
    } else if (atlas->Find(words[0])) {
      throw RecordError(Format("there is a region \"{0}\" already", words[0]), line);
    } else {
      atlas->Add(ReadRegion(words, page, line));
    }
  }
  return atlas;
}

}  // namespace Engine
