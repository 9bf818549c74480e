/*
 * Opens the popup that lists a level's bonus words and fills it once. Instance loads and pushes
 * the screen, and the callback given to PushAndShow hands the game to Init on the screen's
 * controller. Init takes the words from the game, and the tier and progress from BonusWordManager.
 * It subscribes to nothing, so a word found later shows up only after another Init.
 */
#include "game/features/bonuswords/bonus_word_popup_controller.h"

#include <cmath>

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/model/config/bonus_word_rewards_collection_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

using Veltrane::Services;

void BonusWordPopupController::Describe(Engine::TypeBuilder<BonusWordPopupController>& type) {
  using Self = BonusWordPopupController;
  type.Base<Component>()
      .Field("wordsDiscovered", &Self::_wordsDiscovered)
      .Field("rewardAmount", &Self::_rewardAmount)
      .Field("rewardImage", &Self::_rewardImage)
      .Field("progressText", &Self::_progressText)
      .Field("slider", &Self::_slider)
      .Field("noWords", &Self::_noWords)
      .Field("tier", &Self::_tier)
      .Operation("OnClose", &Self::OnClose);
}

// The callback keeps a weak Ref and tests it, so a game destroyed before the screen is ready
// leaves the popup unfilled.
void BonusWordPopupController::Instance(GameplayWordQuestions* wordStackGameManager) {
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      Veltrane::UIScreen::Load("Screens/BonusWord/BonusWordPopup"), true,
      [rules = Engine::Ref(wordStackGameManager)](Veltrane::UIScreen& screen) {
        if (rules) screen.Host().Need<BonusWordPopupController>().Init(*rules);
      });
}

void BonusWordPopupController::Init(const GameplayWordQuestions& wordStackGameManager) {
  std::string words;
  for (const std::string& word : wordStackGameManager.GetBonusWords()) words += "   " + word;
  // Must come before the move below, which takes the text out of the string.
  _noWords->SetActive(words.empty());
  _wordsDiscovered->SetText(std::move(words));

  const BonusWordManager& manager = *Services::Get().Resolve<BonusWordManager>();
  const BonusWordRewardData* tier = manager.CurrentBonusWordData();
  _tier->SetActive(tier != nullptr);
  if (!tier) return;
  GameEconomyConfig& economy = *Services::Get().Resolve<GameDataProxy>()->Config()->Economy;
  // One image and one label serve the whole reward: a later currency overwrites an earlier one,
  // and a currency without a config is skipped.
  for (const Veltrane::CurrencyValue& value : tier->Rewards->Currency) {
    const GameCurrencyConfig* currency = economy.TryGetCurrencyReward(value.Currency.Id());
    if (!currency) continue;
    _rewardImage->Sprite = currency->Icon();
    _rewardImage->SetEnabled(_rewardImage->Sprite != nullptr);
    _rewardAmount->SetText(Engine::ToText(value.Amount));
  }
  _slider->SetValue(manager.BonusWordProgress());
  // Progress is a fraction of the tier, so the count is worked back from it. Rounding matters: for
  // 3 of 7 a product of 2.9999 still gives 3, where a cast would give 2.
  const auto found = std::lround(manager.BonusWordProgress() * static_cast<float>(tier->AmountBonusWords));
  _progressText->SetText(Engine::Format("{0} / {1}", found, tier->AmountBonusWords));
}

void BonusWordPopupController::OnClose() {
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
