/*
 * Turns window events and scripted steps into the input state of a frame. Feed and PlayDue report
 * messages, and Run, once a frame, clears what lasted one frame and takes the waiting reports in
 * order. Take returns false for a report that would hide an earlier change of the same frame. That
 * report and all behind it wait for the next frame, so a quick press and release are both seen.
 */
#include "engine/input/input.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/frame/loop.h"
#include "engine/input/screen.h"
#include "engine/object/text.h"

namespace Engine {

Input::Input() {
  Loop::Current().During(Phase::Input) += Method<&Input::Run>(this);
  Loop::Current().Focused += Tied(this, [this](bool isFocused) {
    if (isFocused || !_touches.empty()) return;  // a finger counts as the mouse, and its end is reported
    // A minimised window is not told of a button's release, and would come back with the button held.
    std::erase_if(_reports, [](const Message& message) { return message.What == Kind::MouseDown; });
    // Released stays unset, so losing the focus does not look like a release to whoever reads the
    // buttons.
    for (Button& button : _buttons) button.Held = false;
  });
}

Input& Input::Get() {
  return Loop::Current().Part<Input>();
}

bool Input::Has(const std::vector<std::string>& keys, std::string_view name) {
  return std::any_of(keys.begin(), keys.end(), [&](const std::string& key) { return EqualsIgnoringCase(key, name); });
}

float Input::Axis(std::string_view name) const {
  const bool isHorizontal = name == "Horizontal";
  if (!isHorizontal && name != "Vertical") throw std::invalid_argument(Format("There is no axis \"{0}\"", name));
  // Opposite keys cancel out: right alone gives 1 - 0 = 1, both together give 0.
  return static_cast<float>(KeyHeld(isHorizontal ? "Right" : "Up")) -
         static_cast<float>(KeyHeld(isHorizontal ? "Left" : "Down"));
}

bool Input::ActionPressed(std::string_view name) const {
  if (name == "Submit") return KeyPressed("Return") || KeyPressed("Keypad Enter");
  if (name == "Cancel") return KeyPressed("Escape");
  throw std::invalid_argument(Format("There is no action \"{0}\"", name));
}

// ---------------------------------------------------------------- a frame

void Input::Run() {
  // Includes the last frame's length when reports were held back in it: with frames of 0.016 it is
  // 0.032. TakeFinger uses it as the shortest time for a movement.
  _span = Time::UnscaledDelta() + _waited;
  // An ended touch stays in the list for one whole frame so that it can be read, and goes at the
  // start of the next.
  std::erase_if(_touches, [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; });
  for (Touch& touch : _touches) {
    touch.Phase = TouchPhase::Stationary;
    touch.Delta = {};
    touch.DeltaTime = 0;
  }
  _moves.clear();
  // Held is kept, as only the changes last a single frame.
  for (Button& button : _buttons) button.Pressed = button.Released = false;
  _wheel = {};
  _pressed.clear();
  _typed.clear();

  // Before the reports are taken, so that a scripted step can count in the frame that it names.
  PlayDue();
  // The first refusal ends the loop for all devices, which keeps the order of the reports.
  std::size_t taken = 0;
  while (taken < _reports.size() && Take(_reports[taken])) ++taken;
  _reports.erase(_reports.begin(), _reports.begin() + static_cast<std::ptrdiff_t>(taken));
  _waited = _reports.empty() ? 0 : Time::UnscaledDelta();
  // A mouse that merely moves does not count as use. A key press does, through _typed.
  if (!_touches.empty() || MouseHeld() || MouseReleased() || !_typed.empty()) _lastUsed = Time::UnscaledNow();
}

bool Input::Take(const Message& message) {
  switch (message.What) {
    case Kind::FingerDown:
    case Kind::FingerMove:
    case Kind::FingerUp:
      return TakeFinger(message);
    // Feed reports a move ahead of each button event. One that changes nothing passes, so two
    // buttons pressed at one spot can count in the same frame.
    case Kind::MouseMove:
      // A click counts where it happened: a move after it waits for the next frame.
      if (message.Position != _mousePosition &&
          std::ranges::any_of(_buttons, [](const Button& button) { return button.Pressed || button.Released; })) {
        return false;
      }
      _hasMouse = true;
      _mousePosition = message.Position;
      // The mouse is entered as -1, fingers with their own number.
      _moves.push_back({-1, message.Position});
      return true;
    case Kind::MouseDown:
    case Kind::MouseUp:
      return TakeButton(_buttons.at(static_cast<std::size_t>(message.Id)), message.What == Kind::MouseDown);
    case Kind::Wheel:
      _wheel += message.Position;
      return true;
    case Kind::KeyDown:
    case Kind::KeyUp:
      return TakeKey(message);
    case Kind::Text:
      // The flag comes from the last key message, so text has to follow the press that produced
      // it.
      _typed.push_back({message.Name, {}, _isKeyRepeated});
      return true;
  }
  return true;
}

bool Input::TakeButton(Button& button, bool isDown) {
  // A report that changes nothing is used up without effect, such as a second press of a held
  // button.
  if (button.Held == isDown) return true;
  // One change per button and frame: of a press and a release that arrive together, the press
  // counts now and the release in the next frame.
  if (button.Pressed || button.Released) return false;
  button.Held = isDown;
  (isDown ? button.Pressed : button.Released) = true;
  return true;
}

bool Input::TakeFinger(const Message& message) {
  const auto found =
      std::find_if(_touches.begin(), _touches.end(), [&](const Touch& touch) { return touch.Finger == message.Id; });
  const bool isNew = found == _touches.end();
  // When the first finger is gone, the next in the list moves the mouse position. The button stays
  // up, as only a FingerDown presses it.
  const bool leads = isNew ? _touches.empty() : found == _touches.begin();  // it also counts as the mouse
  if (message.What == Kind::FingerDown) {
    if (!isNew) return found->Phase != TouchPhase::Ended;  // the number is free again in the next frame
    // The extra finger is dropped for good: its moves and its end find no touch below and are used
    // up as well.
    if (!IsMultiTouch && !_touches.empty()) return true;
    _touches.push_back({.Finger = message.Id, .Position = message.Position, .Time = Time::UnscaledNow()});
  } else {
    if (isNew || found->Phase == TouchPhase::Ended) return true;
    // A touch shows Began for a whole frame. A move or an end that arrives in the same frame waits
    // for the next.
    if (found->Phase == TouchPhase::Began) return false;
    const auto passed = static_cast<float>(Time::UnscaledNow() - std::exchange(found->Time, Time::UnscaledNow()));
    // Several moves in one frame add up, like Delta. A finger that rested for 0.5 seconds before
    // it moved gets at least 0.5, so its speed is not overstated.
    found->DeltaTime = std::max(found->DeltaTime + passed, _span);
    found->Delta += message.Position - found->Position;
    found->Position = message.Position;
    _moves.push_back({message.Id, message.Position});
    found->Phase = message.What == Kind::FingerUp ? TouchPhase::Ended : TouchPhase::Moved;
  }
  if (!leads) return true;
  _mousePosition = message.Position;
  if (message.What != Kind::FingerMove) TakeButton(_buttons[0], message.What == Kind::FingerDown);
  return true;
}

bool Input::TakeKey(const Message& message) {
  const bool isDown = message.What == Kind::KeyDown;
  const bool isHeld = KeyHeld(message.Name);
  _isKeyRepeated = isDown && isHeld;
  // Only a release can be refused below, so a press is not entered twice by being taken again.
  if (isDown) _typed.push_back({{}, message.Name, isHeld});  // key repeat applies only to text editing
  if (isDown == isHeld) return true;
  // A key pressed and released within one frame stays held until the next, where the release is
  // taken.
  if (!isDown && KeyPressed(message.Name)) return false;
  if (isDown) {
    _held.push_back(message.Name);
    _pressed.push_back(message.Name);
  } else {
    std::erase_if(_held, [&](const std::string& key) { return EqualsIgnoringCase(key, message.Name); });
  }
  return true;
}

// ---------------------------------------------------------------- window events

int Input::FingerOf(std::int64_t systemId, bool isNew) {
  // The place in _systemFingers is the finger's number, and -1 marks a free place. Ids 70 and 90
  // become 0 and 1; once 70 is lifted, the next new finger gets 0. An unknown finger that is not
  // new gives -1.
  auto found = std::find(_systemFingers.begin(), _systemFingers.end(), systemId);
  if (found == _systemFingers.end() && isNew) {
    found = std::find(_systemFingers.begin(), _systemFingers.end(), -1);
    if (found == _systemFingers.end()) found = _systemFingers.insert(found, -1);
    *found = systemId;
  }
  return found == _systemFingers.end() ? -1 : static_cast<int>(found - _systemFingers.begin());
}

void Input::Feed(const SDL_Event& event) {
  const Vec2 size = Screen::Get().Size();
  // Window coordinates have their own scale, and y downwards.
  const auto inWindow = [&](Uint32 windowId, int x, int y) {
    // Both stay 0 for an unknown window, and the scale is then 1.
    int width = 0, height = 0;
    if (SDL_Window* window = SDL_GetWindowFromID(windowId)) SDL_GetWindowSize(window, &width, &height);
    const Vec2 scale =
        width > 0 && height > 0 ? size / Vec2{static_cast<float>(width), static_cast<float>(height)} : Vec2{1, 1};
    // With a screen of 1600 by 1200 and a window of 800 by 600, the point (100, 50) becomes (200,
    // 1100).
    return Vec2{static_cast<float>(x) * scale.X, size.Y - static_cast<float>(y) * scale.Y};
  };
  const auto button = [&] {
    return event.button.button == SDL_BUTTON_LEFT ? 0 : event.button.button == SDL_BUTTON_RIGHT ? 1 : 2;
  };
  switch (event.type) {
    case SDL_MOUSEMOTION:
      // SDL can also send touches as mouse events. They are skipped because the finger events
      // already move the mouse.
      if (event.motion.which != SDL_TOUCH_MOUSEID)
        MouseMove(inWindow(event.motion.windowID, event.motion.x, event.motion.y));
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button > SDL_BUTTON_RIGHT) break;
      // The move goes first, so that the click counts at its own position and not at the last
      // known one.
      MouseMove(inWindow(event.button.windowID, event.button.x, event.button.y));
      event.type == SDL_MOUSEBUTTONDOWN ? MouseDown(button()) : MouseUp(button());
      break;
    case SDL_MOUSEWHEEL:
      MouseWheel({event.wheel.preciseX, event.wheel.preciseY});
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
      // SDL gives fingers as fractions of the window: on 800 by 600, (0.25, 0.25) becomes (200,
      // 450).
      const Vec2 position{event.tfinger.x * size.X, (1 - event.tfinger.y) * size.Y};
      const int finger = FingerOf(event.tfinger.fingerId, event.type == SDL_FINGERDOWN);
      if (finger < 0) break;
      if (event.type == SDL_FINGERDOWN) FingerDown(finger, position);
      if (event.type == SDL_FINGERMOTION) FingerMove(finger, position);
      if (event.type != SDL_FINGERUP) break;
      FingerUp(finger, position);
      // The number may be given out again at once. TakeFinger holds the new touch back until the
      // ended one has left the list.
      _systemFingers[static_cast<std::size_t>(finger)] = -1;
      break;
    }
    case SDL_KEYDOWN:
      KeyDown(SDL_GetKeyName(event.key.keysym.sym));
      break;
    case SDL_KEYUP:
      KeyUp(SDL_GetKeyName(event.key.keysym.sym));
      break;
    case SDL_TEXTINPUT:
      Type(event.text.text);
      break;
    default:
      break;
  }
}

