/*
 * Checks the tools that write, trim, delete, parse and copy files, and those that shape pictures.
 * The file tests share a fixture with a temporary folder of their own, so they can create and
 * destroy freely. Much attention goes to failure: what can't be read, deleted or written
 * completely must be reported or left as it was.
 */
#include "common/wqimageconvertor.h"
#include "support/fulldisk.h"
#include "support/session.h"
#include "tools/savefile.h"
#include "tools/wqfiletool.h"
#include "tools/wqjsontool.h"

namespace {

class Files : public testing::Test
{
protected:
    WqFileTool* tool = WqFileTool::Instance();
    QTemporaryDir folder;
    // Built from the folder, so it must be declared after it. The subfolder "new" doesn't exist at
    // first.
    QString path = folder.filePath("new/last.data");
};

TEST_F(Files, holdOneText)
{
    tool->writeFileByBin(path, "");
    EXPECT_EQ(readFile(path), QByteArray(4, 0));
    tool->writeFileByBin(path, "a议");
    // Four bytes of length, then the text in UTF-16, both with the high byte first. The length
    // counts bytes, so two characters give 4.
    EXPECT_EQ(readFile(path).toHex(), "0000000400618bae");
    EXPECT_EQ(tool->readFileByBin(path), "a议");
    EXPECT_TRUE(tool->readFileByBin(folder.filePath("missing")).isNull());
    tool->writeFileByBin(folder.filePath("no/such/folder/file"), "text");
    // One missing folder is created, as for "new" above, but not a whole chain of them.
    EXPECT_FALSE(QFile::exists(folder.filePath("no")));
}

TEST_F(Files, keepTheLastEntries)
{
    // After three entries the file holds 1,2,3. The second "2" is already there and keeps its
    // place, the empty entry is skipped, and "4" pushes out the oldest, which leaves 2,3,4.
    for (const char* entry : {"1", "2", "3", "2", "", "4"}) {
        tool->appendDataByBin(path, entry, 3);
    }
    EXPECT_EQ(tool->readFileByBin(path), "2,3,4");
    // What can't be read isn't taken for empty. (A folder can't be read, whoever runs the test.)
    QDir().mkpath(folder.filePath("unreadable"));
    tool->appendDataByBin(folder.filePath("unreadable"), "1", 3);
    EXPECT_TRUE(QDir(folder.filePath("unreadable")).exists());
}

TEST_F(Files, removeAFolderButNotWhatItsLinksLeadTo)
{
    const QString outside = folder.filePath("outside/kept");
    writeFile(outside, "content");
    writeFile(folder.filePath("old/deeper/file"), "content");
    QFile::link(folder.filePath("outside"), folder.filePath("old/deeper/link"));
    EXPECT_TRUE(tool->deleteDirectory(folder.filePath("old/")));
    EXPECT_FALSE(QFile::exists(folder.filePath("old")));

    QFile::link(folder.filePath("outside"), folder.filePath("link"));
    // With the slash at its end, the path would lead the system to the folder behind the link. The
    // link itself must go, and its target must stay.
    EXPECT_TRUE(tool->deleteDirectory(folder.filePath("link/")));
    EXPECT_FALSE(QFileInfo(folder.filePath("link")).isSymLink());
    EXPECT_TRUE(QFile::exists(outside));

    writeFile(folder.filePath("outside/.hidden"), "");
    // False doesn't mean that nothing has happened: the hidden file stops the removal of the
    // folder, but the other file is gone already.
    EXPECT_FALSE(tool->deleteDirectory(folder.filePath("outside")));
    EXPECT_FALSE(QFile::exists(outside));
    EXPECT_FALSE(tool->deleteDirectory(""));
    EXPECT_TRUE(tool->deleteDirectory(folder.filePath("missing")));
}

TEST_F(Files, giveJson)
{
    WqJsonTool* json = WqJsonTool::Instance();
    writeFile(path, R"({"a": [1]})");
    EXPECT_EQ(json->file2JsonStr(path), R"({"a":[1]})");
    EXPECT_TRUE(json->file2JsonArr(path).isEmpty());
    writeFile(path, "[1, 2]");
    EXPECT_EQ(json->file2JsonArr(path).size(), 2);
    writeFile(path, "[1, 2");
    EXPECT_TRUE(json->file2JsonArr(path).isEmpty());
    // A missing file reads as an empty object, so the result can still be parsed.
    EXPECT_EQ(json->file2JsonStr("missing"), "{}");
}

TEST(Pictures, becomeRound)
{
    QPixmap picture(7, 30);
    picture.fill(Qt::red);
    const QImage round = WqImageConvertor::PixmapToRound(picture, 20).toImage();
    // The radius decides the size, whatever the shape of the source: 20 gives 40 by 40. The point
    // (2, 2) lies about 25 pixels from the centre and so outside the circle.
    EXPECT_EQ(round.size(), QSize(40, 40));
    EXPECT_EQ(round.pixelColor(20, 20), QColor(Qt::red));
    EXPECT_EQ(round.pixelColor(2, 2).alpha(), 0);
    EXPECT_EQ(round.pixelColor(20, 0).alpha(), 0);
    EXPECT_TRUE(WqImageConvertor::PixmapToRound({}, 20).isNull());
}

TEST(Pictures, areJoined)
{
    const QTemporaryDir folder;
    QImage tile(10, 20, QImage::Format_RGB32);
    tile.fill(Qt::blue);
    const auto merged = [&](int count) {
        WqImageConvertor().mergerImage(QVector<QImage>(count, tile), folder.filePath("merged"));
        return QImage(folder.filePath("merged"));
    };
    EXPECT_EQ(merged(1).pixelColor(50, 149), QColor(Qt::blue));
    // A single tile begins at x = 50, so the pixel just before it is still background.
    EXPECT_EQ(merged(1).pixelColor(49, 149), QColor(Qt::white));
    EXPECT_EQ(merged(3).pixelColor(0, 199), QColor(Qt::blue));
    EXPECT_EQ(merged(3).pixelColor(100, 199), QColor(Qt::white));
    EXPECT_EQ(merged(12).size(), QSize(300, 300));
}

TEST_F(Files, aFullDiskLeavesTheFormerOne)
{
    const QString source = folder.filePath("source");
    const QString target = folder.filePath("target");
    writeFile(target, "former");
    // Of a short one, the last bytes are still on their way when the file is closed. Of a long one, a part is taken.
    for (const int size : {1000, 1'000'000}) {
        writeFile(source, QByteArray(size, 'n'));
        // Allows half of the file, 500 or 500,000 bytes. The source is written before the limit
        // begins, and the limit ends with the loop's block, so the last copy below can succeed.
        const FullDisk disk(0, rlim_t(size / 2));
        EXPECT_FALSE(copyWhole(source, target));
        EXPECT_EQ(readFile(target), "former");
    }
    EXPECT_TRUE(copyWhole(source, target));
    EXPECT_EQ(readFile(target).size(), 1'000'000);
}

} // namespace
