#!/usr/bin/python3
"""Draws the pictures of the picture and blob editors: draw.py [sheet.png]"""

import math
import os
import sys

sys.dont_write_bytecode = True
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "../../foundation/assets"))

from sketch import *  # noqa: E402,F403

EDGE = "#8595A8"
PALE_EDGE = "#C3CCD7"

# 16 by 16 each. First those of the context menu.


def page(pen, x, y, w, h, edge=EDGE):
    """A sheet with a folded corner."""
    fold = 3
    pen.polygon((x, y), (x + w - fold, y), (x + w, y + fold), (x + w, y + h), (x, y + h)).fill(edge)
    pen.polygon((x + 1, y + 1), (x + w - fold, y + 1), (x + w - 1, y + fold), (x + w - 1, y + h - 1),
                (x + 1, y + h - 1)).fill(PAPER)
    pen.polygon((x + w - fold, y), (x + w, y + fold), (x + w - fold, y + fold)).fill(edge)


def lines(pen, x, y, widths, colour=SLATE_LIGHT):
    for i, width in enumerate(widths):
        pen.box(x, y + 2 * i, width, 1).fill(colour)


def cut(pen):
    for tip, ring in (((4, 1), 11.5), ((12, 1), 4.5)):
        side = 1 if ring > 8 else -1
        pen.polygon(tip, (tip[0] + side * 1.6, tip[1] + .4), (ring, 10.4), (ring - side * 1.6, 10.8))
        pen.fill(SLATE_DEEP)
    for x in (4.3, 11.7):
        pen.disc(x, 12.3, 1.9)
        pen.stroke(ACCENT, 1.5)


def copy(pen):
    page(pen, 2, 1, 8, 11)
    page(pen, 6, 4, 8, 11)
    lines(pen, 8, 9, (4, 4, 3), ACCENT)


def paste(pen):
    pen.box(2, 2, 11, 13, 1).fill(AMBER_DEEP)
    pen.box(3, 3, 9, 11, .5).fill(AMBER)
    pen.box(5, 1, 5, 3, .8).fill(SLATE_DEEP)
    page(pen, 6, 6, 8, 10)
    lines(pen, 8, 11, (4, 3), ACCENT)


def delete(pen):
    for a, b in (((3, 3), (13, 13)), ((13, 3), (3, 13))):
        pen.cr.move_to(*a)
        pen.cr.line_to(*b)
        pen.stroke(RED, 2.2)


def load(pen):
    pen.rounded(.8, (1, 3), (6, 3), (7.5, 5), (13, 5), (13, 14), (1, 14)).fill(AMBER_DEEP)
    pen.rounded(.8, (3.6, 7), (15.6, 7), (13, 14), (1, 14)).fill(AMBER)


def save(pen):
    pen.rounded(.8, (1, 1), (13, 1), (15, 3), (15, 15), (1, 15)).fill(ACCENT)
    pen.box(4, 1, 7, 4).fill("#DCE8FC")
    pen.box(8, 2, 2, 2).fill(ACCENT_DEEP)
    pen.box(3, 8, 10, 7).fill(PAPER)
    lines(pen, 5, 10, (6, 6), SLATE_LIGHT)


# What a blob holds; without a value it is an empty outline.


def blob(pen, is_null):
    page(pen, 2, 1, 12, 14, PALE_EDGE if is_null else EDGE)
    if is_null:
        return
    for y, row in enumerate(("101", "011", "110")):
        for x, bit in enumerate(row):
            one = bit == "1"
            pen.box(4 + 3 * x, 6 + 3 * y, 1 if one else 2, 2).fill(VIOLET if one else SLATE_LIGHT)


def memo(pen, is_null):
    page(pen, 2, 1, 12, 14, PALE_EDGE if is_null else EDGE)
    if not is_null:
        lines(pen, 4, 5, (6, 8, 8, 8, 5), ACCENT)


def picture(pen, is_null):
    pen.box(1, 2, 14, 12).fill(PALE_EDGE if is_null else EDGE)
    pen.box(2, 3, 12, 10).fill(PAPER)
    if is_null:
        return
    pen.box(3, 4, 10, 8).fill("#BFD6FA")
    pen.disc(10.3, 6.3, 1.2).fill(AMBER)
    pen.polygon((3, 12), (6.5, 6.8), (10, 12)).fill(GREEN)
    pen.polygon((7.5, 12), (10.5, 8.6), (13, 11.4), (13, 12)).fill("#167C45")


def ole(pen, is_null):
    edge = PALE_EDGE if is_null else SLATE
    for x, y, colour in ((1, 1, "#BFD6FA"), (6, 6, AMBER)):
        pen.box(x, y, 9, 9).fill(edge)
        pen.box(x + 1, y + 1, 7, 7).fill(PAPER if is_null else colour)


MENU = {"CUT": cut, "COPY": copy, "PASTE": paste, "DELETE": delete, "LOAD": load, "SAVE": save}
BLOBS = {"BLOB": blob, "MEMO": memo, "PICT": picture, "OLE": ole}

if __name__ == "__main__":
    drawn = []

    def keep(name, paint):
        drawn.append(draw(16, 16, paint))
        drawn[-1].save_bmp(os.path.join(HERE, name + ".bmp"))

    for name, paint in MENU.items():
        keep("CXMENUIMAGE_" + name, paint)
    for name, paint in BLOBS.items():
        keep("CXBMBLOB_" + name + "_NULL", lambda pen, paint=paint: paint(pen, True))
        keep("CXBMBLOB_" + name, lambda pen, paint=paint: paint(pen, False))
    if len(sys.argv) > 1:
        sheet(sys.argv[1], drawn)
