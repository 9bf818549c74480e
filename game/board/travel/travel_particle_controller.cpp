/*
 * Floats a score upwards, fades it together with its icons and then passes itself to a callback.
 * Both Animate methods rest on Init, which sets the text, plays a sound if one is named and builds
 * the sequence whose end makes the call. The variant with a sprite sets it before Init and lets
 * the icons spread out.
 */
#include "game/board/travel/travel_particle_controller.h"

#include "engine/motion/transform_tweens.h"
#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void TravelParticleController::Describe(Engine::TypeBuilder<TravelParticleController>& type) {
  type.Base<UiComponent>()
      .Field("particleLabel", &TravelParticleController::_particleLabel)
      .Field("resourceIcons", &TravelParticleController::_resourceIcons);
}

void TravelParticleController::SetSprite(const std::shared_ptr<Engine::Sprite>& sprite) {
  for (const auto& icon : _resourceIcons) icon->Sprite = sprite;
}

void TravelParticleController::Init(int score, Finished onFinish, bool moveIconsAtStart, std::string_view soundId) {
  constexpr float kLabelMoveDistance = 90, kLabelMoveTime = 0.75f, kLabelFadeTime = 0.5f;
  Score = score;
  _particleLabel->SetText("+" + Engine::ToText(score));
  if (!soundId.empty()) Engine::Sounds::Get().Play(soundId);

  const Engine::Sequence rise;
  rise.Append(Engine::LocalMoveYTo(Transform(), kLabelMoveDistance, kLabelMoveTime)
                  .SetRelative()
                  .SetEase(Engine::Ease::OutQuart))
      .Append(Engine::FadeTo(*_particleLabel, 0, kLabelFadeTime));
  for (const auto& icon : _resourceIcons) {
    // Joined rather than appended, so the icons fade along with the label and further icons do not
    // delay the callback.
    rise.Join(Engine::FadeTo(*icon, 0, kLabelFadeTime));
    if (!moveIconsAtStart) continue;
    // The icon's own place has to be read before the next line moves it to the middle, or it would
    // have nowhere to spread to.
    const Engine::Vec3 place = icon->Transform().LocalPosition();
    icon->Transform().SetPosition(Transform().ToWorld(RectTransform().Rect().Center()));
    // This move is not part of the sequence. It takes 0.5 seconds against 0.75 for the rise, so
    // the icons are in place before they fade.
    Engine::LocalMoveTo(icon->Transform(), place, 0.5f);
  }
  rise.OnComplete(Engine::Tied(this, [this, onFinish] { onFinish(*this); }));
}

void TravelPointsComboParticleController::Animate(int score, Finished onFinish) {
  Init(score, std::move(onFinish), false, AudioIds::kSfxTravelPointAwarded);
}

void CustomTravelParticleController::Animate(int score, Finished onFinish,
                                             const std::shared_ptr<Engine::Sprite>& sprite) {
  SetSprite(sprite);
  Init(score, std::move(onFinish), true, {});
}

}  // namespace Zelkin
