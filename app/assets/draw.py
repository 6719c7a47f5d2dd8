#!/usr/bin/python3
"""Draws the program's own pictures: draw.py [sheet.png]"""

import math
import os
import sys

sys.dont_write_bytecode = True
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "../../ui/foundation/assets"))

import cairo  # noqa: E402

from sketch import *  # noqa: E402,F403


# The command glyphs: 32 by 32, solid shapes, light from above, no outlines.

def folder(pen):
    pen.rounded(1.6, (3, 6), (12, 6), (15, 9), (27, 9), (27, 25), (3, 25)).fill(AMBER_DEEP)
    pen.rounded(1.6, (7.4, 13), (30.5, 13), (26.4, 27), (3, 27)).fill(AMBER)


def disk(pen):
    pen.rounded(1.8, (4, 4), (24.5, 4), (28, 7.5), (28, 28), (4, 28)).fill(ACCENT)
    pen.box(9, 4, 13, 8, .8, "34").fill("#CFE0FA")
    pen.box(17, 5, 3, 6, .5).fill(ACCENT_DEEP)
    pen.box(8, 16, 16, 12, 1, "12").fill(PAPER)
    pen.box(11, 19, 10, 2).fill("#A9C4F2")
    pen.box(11, 23, 10, 2).fill("#A9C4F2")


def cylinder(pen):
    cx, rx, ry, top, bottom = 13, 10, 3.5, 6.5, 25
    pen.disc(cx, bottom, rx, ry).box(cx - rx, top, 2 * rx, bottom - top).fill(SLATE)
    for y in (13, 19):
        pen.band(cx, y, rx, ry, 1.4).cut()
    pen.disc(cx, top + 1, rx, ry).cut()
    pen.disc(cx, top, rx, ry).fill(SLATE_LIGHT)


def arrow(pen, x, y, direction, colour, size=7, shaft=3, gap=1.5):
    """A solid arrow around (x, y); direction in quarter turns, 0 = up; half its extents."""
    for colour_now in (None, colour):
        pen.cr.save()
        pen.cr.translate(x, y)
        pen.cr.rotate(direction * math.pi / 2)
        pen.polygon((0, -size), (size, 0), (shaft, 0), (shaft, size), (-shaft, size), (-shaft, 0),
                    (-size, 0))
        pen.cr.restore()
        if colour_now:
            pen.fill(colour)
        else:
            pen.cut(gap)


def read_db(pen):
    cylinder(pen)
    arrow(pen, 23, 23, 2, GREEN)


def write_db(pen):
    cylinder(pen)
    arrow(pen, 23, 23, 0, ORANGE)


def chip(pen):
    for k in range(4):
        at = 8.5 + 4 * k + .5
        pen.box(at, 2.5, 2, 27, .8)
        pen.box(2.5, at, 27, 2, .8)
    pen.fill(SLATE_LIGHT)
    pen.box(6, 6, 20, 20, 2.2).fill(SLATE_DEEP)
    pen.polygon((16, 9), (22, 15), (18, 15), (18, 22), (14, 22), (14, 15), (10, 15)).fill(PAPER)


def spectrum(pen):
    pen.box(3, 5, 26, 22, 2.2).fill("#DCDDFB")
    pen.cr.save()
    pen.box(3, 5, 26, 22, 2.2)
    pen.cr.clip()
    pen.polygon((3, 27), (3, 22), (5.5, 20), (8, 21), (10.5, 12.5), (13, 19), (16, 8), (19, 17),
                (21.5, 13.5), (24, 20), (26.5, 18.5), (29, 21), (29, 27)).fill(VIOLET)
    pen.cr.restore()


def about(pen):
    pen.disc(16, 16, 13).fill(ACCENT)
    pen.disc(16, 9.5, 2.1).fill(PAPER)
    pen.box(14, 13.5, 4, 10, .8).fill(PAPER)


def leave(pen):
    pen.box(3, 4, 16, 23, 1.4).fill(SLATE_LIGHT)
    pen.rounded(1, (3, 4), (12.5, 7), (12.5, 30), (3, 27)).fill(SLATE_DEEP)
    pen.disc(10, 18.5, 1.2, 1.5).fill(PAPER)
    arrow(pen, 23, 16, 1, RED)


# The logo page's buttons are half as high: 24 by 24, on and off side by side.

