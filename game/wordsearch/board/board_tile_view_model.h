#pragma once

#include <memory>

#include "engine/motion/tween.h"
#include "engine/ui/graphics/label.h"
#include "game/model/words/word_validation.h"
#include "game/wordsearch/rules/board_tile_model.h"

namespace Zelkin::WordSearch {

class BoardViewModel;

/// A letter of the grid; the template "search/tile". Its own object takes the press that begins a selection.
class BoardTileViewModel final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BoardTileViewModel>& type);

  static constexpr Engine::Color SELECTING_COLOR{1, 1, 1, 1}, NORMAL_COLOR{0, 0, 0, 1}, HINTED_COLOR{1, 0, 0, 1},
      CLEARED_COLOR{0.95f, 0.95f, 0.95f, 1};
  static constexpr float FADE_DURATION = 0.2f, FLY_DURATION = 0.5f;

  /// The letter is transparent until FadeIn. May be called again, for another level.
  void Init(std::shared_ptr<WordSearch::BoardTileModel> boardTileModel, int fontSize, BoardViewModel& boardViewModel);
  const WordSearch::BoardTileModel& BoardTileModel() const { return *_boardTileModel; }
  Engine::Vec2Int Pos() const { return _boardTileModel->Position(); }
  BoardViewModel& Board() const { return *_boardViewModel; }

  void OnSelected();
  /// The letters of a correct word pulse.
  void OnDeselected(ConnectActionStatus status);
  /// The finger has moved away.
  void OnDeselectedWithSound() { OnDeselected(ConnectActionStatus::NOTHING); }
  void FadeIn(float delay);
  void FadeOut(float delay);
  /// A copy of the letter flies to the letter of that index in a label.
  void CloneMeAndFlyToTarget(const Engine::Label& wordText, std::size_t index) const;

  /// Shows the letter as hinted, whatever the model says, until StopTutorial.
  void PlayTutorial() { _characterText->Color = HINTED_COLOR; }
  void StopTutorial() { UpdateUI(false); }
  void ChangeFontSize(int size) { _characterText->SetFontSize(static_cast<float>(size)); }
  /// Shows the model's display type; a change that is not `isInit` may be animated.
  void UpdateUI(bool isInit);

 private:
  void OnDisplayTypeChanged();
  void Redraw();
  void ShowLetter();
  void FlyToTarget(const Engine::Label& wordText, std::size_t index);

  Engine::Ref<Engine::Label> _characterText;
  float _selectedOutline = 0;
  std::shared_ptr<WordSearch::BoardTileModel> _boardTileModel;
  Engine::Ref<BoardViewModel> _boardViewModel;
  Engine::Tween _fade, _pulse;
  bool _isSelected = false;
};

}  // namespace Zelkin::WordSearch
