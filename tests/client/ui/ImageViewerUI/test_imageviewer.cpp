/*
 * Runs the image viewer on pictures written to a temporary folder, with a test service that can
 * supply replacements. A test builds its list with add(), may change the last entry, and then
 * calls open(), which hands over the list and shows one picture. Loading and downloading take
 * time, so results are awaited, and a picture is recognised by the width of what the label holds.
 */
#include "filemanager/wqfilemanager.h"
#include "files.h"
#include "logic/wqmsgctrl.h"
#include "support/signedinclient.h"
#include "support/waiting.h"
#include "ui/ImageViewerUI/imagelabel.h"
#include "ui/ImageViewerUI/imageviewer.h"

#include <QClipboard>
#include <QMenu>
#include <QPushButton>

namespace {

class Viewer : public SignedInClient
{
protected:
    void SetUp() override
    {
        ASSERT_TRUE(signIn());
        viewer = std::make_unique<ImageViewer>();
    }

    /// Its width tells it from the others. Of width 0 the file is damaged, and below that there is none.
    void add(const QString& id, int width, const QString& userData = {}, int height = 50)
    {
        ChatMsgData message;
        message.setMsgId(id);
        message.setMsgType(MsgKind::Picture);
        message.setUserData(userData);
        // No test puts a file of this name into the service, so a fetch fails unless the test sets
        // another one.
        message.setFileUuid("unknown");
        message.setFileLocalPath(folder.filePath(id + ".png"));
        if (width == 0) {
            writeFile(message.getFileLocalPath(), "no picture");
        } else if (width > 0) {
            QImage picture(width, height, QImage::Format_RGB32);
            picture.fill(Qt::blue);
            // The data is BMP although the name ends in .png, so loading has to go by the content.
            picture.save(message.getFileLocalPath(), "BMP");
        }
        pictures << message;
    }

    void open(const QString& id)
    {
        viewer->setPictureList(pictures);
        ASSERT_TRUE(viewer->setShowImgInfo(id, viewer->message(id).getFileLocalPath()));
        viewer->show();
    }

    static bool shows(int width)
    {
        // The label is looked up anew at each poll, since none is in sight while a picture is
        // missing or cannot be shown.
        return waitFor([=] { return shown<ImageLabel>() && shown<ImageLabel>()->picture().width() == width; });
    }
    /// What a click with the right button offers.
    QMenu* menu() const
    {
        QContextMenuEvent rightButton(QContextMenuEvent::Mouse, {}, {});
        QApplication::sendEvent(viewer.get(), &rightButton);
        // Null if the viewer offers no menu, which the test of the burning picture relies on.
        return shown<QMenu>();
    }
    static QPushButton* button(const char* name) { return shown<QPushButton>(name); }

    QTemporaryDir folder;
    QList<ChatMsgData> pictures;
    std::unique_ptr<ImageViewer> viewer;
};

} // namespace

