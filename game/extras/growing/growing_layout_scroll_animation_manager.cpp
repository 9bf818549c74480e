/*
 * Shows the tiles of a growing board and scrolls it upwards as steps are completed. OnNewStep
 * announces the finished step and holds a generation lock for a while; when the manager then calls
 * Start, new tiles appear and a tween moves _offset. PlaceAndFadeTiles turns that offset into
 * positions and transparency on each scene update, so the scroll itself only has to change one
 * number.
 */
#include "game/extras/growing/growing_layout_scroll_animation_manager.h"

#include <algorithm>

#include "game/board/animation/tile_waves.h"
#include "game/board/controller/base_board_controller.h"
#include "game/extras/growing/growing_layout_manager.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

namespace {
constexpr float kTranslationDuration = 0.5f;
constexpr float kMessageDisplayDuration = 1.5f, kAfterMessageDisplayDuration = 1;
}  // namespace

GrowingLayoutScrollAnimationManager::GrowingLayoutScrollAnimationManager(Zelkin::BaseBoardController& board,
                                                                         GrowingLayoutManager& manager)
    : GameModeView(board), BaseBoardController(board), _growingLayoutManager(manager) {}

void GrowingLayoutScrollAnimationManager::OnNewStep() {
  // The manager has already moved on, so the finished step is one lower. Step 0 is the base and
  // has a message without a number; moving to step 3 reports 2.
  const int completed = _growingLayoutManager.CurrentStep() - 1;
  const bool isBase = completed == 0;
  BaseBoardController.ShowMessage(isBase ? "growing_layout_base_complete" : "growing_layout_step_complete",
                                  isBase ? std::vector<std::string>() : std::vector{Engine::ToText(completed)},
                                  ZKUtils::ColorBasicGreen, kMessageDisplayDuration);
  // Taken before control returns to the manager, which generates the board at once if it finds no
  // lock. The routine gives it back after 1.5 + 1 = 2.5 seconds.
  _growingLayoutManager.AddBoardGenerationLock(this);
  BaseBoardController.StartLevelRoutine(ReleaseLockLater());
}

Engine::Routine GrowingLayoutScrollAnimationManager::ReleaseLockLater() {
  co_yield Engine::Routine::Seconds{kMessageDisplayDuration + kAfterMessageDisplayDuration};
  // Once play has ended the lock is kept, so this routine brings no new tiles onto the board.
  if (BaseBoardController.IsPlaying()) _growingLayoutManager.RemoveBoardGenerationLock(this);
}

float GrowingLayoutScrollAnimationManager::RestingOffset() const {
  int lowestRow = 0;
  for (const std::string& text : _growingLayoutManager.GetWordListForStep(_growingLayoutManager.CurrentStep())) {
    const WordData& word = BaseBoardController.LevelModel->Words.at(text);
    lowestRow = std::max(lowestRow, word.CellOf(word.Length() - 1).Row);
  }
  // If the tallest step has 3 rows, MaxRows is 4; a step whose lowest row is 5 then gives 5 - (4 -
  // 2) = 3 rows to rise, which puts row 5 at place 2 of 0 to 3.
  return static_cast<float>(lowestRow - (_growingLayoutManager.MaxRows() - 2));
}

void GrowingLayoutScrollAnimationManager::Start(StartType type, const std::vector<Tile*>& tiles) {
  using Self = GrowingLayoutScrollAnimationManager;
  std::vector<Tile*> fresh = tiles;
  // The list also holds tiles of earlier steps; without this filter they would appear a second
  // time.
  std::erase_if(fresh, [this](Tile* tile) { return std::ranges::count(_shownTiles, Engine::Ref(tile)) > 0; });
  _shownTiles.insert(_shownTiles.end(), fresh.begin(), fresh.end());
  for (Tile* tile : fresh) tile->EnableTileView();

  if (type == StartType::LEVEL_INITIALIZATION) {  // the board's own entrance lets the tiles appear
    for (Tile* tile : BaseBoardController.LetterTiles()) tile->Host().SetActive(false);  // hints pass these by
    _offset = RestingOffset();
    // Subscribed once, at initialization; later steps rely on it to carry out their scroll.
    BaseBoardController.OnSceneUpdate += Engine::Method<&Self::PlaceAndFadeTiles>(this);
  } else {
    const float duration = TileWaves::Appear(fresh, BaseBoardController.LevelModel->Rows, TileWaves::kColumnDelay,
                                             TileWaves::AppearDirection::BottomToTop);
    // The scroll waits until the new tiles have appeared, and starts from the present offset.
    Engine::Tween::Value(_offset, RestingOffset(), kTranslationDuration, Engine::Method<&Self::SetOffset>(this))
        .SetDelay(duration);
  }
  // Places the new tiles without waiting for the next update; at initialization it also
  // reactivates the shown tiles that were just switched off, while those of later steps stay
  // inactive.
  PlaceAndFadeTiles();
}

void GrowingLayoutScrollAnimationManager::PlaceAndFadeTiles() {
  if (!BaseBoardController.IsPlaying()) return;  // they are falling off the board
  const BoardGenerator& generator = BaseBoardController.BoardGenerator;
  const float line = generator.LineHeight();
  const float rise = line + (_offset - 1) * generator.RowDistance();
  for (const Engine::Ref<Tile>& tile : _shownTiles) {
    if (!tile) continue;
    const Engine::Vec2 place = generator.GetTilePosition(*tile) + Engine::Vec2{0, rise};
    // The fade spans two line heights around Bottom: 0 at one line below it, 0.5 at Bottom and 1
    // at one line above.
    const float alpha = (place.Y - (generator.Bottom - line)) / (2 * line);
    tile->RectTransform().SetAnchoredPosition(place);
    tile->Host().SetActive(alpha > 0.01f);
    tile->SetAlpha(std::clamp(alpha, 0.0f, 1.0f));
  }
}

}  // namespace Zelkin
