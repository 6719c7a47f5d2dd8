#pragma once

#include "RibbonFormTypes.h"
#include "SkinColors.h"
#include "SkinParts.h"
#include "SkinStates.h"
#include "TdxCustomBarSkin.h"

// A tab of the ribbon.
enum SkinTabState : int { tsNormal, tsHot, tsActive, tsActiveHot, tsKeySelected };

// Draws every element of a ribbon, of its form, menus and status bar, and knows their colours. Each
// operation fills the rectangle; a state that an element does not have draws nothing.
class TdxCustomRibbonSkin : public TdxCustomBarSkin {
  CLASS(TdxCustomRibbonSkin, TdxCustomBarSkin)
 public:
  void Create() override;
  void Clear() override;
  virtual std::string GetSchemeName() const { return {}; }

  // An element by the number under which the bars know it (IdxSkin). False for what depends on the
  // ribbon: a group (1) and a group's button on the quick-access toolbar (520).
  bool DrawBarPart(HDC dc, const TRect& rect, int part, int state);

  // --- Application button and its menu ---
  virtual void DrawApplicationButton(HDC dc, const TRect& rect, int state);
  virtual void DrawApplicationMenuButton(HDC dc, const TRect& rect, int state);
  virtual void DrawApplicationMenuBorder(HDC dc, const TRect& rect);
  virtual void DrawApplicationMenuContentHeader(HDC dc, const TRect& rect);
  virtual void DrawApplicationMenuContentFooter(HDC dc, const TRect& rect);

  // --- Tabs and contexts ---
  virtual void DrawTab(HDC dc, const TRect& rect, SkinTabState state);
  virtual void DrawContextTab(HDC dc, const TRect& rect, TColor color, SkinTabState state);
  virtual void DrawTabSeparator(HDC dc, const TRect& rect, std::uint8_t alpha);
  virtual void DrawContextTabSeparator(HDC dc, const TRect& rect);
  virtual void DrawContextBackground(HDC dc, const TRect& rect, TColor color);
  // Beside the row of tabs; side 1 is left.
  virtual void DrawGalleryScrollButton(HDC dc, const TRect& rect, int state, int side);

  // --- Groups ---
  virtual void DrawTabGroupsArea(HDC dc, const TRect& rect);
  virtual void DrawContextTabGroupsArea(HDC dc, const TRect& rect);
  virtual void DrawGroupBody(HDC dc, const TRect& rect, int state);
  virtual void DrawGroupCaptionBand(HDC dc, const TRect& rect, int state);
  virtual void DrawGroupCaptionButton(HDC dc, const TRect& rect, int state);
  virtual void DrawGroupCaptionButtonGlyph(HDC dc, const TRect& rect, int state);
  virtual void DrawCollapsedGroupButton(HDC dc, const TRect& rect, int state);
  virtual void DrawCollapsedGroupImageFrame(HDC dc, const TRect& rect, int state);
  // Beside the groups; side 1 is left.
  virtual void DrawInRibbonGalleryScrollBar(HDC dc, const TRect& rect, int state, int side);

  // --- Buttons ---
  virtual void DrawSmallButton(HDC dc, const TRect& rect, int state);
  virtual void DrawSmallButtonGlyphPart(HDC dc, const TRect& rect, int state);
  virtual void DrawSmallButtonDropButton(HDC dc, const TRect& rect, int state);
  virtual void DrawLargeButton(HDC dc, const TRect& rect, int state);
  virtual void DrawLargeButtonGlyphPart(HDC dc, const TRect& rect, int state);
  virtual void DrawLargeButtonDropButtonPart(HDC dc, const TRect& rect, int state);
  virtual void DrawButtonGroupButton(HDC dc, const TRect& rect, int state);
  virtual void DrawButtonGroupBorderLeft(HDC dc, const TRect& rect);
  virtual void DrawButtonGroupBorderRight(HDC dc, const TRect& rect);
  virtual void DrawButtonGroupSeparator(HDC dc, const TRect& rect, int state);
  virtual void DrawButtonGroupSplitSeparator(HDC dc, const TRect& rect, int state);
  // The face of the help button and of a child window's: the ribbon's own ground but for hot (1)
  // and pressed (2).
  virtual void DrawButtonOrBackground(HDC dc, const TRect& rect, int state);
  virtual void DrawToolButtonOrBackground(HDC dc, const TRect& rect, int state) {
    DrawButtonOrBackground(dc, rect, state);
  }
  virtual void DrawHelpButton(HDC dc, const TRect& rect);

