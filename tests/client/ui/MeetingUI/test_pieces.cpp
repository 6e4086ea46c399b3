/*
 * Tests the meeting window's parts one at a time, without a conference: the list of people with
 * its rights and drag data, a video tile, the showcase, the frame and the share bar. Calls and
 * events go directly to the object under test, so results are there at once and nothing has to be
 * waited for. The tests of the list share one model, which starts empty for each test and is
 * watched for consistency on each change.
 */
#include "common/wqappcontext.h"
#include "common/wqdatatmanager.h"
#include "logic/confcontrollistmodel.h"
#include "support/session.h"
#include "ui/MeetingUI/confcontroldelegate.h"
#include "ui/MeetingUI/confdesktopsharewgt.h"
#include "ui/MeetingUI/conferencemainwgt_dtk.h"
#include "ui/MeetingUI/confpreviewmaskwgt.h"
#include "ui/MeetingUI/confpreviewwgt.h"
#include "ui/MeetingUI/qorshowcasewidget.h"

#include <QAbstractItemModelTester>
#include <QGridLayout>
#include <QMimeData>
#include <QPushButton>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

namespace {

using Model = ConfControlListModel;

class MeetingPieces : public InSession
{
protected:
    void add(const QStringList& devices)
    {
        for (const QString& device : devices) {
            const auto person = WqUserPointer::create();
            person->setExternalDeviceid(device);
            // The leading "../" plays a name that could lead out of a directory if it were used in
            // a path.
            person->setName("../" + device);
            model.addPerson(person);
        }
    }

    Model model;
    // Stands after the model so that it is destroyed first. It checks the model's signals and
    // indexes as they change, and a violation aborts the run.
    QAbstractItemModelTester tester{&model, QAbstractItemModelTester::FailureReportingMode::Fatal};
};

} // namespace

TEST_F(MeetingPieces, theOwnRoleDecidesWhatMayBeDoneToWhom)
{
    using namespace MeetingRole;
    using Delegate = ConfControlDelegate;
    // Only "other" becomes a row; the own role is kept by the model although "me" is not in the
    // list.
    appContext()->myDeviceId = "me";
    add({"other"});
    // Set host, set co-host, remove, lower the hand, audio, video.
    const std::tuple<int, int, const char*> cases[] = {
        {Host, Attendee, "111111"},   {OWNER + Host, Cohost, "111111"}, {Host, Host, "000111"},
        {Cohost, Attendee, "001111"}, {Cohost, Cohost, "000111"},       {OWNER + Attendee, Attendee, "000000"},
        {Unknown, Attendee, "000000"}};
    for (const auto& [me, other, expected] : cases) {
        model.setPersonRoleInfo("me", me);
        model.setPersonRoleInfo("other", other);
        std::string allowed;
        // The operations are walked through by number, so their order in the enum is that of the
        // digits. A co-host facing an attendee gets "001111": no say over roles, but removing,
        // lowering the hand, audio and video.
        for (int operation = Delegate::ConfOperate_SetHost; operation <= Delegate::ConfOperate_Video; ++operation) {
            allowed += Delegate().checkAuth(model.index(0), Delegate::ConfOperate(operation)) ? '1' : '0';
        }
        EXPECT_EQ(allowed, expected) << me << " and " << other;
    }
}

TEST_F(MeetingPieces, aCohostWhoBecomesHostStaysHost)
{
    add({"a"});
    model.updatePersonFlag("a", Model::Role_Cohost, true);
    model.updatePersonFlag("a", Model::Role_Host, true);
    // The end of the co-host role arrives after the host role has begun, and must not take the
    // newer one away.
    model.updatePersonFlag("a", Model::Role_Cohost, false);
    EXPECT_EQ(model.index(0).data(Model::Role_RoleInfo).toInt(), MeetingRole::Host);
    EXPECT_FALSE(model.index(0).data(Model::Role_Avatar).toString().contains(".."));
}

TEST_F(MeetingPieces, aDropTakesOnlyWholeRecords)
{
    add({"a", "b", "c"});
    const std::unique_ptr<QMimeData> data(model.mimeData({model.index(2), model.index(0)}));
    const QString type = model.mimeTypes().first();
    // Foreign bytes go in front and three are cut off the end, so of the records for c and a only
    // c's is whole. Dropped at row 1 of a, b, c, it gives a, c, b, c.
    data->setData(type, QByteArray("\0\0\0\2\0x", 6) + data->data(type).chopped(3));
    EXPECT_TRUE(model.dropMimeData(data.get(), Qt::MoveAction, 1, 0, {}));
    EXPECT_EQ(deviceIdsOf(model.getPersonList()).join(""), "acbc");
    // Five rows from row 2 are more than the four-row list has: the last two go and a, c remain. A
    // start beyond the end is refused.
    EXPECT_TRUE(model.removeRows(2, 5));
    EXPECT_FALSE(model.removeRows(5, 1));
    EXPECT_EQ(model.rowCount(), 2);
}

