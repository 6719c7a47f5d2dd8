#!/usr/bin/python3
"""Draws the sheets of the ribbon's skins, the lamps of the status bar and the glyphs of the extra
bar items.

Where each part lies in its sheet is told by ../skins/SkinParts.cpp alone. Whatever the schemes have
in common lies in the common sheet. A part's borders keep their size and the middle is stretched, so
corners stay inside its margins and the middle is plain.
"""

import os
import re
import sys

sys.dont_write_bytecode = True
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "../../foundation/assets"))

from sketch import *  # noqa: E402,F403

# The theme's tones.
SURFACE, PANEL_BORDER, BORDER = "#FFFFFF", "#D9DDE3", "#C9CED6"
HOT, HOT_BORDER, PRESSED, PRESSED_BORDER = "#E4EEFC", "#7FA6E6", "#D0E0FA", "#5F8FDE"
INK, DISABLED = "#46515E", "#A3AAB3"


class Scheme:
    """Tones; pairs are for an active and an inactive form. The program writes its texts on them in
    colours of its own, which must stay readable."""

    def __init__(self, **tones):
        self.__dict__.update(tones)


BLUE = Scheme(
    caption=("#F4F8FE", "#F8F9FB"), frame=("#7DA5DA", "#B7C4D4"), side=("#BFDBFF", "#DCE6F2"),
    toolbar=("#DDEAFC", "#E9EEF5"), caption_glyph="#3E5C85", mark="#3E5C85", caption_grey="#9AA1AB",
    tab_hot="#DCEBFF", tab_key=HOT, context="#FFFFFF", context_tab="#FFFFFF",
    surface="#F5F9FF", edge="#9DBFEC",
    card="#FFFFFF", card_edge="#CCDDF3", band="#E8F1FD", band_glyph="#3E5C85", ink="#3E5C85",
    edit="#EAF2FB", status="#CDE1FC", raised="#E2EDFD", status_line="#9DBFEC",
    menu_side="#BED3ED", menu_edge="#9BAFCA", tip="#F1F6FE", tip_edge="#B4C6DF")
BLACK = Scheme(
    caption=("#3A3B3D", "#48494B"), frame=("#232425", "#5E6063"), side=("#535353", "#5E5F61"),
    toolbar=("#D3D5D8", "#B4B6B9"), caption_glyph="#FFFFFF", mark="#FFFFFF", caption_grey="#B4B6B9",
    tab_hot="#6C6E71", tab_key=HOT, context="#3A3B3D", context_tab="#434446",
    surface="#DFE1E4", edge="#3F4042",
    card="#F2F3F5", card_edge="#BFC3C8", band="#66696E", band_glyph="#FFFFFF", ink=INK,
    edit="#E8E8E8", status="#535353", raised="#67696B", status_line="#3B3C3D",
    menu_side="#4F4F50", menu_edge="#434241", tip="#F7F8F9", tip_edge="#8A8D92")
SILVER = Scheme(
    caption=("#F3F4F7", "#F7F8FA"), frame=("#969DAA", "#BFC4CD"), side=("#D0D4DD", "#E0E3E9"),
    toolbar=("#E1E4EB", "#EAECF0"), caption_glyph="#4C535C", mark="#4C535C", caption_grey="#9AA1AB",
    tab_hot="#E6E8EE", tab_key=HOT, context="#FFFFFF", context_tab="#FFFFFF",
    surface="#F9FAFB", edge="#B0B6C1",
    card="#FFFFFF", card_edge="#D9DDE3", band="#ECEEF2", band_glyph="#4C535C", ink="#4C535C",
    edit="#E8E8E8", status="#DADDE5", raised="#E9EBF0", status_line="#B0B6C1",
    menu_side="#CDD2D8", menu_edge="#A9AEB4", tip="#F7F8FA", tip_edge="#B9BEC8")
SCHEMES = {"BLUE": BLUE, "BLACK": BLACK, "SILVER": SILVER}

# A button's fill and border.
LOOKS = {
    "hot": (HOT, HOT_BORDER),
    "pale": ("#F4F8FE", "#B5CCF1"),  # the other half is hot
    "pressed": (PRESSED, PRESSED_BORDER),
    "checked": ("#D9E6FB", HOT_BORDER),
    "checked hot": ("#C6D9F8", PRESSED_BORDER),
    "disabled": ("#F5F6F8", PANEL_BORDER),
    "plain": (SURFACE, BORDER),
}

