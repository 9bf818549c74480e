#include "game/wordsearch/board/current_selecting_word_model.h"

#include "engine/sound/sounds.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

namespace {
// A finger on the very centre of a tile reaches it, whatever the rounding. In units of the world: about a pixel.
constexpr float kReachTolerance = 0.005f;
}  // namespace

std::string CurrentSelectingWordModel::Spell(bool revealHiddenChar) const {
  std::u16string letters;
  for (const auto& tile : Tiles()) letters += tile->BoardTileModel().GetCharacter(revealHiddenChar);
  return Engine::ToUtf8(letters);
}

void CurrentSelectingWordModel::StartConnectTile(BoardTileViewModel& tile) {
  Shorten(0);
  Append(tile);
}

BoardTileViewModel& CurrentSelectingWordModel::OnConnectingTiles(WordDirection direction, float distance) {
  if (std::exchange(_direction, direction) != direction) Shorten(1);
  BoardTileViewModel& root = *RootTile();
  const Placement ray{root.BoardTileModel().Position(), direction};
  BoardTileViewModel* last = &root;
  for (int step = 1; BoardTileViewModel* tile = root.Board().GetBoardTileViewModelByPos(ray.Cell(step)); ++step) {
    last = tile;
    if (Distance(root.Transform().Position(), tile->Transform().Position()) > distance + kReachTolerance) {
      Shorten(step);
    } else if (step == std::ssize(Tiles())) {
      Append(*tile);
    }
  }
  return *last;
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
