"""Adds the Polish letters that a font lacks: polish.py WESTERN.woff2 OTHERS.woff2

They are put together from its letters, its acute and the dot of its i; the ogonek is drawn. They join the second file.
"""
import math
import sys

try:
    from fontTools.pens.recordingPen import DecomposingRecordingPen
    from fontTools.pens.transformPen import TransformPen
    from fontTools.pens.ttGlyphPen import TTGlyphPen
    from fontTools.ttLib import TTFont
except ImportError:
    sys.exit("This needs fontTools and Brotli: apt-get install python3-fonttools python3-brotli")

# Units of the font, which has 1000 to the em.
CAPITALS_UP = 199
ACUTE_LEAN = 20
HOOK = [(0, 18), (-76, -40), (-98, -152), (18, -144)]
HOOK_WIDTH = 90


def hook(pen, x):
    """The ogonek hangs from (x, 0): a curve with round ends, given as its outline."""
    def at(t):
        u = 1 - t
        k = (u ** 3, 3 * u * u * t, 3 * u * t * t, t ** 3)
        d = (-3 * u * u, 3 * u * u - 6 * u * t, 6 * u * t - 3 * t * t, 3 * t * t)
        px, py = (sum(a * p[i] for a, p in zip(k, HOOK)) for i in (0, 1))
        dx, dy = (sum(a * p[i] for a, p in zip(d, HOOK)) for i in (0, 1))
        return px, py, math.atan2(dy, dx)

    points = []
    def around(t, turn):
        px, py, angle = at(t)
        a = angle + turn
        points.append((round(x + px + math.cos(a) * HOOK_WIDTH / 2), round(py + math.sin(a) * HOOK_WIDTH / 2)))

    steps, cap = 10, 6
    for i in range(steps + 1):
        around(i / steps, math.pi / 2)
    for i in range(1, cap):
        around(1, math.pi / 2 - math.pi * i / cap)
    for i in range(steps, -1, -1):
        around(i / steps, -math.pi / 2)
    for i in range(1, cap):
        around(0, -math.pi / 2 - math.pi * i / cap)
    pen.moveTo(points[0])
    for p in points[1:]:
        pen.lineTo(p)
    pen.closePath()


class Parts:
    """Outlines of the first file's letters."""

    def __init__(self, font):
        self.glyphs, self.names, self.glyf, self.hmtx = font.getGlyphSet(), font.getBestCmap(), font["glyf"], font["hmtx"]

    def draw(self, pen, char, dx=0, dy=0):
        record = DecomposingRecordingPen(self.glyphs)
        self.glyphs[self.names[ord(char)]].draw(record)
        record.replay(TransformPen(pen, (1, 0, 0, 1, dx, dy)))

    def width(self, char):
        return self.hmtx[self.names[ord(char)]][0]

    def box(self, char):
        g = self.glyf[self.names[ord(char)]]
        return g.xMin, g.yMin, g.xMax, g.yMax

    def dot(self):
        """The contour of the i that stands above the others, and the middle of it."""
        glyph = self.glyf[self.names[ord("i")]]
        coordinates, ends, flags = glyph.getCoordinates(self.glyf)
        start, contours = 0, []
        for end in ends:
            contours.append((list(coordinates[start:end + 1]), list(flags[start:end + 1])))
            start = end + 1
        points, on = max(contours, key=lambda c: min(y for _, y in c[0]))
        xs = [x for x, _ in points]
        return points, on, (min(xs) + max(xs)) / 2


def quadratic(pen, points, on, dx, dy):
    """A contour of the glyf table, told to a pen."""
    first = on.index(1)
    order = [(first + i) % len(points) for i in range(len(points))]
    moved = [(points[i][0] + dx, points[i][1] + dy) for i in order]
    kept = [on[i] for i in order]
    pen.moveTo(moved[0])
    off = []
    for p, is_on in [*zip(moved[1:], kept[1:]), (moved[0], 1)]:
        if not is_on:
            off.append(p)
        elif off:
            pen.qCurveTo(*off, p)
            off = []
        else:
            pen.lineTo(p)
    pen.closePath()


def main(western, others):
    parts, font = Parts(TTFont(western)), TTFont(others)
    have = {**parts.names, **font.getBestCmap()}
    points, on, dot_x = parts.dot()
    acute = parts.box("´")
    made = {}
    for letter, base in zip("ĄĆĘŃŚŹŻąćęńśźż", "ACENSZZacenszz"):
        if ord(letter) in have:
            continue
        pen = TTGlyphPen(None)
        parts.draw(pen, base)
        x0, _, x1, _ = parts.box(base)
        middle = (x0 + x1) / 2
        up = CAPITALS_UP if base.isupper() else 0
        if letter in "ĄĘąę":
            hook(pen, x1 - (78 if letter in "Ąą" else 150))
        elif letter in "Żż":
            quadratic(pen, points, on, round(middle - dot_x), up)
        else:
            parts.draw(pen, "´", round(middle + ACUTE_LEAN - (acute[0] + acute[2]) / 2), up)
        made[letter] = pen.glyph(), parts.width(base)
    names = {letter: f"uni{ord(letter):04X}" for letter in made}
    font.setGlyphOrder([*font.getGlyphOrder(), *names.values()])
    for letter, (glyph, width) in made.items():
        font["glyf"].glyphs[names[letter]] = glyph
        glyph.recalcBounds(font["glyf"])
        font["hmtx"][names[letter]] = width, glyph.xMin
        for table in font["cmap"].tables:
            table.cmap[ord(letter)] = names[letter]
    font["glyf"].glyphOrder = font.getGlyphOrder()
    font.flavor = "woff2"
    font.save(others)


main(*sys.argv[1:])
