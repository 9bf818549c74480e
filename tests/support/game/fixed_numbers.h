#pragma once

namespace Zelkin {
class GameConfig;
class GameModel;
}  // namespace Zelkin

namespace Testing {

/// The numbers that tests count on, in place of those that designers may change in content/ at any time: prices, unlock
/// levels, what earns a reward, and so on.
void SetFixedNumbers(Zelkin::GameConfig& config);
void SetFixedNumbers(Zelkin::GameModel& newPlayer);

}  // namespace Testing
