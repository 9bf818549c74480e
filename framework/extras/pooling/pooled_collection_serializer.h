#pragma once

#include "framework/extras/io/system_binary.h"
#include "framework/extras/io/typed_diff_serializer.h"
#include "framework/extras/pooling/block_buffer.h"
#include "framework/extras/pooling/pooled_collection_type_code_info.h"

namespace Veltrane {

// A collection as bytes: a 32-bit count, then for each element a 32-bit length, its one-byte code and its payload.
// In a diff the n-th element of a code is paired with the n-th old one and written as its changes; the reader must hold
// the same old state. Elements whose declared type has no code are neither written nor removed.
//
//   PooledCollectionSerializer<Piece> serializer;
//   serializer.Register<Pawn>(1, std::make_shared<PawnSerializer>());
//   serializer.Serialize(pieces, lastSent, writer, flags);
//
//   PooledCollectionParser<Piece> parser;
//   parser.Register<Pawn>(1, std::make_shared<PawnParser>());
//   parser.Parse(mirror, reader, flags);
//
// One call at a time: a collection nested in an element needs a serializer and a parser of its own.

template <class T>
class PooledCollectionSerializer final : public IDiffWriteSerializer<PooledCollection<T>>, public IDisposable {
 public:
  using Collection = PooledCollection<T>;

  template <class K>
  void Register(std::uint8_t code, std::shared_ptr<IDiffWriteSerializer<K>> serializer) {
    _itemSerializer.template Register<K>(code, std::move(serializer));
  }

  /// Both forms throw std::logic_error for an element that is not of the class registered for its declared type.
  void Serialize(const Collection& collection, IWriter& writer) override { Write(collection, {}, writer, Bitset()); }
  void Serialize(const Collection& newCollection, const Collection& oldCollection, IWriter& writer,
                 Bitset& flags) override {
    Write(newCollection, oldCollection.Infos(), writer, flags);
  }
  void Compare(const Collection&, const Collection&, Bitset&) override {}

  /// Frees the scratch buffer.
  void Dispose() override { _block.Free(); }

 private:
  void Write(const Collection& collection, const std::vector<PooledCollectionItemInfo>& oldInfos, IWriter& writer,
             const Bitset& flags) {
    _oldInfo.Load(oldInfos, _itemSerializer);
    _newInfo.Load(collection.Infos(), _itemSerializer);
    writer.Write(_newInfo.Count());
    _newInfo.ForEach([&](std::uint8_t code, const PooledCollectionItemInfo& info) {
      _block.Rewind();
      const T& element = static_cast<const T&>(*info.Item);
      if (const PooledCollectionItemInfo* old = _oldInfo.Pop(code)) {
        _itemSerializer.SerializeTyped(element, info.Type->Id, static_cast<const T&>(*old->Item), old->Type->Id,
                                       _memWriter, flags);
      } else {
        _itemSerializer.SerializeTyped(element, info.Type->Id, _memWriter);
      }
      const auto length = static_cast<std::int32_t>(_block.Written().size());
      writer.Write(length);
      writer.Write(_block.Written(), 0, length);
    });
    _newInfo.Dispose();
    _oldInfo.Dispose();
  }

  TypedDiffWriteSerializer<T> _itemSerializer;
  BlockBuffer _block;  // one element, so that its length can be written first
  std::ostream _memStream{&_block};
  SystemBinaryWriter _memWriter{_memStream};
  PooledCollectionTypeCodeInfo _newInfo, _oldInfo;
};

/// What the parser of every element type shares.
class PooledCollectionParserBase {
 public:
  using ExceptionHandler = Engine::Callback<void(std::exception_ptr)>;

  /// Logs an element's failure and wraps it; the handler gets that, or it is thrown if there is no handler.
  void ReportHandledException(std::exception_ptr error, std::uint8_t code) const;

 protected:
  explicit PooledCollectionParserBase(ExceptionHandler handleException)
      : _handleException(std::move(handleException)) {}

