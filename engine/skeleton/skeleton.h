#pragma once

#include <memory>
#include <string>

#include "engine/skeleton/skeleton_data.h"

namespace Engine {

class Painter;
struct Paint;

/// An animated skeleton instance: its pose and current animation. Without data it does nothing.
///
///   graphic.Skeleton.SetAnimation("wave", true, 0.2f);
class Skeleton {
 public:
  /// Adds the fields "skeleton", "animation" (played from the start) and "loop" to the owning component.
  template <class Owner>
  static void AddFields(TypeBuilder<Owner>& type, Skeleton Owner::*member) {
    type.Field("skeleton", member, &Skeleton::_data)
        .Field("animation", member, &Skeleton::_startingAnimation)
        .Field("loop", member, &Skeleton::_startsLooping);
  }

  const std::shared_ptr<SkeletonData>& Data() const { return _data; }
  /// Resets it with new data, which may be null.
  void SetData(std::shared_ptr<SkeletonData> data);
  /// Takes the setup pose and plays the starting animation, unless it has a pose already.
  void Initialize();

  /// Plays an animation from its start, blending from the current pose for `mixDuration` seconds. Unless it loops, it
  /// holds its last frame. Returns false and changes nothing if there is no such animation.
  bool SetAnimation(std::string_view name, bool loop, float mixDuration = 0);
  /// Ends the animation.
  void SetToSetupPose();
  void Update(float seconds);

  const SkeletonPose& Pose() const { return _pose; }
  /// From bone space to skeleton space, in pixels.
  const Matrix& BoneMatrix(std::size_t bone) const { return _matrices.at(bone); }

  /// Draws it with its origin at the painter's; `scale` multiplies the data's own.
  void Draw(Painter& painter, const Paint& paint, float scale = 1) const;

 private:
  void Evaluate();

  std::shared_ptr<SkeletonData> _data;
  std::string _startingAnimation;
  bool _startsLooping = false;

  const SkeletonClip* _clip = nullptr;
  bool _loops = false;
  double _time = 0;  // since the animation was set
  float _mixDuration = 0;
  SkeletonPose _pose, _mixedFrom;
  std::vector<Matrix> _matrices;
};

}  // namespace Engine
