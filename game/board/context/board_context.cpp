/*
 * Holds the shared state of a board and the helpers that its parts use to question or clear it.
 * Services are resolved once in the constructor and used for as long as the context lives.
 * Routines started through StartLevelRoutine are remembered, so that StopLevelRoutines can end
 * them together. The word and tile queries read LevelModel, TileList and WordsFound afresh on each
 * call, so LevelModel must be set before those that go through its words.
 */
#include "game/board/context/board_context.h"

#include <algorithm>

#include "framework/core/services/services.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/board/feedback/message_system_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/validation/word_validation_manager.h"

namespace Zelkin {

using Engine::Routine;
using Veltrane::Services;

BoardContext::BoardContext(GameType gameType)
    : CurrentGameType(gameType),
      BonusWordsList(std::make_shared<std::vector<std::string>>()),
      _gameDataProxy(*Services::Get().Resolve<GameDataProxy>()),
      _wordValidationManager(*Services::Get().Resolve<Zelkin::WordValidationManager>()),
      _coroutineRunner(Services::Get().Resolve<Veltrane::ICoroutineRunner>()) {
  // Only the base part of the object exists here, so a call to its pure virtual methods through
  // this pointer has to wait for the derived constructor.
  _wordValidationManager.Initialize(this, _coroutineRunner.Get());
}

BoardContext::~BoardContext() = default;

GameConfig& BoardContext::GameConfig() const {
  return *_gameDataProxy.Config();
}

Routine BoardContext::StartLevelRoutine(Routine routine) {
  // Drops finished handles at each start, which keeps the list from growing over a long level.
  std::erase_if(_levelRoutines, [](const Routine& old) { return old.IsDone(); });
  _levelRoutines.push_back(routine);
  return _coroutineRunner->StartCoroutine(routine);
}

void BoardContext::StopLevelRoutine(const Routine& routine) {
  if (_coroutineRunner) _coroutineRunner->StopCoroutine(routine);
}

void BoardContext::StopLevelRoutines() {
  // The member is emptied before the loop, so a routine that is started while the old ones stop
  // joins a new list and is neither stopped nor able to disturb the iteration.
  for (const Routine& routine : std::exchange(_levelRoutines, {})) StopLevelRoutine(routine);
}

std::shared_ptr<SavedLevelModel> BoardContext::SavedLevelData() const {
  const bool saves = EventModeHandlers && EventModeHandlers->SaveLevelHander->CanSaveLoadLevel();
  return saves ? EventModeHandlers->SaveLevelHander->SavedLevel() : nullptr;
}

void BoardContext::ShowMessage(const std::string& key, const std::vector<std::string>& parameters, Engine::Color color,
                               float appearTime) const {
  if (Config.MessageSystemController) Config.MessageSystemController->Animate(key, parameters, color, appearTime);
}

std::vector<Tile*> BoardContext::LetterTiles() const {
  std::vector<Tile*> tiles;
  for (const Engine::Ref<Tile>& tile : TileList) {
    if (tile && !tile->IsBlank()) tiles.push_back(tile.Get());
  }
  return tiles;
}

int BoardContext::GetTileIndex(const Tile& tile) const {
  const auto found = std::ranges::find(TileList, &tile, &Engine::Ref<Tile>::Get);
  return found == TileList.end() ? -1 : static_cast<int>(found - TileList.begin());
}

void BoardContext::Reset() {
  // Tiles are destroyed through TileList alone; a tile held just by TileBoard would be dropped
  // without being destroyed.
  for (const Engine::Ref<Tile>& tile : TileList) {
    if (!tile) continue;
    tile->RemoveCollectible();
    tile->Host().SetActive(false);  // a layout must not count it beside its successors
    Engine::Destroy(&tile->Host());
  }
  TileList.clear();
  TileBoard.clear();
}

bool BoardContext::IsWordAlreadyFound(const std::string& word) const {
  return std::ranges::count(WordsFound, word) > 0;
}

bool BoardContext::BonusWordAlreadyFound(const std::string& word) const {
  return std::ranges::count(*BonusWordsList, word) > 0;
}

bool BoardContext::BoardHasAnyUserLettersRevealed() const {
  // One shown letter per word does not count in a daily puzzle: there a word with 1 gives 1 > 1,
  // false, and one with 2 gives true. Elsewhere a single letter is enough.
  const int given = CurrentGameType == GameType::DAILY_PUZZLE ? 1 : 0;
  return std::ranges::any_of(LevelModel->Words, [&](const auto& entry) {
    return std::ranges::count_if(GetWordTiles(entry.second), &Tile::IsLetterRevealed) > given;
  });
}

std::vector<const WordData*> BoardContext::GetRemainingWordsToFind() const {
  std::vector<const WordData*> words;
  for (const auto& [text, word] : LevelModel->Words) {
    // The pointers lead into LevelModel->Words, so they must not outlive that level.
    if (!IsWordAlreadyFound(text)) words.push_back(&word);
  }
  return words;
}

}  // namespace Zelkin
