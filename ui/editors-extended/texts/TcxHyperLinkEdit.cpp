#include "TcxHyperLinkEdit.h"

#include "CopyListed.h"
#include "ExtendedEditorStrings.h"
#include "LibraryCursors.h"
#include "Links.h"
#include "MessageBox.h"
#include "Published.h"
#include "TMenuItem.h"
#include "TReader.h"
#include "TWriter.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "Text.h"
#include "VariantTexts.h"
#include "WindowRoutines.h"

std::span<const Published> TcxHyperLinkEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AutoComplete).NotStored(),
      PROPERTY(AutoSelect).Default(false),
      PROPERTY(LinkColor).Names(kColorNames).Default(clBlue),
      PROPERTY(SingleClick).Default(false),
      MEMBER(StartKey).Default(0x400D),
      MEMBER(UsePrefix).Default(upAlways),
      MEMBER(OnStartClick),
  };
  return items;
}

std::span<const Published> TcxHyperLinkEdit::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties)};
  return items;
}

void TcxCustomHyperLinkEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  Prefix = ResourceStringText(scxSHyperLinkPrefix);
  SetAutoSelect(false);
}

void TcxCustomHyperLinkEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = CopyListed<TcxHyperLinkEditProperties>(this, source);
  if (!other) return;
  Prefix = other->Prefix;
}

// Also an empty one is stored.
void TcxCustomHyperLinkEditProperties::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "Prefix", [this](TReader& reader) { Prefix = reader.ReadString(); },
      [this](TWriter& writer) { writer.WriteString(Prefix); },
      Prefix != ResourceStringText(scxSHyperLinkPrefix));
}

USES_CLASS(TcxCustomHyperLinkEditProperties, GetContainerClass, TcxHyperLinkEdit)
USES_CLASS(TcxCustomHyperLinkEditProperties, GetStyleClass, TcxHyperLinkStyle)
USES_CLASS(TcxCustomHyperLinkEditProperties, GetViewInfoClass, TcxHyperLinkEditViewInfo)

namespace {

// "file://", or that of any other program.
bool HasPrefixOfItsOwn(std::string_view link) {
  const std::size_t end = link.find("://");
  return BeginsAsLink(link) || (end != link.npos && end > 0 && link.find_first_of("/. ") > end);
}

}  // namespace

std::string TcxCustomHyperLinkEditProperties::AddPrefixTo(const std::string& text) const {
  const std::string link(Trim(text));
  const bool hasPrefix = AnsiSameText(std::string_view(link).substr(0, Prefix.size()), Prefix);
  return link.empty() || hasPrefix || HasPrefixOfItsOwn(link) ? link
                                                              : std::string(Trim(Prefix + link));
}

void TcxCustomHyperLinkEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                            std::string& errorText, bool& error,
                                                            TcxCustomEdit* edit) {
  if (UsePrefix == upAlways) displayValue = AddPrefixTo(VariantToAnsiString(displayValue));
  Inherited::ValidateDisplayValue(displayValue, errorText, error, edit);
}

// --- Look ---

namespace {

// A skin has its own for those that were given none.
TColor ShownLinkColor(TColor color, TcxPainterClass skin) {
  return skin && color == clBlue ? skin->DefaultHyperlinkTextColor() : color;
}

}  // namespace

TColor TcxHyperLinkStyle::GetTextColor() const {
  if (HasDirectAccess()) return Inherited::GetTextColor();
  const auto* edit = Cast<TcxCustomHyperLinkEdit>(GetEditContainer());
  return ShownLinkColor(edit ? edit->ActiveProperties()->LinkColor() : TColor{clBlue},
                        LookAndFeel()->SkinPainter());
}

TFontStyles TcxHyperLinkStyle::GetTextStyle() const {
  return Inherited::GetTextStyle() + TFontStyles{fsUnderline};
}

// In a cell the style is the column's.
void TcxHyperLinkEditViewInfo::DrawText(TcxCanvas* canvas) {
  if (Edit) return Inherited::DrawText(canvas);
  const auto linkFont = MakeOwned<TFont>();
  linkFont->Assign(Font);
  linkFont->SetStyle(linkFont->Style() + TFontStyles{fsUnderline});
  const ScopedValue font(Font, linkFont.get());
  const auto* properties = static_cast<TcxCustomHyperLinkEditProperties*>(EditProperties);
  const ScopedValue color(
      TextColor, IsSelected ? TextColor : ShownLinkColor(properties->LinkColor(), SkinPainter));
  Inherited::DrawText(canvas);
}

// --- Starting it ---

void TcxCustomHyperLinkEdit::ActivePropertiesChanged(TObject* sender) {
  Inherited::ActivePropertiesChanged(sender);
  if (IsDying()) return;
  // A cursor of the program's stays.
  const TCursor hand = crcxHandPoint;
  const bool isHand = Cursor() == hand;
  if (isHand != ActiveProperties()->SingleClick() && (isHand || Cursor() == crDefault))
    SetCursor(isHand ? TCursor{crDefault} : hand);
  ContainerStyleChanged(Style());
}

void TcxCustomHyperLinkEdit::StartLink() {
  constexpr auto onStart = &TcxCustomHyperLinkEditProperties::OnStartClick;
  if (HasHandler(onStart)) return FireOfAll(onStart, this);
  const std::string text = GetDisplayText();
  const std::string link = ActiveProperties()->UsePrefix == upNever
                               ? std::string(Trim(text))
                               : ActiveProperties()->AddPrefixTo(text);
  if (!link.empty() && !OpenLink(link)) ShowMessage(ResourceStringText(scxSHyperLinkRefused));
}

void TcxCustomHyperLinkEdit::KeyDown(std::uint16_t& key, TShiftState shift) {
  const TShortCut shortCut = ShortCut(key, shift);
  if (shortCut == 0 || shortCut != ActiveProperties()->StartKey)
    return Inherited::KeyDown(key, shift);
  key = 0;
  StartLink();
}

// In a cell the first press has only opened the editor.
void TcxCustomHyperLinkEdit::DblClick() {
  Inherited::DblClick();
  if (!IsDying() && !ActiveProperties()->SingleClick() &&
      PtInRect(ViewInfo()->ClientRect, ScreenToClient(GetMouseCursorPosition())))
    StartLink();
}

void TcxCustomHyperLinkEdit::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const bool isClick = SelLength() == 0;  // in a cell, all is selected behind it
  Inherited::MouseUp(button, shift, x, y);
  if (!IsDying() && button == mbLeft && ActiveProperties()->SingleClick() && isClick &&
      PtInRect(ViewInfo()->ClientRect, {x, y}))
    StartLink();
}

// The click that begins the editing of a cell opens its link: a selection would keep it from that.
void TcxCustomHyperLinkEdit::ActivateByMouse(TShiftState shift, int x, int y,
                                             TcxCustomEditData*& editData) {
  const MessageScope scope;
  const ScopedValue activating(mouseActivating_, true);
  Inherited::ActivateByMouse(shift, x, y, editData);
}

void TcxCustomHyperLinkEdit::SelectAllText() {
  if (!mouseActivating_ || !ActiveProperties()->SingleClick()) Inherited::SelectAllText();
}
