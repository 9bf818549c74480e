/*
 * Builds one item per word of the level and passes the level's events on to those items. Init
 * replaces all items and has to come first; the other calls walk the list it filled, and each item
 * decides by its own state what to do. Items are found by their text, not by position.
 */
#include "game/ui/words/ws_main_word_panel_view_model.h"

#include <algorithm>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/ui/words/ws_game_title_view_model.h"

namespace Zelkin {

void WSMainWordPanelViewModel::Describe(Engine::TypeBuilder<WSMainWordPanelViewModel>& type) {
  using Self = WSMainWordPanelViewModel;
  type.Base<Component>()
      .Field("flexibleGrid", &Self::_flexibleGrid)
      .Field("itemTemplate", &Self::_itemTemplate)
      .Field("canvasGroup", &Self::_canvasGroup)
      .Field("gameTitle", &Self::_gameTitle);
}

void WSMainWordPanelViewModel::Init(const std::vector<std::string>& words, const std::vector<std::string>& foundWords,
                                    const WSBoltWords& boltWords, const Engine::Action& onFinishWordAnimation) {
  using enum WSMainWordItemViewModel::State;
  TransitionIn(0);
  CleanUp();
  for (const std::string& word : words) {
    const auto bolted = boltWords.find(word);
    const bool isBolted = bolted != boltWords.end();
    // Found wins over bolted: a word in both lists starts as revealed, and its bolted indices then
    // have no effect.
    const auto state = std::ranges::count(foundWords, word) ? REVEALED : isBolted ? HIGHLIGHT : HIDDEN;
    WSMainWordItemViewModel& item = Engine::Instantiate(*_itemTemplate, &_flexibleGrid->Transform());
    if (onFinishWordAnimation) item.OnWordFinishFlyAnimation += onFinishWordAnimation;
    item.Init(word, isBolted ? bolted->second : std::vector<int>(), state);
    _mainWordItemViewModels.emplace_back(&item);
  }
  // Done after the loop, since an item takes its size from the text its Init has set, and before
  // the grid's own Init, which needs the limit.
  _flexibleGrid->MaxHeight = _flexibleGrid->RectTransform().Height();
  _flexibleGrid->Init();
}

void WSMainWordPanelViewModel::CleanUp() {
  // The list is emptied before the first item goes, so it holds no destroyed items. They are
  // destroyed at once, before Init puts new ones under the same grid.
  for (const auto& item : std::exchange(_mainWordItemViewModels, {})) {
    if (item) Engine::DestroyNow(&item->Host());
  }
}

void WSMainWordPanelViewModel::RevealThisWord(const std::string& word,
                                              const std::vector<Engine::Ref<FlyingTile>>& destroyedLetters) {
  for (const auto& item : _mainWordItemViewModels) {
    // Stops at the first match, so of two equal words only the first is revealed. An unknown word
    // does nothing.
    if (item->IsThisWord(word)) return item->OnWordRevealed(destroyedLetters);
  }
}

void WSMainWordPanelViewModel::HighlightThisWord(const WSBoltWords& boltWords, Engine::Vec3 startPosition) {
  for (const auto& item : _mainWordItemViewModels) {
    const auto bolted = boltWords.find(item->Word());
    if (bolted != boltWords.end()) item->OnWordHighlight(startPosition, bolted->second);
  }
}

void WSMainWordPanelViewModel::GlowAllWords() {
  for (const auto& item : _mainWordItemViewModels) item->GlowWord();
}

void WSMainWordPanelViewModel::AllWordsTrailFlyToTarget(Engine::Vec3 target, float time) {
  for (const auto& item : _mainWordItemViewModels) item->TrailFlyToTarget(target, time);
}

void WSMainWordPanelViewModel::TransitionIn(float delay) {
  if (_canvasGroup) {
    // A fade still running would work against the new one, which starts from 0. The delay holds
    // back the panel only, not the title.
    Engine::TweensOf(_canvasGroup.Get()).Kill();
    _canvasGroup->Alpha = 0;
    Engine::FadeTo(*_canvasGroup, 1, 0.5f).SetDelay(delay);
  }
  if (_gameTitle) _gameTitle->FadeIn(0, 0);
}

void WSMainWordPanelViewModel::TransitionOut() {
  for (const auto& item : _mainWordItemViewModels) item->TransitionOut();
}

}  // namespace Zelkin
