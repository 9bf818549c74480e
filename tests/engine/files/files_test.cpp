/*
 * Writes, damages and blocks files in a folder of the test and checks what can be read afterwards.
 * WriteFile replaces a single file; KeptFile adds a backup ending in .before and sets damaged
 * content aside under .broken; FileWriter does such writes in the background, in order, and tries
 * again what failed. A test calls Wait before it looks at the disk. Setting Loop to null ends the
 * engine, and a new one stands for the next start. TakeProblems also checks that damage is
 * reported, and not too often.
 */
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <future>

#include "engine/files/file_writer.h"
#include "engine/files/preferences.h"
#include "engine/files/resources.h"
#include "tests/support/engine_test.h"
#include "tests/support/full_disk.h"

namespace Engine {
namespace {

using FilesTest = Testing::EngineTest;

TEST_F(FilesTest, AFileIsReplacedWholeOrNotAtAll) {
  const Path file = Folder / "deep" / "er" / "save.json";
  // The folders deep and er do not exist yet and are made on the way. The second text is shorter,
  // so remains of the first would show.
  WriteFile(file, "old, and longer", Access::OwnerOnly);
  WriteFile(file, "new", Access::OwnerOnly);
  EXPECT_EQ(ReadFile(file), "new");
  struct stat state {};
  ::stat(file.c_str(), &state);
  EXPECT_EQ(state.st_mode & 0777, 0600u);
  std::filesystem::create_directory(Folder / "taken");
  WriteFile(Folder / "taken" / "x", "");
  // A file cannot take the place of a folder. The failure must reach the caller, and the temporary
  // file with the extension .new must be gone afterwards.
  EXPECT_THROW(WriteFile(Folder / "taken", "x"), std::filesystem::filesystem_error);
  for (const auto& entry : std::filesystem::directory_iterator(Folder)) EXPECT_NE(entry.path().extension(), ".new");
  EXPECT_EQ(ReadFile(Folder / "taken"), std::nullopt);
  std::filesystem::create_symlink("/proc/self/mem", Folder / "damaged");  // opens, and fails when it is read
  EXPECT_EQ(ReadFile(Folder / "damaged"), std::nullopt);
}

TEST_F(FilesTest, WhatMustNotBeLostHasItsLastContentBeside) {
  const Path place = Folder / "game.json";
  KeptFile file(place);
  std::string read;
  const auto take = [&](const std::string& text) {
    // A reader refuses content by throwing, which makes Read turn to the backup. It must not keep
    // anything of a text it refuses, so read changes only when the text is accepted.
    text.starts_with("game") ? void(read = text) : throw std::runtime_error("no game");
  };
  EXPECT_FALSE(file.Read(take));
  file.Write("game 1");
  file.Write("game 2");
  EXPECT_TRUE(file.Read(take));
  EXPECT_EQ(read, "game 2");

  for (const char* broken : {"", "{"}) {
    WriteFile(place, broken);
    EXPECT_TRUE(file.Read(take));
    EXPECT_EQ(read, "game 1");
    // Brings back the state before the damage, with game 2 in place and game 1 as backup. The
    // second round relies on this: had the damaged text become the backup, there would be nothing
    // left to read.
    file.Write("game 2");
  }
  EXPECT_EQ(ReadFile(Folder / "game.json.broken"), "");
  EXPECT_EQ(ReadFile(Folder / "game.json.broken2"), "{");
  EXPECT_EQ(TakeProblems().size(), 2u);

  // What a write that was cut off leaves behind. The next Read removes it and never takes it for
  // the game.
  WriteFile(Folder / ".game.json.1.0.new", "gam");
  EXPECT_TRUE(file.Read(take));
  EXPECT_FALSE(std::filesystem::exists(Folder / ".game.json.1.0.new"));
}

TEST_F(FilesTest, WhatCannotBeReadNowIsNeitherBrokenNorReplaced) {
  const Path place = Folder / "game.json";
  KeptFile file(place);
  file.Write("game 1");
  file.Write("game 2");
  std::filesystem::rename(place, Folder / "away");
  std::filesystem::create_symlink("/proc/self/mem", place);  // opens, and fails when it is read
  std::string read;
  const auto take = [&](const std::string& text) { read = text; };
  // The file is there but cannot be read at the moment. Returning false or the backup would make
  // the caller go on with an older state and save over the newer one, so both calls throw and
  // leave everything as it was.
  EXPECT_THROW(file.Read(take), std::filesystem::filesystem_error);
  EXPECT_THROW(file.Write("game 3"), std::filesystem::filesystem_error);
  std::filesystem::rename(Folder / "away", place);
  EXPECT_TRUE(file.Read(take));
  EXPECT_EQ(read + ", " + ReadFile(Folder / "game.json.before").value(), "game 2, game 1");

  std::filesystem::rename(Folder / "game.json.before", Folder / "away");
  std::filesystem::create_symlink("/proc/self/mem", Folder / "game.json.before");
  // A backup that cannot be read does not stop a save; it just stays as it is.
  file.Write("game 3");
  EXPECT_EQ(ReadFile(place), "game 3");
  EXPECT_TRUE(std::filesystem::is_symlink(Folder / "game.json.before"));
}

/// "3b" is a game on level 3.
bool IsFurther(const std::string& game, const std::string& other) {
  // Throws for an empty text too, through at(0), so damaged content is never compared as a game.
  // Only the digit counts: 5c is not further than 5x.
  if (!std::isdigit(game.at(0)) || !std::isdigit(other.at(0))) throw std::runtime_error("no game");
  return game[0] > other[0];
}

TEST_F(FilesTest, WhatAnotherProgramHasPutThereStaysUnlessTheNewContentIsBetter) {
  const Path place = Folder / "game.json", before = Folder / "game.json.before";
  // An x marks what another program has put there. Such a file gives way only to a game that is
  // strictly further, so 8x and 5x stay while 3x is replaced. The backup is then 5b, the last text
  // of this KeptFile, and not the 3x. A lone backup blocks the save if it is further, as 8x is,
  // but not if it is just as far.
  const struct {
    const char* Story;
    std::optional<std::string> File, Before;  // as they are found when 5c is saved after 5a and 5b
    std::string Left, LeftBefore;
  } cases[] = {
      {"nobody was there", "5b", "5a", "5c", "5b"},
      {"a further game", "8x", "7x", "8x", "7x"},
      {"one that is as far", "5x", "5a", "5x", "5a"},
      {"an older one", "3x", "5a", "5c", "5b"},
      {"a damaged one", "{", "5a", "5c", "5b"},
      {"an emptied one", "", "5a", "5c", "5b"},
      {"none", {}, {}, "5c", "5b"},
      {"a damaged one with the backup of a further one", "{", "8x", "", "8x"},
      {"only the backup of a further one", {}, "8x", "", "8x"},
      {"only the backup of one that is as far", {}, "5x", "5c", "5b"},
  };
  for (const auto& [story, there, thereBefore, left, leftBefore] : cases) {
    SCOPED_TRACE(story);
    KeptFile file(place);
    for (const char* text : {"5a", "5b"}) file.Write(text);
    for (const auto& [path, content] : {std::pair(place, there), std::pair(before, thereBefore)}) {
      content ? WriteFile(path, *content) : void(std::filesystem::remove(path));
    }
    file.Write("5c", IsFurther);
    EXPECT_EQ(ReadFile(place).value_or(""), left);
    EXPECT_EQ(ReadFile(before), leftBefore);
    // Level 9 is further than anything in the table, so saving must work again after each of the
    // cases.
    file.Write("9a", IsFurther);
    EXPECT_EQ(ReadFile(place), "9a");
    std::filesystem::remove(place);
  }
  EXPECT_EQ(TakeProblems().size(), 3u) << "the damaged ones were set aside";
}

TEST_F(FilesTest, ALinkedFileIsReplacedWhereItLiesSoThatItIsStillSynced) {
  const Path game = Folder / "game.json", synced = Folder / "synced/zelkin.json";
  const Path stale = Folder / "synced/.zelkin.json.1.0.new", fresh = Folder / "synced/.zelkin.json.1.1.new";
  const Path foreign = Folder / "synced/.report.2024.12.new";
  for (const Path& file : {synced, stale, fresh, foreign}) WriteFile(file, "1a");
  // Two hours old are the leftover of this game and a file of somebody else with a similar name.
  // Just the first may be deleted: a leftover must carry the name of the linked file and be old as
  // well.
  for (const Path& file : {stale, foreign}) {
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() - std::chrono::hours(2));
  }
  std::filesystem::create_symlink("synced/zelkin.json", Folder / "way");
  std::filesystem::create_symlink("way", game);
  KeptFile file(game);
  std::string read;
  const auto take = [&](const std::string& text) {
    // Compares the text with itself merely to have it throw for what is no game.
    IsFurther(text, text);
    read = text;
  };
  EXPECT_TRUE(file.Read(take));
  EXPECT_FALSE(std::filesystem::exists(stale));
  EXPECT_TRUE(std::filesystem::exists(fresh)) << "another computer may be writing it";
  EXPECT_TRUE(std::filesystem::exists(foreign)) << "the folder is not the game's";
  file.Write("2a", IsFurther);
  EXPECT_EQ(ReadFile(synced), "2a");
  // The backup lies beside the link and not in the synced folder.
  EXPECT_EQ(ReadFile(Folder / "game.json.before"), "1a");