# Drawings are called with a pen, the cell's size, its number and the scheme.


def plate(pen, w, h, fill, edge, radius=2, open_sides="", corners="1234"):
    """A box with a border of one pixel. An open side lies outside of the picture."""
    out = {side: 8 if side in open_sides else 0 for side in "ltrb"}
    x, y, w, h = -out["l"], -out["t"], w + out["l"] + out["r"], h + out["t"] + out["b"]
    inner = x + 1, y + 1, w - 2, h - 2, max(radius - 1, 0), corners
    pen.box(x, y, w, h, radius, corners).fill(edge)
    pen.box(*inner).cut()
    if fill:
        pen.box(*inner).fill(fill)


def buttons(*looks, **shape):
    def paint(pen, w, h, cell, s):
        plate(pen, w, h, *LOOKS[looks[cell]], **shape)
    return paint


def tone(s, name):
    return getattr(s, name, name)


def flat(*names):
    def paint(pen, w, h, cell, s):
        pen.box(0, 0, w, h).fill(tone(s, names[cell]))
    return paint


def rows(*names):
    """One line below the other."""
    def paint(pen, w, h, cell, s):
        for y in range(h):
            pen.box(0, y, w, 1).fill(tone(s, names[min(y, len(names) - 1)]))
    return paint


def columns(*names):
    def paint(pen, w, h, cell, s):
        for x in range(w):
            pen.box(x, 0, 1, h).fill(tone(s, names[min(x, len(names) - 1)]))
    return paint


def dots(pen, text, colour, x=0, y=0):
    """A glyph from text: # a pixel, + half, . a quarter of one."""
    for row, line in enumerate(text):
        for column, c in enumerate(line):
            if c != " ":
                pen.box(x + column, y + row, 1, 1).fill(colour, {"#": 1, "+": .55, ".": .25}[c])


def glyph(text, *names):
    def paint(pen, w, h, cell, s):
        dots(pen, text, tone(s, names[cell]))
    return paint


# --- The form ---


def caption(pen, w, h, cell, s):
    pen.box(0, 0, w, h).fill(s.frame[cell])
    pen.box(1, 1, w - 2, h + 4, 3.5, "12").fill(s.caption[cell])


def border(left):
    def paint(pen, w, h, cell, s):
        pen.box(0, 0, w, h).fill(s.side[cell])
        pen.box(0 if left else w - 1, 0, 1, h).fill(s.frame[cell])
    return paint


def bottom(radius):
    def paint(pen, w, h, cell, s):
        pen.box(0, 0, w, h).fill(s.frame[cell])
        pen.box(1, -8, w - 2, h + 7, radius).fill(s.side[cell])
    return paint


def thin_bottom(pen, w, h, cell, s):
    pen.box(0, 0, w, h).fill(s.frame[cell])


def status_border(left, radius):
    """Cells: active, active and raised, inactive, inactive and raised."""
    def paint(pen, w, h, cell, s):
        inactive = cell // 2
        pen.box(0, 0, w, h).fill(s.frame[inactive])
        pen.box(1 if left else -8, 0, w + 7, h - 1, radius, "34").fill(
            s.raised if cell % 2 else s.status)
        pen.box(1 if left else 0, 0, w - 1, 1).fill(s.status_line)
    return paint


def toolbar(x):
    """Beside the round application button, whose shape it follows; x is where the cell begins."""
    def paint(pen, w, h, cell, s):
        pen.cr.translate(-x, 0)
        pen.box(0, 0, 31, h, 5).fill(s.toolbar[cell])
        pen.disc(-12.5, 21, 22).cut()
    return paint


def toolbar_start(pen, w, h, cell, s):
    pen.box(0, 0, w + 8, h, 5).fill(s.toolbar[cell])


def caption_button(pen, w, h, cell, s):
    look = LOOKS[("hot", "pressed", "pale")[cell]]
    if cell == 2 and s is BLACK:
        look = "#55575A", "#6E7174"
    plate(pen, w, h, *look)


def caption_colour(s, cell):
    return (s.caption_glyph, INK if s is BLACK else s.caption_glyph,
            INK if s is BLACK else s.caption_glyph, s.caption_grey)[cell]


