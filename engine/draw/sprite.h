#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/picture.h"
#include "engine/object/ordered_map.h"

namespace Engine {

/// Nine-slice border widths, in pixels of the picture.
struct Border {
  float Left = 0, Bottom = 0, Right = 0, Top = 0;
  bool operator==(const Border&) const = default;
};
void Describe(TypeBuilder<Border>& type);  // designers also write one number for all sides

/// A picture, or a part of one, as screens show it.
///
/// `content/pictures/` holds plain files (panel.svg) and, where a sprite is more than its whole picture, a file beside
/// it:
///
///   panel.json: { "picture": "panel", "border": 24 }     // the frame keeps its width when the sprite is stretched
class Sprite : public Asset {
 public:
  static void Describe(TypeBuilder<Sprite>& type);

  Sprite() = default;
  explicit Sprite(std::shared_ptr<Engine::Picture> picture) : Picture(std::move(picture)) {}
  /// Cut from a picture; y counts from its bottom.
  Sprite(std::shared_ptr<Engine::Picture> picture, Rect area, Vec2 pivot = {0.5f, 0.5f}, float pixelsPerUnit = 100,
         Engine::Border border = {})
      : Picture(std::move(picture)), Pivot(pivot), PixelsPerUnit(pixelsPerUnit), Border(border), _area(area) {}

  /// From `content/pictures/`. A missing one is logged once and replaced by a visible placeholder.
  static std::shared_ptr<Sprite> Named(std::string_view name);

  std::shared_ptr<Engine::Picture> Picture;
  Vec2 Pivot{0.5f, 0.5f};  // the point placed at the object's position, in fractions of the size
  float PixelsPerUnit = 100;
  Engine::Border Border;

  /// The part of the picture that it shows, clamped to the picture.
  Rect Area() const;
  Vec2 Size() const { return Area().Size(); }

 private:
  Rect _area;  // empty: the whole picture
};

/// Sprites by name.
///
///   tiles.json: { "class": "Atlas", "folder": "tiles" }   // every picture there, by file name
///   icons.json: { "class": "Atlas", "picture": "sheet", "sprites": { "coin": { "area": [0, 0, 64, 64] } } }
class Atlas : public Asset {
 public:
  static void Describe(TypeBuilder<Atlas>& type);

  /// Null for an unknown name; callers then keep their current sprite.
  std::shared_ptr<Sprite> Find(std::string_view name) const;
  /// By index, for a text's <sprite=0>.
  std::shared_ptr<Sprite> Find(std::size_t index) const;
  void Add(std::shared_ptr<Sprite> sprite);  // under its name
  std::size_t Count() const { return _sprites.size(); }

  void OnLoaded() override;

 private:
  std::string _folder;
  std::shared_ptr<Picture> _picture;  // for sprites without their own picture
  OrderedMap<std::string, std::shared_ptr<Sprite>> _sprites;
};

/// Lets Resources find pictures, sprites, atlases and fonts.
void AddPictureReaders();

}  // namespace Engine