// ---------------------------------------------------------------- scripts

void Input::Play(std::string_view script) {
  // Steps are gathered here first, so a faulty line throws before _script has changed.
  std::vector<Scripted> steps;
  int lineNumber = 0;
  for (std::string_view line : Split(script, '\n')) {
    ++lineNumber;
    const auto fail = [&] {
      throw std::invalid_argument(
          Format("line {0}: \"{1}\" is neither \"frame down|move|up x y [finger]\" nor \"frame key name\"", lineNumber,
                 Trim(line)));
    };
    // Text after # is dropped and commas count as blanks: "12, down, 40, 60" has four parts.
    std::string words(line.substr(0, line.find('#')));
    std::replace_if(
        words.begin(), words.end(), [](char c) { return c == ',' || c == '\t' || c == '\r'; }, ' ');
    std::vector<std::string_view> parts = Split(words, ' ');
    std::erase(parts, "");
    if (parts.empty()) continue;
    const auto number = [&](std::size_t place) {
      const auto value = place < parts.size() ? ParseNumber<float>(parts[place]) : std::nullopt;
      if (!value) fail();
      return *value;
    };
    const int frame = static_cast<int>(number(0));
    const std::string_view what = parts.size() > 1 ? parts[1] : "";
    if (what == "key" && parts.size() > 2) {
      // The parts are views into words, so the name can run from the third part to the end of the
      // last with its blanks.
      const std::string name(parts[2].data(), parts.back().data() + parts.back().size());  // "Left Shift" has a blank
      steps.push_back({frame, {Kind::KeyDown, 0, {}, name}});
      if (name.size() == 1) steps.push_back({frame, {Kind::Text, 0, {}, name}});
      if (name == "Space") steps.push_back({frame, {Kind::Text, 0, {}, " "}});
      // In the same frame as the press. TakeKey moves it to the next one.
      steps.push_back({frame, {Kind::KeyUp, 0, {}, name}});
    } else if (what == "down" || what == "move" || what == "up") {
      const Kind kind = what == "down" ? Kind::FingerDown : what == "move" ? Kind::FingerMove : Kind::FingerUp;
      // Without a fifth part it is finger 0. The y is kept as written, counted from the top, until
      // PlayDue turns it over.
      steps.push_back({frame, {kind, parts.size() > 4 ? static_cast<int>(number(4)) : 0, {number(2), number(3)}, {}}});
    } else {
      fail();
    }
  }
  _script.insert(_script.end(), steps.begin(), steps.end());
  // Stable, so that steps of one frame keep their written order and a down stays ahead of its up.
  std::stable_sort(_script.begin(), _script.end(),
                   [](const Scripted& left, const Scripted& right) { return left.Frame < right.Frame; });
}

void Input::PlayDue() {
  std::size_t due = 0;
  // Steps for a frame that has already passed are played now, not lost.
  for (; due < _script.size() && _script[due].Frame <= Time::FrameCount(); ++due) {
    Message& message = _script[due].What;
    // Turned only when played, so the screen height of that moment counts: at 600, a y of 100
    // becomes 500.
    message.Position.Y = Screen::Get().Size().Y - message.Position.Y;
    Report(std::move(message));
  }
  _script.erase(_script.begin(), _script.begin() + static_cast<std::ptrdiff_t>(due));
}

}  // namespace Engine
