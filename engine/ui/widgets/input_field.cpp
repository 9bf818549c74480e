/*
 * Edits a single line of text while its object is selected. OnSelect starts the editing,
 * OnUpdateSelected passes each stroke to Insert or Edit, and both hand the result to SetText,
 * which limits it, refreshes the display and reports a change. Losing the selection or being
 * disabled leads to End. The text is stored as UTF-8 but edited as UTF-16; the caret and the
 * character limit count UTF-16 units.
 */
#include "engine/ui/widgets/input_field.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/object/text.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"

namespace Engine {

void InputField::Describe(TypeBuilder<InputField>& type) {
  type.Base<Selectable>()
      .Field("text", &InputField::_text)
      .Field("characterLimit", &InputField::_characterLimit)
      .Field("label", &InputField::_label)
      .Field("placeholder", &InputField::_placeholder)
      .Field("caret", &InputField::_caret)
      .Field("valueChanged", &InputField::ValueChanged)
      .Field("endEdit", &InputField::EndEdit)
      .Operation("Focus", &InputField::Focus);
}

namespace {
bool IsSecondHalf(char16_t unit) {
  return unit >= 0xDC00 && unit < 0xE000;
}

/// The next character boundary in a direction, skipping over surrogate pairs.
std::size_t Step(const std::u16string& text, std::size_t from, int direction) {
  // Moves at least one unit unless already at the end, and goes on while it would stop inside a
  // pair: in "a", a pair, "b", a step right from 1 lands on 3.
  const std::size_t end = direction < 0 ? 0 : text.size();
  while (from != end) {
    from += static_cast<std::size_t>(direction);
    if (from == text.size() || !IsSecondHalf(text[from])) break;
  }
  return from;
}
}  // namespace

std::u16string InputField::Limited(std::u16string text) const {
  // Drops control characters, line breaks and tabs among them.
  std::erase_if(text, [](char16_t unit) { return unit < 0x20 || unit == 0x7F; });
  const auto limit = static_cast<std::size_t>(_characterLimit);
  // If the cut would split a pair, its first half goes too: two letters and a pair with a limit of
  // 3 are cut to 2. A limit of 0 or less means none.
  if (_characterLimit > 0 && text.size() > limit) text.resize(IsSecondHalf(text[limit]) ? limit - 1 : limit);
  return text;
}

void InputField::SetText(const std::string& text) {
  std::string limited = ToUtf8(Limited(ToUtf16(text)));
  const bool isChange = limited != _text;
  _text = std::move(limited);
  // The new text may be shorter than the caret's position.
  _caretAt = std::min(_caretAt, Length16(_text));
  Refresh();
  // Raised last, when text and display agree. A listener that sets the same text again does not
  // cause another event.
  if (isChange) ValueChanged.Raise(_text);
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  if (_label) {  // typed text is not markup
    TextStyle style = _label->Style();
    style.IsRich = style.Wraps = false;
    _label->SetStyle(style);
  }
  Refresh();
}

void InputField::OnDisable() {
  // Runs before the deselection below, so that an OnDeselect that follows finds the editing
  // already ended.
  End();
  // Deselect, or a tap after it is enabled again would find it already selected and not focus it
  if (EventSystem* events = EventSystem::Current(); events && events->Selected() == &Host())
    events->SetSelected(nullptr);
  Selectable::OnDisable();
}

// ---------------------------------------------------------------- focus

void InputField::Focus() {
  // Only selects the object; the editing itself begins in OnSelect.
  if (EventSystem* events = EventSystem::Current(); events && IsInteractable()) events->SetSelected(&Host());
}

void InputField::OnSelect(EventData&) {
  _isFocused = true;
  // Kept for Escape, which restores it.
  _textBefore = _text;
  _caretAt = Length16(_text);
  _blinkFrom = Time::UnscaledNow();
  Refresh();
}

void InputField::OnDeselect(EventData&) {
  End();
}

void InputField::End() {
  // Deselecting and disabling both come here, but EndEdit is raised once per focus.
  if (!std::exchange(_isFocused, false)) return;
  Refresh();
  EndEdit.Raise(_text);
}

void InputField::OnPointerClick(PointerData& event) {
  if (!_isFocused || !_label) return;
  const auto point = ScreenToLocal(_label->RectTransform(), event.Position);
  if (!point) return;
  // Letter cells are measured from the label's left edge, the point from its pivot.
  const float x = point->X - _label->RectTransform().Rect().X;
  _caretAt = Length16(_text);
  for (const TextLayout::Letter& letter : _label->Layout().Letters()) {
    // The caret goes before the first letter whose middle lies right of the tap; beyond the last
    // one it stays at the end.
    if (x >= letter.Cell.Center().X) continue;
    _caretAt = letter.Index;
    break;
  }
  Refresh();
}

// ---------------------------------------------------------------- editing

void InputField::OnUpdateSelected(EventData& event) {
  if (!_isFocused) return;
  event.IsUsed = true;  // arrows and Return are for the text
  for (const Input::Stroke& stroke : Input::Get().Typed()) {
    stroke.Key.empty() ? Insert(stroke.Text) : Edit(stroke.Key);
    // Return and Escape give up the focus, and strokes after them are no longer meant for this
    // field.
    if (!_isFocused) return;
  }
  // Half a second on, half a second off, counted from the last stroke, so the caret is visible
  // right after typing.
  if (_caret) _caret->SetEnabled(std::fmod(Time::UnscaledNow() - _blinkFrom, 1.0) < 0.5);
}

void InputField::Insert(std::string_view typed) {
  std::u16string text = ToUtf16(_text);
  const std::u16string added = Limited(ToUtf16(typed));
  const std::size_t room = _characterLimit > 0 ? static_cast<std::size_t>(_characterLimit) : std::u16string::npos;
  // Text that does not fit is refused as a whole: with a limit of 10 and 8 present, 3 more insert
  // nothing. Letting SetText cut it would lose the end of the existing text instead.
  if (added.empty() || text.size() + added.size() > room) return;
  text.insert(_caretAt, added);
  // Moved before SetText, whose Refresh draws the caret from it.
  _caretAt += added.size();
  _blinkFrom = Time::UnscaledNow();
  SetText(ToUtf8(text));
}

void InputField::Edit(std::string_view key) {
  std::u16string text = ToUtf16(_text);
  _blinkFrom = Time::UnscaledNow();
  if (key == "Return" || key == "Keypad Enter" || key == "Escape") {
    // Restored before deselecting, so that EndEdit reports the old text.
    if (key == "Escape") SetText(_textBefore);
    if (EventSystem* events = EventSystem::Current()) events->SetSelected(nullptr);
    return;
  }
  // The range to erase. Keys that only move the caret set both ends alike, so nothing is erased.
  std::size_t from = _caretAt, to = _caretAt;
  if (key == "Backspace") {
    from = Step(text, _caretAt, -1);
  } else if (key == "Delete") {
    to = Step(text, _caretAt, 1);
  } else if (key == "Left") {
    from = to = Step(text, _caretAt, -1);
  } else if (key == "Right") {
    from = to = Step(text, _caretAt, 1);
  } else if (key == "Home") {
    from = to = 0;
  } else if (key == "End") {
    from = to = text.size();
  } else {
    return;
  }
  text.erase(from, to - from);
  _caretAt = from;
  // After a mere move the text is the same, so this only redraws the caret and raises no event.
  SetText(ToUtf8(text));
}

void InputField::Refresh() {
  if (_label) _label->SetText(_text);
  if (_placeholder) _placeholder->SetEnabled(_text.empty());
  if (!_caret) return;
  _caret->SetEnabled(_isFocused);
  if (!_isFocused || !_label) return;
  // The caret follows the previous letter; the label is laid out from its lower left corner.
  const auto& letters = _label->Layout().Letters();
  // Where the caret stands in an empty label: in the middle if centered, otherwise at the left.
  float x = _label->Style().Alignment == TextAlignment::Center ? _label->RectTransform().Width() / 2 : 0;
  // With letters, a caret at index 0 stands at the left edge of the first one.
  if (!letters.empty()) x = letters.front().Cell.X;
  for (const TextLayout::Letter& letter : letters) {
    if (letter.Index < _caretAt) x = letter.Cell.X + letter.Cell.Width;
  }
  Engine::RectTransform& caret = _caret->RectTransform();
  const Vec3 place = caret.LocalPosition();
  // Converts from the label's left edge to its pivot-based coordinates, which fits a caret that is
  // a child of the label.
  caret.SetLocalPosition({_label->RectTransform().Rect().X + x, place.Y, place.Z});
}

}  // namespace Engine
