#!/usr/bin/env python3
"""Takes the pictures of the client's emoji out of the font Noto Color Emoji, which holds one PNG for each.

makeemoji.py TABLES-HEADER FONT OUTPUT-FOLDER
"""
import base64
import pathlib
import re
import struct
import subprocess
import sys

EDGE = 40  # Twice the size in a text, for screens at 200 %.


class Font:
    """As much of an OpenType font with colour bitmaps as leads from a code point to its picture."""

    def __init__(self, path):
        self.data = path.read_bytes()
        entries = (self.read(">4s4xI", 12 + 16 * i) for i in range(self.read(">H", 4)[0]))
        self.tables = {tag.decode(): offset for tag, offset in entries}

    def read(self, layout, offset):
        return struct.unpack_from(layout, self.data, offset)

    def glyph(self, point):
        cmap = self.tables["cmap"]
        for i in range(self.read(">H", cmap + 2)[0]):
            table = cmap + self.read(">I", cmap + 8 + 8 * i)[0]
            if self.read(">H", table)[0] == 12:  # Ranges of 32-bit code points.
                for group in range(self.read(">I", table + 12)[0]):
                    first, last, glyph = self.read(">III", table + 16 + 12 * group)
                    if first <= point <= last:
                        return glyph + point - first
        return None

    def picture(self, glyph):
        ranges, count = self.read(">I4xI", self.tables["CBLC"] + 8)
        ranges += self.tables["CBLC"]
        for i in range(count):
            first, last, index = self.read(">HHI", ranges + 8 * i)
            if first <= glyph <= last:
                index_format, image_format, images = self.read(">HHI", ranges + index)
                if (index_format, image_format) != (1, 17):
                    sys.exit("The emoji font keeps its pictures in an unknown format.")
                start = self.tables["CBDT"] + images + self.read(">I", ranges + index + 8 + 4 * (glyph - first))[0]
                return self.data[start + 9 : start + 9 + self.read(">I", start + 5)[0]]
        return None


def scaled(picture):
    link = "data:image/png;base64," + base64.b64encode(picture).decode()
    svg = f'<svg xmlns="http://www.w3.org/2000/svg" width="{EDGE}" height="{EDGE}"><image width="100%" height="100%" href="{link}"/></svg>'
    return subprocess.run(["rsvg-convert"], input=svg.encode(), capture_output=True, check=True).stdout


def codes(header):
    tables = dict(re.findall(r"char (\w+)\[\] =(.*?);", header.read_text(encoding="utf-8"), re.S))
    named = set(re.findall(r"\b[0-9a-f]{4,5}\b", tables["CODES"] + tables["PICKER"]))
    return sorted(code for code in named if not code.startswith("00"))  # Digits stay text.


def main(header, font_file, output):
    font = Font(font_file)
    output.mkdir(parents=True, exist_ok=True)
    entries = []
    for code in codes(header):
        glyph = font.glyph(int(code, 16))
        if picture := glyph and font.picture(glyph):
            (output / f"{code}.png").write_bytes(scaled(picture))
            entries.append(f"    <file>{code}.png</file>\n")
    (output / "emoji.qrc").write_text(f'<RCC>\n  <qresource prefix="/QrcFile/TwEmoji">\n{"".join(entries)}  </qresource>\n</RCC>\n')


main(*(pathlib.Path(argument) for argument in sys.argv[1:4]))
