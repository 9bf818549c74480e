#pragma once

#include "game/program/options.h"
#include "tests/support/touch_test.h"

namespace Testing {

/// The real game without a window, started and ended as the program does it.
///
///   Load();
///   Settle();
///   Tap("home/Column/Play");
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
  /// A text as the game words it, since designers may reword any: Localized("level_end_next", {11}).
  static std::string Localized(const std::string& key, std::initializer_list<Engine::FormatValue> values = {});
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
  /// Designers change prices, unlock levels and the like at any time, so tests play with those of fixed_numbers.cpp.
  bool HasShippedNumbers = false;
  /// Runs in each Start, when the engine is new and the game not yet there: `BeforeStart = &ProvideAndroid`.
  std::function<void()> BeforeStart;
  /// From the next Start on the game reads a copy of its content, which the test may change. Returns its folder.
  std::filesystem::path CopyContent();
  /// The same, with a file of the tests in the place of one, for tests that no change of the game's own may break:
  /// `ReplaceContent("levels/trivia.json", "tests/game/trivia/event.json")`.
  void ReplaceContent(const std::string& file, const std::string& own);

 private:
  bool _isRunning = false;
};

}  // namespace Testing
