/*
 * Shows one word and keeps its look in step with its model and with whether it is found. Init
 * binds the label to a word and leaves it transparent until a fade. When the word is found,
 * letters fly in from the traced tiles while a timed pulse changes the colours.
 */
#include "game/wordsearch/panel/word_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"

namespace Zelkin::WordSearch {

using Engine::Method;

namespace {
constexpr Engine::Vec2 kGroundMargins{40, 0};
}

void WordViewModel::Describe(Engine::TypeBuilder<WordViewModel>& type) {
  type.Base<Veltrane::FlexibleGridItem>()
      .Field("wordText", &WordViewModel::_wordText)
      .Field("targetWordIndicator", &WordViewModel::_targetWordIndicator)
      .Field("foundGround", &WordViewModel::_foundGround);
}

void WordViewModel::Init(std::shared_ptr<WordModel> wordModel, bool isFound) {
  // A reused label leaves its old word first, or changes of that word would still redraw it.
  if (_wordModel) _wordModel->OnWordTypeChangeEvent -= Method<&WordViewModel::UpdateUI>(this);
  _wordModel = std::move(wordModel);
  _wordModel->OnWordTypeChangeEvent += Method<&WordViewModel::UpdateUI>(this);
  _isFound = isFound;
  _wordText->SetText(Engine::ToUpper(_wordModel->Word()));
  UpdateUI();
  // Must follow UpdateUI, which sets a colour with full alpha.
  _wordText->SetAlpha(0);
  if (_foundGround) _foundGround->SetAlpha(0);
}

void WordViewModel::UpdateUI() {
  _wordText->Color = _isFound ? FOUND_COLOR : ACTIVE_COLOR;
  if (_foundGround) {
    _foundGround->Host().SetActive(_isFound);
    // The size comes from the text, so the text has to be set before this runs.
    _foundGround->RectTransform().SetSize(GetSize() + kGroundMargins);
  }
  if (!_targetWordIndicator) return;
  _targetWordIndicator->Host().SetActive(_wordModel->IsButterflyWord());
  _targetWordIndicator->Init(GetSize());
}

void WordViewModel::Fade(float alpha) {
  FadeTo(*_wordText, alpha, FADE_DURATION);
  // The ground fades even while its object is off, because UpdateUI later switches it on without
  // touching its alpha.
  if (_foundGround) FadeTo(*_foundGround, alpha, FADE_DURATION);
}

void WordViewModel::OnFoundThisWord(const TileViews& tiles) {
  // Only the flag changes now; the label keeps its look until UpdateUI runs next.
  _isFound = true;
  PlayFoundAnimation();
  for (std::size_t letter = 0; letter < tiles.size(); ++letter)
    tiles[letter]->CloneMeAndFlyToTarget(*_wordText, letter);
}

void WordViewModel::PlayFoundAnimation() {
  // The label grows from 0.45 to 0.55 seconds, changes its look at its largest, and is back to
  // size at 0.65.
  Engine::Sequence()
      .Wait(0.45f)
      .Append(ScaleTo(_wordText->Transform(), 1.3f, 0.1f).SetEase(Engine::Ease::InQuart))
      .Call(Method<&WordViewModel::UpdateUI>(this))
      .Append(ScaleTo(_wordText->Transform(), 1, 0.1f));
}

}  // namespace Zelkin::WordSearch
