#pragma once

#include "engine/math/vec2_int.h"
#include "engine/ui/layout/rect_transform.h"
#include "game/ui/words/flying_tile.h"
#include "game/wordstack/rules/ws_letter_model.h"

namespace Engine {
class Animator;
class Image;
class Label;
class Sprite;
}  // namespace Engine

namespace Zelkin {

enum class ConnectActionStatus;
class WSLetterBoardViewModel;

/// One letter of the heap (template "stacks/WSLetterTile").
class WSLetterTileViewModel final : public FlyingTile {
 public:
  static void Describe(Engine::TypeBuilder<WSLetterTileViewModel>& type);
  enum class State { NORMAL = 0, SELECTING = 1, HINTED = 2 };
  static constexpr float GEM_DROP_DOWN_SPEED = 1000, GEM_DROP_DOWN_DELAY = 0.02f, GEM_MOVE_TO_DURATION = 0.3f;

  void Init(WSLetterModel letter, Engine::Vec2Int cell, WSLetterBoardViewModel& board);

  const WSLetterModel& LetterModel() const { return _letterDataModel; }
  char16_t Letter() const { return _letterDataModel.Letter; }
  /// Its cell, from the moment that it sets out for it.
  Engine::Vec2Int Pos() const { return _cell; }
  /// Since when it has stood where it is seen, in the game's time.
  double LandedAt() const { return _landedAt; }
  bool IsMoving() const { return _isMoving; }
  Engine::Label& LetterText() const { return *_letterText; }
  Engine::RectTransform& TileRectTransform() const { return *Engine::RectTransform::Of(&Transform()); }

  // The look
  /// A skin's picture for a state, in place of the template's.
  void SetFace(State state, std::shared_ptr<Engine::Sprite> sprite);
  void OnSelected();
  /// The finger was lifted.
  void OnDeselected(ConnectActionStatus actionStatus);
  /// The finger has moved away.
  void OnDeselectedWithSound();
  void ShowHint() { SetHinted(true); }
  void ClearHint() { SetHinted(false); }
  /// Of a selected tile, leaves only the letter.
  void HideBackground() override;
  void TransitionOut();
  void DestroyMe();

  Engine::Vec3 LetterPosition() const override;
  void ChangeLayerOfBg(int layer) override;

  // Moves; each routine ends when the tile has arrived. A shifted heap is drawn `shiftX` columns to the right.
  Engine::Routine DropDown(Engine::Vec2Int cell, int shiftX);
  Engine::Routine MoveTo(Engine::Vec2Int cell);
  /// The heap's entrance: the middle column pops up, and the others slide out of it.
  Engine::Routine DropDownOnStartup(int shiftX, int boardWidth);

 private:
  void SetHinted(bool hinted);
  void SetState(State state);
  void Deselect(const char* animation);
  void UpdateSpriteState();
  void UpdateTileShadow();
  Engine::Vec3 PlaceOf(Engine::Vec2Int cell) const;
  bool StandsAt(Engine::Vec3 place) const;
  void OnLanded();
  float WaveDelay() const { return static_cast<float>(_cell.X + _cell.Y) * GEM_DROP_DOWN_DELAY; }

  Engine::Ref<Engine::Label> _letterText;
  Engine::Ref<Engine::Image> _background, _activeBackground, _hintBackground;
  Engine::Ref<Engine::SceneObject> _parent;  // the visible part
  Engine::Ref<Engine::SceneObject> _tileShadow;
  Engine::Ref<Engine::Animator> _animator;
  Engine::Color _letterNormalColor, _letterSelectedColor, _letterHintedColor;

  Engine::Ref<WSLetterBoardViewModel> _letterBoardViewModel;
  WSLetterModel _letterDataModel;
  Engine::Vec2Int _cell;
  double _landedAt = 0;
  bool _isMoving = false;
  State _state = State::NORMAL;
};

}  // namespace Zelkin
