#include "VariantStream.h"

#include <limits>

#include "DataStrings.h"
#include "Text.h"
#include "VariantTexts.h"

namespace {

enum Tag : std::uint8_t {
  tagNull = 0,
  tagArray = 1,
  tagInt8 = 2,
  tagInt16 = 3,
  tagInt32 = 4,
  tagExtended = 5,
  tagShortText = 6,
  tagFalse = 8,
  tagTrue = 9,
  tagLongText = 12,
  tagEmpty = 13,
  tagSingle = 15,
  tagCurrency = 16,
  tagDate = 17,
  tagWideText = 18,
  tagInt64 = 19,
};

constexpr int kMaxNesting = 100;

template <class T>
bool Fits(std::int64_t value) {
  return value >= std::numeric_limits<T>::min() && value <= std::numeric_limits<T>::max();
}

void WriteCompactInteger(TStream* stream, std::int64_t value) {
  const auto write = [&](Tag tag, auto number) {
    stream->WriteValue(tag);
    stream->WriteValue(number);
  };
  if (Fits<std::int8_t>(value))
    write(tagInt8, static_cast<std::int8_t>(value));
  else if (Fits<std::int16_t>(value))
    write(tagInt16, static_cast<std::int16_t>(value));
  else if (Fits<std::int32_t>(value))
    write(tagInt32, static_cast<std::int32_t>(value));
  else
    write(tagInt64, value);
}

std::int64_t ReadCompactInteger(TStream* stream, std::uint8_t tag) {
  switch (tag) {
    case tagInt8:
      return stream->ReadValue<std::int8_t>();
    case tagInt16:
      return stream->ReadValue<std::int16_t>();
    case tagInt32:
      return stream->ReadValue<std::int32_t>();
    case tagInt64:
      return stream->ReadValue<std::int64_t>();
    default:
      RaiseDataReadError();
  }
}

VarCode IntegerCode(std::uint8_t tag) {
  return tag == tagInt8    ? varShortInt
         : tag == tagInt16 ? varSmallint
         : tag == tagInt32 ? varInteger
                           : varInt64;
}

Variant ReadVariant(TStream* stream, int nesting);

Variant ReadArray(TStream* stream, int nesting) {
  if (nesting >= kMaxNesting) RaiseDataReadError();
  const std::int64_t count = ReadCompactInteger(stream, stream->ReadValue<std::uint8_t>());
  if (count < 0 || count > stream->BytesLeft() || !Fits<std::int32_t>(count)) RaiseDataReadError();
  Variant array = Variant::Array(0, static_cast<int>(count) - 1);
  for (int i = 0; i < count; ++i) array.SetElement(i, ReadVariant(stream, nesting + 1));
  return array;
}

Variant ReadVariant(TStream* stream, int nesting) {
  const auto tag = stream->ReadValue<std::uint8_t>();
  switch (tag) {
    case tagNull:
      return Variant::Null();
    case tagEmpty:
      return {};
    case tagArray:
      return ReadArray(stream, nesting);
    case tagInt8:
    case tagInt16:
    case tagInt32:
    case tagInt64:
      return Variant::Integer(IntegerCode(tag), ReadCompactInteger(stream, tag));
    case tagExtended:
      return static_cast<double>(StreamReadExtended(stream));
    case tagShortText:
      return stream->ReadBytes(stream->ReadValue<std::uint8_t>());
    case tagLongText:
      return StreamReadAnsiString(stream);
    case tagWideText:
      return StreamReadWideString(stream);
    case tagFalse:
      return false;
    case tagTrue:
      return true;
    case tagSingle:
      return Variant::Single(stream->ReadValue<float>());
    case tagCurrency:
      return Variant::Currency(stream->ReadValue<std::int64_t>());
    case tagDate:
      return Variant::Date(stream->ReadValue<double>());
    default:
      RaiseDataReadError();
  }
}

void WriteText(TStream* stream, const std::string& text) {
  if (text.size() > 255) {
    stream->WriteValue(tagLongText);
    return StreamWriteAnsiString(stream, text);
  }
  stream->WriteValue(tagShortText);
  stream->WriteValue(static_cast<std::uint8_t>(text.size()));
  stream->WriteBuffer(text.data(), std::ssize(text));
}

void WriteArray(TStream* stream, const Variant& value) {
  stream->WriteValue(tagArray);
  WriteCompactInteger(stream, std::int64_t{value.ArrayHigh()} - value.ArrayLow() + 1);
  for (int i = value.ArrayLow(); i <= value.ArrayHigh(); ++i)
    StreamWriteVariant(stream, value.Element(i));
}

}  // namespace

