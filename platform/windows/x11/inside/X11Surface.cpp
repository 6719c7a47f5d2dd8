#include "X11Surface.h"

#include <sys/ipc.h>
#include <sys/mman.h>
#include <sys/shm.h>

#include <algorithm>
#include <bit>

#include "Guards.h"

namespace {

constexpr int kHostByteOrder = std::endian::native == std::endian::little ? LSBFirst : MSBFirst;

// A window that is being sized gets new memory only now and then.
constexpr int kSizingStep = 128;
constexpr int kFirstStep = 16;

int RoundUp(int length, int step = kSizingStep) {
  return (length + step - 1) / step * step;
}

// Eight bits of a colour, in the place and the width that the mask gives.
unsigned long Channel(std::uint32_t value, unsigned long mask) {
  const std::uint32_t repeated = (value & 0xFF) * 0x01010101;
  return static_cast<unsigned long>(repeated >> (32 - std::popcount(mask)))
         << std::countr_zero(mask);
}

}  // namespace

class X11Surface::Memory {
 public:
  Memory(X11Connection& connection, const XVisualInfo& visual, bool share, TSize size)
      : connection_(connection), size_(size) {
    if (!share || !Share(visual)) UsePlain(visual);
  }
  ~Memory() {
    if (image_) {
      image_->data = nullptr;
      XDestroyImage(image_);
    }
    if (!IsShared()) return;
    if (!connection_.IsLost()) XShmDetach(connection_.Get(), &segment_);
    shmdt(segment_.shmaddr);
  }
  Memory(const Memory&) = delete;
  Memory& operator=(const Memory&) = delete;

  TSize Size() const { return size_; }
  bool IsShared() const { return segment_.shmaddr != nullptr; }
  XImage* Image() const { return image_; }
  void Fetch() {
    if (IsShared()) madvise(segment_.shmaddr, Count() * sizeof(std::uint32_t), MADV_POPULATE_WRITE);
  }
  std::uint32_t* Row(int y) { return pixels_ + static_cast<std::ptrdiff_t>(y) * size_.cx; }

 private:
  std::size_t Count() const { return static_cast<std::size_t>(size_.cx) * size_.cy; }

  bool Share(const XVisualInfo& visual) {
    ::Display* const display = connection_.Get();
    if (!XShmQueryExtension(display)) return false;
    segment_.shmid = shmget(IPC_PRIVATE, Count() * sizeof(std::uint32_t), IPC_CREAT | 0600);
    if (segment_.shmid < 0) return false;
    void* const address = shmat(segment_.shmid, nullptr, 0);
    // Marked for removal, it goes with its last user, also when that one crashes.
    const ScopeExit remove([this] { shmctl(segment_.shmid, IPC_RMID, nullptr); });
    if (address == reinterpret_cast<void*>(-1)) return false;
    segment_.shmaddr = static_cast<char*>(address);
    // Over a network the extension is there, but not the memory.
    if (connection_.Refuses([&] { XShmAttach(display, &segment_); })) {
      shmdt(address);
      segment_.shmaddr = nullptr;
      return false;
    }
    pixels_ = static_cast<std::uint32_t*>(address);
    image_ = XShmCreateImage(display, visual.visual, visual.depth, ZPixmap, segment_.shmaddr,
                             &segment_, size_.cx, size_.cy);
    return true;
  }
  void UsePlain(const XVisualInfo& visual) {
    plain_ = std::make_unique<std::uint32_t[]>(Count());
    pixels_ = plain_.get();
    image_ = XCreateImage(connection_.Get(), visual.visual, visual.depth, ZPixmap, 0,
                          reinterpret_cast<char*>(pixels_), size_.cx, size_.cy, 32, size_.cx * 4);
    if (image_) image_->byte_order = kHostByteOrder;
  }

  X11Connection& connection_;
  TSize size_;
  XShmSegmentInfo segment_ = {};
  std::unique_ptr<std::uint32_t[]> plain_;
  std::uint32_t* pixels_ = nullptr;
  XImage* image_ = nullptr;
};

