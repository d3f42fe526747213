"""Draws the splash's lettering once, from the brush font of @fontsource/ma-shan-zheng (SIL Open Font License 1.1).

    pip install fonttools brotli
    python3 src/home/landing/drawLettering.py > src/home/landing/lettering.ts

Outlines become polygons: at the size of the splash their corners lie within a fraction of a pixel.
"""

from math import dist

from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.ttLib import TTFont

FONT = "node_modules/@fontsource/ma-shan-zheng/files/ma-shan-zheng-chinese-simplified-400-normal.woff2"
STEPS_PER_CURVE = 8


def outlines(character):
    """The closed lines of a glyph, as points in font units."""
    pen = DecomposingRecordingPen(glyphs)
    glyphs[names[ord(character)]].draw(pen)
    points = []
    for operation, arguments in pen.value:
        if operation == "closePath":
            yield points
        elif operation == "moveTo":
            points = list(arguments)
        elif operation == "lineTo":
            points += arguments
        else:
            points += curve(points[-1], *arguments)


def curve(start, *points):
    """TrueType joins neighbouring control points halfway between them."""
    *controls, end = points
    joints = [((a[0] + b[0]) / 2, (a[1] + b[1]) / 2) for a, b in zip(controls, controls[1:])] + [end]
    for control, joint in zip(controls, joints):
        for step in range(1, STEPS_PER_CURVE + 1):
            t = step / STEPS_PER_CURVE
            yield tuple(
                (1 - t) ** 2 * a + 2 * t * (1 - t) * b + t**2 * c for a, b, c in zip(start, control, joint)
            )
        start = joint


def simplified(points, tolerance):
    """Leaves out the points that lie on the line between others."""
    first, last = points[0], points[-1]
    length = dist(first, last)

    def offset(point):
        if length == 0:
            return dist(first, point)
        (ax, ay), (bx, by), (x, y) = first, last, point
        return abs((bx - ax) * (ay - y) - (ax - x) * (by - ay)) / length

    farthest = max(range(len(points)), key=lambda index: offset(points[index]))
    if offset(points[farthest]) <= tolerance:
        return [first, last]
    return simplified(points[: farthest + 1], tolerance)[:-1] + simplified(points[farthest:], tolerance)


def draw(text, spacing, grid, tolerance, shifts={}):
    """An SVG path in multiples of the grid. The font's y axis points up, the picture's down."""
    path = ""
    for index, character in enumerate(text):
        left = index * spacing + shifts.get(character, 0)
        for outline in outlines(character):
            corners = [
                (round((x + left) / grid), round(-y / grid)) for x, y in simplified(outline, tolerance)
            ]
            steps = [(b[0] - a[0], b[1] - a[1]) for a, b in zip(corners, corners[1:]) if a != b]
            numbers = "".join(f"{n}" if n < 0 else f" {n}" for step in steps for n in step)
            path += f"M{corners[0][0]} {corners[0][1]}l{numbers.lstrip()}z"
    return path


font = TTFont(FONT)
glyphs, names = font.getGlyphSet(), font.getBestCmap()

# The second character stands a little closer, or it would leave the picture.
print(f"""// Written by drawLettering.py from the brush font Ma Shan Zheng (SIL Open Font License 1.1).

/** 塔维, in halves of the font's units. */
export const WORDMARK_PATH =
  '{draw("塔维", 1420, 2, 2.5, {"维": -52})}'

/** 你的人生顾问, in fifths. */
export const SUBLINE_PATH =
  '{draw("你的人生顾问", 1300, 5, 6)}'""")
