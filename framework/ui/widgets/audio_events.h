/*
 * Names the sound groups and wraps each name in an asset class that a template can refer to and
 * play. A class derives from AudioEventOf with itself and one id from AudioId; Play in the common
 * base asks for that id and passes it to the sound system. OpeningSound holds such an asset and
 * plays it from OnStart.
 */
#pragma once

#include "engine/object/asset.h"
#include "engine/scene/component.h"
#include "engine/sound/sounds.h"

namespace Veltrane {

/// The sound groups of the framework's screens.
struct AudioId {
  // These are arrays and not pointers to literals, because AudioEventOf takes the address as a
  // template argument, and C++ does not allow the address of a string literal there.
  static constexpr char Button[] = "ui_button_click";
  static constexpr char MainButton[] = "ui_main_button_click";
  static constexpr char MenuButton[] = "ui_menu_button_click";
  static constexpr char PageSwipe[] = "ui_page_swipe";
  static constexpr char PopupIn[] = "ui_popup_in";
  static constexpr char GenericParticlesBurst[] = "ui_particles_burst";
  static constexpr char GenericParticlesHit[] = "ui_particles_hit";
  static constexpr char CurrencyParticlesBurst[] = "ui_currency_particles_burst";
  static constexpr char CurrencyParticlesHit[] = "ui_currency_particles_hit";
  static constexpr char HardCurrencyParticlesBurst[] = "ui_hard_currency_particles_burst";
  static constexpr char HardCurrencyParticlesHit[] = "ui_hard_currency_particles_hit";
  // The gacha ids lack the "ui_" that starts the ones above, so code cannot count on that prefix
  // for the whole set.
  static constexpr char GachaContainerAppear[] = "gacha_container_appear";
  static constexpr char GachaContainerOpen[] = "gacha_container_open";
  static constexpr char GachaContainerTap[] = "gacha_container_tap";
  static constexpr char GachaContainerUnlock[] = "gacha_container_unlock";
};

/// A sound as an asset, for templates to play: { "class": "PopupInAudioEvent" }
class AudioEvent : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<AudioEvent>& type) {
    type.Base<Engine::Asset>().Operation("Play", &AudioEvent::Play);
  }
  virtual const char* SoundId() const = 0;
  // The id comes from the virtual call, so the one operation described in this base serves all
  // derived sounds.
  void Play() { Engine::Sounds::Get().Play(SoundId()); }
};

// Self is the deriving class, which lets Describe take that class's own builder. Id is part of the
// type, so no object has to store it.
template <class Self, const char* Id>
class AudioEventOf : public AudioEvent {
 public:
  // The word "template" is needed because the builder depends on Self; without it the compiler
  // would read the "<" as less-than.
  static void Describe(Engine::TypeBuilder<Self>& type) { type.template Base<AudioEvent>(); }
  // Points to a static array, so the text stays valid for the whole run and nobody has to free it.
  const char* SoundId() const final { return Id; }
};

// A struct inherits publicly by default, so an empty body is enough: Play on this one passes
// "ui_button_click" on.
struct ButtonAudioEvent final : AudioEventOf<ButtonAudioEvent, AudioId::Button> {};
struct MainButtonAudioEvent final : AudioEventOf<MainButtonAudioEvent, AudioId::MainButton> {};
struct MenuButtonAudioEvent final : AudioEventOf<MenuButtonAudioEvent, AudioId::MenuButton> {};
struct PageSwipeAudioEvent final : AudioEventOf<PageSwipeAudioEvent, AudioId::PageSwipe> {};
struct PopupInAudioEvent final : AudioEventOf<PopupInAudioEvent, AudioId::PopupIn> {};
struct GenericParticlesBurstAudioEvent final
    : AudioEventOf<GenericParticlesBurstAudioEvent, AudioId::GenericParticlesBurst> {};
struct GenericParticlesHitAudioEvent final : AudioEventOf<GenericParticlesHitAudioEvent, AudioId::GenericParticlesHit> {
};
struct CurrencyParticlesBurstAudioEvent final
    : AudioEventOf<CurrencyParticlesBurstAudioEvent, AudioId::CurrencyParticlesBurst> {};
struct CurrencyParticlesHitAudioEvent final
    : AudioEventOf<CurrencyParticlesHitAudioEvent, AudioId::CurrencyParticlesHit> {};
struct HardCurrencyParticlesBurstAudioEvent final
    : AudioEventOf<HardCurrencyParticlesBurstAudioEvent, AudioId::HardCurrencyParticlesBurst> {};
struct HardCurrencyParticlesHitAudioEvent final
    : AudioEventOf<HardCurrencyParticlesHitAudioEvent, AudioId::HardCurrencyParticlesHit> {};
// The gacha classes end in "Event" and not in "AudioEvent" like the others, and data must spell
// them that way.
struct GachaContainerAppearEvent final : AudioEventOf<GachaContainerAppearEvent, AudioId::GachaContainerAppear> {};
struct GachaContainerOpenEvent final : AudioEventOf<GachaContainerOpenEvent, AudioId::GachaContainerOpen> {};
struct GachaContainerTapEvent final : AudioEventOf<GachaContainerTapEvent, AudioId::GachaContainerTap> {};
struct GachaContainerUnlockEvent final : AudioEventOf<GachaContainerUnlockEvent, AudioId::GachaContainerUnlock> {};

/// Plays when its object shows for the first time:  "OpeningSound": { "sound": "audio_events/popup_in" }
class OpeningSound final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<OpeningSound>& type) {
    type.Base<Engine::Component>().Field("sound", &OpeningSound::_sound);
  }

 protected:
  void OnStart() override {
    // The sound is optional; without one the component does nothing.
    if (_sound) _sound->Play();
  }

 private:
  std::shared_ptr<AudioEvent> _sound;
};

}  // namespace Veltrane
