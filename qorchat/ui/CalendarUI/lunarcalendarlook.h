/*
 * Keeps the drawing properties that a day and the calendar share, and sends each write through
 * change, which stores a differing value and then calls onLookChanged. In a day that means a
 * repaint. The calendar overrides it to rebuild its style sheet from rulesFor, and Qt then applies
 * those rules by calling the same setters on the days. So a property travels from calendar to day
 * by way of its Q_PROPERTY line: one without READ and WRITE there would not get across.
 */
#pragma once

#include <QWidget>

/// How days are drawn. Each day has these properties, and so has the calendar, which hands its own on to all days.
class LunarCalendarLook : public QWidget
{
    Q_OBJECT
    Q_PROPERTY(bool showLunar READ getShowLunar WRITE setShowLunar)
    Q_PROPERTY(QString bgImage READ getBgImage WRITE setBgImage)
    Q_PROPERTY(SelectType selectType READ getSelectType WRITE setSelectType)
    Q_PROPERTY(QColor borderColor READ getBorderColor WRITE setBorderColor)
    Q_PROPERTY(QColor weekColor READ getWeekColor WRITE setWeekColor)
    Q_PROPERTY(QColor superColor READ getSuperColor WRITE setSuperColor)
    Q_PROPERTY(QColor lunarColor READ getLunarColor WRITE setLunarColor)
    Q_PROPERTY(QColor currentTextColor READ getCurrentTextColor WRITE setCurrentTextColor)
    Q_PROPERTY(QColor otherTextColor READ getOtherTextColor WRITE setOtherTextColor)
    Q_PROPERTY(QColor selectTextColor READ getSelectTextColor WRITE setSelectTextColor)
    Q_PROPERTY(QColor hoverTextColor READ getHoverTextColor WRITE setHoverTextColor)
    Q_PROPERTY(QColor currentLunarColor READ getCurrentLunarColor WRITE setCurrentLunarColor)
    Q_PROPERTY(QColor otherLunarColor READ getOtherLunarColor WRITE setOtherLunarColor)
    Q_PROPERTY(QColor selectLunarColor READ getSelectLunarColor WRITE setSelectLunarColor)
    Q_PROPERTY(QColor hoverLunarColor READ getHoverLunarColor WRITE setHoverLunarColor)
    Q_PROPERTY(QColor currentBgColor READ getCurrentBgColor WRITE setCurrentBgColor)
    Q_PROPERTY(QColor otherBgColor READ getOtherBgColor WRITE setOtherBgColor)
    Q_PROPERTY(QColor selectBgColor READ getSelectBgColor WRITE setSelectBgColor)
    Q_PROPERTY(QColor hoverBgColor READ getHoverBgColor WRITE setHoverBgColor)

public:
    /// What lies behind a day that is selected or pointed at.
    enum SelectType { SelectType_Rect, SelectType_Circle, SelectType_Triangle, SelectType_Image };
    // Registers the key names, which rulesFor needs to write the type into a style sheet by name.
    Q_ENUM(SelectType)

