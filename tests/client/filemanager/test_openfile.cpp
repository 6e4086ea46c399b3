/*
 * Checks which files may go to the desktop and what happens when none of its programs takes one.
 * isOnlyShown judges a file by its name and content together, and openWithDesktop starts xdg-open
 * and reports a failure later through a callback.
 */
#include "filemanager/openfile.h"
#include "support/session.h"

TEST_F(InSession, onlyFilesThatCannotRunAreGivenToTheDesktop)
{
    const char launcher[] = "[Desktop Entry]\nType=Application\nExec=true\n";
    // Name and content both count: letter.msg and setup.msi hold the same bytes, and invoice.pdf
    // is refused for the launcher inside it.
    const struct
    {
        const char* name;
        const char* content;
        bool isShown;
    } cases[] = {
        {"report.pdf", "%PDF-1.4", true},
        {"notes.TXT", "Dear Anna", true},
        {"table.xlsx", "PK\3\4", true},
        {"song.mp3", "ID3", true},
        {"letter", "Dear Anna", true},
        {"letter.wps", "\xd0\xcf\x11\xe0", true},
        {"letter.msg", "\xd0\xcf\x11\xe0\xa1\xb1\x1a\xe1", true},
        {"setup.msi", "\xd0\xcf\x11\xe0\xa1\xb1\x1a\xe1", false},
        {"thesis.tex", "\\documentclass{article}", true},
        {"README", "Dear Anna", true},
        {"table.json", R"({"a": [1]})", true},
        {"table.json ", R"({"a": [1]})", true},
        {"Invoice.pdf.desktop", launcher, false},
        {"INVOICE.DESKTOP", "", false},
        {"invoice.pdf ", launcher, false},
        {"invoice.pdf", launcher, false},
        {"invoice.json", launcher, false},
        {"script.json", "#!/bin/sh\ntrue", false},
        {"invoice", launcher, false},
        {"picture.png",
         "\x7f"
         "ELF\2\1\1\0\0\0\0\0\0\0\0\0\2",
         false},
        {"setup.sh", "true", false},
        {"setup.py", "pass", false},
        {"setup.exe", "MZ", false},
        {"setup.jar", "PK\3\4", false},
        {"setup.AppImage", "", false},
        {"setup.unheard-of", "\1\2\3", false},
    };
    for (const auto& [name, content, isShown] : cases) {
        writeFile(home.filePath(name), content);
        EXPECT_EQ(isOnlyShown(home.filePath(name)), isShown) << name << ": " << content;
    }
}

TEST_F(InSession, aFileThatNoProgramOpensIsReported)
{
    const QString opener = home.filePath("bin/xdg-open");
    // Succeeds for an address with an escaped blank, as "my notes" has, and fails with 3 for
    // "notes".
    writeFile(opener, "#!/bin/sh\ncase $1 in *%20*) exit 0;; esac\nexit 3\n");
    QFile::setPermissions(opener, QFile::ReadOwner | QFile::ExeOwner);
    // Put in front, so that this xdg-open is found before the system's.
    qputenv("PATH", QFileInfo(opener).path().toLocal8Bit() + ':' + qgetenv("PATH"));
    QObject owner;
    QStringList failed;
    for (const QString& name : {"my notes", "notes"}) {
        writeFile(home.filePath(name), "Dear Anna");
        // True is expected for both names, even the one that fails: the failure is known when the
        // program ends.
        EXPECT_TRUE(openWithDesktop(home.filePath(name), &owner, [&failed, name] { failed << name; }));
    }
    // The owner has children while a program runs, so none left means that both have ended.
    EXPECT_TRUE(waitFor([&] { return owner.children().isEmpty(); }));
    EXPECT_EQ(failed, QStringList("notes"));
}
