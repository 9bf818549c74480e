#pragma once

#include "game/program/options.h"

namespace Zelkin {

/// Starts the game in the current Loop: locks the data folder, opens the view, lists all classes and loads the first
/// scene. The program and the tests both start here. Throws with a line for the player when the game cannot run.
void StartGame(const Options& options);

/// Raises the quit event, so that everything is saved, and disposes the services and scenes.
void EndGame();

}  // namespace Zelkin
