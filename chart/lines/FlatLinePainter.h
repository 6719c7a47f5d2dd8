#pragma once

#include <vector>

#include "TCustomSeries.h"
#include "TTeeCanvas3D.h"

constexpr int kNarrowPiece = 4;  // pixels; lines around narrower ones would hide them

// Draws a line or area series without depth. Neighbours of one look are drawn together: one
// filling, one upper edge, and each upright once, so that dotted lines do not fall on each other.
class FlatLinePainter {
 public:
  explicit FlatLinePainter(TCustomSeries& series);
  void DrawLine();
  // By index; none when all can be seen.
  std::vector<bool> HiddenSymbols() const;

 private:
  // Positions count along the axis of the positions and on the value axis, whichever is which.
  struct Vertex {
    double along;
    double value;
    double base;          // where the area ends
    TColor color;         // of the piece that ends here
    bool isPoint;         // not only a corner or an end at the window's edge
    bool isBand = false;  // an end of a column that is crossed again and again
  };
  using Run = std::vector<Vertex>;
  struct Window {
    double low;
    double high;
  };

  // Points that lie in one column of pixels: the line between them is as good as one through the
  // first, the lowest, the highest and the last; of many, one from end to end.
  struct Column {
    Vertex first, low, high, last;
    bool lowCameFirst;
    int count = 0;
  };

  void CollectRuns();
  void AddPoint(int index);
  void AddToColumn(const Vertex& vertex);
  void EndColumn();
  void AddVertex(const Vertex& vertex);
  void AddPiece(const Vertex& from, const Vertex& to);
  void AddStraight(Vertex from, Vertex to);
  void Append(const Vertex& from, const Vertex& to);
  void EndRun() {
    EndColumn();
    hasPrevious_ = false;
  }

  void DrawShadow(TTeeShadow* shadow);
  void DrawOutline();
  void DrawPieces();
  void DrawArea(std::span<const Vertex> run, TColor color);
  void FillArea(std::span<const Vertex> run);
  void DrawUpright(const Vertex& vertex);
  void DrawUprights(std::span<const Vertex> run);
  void DrawEdge(std::span<const Vertex> run);
  template <class DrawRun>
  void ForEachLook(DrawRun draw);

  TFloatPoint At(double along, double value) const;
  TRect BoundsOf(std::span<const Vertex> run) const;
  TColor ColorOfPiece(int index) const;
  TPoint OwnShift(int index) const;

  TCustomSeries& series_;
  TTeeCanvas3D& canvas_;
  const bool isUpright_;  // values go up
  const bool isArea_;
  const bool isOwn_;  // of a class that the program has added
  Owned<TChartPen> edgePen_;
  Window alongWindow_;
  Window valueWindow_;
  std::vector<Run> runs_;
  Column column_;
  Vertex previous_{};
  bool hasPrevious_ = false;
  TPoint shift_;  // of a shadow
};
