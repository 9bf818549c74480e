/*
 * Supplies the default end-of-level title and the constructor of the bundle through which a board
 * reaches its mode's level source, saving, music, look and rules. The bundle does no work of its
 * own; it shares ownership of the handlers it is given.
 */
#include "game/board/handlers/event_mode_handlers.h"

#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "game/model/levels/level_model.h"

namespace Zelkin {

// Used by popup handlers that do not override it. The level's number goes into the text unchanged,
// so level 12 passes 12.
void EndLevelPopupHandler::SetEndLevelTitle(Veltrane::LocalizedTextMesh& label, const LevelModel& levelModel) const {
  label.SetLocalizedTextKey(Veltrane::LocalizeTextKey("level_complete_subtitle").AddParamValue(levelModel.Level));
}

// The initialisers follow the declaration order of the members, which differs from the parameter
// order, so callers must go by the signature. Parameter types carry Zelkin:: because members of
// the same name hide those classes inside this one.
EventModeHandlers::EventModeHandlers(std::shared_ptr<IEndLevelSaveHandler> endLevelSaveHandler,
                                     std::shared_ptr<Zelkin::EndLevelPopupHandler> endLevelPopupHandler,
                                     std::shared_ptr<Zelkin::LevelProvider> levelProvider,
                                     std::shared_ptr<ISaveLevelHander> saveLevelHander,
                                     std::shared_ptr<IMusicHandler> musicHandler,
                                     std::shared_ptr<Zelkin::BoardModifier> boardModifier,
                                     std::shared_ptr<IGameModeFactory> gameModeFactory,
                                     std::shared_ptr<IContentHandler> contentHandler)
    : BoardModifier(std::move(boardModifier)),
      ContentHandler(std::move(contentHandler)),
      EndLevelPopupHandler(std::move(endLevelPopupHandler)),
      EndLevelSaveHandler(std::move(endLevelSaveHandler)),
      GameModeFactory(std::move(gameModeFactory)),
      LevelProvider(std::move(levelProvider)),
      MusicHandler(std::move(musicHandler)),
      SaveLevelHander(std::move(saveLevelHander)) {}

}  // namespace Zelkin
