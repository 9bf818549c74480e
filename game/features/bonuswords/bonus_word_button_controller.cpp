/*
 * Shows bonus word progress on a button and animates each new word into it. When the manager
 * reports a word, copies of its tiles fly to the button, each landing refreshes the counter, and
 * after the last one the coins leave if the word filled the tier. _pendingRewards ties this to the
 * manager, which pays at once while the view catches up later. Init must have supplied the view
 * model before words can fly.
 */
#include "game/features/bonuswords/bonus_word_button_controller.h"

#include "engine/motion/animation/animator.h"
#include "engine/motion/transform_tweens.h"
#include "engine/sound/sounds.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/core/services/services.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/features/bonuswords/bonus_word_popup_controller.h"
#include "game/features/boosts/game_view_model.h"
#include "game/features/rewards/coin_fly_controller.h"
#include "game/model/validation/bonus_word_rule.h"
#include "game/model/words/word_validation.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/words/flying_tile.h"

namespace Zelkin {

using Engine::Method;
using Engine::Routine;
using Veltrane::Services;

void BonusWordButtonController::Describe(Engine::TypeBuilder<BonusWordButtonController>& type) {
  using Self = BonusWordButtonController;
  type.Base<Component>()
      .Field("circleFiller", &Self::_circleFiller)
      .Field("amountLabel", &Self::_amountLabel)
      .Field("animator", &Self::_animator)
      .Field("canvasGroup", &Self::_canvasGroup)
      .Field("coinFlyVFX", &Self::_coinFlyVFX)
      .Field("letterColor", &Self::_letterColor)
      .Required(&Self::_bonusWordManager)
      .Operation("OnPressBonusWordsButton", &Self::OnPressBonusWordsButton);
}

void BonusWordButtonController::OnAwake() {
  _bonusWordManager->OnWordFound += Method<&BonusWordButtonController::OnWordFound>(this);
  _bonusWordManager->OnWordFoundDuplicate += Method<&BonusWordButtonController::OnWordFoundDuplicateBonusWord>(this);
  // The manager asks this while claiming, after OnWordFound has raised the count for the same
  // word. It therefore holds its gold counter back only if this button has taken on a reward.
  _bonusWordManager->WillShowReward = Engine::Tied(this, [this] { return _pendingRewards > 0; });
}

void BonusWordButtonController::OnDisable() {
  for (const auto& letter : std::exchange(_flyingLetters, {})) Engine::Destroy(letter.Get());
  // These rewards are already in the inventory but their coins won't fly now, so the gold counter
  // that was held back for them is refreshed here.
  if (std::exchange(_pendingRewards, 0) > 0) CoinFlyController::UpdateTopBarCurrencyCounter();
}

void BonusWordButtonController::OnDestroy() {
  if (!_bonusWordManager) return;
  _bonusWordManager->OnWordFound -= Method<&BonusWordButtonController::OnWordFound>(this);
  _bonusWordManager->OnWordFoundDuplicate -= Method<&BonusWordButtonController::OnWordFoundDuplicateBonusWord>(this);
}

void BonusWordButtonController::Init(GameplayWordQuestions* wordStackGameManager, IGameViewModel* gameViewModel) {
  _wordStackGameManager = wordStackGameManager;
  _gameViewModel = gameViewModel;
  Host().SetActive(false);
  UpdateCounter();
}

Routine BonusWordButtonController::TransitionIn(float delay) {
  if (!BonusWordRule::IsUnlocked()) co_return;
  co_yield Routine::Seconds{delay};
  Host().SetActive(true);
  UpdateCounter();
  // Sets the starting point of both tweens, so the button grows from 0.4 to full size and fades in
  // from clear within 0.2 seconds.
  Transform().SetLocalScale(TRANSITION_IN_SCALE);
  _canvasGroup->Alpha = 0;
  Engine::ScaleTo(Transform(), 1, BACKGROUND_IN_DURATION);
  Engine::FadeTo(*_canvasGroup, 1, BACKGROUND_IN_DURATION);
}

Routine BonusWordButtonController::TransitionOut(float delay) {
  co_yield Routine::Seconds{delay};
  Engine::ScaleTo(Transform(), TRANSITION_IN_SCALE, BACKGROUND_IN_DURATION);
  Engine::FadeTo(*_canvasGroup, 0, BACKGROUND_IN_DURATION);
  // The tweens only start above; without this wait the button would vanish before they could be
  // seen.
  co_yield Routine::Seconds{BACKGROUND_IN_DURATION};
  Host().SetActive(false);
}

void BonusWordButtonController::UpdateCounter() {
  if (!_bonusWordManager || !_wordStackGameManager) return;
  // The claim has already reset the manager's count, so a pending reward keeps the ring full until
  // its coins leave. Otherwise the fifth word of a tier of five would show an empty ring while its
  // letters are still flying.
  _circleFiller->SetFillAmount(_pendingRewards > 0 ? 1 : _bonusWordManager->BonusWordProgress());
  _amountLabel->SetText(Engine::ToText(_wordStackGameManager->GetBonusWords().size()));
}

void BonusWordButtonController::PlayButtonAnim(State state) {
  if (IsActiveAndEnabled()) _animator->SetTrigger(state == State::CORRECT_BONUS_WORD ? "Correct" : "Duplicate");
}

void BonusWordButtonController::OnPressBonusWordsButton() {
  if (_wordStackGameManager) BonusWordPopupController::Instance(_wordStackGameManager.Get());
}

void BonusWordButtonController::OnWordFound(const std::string&, const std::vector<Engine::Vec2Int>& selectedtilesPos,
                                            bool canClaimBonusWord, const Veltrane::CurrencySetReward*) {
  if (!IsActiveAndEnabled() || !_gameViewModel) return;
  // Counted here and not in the routine, because the manager asks WillShowReward as soon as this
  // event returns. An inactive button has left above and promises no coins.
  if (canClaimBonusWord) ++_pendingRewards;
  StartCoroutine(Fly(_gameViewModel->GetListLettersByPos(selectedtilesPos), canClaimBonusWord));
}

Routine BonusWordButtonController::Fly(std::vector<Engine::SceneObject*> tiles, bool canClaimBonusWord) {
  std::vector<Engine::Tween> flights;
  // All copies are made before the first yield, so the raw tile pointers aren't needed in later
  // frames.
  for (const Engine::SceneObject* tile : tiles) flights.push_back(SendLetter(*tile));
  const auto hasLanded = [](const Engine::Tween& flight) { return !flight.IsActive(); };
  // Waits for the first landing, so the sound and the callback come once a word and not once a
  // letter. Without any tiles it goes on after one frame.
  do {
    co_yield Routine::NextFrame{};
  } while (!flights.empty() && std::ranges::none_of(flights, hasLanded));
  Engine::Sounds::Get().Play(AudioIds::kSfxBonusWordEnd);
  _bonusWordManager->OnBonusWordAnimCompletedCallback();

  while (!std::ranges::all_of(flights, hasLanded)) co_yield Routine::NextFrame{};
  // With no flights the wait above ends at once, so the pending reward is still settled.
  if (canClaimBonusWord) ShowRewardAnimation();
}

Engine::Tween BonusWordButtonController::SendLetter(const Engine::SceneObject& tile) {
  const Engine::Ref<Engine::SceneObject> copy = &Engine::Instantiate(tile, &FlyingTile::FlightLayer(*this));
  _flyingLetters.push_back(copy);
  if (auto* letter = copy->GetComponent<FlyingTile>()) letter->HideBackground();
  for (Engine::Label* label : copy->GetComponentsInChildren<Engine::Label>()) label->Color = _letterColor;
  copy->GetOrAddComponent<Engine::CanvasGroup>().BlocksRaycasts =
      false;  // it must not be taken for a tile of the board

  const Engine::Vec3 from = tile.Transform().Position(), to = Transform().Position();
  copy->Transform().SetPosition(from);
  // The copy has a different parent, so the old parent's scale is multiplied in to keep its size:
  // a tile of scale 1 under a parent of 0.8 starts at 0.8.
  copy->Transform().SetLocalScale(tile.Transform().LocalScale() * tile.Transform().Parent()->LocalScale().X);
  // Distance over speed: 5 units at 1.25 a second take 4 seconds, so nearer letters land first.
  const float duration = Engine::Distance(from, to) / BONUS_WORD_FLY_DURATION;
  Engine::ScaleTo(copy->Transform(), 0.5f, duration).SetEase(Engine::Ease::InBack);
  return Engine::MoveTo(copy->Transform(), to, duration)
      .SetEase(Engine::Ease::InBack)
      .OnComplete(Engine::Tied(this, [this, copy] {
        UpdateCounter();
        PlayButtonAnim(State::CORRECT_BONUS_WORD);
        Engine::Destroy(copy.Get());
      }));
}

void BonusWordButtonController::ShowRewardAnimation() {
  // Must precede the update, so that the ring can drop to the new tier's progress. It stays full
  // if another reward is still waiting.
  --_pendingRewards;
  UpdateCounter();
  CoinFlyController::Launch(*_coinFlyVFX, Transform());
}

}  // namespace Zelkin
