/*
 * Fills the trivia settings from the configuration: global values, questions, tables of rounds,
 * milestones and the texts of the event. The order matters, because the event names its milestones
 * by id and these are looked up in the collection built just before. Preloading uses what was read
 * here, so the configuration has to be set first.
 */
#include "game/trivia/config/trivia_config.h"

#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/core/services/services.h"
#include "game/features/milestones/feature_milestone_data.h"

namespace Zelkin {

using Veltrane::AttrDic;

void TriviaFeatureActiveEventModel::SetConfig(const AttrDic& row) {
  TidEventTitle = row["tid_event_title"].ToString();
  MainScreenDesc = row["main_screen_desc"].ToString();
  for (const auto& [language, info] : row["levels_info"].AsDic()) {
    LevelsInfo.Set(language, {language, info["bucket"].ToString(), info["letters"].ToInt()});
  }
  for (const auto& [currency, amount] : row["cost_continue"].AsDic()) {
    // There is one cost only, so with several currencies the last one listed counts.
    CostContinue = Veltrane::CurrencyValue(currency, amount.ToLong());
  }
  CurrencyIcon = row["currency_icon"].ToString();
  Milestones = row["milestones"].AsList().ToList<int>();
}

void TriviaConfig::SetConfig(const AttrDic& config) {
  const AttrDic section = config["trivia"].AsDic();
  Globals = GlobalsConfigParser::ParseGlobalJson(section["globals"]);
  TimeLeftRedSeconds = GlobalsConfigParser::GetGlobalOrDefaultValue(Globals, "time_left_red_seconds", 10);
  TimeLeftWarningSfxSeconds = GlobalsConfigParser::GetGlobalOrDefaultValue(Globals, "time_left_warning_sfx_seconds", 5);

  LevelModelCollection = std::make_shared<TriviaLevelModelCollection>(section);
  // Tables of an earlier configuration must not outlive it, as the loop only adds or replaces.
  _triviaBucketCollection.clear();
  for (const auto& [key, rows] : section) {
    // The key is kept whole, prefix included, and GetBucketCollection expects it that way.
    if (key.starts_with("bucket_levels_")) _triviaBucketCollection.Set(key, TriviaBucketCollection(rows));
  }
  FeatureMilestoneDataCollection =
      std::make_shared<Zelkin::FeatureMilestoneDataCollection>(section["milestones"].AsList());

  const AttrDic event = section["config"].AsList()[0].AsDic();
  // Starts afresh, or languages missing from the new event would remain from the old one.
  TriviaFeatureActiveEventModel = {};
  TriviaFeatureActiveEventModel.SetConfig(event);
  FeatureTutorialModel.SetConfig(event);
  Milestones = FeatureMilestoneDataCollection->GetMilestones(TriviaFeatureActiveEventModel.Milestones);
}

void TriviaConfig::PreDownloadAssets() const {
  LevelModelCollection->PreDownloadPictures();
  Veltrane::Services::Get().Resolve<Veltrane::AssetBundleManager>()->DownloadPngAsyncRequestAndForget(
      TriviaFeatureActiveEventModel.CurrencyIcon);
  for (const Milestone& milestone : Milestones) milestone->PreDownloadAssets();
}

}  // namespace Zelkin
