#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Testing {

/// A headless game: frames are stepped manually and drive the clocks, saves go to a private folder, and logged
/// warnings, errors and exceptions are collected so that unexpected ones fail the test.
class EngineTest : public ::testing::Test {
 protected:
  EngineTest();
  ~EngineTest() override;

  /// Steps frames of 1/60 s.
  void Frames(int count = 1);
  /// Steps frames of 1/60 s until that much time has passed.
  void Pass(double seconds);
  /// One frame of that length: all of the above go through it.
  virtual void Step(double seconds) { Loop->Step(seconds); }

  /// The warnings, errors and exceptions logged since the last call. Any left untaken fail the test.
  std::vector<std::string> TakeProblems();

  /// Writes a file to this test's own content folder, which replaces the game's from the first call on.
  void Content(const std::string& path, const std::string& text);

  std::filesystem::path Folder;
  std::unique_ptr<Engine::Loop> Loop;

 private:
  struct Listener;
  std::shared_ptr<Listener> _listener;
};

}  // namespace Testing
