#pragma once

#include <memory>
#include <string>

#include "engine/skeleton/skeleton_data.h"

namespace Engine {

class Painter;
struct Paint;

/// One figure in motion: its pose and the animation that it plays. Without data it does nothing.
///
///   graphic.Skeleton.SetAnimation("wave", true, 0.2f);
class Skeleton {
 public:
  /// Gives a component that has one the fields "skeleton", "animation" (played from the start) and "loop".
  template <class Owner>
  static void AddFields(TypeBuilder<Owner>& type, Skeleton Owner::*member) {
    type.Field("skeleton", member, &Skeleton::_data)
        .Field("animation", member, &Skeleton::_startingAnimation)
        .Field("loop", member, &Skeleton::_startsLooping);
  }

  const std::shared_ptr<SkeletonData>& Data() const { return _data; }
  /// Starts anew with other data, or with none.
  void SetData(std::shared_ptr<SkeletonData> data);
  /// Takes the setup pose and plays the starting animation, unless it has a pose already.
  void Initialize();

  /// Plays an animation from its start. For `mixDuration` seconds the present pose fades into it. One that does not
  /// loop stays at its end. False, and nothing changes, when there is no such animation.
  bool SetAnimation(std::string_view name, bool loop, float mixDuration = 0);
  /// Ends the animation.
  void SetToSetupPose();
  void Update(float seconds);

  const SkeletonPose& Pose() const { return _pose; }
  /// From a bone's pixels to the skeleton's.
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
