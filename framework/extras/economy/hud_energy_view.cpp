/*
 * Shows one energy and keeps it current between notifications. Values arrive through Load, either
 * from the view's own subscription or from another caller, and Load chooses between showing the
 * total at once and counting up to it. It then starts a single Run coroutine, which does any
 * counting and afterwards refreshes once a second. Both ways draw through UpdateAmounts, which
 * sets the text, the bar and the timer. Reward and cost events spawn effects, and the callbacks of
 * those effects release the trigger that a waiting count depends on.
 */
#include "framework/extras/economy/hud_energy_view.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/animation/tween_animation.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/slider.h"
#include "framework/core/appevents/app_events.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "framework/ui/widgets/ui_glow_control.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {

std::string HexOf(Engine::Color color) {
  // Clamping keeps each channel to two digits: 1.2 would become 306, which is 132 in hexadecimal.
  // A share of 0.5 rounds to 128 and is written as 80.
  const auto byte = [](float share) { return std::lround(std::clamp(share, 0.0f, 1.0f) * 255); };
  return Engine::Format("{0:X2}{1:X2}{2:X2}{3:X2}", byte(color.R), byte(color.G), byte(color.B), byte(color.A));
}

}  // namespace

void HudEnergyView::Describe(Engine::TypeBuilder<HudEnergyView>& type) {
  type.Base<Engine::Component>()
      .Field("energy", &HudEnergyView::_energyReference)
      .Field("energyIcon", &HudEnergyView::_energyIcon)
      .Field("energySlider", &HudEnergyView::_energySlider)
      .Field("energyText", &HudEnergyView::_energyText)
      .Field("timer", &HudEnergyView::_timer)
      .Field("timeText", &HudEnergyView::_timeText)
      .Field("energyRewardFeedback", &HudEnergyView::_energyRewardFeedback)
      .Field("energyCostFeedback", &HudEnergyView::_energyCostFeedback)
      .Field("countingCurve", &HudEnergyView::_countingCurve)
      .Field("displayValue", &HudEnergyView::_displayValue)
      .Field("displayMaxValue", &HudEnergyView::_displayMaxValue)
      .Field("displayTime", &HudEnergyView::_displayTime)
      .Field("normalColor", &HudEnergyView::_normalColor)
      .Field("surplusEnergyColor", &HudEnergyView::_surplusEnergyColor)
      .Optional(&HudEnergyView::_energyProvider)
      .Optional(&HudEnergyView::_appEvents)
      .Required(&HudEnergyView::_gameEventDispatcher)
      .Operation("OnInteractEnergyButton", &HudEnergyView::OnInteractEnergyButton);
  CountingTrigger::DescribeIn(type, &HudEnergyView::_trigger);
}

EnergySet* HudEnergyView::PlayerEnergy() const {
  return _energyProvider ? _energyProvider->Energy() : nullptr;
}

const EnergyValue* HudEnergyView::PlayerValue() const {
  const EnergySet* set = PlayerEnergy();
  return set ? (*set)[_energyReference] : nullptr;
}

// Loads the current value right after subscribing, since the set may have been filled before. If
// the template names no energy and nothing was loaded yet, the lookup may find nothing, and Load
// ignores null.
void HudEnergyView::OnStart() {
  if (EnergySet* set = PlayerEnergy()) {
    set->Modified += Engine::Method<&HudEnergyView::UpdateEnergySet>(this);
    UpdateEnergySet(*set);
  }
  if (_appEvents) _appEvents->WasOnBackground().Add(0, Engine::Method<&HudEnergyView::UpdateUI>(this));
  _listeners = GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<EnergyRewardEvent>(Engine::Method<&HudEnergyView::OnReward>(this));
  _listeners.Register<EnergyCostEvent>(Engine::Method<&HudEnergyView::OnCost>(this));
}

