#include "support/session.h"
#include "tools/aes/aes.h"
#include "tools/aes/aestool.h"
#include "tools/aes/base64.h"

#include <gmock/gmock.h>

namespace {

const QString KEY = "fifteen letters";

/// FIPS-197, appendix C.
TEST(Cipher, encryptsAsTheStandardSays)
{
    const struct
    {
        int bits;
        const char* encrypted;
    } examples[] = {{128, "69c4e0d86a7b0430d8cdb78070b4c55a"},
                    {192, "dda97ca4864cdfe06eaf70a0ec0d7191"},
                    {256, "8ea2b7ca516745bfeafc49904b496089"}};
    const QByteArray key = QByteArray::fromHex("000102030405060708090a0b0c0d0e0f101112131415161718191a1b1c1d1e1f");
    const QByteArray plain = QByteArray::fromHex("00112233445566778899aabbccddeeff");
    for (const auto& example : examples) {
        const auto* keyBytes = reinterpret_cast<const unsigned char*>(key.constData());
        QByteArray block = plain;
        auto* bytes = reinterpret_cast<unsigned char*>(block.data());
        aes_context context;
        aes_setkey_enc(context, keyBytes, example.bits);
        aes_crypt_ecb_update(context, 1, bytes, bytes);
        EXPECT_EQ(block.toHex(), example.encrypted);
        aes_context back;
        aes_setkey_dec(back, keyBytes, example.bits);
        aes_crypt_ecb_update(back, 0, bytes, bytes);
        EXPECT_EQ(block, plain);
    }
}

TEST(Cipher, keepsPasswords)
{
    const struct
    {
        QString password;
        int length;
    } examples[] = {{"", 24}, {"abc", 24}, {"exactly16letters", 44}, {"密码 püü", 24}};
    for (const auto& example : examples) {
        const QString encrypted = AESTool::AesEncrypt(example.password, KEY, 0);
        EXPECT_EQ(encrypted.size(), example.length);
        EXPECT_EQ(AESTool::AesDecrypt(encrypted, KEY), example.password);
    }
    // What another program of the same kind has written: openssl enc -aes-128-ecb -K 6669667465656e206c65747465727300
    // -a
    EXPECT_EQ(AESTool::AesEncrypt(QString("secret"), KEY, 0), "mPyzp9G8iL+b1vahZe6KhA==");
    EXPECT_EQ(AESTool::AesEncrypt(QString("abc"), KEY + QChar(0) + "more", 0),
              AESTool::AesEncrypt(QString("abc"), KEY));
}

TEST(Cipher, refusesWhatCannotBeDecrypted)
{
    const QString good = AESTool::AesEncrypt(QString("exactly16letters"), KEY, 0);
    EXPECT_EQ(AESTool::AesDecrypt(QString(good).insert(24, "\r\n"), KEY), "exactly16letters");
    const QString broken[] = {
        "",
        " ",
        "!!!!",
        good.chopped(1),
        good.chopped(4),
        QString(good).insert(2, ' '),
        QString::fromStdString(base64_encode(reinterpret_cast<const unsigned char*>("12345"), 5))};
    for (const QString& text : broken) {
        EXPECT_EQ(AESTool::AesDecrypt(text, KEY), "") << text.toStdString();
    }
    // Under a wrong key the length is nonsense, too; none of it may lead outside the bytes.
    for (int i = 0; i < 300; ++i) {
        int length = 0;
        EXPECT_TRUE(AESTool::AesDecryptFile(good.toLatin1(), QString::number(i), length));
        EXPECT_THAT(length, testing::AllOf(testing::Ge(0), testing::Le(32)));
        AESTool::AesDecrypt(good, QString::number(i));
    }
}

} // namespace
