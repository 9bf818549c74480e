#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math/vector.h"
#include "engine/object/object.h"

union SDL_Event;

namespace Engine {

enum class TouchPhase { Began, Moved, Stationary, Ended };

/// A finger on the screen, as of this frame.
struct Touch {
  int Finger = 0;  // the lowest number that was free when it came down
  Vec2 Position;
  Vec2 Delta;           // since its last report
  float DeltaTime = 0;  // seconds since its last report
  TouchPhase Phase = TouchPhase::Began;
  double Time = 0;  // of its last report, unscaled
};

/// Per-frame state of touches, mouse and keyboard.
///
///   if (Input::Get().KeyPressed("Escape")) GoBack();
///   for (const Touch& touch : Input::Get().Touches()) ...
///
/// Positions are screen pixels from the lower left corner. Events between two frames apply to the next one; a tap that
/// begins and ends in between is spread over two frames so that it is not missed. The first finger also acts as the
/// mouse and its left button.
class Input : public Object {
 public:
  Input();
  static Input& Get();

  // Fingers
  const std::vector<Touch>& Touches() const { return _touches; }
  /// If false, only the first finger is reported.
  bool IsMultiTouch = true;

  /// Where the fingers and the mouse were reported since the last frame, in order. In a slow frame a swipe turns corners
  /// that its last position does not show.
  struct Move {
    int Finger = 0;  // -1 is the mouse
    Vec2 Position;
  };
  const std::vector<Move>& Moves() const { return _moves; }
  /// The seconds in which this frame's events have happened, for the speed of a drag. They are more than the frame's own
  /// if some of the events had to wait for it.
  float Span() const { return _span; }

  // The mouse: buttons are 0 left, 1 right, 2 middle
  Vec2 MousePosition() const { return _mousePosition; }
  bool MousePressed(int button = 0) const {
    return _buttons.at(static_cast<std::size_t>(button)).Pressed;
  }  // in this frame
  bool MouseHeld(int button = 0) const { return _buttons.at(static_cast<std::size_t>(button)).Held; }
  bool MouseReleased(int button = 0) const { return _buttons.at(static_cast<std::size_t>(button)).Released; }
  Vec2 Wheel() const { return _wheel; }
  /// False until a real mouse has moved, so that a lifted finger leaves no hovering pointer behind.
  bool HasMouse() const { return _hasMouse; }

  // Keys, by the names that are printed on them: "Escape", "Left", "A"
  bool KeyPressed(std::string_view name) const { return Has(_pressed, name); }
  bool KeyHeld(std::string_view name) const { return Has(_held, name); }
  /// "Horizontal" or "Vertical": -1, 0 or 1, by the arrow keys.
  float Axis(std::string_view name) const;
  /// "Submit" or "Cancel", in this frame.
  bool ActionPressed(std::string_view name) const;

  /// This frame's typing, in order: text and editing keys ("Backspace", "Left"), again and again while a key is held.
  struct Stroke {
    std::string Text;
    std::string Key;
    bool IsRepeated = false;  // by a held key
  };
  const std::vector<Stroke>& Typed() const { return _typed; }

  /// The unscaled time of the last frame with a finger or the left button down, or with typing.
  double LastUsed() const { return _lastUsed; }

  // Event sources: the window, tests, scripts
  void Feed(const SDL_Event& event);
  void FingerDown(int finger, Vec2 position) { Report({Kind::FingerDown, finger, position, {}}); }
  void FingerMove(int finger, Vec2 position) { Report({Kind::FingerMove, finger, position, {}}); }
  void FingerUp(int finger, Vec2 position) { Report({Kind::FingerUp, finger, position, {}}); }
  void MouseMove(Vec2 position) { Report({Kind::MouseMove, 0, position, {}}); }
  void MouseDown(int button) { Report({Kind::MouseDown, button, {}, {}}); }
  void MouseUp(int button) { Report({Kind::MouseUp, button, {}, {}}); }
  void MouseWheel(Vec2 delta) { Report({Kind::Wheel, 0, delta, {}}); }
  void KeyDown(std::string name) { Report({Kind::KeyDown, 0, {}, std::move(name)}); }
  void KeyUp(std::string name) { Report({Kind::KeyUp, 0, {}, std::move(name)}); }
  void Type(std::string text) { Report({Kind::Text, 0, {}, std::move(text)}); }

  /// Replays a script frame by frame. One event per line, fields separated by spaces or commas; # starts a comment:
  ///
  ///   10 down 540 960        # frame, what, x and y in pixels as seen in a picture: from its upper left corner
  ///   14 move 540 700 1      # and the finger, where it is not the first one
  ///   20 up 540 700
  ///   30 key Escape          # pressed and released; single letters and Space are typed too
  ///
  /// Throws std::invalid_argument for a malformed line.
  void Play(std::string_view script);

 private:
  enum class Kind { FingerDown, FingerMove, FingerUp, MouseMove, MouseDown, MouseUp, Wheel, KeyDown, KeyUp, Text };
  struct Message {
    Kind What;
    int Id;  // the finger or the button
    Vec2 Position;
    std::string Name;
  };
  struct Scripted {
    int Frame;
    Message What;
  };
  struct Button {
    bool Pressed = false, Held = false, Released = false;
  };

  static bool Has(const std::vector<std::string>& keys, std::string_view name);
  void Report(Message message) { _reports.push_back(std::move(message)); }
  void Run();
  void PlayDue();
  /// False if the message must wait for the next frame, because it would hide an earlier one of this frame.
  bool Take(const Message& message);
  bool TakeFinger(const Message& message);
  bool TakeButton(Button& button, bool isDown);
  bool TakeKey(const Message& message);
  int FingerOf(std::int64_t systemId, bool isNew);

  std::vector<Message> _reports;
  float _span = 0;
  double _lastUsed = 0;
  float _waited = 0;  // the last frame's seconds, if it left reports to this one
  std::vector<Scripted> _script;
  std::vector<Touch> _touches;
  std::vector<Move> _moves;
  std::vector<std::int64_t> _systemFingers;
  std::array<Button, 3> _buttons;
  Vec2 _mousePosition, _wheel;
  bool _hasMouse = false;
  std::vector<std::string> _pressed, _held;
  std::vector<Stroke> _typed;
  bool _isKeyRepeated = false;  // the last one that went down
};

}  // namespace Engine
