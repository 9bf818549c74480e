/*
 * Opens a popup from a prefab and fills it with the texts and pictures of a feature. SpawnPopup
 * hands the screen to the screen manager, whose callback runs Init on the controller of the new
 * screen. Init then pairs each list of the model with the panels by index.
 */
#include "game/ui/tutorial/popup/feature_tutorial_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/tutorial/popup/feature_tutorial_model.h"

namespace Zelkin {

namespace {

template <class View, class Show>
void FillPanels(const std::vector<Engine::Ref<View>>& views, const Veltrane::AttrList& entries, Show show) {
  // The counts are compared before any panel is touched: with three panels and two entries none of
  // the three changes, so a list is shown whole or not at all.
  if (std::ssize(views) != entries.Count()) return;
  int index = 0;
  for (const auto& view : views) show(*view, entries[index++].ToString());
}

void ShowPanelText(Veltrane::LocalizedTextMesh& label, const std::string& key) {
  label.SetTextKey(key);
}

void ShowPanelPicture(Engine::Image& image, const std::string& name) {
  Veltrane::TextureLoadManager::LoadTexture(name, image, {.FactorScale = 0});
}

}  // namespace

void FeatureTutorialController::Describe(Engine::TypeBuilder<FeatureTutorialController>& type) {
  using Self = FeatureTutorialController;
  type.Base<Component>()
      .Field("titleText", &Self::_titleText)
      .Field("subtitleTexts", &Self::_subtitleTexts)
      .Field("descriptionTexts", &Self::_descriptionTexts)
      .Field("images", &Self::_images)
      .Operation("Close", &Self::Close);
}

void FeatureTutorialController::SpawnPopup(const FeatureTutorialModel& model, const std::string& tutorialPrefabId,
                                           Veltrane::ScreenCreatedCallback onCreated) {
  // If the prefab does not load, nothing opens and onCreated is not called.
  const Veltrane::UIScreen* popup = Veltrane::UIScreen::Load(tutorialPrefabId);
  if (!popup) return;
  // The model is captured by value, since the callback must not depend on the caller's object
  // still being alive when the screen is created.
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      popup, true, [model, onCreated](Veltrane::UIScreen& screen) {
        // Init runs before onCreated, so the caller gets a screen that is already filled. A prefab
        // without this controller still reaches onCreated, with its own content.
        if (auto* controller = screen.Host().GetComponent<FeatureTutorialController>()) controller->Init(model);
        onCreated(screen);
      });
}

void FeatureTutorialController::Init(const FeatureTutorialModel& model) {
  _titleText->SetTextKey(model.TutorialMainTitleTid);
  // Each list is checked against its own panels, so one that does not fit leaves the others
  // unaffected.
  FillPanels(_subtitleTexts, model.TidTutorialTitles, ShowPanelText);
  FillPanels(_descriptionTexts, model.TidTutorialDescriptions, ShowPanelText);
  FillPanels(_images, model.TutorialImages, ShowPanelPicture);
}

void FeatureTutorialController::Close() {
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