def caption_glyph(text):
    def paint(pen, w, h, cell, s):
        dots(pen, text, caption_colour(s, cell))
    return paint


MINIMIZE = [" " * 9] * 6 + ["#########"] * 2 + [" " * 9]
MAXIMIZE = ["#########"] * 2 + ["#       #"] * 6 + ["#########"]
RESTORE = ["  #######", "  #######", "  #     #", "####### #", "####### #", "#     # #", "#     ###",
           "#     #  ", "#######  "]


def close(pen, w, h, cell, s):
    for a, b in (((1, 1), (8, 8)), ((8, 1), (1, 8))):
        pen.cr.move_to(*a)
        pen.cr.line_to(*b)
        pen.stroke(caption_colour(s, cell), 1.7)


def question(pen, x, y, size, colour):
    cr = pen.cr
    cr.save()
    cr.translate(x, y)
    cr.scale(size, size)
    cr.new_sub_path()
    cr.arc(0, -1.8, 1.9, 1.05 * math.pi, 2.3 * math.pi)
    cr.curve_to(.5, .2, 0, .3, 0, 1.4)
    cr.restore()
    pen.stroke(colour, 1.4 * size)
    pen.disc(x, y + 3.3 * size, .85 * size).fill(colour)


def help_mark(pen, w, h, cell, s):
    question(pen, 4.5, 4.6, 1.05, caption_colour(s, cell))


def application_button(pen, w, h, cell, s):
    """The program's icon lies in its middle."""
    for grow in (1.7, 1.1, .5):
        pen.disc(20, 20.8, 18.4 + grow).fill("#1F2328", .06)
    edge, face = ((s.frame[0], SURFACE), (HOT_BORDER, HOT), (PRESSED_BORDER, PRESSED))[cell]
    pen.disc(20, 20, 18.4).fill(edge)
    pen.disc(20, 20, 17.3).fill(face)


# --- Tabs. The last line is the upper edge of the groups; the active tab is open to them. ---


def tab(pen, w, h, cell, s):
    pen.box(0, h - 1, w, 1).fill(s.edge)
    if cell == 1:
        pen.box(1, 1, w - 2, h - 2, 3, "12").fill(s.tab_hot)
    elif cell == 4:
        pen.box(0, 0, w, h + 8, 4).cut()
        pen.box(0, 0, w, h + 8, 4).fill(ACCENT)
        pen.box(2, 2, w - 4, h, 2).fill(s.tab_key)
    elif cell > 1:
        open_box(pen, w, h, s.edge, SURFACE if cell == 3 and s is not BLACK else s.surface)
        top_line(pen, w, ACCENT)


def open_box(pen, w, h, edge, fill):
    pen.box(0, 0, w, h + 8, 4).cut()
    pen.box(0, 0, w, h + 8, 4).fill(edge)
    pen.box(1, 1, w - 2, h + 8, 3).fill(fill)


def top_line(pen, w, colour):
    pen.cr.save()
    pen.cr.rectangle(0, 0, w, 2)
    pen.cr.clip()
    pen.box(0, 0, w, 20, 4).fill(colour)
    pen.cr.restore()


# Over the context's colour, which they let through.


def context_tab(pen, w, h, cell, s):
    pen.box(0, 0, w, h).fill(s.context_tab, .8)
    if cell == 1:
        pen.box(1, 1, w - 2, h - 2, 3, "12").fill(s.tab_hot, .5)
    elif cell > 1:
        pen.box(0, 0, w, h + 8, 4).cut()
        pen.box(1, 2, w - 2, h).fill(s.tab_key if cell == 4 else s.surface, .9)
        if cell == 4:
            plate(pen, w, h, None, ACCENT, 4, "b")
        for x in (0, w - 1):
            pen.box(x, 4, 1, h).fill(s.edge)
        return
    pen.box(0, h - 1, w, 1).fill(s.edge)


def context_background(pen, w, h, cell, s):
    pen.box(0, 3, w, h).fill(s.context, .8)


def groups_area(cover):
    def paint(pen, w, h, cell, s):
        pen.box(0, 0, w, h, 4, "34").fill(s.edge)
        pen.box(1, 1, w - 2, h - 2, 3, "34").cut()
        pen.box(1, 1, w - 2, h - 2, 3, "34").fill(s.surface, cover)
    return paint


