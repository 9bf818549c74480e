/*
 * Runs WebRequest against a scripted HTTP server that lives as long as one test. A test lays down
 * answers by path with Server.Answer, then sends, waits and reads the outcome from the request,
 * while Server.TakeRequests shows what reached the other side. The answers must be in place before
 * the request is sent. One test also needs a name lookup that hangs, so getaddrinfo is replaced
 * for the whole program, and slowLookup passes control between the looking thread and the test.
 */
#include "engine/files/web_request.h"

#include <dlfcn.h>
#include <netdb.h>

#include <chrono>

#include "tests/support/engine_test.h"
#include "tests/support/http_server.h"

namespace {
// The steps of the held lookup: the replaced getaddrinfo moves it to Waiting and the test to
// Answered. Nothing sets it back to NotAsked, so a second test that waited for the lookup to begin
// would be let through at once.
enum Lookup { NotAsked, Waiting, Answered };
std::atomic<Lookup> slowLookup = NotAsked;
}  // namespace

/// In place of the system's: the name server that knows "slow.test" does not answer until the test lets it.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* hints, addrinfo** found) {
  // RTLD_NEXT finds the definition that comes after this one; a plain call by name would end up
  // here again without end.
  static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(::dlsym(RTLD_NEXT, "getaddrinfo"));
  // A null name is allowed by getaddrinfo but not by string_view, so it is tested first.
  if (!name || std::string_view(name) != "slow.test") return system(name, service, hints, found);
  slowLookup = Waiting;
  slowLookup.notify_all();
  // Holds the looking thread here until the test stores Answered. The lookup then fails, so no
  // address list has to be made.
  slowLookup.wait(Waiting);
  return EAI_FAIL;
}

