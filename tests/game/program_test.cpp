/*
 * Runs the built program as a separate process through the shell, and judges it by its exit
 * status, its log and the files that it leaves. The tests cover repeatable pictures, refusals with
 * a reason, the name of the data folder, and the answer to a hangup. Each test works in a
 * temporary folder that carries its process id, so runs side by side do not meet, and removes it
 * at the end.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/files/file.h"
#include "engine/object/text.h"
#include "tests/support/game/program.h"

namespace Zelkin {
namespace {

using Engine::Format;
using Engine::Path;

/// Plays along with a script in a folder of its own, and gives back what two moments looked like.
std::string Play(const Path& folder, const std::string& more, const std::string& program = Testing::Program()) {
  // Saved data from an earlier run would change the game, and its old pictures could pass for new
  // ones.
  std::filesystem::remove_all(folder);
  // The script is a tap in one place, then a drag to the left along a line near the bottom.
  Engine::WriteFile(folder / "touches",
                    "20 down 540 960\n24 up 540 960\n40 down 540 1700\n50 move 200 1700\n52 up 200 1700\n");
  const std::string command = Format(
      "{0} --headless --frames 90 --touches '{1}/touches' --data '{1}/data' --picture '{1}/1.png@30' --picture "
      "'{1}/2.png@90' {2} 2>'{1}/log'",
      program, folder.string(), more);
  EXPECT_EQ(std::system(command.c_str()), 0) << Engine::ReadFile(folder / "log").value_or("no log");
  // A missing picture counts as empty text, which is why the caller also checks the size.
  return Engine::ReadFile(folder / "1.png").value_or("") + Engine::ReadFile(folder / "2.png").value_or("");
}

TEST(Program, TwoRunsWithOneSeedAreAlikeAlsoWhereItIsInstalled) {
  const Path folder = std::filesystem::temp_directory_path() / Format("zelkin-program-{0}", ::getpid());
  const std::string first = Play(folder / "1", "--seed 7");
  // Without this, two runs that drew nothing would count as alike.
  EXPECT_GT(first.size(), 1000u);
  // The space in the name shows that the installed program copes with one in its path.
  const Path installed = folder / "a prefix";
  const std::string command =
      Format("cmake --install {0} --prefix '{1}' >'{1}.log' 2>&1 && ln -s '{1}/bin/zelkin' '{1}/game'",
             Testing::ShellWord(Engine::Paths::Made().parent_path()), installed.string());
  ASSERT_EQ(std::system(command.c_str()), 0) << Engine::ReadFile(installed.string() + ".log").value_or("no log");
  // The texts are compared inside EXPECT_TRUE, because EXPECT_EQ would print the bytes of the
  // pictures on a failure.
  EXPECT_TRUE(first == Play(folder / "2", "--seed 7", Testing::ShellWord(installed / "game")));
  std::filesystem::remove_all(folder);
}

TEST(Program, SaysWhyItCannotDoWhatItWasAsked) {
  const Path folder = std::filesystem::temp_directory_path() / Format("zelkin-refusal-{0}", ::getpid());
  // The variables that lead to a display are removed, so a start without --headless fails also on
  // a desktop.
  const auto refusal = [&](const std::string& arguments) {
    const std::string command = Format(
        "env -u DISPLAY -u WAYLAND_DISPLAY -u SDL_VIDEODRIVER -u XDG_RUNTIME_DIR {0} --data '{1}/data' --frames 2 "
        "{2} 2>'{1}/log'",
        Testing::Program(), folder.string(), arguments);
    EXPECT_NE(std::system(command.c_str()), 0) << arguments;
    return Engine::ReadFile(folder / "log").value_or("");
  };
  std::filesystem::create_directories(folder);
  EXPECT_NE(refusal("").find("--headless"), std::string::npos);
  // The run ends after 2 frames, so a picture of frame 3 can never be taken.
  EXPECT_NE(refusal("--headless --picture late.png@3").find("there was no frame 3"), std::string::npos);
  EXPECT_NE(refusal("--headless --scene Main").find("without the loaded game"), std::string::npos);
  // Nobody reads what it says, and it still ends by itself.
  const std::string unheard =
      Format("({0} --headless --data '{1}/data' --frames 2 --picture late.png@3 2>&1; echo $? >'{1}/code') | true",
             Testing::Program(), folder.string());
  // The status of a pipe is that of its last command, here true, so the program's own code goes
  // through a file.
  EXPECT_EQ(std::system(unheard.c_str()), 0);
  EXPECT_EQ(Engine::ReadFile(folder / "code"), "2\n");
  // This process holds the lock on the data folder while the child tries to start with it.
  const Engine::FolderLock otherGame(folder / "data" / "crossword_crossed");
  EXPECT_NE(refusal("--headless").find("already running"), std::string::npos);
  std::filesystem::remove_all(folder);
}

TEST(Program, FindsItsSavedGamesAlthoughABuildReplacesIt) {
  const Path folder = std::filesystem::temp_directory_path() / Format("zelkin-replaced-{0}", ::getpid());
  const std::string name = folder.filename(), program = Testing::Program(name);
  std::filesystem::create_directories(folder);
  // Started from an open file that has lost its name
  const std::string command = Format(
      "ln {0} {1} && exec 9<{1} && rm {1} && XDG_DATA_HOME='{2}/data' XDG_CACHE_HOME='{2}/cache' "
      "/proc/self/fd/9 --headless --frames 1",
      Testing::Program(), program, folder.string());
  EXPECT_EQ(std::system(command.c_str()), 0);
  // Linux adds " (deleted)" to the path of a running program whose file is gone. The folder must
  // have the plain name all the same, or the saved games would seem lost.
  EXPECT_TRUE(std::filesystem::exists(folder / "data" / name));
  std::filesystem::remove_all(folder);
}

TEST(Program, AClosedTerminalAsksItToQuitUnlessItRunsUnderNohup) {
  const Path folder = std::filesystem::temp_directory_path() / Format("zelkin-terminal-{0}", ::getpid());
  // The shell waits until the second frame is drawn, so the signal meets a running game; kill -0
  // ends the wait if the program dies first. The final wait makes the program's status that of the
  // whole command.
  const auto hangUp = [&](const char* wrapper, const std::string& arguments) {
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    const std::string command = Format(
        "cd '{0}'; export SDL_VIDEODRIVER=dummy SDL_AUDIODRIVER=dummy; "
        "{1} {2} --size 135x240 --data data --picture 2.png@2 {3} & "
        "while [ ! -e 2.png ] && kill -0 $!; do sleep 0.1; done; kill -HUP $!; wait $!",
        folder.string(), wrapper, Testing::Program(), arguments);
    return std::system(command.c_str());
  };
  // So many frames would not end in a reasonable time, so a status of 0 means that the signal led
  // to an orderly end.
  EXPECT_EQ(hangUp("", "--frames 1000000"), 0);
  // Under nohup the signal is ignored, and the run has to get as far as frame 60, since a picture
  // that was never taken is an error.
  EXPECT_EQ(hangUp("nohup", "--frames 60 --picture 60.png@60"), 0);
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Zelkin
