/*
 * Counts the words found in a row and rewards the run from its second word on. ValidWords raises
 * the count and starts a routine that shows message, effect and gauge, then sends the travel
 * points off half a second later. An invalid word, the level's end or a new Init sets the count
 * back to zero.
 */
#include "game/board/combo/combo_controller.h"

#include "game/board/combo/combo_messages_controller.h"
#include "game/board/combo/combo_score_controller.h"
#include "game/board/context/board_context.h"
#include "game/board/travel/travel_particle_controller.h"
#include "game/model/validation/word_validation_manager.h"

namespace Zelkin {

using Engine::Method;

void ComboController::Describe(Engine::TypeBuilder<ComboController>& type) {
  type.Base<Component>()
      .Field("comboFxController", &ComboController::_comboFxController)
      .Field("comboScoreController", &ComboController::_comboScoreController)
      .Field("comboMessagesController", &ComboController::_comboMessagesController)
      .Field("travelPointsParticle", &ComboController::_travelPointsParticle);
}

void ComboController::OnAwake() {
  // The particle in the scene is only a template. Its copies are switched on in AnimateCombo.
  _travelPointsParticle->Host().SetActive(false);
}

void ComboController::Init(BoardContext& board, bool enabled) {
  ResetCombo();
  // Init runs for each level, often on the same board; subscribing again would make each handler
  // run twice.
  if (std::exchange(_board, &board) != &board) {
    board.OnEndLevel += Method<&ComboController::ResetCombo>(this);
    board.WordValidationManager().OnWordValidated() += Method<&ComboController::OnWordValidated>(this);
  }
  _isComboEnabled = enabled;
  _comboScoreController->Init(enabled);
}

void ComboController::OnWordValidated(WordValidationResult result, bool, const std::string&) {
  if (result == WordValidationResult::Invalid) BreakCombo();
}

// Two words found after three give 2 * 3 + 1 = 7 points and raise the count to 5. With a gauge of
// six steps the award is then cut to 6.
void ComboController::ValidWords(int wordsCount) {
  if (wordsCount <= 0 || !_isComboEnabled) return;
  // Each word brings as many points as there were words before it
  const int points = wordsCount * _comboCount + wordsCount * (wordsCount - 1) / 2;
  _comboCount += wordsCount;
  // The first word of a run only counts; it earns no points and shows nothing.
  if (_comboCount < 2) return;
  OnStartComboAnimation.Raise();
  StartCoroutine(AnimateCombo(std::min(points, _comboScoreController->MaxComboScore())));
}

Engine::Routine ComboController::AnimateCombo(int points) {
  const int combo = _comboCount - 1;
  if (_message) Engine::Destroy(&_message->Host());  // the player was quicker than its fading
  _message = &Engine::Instantiate(*_comboMessagesController, &Transform());
  _message->Animate(combo);
  _comboFxController->OnCombo(combo);
  _comboScoreController->OnCombo(combo);
  co_yield Engine::Routine::Seconds{0.5f};

  // Hidden rather than destroyed, because its landing must still lower _animatingParticles;
  // otherwise IsAnimating would stay true.
  if (_points) _points->Host().SetActive(false);  // its flight goes on unseen
  _points = &Engine::Instantiate(*_travelPointsParticle, _travelPointsParticle->Transform().Parent());
  _points->Host().SetActive(true);
  _points->Animate(points, Method<&ComboController::OnParticleFinished>(this));
  ++_animatingParticles;
}

void ComboController::OnParticleFinished(TravelParticleController& particle) {
  --_animatingParticles;
  Engine::Destroy(&particle.Host());
  OnEndComboAnimation.Raise();
}

// Points already in the air are left to land, so IsAnimating can stay true after the run has
// ended.
void ComboController::StopCombo(bool comboBreak) {
  _comboCount = 0;
  _comboFxController->Stop();
  _comboScoreController->OnComboStop(comboBreak);
}

}  // namespace Zelkin
