/*
 * Places one scene object through the button position helper, then turns it into the admin button
 * and finds it inactive after the frames have run.
 */
#include "framework/extras/admin/admin_panel_button.h"
#include "framework/extras/admin/button_position.h"
#include "tests/support/ui_test.h"

namespace Veltrane {
namespace {

using AdminPanelTest = Testing::UiTest;

TEST_F(AdminPanelTest, ItsButtonHangsWhereItIsPutAndIsNeverSeen) {
  Show(R"({ "/Admin": { "rect": "center 100" } })");
  auto& rect = Find<Engine::RectTransform>("Admin");
  ButtonPositionExtensions::SetPivotAndAnchors(ButtonPosition::BottomCenter, rect);
  // The refused value must leave the rect as the call above set it, which the next two checks rely
  // on.
  EXPECT_THROW(ButtonPositionExtensions::SetPivotAndAnchors(static_cast<ButtonPosition>(9), rect), std::out_of_range);
  EXPECT_EQ(rect.Pivot(), (Engine::Vec2{0.5f, 0}));
  EXPECT_EQ(rect.AnchorMax(), rect.Pivot());

  rect.Host().AddComponent<AdminPanelButton>();
  Frames();
  EXPECT_FALSE(rect.Host().IsActive());
}

}  // namespace
}  // namespace Veltrane
