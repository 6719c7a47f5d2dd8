"""What the scripts that draw the program's pictures share: colours, shapes, file formats.

Needs python3-cairo. The pictures are committed; nobody needs this to build.
"""

import array
import ctypes
import ctypes.util
import math
import struct

import cairo

ACCENT = "#2F6FDE"
ACCENT_DEEP = "#2458B8"
SLATE = "#64788F"
SLATE_LIGHT = "#8FA2B8"
SLATE_DEEP = "#3D4D61"
AMBER = "#F2B84B"
AMBER_DEEP = "#D9932B"
GREEN = "#1F9D57"
ORANGE = "#E56A26"
RED = "#D1453F"
VIOLET = "#7A7BF2"
PAPER = "#FFFFFF"


def rgb(colour):
    return tuple(int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5))


class Pen:
    """A cairo context with the few calls that the drawings use."""

    def __init__(self, context):
        self.cr = context

    def fill(self, colour, alpha=1.0):
        self.cr.set_source_rgba(*rgb(colour), alpha)
        self.cr.fill()

    def stroke(self, colour, width, alpha=1.0):
        self.cr.set_source_rgba(*rgb(colour), alpha)
        self.cr.set_line_width(width)
        self.cr.stroke()

    def shade(self, x0, y0, x1, y1, *colours):
        gradient = cairo.LinearGradient(x0, y0, x1, y1)
        for i, colour in enumerate(colours):
            gradient.add_color_stop_rgb(i / (len(colours) - 1), *rgb(colour))
        self.cr.set_source(gradient)
        self.cr.fill()

    def cut(self, gap=0.0):
        """Erases the path and a gap around it, so that shapes part on any ground."""
        self.cr.save()
        self.cr.set_operator(cairo.OPERATOR_CLEAR)
        self.cr.set_line_join(cairo.LINE_JOIN_ROUND)
        self.cr.set_line_width(2 * gap)
        self.cr.fill_preserve()
        if gap:
            self.cr.stroke()
        self.cr.new_path()
        self.cr.restore()

    def polygon(self, *points):
        self.cr.move_to(*points[0])
        for point in points[1:]:
            self.cr.line_to(*point)
        self.cr.close_path()
        return self

    def box(self, x, y, w, h, radius=0.0, corners="1234"):
        """Corners are counted clockwise from the top left one."""
        r = [radius if c in corners else 0 for c in "1234"]
        cr = self.cr
        cr.new_sub_path()
        cr.arc(x + r[0], y + r[0], r[0], math.pi, 1.5 * math.pi)
        cr.arc(x + w - r[1], y + r[1], r[1], 1.5 * math.pi, 2 * math.pi)
        cr.arc(x + w - r[2], y + h - r[2], r[2], 0, 0.5 * math.pi)
        cr.arc(x + r[3], y + h - r[3], r[3], 0.5 * math.pi, math.pi)
        cr.close_path()
        return self

    def disc(self, x, y, rx, ry=None):
        self.cr.save()
        self.cr.translate(x, y)
        self.cr.scale(rx, ry or rx)
        self.cr.new_sub_path()
        self.cr.arc(0, 0, 1, 0, 2 * math.pi)
        self.cr.restore()
        return self

    def band(self, x, y, rx, ry, height):
        """The front half of a ring around an upright cylinder."""
        cr = self.cr
        cr.new_sub_path()
        for top, turn in ((y, cr.arc), (y + height, cr.arc_negative)):
            cr.save()
            cr.translate(x, top)
            cr.scale(rx, ry)
            turn(0, 0, 1.02, *((0, math.pi) if top == y else (math.pi, 0)))
            cr.restore()
        cr.close_path()
        return self

    def rounded(self, radius, *points):
        """A polygon with rounded corners."""
        cr, n = self.cr, len(points)
        cr.new_sub_path()
        for i in range(n):
            (ax, ay), (bx, by), (cx, cy) = points[i - 1], points[i], points[(i + 1) % n]
            for k, (px, py) in enumerate(((ax, ay), (cx, cy))):
                length = math.hypot(px - bx, py - by)
                step = min(radius, length / 2) / length
                x, y = bx + (px - bx) * step, by + (py - by) * step
                if k == 0:
                    cr.line_to(x, y)
                    start = x, y
                else:
                    cr.curve_to(start[0] + (bx - start[0]) * .6, start[1] + (by - start[1]) * .6,
                                x + (bx - x) * .6, y + (by - y) * .6, x, y)
        cr.close_path()
        return self


