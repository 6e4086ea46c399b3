/*
 * Encrypts and decrypts 16-byte blocks with AES, from lookup tables computed at compile time. A
 * context must first be filled by aes_setkey_enc or aes_setkey_dec, and the later mode must match,
 * because the context doesn't record its direction. aes_crypt_ecb_update handles a single block;
 * aes_crypt_ecb cuts longer data into blocks for it and adds or measures the filling. A block is
 * held as four words, one for each column, with row 0 in the top byte.
 */
#include "tools/aes/aes.h"

#include <array>
#include <cstring>
#include <limits>
#include <new>

namespace {

using Word = std::uint32_t;
using Byte = unsigned char;

constexpr int BLOCK = 16;

// Reduces as it shifts: a bit pushed out at the top is folded back as 0x1b, so 0x40 gives 0x80,
// and 0x80 gives 0x1b.
constexpr Byte doubled(Byte value)
{
    return static_cast<Byte>((value << 1) ^ ((value & 0x80) ? 0x1b : 0));
}

/// Multiplication in the cipher's field.
constexpr Byte product(Byte a, Byte b)
{
    Byte result = 0;
    for (; b != 0; b >>= 1, a = doubled(a)) {
        if (b & 1) {
            result ^= a;
        }
    }
    return result;
}

constexpr Word word(Byte a, Byte b, Byte c, Byte d)
{
    // Widened before the shift: a byte would be promoted to a signed int, which a shift by 24 can
    // overflow.
    return Word(a) << 24 | Word(b) << 16 | Word(c) << 8 | d;
}

constexpr Word rotated(Word value, int bits)
{
    // Zero is set apart because shifting a 32-bit word by 32 is undefined.
    return bits == 0 ? value : value >> bits | value << (32 - bits);
}

struct Tables
{
    std::array<Byte, 256> box{};
    std::array<Byte, 256> inverseBox{};
    /// Substitution and the mixing of columns in one, for each byte of a column.
    std::array<std::array<Word, 256>, 4> forward{};
    // Indexed by the substituted byte: an entry undoes the substitution and the mixing together.
    std::array<std::array<Word, 256>, 4> inverse{};
};

constexpr Tables makeTables()
{
    Tables tables;
    Byte value = 1;
    Byte reciprocal = 1;
    do { // 3 generates every element but 0, and 0xf6 is its reciprocal.
        value = static_cast<Byte>(value ^ doubled(value));
        reciprocal = product(reciprocal, 0xf6);
        // With two copies side by side, a right shift by 7 leaves the byte rotated left by 1 in
        // the low eight bits, and a shift by 4 rotated left by 4; the cast drops the rest. For
        // value 1 the reciprocal is 1, and the entry is 0x1f ^ 0x63 = 0x7c.
        const Word twice = Word(reciprocal) << 8 | reciprocal;
        tables.box[value] = static_cast<Byte>(reciprocal ^ twice >> 7 ^ twice >> 6 ^ twice >> 5 ^ twice >> 4 ^ 0x63);
    } while (value != 1);
    // Zero has no reciprocal, so the loop never reaches it.
    tables.box[0] = 0x63;

    for (int i = 0; i < 256; ++i) {
        const Byte s = tables.box[i];
        tables.inverseBox[s] = static_cast<Byte>(i);
        const Word mixed = word(product(s, 2), s, s, product(s, 3));
        const Byte b = static_cast<Byte>(i);
        const Word unmixed = word(product(b, 14), product(b, 9), product(b, 13), product(b, 11));
        for (int row = 0; row < 4; ++row) {
            tables.forward[row][i] = rotated(mixed, 8 * row);
            tables.inverse[row][s] = rotated(unmixed, 8 * row);
        }
    }
    return tables;
}

constexpr Tables TABLES = makeTables();
// Stops the build if a change to the generation breaks this known pair.
static_assert(TABLES.box[0x53] == 0xed && TABLES.inverseBox[0xed] == 0x53);

constexpr Byte ROUND_CONSTANTS[] = {1, 2, 4, 8, 16, 32, 64, 128, 27, 54};

Byte byteOf(Word value, int row)
{
    return static_cast<Byte>(value >> (24 - 8 * row));
}

Word substituted(Word value)
{
    const auto& box = TABLES.box;
    return word(box[byteOf(value, 0)], box[byteOf(value, 1)], box[byteOf(value, 2)], box[byteOf(value, 3)]);
}

Word unmixedColumn(Word value)
{
    Word column = 0;
    for (int row = 0; row < 4; ++row) {
        // The inverse table would also undo the substitution; going through the box first cancels
        // that and leaves the unmixing alone.
        column ^= TABLES.inverse[row][TABLES.box[byteOf(value, row)]];
    }
    return column;
}

Word load(const Byte* bytes)
{
    return word(bytes[0], bytes[1], bytes[2], bytes[3]);
}

} // namespace

