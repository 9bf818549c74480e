/*
 * Keeps two on/off switches in the device's preferences and turns them into mixer volumes. A
 * setter writes its switch first and then applies it, while at start a coroutine applies both
 * stored switches. Muting silences both channels without writing anything. All of these paths end
 * in Apply, which walks the configured mixers.
 */
#include "game/screens/settings/audio_settings_screen_manager.h"

#include "engine/files/preferences.h"
#include "engine/sound/audio_mixer.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Zelkin {

namespace {

bool ReadSwitch(const char* key) {
  // A key that was never written reads as 1, so both switches start out on.
  return Engine::Preferences::Get().Integer(key, 1) == 1;
}

void WriteSwitch(const char* key, bool isOn) {
  Engine::Preferences::Get().SetInteger(key, isOn ? 1 : 0);
  Engine::Preferences::Get().Flush();
}

}  // namespace

void AudioMixerConfig::Describe(Engine::TypeBuilder<AudioMixerConfig>& type) {
  type.Field("audioMixer", &AudioMixerConfig::AudioMixer)
      .Field("musicVolumeParams", &AudioMixerConfig::MusicVolumeParams)
      .Field("sfxVolumeParams", &AudioMixerConfig::SfxVolumeParams);
}

void AudioSettingsScreenManager::Describe(Engine::TypeBuilder<AudioSettingsScreenManager>& type) {
  type.Required(&AudioSettingsScreenManager::_coroutineRunner)
      .Initializer(&AudioSettingsScreenManager::OnServiceInitializer);
}

void AudioSettingsScreenManager::OnServiceInitializer() {
  _coroutineRunner->StartCoroutine(ApplySwitches());
}

Engine::Routine AudioSettingsScreenManager::ApplySwitches() {
  // The stored switches reach the mixers only after one fixed step, not during initialisation
  // itself.
  co_yield Engine::Routine::FixedStep{};
  Apply(AudioMixerChannel::Music, MusicEnabled());
  Apply(AudioMixerChannel::Sfx, SfxEnabled());
}

void AudioSettingsScreenManager::SetMuted(bool muted) {
  _muted = muted;
  // Unmuting returns each channel to its stored switch: with music off and sounds on,
  // SetMuted(false) keeps the music silent and clears the volumes of the sounds.
  Apply(AudioMixerChannel::Music, !muted && MusicEnabled());
  Apply(AudioMixerChannel::Sfx, !muted && SfxEnabled());
}

bool AudioSettingsScreenManager::MusicEnabled() const {
  return ReadSwitch(MusicEnabledPreferenceKey);
}

void AudioSettingsScreenManager::SetMusicEnabled(bool enabled) {
  WriteSwitch(MusicEnabledPreferenceKey, enabled);
  Apply(AudioMixerChannel::Music, enabled);
}

bool AudioSettingsScreenManager::SfxEnabled() const {
  return ReadSwitch(SfxEnabledPreferenceKey);
}

void AudioSettingsScreenManager::SetSfxEnabled(bool enabled) {
  WriteSwitch(SfxEnabledPreferenceKey, enabled);
  Apply(AudioMixerChannel::Sfx, enabled);
}

void AudioSettingsScreenManager::Apply(AudioMixerChannel channel, bool isOn) const {
  for (const AudioMixerConfig& config : AudioMixersConfigs) {
    // A config without a mixer is passed over, and the ones after it still apply.
    if (!config.AudioMixer) continue;
    for (const auto& name : channel == AudioMixerChannel::Music ? config.MusicVolumeParams : config.SfxVolumeParams) {
      if (isOn) {
        // Switching on writes no level of its own. It clears the parameter that switching off sets
        // to -80.
        config.AudioMixer->ClearVolume(name);
      } else {
        config.AudioMixer->SetVolume(name, MinMixerValue);
      }
    }
  }
}

}  // namespace Zelkin
