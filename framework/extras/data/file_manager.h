#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/extras/io/system_binary.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// A file open for reading, as a stream or through an IReader.
class ReadHandler final : public IDisposable {
 public:
  explicit ReadHandler(std::unique_ptr<std::istream> stream) : _stream(std::move(stream)), _reader(*_stream) {}
  std::istream& Stream() { return *_stream; }
  IReader& Reader() { return _reader; }
  /// Later reads see the end of the file.
  void Close();
  void Dispose() override { Close(); }

 private:
  std::unique_ptr<std::istream> _stream;
  SystemBinaryReader _reader;
};

/// A file open for writing. Closing it flushes the data.
class WriteHandler final : public IDisposable {
 public:
  explicit WriteHandler(std::unique_ptr<std::ostream> stream) : _stream(std::move(stream)), _writer(*_stream) {}
  std::ostream& Stream() { return *_stream; }
  IWriter& Writer() { return _writer; }
  /// Throws an IOException if buffered bytes cannot be written. A closed file refuses further writes.
  void CloseStream();
  void Dispose() override { CloseStream(); }

 private:
  std::unique_ptr<std::ostream> _stream;
  SystemBinaryWriter _writer;
};

/// Opens files by asset name, which each implementation interprets.
class IFileManager {
 public:
  virtual ~IFileManager() = default;
  virtual ReadHandler Read(const std::string& asset) = 0;
  virtual WriteHandler Write(const std::string& asset) = 0;
};

/// Treats asset names as paths.
class StandaloneFileManager final : public IFileManager {
 public:
  ReadHandler Read(const std::string& asset) override;
  /// Creates the file and its folder; an existing file is truncated.
  WriteHandler Write(const std::string& asset) override;
};

/// Maps asset names to paths with a base path, or with a format such as "levels/{0}.bin".
class FileManagerWrapper final : public IFileManager {
 public:
  FileManagerWrapper(IFileManager& manager, std::string path, bool format)
      : _manager(manager), _path(std::move(path)), _format(format) {}
  std::string GetPath(const std::string& asset) const;
  ReadHandler Read(const std::string& asset) override { return _manager.Read(GetPath(asset)); }
  WriteHandler Write(const std::string& asset) override { return _manager.Write(GetPath(asset)); }

 private:
  IFileManager& _manager;
  std::string _path;
  bool _format;
};

/// Records which assets were opened.
class FileManagerObserver final : public IFileManager {
 public:
  explicit FileManagerObserver(IFileManager& manager) : _manager(manager) {}
  std::vector<std::string> ReadFiles, WriteFiles;
  void Clear();
  ReadHandler Read(const std::string& asset) override;
  WriteHandler Write(const std::string& asset) override;

 private:
  IFileManager& _manager;
};

}  // namespace Veltrane