TEST_F(Viewer, fetchesWhatIsDamagedAndPagesPastWhatFailsToCome)
{
    add("first", 10);
    add("damaged", 0);
    pictures.last().setFileUuid("f-1");
    add("cut", 0);
    pictures.last().setFileUuid("f-1");
    const QString whole = folder.filePath("whole");
    QImage picture(300, 300, QImage::Format_RGB32);
    picture.fill(Qt::blue);
    picture.save(whole, "PNG");
    // Without its last 100 bytes the file still begins like a good picture of width 300. Seeing
    // width 30 later proves that it was fetched again and not shown in part.
    writeFile(pictures.last().getFileLocalPath(), readFile(whole).chopped(100));
    add("large", 0); // It is whole, and perhaps the user's own work by now.
    pictures.last().setFileUuid("f-1");
    const QString large = pictures.last().getFileLocalPath();
    QImage(10'000, 6000, QImage::Format_Mono).save(large, "PNG");
    // Kept to prove that the viewer does not overwrite a file it cannot show, although the service
    // has one to offer under f-1.
    const QByteArray work = readFile(large);
    add("missing", -1);
    QImage(30, 30, QImage::Format_RGB32).save(whole, "PNG");
    // The bytes are read while the lambda is made, after the file was overwritten with the picture
    // of width 30.
    service.run([data = readFile(whole).toStdString()](State& state) {
        state.part<Files>().files["f-1"] = {"a.png",     "t-harbour", "u-anna",    {"u-annau-ben"},
                                            data.size(), 1,           {{1, data}}, true};
    });
    add("last", 40);
    open("first");
    ASSERT_TRUE(shows(10));
    EXPECT_FALSE(button("left")->isEnabled());

    for (int damaged = 0; damaged < 2; ++damaged) {
        button("right")->click();
        ASSERT_TRUE(shows(30));
    }
    button("right")->click();
    ASSERT_TRUE(waitFor([] { return !shown<QLabel>("statusLbl")->text().isEmpty(); }));
    EXPECT_TRUE(readFile(large) == work);
    EXPECT_FALSE(shown<ImageLabel>());
    EXPECT_FALSE(button("btnImgSave")->isEnabled());

    // One click passes over "missing", whose download fails, and lands on "last".
    button("right")->click();
    ASSERT_TRUE(shows(40));
    EXPECT_FALSE(button("right")->isEnabled());
    // A late report about a picture no longer in front. The path leads to a good picture of width
    // 10, so a viewer that followed it would stop showing width 40.
    emit WqFileManager::Instance()->sig_downloadFinished("missing", pictures[0].getFileLocalPath());
    settle();
    EXPECT_TRUE(shows(40));
}

TEST_F(Viewer, fitsALongStripAndScalesInSteps)
{
    add("small", 10);
    add("strip", 4000);
    open("small");
    ASSERT_TRUE(shows(10));
    // The steps are uneven, +5, +2, +11, +2 and +2 from 100, so the value is compared after each
    // click.
    for (const int percent : {105, 107, 118, 120, 122}) {
        button("btnImgExpand")->click();
        EXPECT_EQ(viewer->getCurrentTransferNumber(), percent);
    }
    EXPECT_FALSE(button("btnImgRotate")->isEnabled());
    // More clicks than the way down takes: the scale has to stop at 5 percent.
    for (int i = 0; i < 40; ++i) {
        button("btnImgScale")->click();
    }
    EXPECT_EQ(viewer->getCurrentTransferNumber(), 5);

    button("right")->click();
    ASSERT_TRUE(shows(4000));
    ImageLabel* const surface = shown<ImageLabel>();
    EXPECT_TRUE(surface->fits());
    button("btnImgRotate")->click();
    EXPECT_TRUE(surface->fits());
    button("btnImgExpand")->click();
    // Turned and enlarged, the strip is taller than the view. A drag of 5000 downwards must stop
    // where its top edge meets the top of the view; the tolerance allows for fractions in the
    // scaling.
    surface->moveImage({0, 5000});
    EXPECT_NEAR(surface->getCurrentTransferRect().top(), 0, 0.01);
}

TEST_F(Viewer, showsAndCopiesEveryPixelOfAPhoto)
{
    add("photo", 2000, {}, 1500);
    open("photo");
    ASSERT_TRUE(waitFor([] { return shown<ImageLabel>(); }));
    // At first the label holds a reduced copy, less than half as wide as the photo. Past 200
    // percent it has to hold the full 2000 pixels, and restoring brings the reduced copy back.
    const int fitted = shown<ImageLabel>()->picture().width();
    EXPECT_LT(fitted, 1000);
    while (viewer->getCurrentTransferNumber() <= 200) {
        button("btnImgExpand")->click();
    }
    EXPECT_TRUE(shows(2000));
    button("btnImgRestore")->click();
    EXPECT_TRUE(shows(fitted));

    // The reduced copy is on display at this point, so a clipboard image of 2000 x 1500 must come
    // from the full picture.
    menu()->actions().constFirst()->trigger();
    EXPECT_TRUE(waitFor([] { return QGuiApplication::clipboard()->image().size() == QSize(2000, 1500); }));
}

TEST_F(Viewer, keepsNothingOfAPictureThatBurns)
{
    add("secret", 10, BURN_MARK);
    open("secret");
    ASSERT_TRUE(shows(10));
    EXPECT_FALSE(button("btnImgSave")->isEnabled());
    EXPECT_FALSE(menu());
    // Deleting the message has to hide the viewer before the signal returns, as nothing is awaited
    // here.
    emit WqMsgCtrl::Instance()->sig_onDelDataByMsgId({}, "secret", {}, 1);
    EXPECT_TRUE(viewer->isHidden());
}
