#pragma once

#include "game/program/options.h"

namespace Zelkin {

/// Starts the game in the current Loop: locks the data folder, opens the view, lists all classes and loads the first
/// scene. The program and the tests both start here. Throws with a line for the player when the game cannot run.
void StartGame(const Options& options);

/// Returns once what the game has sent is answered, within a second, and what it has saved is on disk: before it rests
/// in the background, where the system may end it at any time.
void SettleGame();

/// Raises the quit event, so that everything is saved, and disposes the services and scenes.
void EndGame();

}  // namespace Zelkin
