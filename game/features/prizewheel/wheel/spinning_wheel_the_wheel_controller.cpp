/*
 * Builds the disc once, lays a list of prizes on its slices and spins it until a chosen slice
 * stops at the selector. Init has to come first, since it stores the theme and creates the slices
 * that UpdateRewardPiesInTheWheel fills. An entry's place in that list is the slice index that
 * DoWheelAnimation expects. Both halves of the spin pass their angle through TurnTo, which turns
 * the disc and derives the selector's flicks and clicks from it, and OnStopped reports the end
 * through WheelAnimationCompleted.
 */
#include "game/features/prizewheel/wheel/spinning_wheel_the_wheel_controller.h"

#include <cmath>
#include <numbers>

#include "engine/motion/transform_tweens.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/sounds.h"
#include "game/features/prizewheel/wheel/spinning_wheel_light_controller.h"
#include "game/features/prizewheel/wheel/spinning_wheel_pie_controller.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {
namespace {

constexpr int kLights = 2 * SpinningWheelTheWheelController::TOTAL_REWARDS + 1;
constexpr float kSliceAngle = 360.0f / SpinningWheelTheWheelController::TOTAL_REWARDS;
constexpr float kRadiusFactorLights = 0.82f, kRadiusFactorSeparator = 0.75f;

// With slices of 45 degrees this is 25, so pegs slip past at 25, 70, 115 and so on, and begin to
// push 7 degrees earlier, at 18, 63 and 108.
constexpr float kFirstBreakingAngle = kSliceAngle / 1.8f;  // of the disc, where a peg slips past the selector
constexpr float kMinSelectorDegreeDistance = 7;            // how far ahead of that the peg begins to push
constexpr float kMaximumSelectorDeviation = -40;

constexpr float kInitialWheelSwingAngle = -30;
constexpr int kMinRandomAngleVariation = -26, kMaxRandomAngleVariation = 18;
constexpr float kPhaseOneDuration = 0.4f, kPhaseTwoDuration = 6;

}  // namespace

void SpinningWheelTheWheelController::Describe(Engine::TypeBuilder<SpinningWheelTheWheelController>& type) {
  using Self = SpinningWheelTheWheelController;
  type.Base<Engine::UiComponent>()
      .Field("lightPrefab", &Self::_lightPrefab)
      .Field("lightsContainer", &Self::_lightsContainer)
      .Field("piePrefab", &Self::_piePrefab)
      .Field("piesContainer", &Self::_piesContainer)
      .Field("separatorPrefab", &Self::_separatorPrefab)
      .Field("separatorsContainer", &Self::_separatorsContainer)
      .Field("selector", &Self::_selectorTransform);
}

void SpinningWheelTheWheelController::Init(const WheelTheme& theme) {
  _theme = theme;
  _spinningWheelAnimation.Kill();
  // The parts outlive a change of theme; a new theme reaches the slices with the next
  // UpdateRewardPiesInTheWheel.
  if (_rewardPies.empty()) CreateParts();
}

void SpinningWheelTheWheelController::CreateParts() {
  for (int index = 0; index < TOTAL_REWARDS; ++index) {
    const float angle = kSliceAngle * static_cast<float>(index);
    SpinningWheelPieController& pie = Engine::Instantiate(*_piePrefab, _piesContainer.Get());
    pie.Transform().SetLocalAngles({0, 0, angle});
    pie.Transform().SetAsFirstSibling();
    _rewardPies.emplace_back(&pie);
    PlaceOnCircle(Engine::Instantiate(*_separatorPrefab, _separatorsContainer.Get()), kRadiusFactorSeparator,
                  kSliceAngle / 2 - 1 + angle);
  }
  for (int index = 0; index < kLights; ++index) {
    SpinningWheelLightController& light = Engine::Instantiate(*_lightPrefab, _lightsContainer.Get());
    PlaceOnCircle(light.Transform(), kRadiusFactorLights, 360.0f / kLights * static_cast<float>(index));
    light.Init(index % 2 == 0);
  }
}

void SpinningWheelTheWheelController::PlaceOnCircle(Engine::Transform& part, float radiusFactor, float degrees) const {
  const float radius = RectTransform().Width() / 2 * radiusFactor;
  const float radians = degrees * std::numbers::pi_v<float> / 180;
  part.SetLocalPosition({radius * std::sin(radians), radius * std::cos(radians), 0});
}

