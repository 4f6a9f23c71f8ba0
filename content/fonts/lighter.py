"""Makes the files of a font with rough outlines smaller: lighter.py FILE.woff2 ...

Curves become straight lines that stray from them by less than anyone sees on a sign. Hints go: they serve small text.
"""
import sys

try:
    from fontTools.pens.basePen import BasePen
    from fontTools.pens.ttGlyphPen import TTGlyphPen
    from fontTools.subset import Options, Subsetter
    from fontTools.ttLib import TTFont
except ImportError:
    sys.exit("This needs fontTools and Brotli: apt-get install python3-fonttools python3-brotli")

# Of the font's 2048 units to the em: a third of a pixel in the largest name.
TOLERANCE = 5


class Flat(BasePen):
    """Keeps contours as lists of points, with three on each curve."""

    def __init__(self, glyphs):
        super().__init__(glyphs)
        self.contours = []

    def _moveTo(self, p):
        self.contours.append([p])

    def _lineTo(self, p):
        self.contours[-1].append(p)

    def _qCurveToOne(self, control, end):
        start = self.contours[-1][-1]
        for t in (0.25, 0.5, 0.75, 1):
            u = 1 - t
            self.contours[-1].append(
                tuple(u * u * a + 2 * u * t * b + t * t * c for a, b, c in zip(start, control, end))
            )


def simple(points):
    """The line's ends, and between them only the points that it needs (Douglas and Peucker's way)."""
    (x0, y0), (x1, y1) = points[0], points[-1]
    dx, dy = x1 - x0, y1 - y0
    length = (dx * dx + dy * dy) ** 0.5
    far, at = 0, 0
    for i, (x, y) in enumerate(points[1:-1], 1):
        off = abs((x - x0) * dy - (y - y0) * dx) / length
        if off > far:
            far, at = off, i
    if far <= TOLERANCE:
        return [points[0], points[-1]]
    return simple(points[: at + 1])[:-1] + simple(points[at:])


def simple_ring(points):
    """A closed contour, cut in two at the point farthest from its first."""
    if points[0] == points[-1]:
        points = points[:-1]
    x0, y0 = points[0]
    half = max(range(len(points)), key=lambda i: (points[i][0] - x0) ** 2 + (points[i][1] - y0) ** 2)
    return simple(points[: half + 1])[:-1] + simple(points[half:] + points[:1])[:-1]


def lighten(font):
    glyphs, glyf = font.getGlyphSet(), font["glyf"]
    made = {}
    for name in font.getGlyphOrder():
        if glyf[name].numberOfContours <= 0:
            continue
        flat, pen = Flat(glyphs), TTGlyphPen(None)
        glyphs[name].draw(flat)
        for ring in map(simple_ring, flat.contours):
            if len(ring) < 3:
                continue
            pen.moveTo(ring[0])
            for point in ring[1:]:
                pen.lineTo(point)
            pen.closePath()
        made[name] = pen.glyph()
    for name, glyph in made.items():
        glyf[name] = glyph
        glyph.recalcBounds(glyf)
        font["hmtx"][name] = font["hmtx"][name][0], getattr(glyph, "xMin", 0)


for path in sys.argv[1:]:
    font = TTFont(path)
    subsetter = Subsetter(Options(hinting=False, layout_features=["kern"], name_IDs=["*"], notdef_outline=True))
    subsetter.populate(unicodes=font.getBestCmap())
    subsetter.subset(font)
    lighten(font)
    font.flavor = "woff2"
    font.save(path)
