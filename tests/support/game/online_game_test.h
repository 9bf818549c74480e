#pragma once

#include "tests/support/framework/backend_server.h"
#include "tests/support/game/game_test.h"

namespace Testing {

/// The real game as `--backend` starts it, against a running server that has the game's own configuration.
template <class Game = GameTest>
class OnlineGameTest : public Game {
 protected:
  OnlineGameTest() {
    Server.SetConfiguration(Engine::ReadFile(Engine::Paths::Made() / "game.json").value());
    Server.Start();
    this->Options.Backend = Server.WriteSettings(this->Folder);
  }
  ~OnlineGameTest() override { this->Quit(); }  // while the server still answers

  BackendServer Server;
};

}  // namespace Testing
