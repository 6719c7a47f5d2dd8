#pragma once

#include <exception>
#include <string>
#include <utility>

// Base of every error of the system. The message may be empty and is text in the system code page.
class Exception : public std::exception {
 public:
  explicit Exception(std::string message = {}) : message_(std::move(message)) {}
  const std::string& Message() const { return message_; }
  const char* what() const noexcept override { return message_.c_str(); }

 private:
  std::string message_;
};

#define EXCEPTION(Name, Base) \
  class Name : public Base {  \
   public:                    \
    using Base::Base;         \
  }

EXCEPTION(EAbort, Exception);  // ends an operation without a word to the user
EXCEPTION(EAbstractError, Exception);
EXCEPTION(EInvalidCast, Exception);
EXCEPTION(EInvalidOperation, Exception);
EXCEPTION(EConvertError, Exception);
EXCEPTION(EVariantError, Exception);
EXCEPTION(EVariantTypeCastError, EVariantError);
EXCEPTION(EListError, Exception);
EXCEPTION(EStringListError, Exception);
EXCEPTION(EComponentError, Exception);
EXCEPTION(EStreamError, Exception);
EXCEPTION(EReadError, EStreamError);
EXCEPTION(EWriteError, EStreamError);
EXCEPTION(EClassNotFound, EReadError);
EXCEPTION(EResNotFound, Exception);
EXCEPTION(EOutOfResources, Exception);
EXCEPTION(EInvalidGraphic, Exception);

// A failed file operation; the code tells which (see Files.h).
class EInOutError : public Exception {
 public:
  EInOutError(std::string message, int code) : Exception(std::move(message)), code_(code) {}
  int ErrorCode() const { return code_; }

 private:
  int code_;
};

[[noreturn]] inline void Abort() {
  throw EAbort();
}
