/*
 * Reads the wheels from the config and answers which one is on offer. The constructor adds the
 * themes with their reward lists, reads the global settings and then preloads assets. After that
 * the lookups choose among the accepted themes in config order, and GetWheelData picks slices from
 * a reward list. Theme 0 is the fallback of GetActiveTheme and GetTheme, and both return null
 * where it is absent.
 */
#include "game/features/prizewheel/spinning_wheel_model.h"

#include "framework/util/log/log.h"
#include "game/model/config/globals_config_parser.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {
namespace {

constexpr const char* kCooldownFreeSpinningWheelTicket = "cooldown_free_spinning_wheel_ticket";
constexpr const char* kFreeSpinningWheelIconEnabled = "free_spinning_wheel_icon_enabled";
constexpr const char* kPremiumWheelEnabled = "premium_wheel_enabled";
constexpr const char* kPremiumWheelUnlockLevel = "premium_wheel_unlock_level";
constexpr int kDefaultCooldown = 86400;
constexpr int kDefaultPremiumWheelUnlockLevel = 1;

}  // namespace

SpinningWheelModel::SpinningWheelModel(const Veltrane::AttrDic& config) {
  const Veltrane::AttrDic section = config["spinning_wheel"].AsDic();
  for (const Veltrane::Attr& data : section["theme"].AsList()) {
    AddTheme(std::make_shared<SpinningWheelTheme>(data.AsDic()), section);
  }
  ReadGlobals(section["globals"]);

  const std::int64_t now = DateUtils::NowServerTimestamp();
  for (const WheelTheme& theme : _spinningWheelThemes) {
    // Only TsFinish is looked at, so a theme that has not opened yet is fetched ahead of time.
    if (theme->Id == 0 || (theme->TsFinish && now < *theme->TsFinish)) theme->PreDownloadAssets();
  }
}

void SpinningWheelModel::AddTheme(const WheelTheme& theme, const Veltrane::AttrDic& section) {
  if (FindTheme(theme->Id)) {
    LogE(Engine::Format("Spinning wheel {0} is dropped: an earlier one has its id", theme->Id));
    return;
  }
  // Themes can share a reward list; it is parsed once, and their wheels then hold the same entry
  // objects.
  if (const auto [list, isNew] = _spinningWheelEntries.try_emplace(theme->RewardsId); isNew) {
    for (const Veltrane::Attr& entry : section[theme->RewardsId].AsList()) {
      list->second.push_back(std::make_shared<SpinningWheelEntry>(entry.AsDic()));
    }
  }
  // A trial pick, used for its count only: a list with too few entries is caught at load and not
  // when the wheel is shown.
  if (const int count = GetWheelData(theme->RewardsId, kSlices).Count(); count != kSlices) {
    LogE(Engine::Format("Spinning wheel {0} is dropped: its list \"{1}\" gives {2} entries instead of {3}", theme->Id,
                        theme->RewardsId, count, kSlices));
    return;
  }
  _spinningWheelThemes.push_back(theme);
}

void SpinningWheelModel::ReadGlobals(const Veltrane::Attr& globals) {
  const GlobalsMap values = globals.IsList() ? GlobalsConfigParser::ParseGlobalJson(globals) : GlobalsMap();
  const int cooldown = GlobalsConfigParser::GetGlobalOrDefaultValue(values, kCooldownFreeSpinningWheelTicket, 0);
  // A missing, zero or negative value gives 86400, while 3600 stays 3600.
  CooldownFreeSpinningWheelTicket = cooldown < 1 ? kDefaultCooldown : cooldown;
  FreeSpinningButtonEnabled =
      GlobalsConfigParser::GetGlobalOrDefaultValue(values, kFreeSpinningWheelIconEnabled, false);
  PremiumWheelEnabled = GlobalsConfigParser::GetGlobalOrDefaultValue(values, kPremiumWheelEnabled, false);
  // A missing key leaves the member as it is; a level of 0 or -3 is raised to 1.
  if (const Veltrane::Attr* level = values.Find(kPremiumWheelUnlockLevel)) {
    PremiumWheelUnlockLevel = std::max(level->ToInt(), kDefaultPremiumWheelUnlockLevel);
  }
}

WheelTheme SpinningWheelModel::FindTheme(int id) const {
  const auto found = std::ranges::find(_spinningWheelThemes, id, &SpinningWheelTheme::Id);
  return found == _spinningWheelThemes.end() ? nullptr : *found;
}

WheelTheme SpinningWheelModel::FindOpenTheme(std::string_view cost) const {
  const std::int64_t now = DateUtils::NowServerTimestamp();
  // When several open themes have the same cost, the first in config order wins.
  for (const WheelTheme& theme : _spinningWheelThemes) {
    if (theme->Cost == cost && theme->IsOpenAt(now)) return theme;
  }
  return nullptr;
}

WheelTheme SpinningWheelModel::GetActiveTheme() const {
  const WheelTheme timed = FindOpenTheme(SpinningWheelTheme::kTicket);
  return timed ? timed : FindTheme(0);
}

WheelTheme SpinningWheelModel::GetVipTheme() const {
  if (WheelTheme timed = FindOpenTheme(SpinningWheelTheme::kVipTicket)) return timed;
  for (const WheelTheme& theme : _spinningWheelThemes) {
    // Only an untimed theme may stand in, as the timed ones have just been found closed.
    if (theme->Cost == SpinningWheelTheme::kVipTicket && !theme->IsTimed()) return theme;
  }
  return nullptr;
}

WheelTheme SpinningWheelModel::GetTheme(int id) const {
  if (WheelTheme theme = FindTheme(id)) return theme;
  LogE(Engine::Format("Couldn't find spinning wheel id - {0}. Verify it exists", id));
  return FindTheme(0);
}

WheelList SpinningWheelModel::GetWheelData(const std::string& rewardsId, int amountRewards) const {
  WheelList wheel, candidates;
  const auto entries = _spinningWheelEntries.find(rewardsId);
  if (entries == _spinningWheelEntries.end()) return wheel;

  for (const WheelEntry& entry : entries->second) {
    if (entry->AppearWeight >= 1) {
      wheel.Add(entry, entry->Weight);
    } else {
      // AppearWeight counts here, for the pick of slices; an entry that wins a place goes onto the
      // wheel with its Weight, for the spin.
      candidates.Add(entry, entry->AppearWeight);
      if (wheel.Count() == amountRewards) break;
    }
  }
  // With amountRewards at 8, six sure entries and four candidates, two candidates are drawn and
  // follow the sure ones. Each draw removes its entry, so none takes two places, and the wheel
  // stays short if the candidates run out.
  while (wheel.Count() < amountRewards && candidates.Count() > 0) {
    const WheelEntry entry = candidates.GetAndRemove();
    wheel.Add(entry, entry->Weight);
  }
  return wheel;
}

}  // namespace Zelkin
