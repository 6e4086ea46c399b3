/*
 * Feeds a TreeModel with small hand-made records, changes it and compares its rows as text, such
 * as "work(ben ben2) kin". Sections go in first, then the classifications or departments below
 * them, then changes by id. A plain QTreeView is attached, so what stays open or chosen is owed to
 * the model, while a model tester watches the signals. Drops are judged by the signals they cause,
 * and the last test covers the cache of row pictures.
 */
#include "common/appsignals.h"
#include "support/session.h"
#include "treerows.h"
#include "ui/CommonUI/rowpictures.h"

#include <QAbstractItemModelTester>
#include <QImage>
#include <QMimeData>
#include <QTreeView>

namespace {

class Rows : public InSession
{
protected:
    Rows()
    {
        // The model has to know which id is the default classification, because people without
        // another place end up there.
        context.setAddressDefaultClassfication("default");
        model.setView(&view);
        view.setModel(&model);
    }

    static WqAddressBookPtr set(const QString& id, int order, const QStringList& members = {})
    {
        const auto made = WqClassificationPtr::create();
        made->setId(id);
        made->setOrder(QString::number(order));
        for (const QString& member : members) {
            made->addChild(person(member, id, member));
        }
        return made;
    }

    // A department is built as a classification without members and then given its type; the cast
    // brings both branches to one pointer type.
    static WqAddressBookPtr listed(const QString& id, const QString& department, int order, bool isDepartment = false)
    {
        const WqAddressBookPtr entry = isDepartment ? set(id, order) : person(id, {}, id).staticCast<WqAddressBook>();
        entry->setType(isDepartment ? ItemType::Department : ItemType::Colleague);
        entry->setOrder(QString::number(order));
        entry->setDepartmentId(department);
        return entry;
    }

    // The records are keyed by id, so the order of the list is not passed on; the model has to
    // sort by the order in each record.
    static WqAddressBookOutMap mapOf(const QList<WqAddressBookPtr>& entries)
    {
        WqAddressBookOutMap map;
        for (const WqAddressBookPtr& entry : entries) {
            map.insert(entry->getId(), entry);
        }
        return map;
    }

    // Each call makes new records. Moves alter the records themselves, so sharing them between
    // sections or tests would carry changes over.
    static WqAddressBookOutMap sets()
    {
        return mapOf({set("default", 1, {"zoe", "ann"}), set("work", 2, {"ben", "ben2"}), set("club", 3, {"cleo"}),
                      set("kin", 4)});
    }

    // Both kinds of data are handed over, but only the section passed in has a row, and only its
    // people show. A second call replaces what was there.
    void fill(const TreeSection& persons)
    {
        model.setupModelData(mapOf({Section::Groups.record("Groups"), persons.record("Persons")}));
        model.setupPersonModelData(sets());
        model.setupFavoriteModelData(sets());
    }

    QString rows(const TreeSection& section) const { return rowsBelow(model, model.findIndex(section.id)); }

    /// What the drop asks for; empty when it is refused.
    QString drop(const QString& dragged, const QString& parent, int row)
    {
        QString asked;
        QObject ears;
        QObject::connect(&model, &TreeModel::sig_personClassificationChanged, &ears,
                         [&](const QString& id, const QString& to) { asked = id + " into " + to; });
        QObject::connect(&model, &TreeModel::sig_classificationOrderChanged, &ears,
                         [&](const QString& id, int to) { asked = id + " to " + QString::number(to); });
        // mimeData() hands ownership to the caller. The drop is given its data in the same form as
        // from a real drag.
        const std::unique_ptr<QMimeData> data(model.mimeData({model.findIndex(dragged)}));
        model.dropMimeData(data.get(), Qt::MoveAction, row, 0, model.findIndex(parent));
        return asked;
    }

    // The tester is declared last, so it is built after the model and destroyed before it.
    TreeModel model;
    QTreeView view;
    QAbstractItemModelTester tester{&model, QAbstractItemModelTester::FailureReportingMode::Fatal};
};

} // namespace

TEST_F(Rows, nobodyIsLostByAMoveAnOrderOrADeletedClassification)
{
    fill(Section::Friends);
    EXPECT_EQ(rows(Section::Friends), "default(ann zoe) work(ben ben2) club(cleo) kin");
    // The record is held apart from the rows, to show that a move takes ben out of the record of
    // "work" as well.
    const WqAddressBookPtr work = model.getItem(model.findIndex("work"))->getItemData();
    // An unknown target sends him to the default classification.
    model.moveChildItemTo("ben", "unknown");
    EXPECT_EQ(work->getChildMap().keys(), QStringList{"ben2"});
    // Two classifications now share order 2, and neither may displace the other.
    model.classificationOrderChanged({{"club", "2"}}); // The same order as "work" has.
    EXPECT_EQ(rows(Section::Friends), "default(ann ben zoe) club(cleo) work(ben2) kin");
    // Cleo falls back to the default classification. Zoe's new name "aaa" puts her before ann, and
    // adding ben2 under "kin" moves her there instead of doubling her.
    model.removeClassification("club");
    model.changePersonRemarkName("zoe", "aaa");
    model.addData(person("ben2", "kin", "ben2"));
    EXPECT_EQ(rows(Section::Friends), "default(zoe ann ben cleo) work kin(ben2)");

    fill(Section::Favorites);
    model.removeClassification("work");
    model.moveChildItemTo("cleo", "default");
    model.removePersonData("ann");
    // Among the favorites, the default classification has no row: its people stand directly in the
    // section, behind the other classifications.
    EXPECT_EQ(rows(Section::Favorites), "club kin ben ben2 cleo zoe");
    model.removeData("ben");
    EXPECT_EQ(rows(Section::Favorites), "club kin ben2 cleo zoe");
    EXPECT_EQ(model.getAllPersonClassification().size(), 2);
    EXPECT_EQ(model.getAllClassification().first()->getId(), Section::Groups.id);
}

