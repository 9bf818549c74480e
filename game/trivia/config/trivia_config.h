#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/economy/currency/currency_value.h"
#include "game/model/config/globals_config_parser.h"
#include "game/trivia/config/trivia_bucket.h"
#include "game/trivia/config/trivia_level_model_collection.h"
#include "game/ui/tutorial/popup/feature_tutorial_model.h"

namespace Zelkin {

class FeatureMilestoneData;
class FeatureMilestoneDataCollection;

struct TriviaLevelsLanguageInfo {
  std::string Language;
  std::string BucketConfigId;  // the key of its table of rounds
  int MaxLetters = 0;          // every wheel is filled up to this many
};

/// The event's texts and settings.
struct TriviaFeatureActiveEventModel {
  void SetConfig(const Veltrane::AttrDic& row);

  std::string TidEventTitle, MainScreenDesc;
  Engine::OrderedMap<std::string, TriviaLevelsLanguageInfo> LevelsInfo;
  Veltrane::CurrencyValue CostContinue;  // of a new question after the time ran out
  std::string CurrencyIcon;
  std::vector<int> Milestones;  // ids
};

/// The section "trivia" of the configuration. The content maker writes the built-in one from content/levels/trivia.json.
class TriviaConfig {
 public:
  /// From the document's "config".
  void SetConfig(const Veltrane::AttrDic& config);
  /// Starts loading the pictures of questions, milestones and their wheels, and does not wait for them.
  void PreDownloadAssets() const;

  /// Null for an unknown key.
  const TriviaBucketCollection* GetBucketCollection(const std::string& key) const {
    return _triviaBucketCollection.Find(key);
  }

  std::shared_ptr<TriviaLevelModelCollection> LevelModelCollection;
  std::shared_ptr<Zelkin::FeatureMilestoneDataCollection> FeatureMilestoneDataCollection;
  std::vector<std::shared_ptr<const FeatureMilestoneData>> Milestones;  // those that the event uses, by goal
  Zelkin::TriviaFeatureActiveEventModel TriviaFeatureActiveEventModel;
  Zelkin::FeatureTutorialModel FeatureTutorialModel;
  GlobalsMap Globals;
  int TimeLeftRedSeconds = 10, TimeLeftWarningSfxSeconds = 5;

 private:
  Engine::OrderedMap<std::string, TriviaBucketCollection> _triviaBucketCollection;
};

}  // namespace Zelkin
