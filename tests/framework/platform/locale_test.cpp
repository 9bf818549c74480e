/*
 * Exercises text lookup, formatting, language choice, download and caching against small tables
 * that the fixture writes into a temporary folder. A test adjusts the shared settings first and
 * then begins a run with Start(), or with RunAgainst(), which also queues one server reply and
 * waits until the texts are loaded. Files and the chosen language stay in place between runs of
 * one test, so a later run shows what an earlier one left behind. Logged errors are collected with
 * TakeProblems() and compared as part of the result.
 */
#include "engine/device/device.h"
#include "engine/object/failure.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/platform/hardware/enjin/enjin_device_info.h"
#include "framework/platform/locale/contracts.h"
#include "framework/platform/locale/download/localization_downloader.h"
#include "framework/platform/locale/languages_mapping.h"
#include "framework/platform/locale/localization_settings.h"
#include "framework/platform/locale/manager/locale_installer.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/platform/network/http_encoding.h"
#include "framework/util/error/error.h"
#include "framework/util/time/time_utils.h"
#include "tests/support/framework/platform_test.h"
#include "tests/support/http_server.h"

namespace Veltrane {
namespace {

using Testing::Lines;
using Reply = Testing::HttpServer::Reply;
using enum Localization::LanguageCode;

struct LocaleTest : Testing::PlatformTest {
  // The project id, the language and the two strings of the first Development entry below all
  // recur in this path, so they have to change together.
  static constexpr const char* kEnglishPath = "/deploy/game/ios/dev/game_ios_en_dev_secret.json";

  // The members declared at the end of the struct are initialised before this body runs, so
  // Parameters can already be used here.
  LocaleTest() {
    Engine::Device::Get().Language = "en";
    // The raw string keeps both backslashes, so the JSON value of "two" is a backslash followed by
    // n; the lookup test expects a real line break from it. "odd" holds placeholders that cannot
    // be filled from one value.
    Package("en",
            R"([{"hello": "Hello {0}"}, {"friend": "friend"}, {"blank": ""}, {"odd": "{1} {"}, {"two": "a\\nb"}])");
    // Only Spanish translates "timeUtils.Hours", and no table has the minutes, so a formatted time
    // can show a translated and an untranslated part side by side.
    Package("es", R"([{"hello": "Hola {0}"}, {"friend": "amigo"}, {"timeUtils.Hours": "horas"}])");
    Package("br", R"([{"friend": "colega"}])");
    // The fourth language has no packaged table here. A test that selects it writes one itself,
    // because a missing table is logged as an error.
    Parameters.SupportedLanguages = {
        {EnglishIdentifier}, {SpanishIdentifier}, {BrasilianIdentifier}, {TraditionalChineseServerIdentifier}};
    Parameters.BundleDir = Folder / "packaged";
    Parameters.ProjectId = "game";
    // Development is listed twice. The paths served in these tests hold "dev" and "secret", so the
    // first match has to win.
    Parameters.EnvironmentsData = {{EnvironmentType::Development, "dev", "secret"},
                                   {EnvironmentType::Production, "dev", "secret"},
                                   {EnvironmentType::Development, "ignored", "ignored"}};
  }

  void Package(const std::string& lang, const std::string& json) {
    Engine::WriteFile(Folder / "packaged" / (lang + ".json"), json);
  }
  void Start() { Restart({}, {Installer}); }
  static ILocalizationManager& Manager() { return Get<ILocalizationManager>(); }
  static LocalizationDownloader& Downloader() { return Get<LocalizationDownloader>(); }
  static std::string Friend() { return Get<Localization>().Get("friend"); }

  // The text is pasted into the JSON unescaped, so it must hold no quote or backslash. "x" gives
  // the body [{"friend": "x"}].
  static Reply Texts(const std::string& text, const std::string& etag) {
    return {200, R"([{"friend": ")" + text + "\"}]", {{"ETag", etag}}};
  }
  /// A new run that gets as far as its download; the "If-None-Match" that it sent.
  std::string RunAgainst(Reply reply) {
    // Address and reply have to be in place before the run starts, since the download follows from
    // the event triggered below.
    Parameters.BaseUrl = Server.Url("");
    Server.Answer(kEnglishPath, {std::move(reply)});
    Start();
    bool isLoaded = false;
    // The handler is attached before the event so that the end of the load cannot be missed. It
    // refers to a local variable and is therefore cleared before the method returns.
    Manager().Loaded() += [&] { isLoaded = true; };
    Events().TriggerGameWasLoaded();
    Testing::StepUntil(*Loop, [&] { return isLoaded; });
    Manager().Loaded().Clear();
    // Taking the requests also empties the server's list, so the next run again finds its own
    // request at index 0. If nothing was asked, at() throws and the test fails.
    return Server.TakeRequests().at(0).Headers["if-none-match"];
  }
  /// The tags in the names of the cached English files.
  static Lines Cache() {
    Lines names;
    // Cuts each name after its last "_dev_", which is five characters long, and leaves for example
    // "en_abc.json".
    for (const std::string& file : FileUtils::GetFilesInDirectory(Downloader().CachePath))
      names.push_back(file.substr(file.rfind("_dev_") + 5));
    return names;
  }

