/*
 * Owns the sound banks and everything that is playing. The constructor indexes the groups of all
 * banks by name and hooks into the frame loop. Play only picks a clip and queues a PlayingSound;
 * OnFrame then lets the music move on and advances each queued sound, which is where the speaker
 * is used. Sounds that have ended leave the queue there too.
 */
#include "engine/sound/sounds.h"

#include <algorithm>

#include "engine/files/resources.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Engine {

namespace {

template <class T>
void Note(std::vector<T>& list, T value) {
  // Drops the oldest entry, so a list that nobody takes stays at a hundred.
  if (list.size() == 100) list.erase(list.begin());
  list.push_back(std::move(value));
}

}  // namespace

Sounds& Sounds::Get() {
  return Loop::Current().Part<Sounds>();
}

Sounds::Sounds() : _music(*this), _random(static_cast<std::uint32_t>(Clock::Utc().time_since_epoch().count())) {
  Resources& resources = Resources::Get();
  for (const std::string& path : resources.List("sounds")) {
    auto bank = std::dynamic_pointer_cast<SoundBank>(resources.Load<Asset>(path));
    if (!bank) continue;
    // These pointers lead into the bank, which _banks keeps alive. A later bank replaces an
    // earlier group of the same name.
    for (const auto& [name, group] : bank->Groups) _groups[name] = {bank.get(), &group};
    _banks.push_back(std::move(bank));
  }
  // Layout comes after this frame's Play calls and before drawing, so sounds start without waiting for that
  Loop::Current().During(Phase::Layout) += Method<&Sounds::OnFrame>(this);
  Loop::Current().Paused += Method<&Sounds::OnPaused>(this);
}

Ref<PlayingSound> Sounds::Play(std::string_view name, float volume, float pitch, float delay) {
  Group* group = _groups.Find(name);
  if (!group || group->Made->Clips.empty()) {
    Miss(name);
    return nullptr;
  }
  const SoundGroup& made = *group->Made;
  group->LastClip = PickAnother(group->LastClip, made.Clips.size());
  std::shared_ptr<const SoundClip> clip = Resources::Get().Load<SoundClip>(made.Clips[group->LastClip]);
  if (!clip) {
    Miss(made.Clips[group->LastClip]);
    return nullptr;
  }
  // A Vary of 0.02 multiplies the pitch by 0.98 to 1.02.
  if (made.Vary > 0) pitch *= 1 + _random.Range(-made.Vary, made.Vary);
  // The clamp also keeps zero and negative factors out of the division in Pitched.
  if (pitch != 1) clip = clip->Pitched(std::clamp(pitch, 0.1f, 10.0f));

  auto count = std::count_if(_playing.begin(), _playing.end(),
                             [&](const auto& one) { return one->Name == name && !one->IsDestroyed(); });
  for (const auto& sound : _playing) {
    // With a Limit of 4 and four playing, the oldest is stopped, leaving three and the new one.
    // Stopping without a fade only marks a sound, so the list does not change during this loop.
    if (count < made.Limit) break;
    if (sound->Name != name || sound->IsDestroyed()) continue;
    sound->Stop();
    --count;
  }
  auto sound = std::make_shared<PlayingSound>(std::string(name), std::move(clip), delay);
  sound->Volume = volume * made.Volume;
  sound->Loop = made.Loop;
  sound->_bank = group->Bank;
  _playing.push_back(sound);
  Note(_played, std::string(name));
  return sound;
}

bool Sounds::IsPlaying(std::string_view name) const {
  return std::any_of(_playing.begin(), _playing.end(),
                     [&](const auto& sound) { return sound->Name == name && !sound->IsDestroyed(); });
}

void Sounds::Feel(Haptic haptic) {
  Note(_felt, haptic);
}

const Playlist* Sounds::FindPlaylist(std::string_view name) const {
  // The latest bank wins, but an empty playlist does not hide an earlier one. Music counts on at
  // least one song, as it takes indices modulo their number.
  for (auto bank = _banks.rbegin(); bank != _banks.rend(); ++bank) {
    const Playlist* playlist = (*bank)->Playlists.Find(name);
    if (playlist && !playlist->Songs.empty()) return playlist;
  }
  Miss(name);
  return nullptr;
}

void Sounds::Read(std::string_view name) const {
  const Group* group = _groups.Find(name);
  if (!group) return;
  for (const std::string& clip : group->Made->Clips) Resources::Get().Load<SoundClip>(clip);
}

std::size_t Sounds::PickAnother(std::size_t last, std::size_t size) {
  // Steps 1 to size - 1 places onwards: from 2 of 4 to 3, 0 or 1. This needs Range to leave out
  // its upper bound. The modulo also brings a `last` from a longer playlist into range.
  return size < 2 ? 0 : (last + 1 + static_cast<std::size_t>(_random.Range(0, static_cast<int>(size) - 1))) % size;
}

void Sounds::Miss(std::string_view name) const {
  // Without any bank, as in tests, missing sounds are not reported
  if (!_banks.empty() && !name.empty()) Console::ErrorOnce(Format("There is no sound \"{0}\"", name));
}

void Sounds::OnFrame() {
  if (_speaker.HasOpened()) {
    for (const auto& sound : _playing) {  // restart them, now that they are audible
      // Begin clears _begun, so the Advance below starts the sound again from its beginning.
      if (sound->_begun) sound->Begin(Time::UnscaledNow());
    }
  }
  // Must come before the loop below: it may call Play, which appends to _playing. A new song also
  // starts within this same frame.
  _music.Advance();
  std::erase_if(_playing, [&](const auto& sound) { return !sound->Advance(_speaker, _muted); });
}

}  // namespace Engine
