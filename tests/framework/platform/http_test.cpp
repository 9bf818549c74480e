/*
 * Tests body encodings, requests and the HTTP clients, the latter against a real local server with
 * scripted replies. Encoding tests pack and unpack in memory and also feed in damaged or oversized
 * bodies. Request tests follow parameters, headers and packed bodies through copies and stored
 * records. Client tests send requests through the engine's client, a queued one and an immediate
 * one, and reduce each outcome to a short text of status, body and error, so that their
 * differences stand side by side. Callbacks arrive while the loop is stepped, so a test steps
 * until it has its outcome before it compares.
 */
#include <sys/resource.h>
#include <zlib.h>

#include "engine/object/failure.h"
#include "engine/object/record.h"
#include "framework/extras/platform/immediate_web_request_http_client.h"
#include "framework/extras/platform/web_request_http_client.h"
#include "framework/platform/network/clients/http_client_installer.h"
#include "framework/platform/network/clients/retry_http_client.h"
#include "framework/platform/network/http_encoding.h"
#include "tests/support/framework/platform_test.h"
#include "tests/support/http_server.h"

namespace Veltrane {
namespace {

using Testing::Lines;
using enum HttpRequest::MethodType;
using namespace std::string_literals;

/// One megabyte is packed, and its block repeated.
std::string DeflatedZeros(int megabytes) {
  // 4096 bytes are ample for the output: deflate shrinks a megabyte of zeros to about one
  // kilobyte.
  std::vector<Bytef> zeros(1 << 20), block(1 << 12);
  z_stream stream{zeros.data(), 1 << 20, 0, block.data(), 1 << 12};
  // Negative window bits ask for raw deflate without header or checksum, so that blocks can be
  // joined freely.
  deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY);
  // A full flush ends on a byte boundary and forgets earlier data. That makes the block
  // independent of what precedes it, so it can be repeated as often as needed.
  deflate(&stream, Z_FULL_FLUSH);
  std::string packed;
  while (megabytes-- > 0) packed.append(block.data(), stream.next_out);
  deflateEnd(&stream);
  // A flushed block isn't marked as the last one. The packed empty body supplies the end of the
  // stream.
  return packed + HttpEncoding::Encode("", "deflate");
}

TEST(HttpEncodingTest, BodiesComeBackAsTheyWent) {
  // The different ending shows that the tail of the long run isn't lost.
  std::string large(5 << 20, 'a');  // beyond the size that is unpacked without measuring
  large += "end";
  for (const std::string_view encoding : HttpEncoding::CompressedEncodings) {
    // The empty body and the one with a zero byte inside catch code that takes either for the end
    // of the data.
    for (const std::string& body : {""s, "x\0y"s, std::string(5000, 'z'), large}) {
      EXPECT_TRUE(HttpEncoding::Decode(HttpEncoding::Encode(body, encoding), encoding) == body)
          << encoding << body.size();
    }
  }
  const std::string first = HttpEncoding::Encode("a", "gzip"), second = HttpEncoding::Encode(large, "gzip");
  EXPECT_TRUE(HttpEncoding::Decode(first + second + first, "gzip") == "a" + large + "a");  // a file of three members
  // Even an empty body has its eight-byte header, here two lengths of zero.
  EXPECT_EQ(HttpEncoding::Encode("", "lz4"), std::string(8, '\0'));
  // Packing two bytes would not make them shorter, so they are stored as they are and both lengths
  // are 2.
  EXPECT_EQ(HttpEncoding::Encode("ab", "lz4"), "\2\0\0\0\2\0\0\0ab"s);
  EXPECT_EQ(HttpEncoding::Decode("\x78\x9c\x4b\x04\0\0\x62\0\x62"s, "deflate"), "a");  // with a zlib header
  EXPECT_THROW(HttpEncoding::Encode("a", "br"), std::invalid_argument);
}

TEST(HttpEncodingTest, CorruptLyingAndHugeBodiesAreRefusedWithoutTakingTheirMemory) {
  const std::string gzip = HttpEncoding::Encode(std::string(1000, 'a'), "gzip"),
                    lz4 = HttpEncoding::Encode(std::string(1000, 'a'), "lz4");
  // Among these are streams cut short, data after the end, and length fields that lie. The gzip
  // trailer is changed to claim almost 2 GB, and the first lz4 length, 1000 or 0x3e8, is raised to
  // 1001 by its low byte. The oversized body must stay last, because the reason checked below is
  // that of the last refusal.
  const std::pair<const char*, std::string> bodies[] = {{"gzip", "garbage"},
                                                        {"gzip", gzip.substr(0, gzip.size() - 5)},
                                                        {"gzip", gzip.substr(0, gzip.size() - 4) + "\xff\xff\xff\x7f"},
                                                        {"gzip", gzip + "more"},
                                                        {"deflate", "\xff\xff"},
                                                        {"lz4", "short"},
                                                        {"lz4", lz4.substr(0, lz4.size() - 1)},
                                                        {"lz4", "\xff\xff\xff\xff" + lz4.substr(4)},
                                                        {"lz4", "\xe9" + lz4.substr(1)},  // one byte more than it holds
                                                        {"deflate", DeflatedZeros(65)}};
  const auto peakMegabytes = [] {
    rusage usage{};
    ::getrusage(RUSAGE_SELF, &usage);
    // Linux gives the peak in kilobytes, so this is megabytes. The peak never falls, and memory
    // taken for a moment still counts.
    return usage.ru_maxrss / 1024;
  };
  const long before = peakMegabytes();
  std::string reason;
  for (const auto& [encoding, body] : bodies) {
    try {
      HttpEncoding::Decode(body, encoding);
      ADD_FAILURE() << encoding << " took " << body.size() << " bad bytes";
    } catch (const HttpDecodingException&) {
      reason = Engine::Failure(std::current_exception()).ToString();
    }
  }
  EXPECT_NE(reason.find("too large"), std::string::npos) << reason;
  // The last body alone would unpack to 65 MB, so staying below 40 shows that unpacking stops
  // early and that claimed lengths aren't allocated on trust.
  EXPECT_LT(peakMegabytes() - before, 40);
}

TEST(HttpRequestTest, ParametersFollowTheUrlOrTheBody) {
  // A GET carries its parameters in the address and a POST carries them in its body, as the two
  // results below show.
  HttpRequest get("http://Example.com?a=1#top"), post("http://example.com/x", POST);
  get.AddParam("b", "x y");
  post.AddParam("level", 12);
  // The new parameter goes after the existing one and before the fragment. The host becomes lower
  // case, the missing path becomes "/" and the space becomes %20.
  EXPECT_EQ(get.Url()->ToString(), "http://example.com/?a=1&b=x%20y#top");
  EXPECT_EQ(post.Body(), "level=12");
  EXPECT_EQ(post.GetHeader("Content-Type"), HttpRequest::ContentTypeUrlencoded);

  HttpRequest copy = get;
  // A copy has parameters of its own, so the original keeps "a".
  copy.RemoveParam("a");
  EXPECT_FALSE(copy.HasParam("a"));
  EXPECT_TRUE(get.HasParam("a"));

  get.Headers.Set("Accept-Encoding", "br, gzip");
  get.SetAcceptCompressed(true);
  // What the caller set stays in front and the supported encodings are appended, even if gzip then
  // appears twice.
  EXPECT_EQ(get.GetHeader("Accept-Encoding"), "br, gzip,deflate,gzip,lz4");
  post.SetAcceptCompressed(false);
  EXPECT_FALSE(post.HasHeader("Accept-Encoding"));
  for (const char* bad : {"example.com", "http://", "http://a b/", "http://a:port/"})
    EXPECT_FALSE(Uri::TryParse(bad)) << bad;

  post.AddParam("mode", "stacks");
  post.RemoveParam("level");
  // The form body follows later changes to the parameters, including removals.
  EXPECT_EQ(post.Body(), "mode=stacks");
}

TEST(HttpRequestTest, APackedBodyIsPackedOnceAndStaysLabelledInCopiesAndRecords) {
  HttpRequest request("http://example.com/", PUT);
  request.SetBody("hello");
  request.SetCompressBody(true);
  request.Timeout = 2.5f;
  request.ActivityTimeout = 0.2f;
  request.BeforeSend();
  // BeforeSend has packed the body with the encoding chosen then, so another label would no longer
  // match the bytes.
  EXPECT_THROW(request.SetBodyEncoding("lz4"), std::logic_error);

  const HttpRequest stored(request.ToAttr());
  // A record keeps whole seconds: 2.5 becomes 2, and 0.2 becomes 1 instead of dropping to 0.
  EXPECT_EQ(std::tuple(stored.Method, stored.Timeout, stored.ActivityTimeout), std::tuple(PUT, 2.0f, 1.0f));
  for (HttpRequest copy : {request, stored}) {
    // A second BeforeSend must leave the packed body alone; packed twice, it would not decode to
    // "hello" in one step.
    copy.BeforeSend();
    EXPECT_EQ(HttpEncoding::Decode(*copy.Body(), copy.GetHeader("Content-Encoding").value_or("")), "hello");
    copy.SetBody("new");
    // The new body is plain, so the old label has to go with the old bytes.
    EXPECT_FALSE(copy.HasHeader("Content-Encoding"));
  }
  // A record that holds nothing but a method isn't enough to build a request.
  EXPECT_THROW(HttpRequest(AttrDic{{"method", "get"}}), std::invalid_argument);
}

struct HttpClientTest : Testing::PlatformTest {
  HttpClientTest() {
    Restart();
    // Makes the type known to the container, which then fills in what this client needs. The
    // injection is needed because the client is built by hand.
    AddInjectable<WebRequestHttpClient>(Services::Get().Container());
    Services::Get().Container().Inject(Queued.get());
  }

