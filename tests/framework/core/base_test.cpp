/*
 * Tests the text form of Error and the way log calls reach a logger. Errors are parsed and written
 * back to see that nothing is lost. Log lines go first to a recorder set as the logger and then,
 * without one, to the engine, where TakeProblems finds them.
 */
#include "framework/util/error/error.h"
#include "framework/util/log/log.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using BaseTest = Testing::EngineTest;

TEST_F(BaseTest, ErrorsAreWrittenAndReadBack) {
  // Only the first two separators split the text, so "0: a: b: c" gives code 0, message "a" and
  // detail "b: c".
  const struct {
    const char* Text;
    int Code;
    const char* Msg;
    const char* Detail;
  } cases[] = {{"5: a", 5, "a", ""}, {"5: a: b", 5, "a", "b"}, {"0: a: b: c", 0, "a", "b: c"}};
  for (const auto& one : cases) {
    const Error error = Error::FromString(one.Text);
    EXPECT_EQ(error.Code, one.Code);
    EXPECT_EQ(error.Msg, one.Msg);
    EXPECT_EQ(error.Detail, one.Detail);
    EXPECT_EQ(error.ToString(), one.Text);
  }
  EXPECT_EQ(Error::FromString("lost").Msg, "lost");
  // A code that is no number is read as 0, and the rest is kept as the message.
  EXPECT_EQ(Error::FromString("x: lost").ToString(), "0: lost");
  EXPECT_EQ(Error::FromString("7:").Code, 7);
  // Without a message the text is empty, even when there is a detail.
  EXPECT_EQ(Error("", "only a detail").ToString(), "");
  const Error context = Error::WithContext(3);
  EXPECT_FALSE(Error::IsNullOrEmpty(&context));
  EXPECT_TRUE(Error::IsNullOrEmpty(nullptr));
}

TEST_F(BaseTest, ALogLineGoesToTheLoggerAndLevelsLeftOutCostNothing) {
  struct Recorder : ILogger {
    void Log(std::string_view message, const Engine::Object*) override { Lines += "log " + std::string(message) + ";"; }
    void LogWarning(std::string_view message, const Engine::Object*) override {
      Lines += "warning " + std::string(message) + ";";
    }
    void LogError(std::string_view message, const Engine::Object*) override {
      Lines += "error " + std::string(message) + ";";
    }
    void LogException(std::exception_ptr, const Engine::Object*) override { Lines += "exception;"; }
    std::string Lines;
  } recorder;
  Log::SetLogger(&recorder);
  int evaluated = 0;
  // Counts its own calls, so the numbers in the lines show which log calls evaluated their
  // argument: LogI didn't, hence the warning gets 1 and the error 2.
  const auto text = [&] { return std::to_string(++evaluated); };
  LogI(text());
  LogW("Tag", text());
  LogE(text());
  LogX(std::runtime_error("x"));
  // The recorder is a local object, so it must be taken out before the test ends.
  Log::SetLogger(nullptr);
  EXPECT_EQ(recorder.Lines, "warning [Tag] 1;error 2;exception;");
  LogW("again");
  EXPECT_EQ(TakeProblems(), std::vector<std::string>{"again"});
  try {
    throw std::out_of_range("caught");
  } catch (const std::exception& caught) {
    // Caught as std::exception, yet reported under its real type, out_of_range.
    LogX(caught);
    // Logged inside the same handler, this must report the exception passed in, not the one being
    // handled.
    LogX(std::runtime_error("another"));
  }
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"out_of_range: caught", "runtime_error: another"}));
}

}  // namespace
}  // namespace Veltrane
