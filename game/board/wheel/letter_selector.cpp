/*
 * Lets the player trace words across the letter wheel and manages the letters on it. A press
 * claims one finger, OnUpdate follows its moves and SelectAt adds or takes back letters, keeping
 * boxes, line and preview in step. Lifting the finger submits the word, whereas lost focus or
 * blocked input cancels it. _letterBoxes holds the wheel's order and _selectedLetters points into
 * it, so code that replaces, shuffles or removes boxes calls CancelInput first. _lettersInMotion
 * holds back a shuffle until earlier movements have ended.
 */
#include "game/board/wheel/letter_selector.h"

#include <algorithm>
#include <cmath>

#include "engine/input/input.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/graphics/image.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/data/base/list_extensions.h"
#include "game/board/animation/base_board_animation_manager.h"
#include "game/board/context/board_context.h"
#include "game/board/tiles/vanity_item.h"
#include "game/board/wheel/letter_creator.h"
#include "game/board/wheel/line_drawer.h"
#include "game/model/config/game_config.h"
#include "game/model/tables/color_parser.h"
#include "game/model/validation/inoffensive_letters.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/tracing/tracing_finger.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"

namespace Zelkin {

using Engine::Method;
using Engine::Vec2;
using Engine::Vec3;

namespace {

/// What can be read on a circle of these letters: a word may begin at any of them.
std::string AroundTheWheel(const std::string& letters) {
  // "CAT" becomes "CATCAT", which also contains "ATC" and "TCA".
  return letters + letters;
}

}  // namespace

void LetterSelector::Describe(Engine::TypeBuilder<LetterSelector>& type) {
  type.Base<LetterSelectorBase>()
      .Field("letterCreator", &LetterSelector::_letterCreator)
      .Field("lineDrawer", &LetterSelector::_lineDrawer)
      .Field("wheelBackground", &LetterSelector::_wheelBackground)
      .Field("tutorialHandGo", &LetterSelector::_tutorialHandGo)
      .Field("selectDistance", &LetterSelector::_selectDistance);
}

void LetterSelector::Init(const LevelModel& level, BoardContext& board) {
  LetterSelectorBase::Init(level, board);
  auto& victory = board.BaseBoardAnimationManager->OnVictorySequenceStart;
  // Unsubscribing first keeps a repeated Init from playing the victory animation twice.
  victory -= Method<&LetterSelector::OnBoardVictory>(this);
  victory += Method<&LetterSelector::OnBoardVictory>(this);
  // Must precede the creation of the letters, which receive _letterColors as they are made.
  ApplyColors();
  HideTutorialHand();
  CorrectWordTutorial = level.Words.empty() ? "" : level.Words.begin()->first;
  // The level number is the seed, so the same level goes through the same sequence of random
  // orders.
  level.KeepLettersOrder() ? InstantiateLetters(level.Letters) : InstantiateRandomLetters(level.Level, level.Letters);
}

void LetterSelector::ApplyColors() {
  const auto colorOf = [](const Veltrane::Attr& text, const char* otherwise) {
    // The fallback is evaluated and dereferenced even when the text is a valid colour, so its name
    // has to be one that ColorHelper knows.
    return ColorHelper::GetColor(text.ToString()).value_or(*ColorHelper::GetColor(otherwise));
  };
  const GameConfig& config = _board->GameConfig();
  const auto themeMark = ColorHelper::GetColor(config.GetThemeModification("selected_character_color").ToString());
  _letterColors = {colorOf(config.GetGlobal("wheel_letter_color"), "ink"),
                   colorOf(config.GetGlobal("board_text_color"), "white"),
                   themeMark ? *themeMark : colorOf(config.GetGlobal("board_base_color"), "indigo")};
  _lineDrawer->Color = colorOf(config.GetThemeModification("connecting_line_color"), "indigoLight");
  Engine::Color previewColor = colorOf(config.GetThemeModification("connecting_word_color"), "indigo");

  const CustomWheel* skin = _board->Config.CustomWheel.get();
  // All three or none: a partial skin would mix its colours with the theme's, and letters might
  // not stand out from their mark.
  if (skin && skin->PreviewColor && skin->LetterColor && skin->PreviewLetterColor) {
    _letterColors = {*skin->LetterColor, *skin->PreviewLetterColor, *skin->PreviewColor};
    _lineDrawer->Color = previewColor = *skin->PreviewColor;
  }
  if (_wheelBackground) ShowPlate(skin ? skin->Image : "");
  if (_preview) _preview->SetColors(previewColor, _letterColors.SelectedText);
}

void LetterSelector::ShowPlate(const std::string& image) {
  using Veltrane::TextureLoadManager;
  // Saved once, before a skin first replaces the plate; a later save would take the skin's image
  // for the original.
  if (!_ownPlate) _ownPlate = {_wheelBackground->Sprite, _wheelBackground->Color};
  if (image.empty()) {
    // A load still under way could otherwise put its texture over the restored plate.
    TextureLoadManager::Cancel(*_wheelBackground);
    std::tie(_wheelBackground->Sprite, _wheelBackground->Color) = *_ownPlate;
  } else {
    _wheelBackground->Color = {};
    TextureLoadManager::LoadTexture(image, *_wheelBackground);
  }
}

void LetterSelector::InstantiateRandomLetters(int seed, std::u16string_view letters) {
  Engine::Random random(static_cast<std::uint32_t>(seed));
  std::u16string order(letters);
  const int count = static_cast<int>(order.size());
  LayInoffensively({}, [&] {
    // Swaps each position with itself or a later one, so Range must exclude count. order and
    // random are captured by reference: a further call goes on from the last arrangement, and the
    // letters are made from the final one.
    for (int index = 0; index < count; ++index) std::swap(order[index], order[random.Range(index, count)]);
    return AroundTheWheel(Engine::ToUtf8(order));
  });
  InstantiateLetters(order);
}

void LetterSelector::InstantiateLetters(std::u16string_view letters) {
  // Comes before the boxes are replaced, while the selected ones can still be deselected.
  CancelInput();
  _lettersInMotion = 0;  // the former ones never arrive
  _letterBoxes = _letterCreator->InstantiateLetters(letters);
  for (const auto& box : _letterBoxes) box->SetColors(_letterColors);
  OnLetterBoxSet.Raise();
}

std::vector<LetterBox*> LetterSelector::BoxesFor(std::string_view word) const {
  std::vector<LetterBox*> boxes;
  for (const char16_t letter : Engine::ToUtf16(word)) {
    const auto found = std::ranges::find_if(_letterBoxes, [&](const auto& box) {
      // A box serves once, so a word with two equal letters needs two such boxes. A letter without
      // a free box is skipped, which can make the result shorter than the word.
      return box->Text() == Engine::ToUtf8(letter) && !std::ranges::count(boxes, box.Get());
    });
    if (found != _letterBoxes.end()) boxes.push_back(found->Get());
  }
  return boxes;
}

std::string LetterSelector::LetterOrder() const {
  std::string order;
  for (const auto& box : _letterBoxes) order += box->Text();
  return order;
}

void LetterSelector::Shuffle() {
  const auto differs = [](const auto& one, const auto& next) { return one->Text() != next->Text(); };
  // Equal neighbours throughout, as in "AAA", mean that there is no other order, and the loop
  // below would not end.
  const bool hasOtherOrder = std::ranges::adjacent_find(_letterBoxes, differs) != _letterBoxes.end();
  if (_shuffleLocks > 0 || _lettersInMotion > 0 || !hasOtherOrder) return;
  CancelInput();
  // before is taken when the lambda is made, ahead of any shuffling. Comparing texts rather than
  // boxes means that swapping two equal letters does not count as a new order.
  LayInoffensively({}, [this, before = LetterOrder()] {
    do Veltrane::ListExtensions::Shuffle(_letterBoxes);
    while (LetterOrder() == before);
    return AroundTheWheel(LetterOrder());
  });
  MoveLettersIntoPlace();
  if (_tutorialHandController) ShowTutorialHand();
  Engine::Sounds::Get().Play(AudioIds::kBtnShuffle);
}

void LetterSelector::MoveLettersIntoPlace() {
  const int count = static_cast<int>(_letterBoxes.size());
  for (int index = 0; index < count; ++index) {
    ++_lettersInMotion;
    // The size is computed anew because fewer letters, as after RemoveLetters, may be larger.
    _letterBoxes[index]->ScaleToSize(_letterCreator->ComputeLetterSize(count));
    _letterBoxes[index]->MoveTo(_letterCreator->ComputeLetterPosition(index, count),
                                Method<&LetterSelector::OnLetterArrived>(this));
  }
}

void LetterSelector::RemoveLetters(const std::vector<std::string>& lettersToRemove) {
  CancelInput();
  bool isFirst = true;
  for (const std::string& letter : lettersToRemove) {
    const auto found = std::ranges::find_if(_letterBoxes, [&](const auto& box) { return box->Text() == letter; });
    if (found == _letterBoxes.end()) continue;
    LetterBox* box = found->Get();
    // Erased at once, so a second request for the same letter finds another box, and the wheel's
    // logic ignores this one while it shrinks.
    _letterBoxes.erase(found);
    // One count covers the whole removal and blocks shuffling meanwhile. When two of six letters
    // go, the first to be removed gives the count back at its end and then moves the other four
    // into place.
    if (isFirst) ++_lettersInMotion;
    box->Remove(Engine::Tied(box, [this, box, closesGap = std::exchange(isFirst, false)] {
      box->Host().SetActive(false);
      if (!closesGap) return;
      OnLetterArrived();
      MoveLettersIntoPlace();
    }));
  }
}

std::string LetterSelector::GetCurrentSelectedWord() const {
  std::string word;
  for (const auto& box : _selectedLetters) word += box->Text();
  return word;
}

void LetterSelector::StartAtSpecificTile(int) {
  if (!_preview) return;
  _preview->Clear();
  for (const auto& box : _selectedLetters)
    _preview->AddLetter(box->Text());  // a drag under way goes on in the new word
}

Vec3 LetterSelector::PointOf(Vec2 position) const {
  return Transform().ToWorld(Engine::ScreenToLocal(RectTransform(), position).value_or(Vec2()));
}

void LetterSelector::OnPointerDown(Engine::PointerData& event) {
  if (!TakesInput() || _finger || event.Button != Engine::PointerButton::Left) return;
  _finger = event.Id;
  _fingerPoint = PointOf(event.Position);
  // Marks where the words found during this drag will begin, for SubmitWord.
  _foundBefore = _board->WordsFound.size();
  OnInputStart.Raise();
  SelectAt(_fingerPoint);
}

void LetterSelector::OnUpdate() {
  if (!_finger) return;
  // Input that gets blocked during a drag drops the word instead of submitting it.
  if (!TakesInput()) return CancelInput();
  // A press that the system takes away is no answer of the player's: no finger is found then
  const Engine::EventSystem* events = Engine::EventSystem::Current();
  std::vector<TracingFinger> fingers;
  // Without focus the list stays empty, which leads to the cancellation below.
  if (events && events->HasFocus()) fingers = TracingFinger::All(RectTransform());
  const auto finger = std::ranges::find(fingers, _finger, &TracingFinger::Id);
  if (finger == fingers.end()) return CancelInput();
  if (finger->IsPressed) return;  // this frame's moves led the mouse here
  // Runs before the check for lifting, so letters reached in the finger's last stretch still
  // belong to the word.
  for (const Engine::Input::Move& move : Engine::Input::Get().Moves()) {
    if (move.Finger == _finger) Follow(move.Position);
  }
  if (finger->IsLifted) InputEnd();
}

void LetterSelector::InputEnd() {
  if (_finger && TakesInput() && !_selectedLetters.empty()) {
    // Must also precede SubmitWord because OnWordValidated returns early while a finger is set.
    _finger.reset();  // the overlay stays hidden while the letters fly
    SubmitWord();
  }
  // Comes last, as SubmitWord reads the selection that this clears.
  CancelInput();
}

void LetterSelector::Follow(Vec2 position) {
  // In steps, since a quick finger may cross a whole letter between two reports
  const Vec3 from = std::exchange(_fingerPoint, PointOf(position));
  // Keeps a step within half the select distance until the cap of 32: a move of 120 at a distance
  // of 50 gives 4.8, cut to 4, plus 1, so five steps of 24. A finger at rest still gets one.
  const int steps = std::clamp(static_cast<int>(2 * Distance(from, _fingerPoint) / _selectDistance) + 1, 1, 32);
  for (int step = 1; step <= steps; ++step)
    SelectAt(Lerp(from, _fingerPoint, static_cast<float>(step) / static_cast<float>(steps)));
}

void LetterSelector::SubmitWord() {
  const std::string word = GetCurrentSelectedWord();
  // Letters that came from elsewhere may have completed it while the finger was on its way
  const auto foundSince = std::span(_board->WordsFound).subspan(_foundBefore);
  // Such a word is completed directly, since ValidateWord would meet it as one already found.
  const bool wasFoundMeanwhile = std::ranges::count(foundSince, word) > 0;
  if (!wasFoundMeanwhile) return ValidateWord(word);
  ++SelectedLetterCount;
  _board->CompleteWord(word);
}

void LetterSelector::SelectAt(Vec3 point) {
  // Taking the minimum of an empty range is undefined.
  if (_letterBoxes.empty()) return;
  const auto distanceTo = [&](const auto& box) { return Distance(box->Transform().Position().Flat(), point.Flat()); };
  const Engine::Ref<LetterBox> nearest = std::ranges::min(_letterBoxes, {}, distanceTo);
  if (distanceTo(nearest) < _selectDistance && IsIntendedSelection(*nearest, point)) {
    // Going back to the last letter but one undoes the last: after A, B, C, a return to B drops C.
    // Other selected letters are left alone.
    if (_selectedLetters.size() >= 2 && nearest == _selectedLetters.end()[-2]) {
      DeselectLast();
    } else if (!nearest->IsSelected()) {
      Select(*nearest);
    }
  }
  _lineDrawer->UpdateInput(point);
}

bool LetterSelector::IsIntendedSelection(const LetterBox& letter, Vec3 point) const {
  if (_selectedLetters.empty()) return true;
  // Seen from the last letter, the finger points at no other letter more closely
  const Vec2 from = _selectedLetters.back()->Transform().Position().Flat();
  const auto alignment = [&](const LetterBox& box) {
    const Vec2 way = box.Transform().Position().Flat() - from;
    // Measures how far the finger has gone towards a letter. With the finger 10 to the right, a
    // letter straight to the right scores 10 and one 60 degrees off scores 5, so the latter is
    // refused even when nearest. The last letter has no direction from itself and gets the lowest
    // score.
    return way.Length() > 0 ? Dot(way, point.Flat() - from) / way.Length() : -INFINITY;
  };
  return std::ranges::none_of(_letterBoxes, [&](const auto& other) { return alignment(*other) > alignment(letter); });
}

void LetterSelector::Select(LetterBox& letter) {
  _selectedLetters.emplace_back(&letter);
  letter.Select();
  _lineDrawer->AddPoint(letter.Transform().Position());
  if (_preview) _preview->AddLetter(letter.Text());
  // The letter is already in the list, so the first one gets index 1.
  Engine::Sounds::Get().Play(AudioIds::GetSelectSoundGivenIndex(static_cast<int>(_selectedLetters.size())));
}

void LetterSelector::DeselectLast() {
  _selectedLetters.back()->Deselect();
  _selectedLetters.pop_back();
  _lineDrawer->RemoveLastPoint();
  if (_preview) _preview->RemoveLastLetter();
}

void LetterSelector::CancelInput() {
  // Stands before the check for an empty selection, as a press that met no letter has hidden the
  // overlay too.
  if (std::exchange(_finger, std::nullopt) && _board) _board->WordTutorial.EnableTutUI();  // hidden since the press
  if (_selectedLetters.empty()) return;
  // The selection is emptied before the boxes are touched; a box may have been destroyed by now,
  // hence the check.
  for (const auto& box : std::exchange(_selectedLetters, {})) {
    if (box) box->Deselect();
  }
  if (_lineDrawer) _lineDrawer->Clear();
  if (_preview) _preview->Clear();
}

void LetterSelector::OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word) {
  using enum ZKUtils::WordValidationResult;
  const bool wasTaken = result == InBoard && _board->IsWordAlreadyFound(word);  // the board has its own sound
  // Done before the early return, so the hand also disappears when the word was completed from
  // elsewhere during a drag.
  if (wasTaken) HideTutorialHand();
  if (_finger) return;  // a letter that came from elsewhere completed it, while the player traces another
  LetterSelectorBase::OnWordValidated(result, userWritten, word);
  for (const auto& box : _selectedLetters) {
    if (result == Invalid) box->PlayInvalidWordAnimation();
    if (result == InBoard || result == InBonus || result == BlockedWord) box->PlayValidWordAnimation();
  }
  // The comparison relies on the order of the enum's values, so a value added or moved there can
  // change which results sound negative.
  if (userWritten && !wasTaken && result <= BlockedWord) Engine::Sounds::Get().Play(AudioIds::kSfxNegative);
}

void LetterSelector::OnBoardVictory(float animDuration) {
  for (const auto& box : _letterBoxes) box->PlayVictoryAnimation(animDuration);
}

}  // namespace Zelkin
