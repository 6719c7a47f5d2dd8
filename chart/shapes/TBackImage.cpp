#include "TBackImage.h"

#include "CopyPublished.h"
#include "Published.h"
#include "TCustomTeePanelExtended.h"
#include "TTeeCustomShape.h"

std::span<const Published> TBackImage::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Inside).Default(false),
      PROPERTY(Left).Default(0),
      PROPERTY(Mode).Default(pbmStretch),
      PROPERTY(Top).Default(0),
  };
  return items;
}

void TBackImage::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

void DrawBackImage(TBackImage* image, TCustomTeePanel* panel, const TRect& rect, int z) {
  TTeeCanvas3D* surface = panel->DrawSurface();
  TGraphic* graphic = image->FilteredGraphic();
  if (!graphic || graphic->IsEmpty()) return;
  if (image->Mode() == pbmStretch) return surface->StretchDraw3D(rect, graphic, z);

  const TRect area = z ? surface->ProjectRect(rect, z) : rect;
  const SurfaceClip clip(surface, area);
  const int width = graphic->Width();
  const int height = graphic->Height();
  if (image->Mode() == pbmTile) {
    for (int y = area.Top; y < area.Bottom; y += height)
      for (int x = area.Left; x < area.Right; x += width) surface->Draw(x, y, graphic);
    return;
  }
  if (auto* extended = Cast<TCustomTeePanelExtended>(panel)) extended->FillPanelRect(area);
  if (image->Mode() == pbmCustom)
    surface->Draw(area.Left + image->Left(), area.Top + image->Top(), graphic);
  else
    surface->Draw(area.Left + (area.Width() - width) / 2, area.Top + (area.Height() - height) / 2,
                  graphic);
}
