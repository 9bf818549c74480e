/*
 * Sets up the game for each test, steps its time by hand and takes it down again. The constructor
 * empties the test's folder, holds the clock and listens to the log before the loop is made, so
 * that problems at the start count too. Frames and Pass both go through Step, and what
 * TakeProblems has not collected becomes a failure in the destructor.
 */
#include "tests/support/engine_test.h"

#include <unistd.h>

#include <cstdlib>
#include <exception>

#include "engine/files/file.h"
#include "engine/files/resources.h"
#include "engine/frame/clock.h"
#include "engine/object/failure.h"
#include "engine/types.h"

namespace Testing {

struct EngineTest::Listener : Engine::Object {
  void OnLine(const std::string& line, const std::string&, Engine::LogType type) {
    if (type != Engine::LogType::Log) Problems.push_back(line);
  }
  std::vector<std::string> Problems;
};

EngineTest::EngineTest()
    : Folder(std::filesystem::temp_directory_path() / ("zelkin-test-" + std::to_string(::getpid()))),
      _listener(std::make_shared<Listener>()) {
  // A test that an exception ended is run once more without anyone who catches it, for the stack of its throw.
  std::set_terminate([] {
    ADD_FAILURE() << Engine::Failure(std::current_exception()).ToString();
    std::abort();
  });
  // The name holds only the process id, so tests of one process share it, and each has to clear it
  // first.
  std::filesystem::remove_all(Folder);
  std::filesystem::create_directories(Folder);
  Engine::Paths::SetData(Folder / "data");
  // Static, so it is read once, by the first test, before Content can point elsewhere.
  static const Engine::Path shipped = Engine::Paths::Content();
  Engine::Paths::SetContent(shipped);  // the last test may have had its own
  Engine::Clock::Hold();
  Engine::Console::MakeMainThread();
  Engine::Console::Received() += Engine::Method<&Listener::OnLine>(_listener.get());
  Loop = std::make_unique<Engine::Loop>();
  Engine::RegisterTypes();
}

EngineTest::~EngineTest() {
  // The loop goes first, so that problems it logs while closing are still reported below.
  Loop = nullptr;
  Engine::Clock::Release();
  for (const std::string& problem : _listener->Problems) ADD_FAILURE() << "in the log: " << problem;
  std::filesystem::remove_all(Folder);
}

void EngineTest::Frames(int count) {
  for (int i = 0; i < count; ++i) Step(1.0 / 60);
}

void EngineTest::Pass(double seconds) {
  // Rounds to the nearest frame: 0.3 s makes 18, and 0.005 s none.
  Frames(static_cast<int>(seconds * 60 + 0.5));
}

std::vector<std::string> EngineTest::TakeProblems() {
  return std::exchange(_listener->Problems, {});
}

void EngineTest::Content(const std::string& path, const std::string& text) {
  Engine::Paths::SetContent(Folder / "content");
  Engine::WriteFile(Folder / "content" / path, text);
  // Comes last, when the new file is in place.
  Engine::Resources::Get().Refresh();
}

}  // namespace Testing
