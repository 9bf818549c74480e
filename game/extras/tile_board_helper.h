#pragma once

#include <functional>
#include <type_traits>
#include <vector>

namespace Zelkin {

class BoardContext;
class ICollectible;
class Tile;
enum class CollectibleType;

/// Walks over the lettered tiles of a board in reading order.
class TileBoardHelper {
 public:
  using Board = const BoardContext&;
  using TileAction = std::function<void(Tile&)>;
  enum class ContinueIteration { False = 0, True = 1 };

  static void ForeachTile(Board board, const TileAction& action);
  /// Ends when the function says False.
  template <class Func>
  requires std::is_same_v<std::invoke_result_t<Func&, Tile&>, ContinueIteration>
  static void ForeachTile(Board board, Func func) {
    WithFirstTile(
        board, [&](Tile& tile) { return func(tile) == ContinueIteration::False; }, [](Tile&) {});
  }
  /// Those that share a side with it.
  static std::vector<Tile*> GetNeighborTiles(Board board, const Tile& tile);
  /// Those where two words cross.
  static std::vector<Tile*> GetIntersectionTiles(Board board);
  static void WithFirstTile(Board board, const std::function<bool(Tile&)>& check, const TileAction& foundAction,
                            const std::function<void()>& notFoundAction = {});
  static void WithFirstCollectible(CollectibleType type, Board board, const TileAction& foundAction,
                                   const std::function<void()>& notFoundAction = {});
  static void WithAllCollectible(CollectibleType type, Board board, const TileAction& action);
  static void DoForeachCollectible(Board board, const std::function<void(ICollectible&)>& action);
};

}  // namespace Zelkin
