#pragma once

#include <cstdint>
#include <initializer_list>
#include <type_traits>

// A set of values of a small enumeration: bit n stands for value n, as stored forms and files have
// it.
template <class E>
class Set {
 public:
  using Element = E;

  constexpr Set() = default;
  constexpr Set(std::initializer_list<E> values) {
    for (E value : values) bits_ |= Bit(value);
  }
  static constexpr Set FromBits(std::uint64_t bits) {
    Set set;
    set.bits_ = bits;
    return set;
  }

  constexpr std::uint64_t Bits() const { return bits_; }
  constexpr bool Has(E value) const { return bits_ & Bit(value); }
  constexpr bool IsEmpty() const { return bits_ == 0; }
  constexpr void Include(E value) { bits_ |= Bit(value); }
  constexpr void Exclude(E value) { bits_ &= ~Bit(value); }
  constexpr void Put(E value, bool in) { in ? Include(value) : Exclude(value); }

  friend constexpr Set operator+(Set a, Set b) { return FromBits(a.bits_ | b.bits_); }
  friend constexpr Set operator-(Set a, Set b) { return FromBits(a.bits_ & ~b.bits_); }
  friend constexpr Set operator*(Set a, Set b) { return FromBits(a.bits_ & b.bits_); }
  constexpr bool operator==(const Set&) const = default;

 private:
  static constexpr std::uint64_t Bit(E value) {
    return std::uint64_t{1} << static_cast<unsigned>(value);
  }
  std::uint64_t bits_ = 0;
};