def tab_scroll(pen, w, h, cell, s):
    pen.box(0, h - 1, w, 1).fill(s.edge)
    fill, edge = ((s.surface, s.edge), LOOKS["hot"], LOOKS["pressed"])[cell]
    plate(pen, w, h - 2, fill, edge, 3)


def groups_scroll(pen, w, h, cell, s):
    fill, edge = ((s.card, s.card_edge), LOOKS["hot"], LOOKS["pressed"])[cell]
    plate(pen, w, h, fill, edge, 3)


# --- Groups: cards with a band for the caption ---


GROUP_HOT = "#A6C2EE"


def group_body(pen, w, h, cell, s):
    plate(pen, w, h, s.card, GROUP_HOT if cell else s.card_edge, 3, "b")


def group_band(pen, w, h, cell, s):
    plate(pen, w, h, s.band, GROUP_HOT if cell else s.card_edge, 3, "t")


def collapsed_group(pen, w, h, cell, s):
    fill, edge = ((s.card, s.card_edge), LOOKS["hot"], LOOKS["pressed"], LOOKS["pale"])[cell]
    plate(pen, w, h, fill, edge, 3)


def collapsed_image(pen, w, h, cell, s):
    plate(pen, w, h, SURFACE, BORDER if cell == 0 else HOT_BORDER, 3)
    pen.box(1, h - 7, w - 2, 6, 2, "34").fill("#E9ECF1" if cell == 0 else PRESSED)


def launcher(pen, w, h, cell, s):
    """A corner and an arrow out of it: the group has a dialog."""
    if s is BLACK:  # lies on the dark band and on the pale face of a hot button
        pen.box(0, 0, w, h, 2).fill("#54575C")
    dots(pen, ["######", "#", "#  #", "#   # #", "#    ##", "#   ###"],
         DISABLED if cell else s.band_glyph, 2, 3)


# --- Buttons in a row ---

GROUPED = ("plain", "disabled", "hot", "pale", "pressed", "pressed", "checked", "checked hot",
           "disabled")


def group_separator(*edges):
    def paint(pen, w, h, cell, s):
        pen.box(w - 1, 0, 1, h).fill(edges[cell])
    return paint


def group_end(left):
    def paint(pen, w, h, cell, s):
        plate(pen, w, h, None, BORDER, 2, "r" if left else "l")
    return paint


# --- Menus ---


def check(pen, w, h, cell, s):
    plate(pen, w, h, *LOOKS["disabled" if cell else "checked"])
    pen.cr.move_to(5.5, 10.2)
    pen.cr.line_to(8.8, 13.5)
    pen.cr.line_to(14.6, 6.7)
    pen.stroke(DISABLED if cell else ACCENT_DEEP, 2)


def menu_mark(pen, w, h, cell, s):
    pen.disc(8.5, 8.5, 7.5).fill(BORDER)
    pen.disc(8.5, 8.5, 6.5).fill(SURFACE)
    for y in (4.6, 8.1):
        pen.cr.move_to(5.8, y)
        pen.cr.line_to(8.5, y + 2.7)
        pen.cr.line_to(11.2, y)
        pen.stroke(s.ink, 1.3)


def detach(pen, w, h, cell, s):
    plate(pen, w, h, *(LOOKS["hot"] if cell else ("#EEF0F3", PANEL_BORDER)))


def help_button(pen, w, h, cell, s):
    pen.disc(8, 8, 7.5).fill(ACCENT)
    question(pen, 8, 7.6, 1.2, PAPER)


def toolbar_glyph(pen, w, h, cell, s):
    pen.box(1, 4, 14, 8, 1.5).fill(SLATE)
    for x, colour in ((3, PAPER), (6.5, AMBER), (10, PAPER)):
        pen.box(x, 6.5, 3, 3).fill(colour)


def menu_frame(pen, w, h, cell, s):
    plate(pen, w, h, s.menu_side, s.menu_edge, 3)


def tip(pen, w, h, cell, s):
    plate(pen, w, h, s.tip, s.tip_edge)


def progress(pen, w, h, cell, s):
    pen.box(0, 0, w, h, 1).fill(ACCENT)


# --- Toolbars, status bar ---


def plain_box(pen, w, h, cell, s):
    plate(pen, w, h, s.surface, s.edge)


def toolbar_below(pen, w, h, cell, s):
    pen.box(0, 0, w, h).fill(s.surface)
    pen.box(0, h - 1, w, 1).fill(s.edge)


