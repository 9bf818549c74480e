/*
 * Checks the storages that keep attribute trees under keys: in memory, in preferences, in files,
 * in the keychain, and in two storages at once. One test puts all five through the same calls by
 * way of IAttrStorage, and the others deal with what is special to one kind, such as keys that are
 * no valid file names or a second storage that fails. Keychain and Refusing stand in for a
 * platform's keychain and for a storage that cannot be changed. The installer test checks which
 * storage is bound to which tag.
 */
#include "engine/files/file_writer.h"
#include "engine/files/preferences.h"
#include "framework/core/services/standalone_container.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/core/storage/transition_attr_storage.h"
#include "framework/data/attr/attr_parser.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/prefs_attr_storage.h"
#include "framework/extras/data/file_attr_storage.h"
#include "framework/extras/data/keychain_attr_storage.h"
#include "framework/extras/data/memory_attr_storage.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Keys = std::vector<std::string>;

struct AttrStorageTest : Testing::EngineTest {
  std::string Root = (Folder / "storage").string();
};

// Keeps the items in a map. Set stores the value even when Status tells of a failure, and Get
// leaves an empty entry behind for an item it does not know.
struct Keychain final : KeychainBridge::INative {
  int Set(const KeychainBridge::ItemStruct& item, const std::string& value) override {
    Values[item] = value;
    return Status;
  }
  std::string Get(const KeychainBridge::ItemStruct& item) override { return Values[item]; }
  int Clear(const KeychainBridge::ItemStruct& item) override { return Values.erase(item) ? Status : -25300; }
  std::string GetDefaultAccessGroup() override { return "TEAM.app"; }
  std::map<KeychainBridge::ItemStruct, std::string> Values;
  int Status = 0;
};

TEST_F(AttrStorageTest, EveryStorageKeepsTreesUnderTheirKeys) {
  Keychain keychain;
  KeychainBridge::SetNative(&keychain);
  MemoryAttrStorage memory;
  PrefsAttrStorage preferences("game.");
  FileAttrStorage files(Root);
  KeychainAttrStorage secrets("game.", "group", "");
  MemoryAttrStorage first, second;
  TransitionAttrStorage both(&first, &second);
  // The storages share the test's folder and the preferences but not their keys or places, so each
  // one starts without a user.
  for (IAttrStorage* storage : std::initializer_list<IAttrStorage*>{&memory, &preferences, &files, &secrets, &both}) {
    EXPECT_TRUE(storage->Load("user").IsNone());
    EXPECT_FALSE(storage->Has("user"));
    // Removing a key that is not there must not throw.
    storage->Remove("user");
    storage->Save("user", AttrDic{{"id", 5}, {"name", "Año"}});
    storage->Save("user", AttrDic{{"id", 6}, {"name", "Año"}});
    EXPECT_TRUE(storage->Has("user"));
    EXPECT_EQ(storage->Load("user"), (AttrDic{{"id", 6}, {"name", "Año"}}));
    // A second key shows that removing the first leaves its neighbours alone.
    storage->Save("other", 1);
    storage->Remove("user");
    EXPECT_FALSE(storage->Has("user"));
    EXPECT_EQ(storage->Load("other"), 1);
  }
  EXPECT_EQ(Engine::Preferences::Get().Text("game.other"), "1");
  // The part of the default access group before the dot, TEAM, is put in front of the given group.
  // The entry is the first one because game.other sorts before game.user.
  EXPECT_EQ(keychain.Values.begin()->first, (KeychainBridge::ItemStruct{"game.other", "TEAM.group", "TEAM.group"}));
  keychain.Status = 7;
  EXPECT_THROW(secrets.Save("user", 1), KeychainItemException);
  // The bridge was given a pointer to a local object, so it is taken back before the test ends.
  // From then on a call throws std::logic_error.
  KeychainBridge::SetNative(nullptr);
  EXPECT_THROW(secrets.Load("user"), std::logic_error);
}

