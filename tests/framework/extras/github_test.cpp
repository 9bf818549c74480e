/*
 * Runs the GitHub API classes against a local HTTP server, once for each of two transports. Serve
 * prepares pages of two pulls whose Link headers name their neighbours, and the repo follows those
 * links. Await advances engine frames until a task ends, and Tell turns its response or failure
 * into a short string to compare. The server also records the requests, which shows what was sent
 * and to whom.
 */
#include <thread>

#include "framework/extras/github/enjin_web_request_github_client.h"
#include "framework/extras/github/github_repo.h"
#include "framework/extras/github/http_github_client.h"
#include "framework/extras/platform/immediate_web_request_http_client.h"
#include "framework/util/time/time_utils.h"
#include "tests/support/engine_test.h"
#include "tests/support/http_server.h"

namespace Veltrane {
namespace {

using Engine::Format;

/// Three pages of two pulls, numbered 1 to 6, behind either transport.
struct GithubTest : Testing::EngineTest, testing::WithParamInterface<bool> {
  GithubTest() {
    Serve(1, "", Page(2));
    Serve(2, Page(1), Page(3));
    Serve(3, Page(2), "");
  }
  // Called from the initializer of Api, so it may only use members declared before that one, such
  // as Http. The parameter true picks the client over IHttpClient.
  std::shared_ptr<IGithubClient> MakeTransport() {
    if (GetParam()) return std::make_shared<HttpGithubClient>(*Http);
    return std::make_shared<EnjinWebRequestGithubClient>();
  }
  std::string Page(int page) const { return Server.Url(Format("/pages/{0}", page)); }
  void Serve(int page, const std::string& prev, const std::string& next, std::string path = "") {
    const auto pull = [](int number) {
      // Doubled braces are literal ones for Format. Pull 1 gets the id 5000000001, too large for
      // 32 bits, and an update time of 03:46:40.25 at +02:00, which is 01:46:40.25 UTC.
      return Format(
          R"({{"id": 500000000{0}, "number": {0}, "state": "open", "body": null, "labels": [{{"name": "bug"}}],
        "user": {{"login": "ann"}}, "created_at": "2001-09-09T01:46:40Z", "closed_at": null,
        "updated_at": "2001-09-09T03:46:40.25+02:00"}})",
          number);
    };
    // An entry without a rel, which the reader of the header has to pass over. It also lets both
    // real links start with a comma.
    std::string links = "<nothing>";
    if (!prev.empty()) links += Format(", <{0}>; rel=\"prev\"", prev);
    if (!next.empty()) links += Format(", <{0}>; rel=\"next\"", next);
    // Page 2 holds the pulls 2 * 2 - 1 = 3 and 4.
    Server.Answer(path.empty() ? Format("/pages/{0}", page) : path,
                  {{200, "[" + pull(page * 2 - 1) + "," + pull(page * 2) + "]", {{"Link", links}}}});
  }

  template <class T>
  T Await(const Engine::Task<T>& task) {
    // Sleeps a millisecond per frame and gives up after 60000 frames, so a task that never ends
    // cannot hang the test forever.
    for (int frame = 0; frame < 60000 && !task.IsDone(); ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      Frames();
    }
    return task.Result();
  }
  /// "<2 56 >": the previous page, the pulls' numbers, the next page; or the failure.
  std::string Tell(const Engine::Task<GithubRepo::PullsResponse>& task) {
    try {
      const GithubRepo::PullsResponse response = Await(task);
      // For an empty URL rfind gives npos, and npos + 1 wraps to 0, so the result is empty as
      // well.
      const auto number = [](const std::string& url) { return url.substr(url.rfind('/') + 1); };
      std::string numbers;
      for (const GithubPull& pull : response.Pulls) numbers += Engine::ToText(pull.Number);
      return Format("<{0} {1} >{2}", number(response.PrevUrl), numbers, number(response.NextUrl));
    } catch (const GithubException& error) {
      // The token must not show up in an error message.
      EXPECT_EQ(std::string_view(error.what()).find("secret"), std::string_view::npos);
      return Format("code {0}", error.Code);
    } catch (const std::exception& error) {
      return error.what();
    }
  }

  Testing::HttpServer Server;
  std::shared_ptr<IHttpClient> Http = std::make_shared<ImmediateWebRequestHttpClient>();
  GithubApi Api{MakeTransport(), Server.Url("")};
  GithubRepo Repo = Api.GetOrg("acme").GetRepo("game");
};

