#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Testing {

/// A running game without a window: frames are stepped by hand, clocks follow, saved things go to a folder of their
/// own, and every warning, error and exception in the log is kept, so that a test sees what it did not expect.
class EngineTest : public ::testing::Test {
 protected:
  EngineTest();
  ~EngineTest() override;

  /// So many frames of a sixtieth of a second.
  void Frames(int count = 1);
  /// Frames of a sixtieth until so much time has passed.
  void Pass(double seconds);

  /// The log's warnings, errors and exceptions since the last call. What a test leaves there fails it.
  std::vector<std::string> TakeProblems();

  /// A file below a content folder of this test's own, which takes the place of the game's from the first one on.
  void Content(const std::string& path, const std::string& text);

  std::filesystem::path Folder;
  std::unique_ptr<Engine::Loop> Loop;

 private:
  struct Listener;
  std::shared_ptr<Listener> _listener;
};

}  // namespace Testing