def picture_file(pen):
    pen.rounded(1.2, (1.5, 4), (8.5, 4), (10.5, 6), (19.5, 6), (19.5, 19), (1.5, 19))
    pen.fill(AMBER_DEEP)
    pen.box(5, 2, 13, 12, .8).cut(.6)
    pen.box(5, 2, 13, 12, .8).fill("#CFE0FA")
    pen.polygon((5, 12), (9, 6.5), (12, 10), (14, 8), (18, 12), (18, 14), (5, 14)).fill(ACCENT)
    pen.disc(14.6, 5, 1.3).fill(AMBER)
    pen.rounded(1.2, (4.6, 11.5), (23, 11.5), (19.6, 21.5), (1.5, 21.5)).fill(AMBER)


def meter(pen):
    pen.box(8, 1, 14, 22, 2).fill(SLATE_DEEP)
    pen.box(10, 3, 10, 8, .6).fill("#CFE0FA")
    for x in (10, 14, 18):
        for y in (14, 18):
            pen.box(x, y, 2, 2)
    pen.fill(SLATE_LIGHT)
    arrow(pen, 6, 12, 1, ORANGE, 5, 2, 1.2)


def pencil(pen):
    pen.cr.translate(12, 12)
    pen.cr.rotate(math.pi / 4)
    pen.box(-3, -13, 6, 4, 1.2, "12").fill(RED)
    pen.box(-3, -9, 6, 2).fill(SLATE_LIGHT)
    pen.box(-3, -7, 6, 12.5).fill(ACCENT)
    pen.box(-1, -7, 2, 12.5).fill("#6B9AEB")
    pen.polygon((-3, 5.5), (3, 5.5), (0, 13)).fill("#F3D3A0")
    pen.polygon((-1.3, 9.8), (1.3, 9.8), (0, 13)).fill(SLATE_DEEP)


def eraser(pen):
    pen.box(9, 20.5, 14, 1.5, .7).fill(SLATE_LIGHT)
    pen.cr.translate(12, 11)
    pen.cr.rotate(math.pi / 4)
    pen.box(-4.5, -10.5, 9, 12, 1.4, "12").fill(ACCENT)
    pen.box(-4.5, 1.5, 9, 7.5, 1.8, "34").fill("#F08E86")


def dish(pen, x, y, radius, colour=PAPER, feed=ORANGE):
    """A satellite dish that looks up to the right."""
    cr, r = pen.cr, radius
    pen.rounded(.06 * r, (x - .34 * r, y + .5 * r), (x + .16 * r, y + .62 * r),
                (x + .42 * r, y + 1.3 * r), (x - .84 * r, y + 1.3 * r)).fill(colour)
    cr.new_sub_path()
    cr.arc(x, y, r, .25 * math.pi, 1.25 * math.pi)
    cr.close_path()
    pen.cut(.07 * r)
    cr.new_sub_path()
    cr.arc(x, y, r, .25 * math.pi, 1.25 * math.pi)
    cr.close_path()
    pen.fill(colour)
    cr.move_to(x, y)
    cr.line_to(x + .36 * r, y - .36 * r)
    pen.stroke(colour, .13 * r)
    pen.disc(x + .4 * r, y - .4 * r, .2 * r).fill(feed)


def waves(pen, x, y, radii, width, colour=PAPER, alpha=1.0):
    pen.cr.set_line_cap(cairo.LINE_CAP_ROUND)
    for radius in radii:
        pen.cr.new_sub_path()
        pen.cr.arc(x, y, radius, -.43 * math.pi, -.07 * math.pi)
        pen.stroke(colour, width, alpha)


def icon(pen, size):
    """Small sizes get fewer and bolder shapes."""
    cr = pen.cr
    cr.scale(size / 64, size / 64)
    edge = 2 if size > 24 else 0
    cr.push_group()
    small = size <= 24
    dish(pen, 27, 34 if small else 35, 21 if small else 18)
    waves(pen, 33, 28, (18,) if small else (14, 21.5), 6 if small else 4)
    symbol = cr.pop_group()
    pen.box(edge, edge, 64 - 2 * edge, 64 - 2 * edge, 14).shade(0, 0, 0, 64, "#4A88F0", "#1F55BE")
    cr.set_source(symbol)
    cr.paint()


