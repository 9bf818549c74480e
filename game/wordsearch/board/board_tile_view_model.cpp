/*
 * Draws one letter of the grid from its model and animates it. Redraw sets the look at once from
 * the selection and the model's display type, while UpdateUI and OnDeselected put a pulse around
 * that change. The model's change event leads to UpdateUI, so the tile follows the model without
 * being told by the board. For a found word the tile makes a second tile on the same model and
 * sends that one off, staying in the grid itself.
 */
#include "game/wordsearch/board/board_tile_view_model.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

using Engine::Ease;
using Engine::Method;

namespace {
constexpr float kTilePulseScale = 1.3f;
}

void BoardTileViewModel::Describe(Engine::TypeBuilder<BoardTileViewModel>& type) {
  type.Base<Engine::Component>()
      .Field("characterText", &BoardTileViewModel::_characterText)
      .Field("selectedOutline", &BoardTileViewModel::_selectedOutline);
}

void BoardTileViewModel::Init(std::shared_ptr<WordSearch::BoardTileModel> boardTileModel, int fontSize,
                              BoardViewModel& boardViewModel) {
  const auto onChanged = Method<&BoardTileViewModel::OnDisplayTypeChanged>(this);
  // A tile is used again for the next level; without this the old model would keep on redrawing
  // it.
  if (_boardTileModel) _boardTileModel->OnDisplayTypeChanged -= onChanged;
  _boardTileModel = std::move(boardTileModel);
  _boardTileModel->OnDisplayTypeChanged += onChanged;
  _boardViewModel = &boardViewModel;
  _isSelected = false;
  _fade.Kill();
  // Completed and not killed, so that the letter ends at scale 1 and does not stay somewhere
  // between 1 and 1.3.
  _pulse.Complete();
  ChangeFontSize(fontSize);
  UpdateUI(true);
  // Has to follow UpdateUI, which assigns a colour with alpha 1 and would make the letter visible.
  _characterText->SetAlpha(0);
}

void BoardTileViewModel::OnDisplayTypeChanged() {
  // A selected tile counts as an initial draw: it keeps the selection colour, and no pulse starts
  // under the finger.
  UpdateUI(_isSelected);
}

void BoardTileViewModel::UpdateUI(bool isInit) {
  if (isInit || _boardTileModel->DisplayType() != TileDisplayType::CLEARED) return Redraw();
  Engine::Transform& letter = _characterText->Transform();
  _pulse.Complete();
  // Takes 0.75 seconds: 0.25 to grow, 0.2 of rest, 0.3 to shrink while the colour changes. The
  // text is replaced at the largest scale.
  _pulse = Engine::Sequence()
               .Append(ScaleTo(letter, kTilePulseScale, 0.25f).SetEase(Ease::InQuart))
               .Call(Method<&BoardTileViewModel::ShowLetter>(this))
               .Wait(0.2f)
               .Append(ScaleTo(letter, 1, 0.3f))
               .Join(ColorTo(*_characterText, CLEARED_COLOR, 0.3f));
}

void BoardTileViewModel::ShowLetter() {
  _characterText->SetText(Engine::ToUtf8(Engine::ToUpper(_boardTileModel->GetCharacter(false))));
}

void BoardTileViewModel::Redraw() {
  const TileDisplayType type = _boardTileModel->DisplayType();
  ShowLetter();
  _characterText->Look.OutlineWidth = _isSelected ? _selectedOutline : 0;
  _characterText->Color = _isSelected                        ? SELECTING_COLOR
                          : type == TileDisplayType::HINTED  ? HINTED_COLOR
                          : type == TileDisplayType::CLEARED ? CLEARED_COLOR
                                                             : NORMAL_COLOR;
}

void BoardTileViewModel::OnSelected() {
  // Redraw makes the letter opaque, and a running fade would change its alpha again.
  _fade.Kill();
  _pulse.Complete();
  _isSelected = true;
  Redraw();
}

void BoardTileViewModel::OnDeselected(ConnectActionStatus status) {
  _isSelected = false;
  if (status != ConnectActionStatus::CORRECT_WORD) return Redraw();
  Engine::Transform& letter = _characterText->Transform();
  // The selected look stays for the first 0.15 seconds; Redraw drops it at the peak, as
  // _isSelected is already false.
  _pulse = Engine::Sequence()
               .Append(ScaleTo(letter, kTilePulseScale, 0.15f).SetEase(Ease::InQuart))
               .Call(Method<&BoardTileViewModel::Redraw>(this))
               .Append(ScaleTo(letter, 1, 0.15f));
}

void BoardTileViewModel::FadeIn(float delay) {
  _fade = FadeTo(*_characterText, 1, FADE_DURATION).SetDelay(delay);
}

void BoardTileViewModel::FadeOut(float delay) {
  _fade.Kill();
  _fade = FadeTo(*_characterText, 0, FADE_DURATION).SetDelay(delay);
}

void BoardTileViewModel::CloneMeAndFlyToTarget(const Engine::Label& wordText, std::size_t index) const {
  BoardTileViewModel& copy = Board().NewFlyingTile();
  // Init leaves the copy unselected and transparent; FlyToTarget makes it visible.
  copy.Init(_boardTileModel, static_cast<int>(_characterText->FontSize()), Board());
  copy.Transform().SetPosition(Transform().Position());
  copy.FlyToTarget(wordText, index);
}

void BoardTileViewModel::FlyToTarget(const Engine::Label& wordText, std::size_t index) {
  // Ordered before the early return, so a copy without a letter to fly to is removed as well,
  // having stayed invisible.
  Engine::Destroy(&Host(), FLY_DURATION);
  for (Engine::Graphic* graphic : Host().GetComponentsInChildren<Engine::Graphic>()) graphic->IsRaycastTarget = false;
  if (index >= wordText.Layout().Letters().size()) return;

  _characterText->SetAlpha(1);
  const auto corners = wordText.LetterCorners(index);
  const float sizeThere = wordText.FontSize() * wordText.Transform().WorldScale().X;
  // Font size times world scale makes the two comparable: 20 there and 80 here give a factor of
  // 0.25 on the present local scale. A size of 0 here would divide by zero, so then the copy only
  // moves.
  const float sizeHere = _characterText->FontSize() * Transform().WorldScale().X;
  MoveTo(Transform(), (corners.UpperLeft + corners.LowerRight) / 2, FLY_DURATION);
  if (sizeHere > 0) ScaleTo(Transform(), Transform().LocalScale() * (sizeThere / sizeHere), FLY_DURATION);
}

}  // namespace Zelkin::WordSearch
