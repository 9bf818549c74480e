/*
 * Chooses how a step of a combo looks and sounds: colour, effect, text and sound each come from a
 * list, read by combo number through EntryFor, so the lists may differ in length. An effect stays
 * until the next step or a stop, while a message removes its own object once its animation
 * completes.
 */
#include "game/board/combo/combo_messages_controller.h"

#include <algorithm>
#include <array>

#include "engine/sound/sounds.h"
#include "game/board/feedback/message_system_controller.h"
#include "game/board/travel/transform_fx_extension.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

namespace {

constexpr std::array kComboSounds{AudioIds::kSfxCombo01, AudioIds::kSfxCombo02, AudioIds::kSfxCombo03,
                                  AudioIds::kSfxCombo04, AudioIds::kSfxCombo05, AudioIds::kSfxCombo06};

// Combo 1 is the first entry. With six entries, combos 6 and 9 both give the sixth, and 0 gives
// the first. An empty list yields a default value, as the clamp needs an upper bound of at least
// 1.
template <class List>
typename List::value_type EntryFor(int combo, const List& list) {
  if (list.empty()) return {};
  return list[std::clamp(combo, 1, static_cast<int>(list.size())) - 1];
}

}  // namespace

void ComboColorController::Describe(Engine::TypeBuilder<ComboColorController>& type) {
  type.Base<Component>().Field("comboColors", &ComboColorController::_comboColors);
}

Engine::Color ComboColorController::GetComboColor(int combo) const {
  return EntryFor(combo, _comboColors);
}

void ComboFxController::Describe(Engine::TypeBuilder<ComboFxController>& type) {
  type.Base<Component>()
      .Field("container", &ComboFxController::_container)
      .Field("fxPrefabs", &ComboFxController::_fxPrefabs);
}

void ComboFxController::OnCombo(int combo) {
  Stop();
  _currentFx = TransformFxExtension::InstantiateFx(_container.Get(), EntryFor(combo, _fxPrefabs).Get(), -1, true);
}

void ComboFxController::Stop() {
  // Resets also arrive when no effect is showing, so an empty member is normal. It is emptied here
  // so that a second stop does not destroy the same effect again.
  if (const auto fx = std::exchange(_currentFx, nullptr)) Engine::Destroy(&fx->Host());
}

void ComboMessagesController::Describe(Engine::TypeBuilder<ComboMessagesController>& type) {
  type.Base<Component>()
      .Field("messages", &ComboMessagesController::_messages)
      .Field("comboColorController", &ComboMessagesController::_comboColorController);
}

void ComboMessagesController::Animate(int combo) {
  constexpr float kStayTime = 0.3f;
  Engine::Sounds::Get().Play(EntryFor(combo, kComboSounds));
  // The callback is tied to this component because ComboController may destroy the message before
  // its animation is over.
  Host()
      .Need<MessageSystemController>()
      .Animate(EntryFor(combo, _messages), {}, _comboColorController->GetComboColor(combo), kStayTime)
      .OnComplete(Engine::Tied(this, [this] { Engine::Destroy(&Host()); }));
}

}  // namespace Zelkin
