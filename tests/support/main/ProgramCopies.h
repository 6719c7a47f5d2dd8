#pragma once

#include <functional>
#include <string>

// Copies of the running program do a piece of work side by side. Whatever becomes of one does no
// harm here: `report` hears what it has said since its last `ForgetOutput`, and answers whether
// another one takes its place.
void WorkInCopies(int sideBySide, const std::function<void()>& work,
                  const std::function<bool(const std::string& text)>& report);

// In a copy: what was said until now is of no interest.
void ForgetOutput();

// Numbers that all copies note together.
class SharedNumbers {
 public:
  SharedNumbers();
  ~SharedNumbers();
  SharedNumbers(const SharedNumbers&) = delete;
  SharedNumbers& operator=(const SharedNumbers&) = delete;

  // True for whoever is the first; 0 is no number.
  bool Note(std::size_t number);

 private:
  std::size_t* const places_;
};
