#include "look.h"

#include <QFile>
#include <QHash>
#include <QIconEngine>
#include <QSvgRenderer>

/// A static library's resource is only there once it is asked for; the macro wants to stand outside of namespaces.
static void loadIcons()
{
    Q_INIT_RESOURCE(meetingwindow);
}

namespace {

/// English texts that have a Chinese form.
const QHash<QByteArray, QString>& chineseTexts()
{
    static const QHash<QByteArray, QString> TEXTS = {
        {"Meeting", "会议"},
        {"Meeting %1", "会议 %1"},
        {"%1 is host", "主持人：%1"},
        {"%n people", "%n 人"},
        {"1 person", "1 人"},
        {"%1 (you)", "%1（我）"},
        {"Host", "主持人"},
        {"Co-host", "联席主持人"},
        {"Mute", "静音"},
        {"Unmute", "解除静音"},
        {"Stop video", "关闭视频"},
        {"Start video", "开启视频"},
        {"Share", "共享屏幕"},
        {"Stop sharing", "停止共享"},
        {"Invite", "邀请"},
        {"Leave", "离开"},
        {"Leave meeting", "离开会议"},
        {"End for everyone", "结束会议"},
        {"Meeting information", "会议信息"},
        {"Meeting number", "会议号"},
        {"Your name", "您的名称"},
        {"Copy number", "复制会议号"},
        {"Copied", "已复制"},
        {"Recording", "录制中"},
        {"Joining…", "正在加入…"},
        {"Waiting for the host to start the meeting", "正在等待主持人开始会议"},
        {"The host will let you in soon", "请稍候，主持人即将允许您进入"},
        {"The connection broke. Reconnecting…", "连接已断开，正在重新连接…"},
        {"You are sharing your screen", "您正在共享屏幕"},
        {"%1 is sharing the screen", "%1 正在共享屏幕"},
        {"The picture is not transmitted.", "画面不会传输。"},
        {"%1 is waiting to be let in", "%1 正在等候室中"},
        {"%n people are waiting to be let in", "%n 人正在等候室中"},
        {"Let in", "准许进入"},
        {"No microphone was found", "未找到麦克风"},
        {"No camera was found: the others see your initials", "未找到摄像头，其他人将看到您的姓名缩写"},
        {"Settings", "设置"},
        {"Camera", "摄像头"},
        {"Microphone", "麦克风"},
        {"Loudspeaker", "扬声器"},
        {"None found", "未找到"},
        {"Volume", "音量"},
        {"When joining a meeting", "加入会议时"},
        {"Join with the computer's sound", "使用电脑音频加入"},
        {"Mute my microphone", "将我的麦克风静音"},
        {"Turn my camera off", "关闭我的摄像头"},
        {"Join audio", "加入音频"},
        {"Do you want to speak and be heard?", "是否使用电脑的麦克风和扬声器？"},
        {"Continue without sound", "不使用音频"},
        {"Close", "关闭"},
    };
    return TEXTS;
}

QByteArray picture(const QString& name, const QColor& color)
{
    static const bool isLoaded = (loadIcons(), true);
    Q_UNUSED(isLoaded)
    QFile file(":/meetingwindow/" + name + ".svg");
    if (!file.open(QIODevice::ReadOnly)) {
        return {};
    }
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
        Look::drawIcon(*painter, m_name, rect, mode == QIcon::Disabled ? Look::LINE : m_color);
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override
    {
        QPixmap pixmap(size);
        pixmap.fill(Qt::transparent);
        QPainter painter(&pixmap);
        paint(&painter, pixmap.rect(), mode, state);
        return pixmap;
    }

    QIconEngine* clone() const override { return new IconEngine(m_name, m_color); }

private:
    const QString m_name;
    const QColor m_color;
};

} // namespace

