#pragma once

#include <string>

class TcxCustomDataController;
class TcxCustomDataField;

// Search as the user types: the focus goes to the next row whose text begins with what was typed.
// It ends when the focus moves for another reason.
class TcxDataControllerSearch {
 public:
  explicit TcxDataControllerSearch(TcxCustomDataController& controller) : controller_(controller) {}

  bool Locate(int item, const std::string& text);
  bool LocateNext(bool forward);
  void CancelSearch();
  void FieldRemoved(const TcxCustomDataField* field);

  bool IsSearching() const { return searching_; }
  const std::string& GetSearchText() const { return text_; }
  int GetSearchItemIndex() const;
  void SetSearchItemIndex(int item);

 private:
  using SameText = bool (*)(std::string_view, std::string_view);
  int FindRow(int from, int to, const std::string& text, SameText isSame);
  void FocusDataRow(int recordListIndex);
  bool FindInSource(const std::string& text, bool forward, bool next);
  bool StartSearch(const std::string& text);

  TcxCustomDataController& controller_;
  TcxCustomDataField* field_ = nullptr;
  std::string text_;
  bool searching_ = false;
  bool movingFocus_ = false;
};
