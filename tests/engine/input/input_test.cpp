/*
 * Feeds fingers, mouse, keys, SDL events and scripts to Input and checks what each frame then
 * shows. What is fed waits until the next frame, and events that would hide one another, such as a
 * press and its release, are spread over several frames in their order. Tests therefore feed
 * first, step with Frames or Next, and only then ask. Places count from the bottom left, while SDL
 * and scripts count from the top.
 */
#include "engine/input/input.h"

#include <SDL.h>

#include "engine/draw/render/view.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

struct InputTest : Testing::EngineTest {
  Input& Player = Input::Get();

  /// The fingers of a frame: number, phase and place.
  std::string Fingers() {
    std::string all;
    for (const Touch& touch : Player.Touches()) {
      // The phase's number picks the letter, so the letters must keep the order of the enum. A
      // finger 0 that has just gone down at 10,20 reads "0b@10,20 ".
      all += Format("{0}{1}@{2},{3} ", touch.Finger, std::string(1, "bmse"[static_cast<int>(touch.Phase)]),
                    touch.Position.X, touch.Position.Y);
    }
    return all;
  }
  std::string Next() {
    Frames();
    return Fingers();
  }
};

TEST_F(InputTest, AFingerLivesFromFrameToFrame) {
  Player.FingerDown(0, {10, 20});
  EXPECT_EQ(Next(), "0b@10,20 ");
  EXPECT_TRUE(Player.MousePressed()) << "the first finger is also the mouse";
  EXPECT_EQ(Next(), "0s@10,20 ");
  Player.FingerMove(0, {15, 20});
  // Moves of one frame are joined and the last place counts, so the delta is 16 - 10 = 6. Its time
  // is two frames, as the finger lay still in the one between.
  Player.FingerMove(0, {16, 20});
  Player.FingerDown(1, {50, 50});
  EXPECT_EQ(Next(), "0m@16,20 1b@50,50 ");
  EXPECT_EQ(Player.Touches()[0].Delta, Vec2(6, 0));
  EXPECT_NEAR(Player.Touches()[0].DeltaTime, 2.0 / 60, 1e-4);
  EXPECT_TRUE(Player.MouseHeld());
  Player.FingerUp(0, {16, 20});
  EXPECT_EQ(Next(), "0e@16,20 1s@50,50 ");
  EXPECT_TRUE(Player.MouseReleased());
  EXPECT_EQ(Next(), "1s@50,50 ");
  // Finger 1 is still down, but it does not take over as the mouse.
  EXPECT_FALSE(Player.HasMouse());
}

TEST_F(InputTest, AQuickDragOfTheMouseBeginsAndEndsWhereItsButtonDid) {
  Player.MouseMove({10, 10});
  Player.MouseDown(0);
  Player.MouseMove({50, 10});
  Player.MouseUp(0);
  // Three frames are needed: the press at 10, the release at 50, and only then the move to 90, so
  // a drag keeps its true ends.
  Player.MouseMove({90, 10});
  Frames();
  EXPECT_TRUE(Player.MousePressed());
  EXPECT_EQ(Player.MousePosition(), Vec2(10, 10));
  Frames();
  EXPECT_TRUE(Player.MouseReleased());
  EXPECT_EQ(Player.MousePosition(), Vec2(50, 10));
  Frames();
  EXPECT_EQ(Player.MousePosition(), Vec2(90, 10));
}

TEST_F(InputTest, NoButtonStaysHeldWhenTheWindowIsLeft) {
  Player.MouseDown(0);
  Frames();
  // Still waiting for its frame when the window is left, so presses not yet shown have to be
  // dropped as well.
  Player.MouseDown(1);
  Loop->Focused.Raise(false);  // a minimised window is not told of the release
  Frames();
  Loop->Focused.Raise(true);
  Frames();
  EXPECT_FALSE(Player.MouseHeld(0) || Player.MouseReleased(0) || Player.MouseHeld(1));
  Player.MouseDown(0);
  Frames();
  EXPECT_TRUE(Player.MousePressed(0));
}

TEST_F(InputTest, ATapBetweenTwoFramesIsNotMissed) {
  Player.FingerDown(0, {1, 1});
  Player.FingerUp(0, {1, 1});
  Player.KeyDown("Escape");
  Player.KeyUp("Escape");
  EXPECT_EQ(Next(), "0b@1,1 ");
  EXPECT_EQ(Next(), "0e@1,1 ");
  // The key was fed after the finger's release, so it shows in that frame and not before. Its own
  // release follows one frame later.
  EXPECT_TRUE(Player.KeyPressed("escape"));
  EXPECT_TRUE(Player.ActionPressed("Cancel"));
  EXPECT_EQ(Next(), "");
  EXPECT_FALSE(Player.KeyPressed("Escape") || Player.KeyHeld("Escape"));
}