namespace Look {

QString Style::say(const char* english) const
{
    return isChinese ? chineseTexts().value(english, QString::fromUtf8(english)) : QString::fromUtf8(english);
}

QColor Style::softAccent() const
{
    const auto mix = [](int part) { return 255 - (255 - part) / 8; };
    return {mix(accent.red()), mix(accent.green()), mix(accent.blue())};
}

QString Style::sheet() const
{
    return QString(R"(
        QWidget { font-size: 14px; color: %text; background: transparent; }
        QWidget#window, QDialog { background: %background; }
        QFrame#surface { background: white; border: 1px solid %line; border-radius: 5px; }
        QLabel#title { font-weight: 600; }
        QLabel#quiet { color: %quiet; }
        QLabel#heading { font-size: 20px; font-weight: 600; }
        QPushButton { background: white; border: 1px solid %line; border-radius: 5px; padding: 6px 15px;
                      min-height: 18px; }
        QPushButton:hover { background: %hover; }
        QPushButton:focus { border-color: %accent; }
        QPushButton:disabled { color: %quiet; }
        QPushButton#primary { background: %accent; border-color: %accent; color: white; }
        QPushButton#primary:hover { background: %darkAccent; }
        QPushButton#primary:focus { border: 2px solid %text; padding: 5px 14px; }
        QPushButton#leave { background: %warning; border-color: %warning; color: white; }
        QPushButton#leave:hover { background: #B92C24; }
        QPushButton#leave:focus { border: 2px solid %text; padding: 5px 14px; }
        QPushButton#leave::menu-indicator { image: none; width: 0; }
        QToolButton { background: transparent; border: 1px solid transparent; border-radius: 5px; padding: 0; }
        QToolButton:hover { background: %hover; }
        QToolButton:focus { border-color: %accent; }
        QComboBox { background: white; border: 1px solid %line; border-radius: 5px; padding: 6px 8px; min-height: 18px; }
        QComboBox:hover { background: %hover; }
        QComboBox:focus { border-color: %accent; }
        QComboBox::drop-down { border: none; width: 28px; }
        QComboBox::down-arrow { image: url(:/meetingwindow/chevron-down.svg); width: 12px; height: 12px; }
        QComboBox QAbstractItemView { background: white; selection-background-color: %soft; selection-color: %text; }
        QCheckBox { spacing: 8px; padding: 3px; border: 1px solid transparent; border-radius: 5px; }
        QCheckBox:focus { border-color: %accent; }
        QCheckBox::indicator { width: 16px; height: 16px; background: white; border: 1px solid %quiet;
                               border-radius: 3px; }
        QCheckBox::indicator:hover { background: %hover; }
        QCheckBox::indicator:checked { background: %accent; border-color: %accent;
                                       image: url(:/meetingwindow/check-white.svg); }
        QSlider { min-height: 24px; }
        QSlider::groove:horizontal { height: 4px; background: %line; border-radius: 2px; }
        QSlider::sub-page:horizontal { background: %accent; border-radius: 2px; }
        QSlider::sub-page:horizontal:disabled { background: %line; }
        QSlider::handle:horizontal { width: 14px; height: 14px; margin: -6px 0; border-radius: 8px; background: white;
                                     border: 1px solid %quiet; }
        QSlider::handle:horizontal:hover, QSlider::handle:horizontal:focus { border-color: %accent; }
        QMenu { background: white; border: 1px solid %line; padding: 4px; }
        QMenu::item { padding: 8px 16px; border-radius: 5px; }
        QMenu::item:selected { background: %hover; }
        QScrollArea, QScrollArea > QWidget > QWidget { border: none; background: transparent; }
        QToolTip { background: white; color: %text; border: 1px solid %line; padding: 4px; }
    )")
        .replace("%text", TEXT.name())
        .replace("%background", BACKGROUND.name())
        .replace("%line", LINE.name())
        .replace("%quiet", QUIET_TEXT.name())
        .replace("%hover", HOVER.name())
        .replace("%accent", accent.name())
        .replace("%darkAccent", accent.darker(115).name())
        .replace("%soft", softAccent().name())
        .replace("%warning", WARNING.name());
}

void drawIcon(QPainter& painter, const QString& name, const QRectF& place, const QColor& color)
{
    QSvgRenderer(picture(name, color)).render(&painter, place);
}

QIcon icon(const QString& name, const QColor& color)
{
    return QIcon(new IconEngine(name, color));
}

QString initials(const QString& name)
{
    const QString text = name.simplified();
    if (text.isEmpty()) {
        return {};
    }
    const QVector<uint> letters = text.toUcs4();
    const auto isChinese = [](uint letter) { return QChar::script(letter) == QChar::Script_Han; };
    if (isChinese(letters.last())) {
        const int count = letters.size() > 1 && isChinese(letters[letters.size() - 2]) ? 2 : 1;
        return QString::fromUcs4(letters.constEnd() - count, count);
    }
    QString found = QString::fromUcs4(letters.constData(), 1);
    const int lastWord = text.lastIndexOf(' ');
    if (lastWord > 0) {
        found += QString::fromUcs4(text.mid(lastWord + 1).toUcs4().constData(), 1);
    }
    return found.toUpper();
}

} // namespace Look
