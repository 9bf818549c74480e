/*
 * Opens and closes the enlarged picture of a clue and scrolls the rows so that the selected one
 * stays in view. Showing or hiding the picture only sets _mustScroll; OnLateUpdate does the
 * scrolling, and also reacts when the cell size changes. A drag by the player closes the picture
 * and takes precedence over a requested scroll. Boards without a scroll view skip the scrolling.
 */
#include <cmath>

#include "engine/motion/transform_tweens.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/scroll_rect.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "game/board/context/board_context.h"
#include "game/board/crossword/crossword_word_controller.h"

namespace Zelkin {

namespace {
constexpr float kPictureSpace = 750;  // what the enlarged picture covers of the rows, from below
constexpr float kPictureFadeTime = 0.2f;
constexpr float kScrollTime = 0.3f;
}  // namespace

void CrosswordWordController::OnAwake() {
  if (_pictureBigContainer) _pictureBigContainer->SetActive(false);
}

Engine::GridLayout* CrosswordWordController::RowGrid() const {
  return _scrollRect ? _scrollRect->Content()->Host().GetComponent<Engine::GridLayout>() : nullptr;
}

void CrosswordWordController::PreloadPictures() const {
  for (const auto& [text, word] : _board->LevelModel->Words) {
    if (word.HasPicture()) Veltrane::TextureLoadManager::PreloadTexture(word.Picture);
  }
}

void CrosswordWordController::ShowPicture() {
  const bool hasPicture = _selectedWordData.HasPicture();
  if (_pictureSmallButton) _pictureSmallButton->SetActive(hasPicture);
  if (!hasPicture) return HideBigPicture();
  for (const auto& image : {_pictureSmallImage, _pictureBigImage}) {
    if (!image) continue;
    image->Sprite = _imageIcon;
    const auto showIcon = Engine::Tied(image.Get(), [image] { Veltrane::TextureLoadManager::Cancel(*image); });
    Veltrane::TextureLoadManager::LoadTexture(_selectedWordData.Picture, *image,
                                              {.Spinner = Veltrane::ShowSpinner::True, .OnError = showIcon});
  }
  ShowBigPicture();
}

void CrosswordWordController::ShowBigPicture() {
  if (!_pictureBigContainer) return;
  _isPictureShown = _mustScroll = true;
  // A fade-out still running would otherwise switch the container off after it was opened again.
  _pictureTween.Kill();
  _pictureBigContainer->Transform().SetLocalScale({0, 0, 0});
  _pictureBigContainer->SetActive(true);
  _pictureTween = Engine::ScaleTo(_pictureBigContainer->Transform(), 1, kPictureFadeTime);
}

void CrosswordWordController::HideBigPicture() {
  // Set before the early return, so that selecting a word without a picture scrolls to its row
  // even when no picture was open.
  _mustScroll = true;
  // OnLateUpdate calls this on each frame of a drag, and only the first call starts the fade.
  if (!std::exchange(_isPictureShown, false)) return;
  _pictureTween.Kill();
  _pictureTween =
      Engine::ScaleTo(_pictureBigContainer->Transform(), 0, kPictureFadeTime).OnComplete(Engine::Tied(this, [this] {
        _pictureBigContainer->SetActive(false);
      }));
}

void CrosswordWordController::OnClickPictureSmallButton() {
  _isPictureShown ? HideBigPicture() : ShowBigPicture();
}

void CrosswordWordController::OnLateUpdate() {
  if (!_scrollRect || !_board) return;
  if (_scrollRect->IsDragging()) {
    HideBigPicture();
    _scrollTween.Kill();
    _scrollRect->Movement = Engine::ScrollMovement::Elastic;
    // Comes after HideBigPicture, which has just asked for a scroll that would pull the rows from
    // under the finger.
    _mustScroll = false;
  }
  const Engine::Vec2 cell = RowGrid()->CellSize();
  const bool isNewLayout = std::exchange(_scrolledCellSize, cell) != cell;
  // The flag is read first, so it is cleared even when a new layout alone would cause the scroll.
  if (std::exchange(_mustScroll, false) || isNewLayout) ScrollToSelectedRow();
  // After a change of layout the rows jump to their place instead of gliding there.
  if (isNewLayout) _scrollTween.Complete();
}

void CrosswordWordController::ScrollToSelectedRow() {
  const Engine::GridLayout& grid = *RowGrid();
  const auto rows = static_cast<float>(_board->LevelModel->Words.size());
  const auto row = static_cast<float>(_selectedWordData.Row);
  const float pitch = grid.CellSize().Y + grid.Spacing().Y;
  const float height = pitch * rows - grid.Spacing().Y + static_cast<float>(grid.Padding().Top + grid.Padding().Bottom);
  const float view = _scrollRect->Viewport().Height();

  // The first row at the top and the last at the bottom, or all in the middle; a picture pushes the row above itself.
  _scrollRect->ScrollsVertically = height > view;
  // With 21 rows, a pitch of 100, a spacing of 10 and no padding, the height is 2090. In a view of
  // 1090, row 10 gets 1000 * 10 / 20 = 500. The lower bound of 1 avoids a division by zero for a
  // single row.
  float offset = (height - view) * (height > view ? row / std::max(1.0f, rows - 1) : 0.5f);
  const float rowBottom = static_cast<float>(grid.Padding().Top) + pitch * (row + 1);
  // In the same example the row ends at 1100 and the picture leaves 340 of the view, so the offset
  // rises from 500 to 760. At least one pitch is kept free in a low view.
  if (_isPictureShown) offset = std::max(offset, rowBottom - std::max(view - kPictureSpace, pitch));

  _scrollRect->StopMovement();
  _scrollRect->Movement = Engine::ScrollMovement::Unrestricted;  // or it would spring back from above the picture
  _scrollTween.Kill();
  _scrollTween =
      Engine::AnchoredMoveYTo(*_scrollRect->Content(), offset, kScrollTime).OnComplete(Engine::Tied(this, [this] {
        // While the picture is open the free movement stays; hiding it asks for another scroll,
        // which ends here again.
        if (!_isPictureShown) _scrollRect->Movement = Engine::ScrollMovement::Elastic;
      }));
}

}  // namespace Zelkin
