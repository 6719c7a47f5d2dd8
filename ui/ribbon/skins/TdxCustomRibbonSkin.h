#pragma once

#include "RibbonFormTypes.h"
#include "SkinColors.h"
#include "SkinParts.h"
#include "SkinStates.h"
#include "TdxCustomBarSkin.h"

// A tab of the ribbon.
enum SkinTabState : int { tsNormal, tsHot, tsActive, tsActiveHot, tsKeySelected };

// What a ribbon asks for by number, beside the bars' own elements (BarSkinParts.h).
enum RibbonSkinPart : int {
  rspGalleryFilterBand = 65,
  rspApplicationButtonGlyph = 459,
  rspGroupCaptionGlyph = 510,
  rspGroupCaptionButton = 515,
  rspToolbarGroupButton = 520,
  rspCollapsedGroup = 1000,
  rspCollapsedGroupImage = 1001,
  rspToolbarBelow = 1002,
  rspGroupsArea = 1010,
  rspContextGroupsArea = 1011,
  rspTabsOverlap = 1013,
};

// An element that is one part of the pictures, or one for each of its states.
#define PART(Name, part)                         \
  virtual void Name(HDC dc, const TRect& rect) { \
    Draw(part, dc, rect);                        \
  }
#define PART_IN_STATES(Name, part)                          \
  virtual void Name(HDC dc, const TRect& rect, int state) { \
    Draw(part, dc, rect, state);                            \
  }

// Draws every element of a ribbon, of its form, menus and status bar, and knows their colours. Each
// operation fills the rectangle; a state that an element does not have draws nothing.
class TdxCustomRibbonSkin : public TdxCustomBarSkin {
  CLASS(TdxCustomRibbonSkin, TdxCustomBarSkin)
 public:
  void Create() override;
  void Clear() override;
  virtual std::string GetSchemeName() const { return {}; }

  // An element by its number (IdxSkin). False for what depends on the ribbon: a group (bspBar) and
  // a group's button on the quick-access toolbar.
  bool DrawBarPart(HDC dc, const TRect& rect, int part, int state);

  // --- Application button and its menu ---
  PART_IN_STATES(DrawApplicationButton, spApplicationButton)
  virtual void DrawApplicationMenuButton(HDC dc, const TRect& rect, int state);
  PART(DrawApplicationMenuBorder, spApplicationMenuBorder)
  PART(DrawApplicationMenuContentHeader, spApplicationMenuHeader)
  PART(DrawApplicationMenuContentFooter, spApplicationMenuFooter)

  // --- Tabs and contexts ---
  virtual void DrawTab(HDC dc, const TRect& rect, SkinTabState state);
  virtual void DrawContextTab(HDC dc, const TRect& rect, TColor color, SkinTabState state);
  virtual void DrawTabSeparator(HDC dc, const TRect& rect, std::uint8_t alpha);
  PART(DrawContextTabSeparator, spContextTabSeparator)
  virtual void DrawContextBackground(HDC dc, const TRect& rect, TColor color);
  // Beside the row of tabs; side 1 is left.
  virtual void DrawGalleryScrollButton(HDC dc, const TRect& rect, int state, int side);

  // --- Groups ---
  PART(DrawTabGroupsArea, spTabGroupsArea)
  PART(DrawContextTabGroupsArea, spContextTabGroupsArea)
  PART_IN_STATES(DrawGroupBody, spGroupBody)
  PART_IN_STATES(DrawGroupCaptionBand, spGroupCaptionBand)
  PART_IN_STATES(DrawGroupCaptionButton, spGroupCaptionButton)
  PART_IN_STATES(DrawGroupCaptionButtonGlyph, spGroupCaptionGlyph)
  virtual void DrawCollapsedGroupButton(HDC dc, const TRect& rect, int state);
  PART_IN_STATES(DrawCollapsedGroupImageFrame, spCollapsedGroupImage)
  // Beside the groups; side 1 is left.
  virtual void DrawInRibbonGalleryScrollBar(HDC dc, const TRect& rect, int state, int side);

  // --- Buttons ---
  PART_IN_STATES(DrawSmallButton, spSmallButton)
  PART_IN_STATES(DrawSmallButtonGlyphPart, spSmallButtonMain)
  PART_IN_STATES(DrawSmallButtonDropButton, spSmallButtonDrop)
  PART_IN_STATES(DrawLargeButton, spLargeButton)
  PART_IN_STATES(DrawLargeButtonGlyphPart, spLargeButtonMain)
  PART_IN_STATES(DrawLargeButtonDropButtonPart, spLargeButtonDrop)
  PART_IN_STATES(DrawButtonGroupButton, spGroupedButton)
  PART(DrawButtonGroupBorderLeft, spButtonGroupLeft)
  PART(DrawButtonGroupBorderRight, spButtonGroupRight)
  PART_IN_STATES(DrawButtonGroupSeparator, spButtonGroupSeparator)
  PART_IN_STATES(DrawButtonGroupSplitSeparator, spButtonGroupSplitSeparator)
  // The face of the help button and of a child window's: the ribbon's own ground but for hot (1)
  // and pressed (2).
  virtual void DrawButtonOrBackground(HDC dc, const TRect& rect, int state);
  virtual void DrawToolButtonOrBackground(HDC dc, const TRect& rect, int state) {
    DrawButtonOrBackground(dc, rect, state);
  }
  virtual void DrawHelpButton(HDC dc, const TRect& rect);

