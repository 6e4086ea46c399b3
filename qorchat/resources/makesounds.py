#!/usr/bin/env python3
"""Makes the client's sounds in beside/Sound/: short, soft notes, each a struck bar that fades by itself.

The client repeats Ring.wav and Tip.wav, so these two end with a pause. Run it after a change, and commit the files.
"""
import array
import math
import pathlib
import wave

RATE = 22050
G4, C5, E5, G5, A5 = 392.0, 523.25, 659.26, 783.99, 880.0

# Length in seconds, then the notes: when, which, how loud.
SOUNDS = {
    "Msg": (0.6, [(0.0, E5, 0.22), (0.09, A5, 0.18)]),
    "Tip": (2.0, [(0.0, G5, 0.22), (0.16, C5, 0.2)]),
    "Ring": (3.0, [(0.0, G4, 0.26), (0.18, C5, 0.26), (0.36, E5, 0.26), (0.54, G5, 0.24),
                   (0.98, C5, 0.2), (1.16, E5, 0.2)]),
}


def strike(samples, start, pitch, loudness):
    """Adds one note: the tone, a little of its overtones, a soft beginning and a fading end."""
    first = int(start * RATE)
    for i in range(first, len(samples)):
        t = (i - first) / RATE
        body = math.sin(math.tau * pitch * t) * math.exp(-t * 5)
        shine = 0.18 * math.sin(math.tau * pitch * 2 * t) * math.exp(-t * 9)
        wood = 0.08 * math.sin(math.tau * pitch * 3.93 * t) * math.exp(-t * 30)
        samples[i] += loudness * (body + shine + wood) * min(1, t / 0.006)


def main():
    folder = pathlib.Path(__file__).parent / "beside" / "Sound"
    folder.mkdir(parents=True, exist_ok=True)
    for name, (length, notes) in SOUNDS.items():
        samples = [0.0] * int(length * RATE)
        for note in notes:
            strike(samples, *note)
        fade = int(0.05 * RATE)
        for i in range(fade):
            samples[-1 - i] *= i / fade
        with wave.open(str(folder / f"{name}.wav"), "wb") as file:
            file.setnchannels(1)
            file.setsampwidth(2)
            file.setframerate(RATE)
            file.writeframes(array.array("h", (round(s * 32767) for s in samples)).tobytes())


main()
