/*
 * Builds one screen full of widgets from templates and takes pictures of it in several shapes. The
 * constructor writes the styles and templates first; the test then shows the gallery, adds the
 * copies that a template cannot repeat by itself, and brings one field and one button into states
 * that only input can reach. No expectation is stated: the pictures are the result. The order
 * matters, since each picture shows the state that the steps before it have left.
 */
#include "engine/draw/view.h"
#include "engine/files/resources.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/input_field.h"
#include "tests/support/ui_test.h"

namespace Engine {
namespace {

/// Every widget in every state, to be looked at: run it with ZELKIN_PICTURES=<folder>.
struct GalleryTest : Testing::UiTest {
  // Everything the test loads by name is written here, before Show() asks for it. Styles are named
  // by "style" and templates by "use", each without folder or ending.
  GalleryTest() {
    Content("styles/title.json",
            R"({ "size": 84, "bold": true, "color": "#2B3A67", "alignment": "Center", "anchor": "Middle" })");
    Content("styles/body.json", R"({ "size": 44, "color": "#46557F", "alignment": "Center", "anchor": "Middle" })");
    Content(
        "styles/button.json",
        R"({ "size": 52, "bold": true, "color": "#FFFFFF", "alignment": "Center", "anchor": "Middle", "shadowColor": "#00000040", "shadowOffset": [0, -0.04] })");
    // The outer image is clear and is the only one that takes touches, since all the others switch
    // raycastTarget off. The picture hangs under Face, which alone shrinks when pressed: at 0.95
    // it is 399 x 123.5 while the touched area stays 420 x 130, so a finger at the rim does not
    // lose the button as it shrinks.
    Content("templates/button.json", R"({ "rect": "center 420x130", "Image": { "color": "#00000000" },
      "Button": { "graphic": "@Face/Front", "face": "@Face", "pressedScale": 0.95, "pressedColor": "#DCE3F0" },
      "Face": {
        "Shadow": { "rect": "fill +0,-10", "Image": { "color": "#2A5BB5", "radius": 48, "raycastTarget": false } },
        "Front": { "Image": { "color": "#5B9BFF", "bottomColor": "#3A76E0", "radius": 48, "raycastTarget": false } },
        "Label": { "Text": { "style": "button", "raycastTarget": false } } } })");
    // Rows stacks the groups, so the order here is their order from top to bottom. Tiles and the
    // rows of List are empty until the test fills them. The list's own Rows starts with no height
    // and grows by its fitter, which gives the ScrollRect something to scroll. Progress masks with
    // its round graphic, so the square fill of 62 % of 800 = 496 gets the round end of the bar.
    // Each toggle has a mark for both states, and only one of the two starts as on.
    Content("templates/gallery.json", R"({
      "Image": { "color": "#E9F1FF", "bottomColor": "#C9DAF8" },
      "Panel": { "rect": "center *-120x*-200",
        "Shadow": { "rect": "*+40x*+40 +0,-16", "Image": { "color": "#2B3A6740", "radius": 80, "softness": 60 } },
        "Card": { "Image": { "color": "#FFFFFF", "radius": 64 } },
        "Rows": { "rect": "fill 60", "VerticalLayout": { "spacing": 48, "alignment": "Top" },
          "Title": { "Text": { "text": "Gallery", "style": "title" } },
          "About": { "Text": { "text": "Every widget in <b>every</b> state. A longer text wraps into as many rows as it needs, and the layout makes room for them.", "style": "body" } },
          "Buttons": { "HorizontalLayout": { "spacing": 40 },
            "Normal": { "use": "button", "Face": { "Label": { "Text": { "text": "Play" } } } },
            "Held": { "use": "button", "Face": { "Label": { "Text": { "text": "Held" } } } } },
          "More": { "HorizontalLayout": { "spacing": 40 },
            "Off": { "use": "button", "Button": { "interactable": false }, "Face": { "Label": { "Text": { "text": "Off" } } } },
            "Round": { "rect": "center 130", "Image": { "color": "#FF8A5B", "bottomColor": "#F0653A", "radius": 65 }, "Button": {},
                       "Label": { "Text": { "text": "?", "style": "button" } } } },
          "Switches": { "HorizontalLayout": { "spacing": 60 },
            "On": { "rect": "center 170x96", "Image": { "color": "#5FCB8B", "radius": 48 }, "Toggle": { "on": true, "mark": "@On", "offMark": "@Off" },
                    "On": { "rect": "right 80 -8,0", "Image": { "radius": 40 } }, "Off": { "rect": "left 80 +8,0", "Image": { "radius": 40 } } },
            "Off": { "rect": "center 170x96", "Image": { "color": "#B9C4DC", "radius": 48 }, "Toggle": { "mark": "@On", "offMark": "@Off" },
                    "On": { "rect": "right 80 -8,0", "Image": { "radius": 40 } }, "Off": { "rect": "left 80 +8,0", "Image": { "radius": 40 } } } },
          "Volume": { "rect": "center 800x90", "Image": { "color": "#00000000" }, "Slider": { "value": 0.4, "fill": "@Fill", "handle": "@Handle" },
            "Track": { "rect": "center *x24", "Image": { "color": "#D5DEF0", "radius": 12 } },
            "Fill": { "rect": "center *x24", "Image": { "color": "#5B9BFF", "radius": 12 } },
            "Handle": { "rect": "left 80", "Image": { "color": "#FFFFFF", "radius": 40 }, "Rim": { "Image": { "color": "#5B9BFF", "radius": 40, "frame": 10 } } } },
          "Progress": { "rect": "center 800x60", "Image": { "color": "#D5DEF0", "radius": 30 }, "Mask": { "usesGraphic": true },
            "Fill": { "rect": "left 62%x*", "Image": { "color": "#FFC94D", "bottomColor": "#FFAE1F" } },
            "Label": { "Text": { "text": "62 %", "size": 36, "bold": true, "alignment": "Center", "anchor": "Middle", "color": "#5A3B00" } } },
          "Names": { "HorizontalLayout": { "spacing": 40 },
            "Empty": { "rect": "center 420x110", "Image": { "color": "#F2F6FF", "radius": 32 },
              "Rim": { "Image": { "color": "#C3D0EA", "radius": 32, "frame": 4, "raycastTarget": false } },
              "InputField": { "label": "@Name", "placeholder": "@Hint", "caret": "@Caret" },
              "Name": { "rect": "fill 30,0", "Text": { "size": 44, "anchor": "Middle", "color": "#2B3A67" } },
              "Hint": { "rect": "fill 30,0", "Text": { "text": "Your name", "size": 44, "anchor": "Middle", "color": "#6F7EA6" } },
              "Caret": { "rect": "left 4x60 +30,0", "Image": { "color": "#3A76E0" } } },
            "Typed": { "rect": "center 420x110", "Image": { "color": "#FFFFFF", "radius": 32 },
              "Rim": { "Image": { "color": "#5B9BFF", "radius": 32, "frame": 6, "raycastTarget": false } },
              "InputField": { "label": "@Name", "caret": "@Caret" },
              "Name": { "rect": "fill 30,0", "Text": { "size": 44, "anchor": "Middle", "color": "#2B3A67" } },
              "Caret": { "rect": "left 4x60 +30,0", "Image": { "color": "#3A76E0" } } } },
          "Tiles": { "GridLayout": { "cell": [130, 130], "spacing": 14, "columns": 6 } },
          "List": { "rect": "center 800x300", "Image": { "color": "#F2F6FF", "radius": 32 }, "Mask": { "usesGraphic": true },
            "ScrollRect": { "content": "@Rows", "horizontal": false, "verticalBar": "@Bar" },
            "Rows": { "rect": "top *x0 pivot top", "VerticalLayout": { "padding": 24, "spacing": 16 }, "ContentSizeFitter": { "height": true } },
            "Bar": { "rect": "right 12x*-48 -12,0", "Image": { "color": "#D5DEF0", "radius": 6 }, "Scrollbar": { "handle": "@Handle", "direction": "BottomToTop" },
              "Handle": { "Image": { "color": "#9DB0D8", "radius": 6 } } } } } } })");
    // Face leaves 10 free at the bottom, where the darker image behind shows as the edge of the
    // tile. Letter has the same margins, or it would sit 5 too low on the face.
    Content("templates/tile.json", R"({ "Image": { "color": "#2F62B8", "radius": 28 },
      "Face": { "rect": "fill 0,0,0,10", "Image": { "color": "#6FA8FF", "bottomColor": "#4B86EA", "radius": 28 } },
      "Letter": { "rect": "fill 0,0,0,10", "Text": { "size": 84, "bold": true, "alignment": "Center", "anchor": "Middle", "color": "#FFFFFF", "outlineWidth": 0.03, "outlineColor": "#2F62B8" } } })");
    // A row of 740 in the middle of the 800 wide list ends at 770. The bar starts at 800 - 12 - 12
    // = 776, so the two do not touch.
    Content(
        "templates/row.json",
        R"({ "rect": "center 740x90", "Image": { "color": "#FFFFFF", "radius": 24 }, "Label": { "rect": "fill 30,0", "Text": { "size": 40, "anchor": "Middle", "color": "#46557F" } } })");
  }
};

TEST_F(GalleryTest, EveryWidgetInEveryState) {
  Show(R"({ "Gallery": { "use": "gallery" } })");
  // Copies a template under one of the gallery's groups and gives it its text. The parent is a
  // path below Rows, so "List/Rows" means the inner rows of the list.
  const auto add = [&](const std::string& parent, const std::string& path, const std::string& text) {
    SceneObject& copy =
        Instantiate(*Resources::Get().Load<SceneObject>(path), &Find("Gallery/Panel/Rows/" + parent).Transform());
    // Both templates hold a single text, so the first label found is the right one, whatever its
    // object is called.
    copy.GetComponentInChildren<Label>()->SetText(text);
  };
  // Twelve letters in six columns make two rows. They are 6 * 130 + 5 * 14 = 850 wide and 2 * 130
  // + 14 = 274 high.
  for (const char* letter : {"Z", "E", "L", "K", "I", "N", "W", "O", "R", "D", "S", "!"}) add("Tiles", "tile", letter);
  // Six rows need 6 * 90 + 5 * 16 + 2 * 24 = 668, more than the 300 of the list, so some are cut
  // by the mask and the bar has a way to go.
  for (const char* row : {"Crossword", "Word search", "Word stacks", "Trivia", "Daily puzzle", "Themes"})
    add("List/Rows", "row", row);
  // Typing goes to the field that has the focus, so this comes first. The key at the end moves the
  // caret to before the last letter, where the picture shows it inside the word.
  Find<InputField>("Gallery/Panel/Rows/Names/Typed").Focus();
  Type("Anna<Left>");
  // Taken before the press below, so the field is seen while it is being typed in.
  KeepPicture("gallery-typing");
  // Held is never released, so it is shown pressed in all the pictures that follow. The frames
  // after it give its look time to change.
  Press(Middle("Gallery/Panel/Rows/Buttons/Held"));
  Frames(3);
  // A usual upright screen, a very tall one and a wide one. As the canvas keeps its height of
  // 2436, they are about 1370, 1096 and 4331 units wide.
  const struct { int Width, Height; } sizes[] = {{1080, 1920}, {1080, 2400}, {1920, 1080}};
  for (const auto& size : sizes) {
    View::Get().Resize(size.Width, size.Height);
    // The new size has to pass through the canvas and the layouts before the picture is taken.
    Frames(2);
    // The size is part of the name, as in gallery-1080x1920, so no picture replaces another.
    KeepPicture(Format("gallery-{0}x{1}", size.Width, size.Height));
  }
}

}  // namespace
}  // namespace Engine
