#pragma once

#include "TcxDataSummary.h"

class TcxGridColumn;

// What a form's text says of summaries: it names their columns.
class TcxGridSummaryItem : public TcxDataSummaryItem {
  PUBLISHED_CLASS(TcxGridSummaryItem, TcxDataSummaryItem)
 public:
  TcxGridColumn* Column() const;
  void SetColumn(TcxGridColumn* value);
};

class TcxGridSummaryGroupItemLink : public TcxDataSummaryGroupItemLink {
  PUBLISHED_CLASS(TcxGridSummaryGroupItemLink, TcxDataSummaryGroupItemLink)
 public:
  TcxGridColumn* Column() const;
  void SetColumn(TcxGridColumn* value);
};
