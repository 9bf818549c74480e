/*
 * Fades the elements around the tiles in and out, and decides when the tiles start. Their entrance
 * is handed in as an action and stored: it waits for the title if that comes first, and otherwise
 * runs at once. Half a second after that start both intro events are raised by a timer, whatever
 * the tiles are doing.
 */
#include "game/board/animation/board_animator.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/board/animation/letter_selector_animator.h"
#include "game/ui/words/ws_game_title_view_model.h"

namespace Zelkin {

namespace {
constexpr float kInOutAnimDuration = 0.5f;
}

void BoardAnimator::Describe(Engine::TypeBuilder<BoardAnimator>& type) {
  type.Base<Component>()
      .Field("fadeElements", &BoardAnimator::_fadeElements)
      .Field("letterSelectorAnimator", &BoardAnimator::_letterSelectorAnimator)
      .Field("triviaCanvasGroup", &BoardAnimator::TriviaCanvasGroup)
      .Field("title", &BoardAnimator::_title)
      .Field("titleComesFirst", &BoardAnimator::_titleComesFirst);
}

void BoardAnimator::SetTitle(const std::string& titleKey) {
  if (!_title) return;
  // A hidden title is skipped by PlayLevelAppearAnimation, so the key has to be set before the
  // level appears.
  _title->Host().SetActive(!titleKey.empty());
  if (!titleKey.empty()) _title->SetTitle(titleKey);
}

void BoardAnimator::PlayLevelAppearAnimation(Engine::Action tileEnterAction) {
  _tileEnterAction = std::move(tileEnterAction);
  // Starts from an empty screen even if the last level's fade-out was cut short.
  SetCanvasAlpha(0);
  if (_title && _title->Host().IsActive()) {
    if (_titleComesFirst)
      return _title->TransitionInWithoutFadeOut(Engine::Method<&BoardAnimator::LevelAppearAnimation>(this));
    _title->FadeIn(kInOutAnimDuration, 0);
  }
  LevelAppearAnimation();
}

void BoardAnimator::LevelAppearAnimation() {
  // The member is emptied before the call, so the action runs once, and one stored while it runs
  // is not lost.
  std::exchange(_tileEnterAction, nullptr)();
  if (_letterSelectorAnimator) _letterSelectorAnimator->PlayIntroAnim(kInOutAnimDuration);
  FadeElementsTo(1);
  Engine::Sequence()
      .Wait(kInOutAnimDuration)
      .Call(Engine::Method<&BoardAnimator::OnAppeared>(this))
      .SetId("LevelIntroCompleteTrigger");
}

void BoardAnimator::OnAppeared() {
  OnLevelAppearAnimationFinished.Raise();
  OnLevelIntroComplete.Raise();
}

// Raises no event at its end; DisappearAnimationSequence waits for a computed time instead.
void BoardAnimator::PlayLevelDisappearAnimation() {
  if (_title) _title->TransitionOut();
  if (_letterSelectorAnimator) _letterSelectorAnimator->PlayOutAnim(kInOutAnimDuration);
  FadeElementsTo(0);
}

void BoardAnimator::SetCanvasAlpha(float value) {
  for (const auto& element : _fadeElements) {
    if (element) element->Alpha = value;
  }
  if (TriviaCanvasGroup) TriviaCanvasGroup->Alpha = value;
}

void BoardAnimator::FadeElementsTo(float alpha) {
  const auto fade = [alpha](const Engine::Ref<Engine::CanvasGroup>& element) {
    if (!element) return;
    // A fade-out may still be running when the next level appears; two tweens would fight over the
    // same alpha.
    Engine::TweensOf(element.Get()).Kill();
    Engine::FadeTo(*element, alpha, kInOutAnimDuration);
  };
  for (const auto& element : _fadeElements) fade(element);
  fade(TriviaCanvasGroup);
}

}  // namespace Zelkin
