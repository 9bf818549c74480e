/*
 * Sends hint letters flying from an origin to hidden tiles, and lets the player pick a tile by
 * hand. The power-ups go through HintTiles, which draws one tile after another and starts a
 * delayed DoHint routine for each; the letter reveals its tile on arrival. MarkedForReveal is set
 * when a tile is chosen, not when its letter lands, which keeps later draws off it. Letter
 * selection lifts tiles out of the board and must be undone by StopLetterSelection.
 */
#include <algorithm>

#include "engine/math/random.h"
#include "engine/ui/layout/layout_group.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/board/travel/traveling_letters.h"
#include "game/model/config/game_config.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"

namespace Zelkin {

bool BaseBoardController::HintPowerUp(const Engine::Transform& origin) {
  return HintTiles(1, origin, HintAction::HintAndReveal);
}

bool BaseBoardController::SuperHintPowerUp(const Engine::Transform& origin) {
  const int count = GameConfig().GetGlobal("super_hint_max_letter").ToInt();
  return HintTiles(count, origin, HintAction::HintAndReveal);
}

// Uses HintAction::Hint, which shows letters without completing words and is the action that
// DoHint still carries out after the level has ended.
bool BaseBoardController::HintAllLetters(const Engine::Transform& origin) {
  const std::vector<Tile*> tiles = LetterTiles();
  if (!_isPlaying) {  // letters that were on their way when the level ended never arrive
    // Keeps the mark only where the letter is really shown. A tile that was marked but never
    // reached loses its mark and can be drawn again.
    for (Tile* tile : tiles) tile->MarkedForReveal &= tile->IsLetterRevealed();
  }
  return HintTiles(static_cast<int>(tiles.size()), origin, HintAction::Hint);
}

bool BaseBoardController::HintTiles(int count, const Engine::Transform& origin, HintAction action) {
  // Checked up front so that the caller learns at once whether there is anything to hint; the
  // hints themselves start in the callback.
  if (BuildTilesSelectableByPowerUps().empty()) return false;
  WheelModeManager->View().InitiatePauseHintTilePowerUp(
      Engine::Tied(this, [this, count, from = Engine::Ref(&origin), action](float delay) {
        // The delay grows with each letter: starting at 1 s with 0.2 s between letters, three
        // hints leave at 1, 1.2 and 1.4 s. The loop ends early when the origin is gone or no tile
        // is left.
        for (int hint = 0; hint < count && from; ++hint, delay += Config.SecondsBetweenLettersReveal) {
          // Anew each time: a hinted tile leaves all its groups
          if (!HintTileFromTileList(BuildTilesSelectableByPowerUps(), *from, delay, action)) break;
        }
        SaveProgress();  // before they fly
      }));
  return true;
}

bool BaseBoardController::HintTileFromTileList(TileGroups groups, const Engine::Transform& origin, float delay,
                                               HintAction action, TravelingLetterHint* letterTemplate) {
  // The groups may have been built earlier, so tiles that are no longer hidden are dropped here.
  // The list is taken by value, which leaves the caller's groups as they were.
  for (std::vector<Tile*>& group : groups) std::erase_if(group, [](const Tile* tile) { return !tile->IsHidden(); });
  Tile* tile = DrawHintTile(groups);
  if (tile) HintTile(*tile, origin, delay, action, letterTemplate);
  return tile != nullptr;
}

// Chance decides only within a group, never between groups. With the groups {}, {B} and {C, D} the
// result is B, because earlier letters come first.
Tile* BaseBoardController::DrawHintTile(const TileGroups& groups) {
  for (const std::vector<Tile*>& group : groups) {
    if (!group.empty()) return group[Engine::Random::Shared().Range(0, static_cast<int>(group.size()))];
  }
  return nullptr;
}

void BaseBoardController::HintTileFromLetterSelection(Tile& tile, const Engine::Transform& origin, float delay) {
  HintTile(tile, origin, delay, HintAction::HintAndReveal, Config.TravelingLetterForLetterSelection.Get());
  SaveProgress();
}

void BaseBoardController::HintTile(Tile& tile, const Engine::Transform& origin, float delay, HintAction action,
                                   TravelingLetterHint* letterTemplate) {
  // Set before the routine starts, so a tile whose letter is still waiting or flying is not chosen
  // a second time.
  tile.MarkedForReveal = true;
  StartLevelRoutine(
      DoHint(&tile, &origin, delay, action, letterTemplate ? letterTemplate : Config.TravelingLetterHintPrefab.Get()));
}

Engine::Routine BaseBoardController::DoHint(Engine::Ref<Tile> tile, Engine::Ref<const Engine::Transform> origin,
                                            float delay, HintAction action,
                                            Engine::Ref<TravelingLetterHint> letterTemplate) {
  if (delay > 0) co_yield Engine::Routine::Seconds{delay};
  // After the delay the tile may be gone or the level over. A hint that could complete words must
  // not act on a finished level.
  if (!tile || (action == HintAction::HintAndReveal && !_isPlaying)) co_return;
  const Engine::Action reveal = Engine::Tied(this, [this, tile, action] {
    if (tile) RevealTileAndCheckWords(*tile, action);
  });
  // Without an origin, a template or a container nothing can fly, so the letter is shown on the
  // spot.
  if (!origin || !letterTemplate || !Config.BoardFxContainer) co_return reveal();

  TravelingLetterHint& letter = Engine::Instantiate(*letterTemplate, Config.BoardFxContainer.Get());
  letter.Transform().SetPosition(origin->Position());
  letter.Setup(*tile, *origin);
  // Hooked up before the flight starts, so that the arrival cannot be missed.
  letter.OnComplete += reveal;
  letter.TravelTo(tile->Center(), true);
}

void BaseBoardController::StartLetterSelection(Tile::TapHandler onSelected, const TileGroups& groups) {
  constexpr int kJustAboveTheBoard = TutorialHighlightTile::kTutorialHighlightSort - 10;
  for (const std::vector<Tile*>& group : groups) {
    for (Tile* tile : group) {
      // A tile where words cross can be in several groups, but must be lifted and registered once.
      if (std::ranges::count(_selectableTiles, Engine::Ref(tile))) continue;
      _selectableTiles.emplace_back(tile);
      tile->StartLetterSelection(onSelected);
      if (tile->Transform().Parent()->Host().GetComponent<Engine::GridLayout>()) {
        tile->Host().AddComponent<TutorialHighlightTile>().Init(kJustAboveTheBoard);  // a grid would close the gap
      } else {
        tile->Transform().SetParent(&WheelModeManager->View().TilesFrontLayer());
      }
    }
  }
  OnLetterSelectionStarted.Raise();
}

void BaseBoardController::StopLetterSelection() {
  // The list is emptied first, so stopping twice does not put tiles back twice.
  for (const Engine::Ref<Tile>& tile : std::exchange(_selectableTiles, {})) {
    if (!tile) continue;
    tile->StopLetterSelection();
    // The highlight component tells how the tile was lifted: with it the tile never left its
    // parent, without it the tile has to move back to the back layer.
    if (auto* lift = tile->Host().GetComponent<TutorialHighlightTile>()) {
      lift->DestroyMe();
    } else {
      tile->Transform().SetParent(&WheelModeManager->View().TilesBackLayer());
    }
  }
  OnLetterSelectionStopped.Raise();
}

}  // namespace Zelkin
