/*
 * Collects helpers for moving, animating, formatting, parsing and screen checks. Most are
 * independent of each other, but the two animation calls meet in PlayAnimationCommon,
 * GetLocalizedTime ends in ConcatTime, and TryParseEnum in the header gets its value from
 * ParseEnum.
 */
#include "game/model/words/zk_utils.h"

#include "engine/input/screen.h"
#include "engine/motion/animation/animation_player.h"
#include "engine/motion/transform_tweens.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/util/log/log.h"
#include "framework/util/time/time_utils.h"

namespace Zelkin {

void Describe(Engine::EnumBuilder<ZKUtils::WordValidationResult>& values) {
  using enum ZKUtils::WordValidationResult;
  // A member added to the enum has to be listed here too, or the builder is not told of it.
  values.Values<Invalid, InBoard, InBonus, InBoardAlready, InBonusAlready, BonusCanNotBeCollected, BlockedWord,
                TooShort, Offensive, NO_RESULT>();
}

void ZKUtils::DeltaUpdateLocalPosition(Engine::Transform& transform, float deltaX, float deltaY, float deltaZ) {
  transform.SetLocalPosition(transform.LocalPosition() + Engine::Vec3{deltaX, deltaY, deltaZ});
}

Engine::Tween ZKUtils::PlayShake(Engine::Transform& transform, WordData::WordDirection wordDirection, float intensity,
                                 float duration) {
  const bool isAcross = wordDirection == WordData::WordDirection::HORIZONTAL;
  const auto moveTo = isAcross ? &Engine::MoveXTo : &Engine::MoveYTo;
  // Read once at the call, and also the place where the shake ends, so the transform should be at
  // rest by then.
  const float rest = isAcross ? transform.Position().X : transform.Position().Y;
  const float sixth = duration / 6;
  // The times add up to six sixths. The middle moves cover twice the distance in twice the time,
  // which keeps the average speed equal: from 5 with intensity 0.2 the stops are 5.2, 4.8, 5.2 and
  // 5.
  return Engine::Sequence()
      .Append(moveTo(transform, rest + intensity, sixth))
      .Append(moveTo(transform, rest - intensity, 2 * sixth))
      .Append(moveTo(transform, rest + intensity, 2 * sixth))
      .Append(moveTo(transform, rest, sixth))
      .SetTarget(transform);
}

void ZKUtils::PlayAnimation(Engine::AnimationPlayer* animation, bool instant) {
  PlayAnimationCommon(animation, true, instant);
}

void ZKUtils::PlayAnimationBackwards(Engine::AnimationPlayer* animation, bool instant) {
  PlayAnimationCommon(animation, false, instant);
}

void ZKUtils::PlayAnimationCommon(Engine::AnimationPlayer* animation, bool forward, bool instant) {
  // An inactive host stops a normal play but not an instant one, which can still set the pose.
  if (!animation || !animation->DefaultClip() || (!instant && !animation->Host().IsActive())) return;
  animation->Speed = forward ? 1 : -1;
  animation->Play();
  // The end of the clip is the last pose of an instant forward play and the first of a normal
  // backward one. The other two cases use time 0.
  animation->SetTime(forward == instant ? animation->DefaultClip()->Duration : 0);
}

std::string ZKUtils::GetLocalizedTime(std::int64_t seconds, bool cutZeroMetrics) {
  // 3725 seconds give 1 hour, 62 % 60 = 2 minutes and 5 seconds. Hours are not split into days, so
  // 90000 seconds read "25:00:00".
  return ConcatTime(seconds / 3600, static_cast<int>(seconds / 60 % 60), static_cast<int>(seconds % 60),
                    cutZeroMetrics);
}

std::string ZKUtils::ConcatTime(std::int64_t hours, int minutes, int seconds, bool cutZeroMetrics) {
  // All three values are passed either way; the short pattern merely leaves out {0}.
  return Engine::Format(cutZeroMetrics && hours <= 0 ? "{1:00}:{2:00}" : "{0:00}:{1:00}:{2:00}", hours, minutes,
                        seconds);
}

std::string ZKUtils::GetLocalizedTimeWithTypes(std::int64_t secondsLeft, int valuesToShow, bool separateTimeAndText) {
  using Veltrane::TimeUtils;
  return TimeUtils::GetLocalizedTimeWithTypes(std::chrono::seconds(secondsLeft), TimeUtils::StandardTimeType(),
                                              valuesToShow, Veltrane::RoundingMode::FLOOR, separateTimeAndText, false);
}

int ZKUtils::StringParameters(std::string_view pattern) {
  std::string bare;  // without the escaped braces
  for (std::size_t at = 0; at < pattern.size(); ++at) {
    const std::string_view pair = pattern.substr(at, 2);
    // Pairs are taken from left to right, so "{{{0}}}" loses its outer braces and leaves "{0}",
    // one placeholder.
    if (pair == "{{" || pair == "}}") {
      ++at;
    } else {
      bare += pattern[at];
    }
  }
  int count = 0;
  for (std::size_t at = bare.find('{'); at != std::string::npos; at = bare.find('{', at + 1)) {
    // Reading one past a final brace is allowed: a std::string yields a null character there,
    // which is no digit. Repeats count each time, so "{0} {0}" gives 2.
    if (bare[at + 1] < '0' || bare[at + 1] > '9') continue;
    at = bare.find('}', at);
    if (at == std::string::npos) break;
    ++count;
  }
  return count;
}

std::optional<std::int64_t> ZKUtils::ParseEnum(const Engine::Type& type, std::string_view value) {
  if (value.empty()) return std::nullopt;
  const std::string_view name = Engine::Trim(value);
  for (const Engine::Type::Enumerator& member : type.Enumerators) {
    // Names go before numbers, and both "offensive" and "8" give 8 for WordValidationResult. A
    // number is not compared with the members, so the caller can receive a value without a name.
    if (Engine::EqualsIgnoringCase(member.Name, name)) return member.Value;
  }
  if (const auto number = Engine::ParseNumber<int>(name)) return *number;
  LogE(Engine::Format("TryParseEnum<{0}>() --> Exception: there is no such member. String Value [{1}] ",
                      type.ShortName(), value));
  return std::nullopt;
}

int ZKRenderUtils::CountCornersVisibleFrom(const Engine::RectTransform& rectTransform, const Engine::Camera* camera) {
  const Engine::Projection view = Engine::ViewOf(rectTransform.Host(), camera);
  const Engine::Rect screen = Engine::Rect::FromCorners({}, Engine::Screen::Get().Size());
  const auto corners = rectTransform.WorldCorners();
  int visible = 0;
  for (const Engine::Vec3 corner : {corners.LowerLeft, corners.UpperLeft, corners.UpperRight, corners.LowerRight}) {
    // Each corner inside adds 1. The header's tests compare the sum with 4 and with 0.
    visible += screen.Contains(view.ToScreen(corner).Flat());
  }
  return visible;
}

void ZKRenderUtils::CopySortingLayers(const Engine::Canvas& from, Engine::Canvas& to) {
  to.Host().SetLayerOfAll(from.Host().Layer);
  to.SortingLayer = from.SortingLayer;
}

bool ZKRenderUtils::IsTablet() {
  const Engine::Vec2 size = Engine::Screen::Get().Size();
  // Meant for upright screens: 1536 x 2048 gives 0.75 and passes, 1125 x 2436 gives about 0.46 and
  // does not.
  return size.X / size.Y > 0.7f;
}

}  // namespace Zelkin
