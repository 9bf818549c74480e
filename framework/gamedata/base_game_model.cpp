/*
 * Turns a player's state into JSON and back through its described fields. Members without a field
 * are parked in _unknown by LoadFromJson, and ToJson appends them after the described ones.
 */
#include "framework/gamedata/base_game_model.h"

#include "engine/object/record.h"

namespace Veltrane {

void PlayerInfoData::Describe(Engine::TypeBuilder<PlayerInfoData>& type) {
  type.Field("UserId", &PlayerInfoData::UserId);
}

void BaseGameModel::Describe(Engine::TypeBuilder<BaseGameModel>& type) {
  type.Base<Asset>().Field("_playerData", &BaseGameModel::_playerData);
}

void BaseGameModel::LoadFromJson(std::string_view text) {
  const Engine::Type& type = Engine::Type::Described(*this);
  void* self = type.Address(this);
  Engine::RecordReader reader;
  reader.Strict = false;
  reader.ReadFields(type, self, Engine::Json::Parse(text), [&](const std::string& name, const Engine::Json& value) {
    // Nothing empties _unknown between loads, so a second load adds to it, or replaces the value
    // kept under the same name.
    const bool isKnown = type.FindField(self, name).Member;
    if (!isKnown) _unknown.Set(name, value);
    return !isKnown;
  });
}
std::string BaseGameModel::ToJson(bool prettyPrint) const {
  const Engine::Type& type = Engine::Type::Described(*this);
  Engine::Json json = Engine::RecordWriter().Write(type, type.Address(const_cast<BaseGameModel*>(this)));
  auto& members = *json.Get<Engine::Json::Members>();
  // These names matched no field when they were read, so they do not repeat a member written
  // above.
  members.insert(members.end(), _unknown.begin(), _unknown.end());
  return json.Write(prettyPrint);
}

}  // namespace Veltrane
