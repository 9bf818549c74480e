#include "framework/extras/pooling/pooled_collection_serializer.h"

#include "engine/object/failure.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void PooledCollectionParserBase::ReportHandledException(std::exception_ptr error, std::uint8_t code) const {
  const std::string message = Engine::Format("Failed parsing the element with code: {0}", code);
  LogE(Engine::Format("{0} due to exception: {1}", message, Engine::Failure(error).ToString()));
  try {
    try {
      std::rethrow_exception(error);
    } catch (...) {
      std::throw_with_nested(std::runtime_error(message));
    }
  } catch (...) {
    if (!_handleException) throw;
    _handleException(std::current_exception());
  }
}

void PooledCollectionParserBase::ReadBlocks(IReader& reader, int count,
                                            const std::function<void(std::uint8_t, IReader&)>& parse) const {
  BlockBuffer buffer;
  std::istream stream(&buffer);
  SystemBinaryReader block(stream);
  for (int index = 0; index < count; ++index) {
    const int length = reader.ReadInt32();
    if (length < 1) throw std::runtime_error(Engine::Format("An element block of length {0} has no code", length));
    std::string bytes = reader.ReadBytes(length);
    if (std::ssize(bytes) < length) throw std::runtime_error("An element block is cut short by the end of the stream");
    buffer.Show(bytes);
    const std::uint8_t code = static_cast<std::uint8_t>(buffer.sbumpc());
    try {
      parse(code, block);
    } catch (...) {
      ReportHandledException(std::current_exception(), code);
    }
  }
}

}  // namespace Veltrane