def separator(line, light=None):
    """A line with a little room above and below."""
    def paint(pen, w, h, cell, s):
        pen.box(0, 0, w, h).fill(s.status)
        pen.box(0, 0, w, 1).fill(s.status_line)
        pen.box(line, 2, 1, h - 5).fill(s.status_line)
    return paint


# --- Galleries ---


def gallery_button(*arrow):
    looks = "plain", "hot", "pressed", "disabled"

    def paint(pen, w, h, cell, s):
        plate(pen, w, h, *LOOKS[looks[cell]])
        dots(pen, arrow, DISABLED if cell == 3 else s.ink, 5, 8)
    return paint


def grip(corner):
    """Three rows of dots towards a corner."""
    def paint(pen, w, h, cell, s):
        for i in range(3):
            for j in range(i + 1):
                y = 2 * i if corner == "bottom" else 4 - 2 * i
                pen.box(5 - 2 * j, y + 1, 1, 1).fill(s.ink, .75)
    return paint


def wide_grip(pen, w, h, cell, s):
    for x in range(2, w - 2, 3):
        pen.box(x, 3, 2, 2).fill(s.ink, .6)


UP, DOWN, RIGHT = ["  #", " ###", "#####"], ["#####", " ###", "  #"], ["#", "##", "###", "####",
                                                                      "###", "##", "#"]

