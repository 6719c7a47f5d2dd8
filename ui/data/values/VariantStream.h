#pragma once

#include <string>

#include "TdxStream.h"
#include "Variant.h"

// Texts and Variants as the data layer's streams hold them. Everything may come from outside:
// lengths, tags and nesting are checked before memory is taken, and what is wrong raises
// EReadError. Plain numbers go through TStream's ReadValue and WriteValue.

// A length in front, then the text. Wide ones count characters.
std::string StreamReadAnsiString(TStream* stream);
void StreamWriteAnsiString(TStream* stream, std::string_view text);
std::u16string StreamReadWideString(TStream* stream);
void StreamWriteWideString(TStream* stream, std::u16string_view text);
// Wide where the stream's marker says so.
std::string StreamReadText(TdxStream* stream);
void StreamWriteText(TdxStream* stream, std::string_view text);

// A number of things that take at least `bytesEach` in the rest of the stream.
int StreamReadCount(TStream* stream, int bytesEach);

// A real number in the ten bytes of the extended format.
long double StreamReadExtended(TStream* stream);
void StreamWriteExtended(TStream* stream, long double value);

// A tag, then the value. Integers take the fewest bytes that hold them and come back as the integer
// type of that size.
Variant StreamReadVariant(TStream* stream);
void StreamWriteVariant(TStream* stream, const Variant& value);

[[noreturn]] void RaiseDataReadError();
