/*
 * Queues each change to the word bubble, so text edits and animations play in the order they were
 * asked for. A queued edit reads the label when its turn comes and so builds on what earlier
 * actions left there. The reactions to a judged word end in a fade and then a clear, which undoes
 * the color, scale and transparency the animations left. A bonus word also sends a flying word to
 * the button and holds the queue until it lands.
 */
#include "game/board/preview/text_word_preview.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/board/travel/traveling_rewards.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

using Engine::Tied;
using Engine::Tween;

void TextWordPreview::Describe(Engine::TypeBuilder<TextWordPreview>& type) {
  using Self = TextWordPreview;
  type.Base<WordPreview>()
      .Field("bubble", &Self::_bubble)
      .Field("background", &Self::_background)
      .Field("textField", &Self::_textField)
      .Field("travelingWordPrefab", &Self::_travelingWordPrefab)
      .Field("margin", &Self::_margin)
      .Field("foundColor", &Self::_foundColor)
      .Field("wrongColor", &Self::_wrongColor);
}

void TextWordPreview::SetBaseBoardController(BoardContext&) {
  // Pending actions go first, so none left from earlier play can write into the freshly cleared
  // bubble.
  _actionManager.Clear();
  ClearNow();
}

void TextWordPreview::SetColors(Engine::Color baseColor, Engine::Color textColor) {
  // The bubble takes this color at the next ShowText, while the text changes at once.
  _baseColor = baseColor;
  _textField->Color = textColor;
}

Engine::RectTransform& TextWordPreview::BackgroundRectTransform() const {
  return _bubble->RectTransform();
}

void TextWordPreview::AddAction(std::shared_ptr<PooledAction> action) {
  _actionManager.Add(std::move(action));
  // Updating here lets an action on an empty queue start now instead of in the next frame.
  _actionManager.Update();
}

void TextWordPreview::ShowText(std::string text) {
  _bubble->Host().SetActive(!text.empty());
  _bubble->Alpha = 1;
  _background->Color = _baseColor;
  _textField->SetText(std::move(text));
  // The text must be set before it is measured: a preferred width of 200 with the default margin
  // gives 280.
  BackgroundRectTransform().SetSize(Engine::Axis::Horizontal, _textField->PreferredWidth() + _margin);
}

void TextWordPreview::AddLetter(const std::string& letter) {
  Queue(Tied(this, [this, letter] { ShowText(_textField->Text() + letter); }));
}

void TextWordPreview::RemoveLastLetter() {
  Queue(Tied(this, [this] {
    // In UTF-16 an "é" is one unit and goes whole; dropping one UTF-8 byte would leave half of it.
    std::u16string letters = Engine::ToUtf16(_textField->Text());
    if (!letters.empty()) letters.pop_back();
    ShowText(Engine::ToUtf8(letters));
  }));
}

void TextWordPreview::ClearNow() {
  ShowText("");
  BackgroundRectTransform().SetAnchoredPosition({});
  BackgroundRectTransform().SetLocalScale({1, 1, 1});
}

void TextWordPreview::OnWordFound() {
  OnWordFoundEvent.Raise();
  Queue(Tied(this, [this] { _background->Color = _foundColor; }));
  PlaySoftClear();
}

void TextWordPreview::OnWordNotFound() {
  PlayShake();
  PlaySoftClear();
}

void TextWordPreview::OnWordInBonus() {
  // Queued ahead of the clear, because the flying word is set up from the label's text.
  QueueAnimation<&TextWordPreview::FlyToBonusButton>();
  OnBonusWordEvent.Raise();
  GrowAndClear();
}

void TextWordPreview::OnWordInBonusAlreadyFound() {
  GrowAndClear();
  if (!_bonusWordsButton) return;
  Engine::TweensOf(_bonusWordsButton.Get()).Complete();
  // Four yoyo loops are up, down, up, down: 0.5 seconds, ending at the starting scale.
  Engine::ScaleTo(*_bonusWordsButton, 1.5f, 0.125f).SetLoops(4, Engine::LoopType::Yoyo).SetId("WordPreviewBlinkGrow");
}

void TextWordPreview::PlaySoftClear() {
  QueueAnimation<&TextWordPreview::Fade>();
  Clear();
}

void TextWordPreview::GrowAndClear() {
  PlayGrow();
  PlaySoftClear();
}

Tween TextWordPreview::Fade() {
  return Engine::FadeTo(*_bubble, 0, 0.1f).SetId("WordPreviewAppearing");
}

Tween TextWordPreview::Shake() {
  _background->Color = _wrongColor;
  return ZKUtils::PlayShake(_bubble->Transform(), WordData::WordDirection::HORIZONTAL).SetId("WordPreviewShake");
}

Tween TextWordPreview::Grow() {
  return Engine::ScaleTo(_bubble->Transform(), 1.3f, 0.15f)
      .SetLoops(2, Engine::LoopType::Yoyo)
      .SetId("WordPreviewGrow");
}

Tween TextWordPreview::FlyToBonusButton() {
  if (!_bonusWordsButton || !_travelingWordPrefab) return {};
  TravelingBonusWord& word = Engine::Instantiate(*_travelingWordPrefab, &Transform());
  word.Setup(*_textField);
  word.Host().SetActive(true);
  word.OnComplete += Engine::Method<&TextWordPreview::OnBonusWordFlyArrived>(this);
  word.TravelTo(_bonusWordsButton->Position(), true);
  // The word flies on its own; this empty wait only keeps the fade back until it arrives.
  return Engine::Sequence().Wait(word.Flight().AppearTime() + word.Flight().TravelTime());
}

void TextWordPreview::OnBonusWordFlyArrived() {
  // The button may have gone while the word was in flight.
  if (!_bonusWordsButton) return;
  Engine::TweensOf(_bonusWordsButton.Get()).Complete();
  Engine::PunchScale(*_bonusWordsButton, {1.1f, 1.1f, 1.1f}, 0.5f, {.Elasticity = 0}).SetId("BonusWordPunch");
}

}  // namespace Zelkin
