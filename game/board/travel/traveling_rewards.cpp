/*
 * Animates rewards that leave the board: words, copied visuals and coins that travel to a target,
 * and a "+1" item that rises on the spot. The travelling ones are driven by callbacks from their
 * base class and report through OnComplete, at landing for a word and after the arrival phase for
 * scores and coins. The "+1" item runs its own sequence from Setup and ends by destroying its
 * host.
 */
#include "game/board/travel/traveling_rewards.h"

#include "engine/motion/transform_tweens.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/board/tiles/tile.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void TravelingBonusWord::Describe(Engine::TypeBuilder<TravelingBonusWord>& type) {
  type.Base<TravelingElementUIExtension>().Field("wordLabel", &TravelingBonusWord::_wordLabel);
}

void TravelingBonusWord::OnTravelStart(float animTime) {
  // InExpo leaves nearly all of the shrinking and fading to the end, so the word stays readable
  // for much of the flight.
  Engine::ScaleTo(*_visuals, 0.3f, animTime).SetEase(Engine::Ease::InExpo);
  Engine::FadeTo(*_wordLabel, 0, animTime).SetEase(Engine::Ease::InExpo);
}

void TravelingBonusWord::OnTravelEnd() {
  OnComplete.Raise();
  HideVisuals();
  Engine::Sounds::Get().Play(AudioIds::kSfxBonusWordEnd);
}

void TravelingComboScore::SetupImplementation(const Engine::RectTransform& visualReference) {
  Engine::RectTransform& copy = *TransformExtension::InstantiateElement(_visuals.Get(), &visualReference);
  copy.SetSize(visualReference.Size());
  Flight().ClearTrail();
}

// Does not raise OnComplete, because the inherited OnArrivalEnd does; raising it here too would
// notify listeners twice.
void TravelingCoin::OnTravelEnd() {
  HideVisuals();
  Engine::Sounds::Get().Play(AudioIds::kSfxCoinCollected);
}

void TravelingFeatureCollectible::Describe(Engine::TypeBuilder<TravelingFeatureCollectible>& type) {
  type.Base<TravelingScalingElement>()
      .Field("collectFxPrefab", &TravelingFeatureCollectible::_collectFxPrefab)
      .Field("iconContainer", &TravelingFeatureCollectible::_iconContainer)
      .Field("label", &TravelingFeatureCollectible::_label);
}

void TravelingFeatureCollectible::Setup(const Engine::RectTransform& collectibleVisualsPrefab, Tile& tile) {
  _label->SetText("+1");
  // Lives in the tile's container, so it neither rises nor fades with this element.
  TransformFxExtension::InstantiateFx(tile.FxContainer.Get(), _collectFxPrefab.Get(), 1, true);
  TransformExtension::InstantiateElement(_iconContainer.Get(), &collectibleVisualsPrefab);
  _visuals->SetSize(SetupSizes(&collectibleVisualsPrefab, nullptr));
  // The steps run one after the other: 0.75 s of rising, 0.5 s of fading, then destruction after
  // 1.25 s.
  Engine::Sequence()
      .Append(Engine::LocalMoveYTo(Transform(), 20, 0.75f).SetRelative().SetEase(Engine::Ease::OutQuart))
      .Append(Engine::FadeTo(_visuals->Host().GetOrAddComponent<Engine::CanvasGroup>(), 0, 0.5f))
      .Call(Engine::Tied(this, [this] { Engine::Destroy(&Host()); }))
      .SetId("TravelingFeatureCollectible:MoveUp");
}

}  // namespace Zelkin