# The start-up logo of the meter: 128 by 64, black on white. Letters of four-pixel strokes.

def logo(pen):
    cr = pen.cr
    pen.box(0, 0, 128, 64).fill(PAPER)
    cr.set_antialias(cairo.ANTIALIAS_NONE)
    top, h, t = 9, 26, 4

    def v(x):
        pen.polygon((x, top), (x + 5, top), (x + 8, top + h - 8), (x + 11, top), (x + 16, top),
                    (x + 10, top + h), (x + 6, top + h))

    def x_(x):
        pen.polygon((x, top), (x + 5, top), (x + 16, top + h), (x + 11, top + h))
        pen.polygon((x + 11, top), (x + 16, top), (x + 5, top + h), (x, top + h))

    def seven(x):
        pen.polygon((x, top), (x + 16, top), (x + 16, top + 5), (x + 8, top + h),
                    (x + 3, top + h), (x + 11, top + t), (x, top + t))

    def two(x):
        pen.polygon((x, top + 2), (x + 2, top), (x + 14, top), (x + 16, top + 2),
                    (x + 16, top + 11), (x + 5, top + h - t), (x + 16, top + h - t), (x + 16, top + h), (x, top + h),
                    (x, top + h - 5), (x + 12, top + 9), (x + 12, top + t), (x + 4, top + t),
                    (x + 4, top + 8), (x, top + 8))

    def l(x):
        pen.polygon((x, top), (x + t, top), (x + t, top + h - t), (x + 14, top + h - t),
                    (x + 14, top + h), (x, top + h))

    def tee(x):
        pen.polygon((x, top), (x + 16, top), (x + 16, top + t), (x + 10, top + t),
                    (x + 10, top + h), (x + 6, top + h), (x + 6, top + t), (x, top + t))

    for x, letter in zip((6, 26, 46, 66, 87, 105), (v, x_, seven, two, l, tee)):
        letter(x)
        pen.fill("#000000")
    levels = (1, 2, 2, 3, 2, 4, 7, 5, 3, 2, 3, 6, 11, 14, 9, 4, 3, 2, 4, 8, 6, 3, 2, 2, 3, 5, 3, 2,
              1)
    for i, level in enumerate(levels):
        pen.box(6 + 4 * i, 57 - level, 3, level)
    pen.fill("#000000")


# The splash: texts stand on its light lower third, from row 190 down.

def satellite(pen, x, y, size, turn, lit=False):
    cr = pen.cr
    cr.save()
    cr.translate(x, y)
    cr.rotate(turn)
    cr.scale(size, size)
    body, wing = (PAPER, "#FFC9A3") if lit else ("#C9DBF8", "#8FB3EE")
    for side in (-1, 1):
        for k in (0, 1):
            pen.box(side * (5.2 + 4.6 * k) - 2, -2.6, 4, 5.2, .4)
    pen.fill(wing)
    pen.box(-9, -.5, 18, 1).fill(wing)
    pen.box(-2.4, -3, 4.8, 6, .9).fill(body)
    pen.disc(0, 4.2, 1.7, .9).fill(ORANGE if lit else body)
    cr.restore()


def hill(pen, points, colour):
    cr = pen.cr
    cr.move_to(0, 281)
    cr.line_to(*points[0])
    for a, b in zip(points, points[1:]):
        middle = (a[0] + b[0]) / 2
        cr.curve_to(middle, a[1], middle, b[1], *b)
    cr.line_to(480, 281)
    cr.close_path()
    pen.fill(colour)


def hand_held(pen, x, y, w, h):
    pen.box(x, y, w, h, 8).fill("#2B3A4E")
    pen.box(x + 2, y + 2, w - 4, h - 4, 6.5).fill("#3D4D61")
    left, top, width, height = x + 8, y + 9, w - 16, 38
    pen.box(left, top, width, height, 2).fill("#EAF1FD")
    cr = pen.cr
    cr.save()
    pen.box(left, top, width, height, 2)
    cr.clip()
    levels = (5, 6, 5, 8, 7, 17, 9, 8, 12, 28, 13, 8, 7, 15, 21, 11, 7, 6, 10, 7, 5)
    points = [(left + i * width / (len(levels) - 1), top + height - v)
              for i, v in enumerate(levels)]
    pen.polygon((left, top + height), *points, (left + width, top + height)).fill(VIOLET)
    cr.restore()
    for row in range(3):
        for column in range(3):
            pen.box(left + column * (width - 12) / 2, top + height + 8 + row * 10, 12, 6, 2)
    pen.fill("#8FA2B8")
    pen.box(left + (width - 12) / 2, top + height + 8, 12, 6, 2).fill(ORANGE)


