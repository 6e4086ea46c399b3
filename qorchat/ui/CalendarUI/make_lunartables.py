#!/usr/bin/env python3
"""Writes lunartables.h, the Chinese calendar and the days of the solar terms, from the motions of sun and moon.

A month begins on the day of a new moon, and the eleventh holds the winter solstice. Where 13 months lie between two
eleventh ones, the first without a major term is the leap month. The series are those of Meeus, Astronomical
Algorithms, chapters 25 and 49; they are good to about half a minute.
"""
import datetime
import math
import pathlib

YEARS = range(1901, 2100)
TERM_YEARS = range(1970, 2100)
J2000 = 2451545.0
ORDINAL_TO_JULIAN = 1721424.5

# The earth's longitude, by powers of the time: amplitude, phase and frequency of each term.
EARTH = ("""
    175347046 0 0  3341656 4.6692568 6283.07585  34894 4.6261 12566.1517  3497 2.7441 5753.3849  3418 2.8289 3.5231
    3136 3.6277 77713.7715  2676 4.4181 7860.4194  2343 6.1352 3930.2097  1324 0.7425 11506.7698  1273 2.0371 529.691
    1199 1.1096 1577.3435  990 5.233 5884.927  902 2.045 26.298  857 3.508 398.149  780 1.179 5223.694
    753 2.533 5507.553  505 4.583 18849.228  492 4.205 775.523  357 2.92 0.067  317 5.849 11790.629  284 1.899 796.298
    271 0.315 10977.079  243 0.345 5486.778  206 4.806 2544.314  205 1.869 5573.143  202 2.458 6069.777
    156 0.833 213.299  132 3.411 2942.463  126 1.083 20.775  115 0.645 0.98  103 0.636 4694.003  102 0.976 15720.839
    102 4.267 7.114  99 6.21 2146.17  98 0.68 155.42  86 5.98 161000.69  85 1.3 6275.96  85 3.67 71430.7
    80 1.81 17260.15  79 3.04 12036.46  75 1.76 5088.63  74 3.5 3154.69  74 4.68 801.82  70 0.83 9437.76""", """
    628331966747 0 0  206059 2.678235 6283.07585  4303 2.6351 12566.1517  425 1.59 3.523  119 5.796 26.298
    109 2.966 1577.344""", """
    52919 0 0  8720 1.0721 6283.0758  309 0.867 12566.152""")

# Corrections of a new moon, in days; multiples of the sun's anomaly, the moon's, its latitude and its node.
MOON = """
    -0.4072 0 1 0 0  0.17241 1 0 0 0  0.01608 0 2 0 0  0.01039 0 0 2 0  0.00739 -1 1 0 0  -0.00514 1 1 0 0
    0.00208 2 0 0 0  -0.00111 0 1 -2 0  -0.00057 0 1 2 0  0.00056 1 2 0 0  -0.00042 0 3 0 0  0.00042 1 0 2 0
    0.00038 1 0 -2 0  -0.00024 -1 2 0 0  -0.00017 0 0 0 1  -0.00007 2 1 0 0  0.00004 0 2 -2 0  0.00004 3 0 0 0
    0.00003 1 1 -2 0  0.00003 0 2 2 0  -0.00003 1 1 2 0  0.00003 -1 1 2 0  -0.00002 -1 1 -2 0  -0.00002 1 3 0 0
    0.00002 0 4 0 0"""
# The same for the planets' pull: millionths of a day, phase, and degrees a month.
PLANETS = """
    325 299.77 0.107408  165 251.88 0.016321  164 251.83 26.651886  126 349.42 36.412478  110 84.66 18.206239
    62 141.74 53.303771  60 207.14 2.453732  56 154.84 7.30686  47 34.52 27.261239  42 207.19 0.121824
    40 291.34 1.844379  37 161.72 24.198154  35 239.56 25.513099  23 331.55 3.592518"""
# Seconds by which the earth's rotation lags behind even time; from 2040 on a forecast.
LAG = "1900 -3  1920 21  1940 24  1960 33  1980 51  2000 64  2020 69  2040 85  2060 115  2080 159  2102 207"


def rows(text, width):
    numbers = [float(word) for word in text.split()]
    return [numbers[i:i + width] for i in range(0, len(numbers), width)]


def sin(degrees):
    return math.sin(math.radians(degrees))


def day_in_china(moment):
    """The ordinal of the day on which a Julian date falls. The almanacs of 1912 to 1928 keep Beijing's own time."""
    year = 2000 + (moment - J2000) / 365.25
    lags = rows(LAG, 2)
    (year0, lag0), (year1, lag1) = next(pair for pair in zip(lags, lags[1:]) if year < pair[1][0])
    lag = lag0 + (lag1 - lag0) * (year - year0) / (year1 - year0)
    longitude = 116.417 if 1912 <= year < 1929 else 120
    return math.floor(moment - lag / 86400 + longitude / 360 - ORDINAL_TO_JULIAN)


