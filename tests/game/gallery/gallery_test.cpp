/*
 * Builds sample screens from JSON and keeps pictures of them at several window sizes. There is
 * little to assert: a test fails by itself if its layout cannot be read or built, and the look is
 * judged from the pictures. The first test takes its layout from a file beside it, the other two
 * carry theirs inline.
 */
#include "engine/draw/render/view.h"
#include "engine/files/file.h"
#include "engine/files/resources.h"
#include "framework/types.h"
#include "tests/support/ui_test.h"

namespace Zelkin {
namespace {

using namespace Engine;

/// Shows the building blocks of all screens at the sizes that matter. Set ZELKIN_PICTURES to a folder and look at them.
using GalleryTest = Testing::UiTest;

TEST_F(GalleryTest, EveryWidgetInEveryState) {
  // The path leads out of the content folder, so the tests folder has to lie beside it. Without
  // the file the assertion ends the test before the empty result is used.
  const auto text = ReadFile(Paths::Content() / "../tests/game/gallery/gallery.json");
  ASSERT_TRUE(text);
  Show(*text);
  KeepAtAllSizes("widgets");
}

TEST_F(GalleryTest, APopupOverAScreen) {
  // Comes before Show, because the layout names its components as text and they must be known when
  // it is built.
  Veltrane::RegisterTypes();
  // Keys with a slash are child objects and "use" brings in a shared template. A key such as
  // "/Face/Label.Text" reaches into that template and changes one component, so renaming a part
  // there breaks this layout.
  Show(R"({ "/Background": { "use": "ui/background" }, "/Popup": { "use": "ui/dialog",
    "/Panel": { "/Title": { "Text": { "text": "Leave the game?" } },
      "/Body": { "Text": { "style": "body", "text": "Your level is saved. You can go on where you left it." } },
      "/Stay": { "use": "ui/button_green", "/Face/Label.Text": { "text": "Keep playing" } },
      "/Leave": { "use": "ui/button_quiet", "/Face/Label.Text": { "text": "Leave" } } } } })");
  KeepAtAllSizes("popup");
}

TEST_F(GalleryTest, WhatScreensAreMadeOf) {
  // Puts the smaller templates side by side, some as they come and some with an icon, text or
  // state replaced.
  Show(R"({ "/Background": { "use": "ui/background" },
    "/Bubble": { "use": "ui/bubble", "rect": "top 760x100 0,-200 pivot top" },
    "/Boosts": { "rect": "top 600x160 0,-420 pivot top", "HorizontalLayout": { "spacing": 40 },
      "/Hint": { "use": "ui/picture_button", "/Badge": { "use": "ui/badge" } },
      "/Bolt": { "use": "ui/picture_button", "/Face/Icon.Image": { "sprite": "icons/bolt" }, "/Badge": { "use": "ui/badge", "/Amount": { "Text": { "text": "120" } } } },
      "/Shuffle": { "use": "ui/icon_button", "/Face/Icon.Image": { "sprite": "icons/shuffle" } } },
    "/Rows": { "rect": "center 940x600", "VerticalLayout": { "spacing": 16, "expandWidth": true },
      "/Music": { "use": "ui/row", "/Name": { "Text": { "text": "Music" } }, "/On": { "use": "ui/toggle", "rect": "right 168x96 -28,0 pivot right" } },
      "/Sound": { "use": "ui/row", "/Name": { "Text": { "text": "Sound" } }, "/Level": { "use": "ui/slider", "rect": "right 480x96 -28,0 pivot right" } },
      "/Gift": { "use": "ui/row", "/Name": { "Text": { "text": "Daily gift" } }, "/Coins": { "use": "ui/counter", "rect": "right 240x92 -28,0 pivot right" } } },
    "/Dots": { "rect": "bottom 400x40 0,300 pivot bottom", "HorizontalLayout": { "spacing": 24 },
      "/One": { "use": "ui/dot" }, "/Two": { "use": "ui/dot", "/Selected": { "active": true } }, "/Three": { "use": "ui/dot" } },
    "/Tabs": { "rect": "bottom *x220 pivot bottom", "Image": { "color": "paper" }, "HorizontalLayout": { "spacing": 60 },
      "/Shop": { "use": "ui/tab", "/Face": { "/Icon": { "Image": { "sprite": "icons/coin", "color": "white" } }, "/Name": { "Text": { "text": "Shop" } } } },
      "/Home": { "use": "ui/tab", "/Selected": { "active": true } } } })");
  KeepAtAllSizes("parts");
}

}  // namespace
}  // namespace Zelkin
