/*
 * Plays the celebration for a combo count that the caller supplies. Each change first silences the
 * previous effect, then punches the avatar, flashes the image and plays the timeline group for
 * that count. The avatar and the image are optional, the timeline director is not.
 */
#include "game/features/combos/ws_combo_view_model.h"

#include <array>

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/ui/timeline/timeline_extensions.h"

namespace Zelkin {

namespace {

constexpr int kSmallestCombo = 2;
constexpr std::array kComboGroups{"1.Good_Combo", "2.Nice_Combo", "3.Great_Combo", "4.Fantastic_Combo",
                                  "5.Unbelievable_Combo"};

// Completing the old tweens runs their end callbacks. The scale is then reset, so that quick
// combos do not build one punch on another.
Engine::Tween PunchAnew(Engine::Transform& transform, float strength) {
  Engine::TweensOf(&transform).Complete();
  transform.SetLocalScale({1, 1, 1});
  return Engine::PunchScale(transform, {strength, strength, strength}, 1, {.Vibrato = 5});
}

}  // namespace

void WSComboViewModel::Describe(Engine::TypeBuilder<WSComboViewModel>& type) {
  type.Base<Component>()
      .Field("timelDirector", &WSComboViewModel::_timelDirector)
      .Field("fxObjs", &WSComboViewModel::_fxObjs)
      .Field("avatar", &WSComboViewModel::_avatar)
      .Field("screemImg", &WSComboViewModel::_screemImg);
}

void WSComboViewModel::OnComboChanged(int combo) {
  // Comes before the check below, so a broken combo also stops the effect still playing.
  MuteAllComboFx();
  if (combo < kSmallestCombo) return;
  if (_avatar) PunchAnew(*_avatar, 0.1f);
  if (_screemImg) Flash();
  // Combo 2 gives group 0, 4 gives group 2, and 6 or more stays at group 4. The early return above
  // keeps the difference from going negative, which would wrap to a huge unsigned value.
  const std::size_t group = std::min<std::size_t>(combo - kSmallestCombo, kComboGroups.size() - 1);
  TimelineExtensions::PlayGroup(*_timelDirector, kComboGroups[group]);
}

void WSComboViewModel::Flash() {
  Engine::Image& image = *_screemImg;
  PunchAnew(image.Transform(), 0.2f).OnComplete(Engine::Tied(&image, [&image] { Engine::FadeTo(image, 0, 0.2f); }));
  Engine::TweensOf(&image).Complete();  // after the punch, whose end starts a fade
  image.Color = Engine::Color().WithAlpha(0);
  // Fades in over half a second; the fade out follows when the one-second punch ends.
  Engine::FadeTo(image, 1, 0.5f);
}

void WSComboViewModel::MuteAllComboFx() {
  _timelDirector->Stop();
  HideAllFxObj();
}

void WSComboViewModel::HideAllFxObj() {
  for (const auto& fx : _fxObjs) fx->SetActive(false);
}

}  // namespace Zelkin
