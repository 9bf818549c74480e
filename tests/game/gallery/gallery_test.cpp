#include "engine/draw/view.h"
#include "engine/files/file.h"
#include "engine/files/resources.h"
#include "tests/support/ui_test.h"

namespace Zelkin {
namespace {

using namespace Engine;

/// Shows the building blocks of all screens at the sizes that matter. Set ZELKIN_PICTURES to a folder and look at them.
struct GalleryTest : Testing::UiTest {
  void KeepAtAllSizes(const std::string& name) {
    for (const auto& [width, height] : {std::pair(1080, 1920), std::pair(1080, 2400), std::pair(1920, 1080)}) {
      View::Get().Resize(width, height);
      Frames(3);
      KeepPicture(Format("{0}_{1}x{2}", name, width, height));
    }
  }
};

TEST_F(GalleryTest, EveryWidgetInEveryState) {
  const auto text = ReadFile(Paths::Content() / "../tests/game/gallery/gallery.json");
  ASSERT_TRUE(text);
  Show(*text);
  KeepAtAllSizes("widgets");
}

TEST_F(GalleryTest, APopupOverAScreen) {
  Show(R"({ "Background": { "use": "ui/background" }, "Popup": { "use": "ui/popup",
    "Panel": { "Title": { "Text": { "text": "Leave the game?" } },
      "Body": { "rect": "center *-160x200 0,60", "Text": { "style": "body", "text": "Your level is saved. You can go on where you left it." } },
      "Stay": { "use": "ui/button_green", "rect": "bottom 640x148 0,250 pivot bottom", "Face": { "Label": { "Text": { "text": "Keep playing" } } } },
      "Leave": { "use": "ui/button_quiet", "rect": "bottom 640x148 0,70 pivot bottom", "Face": { "Label": { "Text": { "text": "Leave" } } } } } } })");
  KeepAtAllSizes("popup");
}

TEST_F(GalleryTest, EveryTemplateOfTheGameIsReadWithoutAMistake) {
  Resources& resources = Resources::Get();
  for (const std::string& path : resources.List("templates")) {
    EXPECT_TRUE(resources.Load<SceneObject>(path.substr(std::string("templates/").size()))) << path;
  }
}

}  // namespace
}  // namespace Zelkin
