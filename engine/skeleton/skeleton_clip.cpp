/*
 * Works out a pose from the keys of an animation at a given time, and blends two poses. Apply runs
 * Sample over each track, which overwrites the pose only where there are keys; MixFrom can then
 * pull the result toward an earlier pose.
 */
#include "engine/skeleton/skeleton_clip.h"

namespace Engine {

namespace {

template <class T>
void Sample(const std::vector<SkeletonKey<T>>& keys, float time, T& value) {
  if (keys.empty()) return;
  const auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                     [](float now, const SkeletonKey<T>& key) { return now < key.Time; });
  // Before the first key its value holds, and a time equal to a key's takes that key.
  const SkeletonKey<T>& last = next == keys.begin() ? *next : *std::prev(next);
  value = last.Value;
  if constexpr (!std::is_pointer_v<T>) {  // regions are not interpolated
    if (next != keys.begin() && next != keys.end()) {
      // With keys at 1 and 3, time 2 passes 1 of 2 seconds to the later key's ease.
      value = Lerp(last.Value, next->Value, next->Ease(time - last.Time, 0, 1, next->Time - last.Time));
    }
  }
}

}  // namespace

void SkeletonPose::MixFrom(const SkeletonPose& from, float share) {
  for (std::size_t index = 0; index < Bones.size(); ++index) {
    BonePose& bone = Bones[index];
    const BonePose& before = from.Bones[index];
    bone.Position = Lerp(before.Position, bone.Position, share);
    // From 350 to 10 degrees the difference counts as 20, so a share of 0.25 gives -5, which is
    // the same as 355.
    bone.Rotation -= std::remainder(bone.Rotation - before.Rotation, 360.0f) * (1 - share);  // the shorter way around
    bone.Scale = Lerp(before.Scale, bone.Scale, share);
  }
  for (std::size_t index = 0; index < Slots.size(); ++index) {
    Slots[index].Color = Lerp(from.Slots[index].Color, Slots[index].Color, share);
    if (share < 0.5f) Slots[index].Region = from.Slots[index].Region;
  }
}

void SkeletonClip::Apply(float time, SkeletonPose& pose) const {
  for (const BoneKeys& keys : Bones) {
    BonePose& bone = pose.Bones[keys.Bone];
    Sample(keys.Position, time, bone.Position);
    Sample(keys.Rotation, time, bone.Rotation);
    Sample(keys.Scale, time, bone.Scale);
  }
  for (const SlotKeys& keys : Slots) {
    Sample(keys.Color, time, pose.Slots[keys.Slot].Color);
    Sample(keys.Region, time, pose.Slots[keys.Slot].Region);
  }
}

}  // namespace Engine
