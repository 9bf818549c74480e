/*
 * Plays an animation on a skeleton and draws the result. Update moves the time on, and Evaluate
 * builds the pose from the setup pose, the clip and the pose being blended from, then derives a
 * matrix for each bone. Draw only reads what Evaluate left. An empty matrix list means that there
 * is no pose yet, which Initialize, SetAnimation and Draw check.
 */
#include "engine/skeleton/skeleton.h"

#include <numbers>

#include "engine/draw/render/painter.h"
#include "engine/object/console.h"

namespace Engine {

namespace {
// At 90 degrees with a scale of 2 by 1, the X axis becomes (0, 2) and the Y axis (-1, 0).
Matrix MatrixOf(const BonePose& bone) {
  const float radians = bone.Rotation * std::numbers::pi_v<float> / 180;
  const float cosine = std::cos(radians), sine = std::sin(radians);
  return {Vec3{cosine, sine} * bone.Scale.X, Vec3{-sine, cosine} * bone.Scale.Y, {0, 0, 1}, bone.Position};
}
}  // namespace

void Skeleton::SetData(std::shared_ptr<SkeletonData> data) {
  _data = std::move(data);
  _clip = nullptr;
  _pose = {};
  _matrices.clear();
  Initialize();
}

void Skeleton::Initialize() {
  if (!_data || !_matrices.empty()) return;
  SetToSetupPose();
  if (!_startingAnimation.empty() && !SetAnimation(_startingAnimation, _startsLooping)) {
    Console::Warning(Format("The skeleton has no animation \"{0}\"", _startingAnimation), _data.get());
  }
}

bool Skeleton::SetAnimation(std::string_view name, bool loop, float mixDuration) {
  const SkeletonClip* clip = _data ? _data->FindAnimation(name) : nullptr;
  if (!clip) return false;
  // Copied before Evaluate overwrites the pose.
  _mixedFrom = _matrices.empty() ? _data->SetupPose() : _pose;
  _clip = clip;
  _loops = loop;
  _time = 0;
  _mixDuration = mixDuration;
  Evaluate();
  return true;
}

void Skeleton::SetToSetupPose() {
  _clip = nullptr;
  if (_data) Evaluate();
}

void Skeleton::Update(float seconds) {
  // A clip of 0.5 seconds with a mix of 1 second goes on until 1, or the blend would stop halfway.
  if (!_clip || (!_loops && _time >= std::max(_clip->Duration, _mixDuration))) return;
  _time += seconds;
  Evaluate();
}

void Skeleton::Evaluate() {
  _pose = _data->SetupPose();  // reuses its memory
  if (_clip) {
    _clip->Apply(static_cast<float>(_loops && _clip->Duration > 0 ? std::fmod(_time, _clip->Duration) : _time), _pose);
    // Time starts at 0, so a mix of 0 skips the blend and its division.
    if (_time < _mixDuration) _pose.MixFrom(_mixedFrom, static_cast<float>(_time / _mixDuration));
  }
  _matrices.resize(_pose.Bones.size());
  for (std::size_t index = 0; index < _matrices.size(); ++index) {
    const Matrix local = MatrixOf(_pose.Bones[index]);
    const auto parent = _data->Bones()[index].Parent;
    // Parents stand before their children in the bone list, so the parent's matrix is ready.
    _matrices[index] = parent ? _matrices[*parent] * local : local;
  }
}

void Skeleton::Draw(Painter& painter, const Paint& paint, float scale) const {
  if (_matrices.empty()) return;
  scale *= _data->Scale();
  const Matrix place = painter.Place() * Matrix::Of({}, {}, {scale, scale, 1});
  for (std::size_t index = 0; index < _pose.Slots.size(); ++index) {
    const SlotPose& pose = _pose.Slots[index];
    if (!pose.Region || pose.Color.A <= 0) continue;
    const SkeletonData::Slot& slot = _data->Slots()[index];
    painter.SetOwner(&pose);  // motion is tracked per slot
    painter.SetPlace(place * _matrices[slot.Bone]);
    Paint tinted = paint;
    tinted.Color = paint.Color * pose.Color;
    const Vec2 half = pose.Region->Size() / 2;
    painter.Draw(*pose.Region, Rect::FromCorners(slot.Offset - half, slot.Offset + half), tinted);
  }
}

}  // namespace Engine