  /// "status body error"
  std::string Exchange(IHttpClient& client, const HttpRequest& request) {
    std::string story;
    try {
      client.Send(request, [&](const HttpResponse& response) {
        std::string body = "undecodable";
        try {
          // Decoding happens on access and may throw. The status is still reported then, with
          // "undecodable" in place of the body.
          body = response.Body();
        } catch (const std::exception&) {
        }
        // For these statuses the error text is left out of the story, so the comparisons rest on
        // the status alone.
        const bool isOurs = response.StatusCode == 408 || response.StatusCode > 470;
        story =
            Engine::Trim(Engine::Format("{0} {1} {2}", response.StatusCode, body, isOurs ? "" : response.Error.Msg));
      });
    } catch (const std::runtime_error&) {
      // The immediate client reports a failed connection by throwing from Send instead of calling
      // back.
      return "throws";
    }
    // The callback writes to a local variable, so this must not return before the callback has
    // run.
    StepUntil([&] { return !story.empty(); });
    return story;
  }
  void StepUntil(const std::function<bool()>& isDone) { Testing::StepUntil(*Loop, isDone); }

  Testing::HttpServer Server;
  const std::shared_ptr<IHttpClient> Immediate = std::make_shared<ImmediateWebRequestHttpClient>();
  const std::shared_ptr<WebRequestHttpClient> Queued = std::make_shared<WebRequestHttpClient>();
};

TEST_F(HttpClientTest, ExchangesThroughAllThreeClients) {
  const auto packed = [](const char* encoding) {
    return Testing::HttpServer::Reply{200, HttpEncoding::Encode("hi", encoding), {{"content-encoding", encoding}}};
  };
  const struct {
    Testing::HttpServer::Reply Reply;
    // An encoding the engine's client can't undo leaves the raw body, where the other two fail on
    // reading it. An empty 304 passes everywhere in spite of its gzip label.
    Lines Stories;  // the engine's client, the queued one, the immediate one
  } cases[] = {{{200, "hi"}, {"200 hi", "200 hi", "200 hi"}},
               {packed("gzip"), {"200 hi", "200 hi", "200 hi"}},
               {packed("deflate"), {"200 hi", "200 hi", "200 hi"}},
               {packed("lz4"), {"200 hi", "200 hi", "200 hi"}},
               {{304, "", {{"Content-Encoding", "gzip"}}}, {"304", "304", "304"}},
               {{404, "gone"}, {"404 gone http error", "404 gone Scripted", "404 gone Scripted"}},
               {{200, "raw", {{"Content-Encoding", "br"}}}, {"200 raw", "200 undecodable", "200 undecodable"}},
               {{200, "raw", {{"Content-Encoding", "gzip"}}}, {"200 raw", "200 undecodable", "200 undecodable"}},
               {{.Body = "cut off", .Breaks = true}, {"475", "475", "throws"}}};
  const HttpRequest request(Server.Url("/secret-key"));
  for (const auto& [reply, stories] : cases) {
    Server.Answer("/secret-key", {reply});
    EXPECT_EQ((Lines{Exchange(Get<IHttpClient>(), request), Exchange(*Queued, request), Exchange(*Immediate, request)}),
              stories);
  }
  const Lines log = TakeProblems();
  ASSERT_EQ(log.size(), 1u);
  // The quotation closes right after the host, so the path with its key isn't named there.
  EXPECT_TRUE(log[0].starts_with("[WebAsync] Error message while readingResponse '127.0.0.1': ")) << log[0];

  const HttpRequest nobody("http://127.0.0.1:1/");
  EXPECT_EQ((Lines{Exchange(Get<IHttpClient>(), nobody), Exchange(*Queued, nobody), Exchange(*Immediate, nobody)}),
            (Lines{"475", "600", "throws"}));
  EXPECT_EQ(Exchange(Get<IHttpClient>(), HttpRequest()), "400");

  // With a body to send, the queued client tells two failures apart: 475 if the connection is
  // refused and 600 if the reply stays out. The GET above got 600 for the same refused connection.
  HttpRequest unsent("http://127.0.0.1:1/", POST), unanswered(Server.Url("/silent"), POST);
  for (HttpRequest* post : {&unsent, &unanswered}) post->SetBody("payload");
  Server.Answer("/silent", {{.Status = 0}});
  EXPECT_EQ((Lines{Exchange(*Queued, unsent), Exchange(*Queued, unanswered)}), (Lines{"475", "600"}));
  EXPECT_EQ(TakeProblems().size(), 1u);

  HttpRequest hasty = request;
  // Cut to whole seconds this would be 0. Both clients have to give up long before the delayed
  // reply.
  hasty.Timeout = 0.1f;  // not "no limit"
  Server.Answer("/secret-key", {{.Delay = 100}});
  EXPECT_EQ((Lines{Exchange(Get<IHttpClient>(), hasty), Exchange(*Queued, hasty)}), (Lines{"475", "408"}));
}

TEST_F(HttpClientTest, AnAnswerThatIsLateAndABodyThatStandsStillHaveLimitsOfTheirOwn) {
  const struct {
    Testing::HttpServer::Reply Reply;
    float Timeout, ActivityTimeout;
    // Timeout limits the wait for an answer and ActivityTimeout the silence within a body. A delay
    // of 2 passes an activity limit of 1, and a pause of 3.5 passes a timeout of 3. The redirect
    // leads to "/3", the late case, and doesn't count as an answer, so the time runs on.
    std::string Story;
  } cases[] = {{{.Body = "thoughtful", .Delay = 2}, 20, 1, "200 thoughtful"},
               {{.Body = "with a pause", .Pause = 3.5}, 3, 20, "200 with a pause"},
               {{.Body = "stands still", .Pause = 30}, 20, 1, "475 Timeout was reached"},
               {{.Body = "late", .Delay = 30}, 1, 20, "408 From callback, Timeout was reached"},
               {{302, "is no answer yet", {{"Location", "/3"}}}, 1, 20, "408 From callback, Timeout was reached"}};
  std::vector<std::shared_ptr<WebRequestHttpClient>> clients;
  std::map<std::string, std::string> stories, expected;
  for (const auto& [reply, timeout, activityTimeout, story] : cases) {
    const std::string path = "/" + Engine::ToText(clients.size());
    Server.Answer(path, {reply});
    expected[path] = story;
    HttpRequest request(Server.Url(path));
    request.Timeout = timeout;
    request.ActivityTimeout = activityTimeout;
    // One client per case, so that the waits run side by side instead of queueing. The list keeps
    // the clients alive until their callbacks have come.
    clients.push_back(std::make_shared<WebRequestHttpClient>());
    Services::Get().Container().Inject(clients.back().get());
    // The path is captured by value because it ends with this round of the loop.
    clients.back()->Send(request, [&stories, path](const HttpResponse& response) {
      stories[path] = Engine::Format("{0} {1}", response.StatusCode, response.Body() + response.Error.Msg);
    });
  }
  StepUntil([&] { return stories.size() == clients.size(); });
  EXPECT_EQ(stories, expected);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(HttpClientTest, WhatEachClientSends) {
  HttpRequest request(Server.Url("/in"), POST);
  request.SetBody("payload");
  request.SetCompressBody(true);
  request.AddHeader("Range", "bytes=1-");
  IHttpClient* const clients[] = {&Get<IHttpClient>(), Queued.get(), Immediate.get()};
  Lines seen;
  for (IHttpClient* client : clients) {
    Exchange(*client, request);
    auto sent = Server.TakeRequests().at(0);
    // A header that wasn't sent reads as empty, and decoding with an empty encoding leaves the
    // body as it is. This lets the immediate client, which sends it unpacked, pass the same check.
    EXPECT_EQ(HttpEncoding::Decode(sent.Body, sent.Headers["content-encoding"]), "payload");
    seen.push_back(Engine::Format("{0}|{1}|{2}|{3}", sent.Headers["content-encoding"], sent.Headers["accept-encoding"],
                                  sent.Headers["range"], sent.Headers["content-type"]));
  }
  // The engine's client keeps Range, the other two leave it out. They also differ in the default
  // content type.
  EXPECT_EQ(seen, (Lines{"gzip|gzip, deflate|bytes=1-|application/octet-stream",
                         "gzip|deflate,gzip,lz4||application/x-www-form-urlencoded",
                         "|deflate,gzip,lz4||application/x-www-form-urlencoded"}));

  // The .invalid domain is reserved and never resolves, so an answer can come just through the
  // proxy, which receives the full address.
  HttpRequest proxied("http://texts.invalid/far");
  proxied.Proxy = Server.Url("/");
  Server.Answer("http://texts.invalid/far", {{200, "through"}});
  EXPECT_EQ((Lines{Exchange(*Queued, proxied), Exchange(*Immediate, proxied)}), (Lines{"200 through", "200 through"}));
}

TEST_F(HttpClientTest, TheQueueGoesByPriorityAndOutlivesCancelsAndFailingCallbacks) {
  std::string story;
  const auto send = [&](const std::string& name, HttpRequestPriority priority) {
    HttpRequest request(Server.Url("/" + name));
    request.Priority = priority;
    return Get<IHttpClient>().Send(request, [&story, name](const HttpResponse& response) {
      story += Engine::Format("{0}:{1} ", name, response.StatusCode);
      if (name == "first") throw std::runtime_error("a faulty callback");
      if (name == "last") Get<IHttpClient>().Dispose();
    });
  };
  using enum HttpRequestPriority;
  // Goes out at once, as nothing is waiting yet. The others queue behind it and are sorted by
  // priority.
  send("first", Low);
  send("last", Low);
  send("never", Low);
  // Its callback never runs, so the name is missing from the story, whereas the cancelled request
  // reports 475 in its turn.
  send("released", Normal)->Release();
  send("cancelled", Normal)->Cancel();
  send("urgent", High);
  StepUntil([&] { return story.find("last") != std::string::npos; });
  // Dispose, called from within the callback of "last", dropped "never", but the client still
  // accepts new requests. Paths without a script give 404.
  EXPECT_EQ(Exchange(Get<IHttpClient>(), HttpRequest(Server.Url("/again"))).substr(0, 3), "404");
  EXPECT_EQ(story, "first:404 urgent:404 cancelled:475 last:404 ");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(HttpClientTest, RetriesMakeFourAttemptsAtMost) {
  const auto installer = std::make_shared<HttpClientInstaller>();
  Engine::ReadRecord(installer->Settings, R"({"EnableRetryHttpClient": true})");  // as older files name it
  EXPECT_EQ(Engine::WriteRecord(installer->Settings), R"({"enableRetry":true})");
  // The cast below throws if the setting didn't put the retrying client in front.
  Restart({}, {installer});
  auto& client = dynamic_cast<RetryHttpClient&>(Get<IHttpClient>());
  int failures = 0;
  client.RetryFailed = [&](const HttpRequest&, const HttpResponse&) { ++failures; };
  const auto attempt = [&](std::vector<Testing::HttpServer::Reply> replies) {
    Server.Answer("/", std::move(replies));
    // The exchange has to finish before the requests are counted, so the status is taken in a
    // statement of its own.
    const std::string status = Exchange(client, HttpRequest(Server.Url("/"))).substr(0, 3);
    return Engine::Format("{0} after {1}, {2} failed", status, Server.TakeRequests().size(), failures);
  };
  EXPECT_EQ(attempt({{404}}), "404 after 1, 0 failed");
  // Three retries after the first attempt are the limit, and a success on the fourth isn't counted
  // as a failure. A 404 isn't retried at all.
  EXPECT_EQ(attempt({{503}, {503}, {503}, {200}}), "200 after 4, 0 failed");
  // A script of one reply serves all four attempts.
  EXPECT_EQ(attempt({{503}}), "503 after 4, 1 failed");

  bool isOver = false;
  client.Send(HttpRequest(Server.Url("/")), [&](const HttpResponse&) {
    // The client is destroyed inside its own callback and must not touch itself afterwards. The
    // reference to it is dead from here on, so what follows uses local variables alone.
    Services::ResetStatics();  // frees the clients
    isOver = true;
  });
  StepUntil([&] { return isOver; });
  // The script still answers 503, so this request adds one to the earlier failure.
  EXPECT_EQ(failures, 2);
}

}  // namespace
}  // namespace Veltrane