// Does nothing before the first disabling; until then OnStart takes care of the first load.
void HudEnergyView::OnEnable() {
  if (EnergySet* set = _dirty ? PlayerEnergy() : nullptr) UpdateEnergySet(*set);
}

// The coroutine is stopped, so the counting flag must be cleared with it. Left set, it would make
// Load ignore an equal value and keep the energy button blocked.
void HudEnergyView::OnDisable() {
  StopAllCoroutines();
  _isCounting = false;
  _dirty = true;
}

void HudEnergyView::OnDestroy() {
  if (_appEvents) _appEvents->WasOnBackground().Remove(Engine::Method<&HudEnergyView::UpdateUI>(this));
}

// Counts up only for a real gain on an active view. The first value, a loss and an unchanged total
// are shown at once.
void HudEnergyView::Load(const EnergyValue* value) {
  if (!value) return;
  const std::int64_t now = TimeUtils::Timestamp();
  // One change can arrive both from the view's own subscription and from its owner. In a gain from
  // 3 to 8 the first call sets the total to 8; a second would take 8 as already shown and cut the
  // counting short.
  if (_isCounting && _energyValue == *value) return;  // told twice of one gain
  // A tick that came since the last refresh is no gain to celebrate.
  const std::int64_t shown = _energyValue ? std::max(_totalTicks, _energyValue->TotalTicks(now)) : -1;
  _energyValue = *value;
  if (_energyReference.IsEmpty()) _energyReference = value->Energy;
  // Compares addresses, not contents: only the entry in the player's own set qualifies. The energy
  // reference has to be set first, because PlayerValue looks the entry up by it.
  _isPlayers = value == PlayerValue();
  if (_energyIcon && value->Config()) _energyIcon->Sprite = value->Config()->Icon();

  // Ends the previous Run, so that two loops never draw at the same time.
  StopAllCoroutines();
  _totalTicks = value->TotalTicks(now);
  _isCounting = shown >= 0 && shown < _totalTicks && IsActiveAndEnabled();
  if (!_isCounting) UpdateUI();
  // An inactive view gets no coroutine; OnEnable loads the value again after a disabling and
  // starts one then.
  if (IsActiveAndEnabled()) StartCoroutine(Run(shown));
}

// The refresh loop has no end of its own and runs until Load or OnDisable stops it.
Engine::Routine HudEnergyView::Run(std::int64_t shownTicks) {
  if (_isCounting) {
    const Engine::Callback<void(std::int64_t)> show = Engine::Method<&HudEnergyView::ShowCounted>(this);
    // Until the trigger is released the old amount stays on display, because Load skipped its own
    // update. The number thus starts to move when the effect arrives.
    co_yield _trigger.Wait();
    co_yield CountAlong(_countingCurve, shownTicks, _totalTicks, show);
    // Cleared before the final update, so the next equal value is loaded normally and the button
    // works again.
    _isCounting = false;
    UpdateUI();
  }
  for (;;) {
    co_yield Engine::Routine::RealSeconds{1};
    UpdateUI();
  }
}

// A value without a configuration has a cap of 0, which leaves the bar empty and hides the timer.
std::int64_t HudEnergyView::Cap() const {
  return _energyValue && _energyValue->Config() ? _energyValue->Config()->Cap() : 0;
}

void HudEnergyView::ShowCounted(std::int64_t ticks) {
  UpdateAmounts(ticks, Cap(), TimeUtils::Timestamp());
}

void HudEnergyView::UpdateUI() {
  if (!_energyValue) return;
  // Copies the player's entry again, as it may have changed silently. A value from elsewhere is
  // kept as loaded and only counted up to the present time.
  if (const EnergyValue* value = _isPlayers ? PlayerValue() : nullptr) _energyValue = *value;
  _totalTicks = _energyValue->TotalTicks(TimeUtils::Timestamp());
  ShowCounted(_totalTicks);
}

