/*
 * Maps the player's state to named fields and passes progress from one set of dictionaries to
 * another. Eight kinds of progress are held twice, in a member with a plain name and in one whose
 * name begins with Enjin, and both are listed as fields. IsBetterThan hands the plain ones to the
 * prefixed ones, which are those that the getters by theme in GameModeManager read.
 */
#include "game/model/player/game_model.h"

#include "game/features/trivia/progress/trivia_player_model.h"
#include "game/model/player/player_level_models.h"

namespace Zelkin {

void PlayerStatistics::Describe(Engine::TypeBuilder<PlayerStatistics>& type) {
  type.Field("VideoAdsPlayed", &PlayerStatistics::VideoAdsPlayed);
}

// Each text is the key of its member. A member can be renamed freely, but a changed key no longer
// matches data written under the old one. The plain progress fields have to stay listed as long as
// IsBetterThan takes them as its source.
void GameModel::Describe(Engine::TypeBuilder<GameModel>& type) {
  type.Base<BaseGameModel>()
      .Field("Currency", &GameModel::Currency)
      .Field("Energy", &GameModel::Energy)
      .Field("BonusWordModel", &GameModel::BonusWordModel)
      .Field("EquipTheme", &GameModel::EquipTheme)
      .Field("EquipTile", &GameModel::EquipTile)
      .Field("PlayerStatistics", &GameModel::PlayerStatistics)
      .Field("PlayerVideoAdsData", &GameModel::PlayerVideoAdsData)
      .Field("NotificationModel", &GameModel::NotificationModel)
      .Field("PlayerTutorialModel", &GameModel::PlayerTutorialModel)
      .Field("SpinningWheelData", &GameModel::SpinningWheelData)
      .Field("HasStartingCurrencies", &GameModel::HasStartingCurrencies)
      .Field("WordStackModels", &GameModel::WordStackModels)
      .Field("CrossWordModels", &GameModel::CrossWordModels)
      .Field("WordSearchModels", &GameModel::WordSearchModels)
      .Field("UncrossWordModels", &GameModel::UncrossWordModels)
      .Field("TriviaModel", &GameModel::TriviaModel)
      .Field("CrossWordCrossedModels", &GameModel::CrossWordCrossedModels)
      .Field("CrossWordUnCrossedModels", &GameModel::CrossWordUnCrossedModels)
      .Field("WordStackCrossedModels", &GameModel::WordStackCrossedModels)
      .Field("EnjinWordStackModels", &GameModel::EnjinWordStackModels)
      .Field("EnjinCrossWordModels", &GameModel::EnjinCrossWordModels)
      .Field("EnjinWordSearchModels", &GameModel::EnjinWordSearchModels)
      .Field("EnjinUncrossWordModels", &GameModel::EnjinUncrossWordModels)
      .Field("EnjinTriviaModel", &GameModel::EnjinTriviaModel)
      .Field("EnjinCrossWordCrossedModels", &GameModel::EnjinCrossWordCrossedModels)
      .Field("EnjinWordStackCrossedModels", &GameModel::EnjinWordStackCrossedModels)
      .Field("EnjinCrossWordUnCrossedModels", &GameModel::EnjinCrossWordUnCrossedModels)
      .Field("VessenThemeWheelModels", &GameModel::VessenThemeWheelModels)
      .Field("VessenThemeHintWheelModels", &GameModel::VessenThemeHintWheelModels);
}

// Compares nothing: the other model is ignored and the answer is always true. The work is in the
// side effect on this model, where each Enjin dictionary is given its plain counterpart, so a call
// is more than a query. The two Vessen dictionaries have no such counterpart and are left out.
// Another pair would need a line here besides its two fields in Describe.
bool GameModel::IsBetterThan(const BaseGameModel&) {
  EnjinWordStackModels.CheckAndCopy(WordStackModels);
  EnjinCrossWordModels.CheckAndCopy(CrossWordModels);
  EnjinWordSearchModels.CheckAndCopy(WordSearchModels);
  EnjinUncrossWordModels.CheckAndCopy(UncrossWordModels);
  EnjinTriviaModel.CheckAndCopy(TriviaModel);
  EnjinCrossWordCrossedModels.CheckAndCopy(CrossWordCrossedModels);
  EnjinCrossWordUnCrossedModels.CheckAndCopy(CrossWordUnCrossedModels);
  EnjinWordStackCrossedModels.CheckAndCopy(WordStackCrossedModels);
  return true;
}

}  // namespace Zelkin
