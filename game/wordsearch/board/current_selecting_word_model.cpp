#include "game/wordsearch/board/current_selecting_word_model.h"

#include "engine/sound/sounds.h"
#include "game/board/input/tracing_pointer.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

std::string CurrentSelectingWordModel::Spell(bool revealHiddenChar) const {
  std::u16string letters;
  for (const auto& tile : Tiles()) letters += tile->BoardTileModel().GetCharacter(revealHiddenChar);
  return Engine::ToUtf8(letters);
}

void CurrentSelectingWordModel::StartConnectTile(BoardTileViewModel& tile) {
  Shorten(0);
  Append(tile);
}

BoardTileViewModel& CurrentSelectingWordModel::OnConnectingTiles(WordDirection direction, Engine::Vec2 finger) {
  if (std::exchange(_direction, direction) != direction) Shorten(1);
  BoardTileViewModel& root = *RootTile();
  const Placement ray{root.BoardTileModel().Position(), direction};
  const auto tileAt = [&](int step) { return root.Board().GetBoardTileViewModelByPos(ray.Cell(step)); };
  if (!tileAt(1)) return root;
  const int end = TracingPointer::NearestLetter(finger, root.Transform().Position().Flat(),
                                                tileAt(1)->Transform().Position().Flat());
  BoardTileViewModel* edge = &root;
  for (int step = 1; BoardTileViewModel* tile = tileAt(step); ++step) {
    edge = tile;
    if (step <= end && step == std::ssize(Tiles())) Append(*tile);
  }
  Shorten(end + 1);
  return *edge;
}

void CurrentSelectingWordModel::Append(BoardTileViewModel& tile) {
  _currentSelectedTiles.emplace_back(&tile);
  tile.OnSelected();
  Engine::Sounds::Get().Play(AudioIds::GetSelectSoundGivenIndex(static_cast<int>(Tiles().size())));
}

void CurrentSelectingWordModel::Shorten(std::size_t count, ConnectActionStatus status) {
  for (; Tiles().size() > count; _currentSelectedTiles.pop_back()) Tiles().back()->OnDeselected(status);
}

}  // namespace Zelkin::WordSearch
