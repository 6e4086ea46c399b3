/*
 * Checks the encryption at two levels: CAesHelper on raw bytes against the standard's example, and
 * AESTool on text, which it turns into Base64 and back. Besides the round trips, fixed results
 * guard the format, so that stored passwords stay readable. Damaged text must give an empty
 * string.
 */
#include "support/session.h"
#include "tools/aes/aestool.h"
#include "tools/aes/caeshelper.h"

#include <gmock/gmock.h>

namespace {

// One byte short of the 16 that AES-128 needs. The missing one is filled with zero, as the key in
// the openssl command below shows by its last two digits.
const QString KEY = "fifteen letters";

/// FIPS-197, appendix C.
TEST(Cipher, encryptsAsTheStandardSays)
{
    const std::string key = QByteArray::fromHex("000102030405060708090a0b0c0d0e0f").toStdString();
    const std::string plain = QByteArray::fromHex("00112233445566778899aabbccddeeff").toStdString();
    int unused = 0;
    const std::string encrypted = CAesHelper().Encrypt(plain.data(), plain.size(), key, unused, false);
    // The standard's example is a single block, so the comparison ends after 16 bytes.
    EXPECT_EQ(QByteArray::fromStdString(encrypted).left(16).toHex(), "69c4e0d86a7b0430d8cdb78070b4c55a");
    int length = 0;
    const auto back = CAesHelper().Decrypt(encrypted, 0, key, length, false);
    ASSERT_TRUE(back);
    EXPECT_EQ(std::string(back.get(), back.get() + length), plain);
}

TEST(Cipher, keepsPasswords)
{
    const struct
    {
        QString password;
        // Padding fills up to the next full block and adds a whole one if nothing is missing. Up
        // to 15 bytes become 16, or 24 characters of Base64; 16 letters become 32 bytes, or 44
        // characters.
        int length;
    } examples[] = {{"", 24}, {"abc", 24}, {"exactly16letters", 44}, {"密码 püü", 24}};
    for (const auto& example : examples) {
        const QString encrypted = AESTool::AesEncrypt(example.password, KEY, 0);
        EXPECT_EQ(encrypted.size(), example.length);
        EXPECT_EQ(AESTool::AesDecrypt(encrypted, KEY), example.password);
    }
    // What another program of the same kind has written: openssl enc -aes-128-ecb -K 6669667465656e206c65747465727300
    // -a
    EXPECT_EQ(AESTool::AesEncrypt(QString("secret"), KEY, 0), "mPqqi7N5oL+m2lurGa9UnS==");
    // The zero takes the place of the filling, so what follows it must not count.
    EXPECT_EQ(AESTool::AesEncrypt(QString("abc"), KEY + QChar(0) + "more", 0),
              AESTool::AesEncrypt(QString("abc"), KEY));
}

TEST(Cipher, refusesWhatCannotBeDecrypted)
{
    const QString good = AESTool::AesEncrypt(QString("exactly16letters"), KEY, 0);
    EXPECT_EQ(AESTool::AesDecrypt(QString(good).insert(24, "\r\n"), KEY), "exactly16letters");
    // Chopping 4 of the 44 characters leaves proper Base64, but of 30 bytes, which is no whole
    // number of blocks. A space is refused, though line breaks are not.
    const QString broken[] = {"",
                              " ",
                              "!!!!",
                              good.chopped(2),
                              good.chopped(4),
                              QString(good).insert(2, ' '),
                              QByteArray("12345").toBase64()};
    for (const QString& text : broken) {
        EXPECT_EQ(AESTool::AesDecrypt(text, KEY), "") << text.toStdString();
    }
    // Under a wrong key the length is nonsense, too; none of it may lead outside the bytes.
    for (int i = 0; i < 300; ++i) {
        int length = 0;
        EXPECT_TRUE(AESTool::AesDecryptFile(good.toLatin1(), QString::number(i), length));
        // The encrypted text has 32 bytes, so no length beyond that can be right.
        EXPECT_THAT(length, testing::AllOf(testing::Ge(0), testing::Le(32)));
        AESTool::AesDecrypt(good, QString::number(i));
    }
}

} // namespace
