/*
 * Downloads textures from a local HTTP server and reduces each result to one string, so that a
 * picture and an error can be compared alike. The fixture starts the routine through its own
 * runner, steps engine frames until it is done and returns what the callback recorded.
 */
#include "framework/util/update/routines/texture_download.h"

#include "framework/extras/update/update_coroutine_runner.h"
#include "tests/support/engine_test.h"
#include "tests/support/http_server.h"

namespace Veltrane {
namespace {

struct TextureDownloadTest : Testing::EngineTest {
  struct Runner : ICoroutineRunner {
    Engine::Routine StartCoroutine(Engine::Routine routine) override { return Engine::Routines::Get().Start(routine); }
    void StopCoroutine(const Engine::Routine& routine) override { Engine::Routines::Get().Stop(routine); }
  };
  /// "2x3" for a picture of that size, else the error's message.
  std::string Download(const std::string& url) {
    std::string outcome;
    int calls = 0;
    const Engine::Routine routine =
        DownloadTexture(_runner, url, [&](std::shared_ptr<Engine::Picture> texture, const Error* error) {
          ++calls;
          outcome = texture ? std::to_string(texture->Width()) + "x" + std::to_string(texture->Height()) : error->Msg;
        });
    while (!routine.IsDone()) Frames(1);
    // One call per download, whether it ends in a picture or an error; a second call would
    // overwrite the outcome unnoticed.
    EXPECT_EQ(calls, 1);
    return outcome;
  }
  Runner _runner;
};

TEST_F(TextureDownloadTest, EndsWithAPictureOrAnError) {
  Testing::HttpServer server;
  server.Answer("/good", {{200, Engine::Picture(2, 3).EncodePng()}});
  server.Answer("/broken", {{200, "no picture"}});
  EXPECT_EQ(Download(server.Url("/good")), "2x3");
  EXPECT_EQ(Download(server.Url("/broken")), "Could not load texture.");
  // No answer is scripted for this path, and its message must differ from that of a body that
  // arrives but is no picture.
  EXPECT_NE(Download(server.Url("/missing")), "Could not load texture.");
}

}  // namespace
}  // namespace Veltrane