  // --- Arrows, marks, lines ---
  virtual void DrawDropDownArrow(HDC dc, const TRect& rect, int state);
  virtual void DrawMenuArrowDown(HDC dc, const TRect& rect);
  virtual void DrawMenuArrowRight(HDC dc, const TRect& rect);
  virtual void DrawScrollArrow(HDC dc, const TRect& rect);
  virtual void DrawMarkArrow(HDC dc, const TRect& rect, int state);
  virtual void DrawMarkArrowWithChevron(HDC dc, const TRect& rect, int state);
  virtual void DrawSeparator(HDC dc, const TRect& rect, bool horizontal);

  // --- Editors. The empty ones are for skins that draw them. ---
  virtual void DrawEditButtonBackground(HDC dc, const TRect& rect, int state);
  virtual void DrawEditButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawSpinButtonsArea(HDC dc, const TRect& rect, int state) {}
  virtual void DrawSpinDownButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawSpinUpButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawTabScrollButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawReservedPart(HDC dc, const TRect& rect, int state) {}

  // --- Drop-down windows and galleries ---
  virtual void DrawDropDownBorder(HDC dc, const TRect& rect);
  virtual void DrawDropDownBackground(HDC dc, const TRect& rect);
  virtual void DrawGalleryBackground(HDC dc, const TRect& rect, int state);
  virtual void DrawGalleryFilterBand(HDC dc, const TRect& rect);
  virtual void DrawGalleryGroupHeader(HDC dc, const TRect& rect);
  virtual void DrawGalleryTopSizingBand(HDC dc, const TRect& rect);
  virtual void DrawGalleryBottomSizingBand(HDC dc, const TRect& rect);
  virtual void DrawGalleryTopSizeGrip(HDC dc, const TRect& rect);
  virtual void DrawGalleryBottomSizeGrip(HDC dc, const TRect& rect);
  virtual void DrawGalleryVerticalSizeGripTop(HDC dc, const TRect& rect);
  virtual void DrawGalleryVerticalSizeGripBottom(HDC dc, const TRect& rect);
  virtual void DrawInRibbonGalleryButton(HDC dc, const TRect& rect, int state, int kind);

  // --- Menus ---
  virtual void DrawMenuContent(HDC dc, const TRect& rect);
  virtual void DrawMenuGlyphColumn(HDC dc, const TRect& rect);
  virtual void DrawMenuMark(HDC dc, const TRect& rect);
  virtual void DrawMenuSeparatorHorz(HDC dc, const TRect& rect);
  virtual void DrawMenuSeparatorVert(HDC dc, const TRect& rect);
  virtual void DrawMenuSeparatorLine(HDC dc, const TRect& rect, bool horizontal);
  virtual void DrawMenuScrollArea(HDC dc, const TRect& rect, int state);
  virtual void DrawMenuCheckBackground(HDC dc, const TRect& rect, int state);
  virtual void DrawMenuCheckGlyph(HDC dc, const TRect& rect, int state);
  virtual void DrawMenuDetachBand(HDC dc, const TRect& rect, int state);
  virtual void DrawScreenTip(HDC dc, const TRect& rect);
  virtual void DrawSeparatorCaptionBackground(HDC dc, const TRect& rect);

  // --- The ribbon's ground ---
  virtual void DrawRibbonTopArea(HDC dc, const TRect& rect);
  virtual void DrawRibbonBackground(HDC dc, const TRect& rect);
  virtual void DrawRibbonBottomEdge(HDC dc, const TRect& rect) {}