PARTS = {
    "spCaption": caption,
    "spLeftBorder": border(True),
    "spRightBorder": border(False),
    "spThinBottomBorder": thin_bottom,
    "spThickBottomBorder": bottom(3.5),
    "spThickBottomBorderOfThinFrame": bottom(0),
    "spToolbarLeftByButton": toolbar(0),
    "spToolbarLeft": toolbar_start,
    "spToolbarRight": toolbar(13),
    "spCaptionButton": caption_button,
    "spMinimizeGlyph": caption_glyph(MINIMIZE),
    "spMaximizeGlyph": caption_glyph(MAXIMIZE),
    "spRestoreGlyph": caption_glyph(RESTORE),
    "spCloseGlyph": close,
    "spHelpGlyph": help_mark,
    "spApplicationButton": application_button,

    "spSmallButton": buttons("hot", "pressed", "checked", "checked hot", "disabled"),
    "spSmallButtonMain": buttons("hot", "pale", "pressed", "pale", "checked", "checked hot",
                                 "disabled", open_sides="r"),
    "spSmallButtonDrop": buttons("hot", "pale", "pressed", "pressed", "checked", "checked hot",
                                 "disabled"),
    "spLargeButton": buttons("hot", "pressed", "checked", "checked hot", "disabled"),
    "spLargeButtonMain": buttons("hot", "pale", "pressed", "checked", "checked hot",
                                 open_sides="b"),
    "spLargeButtonDrop": buttons("hot", "pale", "pressed", "disabled"),
    "spGroupCaptionButton": buttons("hot", "pressed"),
    "spHelpButton": help_button,

    "spMenuDetachBand": detach,
    "spMenuCheckBackground": buttons("checked", "disabled"),
    "spMenuCheckGlyph": check,
    "spMenuGlyphColumn": flat("#F7F8FA"),
    "spMenuContent": flat(SURFACE),
    "spMenuSeparatorHorz": rows("#E3E6EB", SURFACE),
    "spMenuSeparatorVert": columns("#ECEEF2", SURFACE),
    "spDropDownBorder": buttons("plain", radius=0),
    "spMenuScrollButton": buttons("hot", "pressed"),
    "spToolbarDefaultGlyph": toolbar_glyph,
    "spProgressSolidBand": progress,
    "spProgressDiscreteBand": progress,

    "spTab": tab,
    "spTabSeparator": flat("edge"),
    "spContextTab": context_tab,
    "spContextTabSeparator": flat("edge"),
    "spContextBackground": context_background,
    "spTabScrollLeft": tab_scroll,
    "spTabScrollRight": tab_scroll,
    "spGroupsScrollLeft": groups_scroll,
    "spGroupsScrollRight": groups_scroll,
    "spTabGroupsArea": groups_area(1),
    "spContextTabGroupsArea": groups_area(.9),
    "spGroupBody": group_body,
    "spGroupCaptionBand": group_band,
    "spMarkArrow": glyph(["", " #####", "", "", " #####", "  ###", "   #"], "mark", "ink"),
    "spMarkArrowWithChevron": glyph(["# #", " # #", "# #", "", " #####", "  ###", "   #"], "mark",
                                    "ink"),
    "spCollapsedGroup": collapsed_group,
    "spCollapsedGroupImage": collapsed_image,
    "spGroupCaptionGlyph": launcher,

    "spDropDownArrow": glyph(DOWN, "ink", DISABLED, "ink"),
    "spEditButton": flat("edit", "#EFEFEF", HOT, "#F4F8FE", PRESSED, PRESSED),
    "spGroupedButton": buttons(*GROUPED, open_sides="lr"),
    "spButtonGroupLeft": group_end(True),
    "spButtonGroupRight": group_end(False),
    "spButtonGroupSeparator": group_separator(BORDER, PANEL_BORDER, HOT_BORDER, PANEL_BORDER),
    "spButtonGroupSplitSeparator": group_separator(BORDER, PANEL_BORDER, HOT_BORDER,
                                                   PRESSED_BORDER, PANEL_BORDER),

    "spMenuArrowDown": glyph(["#######", " #####", "  ###", "   #"], "ink"),
    "spMenuArrowRight": glyph(RIGHT, "ink"),
    "spApplicationMenuButton": buttons("plain"),
    "spApplicationMenuBorder": menu_frame,
    "spApplicationMenuHeader": flat("menu_side"),
    "spApplicationMenuFooter": flat("menu_side"),
    "spMenuMark": menu_mark,
    "spMenuScrollArea": flat("#F7F8FA"),
    "spScrollArrow": glyph(DOWN, "ink"),
    "spScreenTip": tip,
    "spProgressSubstrate": buttons("plain"),

    "spToolbarBelowRibbon": toolbar_below,
    "spToolbarPopup": plain_box,
    "spToolbarGroupButton": buttons("plain", "hot", "pressed", "disabled"),
    "spToolbarGroupButtonBelow": buttons("plain", "hot", "pressed", "disabled"),

    "spStatusBar": rows("status_line", "status"),
    "spStatusBarRaised": rows("status_line", "raised"),
    "spStatusBarGrip": separator(1),
    "spStatusBarToolbarSeparator": separator(0),
    "spFrameLeft": status_border(True, 3),
    "spThinFrameLeft": status_border(True, 0),
    "spFrameRight": status_border(False, 3),
    "spThinFrameRight": status_border(False, 0),

    "spGalleryButtonUp": gallery_button(*UP),
    "spGalleryButtonDown": gallery_button(*DOWN),
    "spGalleryButtonMore": gallery_button("#####", "", *DOWN),
    "spGalleryFilterBand": rows("menu_side"),
    "spGalleryGroupHeader": flat("#EEF0F3"),
    "spGalleryTopBand": flat("#EEF0F3"),
    "spGalleryBottomBand": flat("#EEF0F3"),
    "spGalleryTopGrip": grip("top"),
    "spGalleryBottomGrip": grip("bottom"),
    "spGalleryVerticalGrip": wide_grip,
}

# Those that show a piece of another part.
PIECES = {"spMaximizedCaption", "spCaptionLeftBorder", "spCaptionRightBorder", "spRibbonTopArea",
          "spStatusBarPanelSeparator"}


def places():
    """(part, sheet, (left, top, width, height), number of cells, side by side)"""
    line = re.compile(r'\{(sp\w+), (\w+), \{([\d, ]+)\}, \{[\d, ]*\}, "([\d-]+)"(.*)\},')
    with open(os.path.join(HERE, "../skins/SkinParts.cpp")) as file:
        for part, sheet, place, cells, more in line.findall(file.read()):
            count = 1 + max(int(c) for c in cells if c != "-")
            yield part, sheet, tuple(map(int, place.split(","))), count, "true" in more


def draw_sheet(name, size, scheme=None):
    result = Picture(*size)
    for part, sheet, (left, top, w, h), count, side_by_side in places():
        if sheet != name or part in PIECES:
            continue
        for cell in range(count):
            picture = draw(w, h, lambda pen: PARTS[part](pen, w, h, cell, scheme))
            x, y = (left + cell * w, top) if side_by_side else (left, top + cell * h)
            for row in range(h):
                start = (y + row) * result.width + x
                result.pixels[start:start + w] = picture.row(row)
    return result


