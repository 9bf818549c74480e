/*
 * Reads milestones from the configuration and serves them by id or as a sorted track. The
 * collection keeps its milestones in shared pointers to const, so tracks share them instead of
 * copying. A milestone refers to its prize wheel by id and looks it up in the game configuration
 * when assets are to be downloaded or checked.
 */
#include "game/features/milestones/feature_milestone_data.h"

#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/tables/reward_parser.h"

namespace Zelkin {
namespace {

using Veltrane::AssetBundleManager;

std::string TextureOf(const std::optional<DownloadableUiAsset>& icon) {
  return icon ? icon->Texture : "";
}

// Null when the configuration has no wheels at all, so callers must test the result.
WheelTheme WheelOf(const FeatureMilestoneData& milestone) {
  const auto& wheels = Veltrane::Services::Get().Resolve<GameDataProxy>()->Config()->SpinningWheelModel;
  return wheels ? wheels->GetTheme(milestone.SpinningWheelId) : nullptr;
}

}  // namespace

FeatureMilestoneData::FeatureMilestoneData(const Veltrane::Attr& entry)
    : Id(entry["id"].ToInt()),
      Goal(entry["goal"].ToInt()),
      SpinningWheelId(entry["spinning_wheel_id"].ToInt()),
      BackgroundUI(entry["background_ui"]),
      CompletedUI(entry["completed_ui"]),
      Icon(DownloadableUiAsset::CreateDownloadableUiAsset(entry["icon"])),
      IconBig(DownloadableUiAsset::CreateDownloadableUiAsset(entry["icon_big"])),
      _reward(RewardParser::ParseCurrencySetReward(entry["reward"].AsDic())->Currency) {}

// Wraps the stored currencies in a reward object of its own for the caller, while the milestone
// keeps its set for the next call.
std::shared_ptr<Veltrane::CurrencySetReward> FeatureMilestoneData::Reward() const {
  return std::make_shared<Veltrane::CurrencySetReward>(_reward);
}

void FeatureMilestoneData::PreDownloadAssets() const {
  auto* bundles = Veltrane::Services::Get().Resolve<AssetBundleManager>();
  bundles->DownloadPngAsyncRequestAndForget(TextureOf(Icon));
  bundles->DownloadPngAsyncRequestAndForget(TextureOf(IconBig));
  if (const WheelTheme wheel = WheelOf(*this)) wheel->PreDownloadAssets();
}

// Ready means both icons and, if there is one, the wheel. A milestone whose wheel is not found
// does not wait for it.
bool FeatureMilestoneData::AreAllAssetsDownloaded() const {
  const auto* bundles = Veltrane::Services::Get().Resolve<AssetBundleManager>();
  const WheelTheme wheel = WheelOf(*this);
  return bundles->IsPngDownloaded(TextureOf(Icon)) && bundles->IsPngDownloaded(TextureOf(IconBig)) &&
         (!wheel || wheel->AreAllAssetsDownloaded());
}

FeatureMilestoneDataCollection::FeatureMilestoneDataCollection(const Veltrane::AttrList& entries) {
  for (const Veltrane::Attr& entry : entries) {
    const Milestone milestone = std::make_shared<FeatureMilestoneData>(entry);
    // The first entry wins: ids 1, 2, 1 leave two milestones, and the third entry is logged.
    if (Find(milestone->Id)) {
      LogE(Engine::Format("Milestone {0} is dropped: an earlier one has its id", milestone->Id));
    } else {
      _milestoneDatas.push_back(milestone);
    }
  }
}

Milestone FeatureMilestoneDataCollection::Find(int id) const {
  const auto found = std::ranges::find(_milestoneDatas, id, &FeatureMilestoneData::Id);
  return found == _milestoneDatas.end() ? nullptr : *found;
}

// Because of the fallback, the result can have another Id than the one asked for. Code that needs
// an exact match has to use Find or compare the Id.
Milestone FeatureMilestoneDataCollection::GetMilestone(int id) const {
  if (Milestone milestone = Find(id)) return milestone;
  LogE(Engine::Format("Milestone id {0} does NOT exist. Returning another in place", id));
  return _milestoneDatas.empty() ? nullptr : _milestoneDatas.front();
}

std::vector<Milestone> FeatureMilestoneDataCollection::GetMilestones(const std::vector<int>& ids) const {
  std::vector<Milestone> milestones;
  for (const int id : ids) {
    // Null comes back only from an empty collection. Repeated ids are not filtered, and two
    // unknown ids both add the first milestone.
    if (Milestone milestone = GetMilestone(id)) milestones.push_back(std::move(milestone));
  }
  // Ascending goals are what the binary search in FeatureMilestonesManager relies on. Being
  // stable, the sort leaves milestones with equal goals in the order of the ids.
  std::ranges::stable_sort(milestones, {}, &FeatureMilestoneData::Goal);
  return milestones;
}

}  // namespace Zelkin