def splash(pen):
    cr = pen.cr
    pen.box(0, 0, 480, 281).shade(0, 0, 0, 200, "#173B80", "#2F6FDE", "#9CC1F8")
    for i in range(46):
        x, y = i * 197 % 480, i * i * 31 % 120
        pen.disc(x, y, .5 + i % 3 * .22).fill(PAPER, .55 - y / 300)
    # The belt of satellites that the meter finds, and the one that it has found.
    cx, cy, r = 250, 398, 352
    cr.arc(cx, cy, r, 1.17 * math.pi, 1.83 * math.pi)
    pen.stroke(PAPER, 1, .28)
    places = [(cx + r * math.cos(a), cy + r * math.sin(a), a + math.pi / 2)
              for a in (math.pi * k for k in (1.29, 1.36, 1.43, 1.5, 1.57, 1.64, 1.71))]
    found = places[4]
    feed = 163, 109
    dx, dy = found[0] - feed[0], found[1] - feed[1]
    length = math.hypot(dx, dy)
    nx, ny = -dy / length * 15, dx / length * 15
    beam = cairo.LinearGradient(*feed, found[0], found[1])
    beam.add_color_stop_rgba(0, 1, 1, 1, .42)
    beam.add_color_stop_rgba(1, 1, 1, 1, .04)
    pen.polygon((found[0], found[1] + 3), (feed[0] + nx, feed[1] + ny),
                (feed[0] - nx, feed[1] - ny))
    cr.set_source(beam)
    cr.fill()
    for place in places:
        satellite(pen, *place[:2], 1.5 if place is found else 1.05, place[2], place is found)
    hill(pen, ((0, 168), (110, 150), (270, 176), (400, 152), (480, 164)), "#C4D9FA")
    cr.push_group()
    dish(pen, 146, 126, 43, "#F4F8FF")
    group = cr.pop_group()
    cr.set_source(group)
    cr.paint()
    hill(pen, ((0, 182), (140, 186), (300, 176), (480, 186)), "#F6F8FC")
    hand_held(pen, 360, 84, 66, 98)
    # The window has no frame, and may stand on white.
    pen.box(.5, .5, 479, 280).stroke("#8FA9CF", 1)


GLYPHS = {"GlyphLoad": folder, "GlyphSave": disk, "GlyphReadDB": read_db,
          "GlyphWriteDB": write_db, "GlyphFirmware": chip, "GlyphSpectrum": spectrum,
          "GlyphAbout": about, "GlyphExit": leave}
LOGO_GLYPHS = {"GlyphLogoLoad": picture_file, "GlyphLogoSend": meter, "GlyphPen": pencil,
               "GlyphEraser": eraser}

if __name__ == "__main__":
    shown = []
    for name, paint in GLYPHS.items():
        picture = draw(32, 32, paint)
        picture.save_bmp(os.path.join(HERE, name + ".bmp"))
        shown.append(picture)
    for name, paint in LOGO_GLYPHS.items():
        picture = draw(24, 24, paint)
        picture.beside(picture.greyed()).save_bmp(os.path.join(HERE, name + ".bmp"))
        shown.append(picture)
    icons = [draw(n, n, lambda pen, n=n: icon(pen, n)) for n in (16, 24, 32, 48, 64, 128)]
    save_icons(os.path.join(HERE, "AppIcon.ico"), icons)
    start_logo = draw(128, 64, logo, 1)
    start_logo.save_bmp(os.path.join(HERE, "logo.bmp"), alpha=False)
    welcome = draw(480, 281, splash, 4)
    welcome.save_jpeg(os.path.join(HERE, "Splash.jpg"))
    if len(sys.argv) > 1:
        welcome.save_png(sys.argv[1] + "-splash.png")
        sheet(sys.argv[1] + "-glyphs.png", shown)
        sheet(sys.argv[1] + "-icons.png", icons[:4], zoom=8, across=4)
        sheet(sys.argv[1] + "-large.png", icons[4:] + [start_logo], zoom=4, across=3)