  // --- The form ---
  virtual void DrawFormCaption(HDC dc, const TRect& rect, const TdxRibbonFormCaptionData& form);
  virtual void DrawFormBorders(HDC dc, const TRect& widths, const TdxRibbonFormCaptionData& form,
                               int captionHeight);
  virtual void DrawFormCaptionButton(HDC dc, const TRect& rect, CaptionButtonState state,
                                     CaptionGlyph glyph);
  virtual void DrawMDIButton(HDC dc, const TRect& rect, int state, CaptionGlyph glyph);
  // A piece of the frame beside a status bar: left or right, next to a raised panel or a size grip
  // or not.
  virtual void DrawFormStatusBarBorder(HDC dc, const TRect& rect,
                                       const TdxRibbonFormCaptionData& form, bool raised,
                                       bool left);

  // --- Quick-access toolbar ---
  struct ToolbarPlace {
    bool active = true;  // the form is
    bool hasApplicationButton = false;
    bool inCaption = false;
    bool belowRibbon = false;
  };
  virtual void DrawQuickAccessToolbar(HDC dc, const TRect& rect, const ToolbarPlace& place);
  virtual void DrawQuickAccessToolbarGroupButton(HDC dc, const TRect& rect, int state,
                                                 const ToolbarPlace& place);
  virtual void DrawQuickAccessToolbarDefaultGlyph(HDC dc, const TRect& rect);
  virtual void DrawQuickAccessToolbarPopup(HDC dc, const TRect& rect);

  // --- Status bar and progress ---
  virtual void DrawStatusBar(HDC dc, const TRect& rect);
  virtual void DrawStatusBarPanel(HDC dc, const TRect& rect, bool lowered);
  virtual void DrawStatusBarPanelSeparator(HDC dc, const TRect& rect);
  virtual void DrawStatusBarToolbarSeparator(HDC dc, const TRect& rect);
  virtual void DrawStatusBarGripBackground(HDC dc, const TRect& rect);
  virtual void DrawStatusBarSizeGrip(HDC dc, const TRect& rect);
  virtual void DrawProgressSolidBand(HDC dc, const TRect& rect);
  virtual void DrawProgressDiscreteBand(HDC dc, const TRect& rect);
  virtual void DrawProgressSubstrate(HDC dc, const TRect& rect);

  // --- Colours and sizes ---
  // Keys are SkinColor; clDefault when the skin has none.
  virtual TColor GetPartColor(int key, int state = ssNormal) const;
  virtual TRect GetPartContentOffsets(int key) const;
  virtual int GetPartSize(int key) const;
  virtual TSize GetApplicationButtonSize() const { return {42, 42}; }
  virtual int ScaleFontSize(int size) const { return size; }
  virtual int GetMenuSeparatorSize() const { return 2; }
  virtual int GetStatusBarSeparatorSize() const { return 3; }
  // Of the form's frame; flat: below a status bar.
  virtual TRect GetStatusBarToolbarOffsets(bool flat) const { return {4, 0, 4, flat ? 1 : 4}; }
  virtual std::string GetLookAndFeelSkinName() const { return {}; }
  virtual bool UsesPainterScrollArrows() const { return true; }
  virtual int GetQATLeftIndentValue() const { return 0; }
  virtual int GetQATRightIndentValue() const { return 0; }
  virtual int GetQATMarkButtonIndent(bool belowRibbon) const { return belowRibbon ? 5 : 12; }
  virtual int GetQATExtraWidth(bool hasApplicationButton) const {
    return hasApplicationButton ? 14 : 0;
  }

 protected:
  // The pictures of the scheme, by name.
  virtual std::string_view RibbonSheet() const { return {}; }
  virtual std::string_view FormSheet() const { return {}; }

 private:
  void LoadParts();
  void Draw(SkinPart part, HDC dc, const TRect& rect, int state = 0, std::uint8_t alpha = 255);

  std::vector<TdxSkinnedRect*> byNumber_;  // empty until something is drawn
};
