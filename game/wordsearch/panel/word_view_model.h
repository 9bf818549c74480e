#pragma once

#include <memory>

#include "framework/ui/layout/flexible_grid.h"
#include "game/wordsearch/board/current_selecting_word_model.h"
#include "game/wordsearch/rules/word_model.h"

namespace Engine {
class Image;
}

namespace Zelkin::WordSearch {

/// The marker behind the label of a BUTTERFLY word.
class TargetWordViewModel final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<TargetWordViewModel>& type) { type.Base<Engine::UiComponent>(); }

  void Init(Engine::Vec2 textSize) { RectTransform().SetSize(textSize + Engine::Vec2{20, 10}); }
};

/// A word of the panel; the template "search/word". It turns light grey when it is found, on a dark ground.
class WordViewModel final : public Veltrane::FlexibleGridItem {
 public:
  static void Describe(Engine::TypeBuilder<WordViewModel>& type);

  static constexpr Engine::Color ACTIVE_COLOR{0, 0, 0, 1}, FOUND_COLOR{0.89f, 0.89f, 0.89f, 1};
  static constexpr float FADE_DURATION = 0.2f;

  /// The word is transparent until FadeIn. May be called again, for another level.
  void Init(std::shared_ptr<WordModel> wordModel, bool isFound);
  const WordModel& Word() const { return *_wordModel; }
  Engine::Label& WordText() const { return *_wordText; }
  Engine::Vec2 GetSize() const override { return _wordText->PreferredSize(); }

  void FadeIn() { Fade(1); }
  void FadeOut() { Fade(0); }
  /// The letters of the traced tiles fly in, and the label pulses as they arrive.
  void OnFoundThisWord(const TileViews& tiles);

 private:
  void UpdateUI();
  void Fade(float alpha);
  void PlayFoundAnimation();

  Engine::Ref<Engine::Label> _wordText;
  Engine::Ref<TargetWordViewModel> _targetWordIndicator;  // optional
  Engine::Ref<Engine::Image> _foundGround;                // optional
  std::shared_ptr<WordModel> _wordModel;
  bool _isFound = false;
};

}  // namespace Zelkin::WordSearch
