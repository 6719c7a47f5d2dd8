#include "TcxRecordMoves.h"

#include <numeric>
#include <utility>

void TcxRecordMoves::Begin(int count) {
  if (!IsEmpty()) return;
  before_ = count;
  std::vector<int> all(count);
  std::iota(all.begin(), all.end(), 0);
  origins_ = GapList(std::move(all));
}

void TcxRecordMoves::Insert(int record, int added, int count) {
  Begin(count);
  origins_.Insert(record, static_cast<std::size_t>(added), -1);
}

void TcxRecordMoves::Delete(int record, int removed, int count) {
  Begin(count);
  origins_.Erase(record, static_cast<std::size_t>(removed));
}

void TcxRecordMoves::Move(std::span<const int> places, int newCount, int count) {
  Begin(count);
  std::vector<int> origins(newCount, -1);
  for (std::size_t i = 0; i < places.size(); ++i)
    if (places[i] >= 0) origins[places[i]] = origins_[i];
  origins_ = GapList(std::move(origins));
}

std::vector<int> TcxRecordMoves::Take() {
  std::vector<int> places(std::exchange(before_, -1), -1);
  for (std::size_t i = 0; i < origins_.Size(); ++i)
    if (origins_[i] >= 0) places[origins_[i]] = static_cast<int>(i);
  origins_ = {};
  return places;
}
