/*
 * Writes the properties that LunarCalendarLook declares as style sheet text, one qproperty rule
 * for each, and starts both background colours from the accent colour.
 */
#include "ui/CalendarUI/lunarcalendarlook.h"

#include "ui/CustomUI/wqcustomstyle.h"

#include <QMetaProperty>

LunarCalendarLook::LunarCalendarLook(QWidget* parent)
    : QWidget(parent)
    , m_selectBgColor(WqCustomStyle::instance()->getAccentColor())
    , m_hoverBgColor(m_selectBgColor)
{
}

QString LunarCalendarLook::rulesFor(const QString& className) const
{
    QString rules;
    // Starting at propertyOffset leaves out what QWidget declares. Enums go by key name and bools
    // as 0 or 1, so a circle becomes LunarCalendarItem{qproperty-selectType:SelectType_Circle;}.
    for (int i = staticMetaObject.propertyOffset(); i < staticMetaObject.propertyCount(); ++i) {
        const QMetaProperty property = staticMetaObject.property(i);
        const QVariant value = property.read(this);
        QString text = value.toString();
        if (property.isEnumType()) {
            text = property.enumerator().valueToKey(value.toInt());
        } else if (property.type() == QVariant::Bool) {
            text = QString::number(value.toInt());
        } else if (property.type() == QVariant::Color) {
            text = value.value<QColor>().name();
        } else if (property.type() == QVariant::String) {
            text = '"' + text + '"';
        }
        rules += QString("%1{qproperty-%2:%3;}").arg(className, property.name(), text);
    }
    return rules;
}
