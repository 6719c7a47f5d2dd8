#pragma once

#include <string>

class IcxCaptionList {
 public:
  virtual std::string GetCaption(int index) = 0;
  virtual int GetCount() = 0;

 protected:
  ~IcxCaptionList() = default;
};
