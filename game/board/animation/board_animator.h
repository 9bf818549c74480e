#pragma once

#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/scene/component.h"

namespace Engine {
class CanvasGroup;
}

namespace Zelkin {

class LetterSelectorAnimator;
class WSGameTitleViewModel;

/// Fades the board screen's elements in and out with each level.
class BoardAnimator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BoardAnimator>& type);

  /// Of the level that appears next; empty for none.
  void SetTitle(const std::string& titleKey);
  /// The action makes the tiles appear; it runs when their turn has come. There may be none.
  void PlayLevelAppearAnimation(Engine::Action tileEnterAction);
  /// The same without the title.
  void LevelAppearAnimation();
  void PlayLevelDisappearAnimation();
  void SetCanvasAlpha(float value);

  /// The part of the trivia panel that fades with the other elements; may be null.
  Engine::Ref<Engine::CanvasGroup> TriviaCanvasGroup;
  Engine::Event<> OnLevelAppearAnimationFinished, OnLevelIntroComplete;

 private:
  void OnAppeared();
  void FadeElementsTo(float alpha);

  std::vector<Engine::Ref<Engine::CanvasGroup>> _fadeElements;
  Engine::Ref<LetterSelectorAnimator> _letterSelectorAnimator;
  Engine::Ref<WSGameTitleViewModel> _title;
  bool _titleComesFirst = false;  // it flies in over the empty screen
  Engine::Action _tileEnterAction;
};

}  // namespace Zelkin