X11Surface::X11Surface(X11Connection& connection, const XVisualInfo& visual)
    : connection_(connection), visual_(visual) {
  XImage* const probe =
      XCreateImage(connection.Get(), visual.visual, visual.depth, ZPixmap, 0, nullptr, 1, 1, 32, 0);
  if (!probe) return;
  isNative_ = probe->bits_per_pixel == 32 && visual.red_mask == 0xFF0000 &&
              visual.green_mask == 0xFF00 && visual.blue_mask == 0xFF;
  XDestroyImage(probe);
}

X11Surface::~X11Surface() {
  if (context_ && !connection_.IsLost()) XFreeGC(connection_.Get(), context_);
}

void X11Surface::Resize(TSize size) {
  if (size == size_) return;
  const TSize had = memory_ ? memory_->Size() : TSize();
  const bool fits = size.cx <= had.cx && size.cy <= had.cy;
  const bool isWasteful = RoundUp(size.cx) * 2 < had.cx && RoundUp(size.cy) * 2 < had.cy;
  const TSize kept = {std::min(size.cx, size_.cx), std::min(size.cy, size_.cy)};
  if (!fits || isWasteful) {
    const int step = memory_ ? kSizingStep : kFirstStep;
    auto memory = std::make_unique<Memory>(connection_, visual_, isNative_,
                                           TSize{RoundUp(size.cx, step), RoundUp(size.cy, step)});
    for (int y = 0; y < kept.cy; ++y) std::copy_n(memory_->Row(y), kept.cx, memory->Row(y));
    memory_ = std::move(memory);
  } else {
    // What an earlier, larger size has left.
    for (int y = 0; y < size.cy; ++y) {
      std::uint32_t* const row = memory_->Row(y);
      std::fill(row + (y < kept.cy ? kept.cx : 0), row + size.cx, 0);
    }
  }
  size_ = size;
}

void X11Surface::AwaitPainting() {
  memory_->Fetch();
}

PixelBuffer X11Surface::Pixels() const {
  return {memory_->Row(0), size_.cx, size_.cy, memory_->Size().cx};
}

void X11Surface::Send(::Window window, std::span<const TRect> areas) {
  ::Display* const display = connection_.Get();
  if (!context_) context_ = XCreateGC(display, window, 0, nullptr);
  for (const TRect& wanted : areas) {
    TRect area;
    if (connection_.IsLost()) return;
    if (!IntersectRect(area, wanted, Bounds(0, 0, size_.cx, size_.cy))) continue;
    if (memory_->IsShared()) {
      XShmPutImage(display, window, context_, memory_->Image(), area.Left, area.Top, area.Left,
                   area.Top, area.Width(), area.Height(), 0);
    } else if (isNative_) {
      XPutImage(display, window, context_, memory_->Image(), area.Left, area.Top, area.Left,
                area.Top, area.Width(), area.Height());
    } else {
      SendConverted(window, area);
    }
  }
  // The server reads shared memory when it gets there.
  if (memory_->IsShared())
    XSync(display, 0);
  else
    XFlush(display);
}

void X11Surface::SendConverted(::Window window, const TRect& area) {
  ::Display* const display = connection_.Get();
  XImage* const image = XCreateImage(display, visual_.visual, visual_.depth, ZPixmap, 0, nullptr,
                                     area.Width(), area.Height(), 32, 0);
  if (!image) return;
  std::vector<char> data(static_cast<std::size_t>(image->bytes_per_line) * area.Height());
  image->data = data.data();
  for (int y = 0; y < area.Height(); ++y) {
    const std::uint32_t* const row = memory_->Row(area.Top + y) + area.Left;
    for (int x = 0; x < area.Width(); ++x) {
      XPutPixel(image, x, y,
                Channel(row[x] >> 16, visual_.red_mask) | Channel(row[x] >> 8, visual_.green_mask) |
                    Channel(row[x], visual_.blue_mask));
    }
  }
  XPutImage(display, window, context_, image, 0, 0, area.Left, area.Top, area.Width(),
            area.Height());
  image->data = nullptr;
  XDestroyImage(image);
}