    bool getShowLunar() const { return m_showLunar; }
    // A path that QImage can load, resources included. It is read when a day is painted with
    // SelectType_Image.
    QString getBgImage() const { return m_bgImage; }
    SelectType getSelectType() const { return m_selectType; }
    QColor getBorderColor() const { return m_borderColor; }
    // For the number of a weekend day in the shown month, while it is neither selected nor pointed
    // at.
    QColor getWeekColor() const { return m_weekColor; }
    // Fills the corner that SelectType_Triangle draws.
    QColor getSuperColor() const { return m_superColor; }
    // For a lunar text that says more than the day, such as a festival. A plain day name takes
    // getCurrentLunarColor instead.
    QColor getLunarColor() const { return m_lunarColor; }
    QColor getCurrentTextColor() const { return m_currentTextColor; }
    // For the number of a day outside the shown month, whatever its selection.
    QColor getOtherTextColor() const { return m_otherTextColor; }
    QColor getSelectTextColor() const { return m_selectTextColor; }
    QColor getHoverTextColor() const { return m_hoverTextColor; }
    QColor getCurrentLunarColor() const { return m_currentLunarColor; }
    QColor getOtherLunarColor() const { return m_otherLunarColor; }
    QColor getSelectLunarColor() const { return m_selectLunarColor; }
    QColor getHoverLunarColor() const { return m_hoverLunarColor; }
    QColor getCurrentBgColor() const { return m_currentBgColor; }
    QColor getOtherBgColor() const { return m_otherBgColor; }
    QColor getSelectBgColor() const { return m_selectBgColor; }
    QColor getHoverBgColor() const { return m_hoverBgColor; }

public slots:
    // This and the setters below may be called by code or by a style sheet rule; both ways end in
    // change, so setting the same value twice costs nothing.
    void setShowLunar(bool value) { change(m_showLunar, value); }
    void setBgImage(const QString& value) { change(m_bgImage, value); }
    void setSelectType(SelectType value) { change(m_selectType, value); }
    void setBorderColor(const QColor& value) { change(m_borderColor, value); }
    void setWeekColor(const QColor& value) { change(m_weekColor, value); }
    void setSuperColor(const QColor& value) { change(m_superColor, value); }
    void setLunarColor(const QColor& value) { change(m_lunarColor, value); }
    void setCurrentTextColor(const QColor& value) { change(m_currentTextColor, value); }
    void setOtherTextColor(const QColor& value) { change(m_otherTextColor, value); }
    void setSelectTextColor(const QColor& value) { change(m_selectTextColor, value); }
    void setHoverTextColor(const QColor& value) { change(m_hoverTextColor, value); }
    void setCurrentLunarColor(const QColor& value) { change(m_currentLunarColor, value); }
    void setOtherLunarColor(const QColor& value) { change(m_otherLunarColor, value); }
    void setSelectLunarColor(const QColor& value) { change(m_selectLunarColor, value); }
    void setHoverLunarColor(const QColor& value) { change(m_hoverLunarColor, value); }
    void setCurrentBgColor(const QColor& value) { change(m_currentBgColor, value); }
    void setOtherBgColor(const QColor& value) { change(m_otherBgColor, value); }
    void setSelectBgColor(const QColor& value) { change(m_selectBgColor, value); }
    void setHoverBgColor(const QColor& value) { change(m_hoverBgColor, value); }

protected:
    // Protected, as this is only a base for widgets that draw or hand on the look.
    explicit LunarCalendarLook(QWidget* parent);

    // Runs after the new value is stored, so an override can read it through the getters. An
    // override that doesn't call this one gets no repaint from here.
    virtual void onLookChanged() { update(); }
    /// Style sheet rules that give these properties to every widget of a class.
    QString rulesFor(const QString& className) const;

    /// The same value again does nothing: a day reports the pointer while it paints, and the answer sets values.
    template<class Value>
    void change(Value& field, const Value& value)
    {
        // Value is deduced from both arguments, so field and value must have the same type.
        if (field != value) {
            field = value;
            onLookChanged();
        }
    }

private:
    // The calendar turns this off in its constructor and passes that on to its days.
    bool m_showLunar = true;
    QString m_bgImage{":/image/bg_calendar.png"};
    // The calendar starts with SelectType_Circle instead.
    SelectType m_selectType = SelectType_Rect;
    // QColor made from a QRgb ignores the alpha byte and is opaque, so these six-digit values need
    // no leading ff.
    QColor m_borderColor{QRgb(0xb4b4b4)};
    QColor m_weekColor{QRgb(0x000000)};
    QColor m_superColor{QRgb(0xff8106)};
    QColor m_lunarColor{QRgb(0x379cee)};
    QColor m_currentTextColor{QRgb(0x000000)};
    QColor m_otherTextColor{QRgb(0xc8c8c8)};
    QColor m_selectTextColor{QRgb(0xffffff)};
    QColor m_hoverTextColor{QRgb(0xfafafa)};
    QColor m_currentLunarColor{QRgb(0x969696)};
    QColor m_otherLunarColor{QRgb(0xc8c8c8)};
    QColor m_selectLunarColor{QRgb(0xffffff)};
    QColor m_hoverLunarColor{QRgb(0xfafafa)};
    QColor m_currentBgColor{QRgb(0xffffff)};
    QColor m_otherBgColor{QRgb(0xf0f0f0)};
    // Must stay declared before m_hoverBgColor: members are initialised in the order of
    // declaration, and the constructor copies this one into the other.
    QColor m_selectBgColor;
    QColor m_hoverBgColor;
};
