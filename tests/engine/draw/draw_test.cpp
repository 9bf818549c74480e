#include "engine/draw/view.h"
#include "tests/support/engine_test.h"

namespace Engine {
namespace {

struct DrawTest : Testing::EngineTest {
  DrawTest() {
    View::Get().Resize(40, 30);
    View::Get().Painting += [this](Painter& painter) { Paint(painter); };
  }
  /// The colour of a pixel, counted from the bottom left.
  Color At(int x, int y) { return View::Get().Capture()->Pixel(x, y); }

  std::function<void(Painter&)> Paint = [](Painter&) {};
};

TEST_F(DrawTest, LaterCoversEarlierWhereItLies) {
  Paint = [](Painter& painter) {
    painter.Draw({0, 0, 40, 30}, {Color{0, 0, 1}});
    painter.SetPlace(Matrix::Of({10, 5}, {}, {2, 2, 1}));
    painter.Draw({0, 0, 5, 5}, {Color{1, 0, 0}});
  };
  Frames();
  EXPECT_EQ(At(9, 5), (Color{0, 0, 1}));
  EXPECT_EQ(At(10, 5), (Color{1, 0, 0}));
  EXPECT_EQ(At(19, 14), (Color{1, 0, 0}));
  EXPECT_EQ(At(19, 15), (Color{0, 0, 1}));
}

}  // namespace
}  // namespace Engine
