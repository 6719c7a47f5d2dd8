#!/usr/bin/python3
"""Draws the pictures of the file dialogs: draw.py [sheet.png]"""

import os
import sys

sys.dont_write_bytecode = True
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "../../../ui/foundation/assets"))

from sketch import *  # noqa: E402,F403

INK = "#46515E"
PALE = "#E8EDF3"


# 16 by 16 each, solid shapes, one beside the other in the order of DialogGlyph.

def folder(pen):
    pen.rounded(1, (1, 2), (6, 2), (8, 4), (15, 4), (15, 14), (1, 14)).fill(AMBER_DEEP)
    pen.box(1, 6, 14, 8, 1).fill(AMBER)


def sheet_of_paper(pen):
    pen.rounded(.8, (3, 1), (9.5, 1), (13, 4.5), (13, 15), (3, 15)).fill("#B9C4D1")
    pen.rounded(.4, (3.8, 1.8), (9, 1.8), (12.2, 5), (12.2, 14.2), (3.8, 14.2)).fill(PAPER)
    pen.polygon((9, 1.6), (12.6, 5.2), (9, 5.2)).fill("#B9C4D1")


def paper(pen):
    sheet_of_paper(pen)
    for y in (7, 9, 11):
        pen.box(5.5, y, 5, 1).fill("#C9D2DC")


def scenery(pen, x, y, w, h):
    pen.box(x, y, w, h, .8).fill("#BFD6FA")
    pen.disc(x + w * .72, y + h * .3, h * .12).fill(AMBER)
    pen.polygon((x, y + h), (x + w * .38, y + h * .38), (x + w * .7, y + h)).fill(GREEN)
    pen.polygon((x + w * .42, y + h), (x + w * .72, y + h * .58), (x + w, y + h)).fill("#167C45")


def picture(pen):
    pen.box(1, 3, 14, 11, 1).fill("#B9C4D1")
    pen.box(2, 4, 12, 9, .5).fill(PAPER)
    scenery(pen, 3, 5, 10, 7)


def home(pen):
    pen.polygon((8, 1.2), (15.4, 8), (14, 8), (14, 14), (2, 14), (2, 8), (.6, 8))
    pen.fill(ACCENT)
    pen.box(6.5, 9, 3, 5, .4).fill("#DCE8FC")


def documents(pen):
    folder(pen)
    pen.box(5, 7, 6, 1).fill(PAPER)
    pen.box(5, 9, 6, 1).fill(PAPER)
    pen.box(5, 11, 4, 1).fill(PAPER)


def pictures(pen):
    folder(pen)
    scenery(pen, 4, 8, 8, 5)


def downloads(pen):
    folder(pen)
    pen.polygon((7, 7), (9, 7), (9, 9.3), (11.2, 9.3), (8, 12.6), (4.8, 9.3), (7, 9.3)).fill(PAPER)


def recent(pen):
    pen.disc(8, 8, 6.8).fill(SLATE)
    pen.disc(8, 8, 5.3).fill(PAPER)
    pen.box(7.3, 4, 1.4, 4.8, .6).fill(SLATE_DEEP)
    pen.box(7.3, 7.4, 4.2, 1.4, .6).fill(SLATE_DEEP)


def drive(pen):
    pen.box(4.5, 1, 7, 4).fill(SLATE_LIGHT)
    pen.box(6, 2.2, 1.3, 1.3).fill(PAPER)
    pen.box(8.7, 2.2, 1.3, 1.3).fill(PAPER)
    pen.box(3, 5, 10, 10, 1.4).fill(SLATE)
    pen.box(7, 11.2, 2, 1.6, .4).fill("#7FE0A6")


def computer(pen):
    pen.box(1, 2, 14, 10, 1.2).fill(SLATE_DEEP)
    pen.box(2, 3, 12, 7, .4).fill("#BFD6FA")
    pen.polygon((6.5, 12), (9.5, 12), (10.5, 14), (5.5, 14)).fill(SLATE)


def arrow(pen, turn):
    pen.cr.translate(8, 8)
    pen.cr.rotate(turn * math.pi / 2)
    pen.polygon((0, -5.6), (5.2, -.4), (3.9, .9), (.9, -2.1), (.9, 5.6), (-.9, 5.6), (-.9, -2.1),
                (-3.9, .9), (-5.2, -.4)).fill(INK)


def back(pen):
    arrow(pen, 3)


def up(pen):
    arrow(pen, 0)


def new_folder(pen):
    folder(pen)
    pen.box(9, 8.6, 7, 7, 3.5).cut(1)
    pen.disc(12.4, 12.2, 3.6).fill(GREEN)
    pen.box(11.8, 10, 1.2, 4.4).fill(PAPER)
    pen.box(10.2, 11.6, 4.4, 1.2).fill(PAPER)


GLYPHS = (folder, paper, picture, home, documents, pictures, downloads, recent, drive, computer,
          back, up, new_folder)

if __name__ == "__main__":
    shown = [draw(16, 16, paint) for paint in GLYPHS]
    strip = shown[0]
    for one in shown[1:]:
        strip = strip.beside(one)
    strip.save_bmp(os.path.join(HERE, "DIALOGGLYPHS.bmp"))
    if len(sys.argv) > 1:
        sheet(sys.argv[1], shown, zoom=10)
