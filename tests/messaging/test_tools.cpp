/*
 * Checks the small helpers for digests, file names and folders against fixed results. They share
 * no state; just the folder test writes to disk, below a temporary folder of its own.
 */
#include "machineid.h"
#include "md5.h"
#include "wqfileutils.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

using namespace QORCLOUD::IM;

TEST(Digests, areThoseOfTheStandards)
{
    EXPECT_EQ(md5(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(md5sum6("abc"), "k1isYo");
    EXPECT_EQ(md5file("/dev/null"), md5(""));
    EXPECT_EQ(md5file("/nowhere"), "");
    // The SHA-256 digest of "abc", in upper-case hex, whereas md5() gives lower case.
    EXPECT_EQ(machineid::generateHash("abc"), "BA7816BF8F01CFEA414140DE5DAE2223B00361A396177A9CB410FF61F20015AD");
    const unsigned char mac[6] = {0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF};
    // Taken as three 16-bit words of 0xFFFF, the address adds up to 0x2FFFD, whose low 16 bits are
    // 0xFFFD.
    EXPECT_EQ(machineid::hashMacAddress(mac), 0xFFFD);
    EXPECT_EQ(machineid::machineHash(""), machineid::machineHash("QCD"));
}

TEST(FileNames, comeApart)
{
    struct Case
    {
        const char* path;
        const char* folder;
        const char* name;
        const char* extension;
        const char* stem;
    };
    // The last dot of the name counts, so c.tar.gz ends in gz, while the dot in the folder b.d
    // doesn't. A name without a dot reports bin, but its stem stays uncut.
    for (const auto& [path, folder, name, extension, stem] :
         {Case{"/a/b/c.tar.gz", "/a/b/", "c.tar.gz", "gz", "/a/b/c.tar"},
          {"/a/b.d/c", "/a/b.d/", "c", "bin", "/a/b.d/c"},
          {"c.txt", "", "c.txt", "txt", "c"},
          {"/a/", "/a/", "", "bin", "/a/"},
          {"/a/.profile", "/a/", ".profile", "profile", "/a/"}}) {
        WqFileUtilsLinuxImpl file(path);
        EXPECT_EQ(file.parentPath(), folder);
        EXPECT_EQ(file.name(), name);
        EXPECT_EQ(file.fileSubfix(), extension);
        EXPECT_EQ(cleansubfix(path), stem);
    }
    WqFileUtilsWinImpl file("C:\\a.b\\c");
    EXPECT_EQ(file.parentPath(), "C:\\a.b\\");
    EXPECT_EQ(file.name(), "c");
    EXPECT_EQ(file.fileSubfix(), "b\\c");
    EXPECT_EQ(WqFileUtilsLinuxImpl("/nowhere").filesize(), -1);
}

TEST(Folders, areMadeWithAllAboveThemAndTheirFilesReadWhole)
{
    // mkdtemp needs the six X at the end and overwrites them in place, so the string can't be
    // const.
    std::string top = std::filesystem::temp_directory_path() / "folders-XXXXXX";
    ASSERT_TRUE(mkdtemp(top.data()));
    const std::string file = top + "/a/b/file";
    // The length is given because the text would otherwise end at its zero byte.
    const std::string bytes("one\0\r\ntwo", 9);
    EXPECT_TRUE(createDir(top + "/a/b/"));
    EXPECT_TRUE(createDir(top + "/a"));
    // The unnamed stream closes at the end of this statement, so the bytes are on file before they
    // are read back.
    std::ofstream(file) << bytes;
    EXPECT_EQ(readFileIntoString(file), bytes);
    // A file stands where a folder would be needed.
    EXPECT_FALSE(createDir(file + "/c"));
    std::filesystem::remove_all(top);
    EXPECT_EQ(readFileIntoString(file), "");
}
