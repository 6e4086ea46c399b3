#!/usr/bin/env python3
"""Makes loading.gif: three dots that take turns. Run it here after a change; the picture is kept beside it."""
import math

WIDTH, HEIGHT, FRAMES, HUNDREDTHS = 204, 100, 15, 7
GROUND, DOT, SHADES = (0xF8, 0xF8, 0xF8), (0x5B, 0x65, 0x77), 64


def dots(frame):
    """Centre, radius and strength of each dot."""
    for number in range(3):
        wave = 0.5 + 0.5 * math.cos(2 * math.pi * (frame / FRAMES - number / 5))
        yield WIDTH / 2 + (number - 1) * 38, 8 + 4 * wave, 0.3 + 0.7 * wave


def pixels(frame):
    shapes = list(dots(frame))
    for y in range(HEIGHT):
        for x in range(WIDTH):
            shade = 0
            for centre, radius, strength in shapes:
                inside = radius + 0.5 - math.hypot(x + 0.5 - centre, y + 0.5 - HEIGHT / 2)
                shade = max(shade, strength * min(1, max(0, inside)))
            yield round(shade * (SHADES - 1))


def compressed(codes, bits=6):
    """LZW as GIF wants it, in blocks."""
    clear, end = 1 << bits, (1 << bits) + 1
    table, size, out, filled, pending = {}, bits + 1, bytearray(), 0, 0

    def write(code):
        nonlocal filled, pending
        pending |= code << filled
        filled += size
        while filled >= 8:
            out.append(pending & 255)
            pending >>= 8
            filled -= 8

    table = {(code,): code for code in range(clear)}
    following = end + 1
    write(clear)
    run = ()
    for code in codes:
        if run + (code,) in table:
            run += (code,)
            continue
        write(table[run])
        table[run + (code,)] = following
        if following == 1 << size:
            size += 1
        following += 1
        if following == 4096:
            write(clear)
            table = {(code,): code for code in range(clear)}
            size, following = bits + 1, end + 1
        run = (code,)
    write(table[run])
    write(end)
    if filled:
        out.append(pending & 255)
    blocks = b"".join(bytes([len(out[at:at + 255])]) + out[at:at + 255] for at in range(0, len(out), 255))
    return bytes([bits]) + blocks + b"\0"


def short(number):
    return number.to_bytes(2, "little")


colours = bytes(round(ground + (dot - ground) * shade / (SHADES - 1))
                for shade in range(SHADES) for ground, dot in zip(GROUND, DOT))
with open("loading.gif", "wb") as picture:
    picture.write(b"GIF89a" + short(WIDTH) + short(HEIGHT) + b"\xf5\0\0" + colours)
    picture.write(b"\x21\xff\x0bNETSCAPE2.0\x03\x01\0\0\0")
    for frame in range(FRAMES):
        # Shade 0 is see-through; each frame clears the one before.
        picture.write(b"\x21\xf9\x04\x09" + short(HUNDREDTHS) + b"\0\0")
        picture.write(b"\x2c\0\0\0\0" + short(WIDTH) + short(HEIGHT) + b"\0" + compressed(pixels(frame)))
    picture.write(b"\x3b")