  WriteFile(synced, "{");
  EXPECT_TRUE(file.Read(take));
  EXPECT_EQ(read, "1a");
  file.Write("0a", IsFurther);  // waits until the player has come as far as the backup
  file.Write("1b", IsFurther);
  EXPECT_EQ(ReadFile(synced), "1b");
  EXPECT_EQ(ReadFile(Folder / "game.json.broken"), "{");
  EXPECT_FALSE(std::filesystem::exists(Folder / "game.json.broken2"));
  EXPECT_EQ(TakeProblems().size(), 1u);
  {
    const Testing::FullDisk fullDisk;
    EXPECT_THROW(WriteFile(game, "3a"), std::filesystem::filesystem_error);
  }
  EXPECT_TRUE(std::filesystem::is_symlink(game));

  const Path device = Folder / "device";
  ::mkfifo(device.c_str(), 0600);
  // In each of these cases the link gives way to an ordinary file, since the progress matters more
  // than the link. The FIFO must be recognised beforehand, as opening it for writing would wait
  // for a reader.
  for (const Path& place : {Path("/proc/version"), Path("nowhere/zelkin.json"), device}) {  // which cannot hold it
    std::filesystem::remove(game);
    std::filesystem::create_symlink(place, game);
    WriteFile(game, "4a");
    EXPECT_EQ(ReadFile(game), "4a") << place << " must not cost progress";
  }
  EXPECT_TRUE(std::filesystem::is_fifo(device));
  EXPECT_EQ(TakeProblems().size(), 2u) << "nothing is synced from here any more";
}

TEST_F(FilesTest, ALinkToADamagedFileIsNoCopyOfIt) {
  const Path game = Folder / "game.json", synced = Folder / "synced/zelkin.json";
  WriteFile(synced, "{");
  // The .broken file has the same content as the damaged one, but it is a link to that very file
  // and would be overwritten with it. A real copy is needed, under .broken2, and the second start
  // must not make another.
  for (const char* name : {"game.json", "game.json.broken"}) {
    std::filesystem::create_symlink("synced/zelkin.json", Folder / name);
  }
  KeptFile file(game);
  const auto take = [](const std::string&) { throw std::runtime_error("no game"); };
  for (int start = 0; start < 2; ++start) EXPECT_FALSE(file.Read(take));
  file.Write("1a");
  EXPECT_EQ(ReadFile(synced), "1a");
  EXPECT_EQ(ReadFile(Folder / "game.json.broken2"), "{");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(FilesTest, TheWriterKnowsWhatItHasReadAndLeft) {
  FileWriter& writer = FileWriter::Get();
  const Path game = Folder / "game.json";
  const auto save = [&](const char* text) {
    writer.Write(game, text, {}, IsFurther);
    writer.Wait();
    return ReadFile(game).value_or("");
  };
  EXPECT_EQ(save("3a"), "3a");
  // The writer may replace its own 3a with 3b, which is no further. After somebody else has put 8a
  // there, 3c is held back until Read has taken the 8a over.
  EXPECT_EQ(save("3b"), "3b");
  WriteFile(game, "8a");
  EXPECT_EQ(save("3c"), "8a");
  writer.Read(game, [](const std::string&) {});
  EXPECT_EQ(save("8b"), "8b") << "it was taken over";
  {
    const Testing::FullDisk fullDisk;
    save("8c");
  }
  // The failed save of 8c must not make the writer take its own 8b for a foreign file.
  EXPECT_EQ(save("8d"), "8d");
  {
    const Testing::FullDisk fullDisk;
    save("8e");
  }
  WriteFile(game, "9a");
  EXPECT_EQ(save("8f"), "9a") << "a full disk is no reason to replace it";
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(FilesTest, TheWriterKeepsTheOrderAndNobodyWaitsForIt) {
  FileWriter& writer = FileWriter::Get();
  const Path game = Folder / "game.json", journal = Folder / "journal";
  std::promise<void> disk;
  // Holds up the writer until the promise is fulfilled, so that the calls below find everything
  // still waiting.
  writer.Run("busy", [busy = disk.get_future().share()] { busy.wait(); });
  writer.Write(game, "game 1");
  writer.Write(game, "game 2");
  writer.Run(journal, [=] { WriteFile(journal, "after " + ReadFile(game).value()); });
  // Covers what has been queued up to here. The journal must see game 2, as game 3 is queued after
  // it.
  const Task<> tried = writer.WhenTried();
  writer.Write(game, "game 3");
  EXPECT_EQ(ReadFile(game), std::nullopt);
  EXPECT_FALSE(tried.IsDone());
  disk.set_value();
  writer.Wait();
  EXPECT_TRUE(tried.IsDone()) << "whoever awaits it goes on inside the call";
  EXPECT_TRUE(writer.WhenTried().IsDone());
  EXPECT_EQ(ReadFile(game), "game 3");
  EXPECT_EQ(ReadFile(journal), "after game 2");
  EXPECT_EQ(ReadFile(Folder / "game.json.before"), "game 2");
}

TEST_F(FilesTest, TheWriterForgetsNothingThatTheDiskRefused) {
  FileWriter& writer = FileWriter::Get();
  const Path game = Folder / "game.json", journal = Folder / "journal", away = Folder / "away";
  const auto read = [&](const Path& file) {
    std::string content;
    writer.Read(file, [&](const std::string& text) { content = text; });
    return content;
  };
  int failures = 0;
  writer.Failed += [&](const Path& file) { failures += file == game; };
  writer.Write(game, "game 1");
  // The third argument names a file that has to be on the disk first. While the game cannot be
  // written the journal stays back too, or it would tell of a game that does not exist.
  writer.Write(journal, "knows game 1", game);
  writer.Wait();

  std::filesystem::rename(game, away);
  std::filesystem::create_directory(game);  // in its way
  for (const char* text : {"game 2", "game 3"}) {
    writer.Write(game, text);
    writer.Write(journal, std::string("knows ") + text, game);
    writer.Write(Folder / "other.json", text);
    writer.Wait();
  }
  EXPECT_EQ(ReadFile(away).value() + ", " + ReadFile(journal).value(), "game 1, knows game 1") << "it must not lead";
  // Reading through the writer gives the text that still waits, although the disk has the older
  // one.
  EXPECT_EQ(read(game) + ", " + read(journal), "game 3, knows game 3");
  EXPECT_EQ(ReadFile(Folder / "other.json"), "game 3");
  EXPECT_GE(failures, 2);
  EXPECT_EQ(TakeProblems().size(), 1u) << "one line for each cause";

  std::filesystem::remove(game);
  std::filesystem::rename(away, game);
  // With the folder out of the way, ending the loop has to write what is still waiting.
  Loop = nullptr;
  EXPECT_EQ(ReadFile(game).value() + ", " + ReadFile(journal).value(), "game 3, knows game 3");
}

TEST_F(FilesTest, AFailingListenerOfTheWriterKeepsNobodyWaiting) {
  FileWriter& writer = FileWriter::Get();
  writer.Failed += [](const Path&) { throw std::runtime_error("listener"); };
  // Fails the first time and succeeds the second. The flag is behind a shared pointer so that
  // copies of the job share it.
  writer.Run("any", [isTriedAgain = std::make_shared<std::atomic<bool>>()] {
    if (!isTriedAgain->exchange(true)) throw std::runtime_error("disk");
  });
  const Task<> tried = writer.WhenTried();
  EXPECT_NO_THROW(writer.Wait());
  EXPECT_TRUE(tried.IsDone());
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(FilesTest, NamesFromOutsideStayInTheirFolder) {
  for (const char* name : {"a", "a/b.json", "a..b", ".hidden"}) EXPECT_TRUE(StaysInside(name)) << name;
  for (const char* name : {"", "/a", "../a", "a/../b", "a//b", "a/", "a\\b", "."})
    EXPECT_FALSE(StaysInside(name)) << name;
  // The length is given because a C string would end before the zero byte and pass as "a".
  EXPECT_FALSE(StaysInside(std::string_view("a\0b", 3)));
}

TEST_F(FilesTest, PreferencesOutlastTheProgram) {
  Preferences::Get().SetText("name", "Año");
  Preferences::Get().SetInteger("level", 7);
  Preferences::Get().SetInteger("gone", 1);
  Preferences::Get().Delete("gone");
  Loop = nullptr;
  Loop = std::make_unique<Engine::Loop>();
  EXPECT_EQ(Preferences::Get().Text("name"), "Año");
  EXPECT_EQ(Preferences::Get().Integer("level"), 7);
  EXPECT_FALSE(Preferences::Get().Has("gone"));

  Preferences::Get().SetInteger("level", 8);
  Loop->Paused.Raise(true);  // the system may end it now
  FileWriter::Get().Wait();
  EXPECT_NE(ReadFile(Folder / "data" / "preferences.json").value().find("8"), std::string::npos);
  Loop = nullptr;
  // Cuts the file off in the middle. The backup holds level 7 from the first run, as level 8 was
  // saved after it.
  WriteFile(Folder / "data" / "preferences.json", "{ \"name\": ");
  Loop = std::make_unique<Engine::Loop>();
  EXPECT_EQ(Preferences::Get().Integer("level"), 7) << "the ones before";
  EXPECT_EQ(TakeProblems().size(), 1u);
}

struct Settings : Asset {
  static void Describe(TypeBuilder<Settings>& type) {
    type.Base<Asset>().Field("size", &Settings::Size).Field("next", &Settings::Next);
  }
  int Size = 0;
  std::shared_ptr<Settings> Next;
};

/// Makes a folder that this process cannot enter, not even as root.
struct ClosedFolder {
  // Root passes over permission bits, so the effective user is changed as well. The folder has to
  // be closed first, while that is still permitted, and IsRoot is set before this body runs and
  // thus remembers the original user.
  explicit ClosedFolder(Path path) : Where(std::move(path)) {
    ::chmod(Where.c_str(), 0);
    EXPECT_EQ(IsRoot ? ::seteuid(65534) : 0, 0);
  }
  ~ClosedFolder() {
    // Becomes root again first, because the other user may not open the folder.
    EXPECT_EQ(IsRoot ? ::seteuid(0) : 0, 0);
    ::chmod(Where.c_str(), 0700);
  }
  const Path Where;
  const bool IsRoot = ::geteuid() == 0;
};

TEST_F(FilesTest, AFolderThatCannotBeEnteredHidesOnlyItself) {
  for (char name = 'a'; name <= 'z'; ++name) Content(std::string(1, name) + "/word.txt", "word");
  const ClosedFolder closed(Folder / "content" / "m");
  Resources::Get().Refresh();
  for (char name = 'a'; name <= 'z'; ++name) {
    EXPECT_EQ(Resources::Get().List(std::string(1, name)).size(), name == 'm' ? 0u : 1u) << name;
  }
  // A folder that cannot be entered must not look like one without a game.
  EXPECT_THROW(KeptFile(closed.Where / "game.json").Read([](const std::string&) {}), std::filesystem::filesystem_error);
}

TEST_F(FilesTest, ResourcesAreFoundByPathAndType) {
  Content("settings/Panel.json", R"({ "size": 3, "next": "Settings/Other" })");
  Content("settings/Other.json", R"({ "class": "Settings", "size": 4 })");
  for (const char* name : {".Panel.json.swp", "#Panel.json#", "Old.json~"}) {
    Content(std::string("settings/") + name, "kept by an editor");
  }
  Content("config/game.txt", "words");
  Resources& resources = Resources::Get();
  const auto panel = resources.Load<Settings>("Settings/Panel");
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->Name, "Panel");
  EXPECT_EQ(panel->Next, resources.Load<Settings>("settings/other")) << "read once and shared";
  EXPECT_EQ(resources.Load<TextAsset>("config/game")->Text, "words");
  // Would lead back to an existing file, but a path with .. is refused all the same.
  EXPECT_FALSE(resources.Load<TextAsset>("config/../config/game"));
  EXPECT_FALSE(resources.Load<Settings>("config/game"));
  EXPECT_EQ(resources.List("settings"), (std::vector<std::string>{"settings/other", "settings/panel"}));
}

}  // namespace
}  // namespace Engine
