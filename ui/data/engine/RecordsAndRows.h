#pragma once

#include <concepts>

// A record's number is its place in the storage, a row's its place among those that are shown,
// groups included; -1 is none. Programs have them as plain numbers. Here each has a type, and what
// asks for the one refuses the other: GetRowInfo and GetRowIndexByRecord lead across.
template <class Kind>
class TcxIndex {
 public:
  constexpr TcxIndex(int index = -1) : index_(index) {}
  constexpr operator int() const { return index_; }
  constexpr TcxIndex& operator+=(int distance) { return *this = index_ + distance; }
  constexpr TcxIndex& operator++() { return *this += 1; }
  constexpr TcxIndex& operator--() { return *this += -1; }

 private:
  int index_;
};
using TcxRecordIndex = TcxIndex<class TcxRecordKind>;
using TcxRowIndex = TcxIndex<class TcxRowKind>;

template <class A, class B>
requires(!std::same_as<A, B>) bool operator==(TcxIndex<A>, TcxIndex<B>) = delete;