  // --- Arrows, marks, lines ---
  PART_IN_STATES(DrawDropDownArrow, spDropDownArrow)
  PART(DrawMenuArrowDown, spMenuArrowDown)
  PART(DrawMenuArrowRight, spMenuArrowRight)
  PART(DrawScrollArrow, spScrollArrow)
  virtual void DrawMarkArrow(HDC dc, const TRect& rect, int state);
  virtual void DrawMarkArrowWithChevron(HDC dc, const TRect& rect, int state);
  virtual void DrawSeparator(HDC dc, const TRect& rect, bool horizontal);

  // --- Editors. The empty ones are for skins that draw them. ---
  PART_IN_STATES(DrawEditButtonBackground, spEditButton)
  virtual void DrawEditButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawSpinButtonsArea(HDC dc, const TRect& rect, int state) {}
  virtual void DrawSpinDownButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawSpinUpButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawTabScrollButton(HDC dc, const TRect& rect, int state) {}
  virtual void DrawReservedPart(HDC dc, const TRect& rect, int state) {}

  // --- Drop-down windows and galleries ---
  PART(DrawDropDownBorder, spDropDownBorder)
  virtual void DrawDropDownBackground(HDC dc, const TRect& rect);
  virtual void DrawGalleryBackground(HDC dc, const TRect& rect, int state);
  PART(DrawGalleryFilterBand, spGalleryFilterBand)
  PART(DrawGalleryGroupHeader, spGalleryGroupHeader)
  PART(DrawGalleryTopSizingBand, spGalleryTopBand)
  PART(DrawGalleryBottomSizingBand, spGalleryBottomBand)
  virtual void DrawGalleryTopSizeGrip(HDC dc, const TRect& rect);
  virtual void DrawGalleryBottomSizeGrip(HDC dc, const TRect& rect);
  virtual void DrawGalleryVerticalSizeGripTop(HDC dc, const TRect& rect);
  virtual void DrawGalleryVerticalSizeGripBottom(HDC dc, const TRect& rect);
  virtual void DrawInRibbonGalleryButton(HDC dc, const TRect& rect, int state, int kind);

  // --- Menus ---
  PART(DrawMenuContent, spMenuContent)
  PART(DrawMenuGlyphColumn, spMenuGlyphColumn)
  PART(DrawMenuMark, spMenuMark)
  PART(DrawMenuSeparatorHorz, spMenuSeparatorHorz)
  PART(DrawMenuSeparatorVert, spMenuSeparatorVert)
  virtual void DrawMenuSeparatorLine(HDC dc, const TRect& rect, bool horizontal);
  PART_IN_STATES(DrawMenuScrollArea, spMenuScrollArea)
  PART_IN_STATES(DrawMenuCheckBackground, spMenuCheckBackground)
  PART_IN_STATES(DrawMenuCheckGlyph, spMenuCheckGlyph)
  PART_IN_STATES(DrawMenuDetachBand, spMenuDetachBand)
  PART(DrawScreenTip, spScreenTip)
  virtual void DrawSeparatorCaptionBackground(HDC dc, const TRect& rect);

  // --- The ribbon's ground ---
  PART(DrawRibbonTopArea, spRibbonTopArea)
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
  PART(DrawQuickAccessToolbarDefaultGlyph, spToolbarDefaultGlyph)
  PART(DrawQuickAccessToolbarPopup, spToolbarPopup)

  // --- Status bar and progress ---
  PART(DrawStatusBar, spStatusBar)
  virtual void DrawStatusBarPanel(HDC dc, const TRect& rect, bool lowered);
  PART(DrawStatusBarPanelSeparator, spStatusBarPanelSeparator)
  PART(DrawStatusBarToolbarSeparator, spStatusBarToolbarSeparator)
  PART(DrawStatusBarGripBackground, spStatusBarGrip)
  virtual void DrawStatusBarSizeGrip(HDC dc, const TRect& rect);
  PART(DrawProgressSolidBand, spProgressSolidBand)
  PART(DrawProgressDiscreteBand, spProgressDiscreteBand)
  PART(DrawProgressSubstrate, spProgressSubstrate)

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

#undef PART
#undef PART_IN_STATES
