/*
 * Passes reads and writes on to other readers and writers, so that decorators can change single
 * calls and one stream of values can reach several targets. Typed writes arrive through
 * UniformWriter and end in Put, while byte blocks and short floats have overrides of their own.
 * The wrapped objects are held by reference and must outlive their wrappers.
 */
#pragma once

#include <vector>

#include "framework/extras/io/reader.h"
#include "framework/extras/io/writer.h"

namespace Veltrane {

/// Forwards all calls to another reader; a base for decorators.
class ReaderWrapper : public IReader {
 public:
  explicit ReaderWrapper(IReader& reader) : _reader(reader) {}

  bool ReadBoolean() override { return _reader.ReadBoolean(); }
  std::uint8_t ReadByte() override { return _reader.ReadByte(); }
  // Forwarded as a block instead of being built from ReadByte, so the wrapped reader's own
  // handling of early ends applies. A decorator that overrides ReadByte alone does not see these
  // bytes.
  std::string ReadBytes(int count) override { return _reader.ReadBytes(count); }
  double ReadDouble() override { return _reader.ReadDouble(); }
  std::int16_t ReadInt16() override { return _reader.ReadInt16(); }
  std::int32_t ReadInt32() override { return _reader.ReadInt32(); }
  std::int64_t ReadInt64() override { return _reader.ReadInt64(); }
  float ReadSingle() override { return _reader.ReadSingle(); }
  std::string ReadString() override { return _reader.ReadString(); }
  std::uint16_t ReadUInt16() override { return _reader.ReadUInt16(); }
  std::uint32_t ReadUInt32() override { return _reader.ReadUInt32(); }
  std::uint64_t ReadUInt64() override { return _reader.ReadUInt64(); }
  float ReadShortFloat() override { return _reader.ReadShortFloat(); }
  bool Finished() const override { return _reader.Finished(); }

 private:
  IReader& _reader;
};

/// The same for writers.
class WriterWrapper : public UniformWriter<WriterWrapper> {
 public:
  explicit WriterWrapper(IWriter& writer) : _writer(writer) {}

  using UniformWriter::Write;
  void Write(std::string_view buffer, int offset, int count) override { _writer.Write(buffer, offset, count); }
  void Write(std::string_view buffer, int count) override { _writer.Write(buffer, count); }
  /// A text is written as any other, so that decorators need to override one form only.
  void Write(const char* text) override { text ? Write(std::string_view(text)) : _writer.Write(text); }
  // Passed on as a short float, not as a float, so that the target chooses the encoding.
  void WriteShortFloat(float value) override { _writer.WriteShortFloat(value); }

 private:
  // Put is private, and the base class needs this to call it.
  friend UniformWriter;
  template <class T>
  void Put(const T& value) {
    _writer.Write(value);
  }

  IWriter& _writer;
};

/// Writes each value to several writers in turn; null entries are skipped. The list stays the caller's, who may change it.
class WriterGroup : public UniformWriter<WriterGroup> {
 public:
  explicit WriterGroup(std::vector<IWriter*>& writers) : _writers(writers) {}

  using UniformWriter::Write;
  void Write(std::string_view buffer, int offset, int count) override {
    Each([&](IWriter& writer) { writer.Write(buffer, offset, count); });
  }
  void Write(std::string_view buffer, int count) override {
    Each([&](IWriter& writer) { writer.Write(buffer, count); });
  }
  // A null text skips the string_view, which cannot be built from null, and reaches each writer as
  // a null pointer to handle in its own way.
  void Write(const char* text) override { text ? Write(std::string_view(text)) : Put(text); }
  void WriteShortFloat(float value) override {
    Each([&](IWriter& writer) { writer.WriteShortFloat(value); });
  }

 private:
  friend UniformWriter;
  template <class T>
  void Put(const T& value) {
    Each([&](IWriter& writer) { writer.Write(value); });
  }
  template <class Call>
  void Each(const Call& call) {
    // The list is walked anew for each value, so a change takes effect from the next write. A
    // writer must not add or remove entries during the call, since that can invalidate the
    // iteration. If one throws, those after it miss the value.
    for (IWriter* writer : _writers) {
      if (writer) call(*writer);
    }
  }

  std::vector<IWriter*>& _writers;
};

}  // namespace Veltrane
