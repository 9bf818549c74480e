/*
 * Shows one word and takes it from empty slots, through slots with some letters filled in, to the
 * written word. Init makes one slot per letter, and UpdateUI draws whatever _state says.
 * OnWordRevealed and OnWordHighlight change _state at once but leave the drawing to a coroutine
 * that waits for the flying letters, so state and picture differ during a flight. The size is
 * measured on the written word in every state, so being found does not change it.
 */
#include "game/ui/words/ws_main_word_item_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"

namespace Zelkin {

using Engine::Ease;
using Engine::Routine;
using Engine::Vec3;

void WSMainWordItemViewModel::Describe(Engine::TypeBuilder<WSMainWordItemViewModel>& type) {
  using Self = WSMainWordItemViewModel;
  type.Base<FlexibleGridItem>()
      .Field("wrapperTrans", &Self::_wrapperTrans)
      .Field("dotGrid", &Self::_dotGrid)
      .Field("dotTemplate", &Self::_dotTemplate)
      .Field("revealedUITrans", &Self::_revealedUITrans)
      .Field("revealedText", &Self::_revealedText)
      .Field("revealedBackground", &Self::_revealedBackground)
      .Field("wrapperCanvasGroup", &Self::_wrapperCanvasGroup)
      .Field("revealVFX", &Self::_revealVFX)
      .Field("revealVFXGlowImg", &Self::_revealVFX_Glow_Img)
      .Field("trail", &Self::_trail);
}

// The width follows the text and the height is fixed: a word 220 wide gives 300 by 130, before the
// wrapper's scale.
Engine::Vec2 WSMainWordItemViewModel::BackgroundSize() const {
  return {_revealedText->PreferredWidth() + BACKGROUND_OFFSET, REVEALED_BG_HEIGHT};
}

Engine::Vec2 WSMainWordItemViewModel::GetSize() const {
  return BackgroundSize() * _wrapperTrans->LocalScale().X;
}

float WSMainWordItemViewModel::GetGlobalFontSize() const {
  return _revealedText->FontSize() * _wrapperTrans->LocalScale().X;
}

// The index counts UTF-16 units, as the slots do, and not bytes: in "ÉTÉ" index 1 is the T,
// although É takes two bytes in UTF-8. Callers check HasSlot first, because substr throws past the
// end.
std::string WSMainWordItemViewModel::LetterAt(int index) const {
  return Engine::ToUtf8(Engine::ToUtf16(_word).substr(static_cast<std::size_t>(index), 1));
}

// The highlight animation asks for this label before UpdateUI activates the slot's first child, so
// the search starts from a child that may still be inactive.
Engine::Label& WSMainWordItemViewModel::SlotLetter(int index) const {
  const Engine::Transform& slot = *_slots[static_cast<std::size_t>(index)];
  return *Engine::Ref(slot.Child(0).Host().GetComponentInChildren<Engine::Label>(true));
}

void WSMainWordItemViewModel::Init(std::string word, const std::vector<int>& boltIndex, State state) {
  _word = std::move(word);
  _state = state;
  for (std::size_t left = Engine::ToUtf16(_word).size(); left > 0; --left) {
    _slots.emplace_back(&Engine::Instantiate(*_dotTemplate, _dotGrid.Get()).Transform());
  }
  UpdateUI(boltIndex);
}

void WSMainWordItemViewModel::UpdateUI(const std::vector<int>& boltIndex) {
  _revealedText->SetText(_word);  // also while hidden: it gives the item its size
  _revealedBackground->SetSizeDelta(BackgroundSize());
  _dotGrid->SetSizeDelta(BackgroundSize());
  _dotGrid->Host().SetActive(_state != State::REVEALED);
  _revealedUITrans->Host().SetActive(_state == State::REVEALED);
  if (_state != State::HIGHLIGHT) return;
  for (const int index : boltIndex) {
    if (!HasSlot(index)) continue;
    _slots[static_cast<std::size_t>(index)]->Child(0).Host().SetActive(true);
    SlotLetter(index).SetText(LetterAt(index));
  }
}

void WSMainWordItemViewModel::OnWordRevealed(const std::vector<Engine::Ref<FlyingTile>>& destroyedLetters) {
  // Set before the flight, so that a highlight still in the air stops at its own check of _state
  // and a new one is refused.
  _state = State::REVEALED;
  StartCoroutine(OnWordRevealedAnim(destroyedLetters));
}

Routine WSMainWordItemViewModel::OnWordRevealedAnim(std::vector<Engine::Ref<FlyingTile>> destroyedLetters) {
  // A null tile still counts here and keeps its index, so the others go to their own slots. Three
  // tiles give FLY_DURATION plus three gaps, and the copies are destroyed after that same time.
  const float duration = FLY_DURATION + static_cast<float>(destroyedLetters.size()) * FlyingTile::kBetweenFlights;
  for (std::size_t index = 0; index < destroyedLetters.size(); ++index) {
    if (destroyedLetters[index]) Engine::Destroy(&SendTile(*destroyedLetters[index], index), duration);
  }
  co_yield Routine::Seconds{duration};
  // Listeners run before UpdateUI swaps the slots for the written word.
  OnWordFinishFlyAnimation.Raise();
  UpdateUI({});
  GlowWord();
}

Engine::SceneObject& WSMainWordItemViewModel::SendTile(const FlyingTile& tile, std::size_t index) {
  FlyingTile& copy = tile.TakeOff();
  // Turns the wrapper's world scale into a local one for the copy: 0.5 under a parent of scale 2
  // gives 0.25. A tile beyond the last slot flies to the item itself.
  const float scale = _wrapperTrans->WorldScale().X / copy.Transform().Parent()->WorldScale().X;
  copy.FlyTo(index < _slots.size() ? _slots[index]->Position() : Transform().Position(), 0.7f * scale, index);
  return copy.Host();
}

void WSMainWordItemViewModel::OnWordHighlight(Vec3 startPosition, std::vector<int> indices) {
  if (_state == State::REVEALED) return;
  _state = State::HIGHLIGHT;
  // Without indices the state still changes, but nothing flies and nothing is redrawn.
  if (!indices.empty()) StartCoroutine(OnWordHighlightAnim(startPosition, std::move(indices)));
}

Routine WSMainWordItemViewModel::OnWordHighlightAnim(Vec3 startPosition, std::vector<int> indices) {
  for (const int index : indices) {
    if (!HasSlot(index)) continue;
    Engine::Label& letter = Engine::Instantiate(*_revealedText, &FlyingTile::FlightLayer(*this));
    letter.SetText(LetterAt(index));
    letter.SetFontSize(GetGlobalFontSize());
    const Engine::Label& landed = SlotLetter(index);
    letter.Color = landed.Color;  // that of the written word is for its dark ground
    letter.Transform().SetPosition(startPosition);
    // The letter must land at the size the slot shows. A slot font of 60 at world scale 0.5 is 30
    // in the world, so a flying letter of font 40 at scale 1 is scaled to 0.75.
    const float sizeThere = landed.FontSize() * landed.Transform().WorldScale().X;
    Engine::ScaleTo(letter.Transform(), sizeThere / (letter.FontSize() * letter.Transform().WorldScale().X),
                    FLY_DURATION);
    Engine::MoveTo(letter.Transform(), _slots[static_cast<std::size_t>(index)]->Position(), FLY_DURATION)
        .SetEase(Ease::OutCubic);
    Engine::Destroy(&letter.Host(), FLY_DURATION);
  }
  co_yield Routine::Seconds{FLY_DURATION};
  if (_state != State::HIGHLIGHT) co_return;  // found meanwhile: the word shows when its tiles land
  // The slots fill as the flying letters are removed. The indices are the coroutine's own copy, so
  // they outlast the caller's.
  UpdateUI(indices);
  if (!_revealVFX) co_return;
  Engine::SceneObject& sparkle = Engine::Instantiate(*_revealVFX, &Transform());
  sparkle.Transform().SetLocalPosition({});
  sparkle.SetActive(true);
  Engine::Destroy(&sparkle, 1);
}

void WSMainWordItemViewModel::GlowWord() {
  if (!_revealVFX) return;
  // Switched off first, so that an effect still on from an earlier glow is activated afresh.
  HideGlow();
  _revealVFX->SetActive(true);
  if (!_revealVFX_Glow_Img) return;
  Engine::Image& glow = *_revealVFX_Glow_Img;
  // An older sequence would go on writing the alpha. It is found here because the sequence below
  // names the image as its target.
  Engine::TweensOf(&glow).Kill();
  glow.SetAlpha(0);
  glow.RectTransform().SetSize(BackgroundSize() + Engine::Vec2{40, 40});
  Engine::Sequence()
      .Append(Engine::FadeTo(glow, 1, 0.3f).SetEase(Ease::OutBounce))
      .Append(Engine::FadeTo(glow, 0, 0.4f))
      .SetTarget(glow);
}

void WSMainWordItemViewModel::HideGlow() {
  if (_revealVFX) _revealVFX->SetActive(false);
}

void WSMainWordItemViewModel::TrailFlyToTarget(Vec3 target, float time) {
  _trail->SetActive(true);
  Engine::MoveTo(_trail->Transform(), target, time);
}

void WSMainWordItemViewModel::TransitionOut() {
  HideGlow();
  Engine::FadeTo(*_wrapperCanvasGroup, 0, 0.3f);
}

}  // namespace Zelkin
