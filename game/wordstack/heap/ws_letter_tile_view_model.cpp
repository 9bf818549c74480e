/*
 * Drives one letter of the heap: which of three faces it shows, how it reacts to the finger, and
 * how it travels between cells. Changes of look pass through SetState, while the hinted flag in
 * the letter model outlasts a selection and decides the face to return to. The moving routines
 * read the target from the board, so Init must come first. DropDown and MoveTo take the new cell
 * at once, before the tile is seen there, and a finished journey ends in OnLanded.
 */
#include "game/wordstack/heap/ws_letter_tile_view_model.h"

#include "engine/motion/animation/animator.h"
#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/model/words/word_validation.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"

namespace Zelkin {

using Engine::Routine;
using Engine::Vec2Int;

namespace {
// The character '0', not a null character: such a tile stands in the heap without text, and its
// model keeps the '0'.
constexpr char16_t kBlankLetter = u'0';
}  // namespace

void WSLetterTileViewModel::Describe(Engine::TypeBuilder<WSLetterTileViewModel>& type) {
  using Self = WSLetterTileViewModel;
  type.Base<FlyingTile>()
      .Field("letterText", &Self::_letterText)
      .Field("background", &Self::_background)
      .Field("activeBackground", &Self::_activeBackground)
      .Field("hintBackground", &Self::_hintBackground)
      .Field("parent", &Self::_parent)
      .Field("tileShadow", &Self::_tileShadow)
      .Field("animator", &Self::_animator)
      .Field("letterNormalColor", &Self::_letterNormalColor)
      .Field("letterSelectedColor", &Self::_letterSelectedColor)
      .Field("letterHintedColor", &Self::_letterHintedColor);
}

// Sets only data and look; the tile is not placed here. The cell must be stored before the shadow
// is updated, because the shadow depends on the row.
void WSLetterTileViewModel::Init(WSLetterModel letter, Vec2Int cell, WSLetterBoardViewModel& board) {
  _letterDataModel = letter;
  _cell = cell;
  _letterBoardViewModel = &board;
  _letterText->SetText(letter.Letter == kBlankLetter ? "" : Engine::ToUtf8(letter.Letter));
  SetHinted(letter.Hinted);
  UpdateTileShadow();
}

void WSLetterTileViewModel::SetFace(State state, std::shared_ptr<Engine::Sprite> sprite) {
  const auto& face = state == State::SELECTING ? _activeBackground
                     : state == State::HINTED  ? _hintBackground
                                               : _background;
  face->Sprite = std::move(sprite);
}

// Also ends the selected look: a hint given or cleared during a drag replaces the SELECTING face
// at once.
void WSLetterTileViewModel::SetHinted(bool hinted) {
  _letterDataModel.Hinted = hinted;
  SetState(hinted ? State::HINTED : State::NORMAL);
}

void WSLetterTileViewModel::SetState(State state) {
  _state = state;
  UpdateSpriteState();
}

void WSLetterTileViewModel::UpdateSpriteState() {
  _background->Host().SetActive(_state == State::NORMAL);
  _activeBackground->Host().SetActive(_state == State::SELECTING);
  _hintBackground->Host().SetActive(_state == State::HINTED);
  _letterText->Color = _state == State::SELECTING ? _letterSelectedColor
                       : _state == State::HINTED  ? _letterHintedColor
                                                  : _letterNormalColor;
}

// Row 0 casts no shadow. A travelling tile keeps its old shadow until OnLanded calls this,
// although _cell has already changed.
void WSLetterTileViewModel::UpdateTileShadow() {
  _tileShadow->SetActive(_cell.Y != 0);
}

void WSLetterTileViewModel::OnSelected() {
  SetState(State::SELECTING);
  _animator->Play("WSTile_Scale");
}

// A new bonus word plays nothing, a repeated one shakes, and every other status, NOTHING included,
// rotates.
void WSLetterTileViewModel::OnDeselected(ConnectActionStatus actionStatus) {
  using enum ConnectActionStatus;
  Deselect(actionStatus == CORRECT_BONUS_WORD         ? nullptr
           : actionStatus == ALREADY_FOUND_BONUS_WORD ? "WSTile_ShakeHorizontal"
                                                      : "WSTile_Rotate");
}

void WSLetterTileViewModel::OnDeselectedWithSound() {
  Deselect("WSTile_ShakeVertical");
}

void WSLetterTileViewModel::Deselect(const char* animation) {
  // Feeding the stored flag back returns a hinted letter to HINTED rather than NORMAL.
  SetHinted(_letterDataModel.Hinted);
  if (animation) _animator->Play(animation);
}

// Leaves _state untouched, so the next UpdateSpriteState would bring the face back.
void WSLetterTileViewModel::HideBackground() {
  _activeBackground->Host().SetActive(false);
  _letterText->Color = _letterNormalColor;  // the selected colour needs its dark face
  _tileShadow->SetActive(false);
}

void WSLetterTileViewModel::TransitionOut() {
  for (const auto& face : {_background, _activeBackground, _hintBackground}) Engine::FadeTo(*face, 0, 0.5f);
}

void WSLetterTileViewModel::DestroyMe() {
  _parent->SetActive(false);
  Engine::Destroy(&Host());
}

Engine::Vec3 WSLetterTileViewModel::LetterPosition() const {
  return _letterText->Transform().Position();
}

void WSLetterTileViewModel::ChangeLayerOfBg(int layer) {
  _tileShadow->SetActive(layer <= 0 && _cell.Y != 0);  // above the heap there is no tile for it to fall on
}

Engine::Vec3 WSLetterTileViewModel::PlaceOf(Vec2Int cell) const {
  const Engine::Vec2 place = _letterBoardViewModel->GetTileLocalPosition(cell);
  return {place.X, place.Y, 0};
}

// When the heap is centred anew, a letter may change its cell and stay where it is.
bool WSLetterTileViewModel::StandsAt(Engine::Vec3 place) const {
  // The tolerance of one unit absorbs rounding and is far below a tile's width of 100.
  return Distance(Transform().LocalPosition().Flat(), place.Flat()) < 1;
}

void WSLetterTileViewModel::OnLanded() {
  // A tile that was already in place never gets here from DropDown or MoveTo and so keeps its
  // earlier landing time.
  _landedAt = Engine::Time::Now();
  _isMoving = false;
  UpdateTileShadow();
}

Routine WSLetterTileViewModel::DropDown(Vec2Int cell, int shiftX) {
  _cell = cell;
  const Engine::Vec3 place = PlaceOf({cell.X + shiftX, cell.Y});
  // A tile drawn in column 3 without a shift may be given cell 2 and a shift of 1: 2 + 1 is 3
  // again, so only _cell changes.
  if (StandsAt(place)) co_return;
  _isMoving = true;
  // The time grows with the distance: at 1000 units a second, 300 units take 0.3 s. The delay uses
  // the new cell, so (2, 3) waits 5 * 0.02 = 0.1 s, during which the tile already counts as
  // moving.
  const Engine::Tween fall = Engine::LocalMoveTo(Transform(), place, GEM_DROP_DOWN_SPEED)
                                 .SetSpeedBased()
                                 .SetDelay(WaveDelay())
                                 .SetEase(Engine::Ease::InQuad);
  co_yield fall;
  OnLanded();
}

Routine WSLetterTileViewModel::MoveTo(Vec2Int cell) {
  _cell = cell;
  const Engine::Vec3 place = PlaceOf(cell);
  if (StandsAt(place)) co_return;
  _isMoving = true;
  // The duration is fixed at 0.3 s for any distance, so tiles that set out together arrive
  // together.
  const Engine::Tween move =
      Engine::LocalMoveTo(Transform(), place, GEM_MOVE_TO_DURATION).SetEase(Engine::Ease::InQuad);
  co_yield move;
  OnLanded();
}

Routine WSLetterTileViewModel::DropDownOnStartup(int shiftX, int boardWidth) {
  const int centre = boardWidth / 2;
  // Hidden first, because every tile of a row starts from the same middle place.
  _parent->SetActive(false);
  Transform().SetLocalPosition(PlaceOf({centre, _cell.Y}));
  if (_cell.X + shiftX == centre) {
    // The middle column pops up row by row: row 4 waits 4 * 0.02 = 0.08 s.
    co_yield Routine::Seconds{static_cast<float>(_cell.Y) * GEM_DROP_DOWN_DELAY};
    _parent->SetActive(true);
    _animator->SetTrigger("TransitionIn");
    OnLanded();
    co_return;
  }
  _letterText->SetAlpha(0);
  co_yield Routine::Seconds{0.2f + WaveDelay()};
  _parent->SetActive(true);
  // 0.1 s per column: with no shift and a width of 7, the centre is 3 and column 0 takes 0.3 s. In
  // a shifted heap _cell.X may equal the centre for a tile drawn elsewhere; the minimum of 1 then
  // keeps the slide at 0.1 s and the delay below from going negative.
  const float duration = 0.1f * static_cast<float>(std::max(1, std::abs(_cell.X - centre)));
  // The letter appears only near the end, so that letters do not overlap in the middle: a slide of
  // 0.3 s starts the fade at 0.2 s.
  Engine::FadeTo(*_letterText, 1, 0.05f).SetDelay(duration - 0.1f);
  const Engine::Tween slide = Engine::LocalMoveTo(Transform(), PlaceOf({_cell.X + shiftX, _cell.Y}), duration);
  co_yield slide;
  OnLanded();
}

}  // namespace Zelkin