void aes_setkey_enc(aes_context& context, const unsigned char* key, int bits)
{
    // Any size other than 256 or 192 is taken as 128. The rounds are 10, 12 or 14, so the schedule
    // fills 44, 52 or 60 of the 68 words.
    const int keyWords = bits == 256 ? 8 : bits == 192 ? 6 : 4;
    context.rounds = keyWords + 6;
    context.schedule = context.schedule_words;
    Word* const words = context.schedule_words;
    for (int i = 0; i < keyWords; ++i) {
        words[i] = load(key + 4 * i);
    }
    for (int i = keyWords; i < 4 * (context.rounds + 1); ++i) {
        Word value = words[i - 1];
        if (i % keyWords == 0) {
            // A right rotation by 24 bits is a left rotation by one byte.
            value = substituted(rotated(value, 24)) ^ Word(ROUND_CONSTANTS[i / keyWords - 1]) << 24;
        } else if (keyWords > 6 && i % keyWords == 4) {
            value = substituted(value);
        }
        words[i] = words[i - keyWords] ^ value;
    }
}

void aes_setkey_dec(aes_context& context, const unsigned char* key, int bits)
{
    aes_context forward;
    aes_setkey_enc(forward, key, bits);
    context.rounds = forward.rounds;
    context.schedule = context.schedule_words;
    for (int round = 0; round <= context.rounds; ++round) {
        // Decryption takes the round keys in reverse. The inner ones are unmixed beforehand, so
        // that the block function can run the same sequence of steps in both directions; the first
        // and last keys meet no mixing and stay as they are.
        const bool isOuter = round == 0 || round == context.rounds;
        for (int column = 0; column < 4; ++column) {
            const Word value = forward.schedule_words[4 * (context.rounds - round) + column];
            context.schedule_words[4 * round + column] = isOuter ? value : unmixedColumn(value);
        }
    }
}

void aes_crypt_ecb_update(const aes_context& context, int mode, const unsigned char* input, unsigned char* output)
{
    const auto& mixing = mode ? TABLES.forward : TABLES.inverse;
    const auto& box = mode ? TABLES.box : TABLES.inverseBox;
    // From which column each row's byte comes: rows are shifted the other way for decryption.
    const int shift = mode ? 1 : 3;
    const Word* key = context.schedule;

    Word state[4];
    for (int column = 0; column < 4; ++column) {
        state[column] = load(input + 4 * column) ^ *key++;
    }
    for (int round = 1; round < context.rounds; ++round) {
        Word mixed[4];
        for (int column = 0; column < 4; ++column) {
            mixed[column] = *key++;
            for (int row = 0; row < 4; ++row) {
                // For row 1 of column 0, encryption reads column 1 and decryption column 3.
                mixed[column] ^= mixing[row][byteOf(state[(column + shift * row) % 4], row)];
            }
        }
        // Replaced only now, since each new column reads from all four old ones.
        std::memcpy(state, mixed, sizeof state);
    }
    // The last round has no mixing, hence the plain boxes instead of the combined tables.
    for (int column = 0; column < 4; ++column) {
        for (int row = 0; row < 4; ++row) {
            *output++ = box[byteOf(state[(column + shift * row) % 4], row)] ^ byteOf(*key, row);
        }
        ++key;
    }
}

std::unique_ptr<unsigned char[]> aes_crypt_ecb(const aes_context& context, int mode, const unsigned char* input,
                                               int size, int* outputSize)
{
    const bool encrypts = mode == 1;
    // The upper limit keeps the extra block from overflowing int. On a null return the output size
    // is left unset.
    if (size < 0 || size > std::numeric_limits<int>::max() - BLOCK || (!encrypts && (size == 0 || size % BLOCK != 0))) {
        return nullptr;
    }
    const int rest = size % BLOCK;
    const int whole = size - rest;
    const int total = encrypts ? whole + BLOCK : size;
    std::unique_ptr<unsigned char[]> output(new (std::nothrow) unsigned char[total]);
    if (!output) {
        return nullptr;
    }
    for (int at = 0; at < whole; at += BLOCK) {
        aes_crypt_ecb_update(context, encrypts, input + at, output.get() + at);
    }
    if (encrypts) {
        Byte last[BLOCK];
        // With 20 bytes, the last block is filled with 12s and then its first 4 bytes are
        // overwritten by the data: 32 bytes in all.
        std::memset(last, BLOCK - rest, BLOCK);
        std::memcpy(last, input + whole, rest);
        aes_crypt_ecb_update(context, 1, last, output.get() + whole);
        *outputSize = total;
    } else {
        const int filling = output[size - 1];
        *outputSize = filling < size ? size - filling : 0;
    }
    return output;
}