void RaiseDataReadError() {
  throw EReadError(ResourceStringText(cxSDataReadError));
}

int StreamReadCount(TStream* stream, int bytesEach) {
  const auto count = stream->ReadValue<std::int32_t>();
  if (count < 0 || count > stream->BytesLeft() / bytesEach) RaiseDataReadError();
  return count;
}

std::string StreamReadAnsiString(TStream* stream) {
  return stream->ReadBytes(StreamReadCount(stream, 1));
}

void StreamWriteAnsiString(TStream* stream, std::string_view text) {
  stream->WriteValue(static_cast<std::int32_t>(text.size()));
  stream->WriteBuffer(text.data(), std::ssize(text));
}

std::u16string StreamReadWideString(TStream* stream) {
  std::u16string text(StreamReadCount(stream, 2), u'\0');
  stream->ReadBuffer(text.data(), std::ssize(text) * 2);
  return text;
}

void StreamWriteWideString(TStream* stream, std::u16string_view text) {
  stream->WriteValue(static_cast<std::int32_t>(text.size()));
  stream->WriteBuffer(text.data(), std::ssize(text) * 2);
}

std::string StreamReadText(TdxStream* stream) {
  return stream->WideFormat() ? ToAnsi(StreamReadWideString(stream)) : StreamReadAnsiString(stream);
}

void StreamWriteText(TdxStream* stream, std::string_view text) {
  if (stream->WideFormat())
    StreamWriteWideString(stream, ToWide(text));
  else
    StreamWriteAnsiString(stream, text);
}

// Where long double is the extended format, its first ten bytes are the stored ones.
static_assert(std::numeric_limits<long double>::digits == 64);

long double StreamReadExtended(TStream* stream) {
  long double value = 0;
  stream->ReadBuffer(&value, 10);
  return value;
}

void StreamWriteExtended(TStream* stream, long double value) {
  stream->WriteBuffer(&value, 10);
}

Variant StreamReadVariant(TStream* stream) {
  return ReadVariant(stream, 0);
}

void StreamWriteVariant(TStream* stream, const Variant& value) {
  if (value.Code() == (varArray | varVariant)) return WriteArray(stream, value);
  switch (value.Code()) {
    case varNull:
      return stream->WriteValue(tagNull);
    case varEmpty:
      return stream->WriteValue(tagEmpty);
    case varSmallint:
    case varInteger:
    case varShortInt:
    case varByte:
    case varWord:
    case varLongWord:
    case varInt64:
      return WriteCompactInteger(stream, value.RawInteger());
    case varBoolean:
      return stream->WriteValue(value.ToBoolean() ? tagTrue : tagFalse);
    case varSingle:
      stream->WriteValue(tagSingle);
      return stream->WriteValue(static_cast<float>(value.RawReal()));
    case varDouble:
      stream->WriteValue(tagExtended);
      return StreamWriteExtended(stream, value.RawReal());
    case varCurrency:
      stream->WriteValue(tagCurrency);
      return stream->WriteValue(value.RawInteger());
    case varDate:
    case varSqlTimeStamp:
      stream->WriteValue(tagDate);
      return stream->WriteValue(value.ToDateTime());
    case varOleStr:
      stream->WriteValue(tagWideText);
      return StreamWriteWideString(stream, value.RawWideText());
    default:
      break;
  }
  try {
    WriteText(stream, VariantToAnsiString(value));
  } catch (const EVariantError&) {
    throw EWriteError(ResourceStringText(cxSDataWriteError));
  }
}
