#pragma once

#include <cstddef>
#include <span>
#include <vector>

#include "engine/math/vector.h"
#include "engine/motion/ease.h"

namespace Engine {

class Sprite;

/// A bone's transform, relative to its parent.
struct BonePose {
  Vec2 Position;
  float Rotation = 0;  // degrees, counterclockwise
  Vec2 Scale{1, 1};
};

struct SlotPose {
  Engine::Color Color;
  const Sprite* Region = nullptr;  // of the skeleton's atlas; null shows nothing
};

/// A value for each bone and slot of a skeleton, in their order.
struct SkeletonPose {
  std::vector<BonePose> Bones;
  std::vector<SlotPose> Slots;

  /// Blends from another pose of the same skeleton (0) to this one (1). Regions switch halfway.
  void MixFrom(const SkeletonPose& from, float share);
};

template <class T>
struct SkeletonKey {
  float Time = 0;
  T Value{};
  EaseFunction Ease = &Eases::Linear;  // from the previous key to this one
};

/// An animation of a skeleton. Keys are in order of time; the first and the last one hold beyond their times.
struct SkeletonClip {
  struct BoneKeys {
    std::size_t Bone = 0;
    std::vector<SkeletonKey<Vec2>> Position, Scale;
    std::vector<SkeletonKey<float>> Rotation;
  };
  struct SlotKeys {
    std::size_t Slot = 0;
    std::vector<SkeletonKey<Engine::Color>> Color;
    std::vector<SkeletonKey<const Sprite*>> Region;
  };

  std::vector<BoneKeys> Bones;
  std::vector<SlotKeys> Slots;
  float Duration = 0;  // the time of its last key

  /// Sets what it has keys for, and leaves the rest of the pose as it is.
  void Apply(float time, SkeletonPose& pose) const;
};

}  // namespace Engine
