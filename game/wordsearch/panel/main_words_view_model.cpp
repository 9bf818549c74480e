/*
 * Fills the panel with one label for each word of the level and moves it in and out. Init matches
 * the labels to the words, lays out the grid and starts the entrance, in which the panel comes
 * first and the words follow one by one. A correct selection is passed on to the label with the
 * same word.
 */
#include "game/wordsearch/panel/main_words_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin::WordSearch {

using Engine::Routine;

void MainWordsViewModel::Describe(Engine::TypeBuilder<MainWordsViewModel>& type) {
  type.Base<Engine::UiComponent>()
      .Field("grid", &MainWordsViewModel::_grid)
      .Field("wrapperCanvasGroup", &MainWordsViewModel::_wrapperCanvasGroup)
      .Field("title", &MainWordsViewModel::_title)
      .Field("wordViewModelPrefab", &MainWordsViewModel::_wordViewModelPrefab)
      .Field("backgroundInDuration", &MainWordsViewModel::_backgroundInDuration);
}

void MainWordsViewModel::Init(const BaseGamePlayModel& gamePlayModel) {
  // An entrance still running for the previous level would otherwise go on fading labels that are
  // being reused or destroyed here.
  StopAllCoroutines();
  const auto& words = gamePlayModel.Board().Words;
  auto& labels = _wordViewModels;
  // With 10 labels and 8 words the last two go at once, before the grid is laid out; with 12 words
  // two are added.
  for (; labels.size() > words.size(); labels.pop_back()) Engine::DestroyNow(&labels.back()->Host());
  while (labels.size() < words.size()) labels.emplace_back(&Instantiate(*_wordViewModelPrefab, &_grid->Transform()));
  for (std::size_t index = 0; index < words.size(); ++index) {
    labels[index]->Init(words[index], gamePlayModel.IsFoundThisWord(words[index]->Word()));
  }
  const std::string& title = gamePlayModel.LevelDataModel().Title;
  _title->SetTextKey(title, title);
  // Comes after the labels have their texts, since their sizes depend on them.
  _grid->Init();
  StartCoroutine(TransitionIn());
}

Routine MainWordsViewModel::TransitionIn() {
  _wrapperCanvasGroup->Alpha = 0;
  _wrapperCanvasGroup->Transform().SetLocalScale({0.4f, 0.4f, 1});
  ScaleTo(_wrapperCanvasGroup->Transform(), 1, _backgroundInDuration);
  // Waits for the panel's fade, so that the words begin to appear on a visible panel.
  co_yield FadeTo(*_wrapperCanvasGroup, 1, _backgroundInDuration);
  for (const auto& label : _wordViewModels) {
    label->FadeIn();
    co_yield Routine::Seconds{0.05f};
  }
}

Routine MainWordsViewModel::TransitionOut() {
  // The routine ends once the two tweens are started; it does not wait for them.
  co_yield Routine::Seconds{0.2f};
  ScaleTo(_wrapperCanvasGroup->Transform(), 0, _backgroundInDuration);
  FadeTo(*_wrapperCanvasGroup, 0, _backgroundInDuration);
}

void MainWordsViewModel::OnFingerReleasedEvent(const std::string& word, ConnectActionStatus status,
                                               const TileViews& tiles) {
  if (status != ConnectActionStatus::CORRECT_WORD) return;
  for (const auto& label : _wordViewModels) {
    // The comparison is exact, so the word must arrive with its hidden letters revealed.
    if (label->Word().Word() == word) label->OnFoundThisWord(tiles);
  }
}

}  // namespace Zelkin::WordSearch
