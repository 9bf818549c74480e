/*
 * Puts a tile's letter on a flying element and plays what follows when it lands. Setup passes the
 * tile to ShowLetterOf, which stores it and matches text, size and font; the travel callbacks then
 * work on that stored tile. Normal and hint letters finish at their first landing, while a blocked
 * one turns red and starts a second flight to the side, with _falling telling its two landings
 * apart.
 */
#include "game/board/travel/traveling_letters.h"

#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/board/tiles/tile.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void TravelingLetter::Describe(Engine::TypeBuilder<TravelingLetter>& type) {
  type.Base<TravelingScalingElement>()
      .Field("label", &TravelingLetter::_label)
      .Field("arrivalTileFxPrefab", &TravelingLetter::_arrivalTileFxPrefab);
}

void TravelingLetter::ShowLetterOf(Tile& tile, Engine::Vec2 size) {
  _tile = &tile;
  _visuals->SetSize(size);
  _label->SetText(tile.Letter());
  // Keeps the tile's ratio of font to height: a font of 60 in a tile 100 high becomes 90 when
  // size.Y is 150. The floor of 1 avoids dividing by zero for a tile without height.
  _label->SetFontSize(tile.Label().FontSize() * size.Y / std::max(1.0f, tile.RectTransform().Height()));
  _label->Color = tile.letterHinted;
}

void TravelingLetter::PlayArrivalTileFx() const {
  constexpr float kEndParticlesLifeTime = 1;
  if (!_tile || !_tile->FxContainer) return;
  // In the tile, which may have scrolled on during the flight
  TransformFxExtension::InstantiateFx(_tile->FxContainer.Get(), _arrivalTileFxPrefab.Get(), kEndParticlesLifeTime,
                                      true);
}

void TravelingLetter::OnTravelEnd() {
  OnComplete.Raise();
  HideVisuals();
  PlayArrivalTileFx();
}

void TravelingLetterNormal::Setup(Tile& tile) {
  ShowLetterOf(tile, SetupSizes(&tile.RectTransform(), &tile.RectTransform()));
}

void TravelingLetterHint::Describe(Engine::TypeBuilder<TravelingLetterHint>& type) {
  type.Base<TravelingLetter>().Field("letterBackground", &TravelingLetterHint::_letterBackground);
}

void TravelingLetterHint::Setup(Tile& tile, const Engine::Transform& origin) {
  constexpr float kBackgroundScaleMultiplier = 1.1f, kLargestButton = 200;
  const Engine::RectTransform* button = Engine::RectTransform::Of(&origin);
  if (button && button->Height() > kLargestButton) button = nullptr;  // a letter as large as the wheel hides the board
  ShowLetterOf(tile, SetupSizes(button, &tile.RectTransform()));
  // Must follow ShowLetterOf, which sets the size read here: visuals of 100 by 100 get a
  // background of 110 by 110.
  _letterBackground->RectTransform().SetSize(_visuals->Size() * kBackgroundScaleMultiplier);
  if (auto face = tile.BackgroundSprite()) _letterBackground->Sprite = std::move(face);
}

void TravelingLetterHint::OnTravelEnd() {
  if (!_tile) return;
  TravelingLetter::OnTravelEnd();
  Engine::Sounds::Get().Play(AudioIds::kSfxHintLetterPlaced);
}

void TravelingLetterBlocked::Setup(Tile& tile, bool falling, bool left) {
  ShowLetterOf(tile, tile.RectTransform().Size());
  _falling = falling;
  _left = left;
}

void TravelingLetterBlocked::OnAppearStart(float animTime) {
  if (!_falling) PopIn(animTime);
}

void TravelingLetterBlocked::OnTravelStart(float animTime) {
  if (!_falling) return;
  // Fades in the second half: an animTime of 0.4 gives a wait of 0.2 and a fade of 0.2.
  Engine::FadeTo(_visuals->Host().GetOrAddComponent<Engine::CanvasGroup>(), 0, animTime / 2).SetDelay(animTime / 2);
}

void TravelingLetterBlocked::OnTravelEnd() {
  // The first landing finds _falling false, sets it and goes on to the bounce; the next finds it
  // true and finishes. A letter set up as falling, or left without a tile, finishes at once.
  if (std::exchange(_falling, true) || !_tile) {
    DestroyOnFinish = true;
    return OnComplete.Raise();
  }
  PlayArrivalTileFx();
  _label->Color = {1, 0, 0, 1};
  using Side = TravelElementUI::PathControlPoint::DisplacementDirection;
  Flight().SetPathControlPointAndPathType({{0.25f, 0.25f}, {0.25f, 0.25f}, _left ? Side::Left : Side::Right},
                                          TravelElementUI::TravelPathType::Curve);
  Flight().UpdateTravelTime(0.4f);

  const Engine::RectTransform& tile = _tile->RectTransform();
  // An offset in the tile's parent space, hence ToWorld below: a tile 100 wide falls by (-200,
  // -70) on the left.
  const Engine::Vec3 fall{(_left ? -2.0f : 2.0f) * tile.Width(), -70};
  Transform().SetPosition(tile.Position());
  TravelTo(tile.Parent()->ToWorld(tile.LocalPosition() + fall), false);
}

}  // namespace Zelkin