TEST_F(MeetingPieces, aTileKeepsTheVideosShape)
{
    ConfDisplayWgt tile;
    // The figures fit a tile of 400 by 300. At 16:9 the video is 225 high, which leaves 75 and so
    // 37 above it; at 1:1 it is 300 wide, which leaves 50 at the side. A ratio of 0 means no
    // borders.
    for (const auto& [ratio, top, left] : {std::tuple(16.f / 9, 37, 0), {1.5f, 17, 0}, {1.f, 0, 50}, {0.f, 0, 0}}) {
        tile.setVideoScale(ratio);
        EXPECT_EQ(tile.findChild<QWidget*>("widget_video_1")->maximumHeight(), top) << ratio;
        EXPECT_EQ(tile.findChild<QWidget*>("widget_video_3")->maximumWidth(), left) << ratio;
    }
    tile.slot_onPlayVideo(tile.winId(), {}, 0, "Dora Lindqvist");
    // The call is for another window, so the name stays. It was cut to ten characters before the
    // dots.
    tile.slot_onPlayVideo(nullptr, {}, 0, "Another tile's");
    EXPECT_EQ(tile.findChild<QLabel*>("label")->text(), "Dora Lindq...");

    ConfPreviewMaskWgt mask(&tile);
    mask.setSubtitle("Rehearsal");
    EXPECT_TRUE(mask.text().startsWith("Rehearsal  \r\n  20"));
}

TEST_F(MeetingPieces, theShowcaseArrangesTheEnginesSites)
{
    QorShowcaseWidget showcase;
    const auto* grid = showcase.layout()->findChild<QGridLayout*>();
    const auto at = [grid](int row, int column) {
        return static_cast<ConfPreviewWgt*>(grid->itemAtPosition(row, column)->widget())->winId();
    };
    void** const handles = showcase.getRemoteWinIdArray();
    EVLayoutIndication layout;
    // The count claims far more than the five sites filled below, so it can't be followed blindly.
    layout.sites_size = 1000;
    for (int i = 0; i < 5; ++i) {
        // The sites name the windows in reverse, which tells the order of sites from that of
        // handles.
        layout.sites[i].window = handles[4 - i];
    }
    showcase.onLayoutIndication(layout);
    showcase.onCallConnected();
    EXPECT_EQ(grid->count(), 0);
    // Until the timer has fired after the connection, layouts are not applied. It is triggered by
    // name here to save the wait.
    QMetaObject::invokeMethod(showcase.findChild<QTimer*>(), "timeout");
    showcase.onLayoutIndication(layout);
    EXPECT_EQ(at(0, 0), handles[0]);
    EXPECT_EQ(showcase.findChild<QorFloatScrollBox*>()->widget()->layout()->count(), 4);

    showcase.setLayoutMode(1);
    showcase.onLayoutIndication(layout);
    // Now the sites' order counts, in two columns: site 0 has handles[4], and site 2 begins the
    // second row with handles[2]. The local picture follows it.
    EXPECT_EQ(at(0, 0), handles[4]);
    EXPECT_EQ(at(1, 0), handles[2]);
    EXPECT_EQ(at(1, 1), showcase.getLocalWinId());
}

TEST_F(MeetingPieces, fullScreenWorksWhileConnecting)
{
    ConferenceMainWgt_dtk frame;
    frame.show();
    auto* preview = frame.findChild<QWidget*>("previewTipLbl");
    // The label shown while connecting covers the frame, so it is the one to receive the double
    // click and the mouse.
    QTest::mouseDClick(preview, Qt::LeftButton);
    EXPECT_TRUE(frame.isFullScreen());

    const auto* bar = frame.findChild<QWidget*>("wgtControlBar");
    QMouseEvent move(QEvent::MouseMove, QPoint(), Qt::NoButton, Qt::NoButton, Qt::NoModifier);
    QApplication::sendEvent(preview, &move);
    EXPECT_TRUE(bar->isVisible()); // Without it there is no way to hang up.

    QTest::mouseDClick(preview, Qt::LeftButton);
    EXPECT_FALSE(frame.isFullScreen());
}

TEST_F(MeetingPieces, theShareBarsHiddenRowsTakeNoRoom)
{
    ConfDesktopShareWgt bar;
    bar.show();
    for (const auto key : {Qt::Key_Tab, Qt::Key_Space}) {
        // Each key goes to whatever has the focus, so a button that took it would be pressed by
        // Space.
        QTest::keyClick(bar.focusWidget(), key);
        EXPECT_EQ(bar.focusWidget(), &bar) << "a key for the next slide would end the share";
    }
    // The third step shows that the height goes back to 50 after the rows were shown, not merely
    // that it starts there.
    for (const auto& [isShown, height] : {std::pair(false, 50), {true, 100}, {false, 50}}) {
        bar.showTopWidget(isShown);
        EXPECT_EQ(bar.size(), QSize(360, height));
    }
    const QSignalSpy speaker(&bar, &ConfDesktopShareWgt::sig_changeSpeaker);
    bar.findChild<QPushButton*>("btn_speaker")->click();
    // value(0) gives an empty list if no signal came, so the comparison fails without reading past
    // the end.
    EXPECT_EQ(speaker.value(0), QVariantList{true});
}
