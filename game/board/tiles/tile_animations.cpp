/*
 * Moves, scales and fades a tile and the collectible on it. Pulses wait their turn in _sequences,
 * where LaunchSequence adds them and PlayNextSequence plays the front one; the other effects start
 * at once and may overlap them. The background fade, the drop and the correct mark's fade-out
 * switch their object off at the end, so showing it again takes both activation and alpha.
 */
#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/board/tiles/collectible.h"
#include "game/board/tiles/tile.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

namespace {

// Durations are in seconds; kRevealScale is a factor of the normal size.
constexpr float kFadeDuration = 0.2f;
constexpr float kRevealScaleDuration = 0.5f;
constexpr float kRevealScale = 1.2f;
constexpr float kAppearDuration = 0.5f;
constexpr float kDisappearDuration = 0.3f;

Engine::Tween Pulse(Engine::Transform& transform, float delay) {
  return Engine::Sequence()
      .Append(Engine::ScaleTo(transform, kRevealScale, kRevealScaleDuration / 2))
      .Append(Engine::ScaleTo(transform, 1, kRevealScaleDuration / 2))
      .SetDelay(delay);
}

Engine::Action Deactivation(Engine::SceneObject& object) {
  return Engine::Tied(&object, [&object] { object.SetActive(false); });
}

// The target is the local position -height, not a distance from where the object stands. InQuint
// starts slowly: halfway, after 0.15 s, only 0.5^5, about 3%, of the change is done.
void Drop(Engine::SceneObject& object, float height, float delay) {
  Engine::LocalMoveYTo(object.Transform(), -height, kDisappearDuration).SetDelay(delay).SetEase(Engine::Ease::InQuint);
  Engine::FadeTo(object.GetOrAddComponent<Engine::CanvasGroup>(), 0, kDisappearDuration)
      .SetDelay(delay)
      .SetEase(Engine::Ease::InQuint)
      .OnComplete(Deactivation(object));
}

}  // namespace

// Pausing keeps a new tween from playing beside the front one. OnKill is needed as well as
// OnComplete, or a killed sequence would leave those behind it waiting.
void Tile::LaunchSequence(const Engine::Tween& sequence, Engine::Action onComplete) {
  const Engine::Action playNext = Engine::Method<&Tile::PlayNextSequence>(this);
  sequence.SetTarget(*this).OnComplete(std::move(onComplete)).OnComplete(playNext).OnKill(playNext).Pause();
  _sequences.push_back(sequence);
  PlayNextSequence();
}

// Removes by state instead of popping the front, so a second call for the same sequence, on
// completion and then on kill, skips nothing.
void Tile::PlayNextSequence() {
  std::erase_if(_sequences, [](const Engine::Tween& one) { return !one.IsActive() || one.IsComplete(); });
  if (!_sequences.empty()) _sequences.front().Play();
}

void Tile::DoRevealScaleAnimation(float delay) {
  Transform().SetLocalScale({1, 1, 1});
  LaunchSequence(Pulse(Transform(), delay));
  // Queued behind the tile's pulse: with an empty queue and no delay, the tile takes 0 to 0.5 s
  // and the collectible 0.5 to 1 s.
  if (_collectible) LaunchSequence(Pulse(_collectible->Transform(), delay));
}

void Tile::FadeBackgroundOut() {
  _background->Host().SetActive(true);
  Engine::FadeTo(*_background, 0, kFadeDuration).OnComplete(Deactivation(_background->Host()));
}

void Tile::Highlight(float initialDelay) {
  if (!_background || _highlightSequence.IsActive()) return;
  const Engine::Color white;
  // One round takes 0.3 + 0.3 + 1.5 = 2.1 s and repeats until the tween is killed.
  _highlightSequence = Engine::Sequence()
                           .Append(Engine::ColorTo(*_background, Lerp(white, letterHinted, _highlightStrength), 0.3f))
                           .Append(Engine::ColorTo(*_background, white, 0.3f))
                           .Wait(1.5f)
                           .SetDelay(initialDelay)
                           .SetLoops(-1)
                           .SetId("HighlightTile")
                           .SetTarget(*this);
}

void Tile::StopHighlight() {
  if (!_highlightSequence) return;
  // The kill may come in mid-blink, so the colour has to be put back separately.
  std::exchange(_highlightSequence, nullptr).Kill();
  SetBgColor({});
}

void Tile::AlreadyFound(WordData::WordDirection wordDirection) {
  Engine::TweensOf(&Transform()).Complete();  // or this shake would start, and end, off the tile's place
  ZKUtils::PlayShake(Transform(), wordDirection).SetId("TileShake");
}

void Tile::ActiveCorrectFx(bool isActive) {
  if (!_correctImg) return;
  // A fade-out still under way would otherwise switch the image off after it was turned on again.
  Engine::TweensOf(_correctImg.Get()).Kill();
  if (isActive) {
    _correctImg->SetAlpha(0);
    _correctImg->Host().SetActive(true);
    Engine::FadeTo(*_correctImg, 1, kFadeDuration);
  } else {
    Engine::FadeTo(*_correctImg, 0, 0.15f).OnComplete(Deactivation(_correctImg->Host()));
  }
}

float Tile::AppearScaleAnimation(float delay) {
  // Shrunk at once, so that the tile stays unseen during the delay. A delay of 0.3 returns 0.8.
  Transform().SetLocalScale({0, 0, 0});
  Engine::ScaleTo(Transform(), 1, kAppearDuration).SetEase(Engine::Ease::OutQuint).SetDelay(delay).SetId("TileAppear");
  return delay + kAppearDuration;
}

float Tile::DisappearAnimation(float height, float delay) {
  Drop(Host(), height, delay);
  if (_collectible) Drop(_collectible->Host(), height, delay);
  return delay + kDisappearDuration;
}

float Tile::FadeAnimation(float endValue, float duration, float delay, Engine::Action endAction) {
  Engine::FadeTo(*_canvasGroup, endValue, duration)
      .SetDelay(delay)
      .SetEase(Engine::Ease::InQuint)
      .OnComplete(std::move(endAction));
  return duration + delay;
}

}  // namespace Zelkin
