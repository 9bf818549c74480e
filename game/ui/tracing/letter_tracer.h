#pragma once

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/frame/loop.h"
#include "engine/math/vec2_int.h"
#include "engine/object/event.h"
#include "engine/scene/scene_object.h"
#include "engine/sound/sounds.h"
#include "game/model/words/word_validation.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/tracing/my_standalone_input_module.h"
#include "game/ui/tracing/tracing_finger.h"

namespace Zelkin {

/// Follows the fingers that trace words across a grid of letters. A word runs straight from the letter on which its finger
/// began, in one of the grid's directions, to the letter nearest to the finger. Once a frame a board does this:
///
///   for (const TracingFinger& finger : tracer.Poll(board)) {  // which fingers begin a word is the board's to say
///     if (Tile* tile = tracer.LetterUnder(finger)) tracer.Begin(finger, *tile);
///   }
///   while (const auto finger = tracer.Follow()) {             // their letters are selected
///     if (!finger->IsLifted) break;
///     tracer.OnFingerReleased(Judge(tracer.Tiles()));
///   }
///
/// One word is selected at a time, in the order in which they were begun; the others wait, also those whose fingers are
/// gone. But a finger that rests on its first letter holds up no other.
template <class Tile>
class LetterTracer {
 public:
  using TileList = std::vector<Engine::Ref<Tile>>;

  virtual ~LetterTracer() = default;

  /// The selected letters, as they are read. Empty while no word is traced.
  const TileList& Tiles() const { return _tiles; }
  bool IsConnectingWord() const { return !Tiles().empty(); }
  /// Some finger traces a word, or one that was traced has yet to be judged.
  bool HasWords() const { return !_words.empty(); }
  /// Both null while no word is traced.
  Tile* RootTile() const { return Tiles().empty() ? nullptr : Tiles().front().Get(); }
  Tile* GetLastTile() const { return Tiles().empty() ? nullptr : Tiles().back().Get(); }

  /// The fingers have selected other letters, or none.
  Engine::Event<> OnSelectionChanged;

  /// Takes the fingers' new positions, and returns those that have begun no word.
  std::vector<TracingFinger> Poll(const Engine::RectTransform& board);
  static Tile* LetterUnder(const TracingFinger& finger) {
    const Engine::SceneObject* hit = MyStandaloneInputModule::GameObjectUnderPointer(finger.Id);
    return hit ? hit->GetComponent<Tile>() : nullptr;
  }
  void Begin(const TracingFinger& finger, Tile& root) {
    _words.push_back({finger, &root, Engine::Time::Now(), false, {}});
  }
  /// Selects the letters of the word whose turn it is, and returns its finger; null when there is none. A finger that was
  /// lifted is returned once.
  std::optional<TracingFinger> Follow();
  /// Ends the selection; its letters show what the word was.
  void OnFingerReleased(ConnectActionStatus status) {
    for (const auto& tile : std::exchange(_tiles, {})) {
      if (tile) tile->OnDeselected(status);
    }
  }

  /// Ends the selection until the next Follow, which asks anew whether its word is valid.
  void Pause() {
    for (Word& word : _words) word.WasSelected = false;
    Select({});
  }
  /// Drops all words. Their fingers begin none until they are lifted.
  void Cancel() {
    for (Word& word : _words) word.Root = nullptr;
    Select({});
  }

  /// All letters from one on in a finger's direction, up to the first gap.
  TileList Ray(Tile& root, Engine::Vec2 finger) const;

 protected:
  /// Null for an empty cell, and outside the grid.
  virtual Tile* TileAt(Engine::Vec2Int cell) const = 0;
  /// The step to the next cell in the direction that owns a bearing.
  virtual Engine::Vec2Int StepTowards(float bearing) const = 0;

  struct Word {
    TracingFinger Finger;
    Engine::Ref<Tile> Root;  // null once it was dropped
    double Begun = 0;
    bool WasSelected = false;
    TileList Crossed;  // what the finger was seen on while the word waited
  };

  /// Whether a word that waited is still what its finger meant, now that it would select these letters.
  virtual bool IsValid(const Word& /*word*/, const TileList& /*letters*/) const { return true; }

