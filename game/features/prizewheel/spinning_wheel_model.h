#pragma once

#include <map>

#include "game/features/prizewheel/spinning_wheel_entry.h"
#include "game/features/prizewheel/spinning_wheel_theme.h"

namespace Zelkin {

/// The configuration of the wheels of prizes: the section "spinning_wheel" (content/config/spinning_wheel.json).
class SpinningWheelModel {
 public:
  static constexpr int kSlices = 8;

  /// Takes the document's "config". A wheel with a repeated id, or whose list does not fill its slices, is logged and
  /// dropped.
  explicit SpinningWheelModel(const Veltrane::AttrDic& config);

  int CooldownFreeSpinningWheelTicket = 0;  // seconds
  bool FreeSpinningButtonEnabled = false;
  bool PremiumWheelEnabled = false;
  int PremiumWheelUnlockLevel = 0;

  /// The free wheel: one whose window is open, else wheel 0; null without that.
  WheelTheme GetActiveTheme() const;
  /// The premium wheel: one whose window is open, else the first without a window; else null.
  WheelTheme GetVipTheme() const;
  /// An unknown id is logged and gives wheel 0.
  WheelTheme GetTheme(int id) const;

  /// The fixed entries of a list, then as many of the others as there is room for, drawn by their appear weights.
  WheelList GetWheelData(const std::string& rewardsId, int amountRewards) const;

 private:
  void AddTheme(const WheelTheme& theme, const Veltrane::AttrDic& section);
  void ReadGlobals(const Veltrane::Attr& globals);
  WheelTheme FindTheme(int id) const;
  WheelTheme FindOpenTheme(std::string_view cost) const;

  std::map<std::string, std::vector<WheelEntry>> _spinningWheelEntries;
  std::vector<WheelTheme> _spinningWheelThemes;
};

}  // namespace Zelkin
