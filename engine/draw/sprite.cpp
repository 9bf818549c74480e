/*
 * Turns content files into pictures, sprites and atlases. AddPictureReaders registers the readers
 * with Resources. A sprite's .json is read through its described fields, while a plain picture
 * file is wrapped in a Sprite that shows all of it. Once its fields are read, an atlas names its
 * sprites and adds those of its folder.
 */
#include "engine/draw/sprite.h"

#include "engine/draw/font.h"
#include "engine/files/resources.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

std::string FileName(const std::string& path) {
  // Without a slash, rfind gives npos, and adding 1 wraps to 0: the whole path is the name.
  return path.substr(path.rfind('/') + 1);
}

std::shared_ptr<Object> ReadPicture(const Type&, const ContentFile& file, const std::string& path) {
  auto picture = Picture::Decode(file.Read().value_or(""));
  if (picture) {
    picture->Name = FileName(path);
  } else {
    Console::Error(Format("{0}: no picture, or a broken one", file.Where.string()));
  }
  return picture;
}

std::shared_ptr<Object> ReadSprite(const Type& type, const ContentFile& file, const std::string& path) {
  if (file.Where.extension() == ".json") return ReadAsset(type, file, path);
  // Loads the same path again as a Picture, which ReadPicture handles.
  auto picture = Resources::Get().Load<Picture>(path);
  if (!picture) return nullptr;
  auto sprite = std::make_shared<Sprite>(picture);
  sprite->Name = FileName(path);
  return sprite;
}

std::optional<Json> ExpandBorder(const Json& json) {
  // Anything but a number is left to the fields; 24 becomes 24 on each of the four sides.
  if (!json.IsNumber()) return std::nullopt;
  return Json(Json::Members{{"left", json}, {"bottom", json}, {"right", json}, {"top", json}});
}

}  // namespace

void Describe(TypeBuilder<Border>& type) {
  type.Field("left", &Border::Left)
      .Field("bottom", &Border::Bottom)
      .Field("right", &Border::Right)
      .Field("top", &Border::Top)
      .Short(&ExpandBorder);
}

void Sprite::Describe(TypeBuilder<Sprite>& type) {
  type.Base<Asset>()
      .Field("picture", &Sprite::Picture)
      .Field("area", &Sprite::_area)
      .Field("pivot", &Sprite::Pivot)
      .Field("pixelsPerUnit", &Sprite::PixelsPerUnit)
      .Field("border", &Sprite::Border);
}

std::shared_ptr<Sprite> Sprite::Named(std::string_view name) {
  if (auto found = Resources::Get().Load<Sprite>(name)) return found;
  Console::ErrorOnce(Format("There is no sprite \"{0}\"", name));
  // Made on the first miss and shared by later ones, so a change to it shows wherever a sprite is
  // missing.
  static const auto missing = std::make_shared<Sprite>(Picture::Missing());
  return missing;
}

Rect Sprite::Area() const {
  if (!Picture) return {};
  const Vec2 size = Picture->Size();
  if (_area.Width <= 0 || _area.Height <= 0) return {0, 0, size.X, size.Y};
  const Vec2 low{std::clamp(_area.X, 0.0f, size.X), std::clamp(_area.Y, 0.0f, size.Y)};
  // Clamping from the low corner keeps the size from going negative. In a picture 100 wide, X 90
  // with width 30 gives 90 to 100, and X 120 gives an empty area at 100.
  const Vec2 high{std::clamp(_area.X + _area.Width, low.X, size.X), std::clamp(_area.Y + _area.Height, low.Y, size.Y)};
  return Rect::FromCorners(low, high);
}

void Atlas::Describe(TypeBuilder<Atlas>& type) {
  type.Base<Asset>()
      .Field("folder", &Atlas::_folder)
      .Field("picture", &Atlas::_picture)
      .Field("sprites", &Atlas::_sprites);
}

std::shared_ptr<Sprite> Atlas::Find(std::string_view name) const {
  const auto* found = _sprites.Find(name);
  return found ? *found : nullptr;
}

std::shared_ptr<Sprite> Atlas::Find(std::size_t index) const {
  // The index counts in the map's iteration order; one past the end gives null.
  return index < _sprites.size() ? (_sprites.begin() + static_cast<std::ptrdiff_t>(index))->second : nullptr;
}

void Atlas::Add(std::shared_ptr<Sprite> sprite) {
  if (sprite) _sprites.Set(sprite->Name, sprite);
}

void Atlas::OnLoaded() {
  for (auto& [name, sprite] : _sprites) {
    if (!sprite) continue;
    sprite->Name = name;
    // Sprites cut from a common sheet give only their area in the file and get the atlas's picture
    // here.
    if (!sprite->Picture) sprite->Picture = _picture;
  }
  if (_folder.empty()) return;
  Resources& resources = Resources::Get();
  for (const std::string& path : resources.List("pictures/" + _folder)) {
    const Path file = resources.FileOf(path, Type::Of<Sprite>());
    auto sprite = file.empty() ? nullptr : resources.Load<Sprite>(path);
    if (!sprite) continue;
    // Must come before Add, which uses the name as the key.
    sprite->Name = file.stem().string();  // paths ignore case, but names do not
    Add(std::move(sprite));
  }
}

void AddPictureReaders() {
  Resources& resources = Resources::Get();
  resources.AddReader(Type::Of<Picture>(), "pictures/", {".svg", ".png", ".jpg", ".jpeg"}, &ReadPicture);
  resources.AddReader(Type::Of<Sprite>(), "pictures/", {".json", ".svg", ".png", ".jpg", ".jpeg"}, &ReadSprite);
  resources.AddReader(Type::Of<Atlas>(), "pictures/", {".json"}, &ReadAsset);
  resources.AddReader(Type::Of<Font>(), "fonts/", {".json"}, &ReadAsset);
}

}  // namespace Engine
