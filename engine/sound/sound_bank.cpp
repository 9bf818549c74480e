/*
 * Maps banks, groups and playlists to their JSON fields and checks a bank's output once it is
 * loaded.
 */
#include "engine/sound/sound_bank.h"

#include "engine/object/record.h"

namespace Engine {

void Describe(EnumBuilder<SongOrder>& values) {
  using enum SongOrder;
  values.Values<Listed, Shuffled>();
}

void SoundGroup::Describe(TypeBuilder<SoundGroup>& type) {
  type.Field("clips", &SoundGroup::Clips)
      .Field("volume", &SoundGroup::Volume)
      .Field("vary", &SoundGroup::Vary)
      .Field("loop", &SoundGroup::Loop)
      .Field("limit", &SoundGroup::Limit)
      .Short([](const Json& json) -> std::optional<Json> {
        // The short forms become the full one: "tap_soft" turns into {"clips": ["tap_soft"]}, and
        // a list becomes the value of "clips".
        if (json.Get<std::string>()) return Json(Json::Members{{"clips", Json(Json::List{json})}});
        if (json.Get<Json::List>()) return Json(Json::Members{{"clips", json}});
        return std::nullopt;
      });
}

void Playlist::Describe(TypeBuilder<Playlist>& type) {
  type.Field("songs", &Playlist::Songs).Field("order", &Playlist::Order).Field("crossFade", &Playlist::CrossFade);
}

void SoundBank::Describe(TypeBuilder<SoundBank>& type) {
  type.Base<Asset>()
      .Field("mixer", &SoundBank::Mixer)
      .Field("output", &SoundBank::Output)
      .Field("groups", &SoundBank::Groups)
      .Field("playlists", &SoundBank::Playlists);
}

void SoundBank::OnLoaded() {
  // An unknown volume would otherwise count as 0 dB in AudioMixer and play at full gain unnoticed.
  // Without a mixer, Output has no effect and is not checked.
  if (Mixer && !Mixer->Has(Output)) throw RecordError(Format("output: the mixer has no volume \"{0}\"", Output), 0);
}

}  // namespace Engine
