#pragma once

#include "whiteboardclient/customwidget/toolpanel.h"

#include <QIcon>

/// Offers the pen's colour, weight and font size. It starts from the process-wide pen, and stores each choice there
/// before it announces it.
class FormatToolPanel : public ToolPanel
{
    Q_OBJECT

public:
    struct wb_common_color
    {
        /// One of the sixteen colours; black for an index that names none.
        explicit wb_common_color(int wanted = 0);

        int index;
        QString name;
        QIcon icon;
        QColor color;
    };

    explicit FormatToolPanel(QWidget* parent = nullptr);

public slots:
    void slot_obtainClickedColor(int btnID);

signals:
    void sig_penColorSelect(const FormatToolPanel::wb_common_color& acceptColor);
    void sig_penWeightSelect(int weight);
    void sig_penFontSizeSelect(int fontSize);
    /// After each of the others.
    void sig_formatAccepted();

private:
    QLayout* createColors(int chosen);
    QLayout* createWeights(int chosen);
    QLayout* createFontSizes(int chosen);
    void chooseWeight(int weight);
    void chooseFontSize(int fontSize);
};
