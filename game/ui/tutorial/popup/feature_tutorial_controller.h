#pragma once

#include <vector>

#include "framework/ui/screens/ui_screen.h"

namespace Engine {
class Image;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

struct FeatureTutorialModel;

/// The popup in which a feature explains itself.
class FeatureTutorialController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<FeatureTutorialController>& type);
  static constexpr const char* TutorialPopupPrefabId = "PopupTutorial_FeatureVariant";

  static void SpawnPopup(const FeatureTutorialModel& model, const std::string& tutorialPrefabId = TutorialPopupPrefabId,
                         Veltrane::ScreenCreatedCallback onCreated = {});

  /// A list that does not have one entry for each panel is left out.
  void Init(const FeatureTutorialModel& model);
  void Close();

 private:
  using Labels = std::vector<Engine::Ref<Veltrane::LocalizedTextMesh>>;

  Engine::Ref<Veltrane::LocalizedTextMesh> _titleText;
  Labels _subtitleTexts, _descriptionTexts;
  std::vector<Engine::Ref<Engine::Image>> _images;
};

}  // namespace Zelkin
