/*
 * Builds the crossword of a word stack level from its layout text and fills it as words are found.
 * Init parses the layout, makes a tile for each letter cell, sizes the tiles and shows the words
 * already found. Later finds send copies of the heap's letters to the cells, and a cell is
 * revealed when its copy lands. The parsed layout drives all of this, so without one the resize,
 * the exit and the word lookup do nothing.
 */
#include "game/wordstack/crossed/crossword_board_view_model.h"

#include <algorithm>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/util/log/log.h"
#include "game/board/animation/tile_waves.h"
#include "game/board/tiles/custom_tile.h"
#include "game/model/levels/level_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"

namespace Zelkin {

using Veltrane::AttrDic;

void CrosswordBoardViewModel::Describe(Engine::TypeBuilder<CrosswordBoardViewModel>& type) {
  using Self = CrosswordBoardViewModel;
  type.Base<UiComponent>()
      .Field("tile", &Self::_tileTemplate)
      .Field("tilesBackLayer", &Self::_tilesBackLayer)
      .Field("plate", &Self::_plate)
      .Field("tileSeparation", &Self::_tileSeparation)
      .Field("verticalSeprateTile", &Self::_verticalSeprateTile);
}

std::shared_ptr<const LevelModel> CrosswordBoardViewModel::ParseLayout(const std::string& crossedLayout) {
  try {
    const AttrDic layout = Veltrane::JsonAttrParser::SimpleParse(crossedLayout).AsDic();
    const auto board = std::make_shared<LevelModel>(AttrDic{{"data", AttrDic{{"board", layout["board"]}}}}, 0);
    for (const Veltrane::Attr& letter : layout["letters"].AsList()) {
      board->Letters += Engine::ToUtf16(letter.ToValue<std::string>())[0];  // 0 for an empty text
      // Logged only: the layout is still used if its board has words.
      if (LevelModel::IsEmpty(board->Letters.back())) LogE("ERROR: Level contains null or empty letters");
    }
    board->OriginalLetters = board->Letters;
    if (!board->Words.empty()) return board;
    LogE("The crossword of a word stack has no words");
  } catch (const std::exception& broken) {
    LogE(Engine::Format("The crossword of a word stack cannot be read: {0}", broken.what()));
  }
  return nullptr;
}

void CrosswordBoardViewModel::Init(const std::string& crossedLayout, const std::vector<std::string>& foundWords) {
  // The old tiles go before the parsing, so a broken layout leaves none of them on show.
  for (const auto& tile : std::exchange(_tileList, {})) Engine::DestroyNow(&tile->Host());
  _layout = ParseLayout(crossedLayout);
  if (!_layout) return;
  GenerateTiles();
  OnResized();
  PlayTileAppearAnimation();
  for (const std::string& word : foundWords) {
    for (Tile* tile : GetWordTiles(word)) tile->ShowWord();
  }
}

void CrosswordBoardViewModel::GenerateTiles() {
  const auto skin = CustomTile::DefaultTile();
  _tileBoard.assign(_layout->Rows, TileGrid::value_type(_layout->Columns));
  for (int row = 0; row < _layout->Rows; ++row) {
    for (int column = 0; column < _layout->Columns; ++column) {
      // Gaps keep an empty entry in _tileBoard, so its rows and columns still match the layout.
      if (IsBoardTileEmpty(row, column)) continue;
      Tile& tile = Engine::Instantiate(*_tileTemplate, _tilesBackLayer.Get());
      tile.Init(nullptr, row, column, nullptr, {0, 0, 0, 1}, skin, *this);
      _tileBoard[row][column] = _tileList.emplace_back(&tile);
    }
  }
}

float CrosswordBoardViewModel::CalculateTileSize() const {
  // The tiles and the gaps between them fill the room: 4 tiles in 400 with gaps of 1 get 401 / 4 -
  // 1 = 99.25. The cap of a third keeps tiny crosswords from getting huge tiles: 2 would get 199.5
  // and are held at 133.3.
  const auto fit = [](float room, int count, float gap) {
    return std::min((room + gap) / static_cast<float>(count) - gap, room / 3);
  };
  return std::min(fit(_tilesBackLayer->Width(), _layout->Columns, _tileSeparation),
                  fit(_tilesBackLayer->Height(), _layout->Rows, _verticalSeprateTile));
}

void CrosswordBoardViewModel::OnResized() {
  if (!_layout) return;
  const float size = CalculateTileSize();
  // Offsets count from the centre of the grid: with 5 columns the middle is 2, so column 0 lies 2
  // steps to the left. Rows count downwards, so row 0 gets the largest height.
  const Engine::Vec2 middle{static_cast<float>(_layout->Columns - 1) / 2, static_cast<float>(_layout->Rows - 1) / 2};
  for (const auto& tile : _tileList) {
    const auto [row, column] = tile->BoardPosition;
    const Engine::Vec2 cells{static_cast<float>(column) - middle.X, middle.Y - static_cast<float>(row)};
    tile->RectTransform().SetSize({size, size});
    tile->RectTransform().SetAnchoredPosition(cells *
                                              Engine::Vec2{size + _tileSeparation, size + _verticalSeprateTile});
  }
}

std::vector<Tile*> CrosswordBoardViewModel::AllTiles() const {
  std::vector<Tile*> tiles;
  for (const auto& tile : _tileList) tiles.push_back(tile.Get());
  return tiles;
}

void CrosswordBoardViewModel::PlayTileAppearAnimation() {
  Engine::FadeTo(*_plate, 1, 0.2f);
  TileWaves::Appear(AllTiles(), _layout->Rows, 0.1f, TileWaves::AppearDirection::TopToBottom);
}

void CrosswordBoardViewModel::PlayTileDisappearAnimation() {
  if (!_layout) return;
  // The plate starts to fade 0.4 seconds after the tiles start to drop and is gone at 0.9.
  Engine::FadeTo(*_plate, 0, 0.5f).SetDelay(0.4f);
  TileWaves::Drop(AllTiles(), _layout->Columns, _tilesBackLayer->Height());
}

void CrosswordBoardViewModel::OnFoundWord(const std::vector<std::string>& revealedWords,
                                          const std::vector<Engine::Ref<WSLetterTileViewModel>>& destroyedLetters) {
  // Needs at least one word; only the last one gets letters.
  const std::vector<Tile*> targets = GetWordTiles(revealedWords.back());
  // Letters and cells are paired by position, and the shorter list sets the end, so a word missing
  // from the crossword sends nothing.
  for (std::size_t index = 0; index < std::min(targets.size(), destroyedLetters.size()); ++index) {
    SendLetter(*destroyedLetters[index], *targets[index], index);
  }
}

void CrosswordBoardViewModel::SendLetter(const WSLetterTileViewModel& letter, Tile& target, std::size_t index) {
  FlyingTile& copy = letter.TakeOff();
  const float scale = target.RectTransform().Width() / letter.TileRectTransform().Width();
  // The cell is held by a reference that can be tested, since a new Init may destroy it during the
  // flight.
  copy.FlyTo(target.Center(), scale, index).OnComplete(Engine::Tied(&copy, [&copy, cell = Engine::Ref(&target)] {
    Engine::Destroy(&copy.Host());
    if (cell) cell->RevealWord();
  }));
}

std::vector<Tile*> CrosswordBoardViewModel::GetWordTiles(const std::string& word) const {
  const WordData* data = _layout ? _layout->Words.Find(word) : nullptr;
  return data ? data->GetWordTiles(_tileBoard) : std::vector<Tile*>();
}

bool CrosswordBoardViewModel::IsBoardTileEmpty(int row, int column) const {
  return LevelModel::IsEmpty(GetLetterOnTile(row, column));
}

char16_t CrosswordBoardViewModel::GetLetterOnTile(int row, int column) const {
  return _layout->LetterAt(row, column);
}

}  // namespace Zelkin
