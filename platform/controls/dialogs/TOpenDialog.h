#pragma once

#include "TComponent.h"
#include "TFileName.h"

struct FileRequest;

// Asks for a file to open. FileName is where it starts and what was chosen.
class TOpenDialog : public TComponent {
  PUBLISHED_CLASS(TOpenDialog, TComponent)
 public:
  // Modal; False when the user cancels.
  virtual bool Execute();

  const TFileName& FileName() const { return fileName_; }
  void SetFileName(const TFileName& value) { fileName_ = value; }
  const std::string& Title() const { return title_; }
  void SetTitle(const std::string& value) { title_ = value; }
  // "text|*.ext", several joined by further bars.
  const std::string& Filter() const { return filter_; }
  void SetFilter(const std::string& value) { filter_ = value; }
  // Without its point; for a name that has no extension.
  const std::string& DefaultExt() const { return defaultExt_; }
  void SetDefaultExt(const std::string& value) { defaultExt_ = value; }

 protected:
  // What is asked for, before the window opens.
  virtual void Describe(FileRequest& request);

 private:
  TFileName fileName_;
  std::string title_;
  std::string filter_;
  std::string defaultExt_;
};

// Asks for a name to save under, and before it replaces a file.
class TSaveDialog : public TOpenDialog {
  CLASS(TSaveDialog, TOpenDialog)
 protected:
  void Describe(FileRequest& request) override;
};