def sun_longitude(moment):
    t = (moment - J2000) / 365250
    earth = sum(t**power * a * math.cos(b + c * t) for power, text in enumerate(EARTH) for a, b, c in rows(text, 3))
    node = 125.04452 - 19341.36261 * t
    nutation = (-17.2 * sin(node) - 1.32 * sin(2 * (280.4665 + 360007.698 * t))
                - 0.23 * sin(2 * (218.3165 + 4812678.813 * t)) + 0.21 * sin(2 * node))
    distance = 1.00014 - 0.01671 * sin(90 + 357.529 + 359990.503 * t)
    return math.degrees(earth / 1e8) + 180 + (nutation - 0.09 - 20.4898 / distance) / 3600


def term_day(year, index):
    """Index 0 is the year's first term, early in January; the odd ones are major."""
    moment = datetime.date(year, 1, 6).toordinal() + ORDINAL_TO_JULIAN + index * 15.2
    for _ in range(6):
        moment += ((285 + 15 * index - sun_longitude(moment) + 180) % 360 - 180) * 365.25 / 360
    return day_in_china(moment)


def new_moon_day(k):
    """Counted from the first of the year 2000."""
    t = k / 1236.85
    angles = (2.5534 + 29.1053567 * k, 201.5643 + 385.81693528 * k + 0.0107582 * t * t,
              160.7108 + 390.67050284 * k - 0.0016118 * t * t, 124.7746 - 1.56375588 * k + 0.0020672 * t * t)
    moment = 2451550.09766 + 29.530588861 * k + 0.00015437 * t * t
    for days, *multiples in rows(MOON, 5):
        moment += days * (1 - 0.002516 * t)**abs(multiples[0]) * sin(sum(m * a for m, a in zip(multiples, angles)))
    return day_in_china(moment + sum(a * sin(b + c * k) for a, b, c in rows(PLANETS, 3)) / 1e6)


def months():
    """Number, whether it is a leap month, first day and length of each."""
    moons = [new_moon_day(k) for k in range(-1230, 1255)]
    for year in range(YEARS[0], YEARS[-1] + 2):
        first, last = (sum(day <= solstice for day in moons) - 1
                       for solstice in (term_day(year - 1, 23), term_day(year, 23)))
        majors = [term_day(year, index) for index in range(1, 24, 2)]
        without = [i for i in range(first + 1, last) if not any(moons[i] <= day < moons[i + 1] for day in majors)]
        leap = without[0] if last - first == 13 else None
        number = 10
        for i in range(first, last):
            number = number if i == leap else number % 12 + 1
            yield number, i == leap, moons[i], moons[i + 1] - moons[i]


def year_codes():
    codes = []
    for number, is_leap, first_day, length in months():
        if number == 1 and not is_leap:
            date = datetime.date.fromordinal(first_day)
            codes.append(date.month << 5 | date.day)
            bit = 19
        if codes:
            codes[-1] |= (length == 30) << bit | (number if is_leap else 0) << 20
            bit -= 1
    return codes[:len(YEARS)]


def term_codes(year):
    days = [datetime.date.fromordinal(term_day(year, index)).day for index in range(24)]
    return [(15 - first) << 4 | second - 15 for first, second in zip(days[::2], days[1::2])]


def table(codes, digits, per_line, years, years_per_line):
    lines = (codes[i:i + per_line] for i in range(0, len(codes), per_line))
    return "\n".join("    " + " ".join(f"0x{code:0{digits}X}," for code in line) + f" // {year}"
                     for line, year in zip(lines, years[::years_per_line]))


pathlib.Path(__file__).with_name("lunartables.h").write_text(f"""#pragma once

// Written by make_lunartables.py.

// clang-format off

/// The lunar years from {YEARS[0]} on. Bits 23-20: the leap month, or 0. Bits 19-7: which months have 30 days, the first
/// one highest. Bits 6-5 and 4-0: the Gregorian month and day of the New Year.
constexpr int YEAR_CODES[] = {{
{table(year_codes(), 6, 10, YEARS, 10)}
}};

/// The Gregorian months from {TERM_YEARS[0]} on: how many days their two solar terms lie before the 15th (high digit) and
/// after it (low digit).
constexpr unsigned char TERM_CODES[] = {{
{table([code for year in TERM_YEARS for code in term_codes(year)], 2, 12, TERM_YEARS, 1)}
}};

// clang-format on
""")
