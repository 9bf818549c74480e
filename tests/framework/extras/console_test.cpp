/*
 * Feeds whole command lines to a small console application and compares the text that comes back.
 * A helper builds the application anew for each line, so no option value carries over to the next.
 * Help text arrives through a shared event, command results through the delegates, and both end in
 * the same string. The remaining cases read single option values and log an exception.
 */
#include "framework/extras/console/console_application.h"
#include "framework/extras/console/console_help_command.h"
#include "framework/extras/console/console_utils.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

/// Runs a command line on a new application; the result is what its help or its command printed.
std::string RunLine(std::string_view line) {
  std::string output;
  // Kept in a variable so the same handler can be removed again. It writes to a local string and
  // must not outlive this call.
  const Engine::Event<const std::string&>::Handler print = [&](const std::string& text) { output += text + "\n"; };
  const auto listValues = [&](ConsoleCommand& command) {
    output += command.Description + ":";
    for (const ConsoleCommandOption& option : command) {
      // An option without a value is left out, while one with an empty value prints as "v=".
      if (option.Value()) output += " " + option.Name() + "=" + *option.Value();
    }
  };
  ConsoleApplication tool;
  tool.Name = "tool";
  tool.AddCommand("copy|cp").WithDescription("copies").WithDelegate(listValues);
  tool["copy|cp"]
      .WithOption(ConsoleCommandOption("0|source"))
      .WithOption(ConsoleCommandOption("1|target").WithDefaultValue("."));
  tool.AddOption(ConsoleCommandOption("v").WithDescription("says more"));
  tool.AddCommand("config get")
      .WithDescription("reads")
      .WithDelegate(listValues)
      .WithOption(ConsoleCommandOption("*|key"));

  // An empty line must give no words at all, which makes the application show its help.
  const std::vector<std::string_view> words = line.empty() ? std::vector<std::string_view>() : Engine::Split(line, ' ');
  ConsoleHelpCommand::EmitLogMessage() += print;
  try {
    tool.Run({words.begin(), words.end()});
  } catch (const ConsoleException& error) {
    output += error.what();
  }
  ConsoleHelpCommand::EmitLogMessage() -= print;
  return output;
}

using ConsoleCommandTest = Testing::EngineTest;

TEST_F(ConsoleCommandTest, CommandLinesFindTheirCommandAndOptions) {
  const std::string help =
      "tool\n----\nhelp|--help: show help about the console application\ncopy|cp: copies\nconfig get: reads\n";
  // Positions 0 and 1 fill source and target, and a third word is dropped. Only the first "="
  // splits, so source may be "a=b". Repeated flags are counted, numbers are added (2 + 3 = 5) and
  // texts are joined with a comma. After "-vvv" the next word is swallowed, so "a" becomes the
  // source. The "*" option takes all remaining words.
  const std::pair<const char*, std::string> cases[] = {
      {"copy a b c", "copies: source=a target=b"},
      {"cp --source=a=b ---v---", "copies: source=a=b target=. v="},
      {"cp -v -v -v a", "copies: source=a target=. v=3"},
      {"cp -vvv eaten a", "copies: source=a target=. v=3"},
      {"cp --v=2 --v=3 --source=a --source=b", "copies: source=a,b target=. v=5"},
      {"cp - --", "copies: target=."},
      {"config get a b", "reads: key=a b"},
      {"config-get", "reads: key="},
      {"config a", "reads: key=a"},
      {"move", "Could not find any valid command"},
      {"", help},
      {"--help", help},
      {"help config get", "tool\n----\nconfig get: reads\n----\nv: says more\n*|key: \n"},
      {"help move", "tool\n----\nCould not find the command"}};
  for (const auto& [line, expected] : cases) EXPECT_EQ(RunLine(line), expected) << line;
}

TEST_F(ConsoleCommandTest, AValueReadsAsNumberFlagOrList) {
  const auto given = [](const char* value) { return ConsoleCommandOption("o").WithDefaultValue(value); };
  ConsoleCommandOption none("o");
  EXPECT_FALSE(none.IntValue() || none.BoolValue() || none.ListValue());
  // An empty value is a flag given once, so it counts as 1. As a flag even "0" is true, while
  // "FALSE" is false despite its capitals.
  EXPECT_EQ(given("").IntValue(), 1);
  EXPECT_TRUE(given("0").BoolValue());
  EXPECT_FALSE(given("FALSE").BoolValue());
  EXPECT_EQ(given("a,b").ListValue(), (std::vector<std::string>{"a", "b"}));
}

TEST_F(ConsoleCommandTest, AnExceptionIsNeverUsedAsAFormat) {
  // Both texts hold braces and must reach the log unchanged; formatting would shorten "{{0}}" or
  // look for an argument.
  ConsoleUtils::WriteException(std::make_exception_ptr(ConsoleException("{{0}}")), "{0}");
  EXPECT_EQ(TakeProblems(), (std::vector<std::string>{"{0}", "ConsoleException: {{0}}"}));
}

}  // namespace
}  // namespace Veltrane
