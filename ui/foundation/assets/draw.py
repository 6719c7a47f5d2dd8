#!/usr/bin/python3
"""Draws the component library's pictures and cursors: draw.py [sheet]"""

import math
import os
import sys

sys.dont_write_bytecode = True

import cairo  # noqa: E402

from sketch import *  # noqa: E402,F403

HERE = os.path.dirname(os.path.abspath(__file__))
INK = "#1F2328"

# What stands in the grid's left column, 9 by 9 on white, which is left out.
INDICATORS = {
    "CX_ARROWBITMAP": """
..#......
..##.....
..###....
..####...
..#####..
..####...
..###....
..##.....
..#......""",
    "CX_EDITBITMAP": """
..##.##..
....#....
....#....
....#....
....#....
....#....
....#....
....#....
..##.##..""",
    "CX_INSERTBITMAP": """
.........
....#....
.##.#.##.
..#####..
...###...
..#####..
.##.#.##.
....#....
.........""",
    "CX_MULTIDOTBITMAP": """
.........
.........
...###...
..#####..
..#####..
..#####..
...###...
.........
.........""",
    "CX_MULTIARROWBITMAP": """
....#....
....##...
....###..
##..####.
##..#####
##..####.
....###..
....##...
....#....""",
    "CX_FILTERBITMAP": """
.........
#########
.#######.
..#####..
...###...
...###...
...###...
...##....
...#.....""",
}


def expand_button(pen, expanded):
    # The painter blends the four corner pixels with the ground in these two colours.
    pen.box(0, 0, 11, 11).shade(0, 0, 11, 11, "#9EAEBF", "#2E465F")
    pen.box(1, 1, 9, 9).shade(1, 1, 10, 10, "#FFFFFF", "#DCE6F3")
    pen.box(3, 5, 5, 1)
    if not expanded:
        pen.box(5, 3, 1, 5)
    pen.fill("#2E465F")


def menu_mark(pen):
    """Two chevrons on a disc. The disc's greys become a gradient of the scheme's colours."""
    pen.cr.set_antialias(cairo.ANTIALIAS_NONE)
    pen.box(0, 0, 16, 16).fill("#FF00FF")
    pen.disc(8, 8, 7.5).shade(0, 0, 0, 16, "#F0F0F0", "#404040")
    for top in (4, 8):
        for i in range(3):
            pen.box(5 + i, top + i, 1, 2).box(10 - i, top + i, 1, 2)
    pen.fill("#000000")


def scroll_anchor(pen, vertical, horizontal):
    pen.box(0, 0, 29, 29).fill(PAPER)
    for quarter in range(4):
        if not (vertical, horizontal)[quarter % 2]:
            continue
        pen.cr.save()
        pen.cr.translate(14.5, 14.5)
        pen.cr.rotate(quarter * math.pi / 2)
        pen.polygon((0, -11), (4.5, -6.5), (-4.5, -6.5)).fill(SLATE_DEEP)
        pen.cr.restore()
    pen.disc(14.5, 14.5, 2).fill(ACCENT)


# Cursors: dark with a white rim, so that they show on any ground.

def rimmed(pen, colour=INK, rim=1.25):
    cr = pen.cr
    path = cr.copy_path()
    cr.set_line_join(cairo.LINE_JOIN_ROUND)
    pen.stroke(PAPER, 2 * rim)
    cr.append_path(path)
    pen.fill(colour)


def pointer(pen):
    pen.polygon((1.5, 1.5), (1.5, 17), (5.2, 13.6), (7.8, 19.4), (10.3, 18.3), (7.8, 12.7),
                (12.6, 12.3))
    rimmed(pen, INK, 1.1)


def card(pen, x, y):
    pen.box(x, y, 14, 8, 1.2)
    rimmed(pen, ACCENT, 1)
    pen.box(x + 2, y + 2.5, 8, 1).box(x + 2, y + 4.5, 6, 1).fill(PAPER)


def dragged(pen, many=False, copy=False):
    if many:
        card(pen, 15, 13)
    card(pen, 11, 17)
    pointer(pen)
    if copy:
        pen.disc(26, 26, 4.5)
        rimmed(pen, GREEN, 1)
        pen.box(25.25, 23.5, 1.5, 5).box(23.5, 25.25, 5, 1.5).fill(PAPER)


def refused(pen):
    pen.disc(16, 16, 10)
    rimmed(pen, RED)
    pen.disc(16, 16, 6.8).cut()
    pen.cr.move_to(10.4, 10.4)
    pen.cr.line_to(21.6, 21.6)
    pen.stroke(RED, 3.2)


