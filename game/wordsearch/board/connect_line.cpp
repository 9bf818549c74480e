/*
 * Lays a line from its start tile to a moving or final end, and colours, fades and destroys it. A
 * correct drag and a restored word both end in Finish, which fixes the end and dims the colour.
 * Placement goes through LayTo, so the start tile must be set before it; subclasses draw the
 * result through SetLineSize and SetLineColor.
 */
#include "game/wordsearch/board/connect_line.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/tracing/tracing_finger.h"
#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

using Engine::Method;
using Engine::Vec2;
using Engine::Vec3;

namespace {
constexpr float kFoundLineAlpha = 0.6f;
}

Engine::Color ConnectLine::GetConnectingLineColor(int index) {
  static constexpr float kColors[][3] = {{0, 143, 255},  {255, 222, 23}, {0, 189, 102}, {105, 100, 159},
                                         {255, 134, 61}, {253, 82, 146}, {92, 46, 145}, {226, 69, 233},
                                         {249, 38, 72},  {112, 190, 68}};
  // Index 12 wraps to entry 2, {0, 189, 102}, whose green becomes about 0.74.
  const auto& [red, green, blue] = kColors[static_cast<std::size_t>(index) % std::size(kColors)];
  return {red / 255, green / 255, blue / 255, 1};
}

const BoardViewModel& ConnectLine::Board() const {
  return _startTile->Board();
}

void ConnectLine::Init(BoardTileViewModel& startTile, int foundWordCount) {
  _startTile = &startTile;
  _solvingIndex = foundWordCount;
  _isConnecting = true;
  SetLineColor(ColorOf(_solvingIndex));
  // Start and end are the same tile here, so the line has length 0 and covers just that letter.
  LayTo(startTile.Transform().Position());
}

void ConnectLine::DoUpdate(Vec2 finger, const BoardTileViewModel& lastTile, const BoardTileViewModel& edge) {
  const Vec3 start = _startTile->Transform().Position(), way = edge.Transform().Position() - start;
  const float length = way.Flat().Length();
  // The root itself is the edge when nothing lies beyond it; this also avoids a division by zero
  // below.
  if (length == 0) return LayTo(start);
  const float toLastTile = Distance(start.Flat(), lastTile.Transform().Position().Flat());
  // The finger is projected onto the way, so moving sideways does not lengthen the line. With the
  // edge at 400 and the last tile at 200, a projection of 150 gives 200, 300 stays, and 520 gives
  // 400.
  const float toFinger = Dot(finger - start.Flat(), way.Flat()) / length;
  LayTo(start + way * (std::clamp(toFinger, toLastTile, length) / length));
}

bool ConnectLine::OnFingerReleased(ConnectActionStatus status, const BoardTileViewModel& lastTile) {
  AudioIds::GetAudioAndHapticFeedback(status);
  if (status != ConnectActionStatus::CORRECT_WORD) {
    DestroyMe();
    return false;
  }
  Finish(lastTile);
  return true;
}

void ConnectLine::InitSolvedWord(BoardTileViewModel& startTile, const BoardTileViewModel& endTile, int solvedIndex) {
  _startTile = &startTile;
  _solvingIndex = solvedIndex;
  Finish(endTile);
}

void ConnectLine::PlayWordHintForTutorialAnimation(BoardTileViewModel& startTile, const BoardTileViewModel& endTile) {
  _startTile = &startTile;
  LayTo(endTile.Transform().Position());
}

void ConnectLine::Finish(const BoardTileViewModel& endTile) {
  _isConnecting = false;
  LayTo(endTile.Transform().Position());
  SetLineColor(ColorOf(_solvingIndex).WithAlpha(kFoundLineAlpha));
}

void ConnectLine::FadeIn() {
  // The present alpha is the target, so a found line must have its colour before this call and
  // rises to 0.6, not 1.
  Engine::Tween::Value(0.0f, LineColor().A, FADE_DURATION, Method<&ConnectLine::SetAlpha>(this));
}

void ConnectLine::TransitionOut(int index) {
  // The line with index 4 waits 0.2 seconds before it fades.
  Engine::Tween::Value(LineColor().A, 0.0f, FADE_DURATION, Method<&ConnectLine::SetAlpha>(this))
      .SetDelay(static_cast<float>(index) * BoardViewModel::TILE_TRANSITION_DELAY)
      .OnComplete(Method<&ConnectLine::DestroyMe>(this));
}

void ConnectLine::DestroyMe() {
  _isConnecting = false;
  Host().SetActive(false);  // it would be drawn once more
  Engine::Destroy(&Host());
}

float ConnectLine::GetAngelBetweenRootTile(Vec3 position) const {
  return Bearing(_startTile->Transform().Position().Flat(), position.Flat());
}

void ConnectLine::LayTo(Vec3 end) {
  const Engine::Transform& board = *Transform().Parent();
  // Both ends are converted to the parent's space, so the length stays right when the board is
  // scaled.
  const Vec2 start = board.ToLocal(_startTile->Transform().Position()).Flat();
  Transform().SetLocalPosition(start);
  // A bearing runs clockwise from up, a local angle counterclockwise from the x axis: right is 90
  // and gives 0, up is 0 and gives 90.
  Transform().SetLocalAngles({0, 0, 90 - GetAngelBetweenRootTile(end)});
  SetLineSize(Distance(start, board.ToLocal(end).Flat()));
}

}  // namespace Zelkin::WordSearch
