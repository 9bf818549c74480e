#pragma once

namespace Zelkin {

class Tile;

enum class RevealHandlerOrder { CLASSIC = 0, BLOCKEK_TILE = 1, PYRAMID = 2, WHACK_A_MOLE = 3 };
enum class IsTryingToRevealTileResult { BLOCKED = 0, AUTHORIZED = 1 };

/// Has a say in whether a tile may be revealed, or chosen by a power-up.
class RevealTileHandler {
 public:
  explicit RevealTileHandler(RevealHandlerOrder order) : _order(order) {}
  virtual ~RevealTileHandler() = default;
  RevealHandlerOrder Order() const { return _order; }

  virtual IsTryingToRevealTileResult IsTryingToRevealTile(const Tile& tile) = 0;
  virtual bool CanUsePowerUpSelectOnTile(const Tile& tile) const = 0;

 private:
  RevealHandlerOrder _order;
};

/// Any hidden tile, unless it holds something that must be earned.
class ClassicRevealHandler final : public RevealTileHandler {
 public:
  ClassicRevealHandler() : RevealTileHandler(RevealHandlerOrder::CLASSIC) {}
  IsTryingToRevealTileResult IsTryingToRevealTile(const Tile& tile) override;
  bool CanUsePowerUpSelectOnTile(const Tile& tile) const override;
};

}  // namespace Zelkin