TEST_P(GithubTest, AQueryIsSentWithTheTokenAndItsPullsAreRead) {
  Server.Answer("/", {{200, "{}"}});
  Serve(1, "", Page(2), "/repos/acme/game/pulls");
  Await(Api.Auth("secret"));
  // Three pulls are asked for, but pages are taken whole: the first comes from the query, the
  // second from its next link, which makes four.
  const auto pulls =
      Await(Repo.GetPulls({.State = GithubPull::StateType::Open, .Sort = GithubRepo::SortType::LongRunning}, 3)).Pulls;
  ASSERT_EQ(pulls.size(), 4u);
  EXPECT_EQ(pulls[0].Id, 5000000001);
  EXPECT_EQ(pulls[0].User.Login + pulls[0].Body, "ann");
  EXPECT_TRUE(pulls[0].HasLabel("bug") && !pulls[0].ClosedAt);
  EXPECT_EQ(TimeUtils::GetTimestamp(pulls[0].CreatedAt.value()), 1000000000);
  EXPECT_EQ(TimeUtils::GetTimestampMilliseconds(pulls[0].UpdatedAt.value()), 1000000000250);

  Await(Api.Request(GithubMethodType::POST, "/", {{"title", "a&b"}}));
  auto requests = Server.TakeRequests();
  // Request 0 is the one made by Auth.
  EXPECT_EQ(requests.at(1).Path, "/repos/acme/game/pulls?state=open&sort=long-running");
  for (auto& request : requests) EXPECT_EQ(request.Headers["authorization"], "token secret");
  EXPECT_EQ(requests.back().Method + " " + requests.back().Body, "POST title=a%26b");
}

TEST_P(GithubTest, PagingGoesBothWaysByWholePages) {
  const auto at = [](int number, GithubFilterResponse verdict) {
    return [=](const GithubPull& pull) { return pull.Number == number ? verdict : GithubFilterResponse::Include; };
  };
  EXPECT_EQ(Tell(Repo.GetNextPulls(Page(1), 3)), "< 1234 >3");
  // Even a minimum of 0 reads the page that was asked for.
  EXPECT_EQ(Tell(Repo.GetNextPulls(Page(2), 0)), "<1 34 >3");
  EXPECT_EQ(Tell(Repo.GetNextPulls(Page(2), 99, at(4, GithubFilterResponse::Exclude))), "<1 356 >");
  // Break drops pull 2 itself, ends the walk and leaves the next link empty.
  EXPECT_EQ(Tell(Repo.GetNextPulls(Page(1), 99, at(2, GithubFilterResponse::Break))), "< 1 >");
  // Pages 3 and 2 are read in that order, yet the pulls come back ascending.
  EXPECT_EQ(Tell(Repo.GetPrevPulls(Page(3), 4)), "<1 3456 >");
  // Going backwards, Break on pull 4 does not stop page 1 from being read; only 4 is missing, and
  // the link to page 3 stays.
  EXPECT_EQ(Tell(Repo.GetPrevPulls(Page(2), 99, at(4, GithubFilterResponse::Break))), "< 123 >3");

  Serve(3, Page(2), Page(1));  // a circle
  // The link from page 3 back to page 1 is not followed again, nor handed out as the next page.
  EXPECT_EQ(Tell(Repo.GetNextPulls(Page(1), 99)), "< 123456 >");
}

TEST_P(GithubTest, FailuresReachTheCallerAndNoOtherHostGetsTheToken) {
  Server.Answer("/", {{401}});
  EXPECT_THROW(Await(Api.Auth("secret")), GithubException);
  Server.Answer("/odd", {{200, R"([{"state": "draft"}])"}});
  EXPECT_EQ(Tell(Repo.GetPulls("/odd")), "v");
  EXPECT_EQ(Tell(Repo.GetPulls("")), "invalid url");
  // Page 9 is not served. The pulls already read from pages 1 and 2 are given up and the caller
  // sees only the failure.
  Serve(2, Page(1), Page(9));
  EXPECT_EQ(Tell(Repo.GetNextPulls(Page(1), 99)), "code 404");

  Testing::HttpServer stranger;
  const std::string host = stranger.Url("/").substr(std::string_view("http://").size());
  // In a URL, what stands before an @ is user information and the host follows it. The last link
  // therefore begins with the server's own address but leads to the stranger.
  for (const std::string& link : {stranger.Url("/"), "@" + host, Server.Url("@" + host)}) {
    Serve(1, "", link);
    EXPECT_EQ(Tell(Repo.GetNextPulls(Page(1), 99)), "code 0");
  }
  // The links have to be refused before a request goes out, not after an answer.
  EXPECT_TRUE(stranger.TakeRequests().empty());
}

INSTANTIATE_TEST_SUITE_P(Transports, GithubTest, testing::Bool());

}  // namespace
}  // namespace Veltrane