class Picture:
    """Premultiplied pixels 0xAARRGGBB, top row first."""

    def __init__(self, width, height, pixels=None):
        self.width, self.height = width, height
        self.pixels = array.array("I", bytes(4 * width * height)) if pixels is None else pixels

    def row(self, y):
        return self.pixels[y * self.width:(y + 1) * self.width]

    def over(self, colour):
        """The picture on a plain ground."""
        ground = [round(255 * c) for c in rgb(colour)]
        result = Picture(self.width, self.height)
        for i, p in enumerate(self.pixels):
            rest = 255 - (p >> 24)
            channels = [min(255, (p >> s & 255) + (g * rest + 127) // 255)
                        for s, g in zip((16, 8, 0), ground)]
            result.pixels[i] = 0xFF000000 | channels[0] << 16 | channels[1] << 8 | channels[2]
        return result

    def greyed(self, strength=151):
        """How the library shows a picture that is switched off."""
        result = Picture(self.width, self.height)
        for i, p in enumerate(self.pixels):
            grey = .0729 * (p >> 16 & 255) + .7146 * (p >> 8 & 255) + .2125 * (p & 255)
            grey, alpha = round(grey * strength / 255), round((p >> 24) * strength / 255)
            result.pixels[i] = alpha << 24 | min(grey, alpha) * 0x010101
        return result

    def beside(self, other):
        result = Picture(self.width + other.width, self.height, array.array("I"))
        for y in range(self.height):
            result.pixels.extend(self.row(y) + other.row(y))
        return result

    def save_bmp(self, path, alpha=True):
        """32 bits with premultiplied alpha, or 24 bits without."""
        rows = []
        for y in reversed(range(self.height)):
            row = self.row(y).tobytes()
            if not alpha:
                row = b"".join(row[i:i + 3] for i in range(0, len(row), 4))
                row += bytes(-len(row) % 4)
            rows.append(row)
        bits = b"".join(rows)
        header = struct.pack("<IiiHHIIiiII", 40, self.width, self.height, 1, 32 if alpha else 24,
                             0, len(bits), 3780, 3780, 0, 0)
        with open(path, "wb") as file:
            file.write(struct.pack("<2sIII", b"BM", 54 + len(bits), 0, 54) + header + bits)

    def save_png(self, path):
        surface = cairo.ImageSurface.create_for_data(
            bytearray(self.pixels.tobytes()), cairo.FORMAT_ARGB32, self.width, self.height)
        surface.write_to_png(path)

    def save_jpeg(self, path, quality=94):
        lib = ctypes.CDLL(ctypes.util.find_library("turbojpeg"))
        lib.tjInitCompress.restype = ctypes.c_void_p
        handle = ctypes.c_void_p(lib.tjInitCompress())
        buffer, size = ctypes.POINTER(ctypes.c_ubyte)(), ctypes.c_ulong()
        bgrx, full_colour = 3, 0
        if lib.tjCompress2(handle, self.pixels.tobytes(), self.width, 0, self.height, bgrx,
                           ctypes.byref(buffer), ctypes.byref(size), full_colour, quality, 0):
            raise RuntimeError("the picture could not be compressed")
        with open(path, "wb") as file:
            file.write(ctypes.string_at(buffer, size.value))
        lib.tjFree(buffer)
        lib.tjDestroy(handle)


def draw(width, height, paint, scale=8):
    """Runs paint(pen) `scale` times as large and averages, so that edges which touch don't show."""
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width * scale, height * scale)
    context = cairo.Context(surface)
    context.scale(scale, scale)
    paint(Pen(context))
    surface.flush()
    data, stride, area = surface.get_data(), surface.get_stride(), scale * scale
    result = Picture(width, height)
    for y in range(height):
        rows = [bytes(data[(y * scale + k) * stride:][:width * scale * 4]) for k in range(scale)]
        for x in range(width):
            pixel = 0
            for channel in range(4):
                start = x * scale * 4 + channel
                total = sum(sum(row[start:start + scale * 4:4]) for row in rows)
                pixel |= (total + area // 2) // area << 8 * channel
            result.pixels[y * width + x] = pixel
    return result


def pixels(rows, colours):
    """A picture from text: one character a pixel, colours by character, others clear."""
    result = Picture(len(rows[0]), len(rows))
    for y, row in enumerate(rows):
        for x, c in enumerate(row):
            if c in colours:
                red, green, blue = (round(255 * v) for v in rgb(colours[c]))
                result.pixels[y * result.width + x] = 0xFF000000 | red << 16 | green << 8 | blue
    return result


def save_icons(path, pictures, hot_spot=None):
    """An icon file, or with a hot spot a cursor file; 32 bits, straight alpha, with a mask."""
    entries, images = b"", b""
    offset = 6 + 16 * len(pictures)
    for picture in pictures:
        w, h = picture.width, picture.height
        colour, mask = b"", b""
        for y in reversed(range(h)):
            row, bits = array.array("I"), 0
            for p in picture.row(y):
                a = p >> 24
                channels = [min(255, ((p >> s & 255) * 255 + a // 2) // a) if a else 0
                            for s in (16, 8, 0)]
                row.append(a << 24 | channels[0] << 16 | channels[1] << 8 | channels[2])
                bits = bits << 1 | (a < 128)
            colour += row.tobytes()
            size = (w + 31) // 32 * 4
            mask += (bits << size * 8 - w).to_bytes(size, "big")
        image = struct.pack("<IiiHHIIiiII", 40, w, 2 * h, 1, 32, 0, len(colour + mask), 0, 0, 0, 0)
        image += colour + mask
        spot = hot_spot or (1, 32)
        entries += struct.pack("<BBBBHHII", w & 255, h & 255, 0, 0, *spot, len(image), offset)
        images += image
        offset += len(image)
    with open(path, "wb") as file:
        file.write(struct.pack("<HHH", 0, 2 if hot_spot else 1, len(pictures)) + entries + images)


def sheet(path, pictures, grounds=("#FDFDFE", "#E4EEFC", "#F3F4F6"), zoom=8, across=6):
    """For the eye only: each picture enlarged, and as it is, on and off, on the usual grounds."""
    width = max(p.width for p in pictures)
    height = max(p.height for p in pictures)
    small = width + 10, height + 10
    cell = max(width * zoom, len(grounds) * small[0]) + 12, height * zoom + 2 * small[1] + 16
    rows = (len(pictures) + across - 1) // across
    surface = cairo.ImageSurface(cairo.FORMAT_RGB24, cell[0] * across, cell[1] * rows)
    cr = cairo.Context(surface)
    cr.set_source_rgb(*rgb(grounds[0]))
    cr.paint()

    def put(picture, x, y, size):
        cr.save()
        cr.translate(x, y)
        cr.scale(size, size)
        cr.set_source_surface(cairo.ImageSurface.create_for_data(
            bytearray(picture.pixels.tobytes()), cairo.FORMAT_ARGB32, picture.width,
            picture.height))
        cr.get_source().set_filter(cairo.FILTER_NEAREST)
        cr.paint()
        cr.restore()

    for i, picture in enumerate(pictures):
        left, top = i % across * cell[0] + 6, i // across * cell[1] + 6
        put(picture, left, top, zoom)
        for k, ground in enumerate(grounds):
            for j, shown in enumerate((picture, picture.greyed())):
                x, y = left + k * small[0], top + height * zoom + 6 + j * small[1]
                cr.rectangle(x, y, *small)
                cr.set_source_rgb(*rgb(ground))
                cr.fill()
                put(shown, x + 5, y + 5, 1)
    surface.write_to_png(path)
