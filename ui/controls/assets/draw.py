#!/usr/bin/python3
"""Draws the pictures of the library's controls: draw.py [sheet.png]"""

import math
import os
import sys

sys.dont_write_bytecode = True
HERE = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(HERE, "../../foundation/assets"))

from sketch import *  # noqa: E402,F403

# The navigator's buttons in their order, 12 by 11 each. Edges lie on whole pixels where they can.


def arrow(pen, x, right, width=5):
    """A triangle of full height, its point to the left or right."""
    tip, base = (x + width, x) if right else (x, x + width)
    pen.polygon((base, .5), (tip, 5.5), (base, 10.5)).fill(SLATE_DEEP)


def to_end(pen, right):
    arrow(pen, 2 if right else 5, right)
    pen.box(8 if right else 2, 1, 2, 9).fill(SLATE_DEEP)


def page(pen, right):
    for x in (1, 6):
        arrow(pen, x, right)


def step(pen, right):
    arrow(pen, 4 if right else 3, right)


def plus(pen):
    pen.box(5, 1, 2, 9).fill(GREEN)
    pen.box(1.5, 4.5, 9, 2).fill(GREEN)


def append(pen):
    pen.box(5, 0, 2, 7).fill(GREEN)
    pen.box(2.5, 2.5, 7, 2).fill(GREEN)
    pen.box(1, 9, 10, 2).fill(SLATE_DEEP)


def minus(pen):
    pen.box(1.5, 4.5, 9, 2).fill(RED)


def pencil(pen):
    pen.polygon((3, 6), (8, 1), (10.5, 3.5), (5.5, 8.5)).fill(ACCENT)
    pen.polygon((2.4, 6.6), (4.9, 9.1), (1, 10.5)).fill(SLATE_DEEP)


def check(pen):
    pen.polygon((1, 5.5), (2.5, 4), (4.8, 6.3), (9.5, 1.5), (11, 3), (4.8, 9.3)).fill(GREEN)


def cross(pen):
    for a, b in (((2, 2.5), (9, 9.5)), ((9, 1.5), (2, 8.5))):
        (ax, ay), (bx, by) = a, b
        side = 1 if by > ay and bx > ax else -1
        pen.polygon((ax, ay), (ax + 1.2, ay - 1.2 * side), (bx + 1.2, by - 1.2 * side),
                    (bx, by)).fill(RED)


def refresh(pen):
    pen.cr.new_sub_path()
    pen.cr.arc(6, 5.7, 3.9, -.15 * math.pi, 1.45 * math.pi)
    pen.stroke(ACCENT, 1.8)
    pen.polygon((6, -.4), (10, 1.8), (6, 4.4)).fill(ACCENT)


def ribbon(pen, x):
    pen.polygon((x, 0), (x + 6, 0), (x + 6, 11), (x + 3, 8), (x, 11)).fill(AMBER_DEEP)


def go_to_ribbon(pen):
    ribbon(pen, 6)
    pen.box(0, 4.5, 2.5, 2).fill(SLATE_DEEP)
    pen.polygon((2, 2.5), (5, 5.5), (2, 8.5)).fill(SLATE_DEEP)


def funnel(pen):
    pen.polygon((.5, 1), (11.5, 1), (7.3, 5.6), (7.3, 10.5), (4.7, 9), (4.7, 5.6)).fill(SLATE)


NAVIGATOR = [
    lambda pen: to_end(pen, False), lambda pen: page(pen, False), lambda pen: step(pen, False),
    lambda pen: step(pen, True), lambda pen: page(pen, True), lambda pen: to_end(pen, True),
    plus, append, minus, pencil, check, cross, refresh, lambda pen: ribbon(pen, 3), go_to_ribbon,
    funnel,
]

if __name__ == "__main__":
    strip = draw(12, 11, NAVIGATOR[0])
    for paint in NAVIGATOR[1:]:
        strip = strip.beside(draw(12, 11, paint))
    strip.save_bmp(os.path.join(HERE, "CXNAVIGATORBUTTONS.bmp"))
    if len(sys.argv) > 1:
        strip.over("#FFFFFF").save_png(sys.argv[1])
