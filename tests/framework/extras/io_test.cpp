/*
 * Pins down the binary format to the byte and checks the readers, writers, bit sets and typed
 * serializers built on it. Bytes runs a function against a fresh writer and shows the output as
 * hex, so most formats are compared as text. Other tests write to a stream or an attribute list
 * and read the values back in the same order, as the format itself carries no field names. The
 * typed serializers put a code before an object, and the diff ones add flags that say which fields
 * follow.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <fstream>
#include <sstream>

#include "framework/data/attr/json_attr_serializer.h"
#include "framework/extras/io/attr_io.h"
#include "framework/extras/io/io_composition.h"
#include "framework/extras/io/io_extensions.h"
#include "framework/extras/io/short_encoding.h"
#include "framework/extras/io/system_binary.h"
#include "framework/extras/io/typed_diff_serializer.h"
#include "framework/extras/io/typed_serializer.h"

namespace Veltrane {
namespace {

/// The bytes that a function writes, as "0A FF".
template <class Write>
std::string Bytes(const Write& write) {
  std::ostringstream stream;
  SystemBinaryWriter writer(stream);
  write(writer);
  std::string shown;
  // The unsigned char keeps bytes above 7F from turning negative, and the cast to int makes Format
  // print a number, padded to two digits.
  for (unsigned char byte : stream.str()) shown += (shown.empty() ? "" : " ") + Engine::Format("{0:X2}", int(byte));
  return shown;
}

TEST(BinaryForm, IsFixedToTheByte) {
  // Numbers are little-endian: 0x1234 becomes 34 12, and the int -2 becomes FE FF FF FF. The
  // double takes eight bytes.
  EXPECT_EQ(Bytes([](IWriter& to) {
              to.Write(true);
              to.Write(-2);
              to.Write(std::uint16_t(0x1234));
              to.Write(std::int8_t(-1));
              to.Write(1.0);
            }),
            "01 FE FF FF FF 34 12 FF 00 00 00 00 00 00 F0 3F");
  // A whole string starts with its length in bytes, so "é" gives 02 C3 A9; a single character and
  // a part of a text have no length. In a short float the low six bits count 64ths, and the rest
  // is the whole part moved one away from zero: 1.5 is 2 * 64 + 32 = 160, or A0 00, and -1.5 is -2
  // * 64 + 32 = -96, or A0 FF.
  EXPECT_EQ(Bytes([](IWriter& to) {
              to.Write("");
              to.Write("é");
              to.Write(u'é');
              to.Write("abcd", 1, 2);
              for (float number : {1.5f, -1.5f, 0.01f}) to.WriteShortFloat(number);
            }),
            "00 02 C3 A9 C3 A9 62 63 A0 00 A0 FF 40 00");
  // The length is written seven bits at a time, lowest first, with the high bit meaning that more
  // follows: 300 = 2 * 128 + 44 gives 44 + 128 = AC, then 02.
  EXPECT_EQ(Bytes([](IWriter& to) { to.Write(std::string(300, 'x')); }).substr(0, 8), "AC 02 78");
  // The number of entries is a full 32-bit integer, unlike the length of each string.
  EXPECT_EQ(Bytes([](IWriter& to) {
              IWriterExtensions::WriteStringList(to, {"a", "bc"});
            }),
            "02 00 00 00 01 61 02 62 63");
  // Arguments are checked before anything is written, so a refused call leaves no partial data,
  // not even the "a" before the broken character. The refused inputs are half a surrogate pair,
  // invalid UTF-8 and two ranges beyond the end.
  EXPECT_EQ(Bytes([](IWriter& to) {
              EXPECT_THROW(to.Write(char16_t(0xD834)), std::invalid_argument);
              EXPECT_THROW(to.Write("a\xC3("), std::invalid_argument);
              EXPECT_THROW(to.Write("abcd", 2, 3), std::invalid_argument);
              EXPECT_THROW(IWriterExtensions::WriteByteArray(to, "ab", 3), std::invalid_argument);
            }),
            "");
}

TEST(BinaryForm, ShortFloatsKeepSixtyFourths) {
  // Fractions are cut to 64ths: 0.14159 * 64 is about 9.06, so 9 / 64 = 0.140625 remains. For 511
  // the code would be 512 * 64 = 32768, which as a signed 16-bit number is -32768 and reads back
  // as -511. NaN and numbers far out of range become 0.
  const std::pair<float, float> cases[] = {{0, 0},
                                           {0.5f, 0.5f},
                                           {-0.5f, -0.5f},
                                           {0.01f, 0},
                                           {-0.01f, 0},
                                           {3.14159f, 3.140625f},
                                           {-3.14159f, -3.140625f},
                                           {510.99f, 510.984375f},
                                           {511, -511},
                                           {NAN, 0},
                                           {1e30f, 0}};
  for (const auto& [given, expected] : cases)
    EXPECT_EQ(ShortEncoding::Decode(ShortEncoding::Encode(given)), expected) << given;
}

struct Data {
  explicit Data(std::string bytes) : Stream(std::move(bytes)), Reader(Stream) {}
  // Must stay before Reader, which is constructed on it; members are initialized in the order of
  // declaration.
  std::istringstream Stream;
  SystemBinaryReader Reader;
};

TEST(BinaryForm, BrokenDataIsToldAndTakesNoMemory) {
  EXPECT_TRUE(Data("").Reader.Finished());
  EXPECT_THROW(Data("abc").Reader.ReadInt32(), EndOfStreamError);
  // The count is an upper limit here: a short stream gives what it has, while ReadInt32 above
  // throws.
  EXPECT_EQ(Data("abc").Reader.ReadBytes(2000000000), "abc");
  EXPECT_THROW(Data("abc").Reader.ReadBytes(-1), std::invalid_argument);
  // Five bytes of seven bits each spell 0x7FFFFFFF, a valid length with no data behind it. With 0F
  // as the last byte the length no longer fits a positive int, and in the next case the fifth byte
  // still announces another.
  EXPECT_THROW(Data("\xFF\xFF\xFF\xFF\x07").Reader.ReadString(), EndOfStreamError);
  EXPECT_THROW(Data("\xFF\xFF\xFF\xFF\x0F").Reader.ReadString(), std::runtime_error);
  EXPECT_THROW(Data("\xFF\xFF\xFF\xFF\xFF\x01").Reader.ReadString(), std::runtime_error);
  // Reading is more lenient than writing: the broken byte C3 becomes U+FFFD and the text around it
  // is kept.
  EXPECT_EQ(Data("\x03z\xC3(").Reader.ReadString(), "z\uFFFD(");
  // The first count claims 2147483647 integers but only one follows; the second is -1.
  Data huge("\xFF\xFF\xFF\x7F----"), negative("\xFF\xFF\xFF\xFF");
  EXPECT_THROW(IReaderExtensions::ReadInt32List(huge.Reader), EndOfStreamError);
  EXPECT_THROW(IReaderExtensions::ReadStringList(negative.Reader), std::length_error);

  // On Linux a write to this device fails for lack of space. The stream buffers the four bytes, so
  // the failure appears at Flush.
  std::ofstream full("/dev/full");
  SystemBinaryWriter writer(full);
  writer.Write(1);
  EXPECT_THROW(writer.Flush(), std::ios_base::failure);
}

TEST(Writers, WorkTogetherAndIntoATree) {
  // Changes 32-bit integers and whole strings only; the other overloads pass through unchanged.
  struct Doubler : WriterWrapper {
    using WriterWrapper::Write;
    using WriterWrapper::WriterWrapper;
    void Write(std::int32_t value) override { WriterWrapper::Write(value * 2); }
    void Write(std::string_view text) override { WriterWrapper::Write(std::string(text) + std::string(text)); }
  };
  AttrList list;
  std::stringstream stream;
  AttrWriter tree(list);
  Doubler doubler(tree);
  SystemBinaryWriter binary(stream);
  // The group has to skip the null entry.
  std::vector<IWriter*> writers{&doubler, nullptr, &binary};
  WriterGroup both(writers);
  both.Write(7);
  both.Write(true);
  both.Write(std::uint8_t(200));
  both.Write(std::uint32_t(0xFFFFFFFF));
  both.Write(std::uint64_t(0xFFFFFFFFFFFFFFFF));
  both.Write(std::int16_t(-1));
  both.Write("x");
  both.WriteShortFloat(1.5f);
  IWriterExtensions::WriteByteArray(both, "\x01\xFF");
  // The largest 64-bit value is kept as -1, and 1.5f as its short code 160. The 4 is the length 2
  // of the byte array, doubled because it is written as a 32-bit integer.
  EXPECT_EQ(JsonAttrSerializer().Serialize(list), R"([14,true,200,4294967295,-1,-1,"xx",160,4,1,255])");

  AttrReader fromTree(list);
  SystemBinaryReader fromStream(stream);
  // Read apart from the loop because the doubled tree and the plain stream differ here.
  EXPECT_EQ(fromTree.ReadInt32(), 14);
  EXPECT_EQ(fromStream.ReadInt32(), 7);
  ReaderWrapper wrapped(fromStream);
  for (IReader* reader : {static_cast<IReader*>(&fromTree), static_cast<IReader*>(&wrapped)}) {
    EXPECT_TRUE(reader->ReadBoolean());
    EXPECT_EQ(reader->ReadByte(), 200);
    EXPECT_EQ(reader->ReadUInt32(), 0xFFFFFFFF);
    EXPECT_EQ(reader->ReadUInt64(), 0xFFFFFFFFFFFFFFFF);
    EXPECT_EQ(reader->ReadInt16(), -1);
    EXPECT_EQ(reader->ReadString(), reader == &fromTree ? "xx" : "x");
    EXPECT_EQ(reader->ReadShortFloat(), 1.5f);
    EXPECT_FALSE(reader->Finished());
  }
  // Read from the stream only: in the tree the doubled length 4 no longer matches the two bytes
  // behind it.
  EXPECT_EQ(IReaderExtensions::ReadByteArray(wrapped), "\x01\xFF");
  EXPECT_TRUE(wrapped.Finished());
}

TEST(Bitsets, LieInTheSmallestUnit) {
  // The flags fill 0, 1, 2, 4 or 8 bytes, so 17 flags already take four and 33 take eight.
  for (const auto& [count, bytes] :
       {std::pair(0, ""), {3, "05"}, {9, "05 01"}, {17, "05 01 01 00"}, {33, "05 01 01 01 01 00 00 00"}}) {
    Bitset set;
    // Sets flags 0 and 2 and then each multiple of 8. The first flag is the lowest bit, so 0 and 2
    // give 05.
    for (int i = 0; i < count; ++i) set.Set(i == 0 || i == 2 || (i > 2 && i % 8 == 0));
    EXPECT_EQ(Bytes([&](IWriter& to) { set.Write(to); }), bytes);
  }
  std::istringstream stream("\x05");
  SystemBinaryReader reader(stream);
  Bitset set(0.001f);
  set.Read(reader, 3);
  EXPECT_TRUE(set.Get() && !set.Get() && set.Get() && set.Finished());
  EXPECT_THROW(set.Get(), std::logic_error);
  EXPECT_THROW(set.Read(reader, 65), std::logic_error);

  set.Clear();
  set.SetDiff(1.0f, 1.0000001f);
  set.SetDiff(1.0f, 1.0000001f, Bitset::DefaultEpsilon);
  set.SetDiff(NAN, 1.0f);
  set.SetDiff(std::nullopt, "");
  set.SetDiff("a", "a");
  // The flags are 0, 1, 0, 1, 0 from the lowest bit, which is 0A. The set's own epsilon of 0.001
  // hides the first difference and DefaultEpsilon shows it; NaN counts as unchanged, and a missing
  // string differs from an empty one.
  EXPECT_EQ(Bytes([&](IWriter& to) { set.Write(to); }), "0A");
  // The expected count must match the flags held, and there are five.
  EXPECT_THROW(Bytes([&](IWriter& to) { set.Write(to, 6); }), std::logic_error);
  while (set.Count() < Bitset::MaxSize) set.Set(true);
  set.Reset();
  // A full set refuses another flag even after Reset.
  EXPECT_THROW(set.Set(true), std::logic_error);
  while (!set.Finished()) set.Get();
  std::istringstream few("\x05");
  SystemBinaryReader fewReader(few);
  set.Read(fewReader, 3);  // the cursor stays behind all flags
  EXPECT_THROW(set.Set(true), std::logic_error);
}

// ---------------------------------------------------------------- objects of many classes

struct Shape : Engine::Object, INetworkShareable {
  int Size = 0;
  std::string Name;
  // Must read the fields in the order in which Serialize writes them, since nothing in the data
  // tells them apart.
  void Deserialize(IReader& reader) override {
    Size = reader.ReadInt32();
    Name = reader.ReadString();
  }
  void Serialize(IWriter& writer) const override {
    writer.Write(Size);
    writer.Write(Name);
  }
};
struct Circle : Shape {};
struct Square : Shape {};

template <class T>
std::shared_ptr<T> Make(int size, const std::string& name) {
  auto shape = std::make_shared<T>();
  shape->Size = size;
  shape->Name = name;
  return shape;
}

TEST(TypedSerializers, GoByTheObjectsOwnClass) {
  ObjectPool pool;
  TypedWriteSerializer<Shape> serializer;
  TypedReadParser<Shape> parser(&pool);
  serializer.Register<Circle>(7);
  parser.RegisterPooled<Circle>(7);
  const auto circle = Make<Circle>(5, "c");
  // The code 07 comes first, then the size and the name; SerializeRaw leaves the code out, so its
  // reader must know the class.
  EXPECT_EQ(Bytes([&](IWriter& to) { serializer.Serialize(*circle, to); }), "07 05 00 00 00 01 63");
  EXPECT_EQ(Bytes([&](IWriter& to) { serializer.SerializeRaw(*circle, to); }), "05 00 00 00 01 63");

  std::stringstream stream;
  SystemBinaryWriter writer(stream);
  for (int i = 0; i < 3; ++i) serializer.Serialize(*circle, writer);
  // Has to write nothing, or ReadCompleteList, which reads up to the end of the stream, would not
  // find exactly three shapes.
  EXPECT_FALSE(serializer.TrySerialize(*Make<Square>(1, ""), writer));
  SystemBinaryReader reader(stream);
  const auto shapes = ReadParserExtensions::ReadCompleteList(parser, reader);
  ASSERT_EQ(shapes.size(), 3u);
  EXPECT_TRUE(std::dynamic_pointer_cast<Circle>(shapes[2]) && shapes[2]->Size == 5 && shapes[2]->Name == "c");

  serializer.Register<Square>(7);  // takes the code over: circles can no longer be written
  EXPECT_EQ(Bytes([&](IWriter& to) { EXPECT_FALSE(serializer.TrySerialize(*circle, to)); }), "");
  // Removes the serializer but not the code: FindCode still answers 7, while Serialize throws.
  serializer.Unregister<Square>();
  EXPECT_EQ(serializer.FindCode<Square>(), 7);
  EXPECT_THROW(serializer.Serialize(*Make<Square>(1, ""), writer), std::logic_error);
  ShareableExtensions::Write(writer, *circle);
  EXPECT_EQ(ShareableExtensions::Read<Circle>(reader, &pool)->Name, "c");

  std::istringstream unknown("\x09");
  SystemBinaryReader unknownReader(unknown);
  EXPECT_THROW(parser.Parse(unknownReader), std::logic_error);
}

template <class T>
struct ShapeDiff : IDiffWriteSerializer<T>, IDiffReadParser<T> {
  void Serialize(const T& object, IWriter& writer) override { object.Serialize(writer); }
  // Sets one flag per field. The diff Serialize and Parse take the flags in this same order, and
  // GetDirtyBitsSize must equal their number, so a new field has to be added in all of these
  // places.
  void Compare(const T& newObject, const T& oldObject, Bitset& dirty) override {
    dirty.SetDiff(newObject.Size, oldObject.Size);
    dirty.SetDiff(newObject.Name, oldObject.Name);
  }
  void Serialize(const T& newObject, const T&, IWriter& writer, Bitset& dirty) override {
    if (dirty.Get()) writer.Write(newObject.Size);
    if (dirty.Get()) writer.Write(newObject.Name);
  }
  std::shared_ptr<T> Parse(IReader& reader) override { return NetworkShareableParser<T>().Parse(reader); }
  // Changes the old object in place and returns it, so other holders of that object see the new
  // values.
  std::shared_ptr<T> Parse(const std::shared_ptr<T>& oldObject, IReader& reader, Bitset& dirty) override {
    if (dirty.Get()) oldObject->Size = reader.ReadInt32();
    if (dirty.Get()) oldObject->Name = reader.ReadString();
    return oldObject;
  }
  int GetDirtyBitsSize(const T&) override { return 2; }
};

TEST(TypedSerializers, WriteOnlyWhatChanged) {
  TypedDiffWriteSerializer<Shape> serializer;
  TypedDiffReadParser<Shape> parser;
  serializer.Register<Circle>(3, std::make_shared<ShapeDiff<Circle>>());
  serializer.Register<Square>(4, std::make_shared<ShapeDiff<Square>>());
  parser.Register<Circle>(3, std::make_shared<ShapeDiff<Circle>>());
  parser.Register<Square>(4, std::make_shared<ShapeDiff<Square>>());

  const auto before = Make<Circle>(5, "old"), after = Make<Circle>(5, "new");
  const auto square = Make<Square>(5, "new");
  Bitset none;
  // 03 is the code and 02 the flags: the size is equal, so bit 0 is clear, and the name differs,
  // so bit 1 is set. Only the name follows.
  EXPECT_EQ(Bytes([&](IWriter& to) { serializer.Serialize(*after, *before, to, none); }), "03 02 03 6E 65 77");
  EXPECT_EQ(Bytes([&](IWriter& to) {
              // Both objects must be of one class, and the class named must be the object's own.
              EXPECT_FALSE(serializer.TrySerialize(*after, *square, to, 0));
              EXPECT_FALSE(serializer.TrySerializeTyped(*square, typeid(Circle), to));
              EXPECT_THROW(serializer.Serialize(*after, *square, to, none), std::logic_error);
            }),
            "");

  std::stringstream stream;
  SystemBinaryWriter writer(stream);
  SystemBinaryReader reader(stream);
  serializer.Serialize(*after, *before, writer, none);
  // The returned pointer is the old object itself, now updated.
  EXPECT_EQ(parser.Parse(before, reader), before);
  EXPECT_EQ(before->Name, "new");
  serializer.Serialize(*after, writer);
  EXPECT_EQ(parser.Parse(reader)->Name, "new");
  serializer.Serialize(*after, *before, writer, none);
  // The code 3 belongs to Circle, so the data cannot be applied to a Square.
  EXPECT_THROW(parser.Parse(square, reader), std::logic_error);

  EXPECT_EQ(Bytes([&](IWriter& to) { serializer.SerializeRaw(*Make<Circle>(5, "a"), *after, to, none); }), "02 01 61");
}

}  // namespace
}  // namespace Veltrane
