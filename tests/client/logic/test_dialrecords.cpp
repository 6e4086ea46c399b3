/*
 * Checks the list of dialled conference numbers, from the SQLite file that holds it to the combo
 * box of the join dialog. Numbers are added and read through a new record controller each time, so
 * what a test reads doesn't depend on a particular object. Some tests prepare or damage the file
 * themselves and expect the next call to cope with it.
 */
#include "common/constants.h"
#include "common/signin.h"
#include "logic/wqconfrecordctrl.h"
#include "support/inmeeting.h"
#include "ui/ConferenceUI/joinconferencewgt.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QLineEdit>
#include <QSqlQuery>
#include <QStandardPaths>

namespace {

class DialRecords : public InSession
{
protected:
    DialRecords() { context.setToken("token"); }

    // Stores one join and returns whether that worked. The title holds an apostrophe and "%1", so
    // a mistake in quoting or in filling placeholders would show.
    static bool dial(const QString& number, double start = 0)
    {
        WqConference conference = conferenceOf("Ben's %1", "u-ben", start);
        conference.setConferenceDialNumber(number);
        return WqConfRecordCtrl().appendConf(conference);
    }

    static QStringList numbers()
    {
        QStringList all;
        for (const auto& record : WqConfRecordCtrl().readConfRecord()) {
            all << record.conference.getConferenceDialNumber();
        }
        return all;
    }
};

TEST_F(DialRecords, theLastFiveStayWheneverTheirConferencesStart)
{
    // The start times fall from 5 to 0 while the numbers rise, so sorting by start would give the
    // wrong order. After six calls "1" has dropped out, and dialling "3" again moves it to the
    // front without a second entry.
    for (int number = 1; number <= 6; ++number) {
        EXPECT_TRUE(dial(QString::number(number), 6 - number));
    }
    EXPECT_TRUE(dial("3"));
    EXPECT_EQ(numbers(), QStringList({"3", "6", "5", "4", "2"}));
    EXPECT_EQ(WqConfRecordCtrl().readConfRecord().value(0).conference.getTitle(), "About Ben's %1");
    EXPECT_TRUE(dial("1"));
}

TEST_F(DialRecords, eachAccountHasItsOwnWhateverItsId)
{
    dial("1");
    // An id that would end a quoted table name and drop another account's table if it were put
    // into a statement unescaped. The "1" of u-anna is read again below to show that it survived.
    context.setCurrentUserID(R"(x"; DROP TABLE "user_u-anna"; -- %1 ?)");
    EXPECT_TRUE(dial("2"));
    SignIn::begin(LoginMode::GUEST, SignIn::Asker::LoginWindow);
    SignIn::succeed();
    dial("3");
    // Clears the guest's numbers only: "2" is there again after the sign-in with a password.
    EXPECT_TRUE(WqConfRecordCtrl().clearData());
    EXPECT_EQ(numbers(), QStringList());

    SignIn::begin(LoginMode::PASSWORD, SignIn::Asker::LoginWindow);
    SignIn::succeed();
    EXPECT_EQ(numbers(), QStringList("2"));
    context.setCurrentUserID("u-anna");
    EXPECT_EQ(numbers(), QStringList("1"));
    context.setCurrentTenantID("t-lagoon");
    EXPECT_EQ(numbers(), QStringList());
}

TEST_F(DialRecords, whatAnEarlierVersionLeftGoes)
{
    const QDir folder(QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + '/' + COMPLETER_FOLDER);
    folder.mkpath(".");
    QSqlDatabase file = QSqlDatabase::addDatabase("QSQLITE", "earlier");
    file.setDatabaseName(folder.filePath("qor_conf_dial_record.db"));
    ASSERT_TRUE(file.open());
    // Of the tables made here, the one called old "%1 has to go and user_other has to stay. The
    // number 7 is stored under the ids 1 and 3 and must be listed once.
    for (const char* statement : {"CREATE TABLE 'old \"%1' (number)", "CREATE TABLE user_other (number)",
                                  "CREATE TABLE 'user_u-anna' (id, confId, confTitle, confNum, ownerId, status, "
                                  "startTime, duration, avatar, type)",
                                  "INSERT INTO 'user_u-anna' (id, confNum) VALUES (1, '7'), (2, '8'), (3, '7')"}) {
        ASSERT_TRUE(QSqlQuery(file).exec(statement));
    }
    EXPECT_EQ(numbers(), QStringList({"7", "8"}));
    EXPECT_EQ(file.tables(), QStringList({"user_other", "user_u-anna"}));
}

TEST_F(DialRecords, aDamagedFileIsMadeAnew)
{
    ASSERT_TRUE(dial("1"));
    const QString path = QStandardPaths::writableLocation(QStandardPaths::CacheLocation) + '/' + COMPLETER_FOLDER +
                         "/qor_conf_dial_record.db";
    const QByteArray whole = readFile(path);
    // The damage differs in when it shows. The first file is no database at all, while the other
    // two keep their first 4096 bytes, SQLite's default page size, so their header is intact and
    // only later pages are cut or overwritten.
    for (const QByteArray& damaged :
         {QByteArray(whole.size(), 'x'), whole.left(5000), whole.left(4096) + QByteArray(8192, 'x')}) {
        writeFile(path, damaged);
        EXPECT_TRUE(dial("2")) << damaged.size();
        EXPECT_EQ(numbers(), QStringList("2"));
    }
}

TEST_F(DialRecords, aFolderThatCannotBeMadeIsAFailure)
{
    // A plain file takes the place of the cache folder, so the folder can't be created. Once it is
    // removed the next call must succeed, so the failure may not be remembered.
    writeFile(home.filePath("cache"), "in the way");
    EXPECT_FALSE(dial("1"));
    QFile::remove(home.filePath("cache"));
    EXPECT_TRUE(dial("1"));
}

TEST_F(DialRecords, theJoinDialogOffersAndClearsThem)
{
    dial("111");
    dial("222");
    JoinConferenceWgt dialog(false);
    dialog.show();
    auto* box = dialog.findChild<QComboBox*>();
    // Two numbers and a last row that clears the list. The box is filled after the dialog is made,
    // hence the wait.
    ASSERT_TRUE(waitFor([&] { return box->count() == 3; }));
    EXPECT_EQ(box->lineEdit()->selectedText(), "222");
    press(box, Qt::Key_Down);
    EXPECT_EQ(box->currentText(), "111"); // Without the digit of the title.

    box->showPopup();
    const QRect lastRow = box->view()->visualRect(box->model()->index(2, 0));
    // Item views get their mouse events through the viewport, so the press is sent there and not
    // to the view.
    mouse(box->view()->viewport(), QEvent::MouseButtonPress, lastRow.center());
    EXPECT_TRUE(waitFor([&] { return numbers().isEmpty(); }));
    EXPECT_EQ(box->count(), 0);
    EXPECT_EQ(box->currentText(), "");
}

TEST_F(DialRecords, aNumberInTheJoinDialogIsNotReplaced)
{
    dial("111");
    JoinConferenceWgt dialog(false);
    // The number is set before the stored ones arrive, and filling the box must not put "111" in
    // its place.
    dialog.setConfNumber("333");
    auto* box = dialog.findChild<QComboBox*>();
    ASSERT_TRUE(waitFor([&] { return box->count() == 2; }));
    EXPECT_EQ(box->currentText(), "333");
}

} // namespace