namespace Engine {
namespace {

using Testing::HttpServer;
using Result = WebRequest::Result;

struct WebRequestTest : Testing::EngineTest {
  // Blocks until the request is done, so a test can read its results straight away.
  std::shared_ptr<WebRequest> Fetch(const std::string& path) {
    auto request = std::make_shared<WebRequest>(Server.Url(path));
    request->Send();
    request->Wait();
    return request;
  }
  HttpServer Server;
};

TEST_F(WebRequestTest, AnAnswerArrivesWholeWithAllItsHeaders) {
  // The length is given because of the zero byte, and the literal is split because "\xffb" would
  // be read as one escape.
  const std::string body(
      "a\0\xff"
      "b",
      4);
  Server.Answer("/old", {{302, "moved", {{"Location", "/new"}, {"X-Old", "1"}}}});
  Server.Answer("/new", {{200, body, {{"Content-Encoding", "gzip"}, {"ETag", "W/\"1\""}, {"X-Empty", ""}}}});
  const auto request = Fetch("/old");
  EXPECT_EQ(request->Outcome(), Result::Success);
  EXPECT_EQ(request->Error(), "");
  EXPECT_EQ(request->ResponseCode(), 200);
  EXPECT_EQ(request->Bytes(), body) << "not decoded: the header still stands";
  EXPECT_EQ(request->ResponseHeader("content-encoding"), "gzip");
  EXPECT_EQ(request->ResponseHeader("etag"), "W/\"1\"");
  EXPECT_EQ(request->ResponseHeader("X-Old"), "") << "of the redirection";
  // The byte 0xFF is not valid UTF-8 and becomes U+FFFD, which takes three bytes: 1 + 1 + 3 + 1 =
  // 6.
  EXPECT_EQ(request->Text(), std::string("a\0\uFFFDb", 6));
  EXPECT_EQ(request->Progress(), 1);
}

TEST_F(WebRequestTest, WhatIsSentIsWhatWasSet) {
  Server.Answer("/save", {{201}});
  WebRequest put(Server.Url("/save?a=b"), "PUT", std::string("\0x", 2));
  put.SetHeader("X-Token", "1");
  // Names are compared without regard to case, so this replaces the "1" set above and the server
  // sees only "2".
  put.SetHeader("x-token", "2");
  put.SetHeader("X-Empty", "");
  // A line break in a value would end the header and begin another, here a second Host.
  EXPECT_THROW(put.SetHeader("X-Bad", "a\r\nHost: other"), std::invalid_argument);
  put.Send();
  put.Wait();
  EXPECT_EQ(put.ResponseCode(), 201);
  auto requests = Server.TakeRequests();
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_EQ(requests[0].Method + requests[0].Path, "PUT/save?a=b");
  EXPECT_EQ(requests[0].Body, std::string("\0x", 2));
  EXPECT_EQ(requests[0].Headers["x-token"], "2");
  EXPECT_TRUE(requests[0].Headers.contains("x-empty"));
  EXPECT_FALSE(requests[0].Headers.contains("accept-encoding"));

  // A body does not turn a GET into another method. That just one request is found below also
  // shows that TakeRequests empties the list.
  WebRequest search(Server.Url("/search"), "GET", "words");
  search.Send();
  search.Wait();
  requests = Server.TakeRequests();
  ASSERT_EQ(requests.size(), 1u);
  EXPECT_EQ(requests[0].Method + " " + requests[0].Body, "GET words");
}

TEST_F(WebRequestTest, AnAddressIsEscapedWhereItIsNotYet) {
  // Escapes that are already there stay, even %2F, while a percent sign without two hex digits
  // after it becomes %25: "100%?" turns into "100%25?" and "5%" into "5%25".
  Fetch("/a b/ñ%20%C3%B1/100%?q=ñ b&r=%2F&s=5%");
  EXPECT_EQ(Server.TakeRequests().at(0).Path, "/a%20b/%C3%B1%20%C3%B1/100%25?q=%C3%B1%20b&r=%2F&s=5%25");
}

TEST_F(WebRequestTest, FailuresAreToldApart) {
  Server.Answer("/half", {{200, "half of this is lost", {}, 0, true}});
  Server.Answer("/slow", {{200, "late", {}, 30}});
  // An answer with an error code is still an answer: code, status line and body can all be read,
  // unlike in the failures below.
  const auto missing = Fetch("/missing");
  EXPECT_EQ(missing->Outcome(), Result::ProtocolError);
  EXPECT_EQ(missing->ResponseCode(), 404);
  EXPECT_EQ(missing->Error(), "HTTP/1.1 404 Scripted");
  EXPECT_EQ(missing->Bytes(), "there is no such page");

  // An answer that breaks off counts as none: the code goes back to 0 and the part that did arrive
  // is not handed out.
  const auto half = Fetch("/half");
  EXPECT_EQ(half->Outcome(), Result::ConnectionError);
  EXPECT_EQ(half->ResponseCode(), 0);
  EXPECT_EQ(half->Bytes(), "");
  EXPECT_NE(half->Error(), "");

  // One byte over the limit is enough to be cut off, and nothing of the body is kept.
  Server.Answer("/endless", {{200, std::string(WebRequest::MaxSize + 1, 'x')}});
  const auto endless = Fetch("/endless");
  EXPECT_EQ(endless->Outcome(), Result::ConnectionError);
  EXPECT_TRUE(endless->IsCutOff());
  EXPECT_EQ(endless->Bytes(), "");

  WebRequest slow(Server.Url("/slow"));
  slow.SetTimeout(1);
  slow.Send();
  slow.Wait();
  EXPECT_TRUE(slow.IsTimedOut());
  EXPECT_EQ(slow.Outcome(), Result::ConnectionError);

  // Nobody listening, a scheme other than HTTP and an empty address all end as an outcome; none of
  // them throws from the constructor or from Send.
  for (const char* url : {"http://127.0.0.1:1/", "file:///etc/hostname", ""}) {
    WebRequest request(url);
    request.Send();
    request.Wait();
    EXPECT_EQ(request.Outcome(), Result::ConnectionError) << url;
  }
}

TEST_F(WebRequestTest, AnAbortedOneIsDoneAtOnce) {
  Server.Answer("/slow", {{200, "late", {}, 30}});
  WebRequest request(Server.Url("/slow"));
  request.Send();
  // The long delay of the answer makes sure that the request is still under way here.
  EXPECT_FALSE(request.IsDone());
  request.Abort();
  EXPECT_TRUE(request.IsDone());
  EXPECT_EQ(request.Outcome(), Result::ConnectionError);
  EXPECT_EQ(request.Error(), "Request aborted");
  WebRequest never(Server.Url("/slow"));
  // Aborting before sending holds too: the later Send starts nothing and the request is done
  // without a Wait.
  never.Abort();
  never.Send();
  EXPECT_TRUE(never.IsDone());
}

TEST_F(WebRequestTest, AnAbortedOneThatStillLooksForItsServerHoldsUpNoOther) {
  Server.Answer("/texts", {{200, "hello"}});
  WebRequest slow("http://slow.test/"), other(Server.Url("/texts"));
  slow.Send();
  // Waits until the lookup has really begun, so that Abort falls in the middle of it.
  slowLookup.wait(NotAsked);
  slow.Abort();
  other.Send();
  // The limit turns a blocked request into a failed test instead of one that hangs.
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!other.IsDone() && std::chrono::steady_clock::now() < end) std::this_thread::yield();
  EXPECT_TRUE(other.IsDone());
  // Must be reached even when the check above fails, which is why that is an EXPECT: otherwise the
  // looking thread would stay in getaddrinfo for good.
  slowLookup = Answered;
  slowLookup.notify_all();
}

// The request is taken by value so that the routine itself keeps it alive over the wait; the text
// must outlive the routine.
Routine Read(std::shared_ptr<WebRequest> request, std::string* text) {
  request->Send();
  co_yield request;
  *text = request->Text();
}

TEST_F(WebRequestTest, ARoutineWaitsForIt) {
  // The short delay keeps the answer from being there before the first check of IsDone.
  Server.Answer("/texts", {{200, "hello", {}, 0.02}});
  std::string text;
  const Routine routine = Routines::Get().Start(Read(std::make_shared<WebRequest>(Server.Url("/texts")), &text));
  EXPECT_FALSE(routine.IsDone());
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
  while (!routine.IsDone() && std::chrono::steady_clock::now() < end) Frames();
  EXPECT_EQ(text, "hello");
}

}  // namespace
}  // namespace Engine
