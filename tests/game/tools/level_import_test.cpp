/*
 * Drives the level import screen against a local HTTP server, and the row parser directly, to pin
 * down which pages become levels and which are reported. The fixture points both download
 * addresses of the tool at the server and writes each parsed level into Levels as one line of
 * text. A test therefore queues its answers first, then calls Import, which types the range, taps
 * a source and waits, and then compares Levels with the problems that were reported.
 */
#include <thread>

#include "framework/platform/network/http_encoding.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/tools/level_import/word_stack_level_downloader.h"
#include "game/tools/level_import/ws_level_parser.h"
#include "tests/support/game/game_test.h"
#include "tests/support/http_server.h"

namespace Zelkin {
namespace {

using Lines = std::vector<std::string>;
using Veltrane::HttpEncoding;

class LevelImportTest : public Testing::GameTest {
 protected:
  // The scene has to be started before Find can reach the tool, and the addresses must be replaced
  // before the first import asks for a page.
  LevelImportTest() {
    Options.Scene = "level_import";
    Start();
    Frames(3);
    auto& tool = Find<WordStackLevelDownloader>("Import");
    tool.WORD_STACK_DOWNLOAD_LEVEL_URL = Server.Url("/first/");
    tool.CRESSLOW_DOWNLOAD_LEVEL_URL = Server.Url("/second/{0}.html");
    // A level becomes its id, its title and its words, so one without words ends in the colon, as
    // "WS_004 Last:" does.
    tool.LevelParsed += [this](const WSLevelModel& level) {
      std::string& line = Levels.emplace_back(level.Id + " " + level.Title + ":");
      for (const std::string& word : level.WordList) line += " " + word;
    };
  }

  // An expected count of 0 is met before a level arrives, so such a call does not wait for one.
  void Import(const char* from, const char* to, const std::string& source, std::size_t expectedLevels) {
    for (const auto& [field, text] : {std::pair{"Import/Panel/From", from}, {"Import/Panel/To", to}}) {
      Tap(field);
      Type(text);
    }
    Tap("Import/Panel/" + source);
    ASSERT_TRUE(PassUntil(
        [&] {
          // The pages come through a real socket, so real time has to pass between the frames as
          // well.
          std::this_thread::sleep_for(std::chrono::milliseconds(2));
          return Levels.size() == expectedLevels;
        },
        200));
  }

  Testing::HttpServer Server;
  Lines Levels;
};

TEST_F(LevelImportTest, BadPagesAreSkippedAndTitlesDecoded) {
  // Page 1 mixes a named, a decimal and a hexadecimal entity with an unknown one, which stays as
  // "&no;". Page 2 gets no answer and page 3 never closes its title, so four pages give two levels
  // and two problems.
  Server.Answer("/first/1",
                {{200, R"(<a class="level-word">TEA</a><h3>Title: Caf&eacute; &amp; B&#97;r &#x1F375; &no;</h3>
                                      <a class="level-word">Cake</a>)"}});
  Server.Answer("/first/3", {{200, "<h3>Title: never closed"}});
  Server.Answer("/first/4", {{200, "<h3>Title: Last</h3>"}});
  Import("1", "4", "WordStack", 2);
  KeepAtAllSizes("level_import");
  EXPECT_EQ(Levels, (Lines{"WS_001 Café & Bar 🍵 &no;: tea cake", "WS_004 Last:"}));
  const Lines problems = TakeProblems();
  ASSERT_EQ(problems.size(), 2u);
  EXPECT_NE(problems[0].find("GetLevelFromSource ERROR: "), std::string::npos);
  EXPECT_NE(problems[1].find("WSLevelParser=ERROR= level: 3"), std::string::npos);
}

TEST_F(LevelImportTest, CompressedPagesAreUnpacked) {
  const std::string words = R"(<div class="level-words"> CAT , Dog,BIRD </div>)";
  // The header names the same encoding that packed the body; page 8 below breaks this rule and
  // costs one problem instead of a level.
  const auto packed = [&](const std::string& title, const char* encoding) {
    return Testing::HttpServer::Reply{
        200, HttpEncoding::Encode(title + words, encoding), {{"Content-Encoding", encoding}}};
  };
  Server.Answer("/second/7.html", {packed("<b>Cresslow Level 7, title: Pets</b>", "gzip")});
  Server.Answer("/second/8.html", {{200, "not packed", {{"Content-Encoding", "gzip"}}}});
  Server.Answer("/second/9.html", {packed("<b>Cresslow Level 9. Title of this level: Zoo</b>", "deflate")});
  Import("7", "9", "Cresslow", 2);
  // Spaces around the commas are gone, but the words keep their case, unlike those of the first
  // source, where TEA became tea.
  EXPECT_EQ(Levels, (Lines{"CL_007 Pets: CAT Dog BIRD", "CL_009 Zoo: CAT Dog BIRD"}));
  EXPECT_EQ(Server.TakeRequests().at(0).Headers["user-agent"], "level-import/1.0");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(LevelImportTest, ALineOfTheListReadsBackAndBadInputIsRefused) {
  // The quote must survive being escaped and read again, and the second CAT is there for
  // FixDuplicateWords to drop.
  const WSLevelModel level(12, "Quotes", {"A\"B", "CAT", "CAT"}, "WS_");
  WordStackLevelParser parser;
  parser.ParseRSV(12, *WSLevelParser::ParseLevelToJsonString(12, &level));
  parser.FixDuplicateWords();
  EXPECT_EQ(parser.ParseLevelToJsonString(), "12\t[\"A\\\"B\",\"CAT\"]\t\tQuotes");
  // Reading a row without words and title must leave nothing of level 12 behind in the same
  // parser.
  parser.ParseRSV(13, "13\t\t\t");
  EXPECT_EQ(parser.ParseLevelToJsonString(), "13\t\t\t");
  // The "x" counts as 0, which makes the range 0 to 2 and has it refused.
  Import("x", "2", "WordStack", 0);
  EXPECT_NE(TakeProblems().at(2).find("Wrong input from 0 to 2"), std::string::npos);
}

}  // namespace
}  // namespace Zelkin
