#pragma once

struct Identifiers;

// For published character sets: Property<…>("Charset").Names(kCharsetNames).
extern const Identifiers kCharsetNames;
