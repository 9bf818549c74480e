/*
 * Checks that a text corrected on a server replaces the one shipped with the game, and is still
 * used once that server is gone. The game is started three times: the first download brings a new
 * table, the second is told that nothing has changed, and the third finds no server. The fixture
 * reads the result off the screen, from the question that the back key raises.
 */
#include "engine/files/file.h"
#include "engine/scene/scene.h"
#include "engine/ui/graphics/label.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/platform/locale/contracts.h"
#include "framework/platform/network/http_encoding.h"
#include "tests/support/framework/platform_test.h"
#include "tests/support/game/game_test.h"
#include "tests/support/http_server.h"

namespace Zelkin {
namespace {

using namespace Veltrane;

struct DownloadedTextsTest : Testing::GameTest {
  static constexpr const char* kQuestion = "Done for today?";

  /// Starts the game, lets its download end, and presses the back key.
  bool AsksTheNewQuestion() {
    Start();
    // The handler stays subscribed after this function has returned, so it shares ownership of the
    // flag instead of pointing into a dead stack frame.
    const auto hasEnded = std::make_shared<bool>();
    Services::Get().Resolve<ILocalizationManager>()->Loaded() += [hasEnded] { *hasEnded = true; };
    Testing::StepUntil(*Loop, [&] { return *hasEnded; });
    Settle();
    Type("<Escape>");
    Settle();
    return std::ranges::count(Engine::Scenes::Get().FindComponents<Engine::Label>(), kQuestion, &Engine::Label::Text) ==
           1;
  }
};

TEST_F(DownloadedTextsTest, ACorrectedTextArrivesAndOutlastsItsServer) {
  // The shipped table is taken whole and gets one more row, so the other texts stay as they were.
  AttrList table =
      JsonAttrParser::SimpleParse(Engine::ReadFile(Engine::Paths::Made() / "localization/en.json").value()).AsList();
  table.Add(AttrDic{{"exit_game_popup_title", kQuestion}});
  auto server = std::make_unique<Testing::HttpServer>();
  // The answers are given in turn: the first request gets the packed table with its tag, the
  // second a bare 304 without a body.
  server->Answer("/deploy/zelkin/ios/live/zelkin_ios_en_live_key.json",
                 {{200,
                   HttpEncoding::Encode(JsonAttrSerializer().Serialize(table), "gzip"),
                   {{"Content-Encoding", "gzip"}, {"ETag", "\"v2\""}}},
                  {304}});
  // The ids in these settings have to match the path that the server answers above.
  Engine::WriteFile(CopyContent() / "settings/LocalizationSettings.json",
                    R"({ "parameters": { "projectId": "zelkin", "environmentsData": [
      { "environmentType": "Development", "id": "live", "secretKey": "key" }], "baseUrl": ")" +
                        server->Url("") + "\" } }");

  EXPECT_TRUE(AsksTheNewQuestion());
  Pass(0.5);
  KeepPicture("downloaded_text");
  EXPECT_TRUE(AsksTheNewQuestion());
  // The second request carries the tag of the first answer, which is what entitles the server to
  // reply with 304.
  EXPECT_EQ(server->TakeRequests().at(1).Headers["if-none-match"], "\"v2\"");
  server = nullptr;
  EXPECT_TRUE(AsksTheNewQuestion());
  EXPECT_EQ(TakeProblems(), Testing::Lines{"Localization download failed with error: 475: http error"});
}

}  // namespace
}  // namespace Zelkin
