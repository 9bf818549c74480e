#pragma once

#include "game/program/options.h"
#include "tests/support/touch_test.h"

namespace Testing {

/// The real game without a window, started and ended as the program does it.
///
///   Start();
///   Tap("Home/Play");
///   ASSERT_TRUE(PassUntil([&] { return TryFind("Board"); }));
class GameTest : public TouchTest {
 protected:
  GameTest();
  ~GameTest() override;

  /// Starts the game on this test's data folder. A game that is running is ended first.
  void Start();
  /// The same, then steps frames until loading has ended and the main scene is there.
  void Load();
  /// After a start or a restart: steps frames until loading has ended. Throws when it does not.
  void FinishLoading();
  /// Ends it as closing the window does.
  void Quit();
  /// Loads it again from what the disk holds now: nothing that a quit would save is kept.
  void KillAndLoad();
  /// Copies the data folder as a kill would leave it now.
  void CopyData(const std::filesystem::path& to) const;

  /// Steps frames until the condition holds. False when it did not within so many seconds of game time.
  [[nodiscard]] bool PassUntil(const std::function<bool()>& condition, double limit = 20);

  /// Steps frames until no screen is queued or moving.
  void Settle();
  /// Takes the problems, which must all be of back keys that came too early.
  void ExpectOnlyRefusedBackKeys();
  /// The stacked screens from the bottom up, by their templates' names; hidden ones in brackets.
  static std::string Stack();

  /// The path starts at any active object of that name, in any scene.
  Engine::SceneObject* TryFind(const std::string& path) override;
  std::string Surroundings() const override { return "; the open screens are " + Stack(); }

  /// For the next Start. The view is small by default, since drawing is most of a test's time.
  Zelkin::Options Options;
  /// Tutorials cover the screen and refuse the back key, so their switches are turned off unless a test asks.
  bool ShowsTutorials = false;
  /// Runs in each Start, when the engine is new and the game not yet there: `BeforeStart = &ProvideAndroid`.
  std::function<void()> BeforeStart;
  /// From the next Start on the game reads a copy of its content, which the test may change. Returns its folder.
  std::filesystem::path CopyContent();

 private:
  bool _isRunning = false;
};

}  // namespace Testing