void SpinningWheelTheWheelController::UpdateRewardPiesInTheWheel(const WheelList& rewards) {
  _rewardsDataList.clear();
  int specials = 0, normals = 0;
  for (const auto& [entry, weight] : rewards) {
    // The size before the push is the index of the slice to fill. More rewards than slices make
    // at() throw, while with fewer the remaining slices keep their former view.
    SpinningWheelPieController& pie = *_rewardPies.at(_rewardsDataList.size());
    _rewardsDataList.push_back(entry);
    pie.RefreshView(*entry);
    // Special and normal slices are numbered apart when the theme has its own special art: normal,
    // special, normal gives 0, 0, 1. Without that art they share one count and get 0, 1, 2.
    pie.UpdateTheme(*_theme, entry->Special && _theme->HasCustomAssetPieSpecial() ? specials++ : normals++);
  }
}

int SpinningWheelTheWheelController::GetRewardPosition(const WheelEntry& entry) const {
  return static_cast<int>(std::ranges::find(_rewardsDataList, entry) - _rewardsDataList.begin());
}

void SpinningWheelTheWheelController::RefreshPie(const WheelEntry& entry) {
  // When the list fills all slices, an entry that is not in it yields an index one past the last
  // slice, and at() throws std::out_of_range.
  _rewardPies.at(GetRewardPosition(entry))->RefreshView(*entry);
}

void SpinningWheelTheWheelController::DoWheelAnimation(int rewardPosition) {
  using Engine::Method, Engine::Tween;
  using Self = SpinningWheelTheWheelController;

  const int variation = Engine::Random::ForShow().Range(kMinRandomAngleVariation, kMaxRandomAngleVariation);
  const float start = _piesContainer->LocalAngles().Z;
  const float back = start + kInitialWheelSwingAngle;
  // For position 3 the base is 1080 + 45 * 5 = 1305, which brings slice 3, at 135 on the disc, to
  // a full turn of 1440. The variation plus 7 adds -19 to 25 degrees, which stays within the
  // breaking angles at -20 and 25, so the stop varies without passing a peg on either side.
  const float end = 360 * TOTAL_SPINS_ANIMATION + kSliceAngle * static_cast<float>(TOTAL_REWARDS - rewardPosition) +
                    static_cast<float>(variation) + kMinSelectorDegreeDistance;
  _selectorTransform->SetLocalAngles({});
  // A flick left over from an earlier spin would otherwise count as a released peg and click on
  // the first frame.
  _isSelectorFlicked = false;

  _spinningWheelAnimation =
      Engine::Sequence()
          .Append(Tween::Value(start, back, kPhaseOneDuration, Method<&Self::SwingBackTo>(this))
                      .SetEase(Engine::Ease::OutSine))
          .Append(
              Tween::Value(back, end, kPhaseTwoDuration, Method<&Self::SpinOnTo>(this)).SetEase(Engine::Ease::OutCubic))
          .SetId("SpinWheelAnim")
          .SetTarget(*this)
          .OnComplete(Method<&Self::OnStopped>(this));
}

void SpinningWheelTheWheelController::TurnTo(float angle, bool reversed) {
  _piesContainer->SetLocalAngles({0, 0, angle});
  // The remainder lies between -22.5 and 22.5 and is positive while the nearest breaking angle is
  // still ahead: 20 and 65 both give 5.
  const float toNextPeg = std::remainder(kFirstBreakingAngle - angle, kSliceAngle);
  if (toNextPeg > 0 && toNextPeg < kMinSelectorDegreeDistance) {
    // The push grows as the peg nears its breaking angle: 5 degrees ahead gives about -11, 1
    // degree ahead about -34.
    const float flick = kMaximumSelectorDeviation * (1 - toNextPeg / kMinSelectorDegreeDistance);
    // A return still running from the previous peg would go on writing the selector's angle
    // against this push.
    _selectorReturn.Kill();
    _selectorTransform->SetLocalAngles({0, 0, reversed ? -flick : flick});
    _isSelectorFlicked = true;
  } else if (std::exchange(_isSelectorFlicked, false)) {
    // The exchange lets this run once per release, on the first frame outside the pushing range.
    Engine::Sounds& sounds = Engine::Sounds::Get();
    if (!sounds.IsPlaying(AudioIds::kSfxWheelClick)) sounds.Play(AudioIds::kSfxWheelClick);
    _selectorReturn = Engine::RotateTo(*_selectorTransform, {}, 0.1f).SetEase(Engine::Ease::OutSine);
  }
}

void SpinningWheelTheWheelController::OnStopped() {
  // Cleared before the event, so that a handler which starts another spin does not have its new
  // animation overwritten.
  _spinningWheelAnimation = nullptr;
  WheelAnimationCompleted.Raise();
}

}  // namespace Zelkin
