/*
 * Shows granted rewards to the player by kind; nothing here grants one. A currency is raised as a
 * ViewCurrencyRewardEvent, a currency set is split and handed part by part to the currency
 * displayer, and a pack is pushed as a screen of its own that receives the pack's rewards.
 */
#include "framework/economy/rewards/feedback_displayers.h"

#include "framework/economy/feedback/feedback_events.h"
#include "framework/economy/rewards/rewards_received_screen_controller.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void CurrencyFeedbackDisplayer::Describe(Engine::TypeBuilder<CurrencyFeedbackDisplayer>& type) {
  type.Required(&CurrencyFeedbackDisplayer::_gameEventDispatcher);
}

Engine::Task<> CurrencyFeedbackDisplayer::DisplayTyped(const CurrencyReward& reward,
                                                       Engine::Ref<Engine::Transform> source, std::string tag) {
  // Callers without a tag get the HUD tag; TryDisplayFeedback, for one, passes an empty string.
  if (tag.empty()) tag = ViewCurrencyRewardEvent::HudTag;
  _gameEventDispatcher->Raise(ViewCurrencyRewardEvent(reward, source.Get(), tag));
  co_return;
}

void CurrencySetFeedbackDisplayer::Describe(Engine::TypeBuilder<CurrencySetFeedbackDisplayer>& type) {
  type.Required(&CurrencySetFeedbackDisplayer::_currencyFeedbackDisplayer);
}

Engine::Task<> CurrencySetFeedbackDisplayer::DisplayTyped(const CurrencySetReward& reward,
                                                          Engine::Ref<Engine::Transform> source, std::string tag) {
  std::vector<Engine::Task<>> parts;
  // Source and tag go on unchanged, so an empty tag is replaced by the displayer that takes the
  // part. A set of three currencies gives three tasks, joined into the one returned.
  for (const auto& part : reward.Flatten()) {
    parts.push_back(_currencyFeedbackDisplayer->DisplayFeedback(part, source, tag));
  }
  return WhenAll(std::move(parts));
}

Engine::Task<> PackFeedbackDisplayer::DisplayTyped(const PackReward& pack, Engine::Ref<Engine::Transform> source,
                                                   std::string) {
  if (!RewardsReceivedScreenPrefab) {
    LogW("Trying to display PackFeedback but the RewardsScreen is null. Check the EconomyComponentInstaller");
    co_return;
  }
  // Holds its own copies, so the callback does not lean on the pack. Init has to happen here,
  // because the controller builds its entries from these rewards in OnStart.
  const auto onCreated = [rewards = pack.Rewards, source](UIScreen& screen) {
    if (auto* controller = screen.Host().GetComponent<RewardsReceivedScreenController>()) {
      return controller->Init(rewards, source.Get());
    }
    LogE("RewardsReceivedScreenPrefab controller not found");
    Engine::Destroy(&screen.Host());
  };
  UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(RewardsReceivedScreenPrefab.Get(), false, onCreated);
}

}  // namespace Veltrane