void HudEnergyView::UpdateAmounts(std::int64_t totalTicks, std::int64_t cap, std::int64_t nowTimestamp) {
  SetAmountText(totalTicks, cap);
  SetEnergySlider(cap > 0 ? static_cast<float>(totalTicks) / static_cast<float>(cap) : 0);
  SetTimer(nowTimestamp, totalTicks, cap);
}

// Only the tick count takes the surplus color; the cap after it keeps the label's normal color.
// With 12 ticks and a cap of 10, the 12 is green by default and the /10 is not. Exactly 10 is no
// surplus.
void HudEnergyView::SetAmountText(std::int64_t totalTicks, std::int64_t cap) {
  if (!_energyText) return;
  _energyText->Host().SetActive(_displayValue);
  _energyText->Color = _normalColor;
  _energyText->SetText(Engine::Format("<color=#{0}>{1}</color>{2}",
                                      HexOf(totalTicks > cap ? _surplusEnergyColor : _normalColor), totalTicks,
                                      _displayMaxValue ? Engine::Format("/{0}", cap) : ""));
}

void HudEnergyView::SetEnergySlider(float fill) {
  // A surplus of 12 over a cap of 10 gives 1.2, which is shown as a full bar.
  if (_energySlider) _energySlider->SetValue(std::clamp(fill, 0.0f, 1.0f));
}

// The countdown appears only below the cap and with a positive interval. The text is left
// untouched while it is hidden.
void HudEnergyView::SetTimer(std::int64_t nowTimestamp, std::int64_t totalTicks, std::int64_t cap) {
  const std::int64_t interval = _energyValue ? _energyValue->RefreshIntervalInSeconds(1) : 0;
  const bool regenerates = totalTicks < cap && interval > 0;
  if (_timer) _timer->SetActive(regenerates && _displayTime);
  if (!regenerates || !_timeText) return;
  std::int64_t seconds = _energyValue->NextNormalTickIntervalInSeconds(nowTimestamp);
  // At the very moment of a tick the wait is 0, so the full interval to the following one is shown
  // instead.
  if (seconds == 0) seconds = interval;
  // Minutes are not split into hours: 125 seconds read 2:05 and 3725 read 62:05.
  _timeText->SetText(Engine::Format("{0:0}:{1:00}", seconds / 60, seconds % 60));
}

void HudEnergyView::OnInteractEnergyButton() {
  if (_isCounting || !UIScreenManagerHandler::IsAtRest()) return;
  _gameEventDispatcher->Raise(NeedEnergyEvent("PURCHASE ENERGY"));
}

// Falls back to the view's own transform when there is no icon, so effects always have a position.
// ParticlesSource uses the same point.
std::shared_ptr<IPositionProvider> HudEnergyView::ParticlesTarget() {
  return std::make_shared<TransformPositionProvider>(_energyIcon ? &_energyIcon->Transform() : &Transform());
}

void HudEnergyView::OnReward(const EnergyRewardEvent& event) {
  if (event.Amount <= 0 || !_energyRewardFeedback) return;
  _energyRewardFeedback->Spawn(*this).Init(event.Amount, event.StartPosition, *this,
                                           Engine::Method<&HudEnergyView::OnFeedbackEffectFinished>(this));
}

// Here the effect starts at this view and flies to the event's target, the reverse of OnReward.
// Both report their end through the same callback.
void HudEnergyView::OnCost(const EnergyCostEvent& event) {
  if (event.Amount <= 0 || !_energyCostFeedback) return;
  _energyCostFeedback->Spawn(*this).Init(event.Amount,
                                         std::make_shared<TransformPositionProvider>(event.TargetTransform.Get()),
                                         *this, Engine::Method<&HudEnergyView::OnFeedbackEffectFinished>(this));
}

void HudEnergyView::OnFeedbackEffectFinished() {
  _gameEventDispatcher->Raise(HudEnergyFeedbackFinishedEvent(_energyReference));
}

}  // namespace Veltrane
