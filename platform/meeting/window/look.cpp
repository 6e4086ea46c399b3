/*
 * Gives the meeting's windows their colours, style sheet, translated texts, icons and initials. An
 * icon is an SVG from the resource whose colour is put in as text before it is rendered, and
 * icon() wraps this in an engine that renders again for each size asked for. The style sheet is a
 * template whose named places are filled from the skin's colours and the fixed ones.
 */
#include "look.h"

#include <QCoreApplication>
#include <QFile>
#include <QIconEngine>
#include <QSvgRenderer>

/// A static library's resource is only there once it is asked for; the macro wants to stand outside of namespaces.
static void loadIcons()
{
    Q_INIT_RESOURCE(meetingwindow);
}

namespace {

QByteArray picture(const QString& name, const QColor& color)
{
    // The static makes the first call register the resource, before a file of it is opened; later
    // calls skip that.
    static const bool isLoaded = (loadIcons(), true);
    Q_UNUSED(isLoaded)
    QFile file(":/meetingwindow/" + name + ".svg");
    if (!file.open(QIODevice::ReadOnly)) {
        // An unknown name ends as empty data, for which the renderer draws nothing.
        return {};
    }
    // The name is of the form #rrggbb, so transparency in the colour is lost.
    return file.readAll().replace("currentColor", color.name().toLatin1());
}

/// Draws the picture anew for each size, so that it stays sharp on every screen.
class IconEngine : public QIconEngine
{
public:
    IconEngine(const QString& name, const QColor& color)
        : m_name(name)
        , m_color(color)
    {
    }

    void paint(QPainter* painter, const QRect& rect, QIcon::Mode mode, QIcon::State) override
    {
        // Of the modes only Disabled looks different; the on and off states are ignored.
        Look::drawIcon(*painter, m_name, rect, mode == QIcon::Disabled ? QColor(Qt::lightGray) : m_color);
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override
    {
        QPixmap pixmap(size);
        // A new pixmap holds undefined pixels, which would show around the lines of the icon.
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        paint(&painter, pixmap.rect(), mode, state);
        return pixmap;
    }

    // QIcon asks for this when a shared icon is about to be changed, and owns the result.
    QIconEngine* clone() const override { return new IconEngine(m_name, m_color); }

private:
    const QString m_name;
    const QColor m_color;
};

} // namespace

namespace Look {

QString Style::say(const char* english) const
{
    // The English text is the key, and also the result when no translation is loaded.
    return QCoreApplication::translate("MeetingWindow", english);
}

QColor Style::softAccent() const
{
    // Keeps an eighth of the distance from white: 55 becomes 255 - 200 / 8 = 230, and 255 stays
    // 255.
    const auto mix = [](int part) { return 255 - (255 - part) / 8; };
    return {mix(accent.red()), mix(accent.green()), mix(accent.blue())};
}

QString Style::sheet() const
{
    // No placeholder is the beginning of another, so the order of the replacements doesn't matter;
    // a new one should keep to that. On focus the border grows from 1 to 2 pixels and the padding
    // shrinks from 6 and 15 to 5 and 14, so the coloured buttons keep their size.
    return QString(R"(
        QLabel { color: %text; background: transparent; }
        QWidget#window, QDialog { background: %background; }
        QWidget#meetingNotices { background: transparent; }
        QFrame#surface { background: %surface; border: 1px solid %line; border-radius: 5px; }
        QFrame#bar { background: %surface; border-top: 1px solid %line; }
        QLabel#title { font-weight: 600; }
        QLabel#quiet { color: %quiet; }
        QLabel#heading { font-size: 20px; font-weight: 600; }
        QPushButton { padding: 6px 15px; }
        QPushButton#primary { background: %accent; border: 1px solid %accent; color: white; }
        QPushButton#primary:hover { background: %darkAccent; }
        QPushButton#leave { background: %warning; border: 1px solid %warning; color: white; }
        QPushButton#leave:hover { background: %darkWarning; }
        QPushButton#primary:focus, QPushButton#leave:focus { border: 2px solid %text; padding: 5px 14px; }
        QToolButton { padding: 0; }
        QScrollArea, QScrollArea > QWidget > QWidget { border: none; background: transparent; }
    )")
        .replace("%text", text.name())
        .replace("%background", background.name())
        .replace("%surface", surface.name())
        .replace("%line", line.name())
        .replace("%quiet", QUIET_TEXT.name())
        .replace("%accent", accent.name())
        .replace("%darkAccent", accent.darker(115).name())
        .replace("%warning", WARNING.name())
        .replace("%darkWarning", WARNING.darker(115).name());
}

void drawIcon(QPainter& painter, const QString& name, const QRectF& place, const QColor& color)
{
    QSvgRenderer(picture(name, color)).render(&painter, place);
}

QIcon icon(const QString& name, const QColor& color)
{
    // QIcon takes ownership of the engine.
    return QIcon(new IconEngine(name, color));
}

QString initials(const QString& name)
{
    // After this there are single spaces, and none at the ends, so a letter is sure to follow the
    // last space.
    const QString text = name.simplified();
    if (text.isEmpty()) {
        return {};
    }
    // Whole code points, since rarer Chinese characters and others take two QChars and would be
    // cut in half.
    const QVector<uint> letters = text.toUcs4();
    const auto isChinese = [](uint letter) { return QChar::script(letter) == QChar::Script_Han; };
    // The last character decides: "Anna 陈晨" gives "陈晨". In "李 明" a space comes before the last
    // one, so "明" stands alone.
    if (isChinese(letters.last())) {
        const int count = letters.size() > 1 && isChinese(letters[letters.size() - 2]) ? 2 : 1;
        return QString::fromUcs4(letters.constEnd() - count, count);
    }
    QString found = QString::fromUcs4(letters.constData(), 1);
    // "anna maria berg" gives "AB", as words in the middle are left out, and "anna" gives "A".
    const int lastWord = text.lastIndexOf(' ');
    if (lastWord > 0) {
        found += QString::fromUcs4(text.mid(lastWord + 1).toUcs4().constData(), 1);
    }
    return found.toUpper();
}

} // namespace Look
