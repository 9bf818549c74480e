/*
 * Checks the file helpers on real files in the test's own folder and, for URLs, against a small
 * HTTP server. It covers reading and writing, encodings, paths, searching and comparing many
 * files, sets of files that are replaced together, pictures, and file managers with their
 * handlers. Write gives each file its own name as content, so two files differ unless one was
 * copied from the other. Failures are told apart by type: FailureOf takes the message of an
 * IOException, while errors of std::filesystem are expected with EXPECT_THROW.
 */
#include "framework/data/storage/files/file_utils.h"

#include "engine/draw/picture.h"
#include "engine/files/web_request.h"
#include "framework/data/storage/files/file_set.h"
#include "framework/data/storage/files/image_utils.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/extras/data/file_manager.h"
#include "tests/support/engine_test.h"
#include "tests/support/http_server.h"

namespace Veltrane {
namespace {

using Strings = std::vector<std::string>;

struct FileUtilsTest : Testing::EngineTest {
  std::string At(const std::string& name) const { return (Folder / name).string(); }
  void Write(const Strings& names) const {
    for (const std::string& name : names) FileUtils::WriteAllText(At(name), name);
  }
  /// Paths below the test's folder.
  Strings Short(Strings paths) const {
    // The path of an empty name ends with a separator, so what remains is relative, like in/a.txt.
    // It is cut by length alone, so the paths have to lie below the folder.
    for (std::string& path : paths) path.erase(0, At("").size());
    return paths;
  }
  // Gives an empty string if nothing was thrown. Exceptions of other types pass through and fail
  // the test.
  template <class Operation>
  static std::string FailureOf(const Operation& operation) {
    try {
      operation();
    } catch (const IOException& error) {
      return error.what();
    }
    return "";
  }
};

TEST_F(FileUtilsTest, TheFoldersAreKnownOnceAskedFor) {
  PathsManager::Init();
  bool called = false;
  // The paths are known already, so the callback runs at once, before CallOnLoaded returns.
  PathsManager::CallOnLoaded([&] { called = true; });
  EXPECT_TRUE(called);
  EXPECT_EQ(PathsManager::AppPersistentDataPath(), At("data"));
  EXPECT_EQ(PathsManager::TemporaryDataPath(), At("data"));
  EXPECT_TRUE(FileUtils::ExistsDirectory(PathsManager::StreamingAssetsPath()));
}

TEST_F(FileUtilsTest, FilesAreReplacedCopiedAndDeleted) {
  const std::string file = At("a/b/text"), copy = At("copy");
  FileUtils::WriteAllText(file, "longer than the next");
  FileUtils::WriteAllText(file, "Añ");
  EXPECT_EQ(FileUtils::ReadAllText(file), "Añ");
  // A takes one byte and ñ two. A size of 3 also shows that nothing of the longer text is left
  // behind.
  EXPECT_EQ(FileUtils::FileSize(file), 3);
  EXPECT_TRUE(FileUtils::CopyFile(file, copy, false));
  FileUtils::WriteAllText(file, "x");
  // Without leave to overwrite, an existing target is no error: the call gives false, and the copy
  // keeps the older text.
  EXPECT_FALSE(FileUtils::CopyFile(file, copy, false));
  EXPECT_EQ(FileUtils::ReadAllText(copy), "Añ");
  EXPECT_EQ(FailureOf([&] { FileUtils::CreateFile(copy, false); }), "File already exists.");

  std::filesystem::permissions(copy, std::filesystem::perms::owner_read);
  EXPECT_EQ(FailureOf([&] { FileUtils::WriteAllText(copy, "x"); }), "Path needs to be writable.");
  EXPECT_EQ(FailureOf([&] { FileUtils::CopyFile(file, copy, true); }), "Path needs to be writable.");

  EXPECT_TRUE(FileUtils::DeleteFile(file));
  EXPECT_FALSE(FileUtils::DeleteFile(file));
  // Deleting the only file leaves its folder in place.
  EXPECT_TRUE(FileUtils::IsDirectoryEmpty(At("a/b")));
  EXPECT_TRUE(FileUtils::DeleteDirectory(At("a")));
  EXPECT_FALSE(FileUtils::DeleteDirectory(At("a")));
  EXPECT_THROW(FileUtils::ReadAllBytes(file), std::filesystem::filesystem_error);
  EXPECT_THROW(FileUtils::CopyFile(file, At("new"), true), std::filesystem::filesystem_error);
  // The source was missing, and the failed copy has not left an empty target.
  EXPECT_FALSE(FileUtils::ExistsFile(At("new")));
  const std::string beyondReach = At(std::string(300, 'x'));  // no file system takes such a name
  EXPECT_FALSE(FileUtils::ExistsFile(beyondReach) || FileUtils::ExistsDirectory(beyondReach));
  EXPECT_TRUE(FileUtils::GetFilesInDirectory(At("a")).empty());
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(FileUtilsTest, TextsTellTheirEncoding) {
  // A byte order mark chooses UTF-8 or one of the two UTF-16 orders and is not part of the text.
  // The UTF-16 samples carry their length because they contain zero bytes. A lone F1 is no valid
  // UTF-8 and becomes the replacement character.
  const std::pair<std::string_view, const char*> cases[] = {{"\xEF\xBB\xBFña", "ña"},
                                                            {{"\xFF\xFE\xF1\0a\0", 6}, "ña"},
                                                            {{"\xFE\xFF\0\xF1\0a", 6}, "ña"},
                                                            {"\xF1", "\uFFFD"},
                                                            {"", ""}};
  for (const auto& [bytes, text] : cases) {
    FileUtils::WriteAllBytes(At("text"), bytes);
    EXPECT_EQ(FileUtils::ReadAllText(At("text")), text);
  }
  // Two zero bytes in a row make a file binary only if both are among the first 512. After 510
  // letters they are bytes 510 and 511, counted from 0; after 511 letters the second is byte 512
  // and no longer counts.
  for (const auto& [zeros, isBinary] : {std::pair(510, true), {511, false}}) {
    FileUtils::WriteAllBytes(At("text"), std::string(zeros, 'x') + std::string(2, '\0') + "x");
    EXPECT_EQ(FileUtils::IsBinary(At("text")), isBinary) << zeros;
  }
}

TEST_F(FileUtilsTest, UrlsAreReadAndNothingElse) {
  Testing::HttpServer server;
  // The byte order mark and the zero-width spaces at both ends have to be gone from the text.
  server.Answer("/text", {{200, "\uFEFF\u200Bhello\u200B"}});
  server.Answer("/broken", {{200, "half of it", {}, 0, true}});
  EXPECT_EQ(FileUtils::ReadAllText(server.Url("/text")), "hello");
  EXPECT_TRUE(FileUtils::ExistsFile(server.Url("/text")));
  EXPECT_FALSE(FileUtils::ExistsFile(server.Url("/none")));
  Write({"kept"});
  for (const char* path : {"/none", "/broken"}) {  // no empty file in place of what could not be read
    // Overwriting is allowed here, so only the failed download keeps the old file in place. The
    // target may be touched only once the whole source has been read.
    EXPECT_NE(FailureOf([&] { FileUtils::CopyFile(server.Url(path), At("kept"), true); }), "") << path;
    EXPECT_EQ(FileUtils::ReadAllText(At("kept")), "kept");
  }
  EXPECT_EQ(FailureOf([&] { FileUtils::WriteAllText(server.Url("/text"), "x"); }), "Path needs to be writable.");
  EXPECT_EQ(FailureOf([&] { FileUtils::CreateDirectory(server.Url("/folder")); }), "Path needs to be local.");
  // Where there is nothing to delete or measure, a URL gives false or 0 rather than an exception,
  // although the text can be read.
  EXPECT_FALSE(FileUtils::DeleteFile(server.Url("/text")));
  EXPECT_EQ(FileUtils::FileSize(server.Url("/text")), 0);
}

TEST_F(FileUtilsTest, PathsAndUrlsCombine) {
  EXPECT_EQ(FileUtils::Combine("/a/b", "c"), "/a/b/c");
  // The last part of the base and its query give way to the relative path, so ../c on /a/b?q=1
  // goes up from /a/ and ends at /c. Spaces are escaped, but an existing %20 is not escaped again,
  // and slashes within a query stay as they are. A colon as in level:3.json does not make a
  // scheme.
  for (const auto& [base, relative, url] :
       {std::tuple("http://x.y/a/b?q=1", "../c", "http://x.y/c"),
        {"http://x.y", "c/d", "http://x.y/c/d"},
        {"http://x.y?q=1", "c", "http://x.y/c"},
        {"http://x.y/a b/", "ñ/../c%20d?q=e//f g", "http://x.y/a%20b/c%20d?q=e//f%20g"},
        {"http://x.y/a/b", "go?to=http://z.w/c", "http://x.y/a/go?to=http://z.w/c"},
        {"http://x.y/a/b?q=1#part", "?q=2", "http://x.y/a/b?q=2"},
        {"http://x.y/a/b?q=1#part", "#end", "http://x.y/a/b?q=1#end"},
        {"http://x.y/a/b?q=1#part", "", "http://x.y/a/b?q=1"},
        {"http://x.y/a/b", "//z.w/c", "http://z.w/c"},
        {"http://x.y/a/b", "https://z.w/c", "https://z.w/c"},
        {"http://x.y/a/b", "level:3.json", "http://x.y/a/level:3.json"},
        {"jar:file:///a.jar!/b/c", "d", "jar:file:///a.jar!/b/d"}}) {
    EXPECT_EQ(FileUtils::Combine(base, relative), url) << base << " and " << relative;
  }
  // The last part of the base counts as a file: the way starts in /a/b, so one step up is enough.
  EXPECT_EQ(FileUtils::MakeRelativePath("/a/b/c", "/a/d e"), "../d e");
  EXPECT_EQ(FileUtils::MakeRelativePath("http://x.y/a/", "http://x.y/a/b%20c"), "b c");
  // Scheme and host are compared without regard to case, while query and fragment are carried
  // over. Two lines below, in a local path, ? and # are ordinary characters of a name.
  EXPECT_EQ(FileUtils::MakeRelativePath("http://x.y/a/", "HTTP://X.Y/a/b?v=2#c"), "b?v=2#c");
  EXPECT_EQ(FileUtils::MakeRelativePath("/a/b", "http://x.y/a"), "http://x.y/a");
  EXPECT_EQ(FileUtils::MakeRelativePath("/a/b", "/a/c?d#e"), "c?d#e");
  EXPECT_EQ(FileUtils::CleanPath("/a/b//"), "/a/b");
  EXPECT_EQ(FileUtils::SetDefaultFileName(At(""), "f"), At("f"));
  for (const auto& [pattern, base] :
       {std::pair("/a/b/*.x", "/a/b"), {"/a/b?/c/*", "/a"}, {"*.x/b", ""}, {"/a/b/", "/a/b"}}) {
    EXPECT_EQ(FileUtils::GetWildcardBasePath(pattern), base);
  }
}

TEST_F(FileUtilsTest, ManyFilesAreFoundCopiedComparedAndRenamed) {
  Write({"in/a.txt", "in/b.json", "in/sub/c.txt", "in/sub/deep/d.txt"});
  std::string dir;
  EXPECT_EQ(Short(FileUtils::Find(At("in"), dir)),
            (Strings{"in/a.txt", "in/b.json", "in/sub/c.txt", "in/sub/deep/d.txt"}));
  EXPECT_EQ(dir, At("in/"));
  // A single star stays within one folder, two also go into the folders below, and a star can
  // stand for part of a folder's name as well.
  EXPECT_EQ(Short(FileUtils::Find(At("in/*.txt"))), (Strings{"in/a.txt"}));
  EXPECT_EQ(Short(FileUtils::Find(At("in/**.txt"))), (Strings{"in/a.txt", "in/sub/c.txt", "in/sub/deep/d.txt"}));
  EXPECT_EQ(Short(FileUtils::Find(At("in/s*/c.txt"))), (Strings{"in/sub/c.txt"}));
  EXPECT_TRUE(FileUtils::Find(At("none/*")).empty());

  // The function is asked for each pair of source and target, and false leaves the file out.
  FileUtils::Copy(At("in/**.txt"), At("out"), [](auto&, auto& to) { return !to.ends_with("a.txt"); });
  EXPECT_EQ(Short(FileUtils::Find(At("out"))), (Strings{"out/sub/c.txt", "out/sub/deep/d.txt"}));
  // This makes out/sub/c.txt differ from its source and adds a file that only the target has. The
  // copied d.txt stays equal and so is not reported below.
  Write({"out/sub/c.txt", "out/more"});
  const auto keys = [&](const FileUtils::Pairs& pairs) {
    Strings sources;
    for (const auto& [from, to] : pairs) sources.push_back(from);
    return Short(sources);
  };
  EXPECT_EQ(keys(FileUtils::CompareSource(At("in"), At("out"))), (Strings{"in/a.txt", "in/b.json", "in/sub/c.txt"}));
  // Unlike CompareSource, this also reports what only the target has, under the path it would have
  // in the source: in/more does not exist.
  EXPECT_EQ(keys(FileUtils::Compare(At("in"), At("out"))),
            (Strings{"in/a.txt", "in/b.json", "in/sub/c.txt", "in/more"}));
  // Two missing files count as equal, a missing and an existing one do not.
  EXPECT_TRUE(FileUtils::CompareFiles(At("x"), At("y")));
  EXPECT_FALSE(FileUtils::CompareFiles(At("x"), At("in/a.txt")));

  // The patterns are applied to each name on the path and not to the path as a whole: ^(.) matches
  // c.txt although it lies in a folder, and that folder is renamed too. The function spares a.txt.
  FileUtils::ReplaceFileNames(At("in"), "*", {{"^(.)\\.txt$", "$1.md"}, {"sub", "below"}},
                              [](auto& from, auto&) { return !from.ends_with("a.txt"); });
  EXPECT_EQ(Short(FileUtils::Find(At("in"))),
            (Strings{"in/a.txt", "in/b.json", "in/below/c.md", "in/below/deep/d.md"}));
  EXPECT_NE(FailureOf([&] {
              FileUtils::ReplaceFileNames(At("in"), "*.txt", {{"a.txt", "b.json"}});
            }),
            "")
      << "never over another";

  // The run of 300,000 letters is a single match for x+, which would be too deep for a matcher
  // that calls itself for each letter.
  FileUtils::WriteAllText(At("text"), std::string(300'000, 'x') + "12");
  FileUtils::ReplaceTextInFile(At("text"), {{"(\\d)(\\d)", "$2$1"}, {"x+", "$5\\$"}});
  // The pairs work one after the other: 12 becomes 21, then the letters become the second
  // replacement. There $5 names no group and stays as text, and the backslash is kept as well.
  EXPECT_EQ(FileUtils::ReadAllText(At("text")), "$5\\$21");
}

TEST_F(FileUtilsTest, FilesThatBelongTogetherAreReplacedTogether) {
  Write({"set/other"});
  const FileSet set(Folder / "set");
  // Finish comes first, so that a replacement that was cut short is completed or dropped before
  // the files are read. The texts follow in the order of their paths.
  const auto found = [&] {
    set.Finish();
    std::string all;
    for (const std::string& file : FileUtils::Find(At("set"))) all += FileUtils::ReadAllText(file) + " ";
    return all;
  };
  set.Replace({{"config/a", "a1"}, {"config/sub/b", "b1"}, {"version", "1"}});
  EXPECT_EQ(found(), "a1 b1 set/other 1 ");
  // The folder config is replaced as a whole: sub/b is not in the new list and disappears. Names
  // that the list does not mention, such as other, are left alone.
  set.Replace({{"config/a", "a2"}, {"version", "2"}});
  EXPECT_EQ(found(), "a2 set/other 2 ");
  // A name that ends with a slash stands for an empty folder, so all of config goes, while version
  // keeps its 2.
  set.Replace({{"config/", ""}});
  EXPECT_EQ(found(), "set/other 2 ");

  // Ended while the new files were written: they are worth nothing. The next replacement clears them away.
  FileUtils::WriteAllText(At("set/.saving/config/a"), "a3");
  // The a3 left in .saving must not show up in the result, neither in place of a4 nor beside it.
  set.Replace({{"config/a", "a4"}, {"version", "4"}});
  EXPECT_EQ(found(), "a4 set/other 4 ");
  // Ended when all were there, and the first was in its place.
  FileUtils::WriteAllText(At("set/config/a"), "a5");
  FileUtils::WriteAllText(At("set/.saved/version"), "5");
  // Files in .saved are complete, so Finish carries on from there: version still has to move and
  // replaces the 4, while config/a is in its place already.
  EXPECT_EQ(found(), "a5 set/other 5 ");
}

TEST_F(FileUtilsTest, PicturesBecomePngFiles) {
  const Engine::Picture picture(2, 3);
  EXPECT_EQ(ImageUtils::SaveTextureToFile(picture, At("photos/7.png")), std::nullopt);
  EXPECT_EQ(Engine::Picture::Decode(FileUtils::ReadAllBytes(At("photos/7.png")))->Height(), 3);
  // The first call has created photos as a folder, so it cannot be written as a file. The failure
  // comes back as a value and is not thrown.
  EXPECT_TRUE(ImageUtils::SaveTextureToFile(picture, At("photos"))->Msg.starts_with("Could not write the file. "));
}

TEST_F(FileUtilsTest, FileManagersOpenFilesByNamesOfTheirOwn) {
  StandaloneFileManager files;
  // Both lead to the same files. levels puts the name into a pattern, while folder appends it to a
  // path, so 1 for the one is 1.bin for the other.
  FileManagerWrapper levels(files, At("levels/{0}.bin"), true), folder(files, At("levels"), false);
  FileManagerObserver observer(levels);
  for (const std::string text : {"a long text", "short"}) {  // of the first, nothing stays behind the second
    // The handler lives for one turn of the loop, so the file is closed before it is opened again
    // and before it is read below.
    WriteHandler handler = observer.Write("1");
    handler.Writer().Write(std::string_view(text));
  }
  ReadHandler handler = folder.Read("1.bin");
  EXPECT_EQ(handler.Reader().ReadString(), "short");
  EXPECT_TRUE(handler.Reader().Finished());
  EXPECT_THROW(observer.Read("2"), std::filesystem::filesystem_error);
  EXPECT_EQ(observer.WriteFiles, (Strings{"1", "1"}));
  // The name is noted even though opening the file failed. The successful read above is not in the
  // list, because it went through folder and not through the observer.
  EXPECT_EQ(observer.ReadFiles, Strings{"2"});
}

TEST_F(FileUtilsTest, AClosedHandlerFailsCleanlyAndClosingReportsAFullDisk) {
  StandaloneFileManager files;
  WriteHandler writing = files.Write(At("number.bin"));
  writing.Writer().Write(7);
  writing.CloseStream();
  // Closing a second time, by another method, has to do no harm.
  writing.Dispose();
  EXPECT_THROW(writing.Writer().Write(8), std::ios_base::failure);

  ReadHandler reading = files.Read(At("number.bin"));
  reading.Close();
  // A closed reader behaves as if it were at its end, although the file holds a number.
  EXPECT_THROW(reading.Reader().ReadInt32(), EndOfStreamError);

  // On Linux this device refuses all data as a full disk would. The number still fits into the
  // buffer, so the write passes, and only closing, which empties the buffer, can report the loss.
  WriteHandler full = files.Write("/dev/full");
  full.Writer().Write(7);
  EXPECT_THROW(full.CloseStream(), IOException);
}

}  // namespace
}  // namespace Veltrane