  Testing::HttpServer Server;
  // A reference into the loaded settings, not a copy, so a change made by a test is what the next
  // run reads.
  LocalizationParameters& Parameters = BuildTimeSettings::Load<LocalizationSettings>()->Parameters;
  // The same installer object goes into each Start(), so a changed setting lasts for the rest of
  // the test.
  std::shared_ptr<LocaleInstaller> Installer = std::make_shared<LocaleInstaller>();
};

TEST_F(LocaleTest, LookupsFallBackAndNeverThrow) {
  Start();
  Localization& texts = Get<Localization>();
  // A missing key gives the default, or the key itself if there is none. A key that exists with an
  // empty text stays empty and does not take the default.
  EXPECT_EQ((Lines{texts.Get("none", "default"), texts.Get("none"), texts.Get("blank", "default"), texts.Get("two")}),
            (Lines{"default", "none", "", "a\nb"}));
  // A text that cannot be formatted comes back as written instead of throwing.
  EXPECT_EQ(texts.GetWithParams("odd", 5), "{1} {");
  texts.Set("pal", "buddy");
  // The parameter is itself a key: "pal" is looked up first and gives "buddy", which then fills
  // {0}.
  EXPECT_EQ(texts.GetWithLocalizedParams("hello", "pal"), "Hello buddy");

  Error error("for developers");
  EXPECT_EQ(texts.Get(&error, "default"), "default");
  // The key is not in the table, so the error's own message for players is used, ahead of the
  // default passed in.
  error.ClientLocalize = "none";
  error.ClientMsg = "for players";
  EXPECT_EQ(texts.Get(&error, "default"), "for players");

  using enum Localization::Options;
  // The middle text has no entry and shows its placeholder between exclamation marks. With
  // padding, texts of 6, 10 and 9 characters become rows of 8, 13 and 12 letters.
  for (const auto& [option, shown] : {std::pair(ShowKeys, "en<friend> en<none> en<hello>"),
                                      {ShowPlaceholderMarkers, "friend !1234567890! Hello you"},
                                      {ShowPadding, "WWWWWWWW WWWWWWWWWWWWW WWWWWWWWWWWW"}}) {
    texts.FormatOptions = option;
    EXPECT_EQ(Friend() + " " + LocalizeTextKey("none", "1234567890").Localize() + " " +
                  LocalizeTextKey("hello").AddParamText("you").Localize(),
              shown);
  }
}

TEST_F(LocaleTest, KeysRenderWithTheirParameters) {
  LocalizeTextKey key("none", "Dear {0}, {1}");
  // Parameters nest: the inner key has a parameter that is a key too, and the number carries its
  // own format, so 75 becomes "75%".
  key.AddParam(LocalizeTextKey("hello", "Hi {0}").AddParam("friend", "you")).AddParamValue(75, "{0}%");
  // With false as the last argument the first string is the text and not a key, so it is neither
  // looked up nor filled in, before or after the start.
  LocalizeTextKey literal("friend {0}", "stand-in", false);
  literal.AddParamText("x");
  EXPECT_EQ(literal.Localize(), "friend {0}");
  EXPECT_EQ(key.Localize(), "Dear Hi you, 75%");  // no services yet
  EXPECT_EQ(key.PlaceholderText(), "Dear {0}, {1}");
  Start();
  // "hello" and "friend" now come from the table, while "none" has no entry and keeps its
  // placeholder text as the frame.
  EXPECT_EQ(key.Localize(), "Dear Hello friend, 75%");
  EXPECT_EQ(literal.Localize(), "friend {0}");

  LocalizeTextKey odd("odd");
  EXPECT_EQ(odd.AddParamText("friend").Localize(), "{1} {");
  EXPECT_TRUE(odd.HasFormatError());
  EXPECT_EQ(LocalizeTextKey("", "stand-in").Localize(), "stand-in");
  EXPECT_EQ(TakeProblems(), (Lines{"A text needs a place for each value, from {0} on, and no other. It gets 1: {1} {",
                                   "Trying to localize a Label without setting the key"}));
}

TEST_F(LocaleTest, TheDevicesLanguageIsMappedOntoASupportedOne) {
  Package("tw", "[]");
  Start();
  auto& device = dynamic_cast<EnjinDeviceInfo&>(Get<IDeviceInfo>());
  // Each story lists the selected language, the supported one it maps to, the culture name and a
  // number in that culture. Catalan falls to Spanish and pt-PT to the Brazilian table, while zh-CN
  // finds no match and ends at English.
  for (const auto& [language, country, story] : {std::tuple("ca", "", "ca es es-ES 1.234,5"),
                                                 {"pt", "PT", "pt-PT br pt-BR 1.234,5"},
                                                 {"zh", "TW", "zh-TW tw zh-CN 1,234.5"},
                                                 {"zh", "CN", "zh-CN en en-US 1,234.5"},
                                                 {"", "", " en en-US 1,234.5"}}) {
    device.SetLanguage(language);
    device.SetCountry(country);
    // An empty choice makes the manager read the device again, so it has to follow the two
    // setters.
    Manager().SetCurrentLanguage("");
    const CultureInfo& culture = Manager().CurrentCultureInfo();
    EXPECT_EQ(Engine::Format("{0} {1} {2} {3}", Manager().SelectedLanguage(), Manager().CurrentLanguage(),
                             culture.Name(), culture.Format(1234.5, "N1")),
              story);
  }
  // Spanish is now listed twice, which the mapping rejects just as it rejects an empty list.
  Parameters.SupportedLanguages.push_back({SpanishIdentifier});
  EXPECT_THROW(LanguagesMapping({}, Parameters.SupportedLanguages), std::invalid_argument);
  EXPECT_THROW(LanguagesMapping({}, {}), std::invalid_argument);
}

TEST_F(LocaleTest, LabelsFollowAChosenLanguageWhichOutlastsTheRun) {
  Installer->Settings.UseAlwaysDeviceLanguage = false;
  Start();
  auto& screen = Engine::Instantiate(  // the first key is written as in older files
      Template(
          "texts",
          R"({ "UIScreen": {}, "/A": { "Text": {}, "key": { "Key": "friend", "Parameters": ["old"] } }, "/B": { "Text": { "text": "mine" }, "key": {} } })")
          ->Host());
  const auto labels = screen.GetComponentsInChildren<LocalizedTextMesh>();
  // The second label has no key and keeps the text it was given. The first has dropped the
  // parameter stored with its key, as the next check shows.
  EXPECT_EQ(labels[0]->Text() + labels[1]->Text(), "friendmine");  // before its first frame
  EXPECT_FALSE(labels[0]->GetLocalizedTextKey()->HasParameters());
  labels[1]->SetLocalizedTextKey(LocalizeTextKey("hello").AddParamValue(3));
  // Galician maps to Spanish, and labels that already exist change their text at once, parameters
  // included.
  Manager().SetCurrentLanguage("gl");
  EXPECT_EQ(labels[0]->Text() + labels[1]->Text(), "amigoHola 3");
  EXPECT_EQ(TimeUtils::FormatTime(7200.0f, true, false), "2 horas 0 minutes");

  for (const auto& [written, shown] : {std::pair(R"(a\n\u00e9\ud83d\ude00\.)", "a\né😀."),
                                       {R"(C:\new\q)", R"(C:\new\q)"},
                                       {R"(\é\n\…)", "é\n…"},
                                       {R"(\u12)", R"(\u12)"},
                                       {"end\\", "end\\"},
                                       {"", ""}}) {
    labels[1]->SetTextValue(written);
    EXPECT_EQ(labels[1]->Text(), shown);
  }
  // A new run without a new choice still shows Spanish, so the language was stored.
  Start();
  EXPECT_EQ(Friend(), "amigo");
}

TEST_F(LocaleTest, AMissingOrBrokenTableIsOneErrorAndChangesNoText) {
  // In order: a value that is not a string, an unclosed list, an object in place of a list, and no
  // file. The first two begin with a good entry, which must not be taken over either.
  for (const char* broken :
       {R"([{"friend": "x"}, {"a": 1}])", R"([{"friend": "x"})", R"({"friend": "x"})", "missing"}) {
    Package("es", broken);
    if (std::string_view(broken) == "missing") std::filesystem::remove(Folder / "packaged/es.json");
    Start();
    int failures = 0;
    Manager().LoadFailed() += [&] { ++failures; };
    Manager().SetCurrentLanguage("es");
    Events().TriggerGameWasLoaded();
    // LoadFailed is raised twice over the two calls above, but the log gets a single line.
    EXPECT_EQ(std::tuple(Friend(), failures, TakeProblems().size()), std::tuple("friend", 2, 1u)) << broken;
  }
}

TEST_F(LocaleTest, ADownloadIsCachedUnderItsTagWhateverThatHolds) {
  Engine::Paths::SetData(std::filesystem::relative(Folder / "data"));  // as --data may be
  std::string previous;
  // The tag becomes part of the file name and must be readable back from it. Quotes go, a weak tag
  // gets the prefix "weak_", and an underscore, slash or percent sign inside the tag is encoded;
  // so the strong tag weak_a_b cannot be mistaken for a weak a_b.
  for (const auto& [etag, file] : {std::pair("\"abc\"", "en_abc.json"),
                                   {"W/\"abc\"", "en_weak_abc.json"},
                                   {"\"weak_a_b\"", "en_weak%5Fa%5Fb.json"},
                                   {"\"/../W/%41.\"", "en_%2F..%2FW%2F%2541..json"}}) {
    // Each run sends the tag of the run before it, rebuilt from the cached file name; the first
    // has none to send.
    EXPECT_EQ(RunAgainst(Texts(file, etag)), std::exchange(previous, etag));
    EXPECT_EQ(Friend(), file);
    EXPECT_EQ(Get<Localization>().Get("two"), "a\nb");  // that file lacks it
    // A new version replaces the file of the old tag, so one file per language remains.
    EXPECT_EQ(Cache(), Lines{file});
  }
  EXPECT_EQ(RunAgainst({304}), previous);
  // Each text was set to the name of its own file, so after a 304 the shown text names the file
  // that must still be there.
  EXPECT_EQ(Cache(), Lines{Friend()});
  // An empty downloaded text counts as not translated and leaves the packaged one visible.
  RunAgainst(Texts("", "\"untranslated\""));
  EXPECT_EQ(Friend(), "friend");

  // A cached file that cannot be parsed is reported once and deleted, and the packaged table is
  // used.
  Engine::WriteFile(Downloader().FindLocalizationFile("en", EnvironmentType::Development), "[{");
  Start();
  EXPECT_EQ(Friend(), "friend");
  EXPECT_EQ(Cache(), Lines{});
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(LocaleTest, HostileRepliesLeaveTextsAndCacheAsTheyWere) {
  RunAgainst(Texts("good", "1"));
  const Testing::HttpServer::Fields tag = {{"ETag", "2"}}, gzipped = {{"ETag", "2"}, {"Content-Encoding", "gzip"}};
  const std::string body = Texts("bad", "").Body;
  // Each of these must be refused as a whole. Among them are a good body without a tag, a list cut
  // by one character, half a gzip stream, a tag of 300 characters, an empty tag and a good body
  // under status 500.
  const Reply replies[] = {{200, "<html>", tag},
                           {200, "[]", tag},
                           {200, "", tag},
                           {200, body},
                           {200, body.substr(0, body.size() - 1), tag},
                           {200, body, tag, 0, true},
                           {200, HttpEncoding::Encode(body, "gzip").substr(0, 20), gzipped},
                           {200, "?", {{"ETag", "2"}, {"Content-Encoding", "br"}}},
                           Texts("bad", std::string(300, 'x')),
                           Texts("bad", "\"\""),
                           {500, body, tag},
                           {200, body, tag, 100}};
  for (const Reply& reply : replies) {
    // Only the delayed reply gets the short timeout, so it alone is meant to run out of time.
    Installer->Settings.DownloadTimeout = reply.Delay > 0 ? 0.5f : 20;
    RunAgainst(reply);
    EXPECT_EQ(Friend(), "good");
    EXPECT_EQ(Cache(), Lines{"en_1.json"});
    // The download path contains "secret", so a logged line must not quote the address.
    for (const std::string& line : TakeProblems()) EXPECT_EQ(line.find("secret"), std::string::npos) << line;

    bool isDone = false;  // the same client goes on
    Server.Answer(kEnglishPath, {{304}});
    // The last pass leaves a timeout of half a second in the client, so it is raised before the
    // next request.
    Downloader().Timeout = 20;
    Downloader().DownloadLocalization("en", EnvironmentType::Development, [&] { isDone = true; });
    Testing::StepUntil(*Loop, [&] { return isDone; });
    EXPECT_EQ(Server.TakeRequests().size(), 1u);
  }
}

TEST_F(LocaleTest, AllLanguagesCanBeDownloadedButNeverInTheClear) {
  RunAgainst({304});
  Server.Answer("/deploy/game/ios/dev/game_ios_es_dev_secret.json", {Texts("nuevo", "1")});
  Server.Answer("/deploy/game/ios/dev/game_ios_br_dev_secret.json", {{304}});
  int finished = 0;
  Manager().DownloadSupportedLanguages([&] { ++finished; });
  Testing::StepUntil(*Loop, [&] { return finished > 0; });
  std::string story;
  for (const auto& [lang, table] : Manager().Locales())
    story += Engine::Format("{0}:{1}:{2} ", lang, table->Get("friend"), Manager().LanguagesInCache().at(lang));
  // Each part is language, text and whether it is cached. A 304 without a cached file keeps the
  // packaged text, as for "en" and "br".
  EXPECT_EQ(story, "en:friend:False es:nuevo:True br:colega:False ");
  EXPECT_FALSE(Manager().LanguagesInBundle().at("tw"));
  EXPECT_EQ(TakeProblems().size(), 2u);  // "tw" is neither there nor here

  Downloader().DownloadLocalization("en", EnvironmentType::QA, [&] { ++finished; });
  // The host only begins like the loopback address, so plain http is refused for it.
  Downloader().Location.BaseUrl = "http://127.0.0.1.example.com";
  Downloader().DownloadLocalization("en", EnvironmentType::Development, [&] { ++finished; });
  // One call from before plus two refused downloads: the callback runs on failure too, and here
  // before the method returns.
  EXPECT_EQ(finished, 3);
  EXPECT_EQ(TakeProblems(),
            (Lines{"Localization download failed with error: Undefined $QA environment",
                   "Localization download failed with error: The address of the translation service must be https"}));
}

TEST_F(LocaleTest, DownloadTasksCacheFailAndCancel) {
  // Steps the loop until the task ends and turns the result into text, so success and failure
  // compare alike.
  const auto outcome = [this](const Engine::Task<>& task) {
    Testing::StepUntil(*Loop, [&] { return task.IsDone(); });
    return task.Failure() ? Engine::Failure(task.Failure()).ToString() : "done";
  };
  const EnvironmentType environment = EnvironmentType::Development;
  Start();
  EXPECT_TRUE(outcome(Downloader().DownloadLanguage(environment, "en", {})).starts_with("LanguageDownloadException"));

  Downloader().Location.BaseUrl = Server.Url("/");
  Downloader().CacheUsingEtag = false;
  // The first reply serves the download of all languages; the delayed second one keeps the later
  // task running until it is cancelled.
  Server.Answer(kEnglishPath, {Texts("fresh", "W/\"7\""), {.Delay = 100}});
  EXPECT_EQ(outcome(Downloader().DownloadSupportedLanguages(environment, Engine::CancellationToken())),
            "LanguageDownloadException: 404: there is no such page");
  // English succeeds, Spanish gets a 404 and the rest are not requested: the first failure ends
  // the task but keeps what was already stored.
  EXPECT_EQ(Server.TakeRequests().size(), 2u);
  EXPECT_EQ(Cache(), Lines{"en_weak_7.json"});
  // This download also overwrites the packaged table with the body of the reply.
  EXPECT_EQ(Engine::ReadFile(Folder / "packaged/en.json"), Texts("fresh", "").Body);

  Engine::CancellationSource source;
  const Engine::Task<> slow = Downloader().DownloadSupportedLanguage(environment, "en", source.Token());
  source.Cancel();
  // The state changes with Cancel() itself; the loop is not stepped in between.
  EXPECT_EQ(slow.Status(), Engine::TaskStatus::Cancelled);
}

}  // namespace
}  // namespace Veltrane
