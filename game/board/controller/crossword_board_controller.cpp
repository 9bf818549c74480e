/*
 * Plays a crossword, where one word is selected at a time and each found word gives away some
 * letters of the others. Selecting a word marks its tiles, tells the clue and places the input.
 * When a word is found, FindLettersToReveal picks and reserves tiles at once, and SendLetters lets
 * the letters fly after the word's own reveal animation. AwaitsLetter marks a reserved tile
 * throughout, and _lettersToSend carries the choice from the first step to the second, keyed by
 * the found word.
 */
#include "game/board/controller/crossword_board_controller.h"

#include <algorithm>

#include "engine/math/random.h"
#include "framework/data/base/list_extensions.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/travel/traveling_letters.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

namespace {
// A percentage of the tiles that can be shown; it falls by one with each found word.
constexpr int kFirstRevealAmount = 10;
// Limits what one remaining word gets from a single found word.
constexpr int kMostLettersPerWord = 2;
constexpr float kPauseAfterReveal = 0.5f;
}  // namespace

CrosswordBoardController::CrosswordBoardController(Zelkin::BoardSceneController& boardSceneController)
    : BaseBoardController(boardSceneController, GameType::CROSSWORD) {
  OnWordFoundSignal += Engine::Method<&CrosswordBoardController::OnAnyWordFound>(this);
}

void CrosswordBoardController::Init(const BoardConfigData& config, std::shared_ptr<Zelkin::LevelModel> level,
                                    std::shared_ptr<Zelkin::EventModeHandlers> eventModeHandlers) {
  // No word is selected yet, so even index 0 counts as a change in SelectWordByIndex.
  _selectedWordIndex = -1;
  _lettersToSend.clear();
  WordSelectionEnabled = true;
  BaseBoardController::Init(config, std::move(level), std::move(eventModeHandlers));

  auto& begun = Config.LetterSelector->OnInputStart;
  // Init runs again for every level, so each handler is removed before it is added and stays
  // subscribed only once.
  begun -= Engine::Method<&CrosswordBoardController::LeaveFoundWord>(this);
  begun += Engine::Method<&CrosswordBoardController::LeaveFoundWord>(this);
  CrosswordWordController& clue = *Config.CrosswordWordController;
  clue.Init(*this);
  clue.OnStep -= Engine::Method<&CrosswordBoardController::OnStep>(this);
  clue.OnStep += Engine::Method<&CrosswordBoardController::OnStep>(this);
  OnWordSelected -= Engine::Method<&CrosswordWordController::UpdateSelectedWord>(&clue);
  OnWordSelected += Engine::Method<&CrosswordWordController::UpdateSelectedWord>(&clue);
  if (PlayedMode().Traits().NumbersClues) SetTileNumbers();
  SetPictureActive();
  // Takes up the percentage where a resumed level left it: with 4 words found it is 10 - 4 = 6,
  // and it never drops below 1.
  _revealAmount = std::max(kFirstRevealAmount - static_cast<int>(WordsFound.size()), 1);
  SelectNext();
}

void CrosswordBoardController::SetTileNumbers() {
  int number = 0;
  for (const auto& [text, word] : LevelModel->Words) {
    Tile* first = GetTileFromPosition(word.CellOf(0));
    // Words that start on the same tile share its number, and no number is skipped for them.
    if (first && first->Number() == 0) first->SetNumber(++number);
  }
}

void CrosswordBoardController::SetPictureActive() {
  for (const auto& [text, word] : LevelModel->Words) {
    if (Tile* first = GetTileFromPosition(word.CellOf(0))) first->SetPictureBtnActive(word.HasPicture());
  }
}

// Gives -1 for a word that is not in the level, an index that SelectWordByIndex ignores.
int CrosswordBoardController::GetWordIndex(const std::string& word) const {
  const auto found = LevelModel->Words.find(word);
  return found == LevelModel->Words.end() ? -1 : static_cast<int>(found - LevelModel->Words.begin());
}

std::string CrosswordBoardController::GetSelectedWordByIndex(int index) const {
  return index < 0 ? "" : WordAt(index < GetWordsCount() ? index : 0).Word;
}

// Walks in the direction of step and wraps around: with 5 words, index 0 selected and step -1 it
// tries 4, 3, 2, 1 and finally 0 itself. When every word is found the selection stays as it is.
void CrosswordBoardController::SelectUnresolved(int step) {
  const int count = GetWordsCount();
  for (int distance = 1; distance <= count; ++distance) {
    const int index = (_selectedWordIndex + step * distance + count) % count;
    if (!IsWordAlreadyFound(WordAt(index).Word)) return SelectWordByIndex(index, -1);
  }
}