  /// Calls `parse` with each block's code and a reader over that block alone. Throws for an empty or cut block.
  void ReadBlocks(IReader& reader, int count,
                  const std::function<void(std::uint8_t code, IReader& block)>& parse) const;

 private:
  ExceptionHandler _handleException;
};

template <class T>
class PooledCollectionParser final : public PooledCollectionParserBase,
                                     public IDiffReadParser<PooledCollection<T>>,
                                     public ITypeCodeSource,
                                     public IDisposable {
 public:
  using Collection = PooledCollection<T>;

  explicit PooledCollectionParser(ExceptionHandler handleException = {}, IObjectPool* pool = nullptr)
      : PooledCollectionParserBase(std::move(handleException)), _pool(pool) {}

  template <class K>
  void Register(std::uint8_t code, std::shared_ptr<IDiffReadParser<K>> parser) {
    Engine::Type::Of<K>();  // so that parsed elements are found by their bases, and the pool can create them
    _itemParser.template Register<K>(code, std::move(parser));
  }
  using ITypeCodeSource::FindCode;
  std::optional<std::uint8_t> FindCode(std::type_index type) const override { return _itemParser.FindCode(type); }

  std::shared_ptr<Collection> Parse(IReader& reader) override {
    auto collection = ObjectPoolUtils::Spawn<Collection>(_pool);
    Parse(reader, *collection);
    return collection;
  }
  /// The full form appends. A block with an unknown code is skipped.
  void Parse(IReader& reader, Collection& collection) {
    const auto kept = collection.weak_from_this().lock();
    ReadBlocks(reader, reader.ReadInt32(), [&](std::uint8_t code, IReader& block) {
      if (std::shared_ptr<T> element; _itemParser.TryParse(code, block, element)) collection.Add(element);
    });
  }
  /// The diff form updates paired elements in place, appends new ones and removes the rest.
  std::shared_ptr<Collection> Parse(const std::shared_ptr<Collection>& given, IReader& reader, Bitset&) override {
    const std::shared_ptr<Collection> collection = given;  // a delegate may let go of it
    if (!collection) throw std::invalid_argument("A diff needs the collection that it changes");
    const int count = reader.ReadInt32();
    if (count < 0) throw std::runtime_error("The element count of a diff is negative");
    const auto before = collection->Infos();  // a copy: adding, and the delegates, change the collection
    _oldInfo.Load(before, _itemParser);
    ReadBlocks(reader, count, [&](std::uint8_t code, IReader& block) {
      if (const PooledCollectionItemInfo* old = _oldInfo.Pop(code)) {
        _itemParser.Parse(code, std::static_pointer_cast<T>(old->Item), block);
      } else {
        collection->Add(_itemParser.Parse(code, block));
      }
    });
    _oldInfo.RemoveRest(*collection);
    return collection;
  }
  int GetDirtyBitsSize(const Collection&) override { return 0; }

  /// A diff and its read in memory: each source element is copied into the first target element of its code that
  /// accepts it, or else cloned.
  Collection& Sync(Collection& target, const Collection& source, IObjectPool* pool) {
    const auto kept = target.weak_from_this().lock();
    const auto wanted = source.Infos(), before = target.Infos();  // copies: delegates may change either collection
    _newInfo.Load(wanted, _itemParser);
    _oldInfo.Load(before, _itemParser);
    _newInfo.ForEach([&](std::uint8_t code, const PooledCollectionItemInfo& info) {
      if (_oldInfo.CopyPop(code, info, pool)) return;
      if (const auto clone = info.Clone(pool, target.Strict)) target.AddInfo(*clone);
    });
    _newInfo.Dispose();
    _oldInfo.RemoveRest(target);
    return target;
  }

  /// Each call releases its own working data, so there is nothing left to do; safe from any callback.
  void Dispose() override {}

 private:
  TypedDiffReadParser<T> _itemParser;
  PooledCollectionTypeCodeInfo _newInfo, _oldInfo;
  IObjectPool* _pool;
};

}  // namespace Veltrane