TEST_F(Rows, aReloadKeepsWhatIsOpenAndChosenAndChoosesNoNeighbour)
{
    fill(Section::Friends);
    view.expand(model.findIndex("work"));
    view.setCurrentIndex(model.findIndex("ben2"));
    // In the new data ben2 has moved to "default", "work" has another order, and two
    // classifications are missing. The open row and the current one are found again by id.
    model.setupPersonModelData(mapOf({set("default", 1, {"ben2"}), set("work", 5, {"ben"})}));
    EXPECT_EQ(rows(Section::Friends), "default(ben2) work(ben)");
    EXPECT_TRUE(view.isExpanded(model.findIndex("work")));
    EXPECT_EQ(view.currentIndex(), model.findIndex("ben2"));
    model.removePersonData("ben2");
    // Qt's views pick a neighbour when the current row is removed; here nothing may be current.
    EXPECT_FALSE(view.currentIndex().isValid());
}

TEST_F(Rows, aListingThatComesAgainKeepsTicksAndWhatIsLoadedBelow)
{
    fill(Section::Favorites);
    model.insertModelData(mapOf({Section::Enterprise.record("Harbour")}));
    // The department "/" is the section itself. Orders count as numbers, so eve with 9 comes
    // before ben with 10, and departments precede people, so sales comes first despite its 20. The
    // session's own user, u-anna, is left out, as is "lost", whose department doesn't exist.
    model.setupEnterpriseModelData(mapOf({listed("ben", "/", 10), listed("eve", "/", 9), listed("u-anna", "/", 1),
                                          listed("sales", "/", 20, true)}),
                                   false);
    model.setupEnterpriseModelData(mapOf({listed("sam", "sales", 1), listed("lost", "nowhere", 1)}), false);
    EXPECT_EQ(rows(Section::Enterprise), "sales(sam) eve ben");
    model.setChecked({{"ben", false}});

    model.insertModelData(mapOf({Section::Enterprise.record("Harbour Studio")}));
    // Eve is missing from the repeated listing and goes, but sam stays, since this listing says
    // nothing about what is inside sales.
    model.setupEnterpriseModelData(mapOf({listed("ben", "/", 10), listed("sales", "/", 20, true)}), false);
    EXPECT_EQ(rows(Section::Enterprise), "sales(sam) ben");
    // Ids are found regardless of case, and ben has a row in both Favorites and Enterprise. The
    // tick must be on both.
    ASSERT_EQ(model.findIndexes("BEN").size(), 2);
    for (const QModelIndex& ben : model.findIndexes("ben")) {
        EXPECT_TRUE(model.getItem(ben)->getIsChecked() && !model.getItem(ben)->getCanEdit());
    }
}

TEST_F(Rows, aDropAsksForTheMoveAndChangesNothing)
{
    const struct
    {
        TreeSection section;
        const char* dragged;
        const char* parent;
        int row;
        QString asked;
    } DROPS[] = {
        {Section::Friends, "ann", "club", -1, "ann into club"},
        {Section::Friends, "ann", "work", 1, "ann into work"},
        {Section::Friends, "ann", "MYFRIENDSITEM", 1, ""},
        {Section::Friends, "ann", "MYGROUPITEM", -1, ""},
        {Section::Friends, "ann", "empty space", -1, ""},
        {Section::Friends, "default", "club", -1, ""},
        {Section::Friends, "kin", "MYFRIENDSITEM", 0, ""},
        {Section::Friends, "kin", "MYFRIENDSITEM", 2, "kin to 3"},
        {Section::Friends, "work", "club", -1, "work to 3"},
        {Section::Favorites, "ben", "FAVORITE", -1, "ben into default"},
        {Section::Favorites, "ben", "zoe", -1, "ben into default"},
        {Section::Favorites, "kin", "FAVORITE", 0, "kin to 2"},
        {Section::Favorites, "kin", "work", 1, "kin to 2"},
        {Section::Favorites, "work", "FAVORITE", 5, "work to 4"},
    };
    for (const auto& one : DROPS) {
        fill(one.section);
        const QString before = rows(one.section);
        EXPECT_EQ(drop(one.dragged, one.parent, one.row), one.asked) << one.dragged << " on " << one.parent;
        EXPECT_EQ(rows(one.section), before);
    }

    // The dragged data outlives its person, so the drop has to notice that he is gone.
    const std::unique_ptr<QMimeData> data(model.mimeData({model.findIndex("ben")}));
    model.removePersonData("ben");
    EXPECT_FALSE(model.dropMimeData(data.get(), Qt::MoveAction, -1, 0, model.findIndex("club")));
}

TEST_F(Rows, aPictureIsReadOnceUntilItsFileChanges)
{
    const QString path = home.filePath("ben.png");
    const auto middle = [&] { return RowPictures::round(path, "Ben", 24).toImage().pixelColor(12, 3); };
    EXPECT_EQ(middle().alpha(), 255); // Drawn from the name.
    QImage red(8, 8, QImage::Format_RGB32);
    red.fill(Qt::red);
    ASSERT_TRUE(red.save(path));
    // The file exists by now, but the picture drawn from the name is still served, and the file
    // was looked at only once. The signal of a finished download makes it be read again.
    EXPECT_NE(middle(), QColor(Qt::red));
    EXPECT_EQ(RowPictures::filesRead(), 1);
    emit AppSignals::Instance()->sig_onDownloadAvatar("u-ben", path);
    EXPECT_EQ(middle(), QColor(Qt::red));
}
