#pragma once

#include <functional>

#include "TStrings.h"

// Texts whose places somebody keeps, who hears where each one goes as others come, go and move.
class TFollowedStrings : public TStringList {
  CLASS(TFollowedStrings, TStringList)
 public:
  void Insert(int index, const std::string& text) override;
  int AddObject(const std::string& text, TObject* object) override;
  void Delete(int index) override;
  void Clear() override;
  void Exchange(int a, int b) override;
  void Move(int from, int to) override;
  void CustomSort(Compare compare) override;

 protected:
  // The place that a text gets; -1: it has gone.
  using NewPlace = std::function<int(int)>;
  // Runs a change of the list. The new places are known as soon as it is done.
  virtual void Change(const std::function<void()>& run, const NewPlace&) { run(); }
};