def removed(pen):
    pen.cr.translate(16, 16)
    pen.cr.rotate(math.pi / 4)
    pen.polygon((-2, -11), (2, -11), (2, -2), (11, -2), (11, 2), (2, 2), (2, 11), (-2, 11), (-2, 2),
                (-11, 2), (-11, -2), (-2, -2))
    rimmed(pen)


def size_bar(pen, turn):
    """A double line with an arrow on each side."""
    pen.cr.translate(16, 16)
    pen.cr.rotate(turn)
    pen.box(-3, -9, 2, 18).box(1, -9, 2, 18)
    for side in (-1, 1):
        pen.polygon((side * 11, 0), (side * 7, -4), (side * 7, -1), (side * 3, -1), (side * 3, 1),
                    (side * 7, 1), (side * 7, 4))
    rimmed(pen)


def scrolling(pen, *quarters):
    """A dot with arrow heads; quarters clockwise from the top."""
    pen.disc(16, 16, 2)
    for quarter in quarters:
        pen.cr.save()
        pen.cr.translate(16, 16)
        pen.cr.rotate(quarter * math.pi / 2)
        pen.polygon((0, -11), (5, -6), (-5, -6))
        pen.cr.restore()
    rimmed(pen)


def dropper(pen):
    pen.cr.translate(3, 29)
    pen.cr.rotate(math.pi / 4)
    pen.polygon((0, 0), (-2, -4), (-2, -15), (2, -15), (2, -4))
    rimmed(pen, "#BFD3F5", 1)
    pen.box(-4.5, -18, 9, 3.4, 1).box(-2.8, -27, 5.6, 9, 2.6, "12")
    rimmed(pen, INK, 1)


CURSORS = {
    "CX_DRAGCURSOR": ((1, 1), dragged, ()),
    "CX_DRAGCOPYCURSOR": ((1, 1), dragged, (False, True)),
    "CX_MULTIDRAGCURSOR": ((1, 1), dragged, (True,)),
    "CX_MULTIDRAGCOPYCURSOR": ((1, 1), dragged, (True, True)),
    "CX_NODROPCURSOR": ((16, 16), refused, ()),
    "CX_REMOVECURSOR": ((16, 16), removed, ()),
    "CX_HORZSIZECURSOR": ((16, 16), size_bar, (0,)),
    "CX_VERTSIZECURSOR": ((16, 16), size_bar, (math.pi / 2,)),
    "CX_FULLSCROLLCURSOR": ((16, 16), scrolling, (0, 1, 2, 3)),
    "CX_HORSCROLLCURSOR": ((16, 16), scrolling, (1, 3)),
    "CX_VERSCROLLCURSOR": ((16, 16), scrolling, (0, 2)),
    "CX_UPSCROLLCURSOR": ((16, 16), scrolling, (0,)),
    "CX_RIGHTSCROLLCURSOR": ((16, 16), scrolling, (1,)),
    "CX_DOWNSCROLLCURSOR": ((16, 16), scrolling, (2,)),
    "CX_LEFTSCROLLCURSOR": ((16, 16), scrolling, (3,)),
    "CX_COLORPICKERCURSOR": ((3, 28), dropper, ()),
}

if __name__ == "__main__":
    bitmaps, cursors = [], []

    def keep(name, picture):
        picture.save_bmp(os.path.join(HERE, name + ".bmp"), alpha=False)
        bitmaps.append(picture)

    for name, rows in INDICATORS.items():
        keep(name, pixels(rows.split(), {"#": SLATE_DEEP, ".": PAPER}))
    keep("DXEXPANDBUTTON_PLUS", draw(11, 11, lambda pen: expand_button(pen, False)))
    keep("DXEXPANDBUTTON_MINUS", draw(11, 11, lambda pen: expand_button(pen, True)))
    keep("DXSUBMENUEXPAND", draw(16, 16, menu_mark, 1))
    keep("CX_VERSCROLLBITMAP", draw(29, 29, lambda pen: scroll_anchor(pen, True, False)))
    keep("CX_HORSCROLLBITMAP", draw(29, 29, lambda pen: scroll_anchor(pen, False, True)))
    keep("CX_FULLSCROLLBITMAP", draw(29, 29, lambda pen: scroll_anchor(pen, True, True)))
    for name, (hot_spot, paint, options) in CURSORS.items():
        picture = draw(32, 32, lambda pen: paint(pen, *options))
        save_icons(os.path.join(HERE, name + ".cur"), [picture], hot_spot)
        cursors.append(picture)
    if len(sys.argv) > 1:
        sheet(sys.argv[1] + "-bitmaps.png", bitmaps)
        sheet(sys.argv[1] + "-cursors.png", cursors, ("#C9D6E6", "#FFFFFF", "#1F2328"), 6, 8)