void CrosswordBoardController::LeaveFoundWord() {
  if (IsWordAlreadyFound(_selectedWord)) SelectNext();
}

bool CrosswordBoardController::IsTracingFoundWord() const {
  return IsWordAlreadyFound(_selectedWord) && Config.LetterSelector->IsSpelling();
}

void CrosswordBoardController::SelectWordByIndex(int index, int tileNumber) {
  if (!WordSelectionEnabled || !IsPlaying() || index < 0) return;
  if (index >= GetWordsCount()) index = 0;
  const WordData& word = WordAt(index);
  const std::vector<Tile*> selected = GetWordTiles(word);
  // Choosing the selected word again only moves the cursor, and only to a tile that is still
  // hidden. What was spelled is not restarted and the clue is not told again. A negative
  // tileNumber means that no tile was asked for.
  if (std::exchange(_selectedWordIndex, index) == index) {
    if (tileNumber >= 0 && selected[tileNumber]->IsHidden()) Config.LetterSelector->MoveCursor(tileNumber);
    return;
  }
  _selectedWord = word.Word;
  // Goes over all tiles, not just the selected ones, to clear the background of the word before.
  for (Tile* tile : LetterTiles()) tile->ActiveSelectedBg(std::ranges::count(selected, tile) > 0);
  OnWordSelected.Raise(word);
  Config.LetterSelector->StartAtSpecificTile(tileNumber);
}

void CrosswordBoardController::OnTileSelected(Tile& tile) {
  if (!TakesInput()) return;
  std::vector<std::string> words = WordsFinder.GetWordsForTile(tile);
  // Drops words that do not belong to this level, as the lookup by text below needs an entry in
  // LevelModel.
  std::erase_if(words, [&](const std::string& word) { return !HasThisWord(word); });
  if (words.empty()) return;
  // At a crossing the word that is still open is the one that is meant
  const std::string& word = IsWordAlreadyFound(words.front()) ? words.back() : words.front();
  const std::vector<Tile*> tiles = GetWordTiles(LevelModel->Words.at(word));
  const auto tapped = std::ranges::find(tiles, &tile);
  SelectWord(word, tapped == tiles.end() ? 0 : static_cast<int>(tapped - tiles.begin()));
}

bool CrosswordBoardController::GiveHintTile() {
  if (!TakesInput()) return false;
  LeaveFoundWord();
  LetterSelectorBase& input = *Config.LetterSelector;
  // With a cursor the input chooses the letter. Without one the search starts at the selected word
  // and goes on, wrapping around, to the first open word that has a letter to give.
  if (input.HasCursor()) return input.GiveRandomHint();
  for (int step = 0; step < GetWordsCount(); ++step) {
    const WordData& word = WordAt((_selectedWordIndex + step) % GetWordsCount());
    if (!IsWordAlreadyFound(word.Word) && HintOneOf({&word})) return true;
  }
  return false;
}

void CrosswordBoardController::OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word) {
  BaseBoardController::OnWordValidated(result, userWritten, word);
  CrosswordWordController& clue = *Config.CrosswordWordController;
  clue.ShowCaption();  // the note on the word before does not hold for this one
  // A word that is not on the board shakes the clue; one that is on the board but does not count
  // now only draws attention to it.
  if (result != WordValidationResult::InBoard) {
    clue.ShakeClue();
  } else if (!IsWanted(word)) {
    clue.PointOutClue();
  }
}

void CrosswordBoardController::ShowEndLevelPopup(BoardResult result) {
  Config.TilesBackLayer->Host().SetActive(false);
  BaseBoardController::ShowEndLevelPopup(result);
}

// Tiles are chosen here, as soon as the word is found, but their letters leave only in
// OnLastTileCompleteRevealAnim.
void CrosswordBoardController::OnAnyWordFound(const WordData& word) {
  WordSelectionEnabled = true;
  if (RemainingWords() > 0) FindLettersToReveal(word);
}

void CrosswordBoardController::OnLastTileCompleteRevealAnim(const WordData& wordData) {
  if (RemainingWords() > 0) StartLevelRoutine(SendLetters(wordData));
}

std::vector<Tile*> CrosswordBoardController::EmptyTilesOf(const WordData& word) const {
  std::vector<Tile*> tiles = GetWordTiles(word);
  std::erase_if(tiles, [](const Tile* tile) { return !tile->IsHidden() || tile->AwaitsLetter; });
  return tiles;
}

