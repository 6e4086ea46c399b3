#!/usr/bin/env python3
"""Makes the client's pictures from the tables in icons/: see README.md beside this file.

makepictures.py SOURCE-FOLDER OUTPUT-FOLDER FOLDER-BESIDE-THE-PROGRAM
"""
import pathlib
import re
import subprocess
import sys

ICONS = pathlib.Path("/usr/share/bootstrap-icons/svg")


def picture(source, name, size, colour):
    """The SVG text in the size and colour wanted."""
    file = source / f"{name}.svg" if name.startswith("drawings/") else ICONS / f"{name}.svg"
    text = file.read_text(encoding="utf-8").replace("currentColor", colour)
    width, _, height = size.partition("x")
    head, rest = re.match(r"(.*?<svg\b[^>]*>)(.*)", text, re.S).groups()
    head = re.sub(r'\s(width|height|class)="[^"]*"', "", head)
    return head.replace("<svg", f'<svg width="{width}" height="{height or width}"', 1) + rest


def write(path, content):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_bytes(content)


def png(svg, zoom):
    return subprocess.run(["rsvg-convert", "--zoom", str(zoom)], input=svg.encode(), capture_output=True, check=True).stdout


def rows(source):
    for table in sorted((source / "icons").glob("*.txt")):
        for number, line in enumerate(table.read_text(encoding="utf-8").splitlines(), 1):
            if line.strip() and not line.startswith("# "):
                try:
                    size, colour, name, path = line.split(maxsplit=3)
                    yield path, picture(source, name, size, colour)
                except (ValueError, OSError) as error:
                    sys.exit(f"{table}:{number}: {error}")


def main(source, output, beside):
    inside = []
    for path, svg in rows(source):
        target = output / path[2:] if path.startswith(":/") else beside / path
        files = [(target, png(svg, 1)), (target.with_stem(target.stem + "@2x"), png(svg, 2))] if path.endswith(".png") else [(target, svg.encode())]
        for file, content in files:
            write(file, content)
            if path.startswith(":/"):
                inside.append(file.relative_to(output))
    entries = "\n".join(f'    <file>{file}</file>' for file in sorted(set(inside)))
    write(output / "pictures.qrc", f'<RCC>\n  <qresource prefix="/">\n{entries}\n  </qresource>\n</RCC>\n'.encode())


main(*(pathlib.Path(folder).resolve() for folder in sys.argv[1:4]))