  /// Whether the finger is beyond the last of the letters.
  static bool IsBeyond(const Word& word, const TileList& letters) {
    return letters.size() == 1 ||
           NearestLetter(word.Finger.Position, PlaceOf(*letters[0]), PlaceOf(*letters[1])) >= std::ssize(letters);
  }

 private:
  static Engine::Vec2 PlaceOf(const Tile& tile) { return tile.Transform().Position().Flat(); }
  TileList LettersOf(const Word& word) const;
  void Select(TileList tiles);

  std::vector<Word> _words;
  TileList _tiles;
};

template <class Tile>
std::vector<TracingFinger> LetterTracer<Tile>::Poll(const Engine::RectTransform& board) {
  std::vector<TracingFinger> fingers = TracingFinger::All(board);
  for (Word& word : _words) {
    if (word.Finger.IsLifted) continue;
    const auto finger = std::ranges::find(fingers, word.Finger.Id, &TracingFinger::Id);
    if (finger == fingers.end() || finger->IsPressed) {  // it was lifted unseen
      word.Root = nullptr;
      word.Finger.IsLifted = true;
      continue;
    }
    word.Finger = *finger;
    Tile* tile = word.WasSelected ? nullptr : LetterUnder(*finger);
    if (tile && (word.Crossed.empty() || word.Crossed.back().Get() != tile)) word.Crossed.emplace_back(tile);
    fingers.erase(finger);
  }
  std::erase_if(_words, [](const Word& word) { return word.Finger.IsLifted && !word.Root; });
  std::erase_if(fingers, [](const TracingFinger& finger) { return finger.IsLifted; });
  return fingers;
}

template <class Tile>
std::optional<TracingFinger> LetterTracer<Tile>::Follow() {
  auto next = _words.end();
  TileList tiles;
  for (auto word = _words.begin(); word != _words.end(); ++word) {
    if (!word->Root) continue;
    TileList letters = LettersOf(*word);
    if (!word->WasSelected && !IsValid(*word, letters)) {
      word->Root = nullptr;
      continue;
    }
    const bool isResting = letters.size() == 1 && !word->Finger.IsLifted;
    if (isResting && next != _words.end()) continue;
    next = word;
    tiles = std::move(letters);
    if (!isResting) break;
  }
  Select(std::move(tiles));
  if (next == _words.end()) return std::nullopt;
  next->WasSelected = true;
  const TracingFinger finger = next->Finger;
  if (finger.IsLifted) _words.erase(next);
  return finger;
}

template <class Tile>
auto LetterTracer<Tile>::Ray(Tile& root, Engine::Vec2 finger) const -> TileList {
  const Engine::Vec2Int step = StepTowards(Bearing(PlaceOf(root), finger));
  TileList ray;
  for (Tile* tile = &root; tile; tile = TileAt(tile->Pos() + step)) ray.emplace_back(tile);
  return ray;
}

template <class Tile>
auto LetterTracer<Tile>::LettersOf(const Word& word) const -> TileList {
  const Engine::Vec2 finger = word.Finger.Position;
  TileList letters = Ray(*word.Root, finger);
  if (letters.size() == 1) return letters;
  const int last = NearestLetter(finger, PlaceOf(*letters[0]), PlaceOf(*letters[1]));
  letters.resize(std::min(letters.size(), static_cast<std::size_t>(last) + 1));
  return letters;
}

template <class Tile>
void LetterTracer<Tile>::Select(TileList tiles) {
  const auto [left, entered] = std::ranges::mismatch(_tiles, tiles);
  if (left == _tiles.end() && entered == tiles.end()) return;
  for (auto tile = left; tile != _tiles.end(); ++tile) {
    if (*tile) (*tile)->OnDeselectedWithSound();
  }
  for (auto tile = entered; tile != tiles.end(); ++tile) {
    (*tile)->OnSelected();
    Engine::Sounds::Get().Play(AudioIds::GetSelectSoundGivenIndex(static_cast<int>(tile - tiles.begin()) + 1));
  }
  _tiles = std::move(tiles);
  OnSelectionChanged.Raise();
}

}  // namespace Zelkin