void CrosswordBoardController::FindLettersToReveal(const WordData& found) {
  // Adding 99 before the division rounds up: 10 percent of 45 tiles is (450 + 99) / 100 = 5. At
  // least one letter is aimed for.
  int numberOfLetter = std::max(1, (_revealAmount * WordData::GetNumberOfTileCanShow(TileBoard) + 99) / 100);
  _revealAmount = std::max(_revealAmount - 1, 1);

  std::vector<const WordData*> candidates = GetRemainingWordsToFind();
  Veltrane::ListExtensions::Shuffle(candidates);
  for (const WordData* word : candidates) {
    std::vector<Tile*> empty = EmptyTilesOf(*word);
    Veltrane::ListExtensions::Shuffle(empty);
    // The last empty tile of a word is left to the player: 3 empty tiles allow 2 letters, 1 allows
    // none. Once numberOfLetter reaches 0, the remaining words get nothing.
    const int letters = std::min({kMostLettersPerWord, numberOfLetter, static_cast<int>(empty.size()) - 1});
    for (int letter = 0; letter < letters; ++letter, --numberOfLetter) {
      // Reserves the tile, so that EmptyTilesOf leaves it out when a crossing word comes up later
      // in this loop.
      empty[letter]->AwaitsLetter = true;
      _lettersToSend[found.Word].emplace_back(empty[letter]);
    }
  }
  SaveProgress();
}

// Takes the word by value because the routine runs on over many frames, after the caller's
// reference may have ended.
Engine::Routine CrosswordBoardController::SendLetters(WordData found) {
  const Engine::Vec3 origin = GetTileFromPosition(found.CellOf(0))->Center();
  // Taking the list out of the map makes sure its letters are sent only once.
  for (const Engine::Ref<Tile>& chosen : std::exchange(_lettersToSend[found.Word], {})) {
    chosen->AwaitsLetter = chosen->IsHidden();  // the player may have been quicker
    // A tile that was filled in the meantime passes its letter to another free tile; if there is
    // none, the letter is dropped.
    if (Tile* tile = chosen->AwaitsLetter ? chosen.Get() : FindFreeTile()) SendLetter(*tile, origin);
  }

  while (AwaitsLetters()) co_yield Engine::Routine::NextFrame{};
  co_yield Engine::Routine::Seconds{kPauseAfterReveal};
  // The level may have ended during the wait.
  if (!IsPlaying()) co_return;
  // Words can have become fully shown by the letters that landed together with the player's own
  // hints, and are taken before the selection moves on.
  CompleteShownWords();
  SaveProgress();
  while (IsTracingFoundWord()) co_yield Engine::Routine::NextFrame{};
  // Held back until the player has finished tracing, so that the selection does not change under
  // the finger.
  LeaveFoundWord();
}

void CrosswordBoardController::SendLetter(Tile& tile, Engine::Vec3 origin) {
  tile.AwaitsLetter = true;
  // With nothing to fly the letter arrives at once, so the tile does not stay reserved.
  if (!Config.TravelingLetterPrefab || !Config.BoardLetterRevealFxContainer) return OnLetterArrived(tile);
  auto& letter = Engine::Instantiate(*Config.TravelingLetterPrefab, Config.BoardLetterRevealFxContainer.Get());
  letter.Transform().SetPosition(origin);
  letter.Setup(tile);
  letter.OnComplete += Engine::Tied(this, [this, target = Engine::Ref(&tile)] {
    if (target) OnLetterArrived(*target);
  });
  letter.TravelTo(tile.Center(), true);
}

void CrosswordBoardController::OnLetterArrived(Tile& tile) {
  tile.AwaitsLetter = false;
  if (tile.IsHidden()) {
    tile.ShowLetter();
    // If the tile belongs to a found word the letter ends here; otherwise it flies on from this
    // tile. FindFreeTile returns hidden tiles only, so even without an animation the next arrival
    // shows its letter and the chain stops.
    tile.ActiveHintedBg();
  } else if (Tile* other = IsPartOfFoundWord(tile) ? nullptr : FindFreeTile()) {
    SendLetter(*other, tile.Center());  // a hint was quicker, and is not paid for nothing
  }
}

bool CrosswordBoardController::IsPartOfFoundWord(const Tile& tile) const {
  return std::ranges::any_of(WordsFinder.GetWordsForTile(tile),
                             [&](const std::string& word) { return IsWordAlreadyFound(word); });
}

// Only words with at least two empty tiles take part: of two words with 1 and 3 empty tiles, the
// draw is among the 3. A tile shared by two such words is in the list twice and is twice as
// likely.
Tile* CrosswordBoardController::FindFreeTile() const {
  std::vector<Tile*> free;
  for (const WordData* word : GetRemainingWordsToFind()) {
    const std::vector<Tile*> empty = EmptyTilesOf(*word);
    if (empty.size() > 1) free.insert(free.end(), empty.begin(), empty.end());  // none is completed for the player
  }
  return free.empty() ? nullptr : free[Engine::Random::Shared().Range(0, static_cast<int>(free.size()))];
}

}  // namespace Zelkin
