/*
 * Gives the modes, states and kinds of game their fixed numbers.
 */
#pragma once

namespace Zelkin::WordSearch {

enum class GameMode { NORMAL = 0, TOTAL = 1 };
enum class GameStatus { PLAYING = 0, WIN = 1, LOSE = 2, PAUSE = 3 };
enum class GameType { WORD_SEARCH = 0, WORD_STACK = 1 };

}  // namespace Zelkin::WordSearch
