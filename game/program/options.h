#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Zelkin {

/// What the program was asked for on the command line.
struct Options {
  static constexpr const char* Help = R"(Zelkin, a game of words

  {0,-25} play; each mode keeps its own progress
  --headless                without a window: frames are a sixtieth of a second, every clock follows them
  --frames N                end after so many frames
  --size WIDTHxHEIGHT       of the picture, in pixels (1080x1920)
  --touches FILE            play along with the frames of a script; its lines: frame, down, move or up, x, y in the
                            picture's pixels, and a finger's number where needed; or frame, key, name
  --picture FILE@FRAME      save what that frame shows as PNG; may be given several times
  --data DIR                where saved games and preferences go, in a subfolder a mode
  --backend FILE            play with the server that these settings name, such as
                            {1}/settings/backend_localhost.json
  --seed N                  begin the random numbers here: two headless runs with one seed are alike
  --scene NAME              open a tool in place of the game, such as word_search_editor
  --help                    this text
)";

  /// The modes, a line each.
  static std::string ModeHelp();

  std::string Mode = "CROSSWORD_CROSSED";  // the name of a GameMode
  bool ShowHelp = false;
  bool Headless = false;
  int Frames = 0;  // 0: until the player quits
  int Width = 1080, Height = 1920;
  std::string Data;
  std::string Backend;  // empty: without a server
  std::string Scene;    // empty: the game
  std::string Touches;
  struct Picture {
    std::string File;
    int Frame;
  };
  std::vector<Picture> Pictures;
  std::optional<unsigned> Seed;

  /// Throws std::invalid_argument with a text for the player.
  static Options Read(int count, char** arguments);
};

}  // namespace Zelkin
