/*
 * Answers the player's input with sound and haptics. For a selected letter only the haptic is
 * played here, and the name of the sound is returned for the caller to play; for a checked word
 * both are played.
 */
#include "game/ui/feedback/audio_ids.h"

#include "engine/sound/sounds.h"
#include "game/model/words/word_validation.h"

namespace Zelkin {

const char* AudioIds::GetSelectSoundGivenIndex(int index) {
  static constexpr const char* kRising[] = {kSfxLetterSelect01, kSfxLetterSelect02, kSfxLetterSelect03,
                                            kSfxLetterSelect04, kSfxLetterSelect05, kSfxLetterSelect06,
                                            kSfxLetterSelect07};
  Engine::Sounds::Get().Feel(Engine::Haptic::Selection);
  // Index 1 gives the first sound and 7 the seventh. Everything else, 0 and negatives included,
  // gives the eighth.
  return index >= 1 && index <= std::ssize(kRising) ? kRising[index - 1] : kSfxLetterSelect08;
}

void AudioIds::GetAudioAndHapticFeedback(ConnectActionStatus actionStatus) {
  using enum ConnectActionStatus;
  using Engine::Haptic;
  const auto play = [](const char* sound, Haptic haptic) {
    Engine::Sounds::Get().Play(sound);
    Engine::Sounds::Get().Feel(haptic);
  };
  // There is no default case, so a compiler with switch warnings on can point out a status added
  // later.
  switch (actionStatus) {
    case CORRECT_WORD:
      return play(kSfxPositive, Haptic::Success);
    case CORRECT_BONUS_WORD:
      return play(kSfxBonusWordStart, Haptic::Success);
    case ALREADY_FOUND_WORD:
    case ALREADY_FOUND_BONUS_WORD:
      return play(kBtnClose, Haptic::Failure);
    case WRONG_WORD:
      return play(kBtnMain, Haptic::Failure);
    case NOTHING:
      return;
  }
}

}  // namespace Zelkin
