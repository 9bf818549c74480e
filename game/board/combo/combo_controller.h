#pragma once

#include <vector>

#include "engine/scene/scene_object.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

class BoardContext;
class ComboFxController;
class ComboMessagesController;
class ComboScoreController;
class TravelParticleController;
class TravelPointsComboParticleController;

/// Counts the words found in a row on a board without clues. From the second on each brings a message, a step of the
/// gauge and travel points; a wrong word breaks the run, and the level's end ends it.
class ComboController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ComboController>& type);

  /// At each level's start.
  void Init(BoardContext& board, bool enabled);
  void ValidWords(int wordsCount);
  void BreakCombo() { StopCombo(true); }
  void ResetCombo() { StopCombo(false); }
  /// Travel points are in the air.
  bool IsAnimating() const { return _animatingParticles > 0; }

  Engine::Event<> OnStartComboAnimation, OnEndComboAnimation;

 protected:
  void OnAwake() override;

 private:
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);
  void StopCombo(bool comboBreak);
  Engine::Routine AnimateCombo(int points);
  void OnParticleFinished(TravelParticleController& particle);

  Engine::Ref<ComboFxController> _comboFxController;
  Engine::Ref<ComboScoreController> _comboScoreController;
  Engine::Ref<ComboMessagesController> _comboMessagesController;           // copied for each message
  Engine::Ref<TravelPointsComboParticleController> _travelPointsParticle;  // and for each award

  Engine::Ref<BoardContext> _board;
  Engine::Ref<ComboMessagesController> _message;  // on the screen, as are the points
  Engine::Ref<TravelPointsComboParticleController> _points;
  bool _isComboEnabled = false;
  int _comboCount = 0;
  int _animatingParticles = 0;
};

}  // namespace Zelkin
