#include "GlyphOutline.h"

#include <algorithm>
#include <cmath>

namespace {

// Moves a letter by less than half a pixel, and makes it wider or narrower by as little, so that
// its stems fall on whole pixels. This is what makes small text crisp without changing its shapes.
class Sharpener {
 public:
  Sharpener(FT_Outline& outline, FT_Pos naturalWidth, int width)
      : outline_(outline), width_(width * 64) {
    FT_BBox box;
    FT_Outline_Get_CBox(&outline, &box);
    left_ = box.xMin;
    right_ = box.xMax;
    // Rounding the width leaves room on both sides.
    centering_ = static_cast<int>(width_ - naturalWidth) / 2;
    // A lone stem would be grey on both sides if it had to keep the same distance from either.
    const double room = right_ - left_ < 5 * 32 ? kRoomOfStem : kRoom;
    roomLeft_ = std::min<double>(left_, kRoom);
    roomRight_ = std::min<double>(naturalWidth - right_, room);
  }

  void Center() { Place(0, centering_); }

  void Sharpen() {
    MeasureInk();
    const int mostGrowth = right_ - left_ > 3 * 64 ? 28 : 0;  // with room for two stems
    const int mostShift = weightOfRoom_ < 1 ? 32 : 24;
    double best = -1;
    int bestGrowth = 0;
    int bestShift = 0;
    for (int growth = -mostGrowth; growth <= mostGrowth; growth += 7)
      for (int shift = -mostShift; shift <= mostShift; shift += 4) {
        const double quality =
            Sharpness(growth, centering_ + shift) * (1 - Strangeness(growth, shift));
        if (quality <= best) continue;
        best = quality;
        bestGrowth = growth;
        bestShift = shift;
      }
    Place(bestGrowth, centering_ + bestShift);
  }

 private:
  static constexpr double kRoom = 45;  // 1/64 pixel: letters closer than this seem to touch
  static constexpr double kRoomOfStem = 20;
  static constexpr int kFine = 16;  // columns a pixel in which the ink is measured

  // Sums the ink of each row from the left, so that any stretch of it is one subtraction. The sums
  // up to one column stand together.
  void MeasureInk() {
    const std::vector<FT_Vector> points(outline_.points, outline_.points + outline_.n_points);
    for (int i = 0; i < outline_.n_points; ++i) outline_.points[i].x *= kFine;
    const GlyphMask fine = Rasterize(outline_, 0);
    std::copy(points.begin(), points.end(), outline_.points);
    inkLeft_ = fine.left;
    columns_ = fine.width;
    rows_ = static_cast<std::size_t>(fine.height);
    sums_.resize(rows_);
    for (int x = 0; x < fine.width; ++x)
      for (int y = 0; y < fine.height; ++y)
        sums_.push_back(sums_[sums_.size() - rows_] +
                        fine.coverage[static_cast<std::size_t>(y * fine.width + x)]);
    if (IsThinAt(0) && IsThinAt(columns_ - kFine)) weightOfRoom_ = 0.3;
  }

  // Only a bar reaches this side, as those of a T do: it may come near to the next letter.
  bool IsThinAt(int column) const {
    const int from = std::clamp(column, 0, columns_);
    const int* const before = SumsAt(from);
    const int* const after = SumsAt(std::min(from + kFine, columns_));
    std::size_t inked = 0;
    for (std::size_t row = 0; row < rows_; ++row) inked += after[row] > before[row];
    return inked * 5 < rows_;
  }

  // The higher, the more of the ink fills whole pixels.
  double Sharpness(int growth, int shift) const {
    const double middle = (left_ + right_) / 2.0;
    const double scale = ScaleOf(growth);
    const int first = static_cast<int>(std::floor((left_ + shift - growth / 2.0) / 64));
    const int last = static_cast<int>(std::ceil((right_ + shift + growth / 2.0) / 64));
    // Where a pixel's edge lies among the fine columns.
    const auto column = [&](int x) {
      const double at = ((x * 64 - shift - middle) / scale + middle) * kFine / 64;
      return std::clamp(static_cast<int>(at < 0 ? at - 0.5 : at + 0.5) - inkLeft_, 0, columns_);
    };
    double sharpness = 0;
    const int* before = SumsAt(column(first));
    for (int x = first; x < last; ++x) {
      const int* const after = SumsAt(column(x + 1));
      int squares = 0;  // of a pixel in few rows: only small letters are sharpened
      for (std::size_t row = 0; row < rows_; ++row)
        squares += (after[row] - before[row]) * (after[row] - before[row]);
      sharpness += squares;
      before = after;
    }
    return sharpness;
  }

  double Strangeness(int growth, int shift) const {
    const double left = left_ + centering_ + shift - growth / 2.0;
    const double right = width_ - (right_ + centering_ + shift + growth / 2.0);
    const double tight =
        weightOfRoom_ * (std::max(0.0, roomLeft_ - left) + std::max(0.0, roomRight_ - right));
    return 0.00006 * shift * shift + 0.00006 * growth * growth + 0.0094 * tight;
  }

  double ScaleOf(int growth) const {
    return right_ > left_ ? 1 + growth / static_cast<double>(right_ - left_) : 1;
  }

  void Place(int growth, int shift) {
    const double middle = (left_ + right_) / 2.0;
    const double scale = ScaleOf(growth);
    for (int i = 0; i < outline_.n_points; ++i) {
      FT_Pos& x = outline_.points[i].x;
      x = std::lround((x - middle) * scale + middle) + shift;
    }
  }

  FT_Outline& outline_;
  FT_Pos width_;
  FT_Pos left_;
  FT_Pos right_;
  int centering_;
  double roomLeft_;
  double roomRight_;
  double weightOfRoom_ = 1;
  const int* SumsAt(int column) const {
    return sums_.data() + static_cast<std::size_t>(column) * rows_;
  }

  std::vector<int> sums_;
  std::size_t rows_ = 0;
  int inkLeft_ = 0;
  int columns_ = 0;
};

}  // namespace

FT_Library FreeType() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

GlyphMask Rasterize(FT_Outline& outline, int ascent, int columns) {
  FT_BBox box;
  FT_Outline_Get_CBox(&outline, &box);
  GlyphMask mask;
  const auto left = static_cast<int>(box.xMin >> 6);
  const auto bottom = static_cast<int>(box.yMin >> 6);
  mask.left = left;
  mask.width = static_cast<int>((box.xMax + 63) >> 6) - left;
  mask.width = (mask.width + columns - 1) / columns * columns;
  mask.height = static_cast<int>((box.yMax + 63) >> 6) - bottom;
  mask.top = ascent - bottom - mask.height;
  if (mask.width <= 0 || mask.height <= 0) return {};
  mask.coverage.resize(static_cast<std::size_t>(mask.width * mask.height));
  FT_Bitmap bitmap{};
  bitmap.width = static_cast<unsigned>(mask.width);
  bitmap.rows = static_cast<unsigned>(mask.height);
  bitmap.pitch = mask.width;
  bitmap.buffer = mask.coverage.data();
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  bitmap.num_grays = 256;
  FT_Outline_Translate(&outline, -left * 64, -bottom * 64);
  FT_Outline_Get_Bitmap(FreeType(), &outline, &bitmap);
  return mask;
}

void FitToPixels(FT_Outline& outline, FT_Pos naturalWidth, int width, bool sharpen) {
  Sharpener sharpener(outline, naturalWidth, width);
  if (sharpen)
    sharpener.Sharpen();
  else
    sharpener.Center();
}
