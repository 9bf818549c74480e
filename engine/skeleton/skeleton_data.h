#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/draw/sprite.h"
#include "engine/skeleton/skeleton_clip.h"

namespace Engine {

/// An animated figure: a hierarchy of bones, slots that attach an atlas region to a bone, and animations.
///
///   { "atlas": "hero_atlas",                                        // the file beside it: see ReadSkeletonAtlas
///     "bones": { "body": {}, "arm": { "parent": "body", "position": [40, 60], "rotation": -20, "scale": 1 } },
///     "slots": { "body": { "bone": "body", "region": "body" },      // from the back to the front
///                "arm":  { "bone": "arm", "region": "arm", "offset": [50, 0], "color": "white" } },
///     "animations": { "wave": {
///       "bones": { "arm": { "rotation": [[0, -20], [0.3, 60, "OutBack"], [0.6, -20]] } },   // also position, scale
///       "slots": { "arm": { "region": [[0, "arm"], [0.2, "arm_open"]] } } } } }             // also color
///
/// Lengths are pixels of the atlas, y upwards. A slot's offset leads from its bone to the centre of its region. A key
/// is a time, a value, and optionally the ease that leads to it; the region "" hides a slot. What an animation has no
/// keys for keeps its setup value. Templates name a skeleton by its path below content/bundles/.
class SkeletonData : public Asset {
 public:
  static constexpr float DefaultScale = 0.01f;
  static void Describe(TypeBuilder<SkeletonData>& type);

  /// Throws RecordError, with the line number, for invalid input.
  static std::shared_ptr<SkeletonData> Read(const Json& document, std::shared_ptr<Atlas> atlas,
                                            float scale = DefaultScale);
  /// Lets Resources find skeletons.
  static void AddReader();

  struct Bone {
    std::string Name;
    std::optional<std::size_t> Parent;  // always an earlier one
  };
  struct Slot {
    std::string Name;
    std::size_t Bone = 0;
    Vec2 Offset;
  };

  const std::vector<Bone>& Bones() const { return _bones; }
  const std::vector<Slot>& Slots() const { return _slots; }
  const SkeletonPose& SetupPose() const { return _setupPose; }
  /// World units per pixel.
  float Scale() const { return _scale; }

  /// Null when there is none of that name.
  const SkeletonClip* FindAnimation(std::string_view name) const { return _animations.Find(name); }
  std::optional<std::size_t> FindBone(std::string_view name) const;
  std::optional<std::size_t> FindSlot(std::string_view name) const;

 private:
  friend class SkeletonReader;

  std::vector<Bone> _bones;
  std::vector<Slot> _slots;
  SkeletonPose _setupPose;
  OrderedMap<std::string, SkeletonClip> _animations;
  std::shared_ptr<Atlas> _atlas;
  float _scale = DefaultScale;
};

}  // namespace Engine