TEST_F(InputTest, AMoveThatWaitsForTheNextFrameTakesItsTimeAlong) {
  Player.FingerDown(0, {1, 1});
  Player.FingerMove(0, {9, 1});
  // The move cannot share a frame with the touch that began, so it comes one frame later and its
  // time covers both: 0.2 + 1/60.
  Step(0.2);
  Frames();
  EXPECT_NEAR(Player.Touches()[0].DeltaTime, 0.2 + 1.0 / 60, 1e-4);
  Player.FingerMove(0, {12, 1});
  Frames();
  EXPECT_NEAR(Player.Touches()[0].DeltaTime, 1.0 / 60, 1e-4);
  EXPECT_NEAR(Player.Span(), 1.0 / 60, 1e-4);
  for (int taps = 0; taps < 5; ++taps) {  // so quick that each frame leaves something to the next
    Player.FingerUp(0, {12, 1});
    Player.FingerDown(0, {12, 1});
    Frames();
  }
  // The events left over do not add up: after five such rounds the span is two frames and not
  // five.
  EXPECT_NEAR(Player.Span(), 2.0 / 60, 1e-4);
}

TEST_F(InputTest, TheWindowsEventsAreUnderstood) {
  View::Get().Resize(200, 100);
  SDL_Event event{};
  event.type = SDL_FINGERDOWN;
  // SDL's number for the finger may be anything; the first one down becomes finger 0.
  event.tfinger.fingerId = 900;
  event.tfinger.x = 0.25f;
  // SDL gives fractions of the window measured from the top: 0.25 * 200 = 50 and (1 - 0.25) * 100
  // = 75.
  event.tfinger.y = 0.25f;
  Player.Feed(event);
  EXPECT_EQ(Next(), "0b@50,75 ");
  event.type = SDL_FINGERUP;
  Player.Feed(event);
  EXPECT_EQ(Next(), "0e@50,75 ");

  // SDL_Event is a union, so it is cleared before another kind of event is filled in.
  event = {};
  event.type = SDL_MOUSEBUTTONDOWN;
  event.button.button = SDL_BUTTON_RIGHT;
  event.button.x = 30;
  // The mouse comes in pixels, also from the top: 100 - 20 = 80.
  event.button.y = 20;
  Player.Feed(event);
  event = {};
  event.type = SDL_KEYDOWN;
  event.key.keysym.sym = SDLK_LEFT;
  Player.Feed(event);
  Frames();
  EXPECT_TRUE(Player.MousePressed(1));
  EXPECT_EQ(Player.MousePosition(), Vec2(30, 80));
  EXPECT_EQ(Player.Axis("Horizontal"), -1);
  EXPECT_EQ(Player.Typed().front().Key, "Left");
}

TEST_F(InputTest, AScriptIsPlayedAlongWithTheFrames) {
  View::Get().Resize(200, 100);
  // Each line holds a frame, an action and its place or key, with the finger's number last and 0
  // if it is left out. Commas count as blanks, and a height of 30 from the top becomes 70.
  Player.Play(
      "# a drag of two fingers\n2 down 10 30\n2, down, 50, 50, 1\n3 move 20 30   # further\n\n4 up 20 30\n4 key "
      "Escape\n5 key a\n");
  EXPECT_EQ(Next(), "");
  EXPECT_EQ(Next(), "0b@10,70 1b@50,50 ");
  EXPECT_EQ(Next(), "0m@20,70 1s@50,50 ");
  EXPECT_EQ(Next(), "0e@20,70 1s@50,50 ");
  EXPECT_TRUE(Player.KeyPressed("Escape"));
  Frames();
  EXPECT_TRUE(Player.KeyPressed("A"));
  EXPECT_EQ(Player.Typed().back().Text, "a");

  for (const char* wrong : {"x down 1 1", "1 down 1", "1 jump 1 1", "1 key", "1 up 1 1 one"}) {
    try {
      // The empty line in front shows that the message counts lines of the script and not just
      // commands.
      Player.Play(std::string("\n") + wrong);
      // Reached only when Play accepts the wrong line.
      ADD_FAILURE() << wrong;
    } catch (const std::invalid_argument& error) {
      EXPECT_TRUE(std::string(error.what()).starts_with("line 2: ")) << error.what();
    }
  }
}

}  // namespace
}  // namespace Engine