# --- Lamps of the status bar, glyphs of the extra items ---

LAMPS = {"GRAY": ("#9AA1AB", "#C9CED6"), "YELLOW": ("#C98A12", "#F5C542"),
         "BLUE": ("#2458B8", "#4C86EC"), "GREEN": ("#167C45", "#2FB36C"),
         "RED": ("#A8322D", "#E25650"), "TEAL": ("#127A80", "#2BAFB6"),
         "PURPLE": ("#6B3FA0", "#9A6BD3")}


def lamp(pen, edge, face):
    pen.box(0, 0, 17, 8, 3).fill(edge)
    pen.box(1, 1, 15, 6, 2).fill(face)
    pen.box(3, 2, 5, 1.2, .6).fill(PAPER, .7)


def colour_combo(pen):
    for x, y, colour in ((1, 1, RED), (9, 1, AMBER), (1, 9, GREEN), (9, 9, ACCENT)):
        pen.box(x, y, 6, 6, 1).fill(colour)


def letter_a(pen, x, y, size, colour):
    k = size / 12
    pen.polygon((x, y + size), (x + 4.6 * k, y), (x + 7.4 * k, y), (x + size, y + size),
                (x + 9.3 * k, y + size), (x + 8.2 * k, y + 8.9 * k), (x + 3.8 * k, y + 8.9 * k),
                (x + 2.7 * k, y + size)).fill(colour)
    pen.polygon((x + 4.6 * k, y + 6.7 * k), (x + 7.4 * k, y + 6.7 * k), (x + 6 * k, y + 2.7 * k))
    pen.cut()


def font_combo(pen):
    letter_a(pen, 2, 0, 12, ACCENT)
    pen.box(2, 14, 12, 1).fill(SLATE)


def date_combo(pen):
    pen.box(1, 2, 14, 13, 1.5).fill(SLATE)
    pen.box(2, 6, 12, 8, .5).fill(PAPER)
    for x in (4, 11):
        pen.box(x, 1, 1, 3).fill(SLATE_DEEP)
    for i in range(6):
        pen.box(4 + i % 3 * 3, 8 + i // 3 * 3, 2, 2).fill(RED if i == 4 else SLATE_LIGHT)


def tree_combo(pen):
    pen.box(3, 4, 1, 9).fill(SLATE_LIGHT)
    for y in (7, 12):
        pen.box(3, y, 4, 1).fill(SLATE_LIGHT)
    pen.box(1, 1, 7, 3).fill(AMBER_DEEP)
    for y in (6, 11):
        pen.box(7, y, 8, 3).fill(ACCENT)


def image_combo(pen):
    pen.box(1, 2, 14, 12, 1).fill(SLATE)
    pen.box(2, 3, 12, 10).fill(PAPER)
    pen.box(3, 4, 10, 8).fill("#BFD6FA")
    pen.disc(10.5, 6.5, 1.3).fill(AMBER)
    pen.polygon((3, 12), (6.5, 6.5), (10, 12)).fill(GREEN)


def outline_font(pen):
    letter_a(pen, 0, 0, 12, ACCENT)


GLYPHS = {"DXBARCOLORCOMBO": (16, colour_combo), "DXBARFONTNAMECOMBO": (16, font_combo),
          "DXBARDATECOMBO": (16, date_combo), "DXBARTREEVIEWCOMBO": (16, tree_combo),
          "DXBARIMAGECOMBO": (16, image_combo), "DXBARTRUETYPEFONT": (12, outline_font)}

if __name__ == "__main__":
    def path(name):
        return os.path.join(HERE, name)

    draw_sheet("Common", (121, 379)).save_png(path("RIBBONCOMMON.png"))
    for name, scheme in SCHEMES.items():
        draw_sheet("Ribbon", (93, 554), scheme).save_png(path("RIBBON" + name + ".png"))
        draw_sheet("Form", (50, 292), scheme).save_png(path("FORM" + name + ".png"))
    for name, tones in LAMPS.items():
        draw(17, 8, lambda pen: lamp(pen, *tones)).save_bmp(path("DXSTATUSBAR_" + name + ".bmp"))
    for name, (size, paint) in GLYPHS.items():
        draw(size, size, paint).save_bmp(path(name + ".bmp"))
