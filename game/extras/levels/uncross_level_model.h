#pragma once

#include <string>
#include <vector>

#include "framework/economy/models/reward.h"
#include "framework/gamedata/config/base_config.h"

namespace Zelkin {

/// An uncrossed level as a row of tabular configuration.
class UncrossLevelModel final : public Veltrane::BaseConfig, public Veltrane::IIdentifiedItem {
 public:
  static void Describe(Engine::TypeBuilder<UncrossLevelModel>& type);

  UncrossLevelModel() = default;
  UncrossLevelModel(int level, std::string title, std::vector<std::string> words, std::vector<std::string> letters,
                    bool isHorizontal);

  std::string GetId() const override { return Id; }
  std::string ToString() const;

  std::string Id, Title;
  bool IsHorizontal = false;
  std::vector<std::string> Letters{""}, WordList{""};
  std::shared_ptr<Veltrane::CurrencySetReward> Rewards = std::make_shared<Veltrane::CurrencySetReward>();
};

}  // namespace Zelkin
