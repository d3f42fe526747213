"""Draws the splash's lettering once, from the brush font of @fontsource/ma-shan-zheng (SIL Open Font License 1.1).

    pip install fonttools brotli
    python3 src/home/landing/drawLettering.py > src/home/landing/lettering.ts
"""

from fontTools.pens.recordingPen import DecomposingRecordingPen
from fontTools.ttLib import TTFont

FONT = "node_modules/@fontsource/ma-shan-zheng/files/ma-shan-zheng-chinese-simplified-400-normal.woff2"


def halfway(a, b):
    return (a[0] + b[0]) / 2, (a[1] + b[1]) / 2


class Outline:
    """An SVG path with relative steps, in multiples of the grid. The font's y axis points up, the picture's down."""

    def __init__(self, grid):
        self.grid, self.path, self.last, self.at = grid, "", "", (0, 0)

    def add(self, command, *points):
        points = [(round(x / self.grid), round(-y / self.grid)) for x, y in points]
        steps = [step for x, y in points for step in (x - self.at[0], y - self.at[1])]
        numbers = "".join(str(step) if step < 0 else f" {step}" for step in steps)
        self.path += numbers if command == self.last else command + numbers.lstrip()
        self.last, self.at = command, points[-1]

    def curve(self, *points):
        """TrueType joins control points halfway between them, just where `t` expects it."""
        *controls, end = points
        joints = [halfway(a, b) for a, b in zip(controls, controls[1:])] + [end]
        self.add("q", controls[0], joints[0])
        for joint in joints[1:]:
            self.add("t", joint)

    def close(self):
        self.path, self.last = self.path + "z", "z"


def draw(text, spacing, grid, shifts={}):
    outline = Outline(grid)
    for index, character in enumerate(text):
        left = index * spacing + shifts.get(character, 0)
        pen = DecomposingRecordingPen(glyphs)
        glyphs[names[ord(character)]].draw(pen)
        for operation, points in pen.value:
            points = [(x + left, y) for x, y in points]
            if operation == "moveTo":
                outline.add("M", *points) if not outline.path else outline.add("m", *points)
                start = outline.at
            elif operation == "lineTo":
                outline.add("l", *points)
            elif operation == "qCurveTo":
                outline.curve(*points)
            else:
                outline.close()
                outline.at = start
    return outline.path


font = TTFont(FONT)
glyphs, names = font.getGlyphSet(), font.getBestCmap()

# The second character stands a little closer, or it would leave the picture.
print(f"""// Written by drawLettering.py from the brush font Ma Shan Zheng (SIL Open Font License 1.1).

/** 塔维, in quarters of the font's units. */
export const WORDMARK_PATH =
  '{draw("塔维", 1420, 4, {"维": -52})}'

/** 你的人生顾问, in eighths. */
export const SUBLINE_PATH =
  '{draw("你的人生顾问", 1300, 8)}'""")