TEST_F(AttrStorageTest, FilesStayInTheirFolderAndAreListedWhenTheyChanged) {
  FileAttrStorage one(Root), other(Root);
  EXPECT_EQ(one.StoredKeys(), Keys());
  one.Save("b", 1);
  one.Save("sub/a", 1);
  // Only keys directly in the folder are listed. The one in sub is saved all the same.
  EXPECT_EQ(one.StoredKeys(), Keys{"b"});
  // Both storages work on the same folder, so a list that one of them remembers has to notice what
  // the other adds or removes.
  other.Save("c", 1);
  EXPECT_EQ(one.StoredKeys(), (Keys{"b", "c"}));
  other.Remove("b");
  EXPECT_EQ(one.StoredKeys(), Keys{"c"});
  // Refused are keys that lead out of the folder, even by way of a folder inside it, and also
  // empty ones, empty parts and backslashes. Reading and removing are as strict as saving.
  for (const char* key : {"../out", "/out", "sub/../../out", "", "sub//a", "a\\b"}) {
    EXPECT_THROW(one.Save(key, 1), IOException) << key;
    EXPECT_THROW(one.Load(key), IOException) << key;
    EXPECT_THROW(one.Remove(key), IOException) << key;
  }
  const auto rights = std::filesystem::status(Root + "/c").permissions();
  EXPECT_EQ(rights, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
  FileUtils::WriteAllText(Root + "/c", "{\"a\":");
  EXPECT_THROW(one.Load("c"), SerializationError);
  EXPECT_EQ(FileUtils::ReadAllText(Root + "/c"), "{\"a\":") << "nothing is repaired behind the caller's back";
}

struct Refusing final : Engine::Object, IAttrStorage {
  Attr Load(const std::string&) override { return {}; }
  void Save(const std::string&, const Attr&) override { throw std::runtime_error("full"); }
  void Remove(const std::string&) override { throw std::runtime_error("full"); }
  bool Has(const std::string&) override { return false; }
};

TEST_F(AttrStorageTest, ATransitionBringsValuesToBothStoragesOrChangesNothing) {
  MemoryAttrStorage first, second;
  TransitionAttrStorage both(&first, &second);
  first.Save("a", 1);
  second.Save("b", 2);
  EXPECT_EQ(both.Load("a"), 1);
  EXPECT_EQ(both.Load("b"), 2);
  // Each value was in one storage only. Loading it through both has copied it to the storage that
  // lacked it, in either direction.
  EXPECT_EQ(second.Load("a"), 1);
  EXPECT_EQ(first.Load("b"), 2);

  Refusing refusing;
  both.To = &refusing;
  // Whatever the order in which the two storages are written, the first must end up as before: b
  // is still 2, and new is not there.
  EXPECT_THROW(both.Save("b", 3), std::runtime_error);
  EXPECT_THROW(both.Save("new", 3), std::runtime_error);
  EXPECT_THROW(both.Remove("b"), std::runtime_error);
  EXPECT_EQ(first.Load("b"), 2);
  EXPECT_FALSE(first.Has("new"));
}

TEST_F(AttrStorageTest, TheInstallerBindsThemByTag) {
  const auto installer = std::make_shared<StorageInstaller>();
  // The settings are filled in before Install, so that the bindings are made with them.
  installer->Settings.VolatilePrefix = "v.";
  IAttrStorage *volatileOne = nullptr, *persistent = nullptr, *platform = nullptr;
  StandaloneContainer container;
  container.Install(installer)
      .Resolve(persistent, StorageInstaller::PersistentTag)
      .Resolve(volatileOne, StorageInstaller::VolatileTag)
      .Resolve(platform, StorageInstaller::PlatformPersistentTag);
  // Nothing is bound to this tag here, and Resolve leaves the pointer null instead of throwing.
  EXPECT_EQ(platform, nullptr);
  persistent->Save("language", "es");
  EXPECT_EQ(volatileOne->Load("language"), "es");
  EXPECT_EQ(Engine::Preferences::Get().Text("v.language"), "\"es\"");
  // Preferences reach the disk in the background, so the file is read only after the writer has
  // finished.
  Engine::FileWriter::Get().Wait();
  EXPECT_NE(FileUtils::ReadAllText((Folder / "data/preferences.json").string()).find("v.language"), std::string::npos);
}

TEST_F(AttrStorageTest, WhatAKilledWriteLeftIsNoKeyAndIsRemoved) {
  const Engine::Path left = Engine::Path(Root) / ".user.1.0.new";
  // This storage is opened before the leftover appears, so it does not clear it away but must not
  // list it either. The next storage removes it when it is created.
  FileAttrStorage running(Root);
  Engine::WriteFile(left, "{");
  EXPECT_EQ(running.StoredKeys(), Keys());
  FileAttrStorage next(Root);
  EXPECT_FALSE(std::filesystem::exists(left));
}

}  // namespace
}  // namespace Veltrane
