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
  Engine::ReadRecord(*this, text);
}
std::string BaseGameModel::ToJson(bool prettyPrint) const {
  return Engine::WriteRecord(*this, prettyPrint);
}

}  // namespace Veltrane
