#include "TTeeFont.h"

#include "CharsetNames.h"
#include "Guards.h"
#include "Published.h"

namespace {

// What a new font has.
constexpr int kHeight = -11;
constexpr char kName[] = "Tahoma";

}  // namespace

std::span<const Published> TTeeFont::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Charset).Names(kCharsetNames).Default(DEFAULT_CHARSET),
      PROPERTY(Color).Names(kColorNames).Stored<&TTeeFont::IsColorStored>(),
      PROPERTY(Emboss).Stored<&TTeeFont::HasEmboss>(),
      PROPERTY(Gradient).Stored<&TTeeFont::HasGradient>(),
      PROPERTY(Height).Default(kHeight),
      PROPERTY(Name).Stored<&TTeeFont::IsNameStored>(),
      PROPERTY(OutLine).Stored<&TTeeFont::HasOutLine>(),
      PROPERTY(Quality).Default(fqDefault),
      PROPERTY(Shadow).Stored<&TTeeFont::HasShadow>(),
      PROPERTY(Style).Stored<&TTeeFont::IsStyleStored>(),
  };
  return items;
}

bool TTeeFont::IsNameStored() const {
  return Name() != kName;
}

void TTeeFont::Destroy() {
  shadow_.Free();
  emboss_.Free();
  gradient_.Free();
  outLine_.Free();
}

void TTeeFont::Assign(TPersistent* source) {
  const unsigned version = Version();
  {
    const ScopedValue once(OnChange, TNotifyEvent());
    Inherited::Assign(source);
    if (const auto* font = Cast<TTeeFont>(source)) {
      SetShadow(font->shadow_.Existing());
      SetEmboss(font->emboss_.Existing());
      SetGradient(font->gradient_.Existing());
      SetOutLine(font->outLine_.Existing());
      SetQuality(font->quality_);
    }
  }
  if (Version() != version) OnChange(this);
}

void TTeeFont::SetQuality(TFontQuality value) {
  if (Store(quality_, value)) Changed();
}

TTeeGradient* TTeeFont::VisibleGradient() const {
  return gradient_ && gradient_.Existing()->Visible() ? gradient_.Existing() : nullptr;
}

TChartPen* TTeeFont::VisibleOutLine() const {
  return outLine_ && outLine_.Existing()->IsDrawn() ? outLine_.Existing() : nullptr;
}

bool TTeeFont::HasEffects() const {
  return VisibleShadow() || VisibleEmboss() || VisibleGradient() || VisibleOutLine();
}

void TTeeFont::InitColor(TColor value) {
  const ScopedValue silent(OnChange, TNotifyEvent());
  defaultColor_ = value;
  SetColor(value);
}

void TTeeFont::InitStyle(TFontStyles value) {
  const ScopedValue silent(OnChange, TNotifyEvent());
  defaultStyle_ = value;
  SetStyle(value);
}
