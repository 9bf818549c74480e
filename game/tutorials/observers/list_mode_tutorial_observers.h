/*
 * Lets one template serve three screens: a derived class only names the screen type and the member
 * function that shows its hand. Each step clears what the previous one left, finds the screen on
 * the stack, subscribes the hand to the end of the transition and shows it at once.
 */
#pragma once

#include "framework/tutorial/contracts.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/wordsearch/screen/word_search_screen_controller.h"
#include "game/wordstack/crossed/stack_crossed_screen_controller.h"
#include "game/wordstack/screen/game_screen_controller.h"

namespace Zelkin {

/// Has a screen show its hand at every step, again when a level that was hidden has come in anew, and hide it when the
/// tutorial ends.
template <class Screen, auto ShowHand>
class HandTutorialObserver : public Engine::Object, public Veltrane::ITutorialObserver {
 public:
  void OnStepStarted(Veltrane::ITutorial& tutorial, Veltrane::ITutorialStep&) override {
    // Without this, every step would add another subscription, and one transition would show the
    // hand several times. It also means that the screen gets OnTutorialEnded between two steps.
    OnReset(tutorial);
    _gameScreenController = Veltrane::UIScreenManagerExtension::FindStacked<Screen>();
    if (!_gameScreenController) return;
    _gameScreenController->OnGameTransitionInCompleteEvent += Engine::Method<ShowHand>(_gameScreenController.Get());
    // The event covers only later transitions, so the hand for the level already in view is shown
    // directly.
    std::invoke(ShowHand, *_gameScreenController);
  }
  void OnCompleted(Veltrane::ITutorial& tutorial) override { OnReset(tutorial); }
  void OnReset(Veltrane::ITutorial&) override {
    // Emptying the field first lets a repeated reset return below, so OnTutorialEnded is not sent
    // twice for one start.
    const auto screen = std::exchange(_gameScreenController, nullptr);
    if (!screen) return;
    screen->OnGameTransitionInCompleteEvent -= Engine::Method<ShowHand>(screen.Get());
    screen->OnTutorialEnded();
  }

 private:
  Engine::Ref<Screen> _gameScreenController;
};

class StackGameplayTutorialObserver final
    : public HandTutorialObserver<GameScreenController, &GameScreenController::OnStackGameplayTutorialStarted> {
 public:
  static void Describe(Engine::TypeBuilder<StackGameplayTutorialObserver>&) {}
};

class StackCrossedGameplayTutorialObserver final
    : public HandTutorialObserver<StackCrossedScreenController,
                                  &StackCrossedScreenController::OnStackGameplayTutorialStarted> {
 public:
  static void Describe(Engine::TypeBuilder<StackCrossedGameplayTutorialObserver>&) {}
};

class SearchGameplayTutorialObserver final
    : public HandTutorialObserver<WordSearchScreenController,
                                  &WordSearchScreenController::OnSearchGameplayTutorialStarted> {
 public:
  static void Describe(Engine::TypeBuilder<SearchGameplayTutorialObserver>&) {}
};

}  // namespace Zelkin
