// The service page's diagnosis: names in one column, what became of them in another.
#include "ui/SettingUI/diagnosis.h"
#include "ui/SettingUI/settingwgt.h"
#include "ui_settingwgt.h"

#include <QScrollBar>

namespace {

// Pixels added to the font's height: a font 17 high gives rows of 30.
const int LINE_DISTANCE = 13;
const QColor PASS_COLOR("#7ED321");
const QColor FAIL_COLOR("#FA3900");

/// Plain text, in a line as high as its neighbour in the other column, whatever their scripts.
void appendLine(QTextBrowser* column, const QString& text, Qt::Alignment alignment, const QBrush& colour)
{
    QTextBlockFormat line;
    line.setLineHeight(column->fontMetrics().height() + LINE_DISTANCE, QTextBlockFormat::FixedHeight);
    line.setAlignment(alignment);
    QTextCharFormat letters;
    letters.setForeground(colour);
    QTextCursor cursor(column->document());
    cursor.movePosition(QTextCursor::End);
    // A cleared document still holds one empty block. The first text formats that block, since
    // inserting another would leave a blank row on top and push this column one row below its
    // neighbour.
    if (cursor.atStart()) {
        cursor.setBlockFormat(line);
    } else {
        cursor.insertBlock(line);
    }
    // A line break inside a text would add a block and shift the rows after it, so simplified()
    // turns it into a space.
    cursor.insertText(text.simplified(), letters);
}

} // namespace

void SettingWgt::initDiagnosis()
{
    // Qt's connection by name fits this slot to diagnoseBtn alone, so the second button needs a
    // connection of its own.
    connect(ui->diagnoseBtn_2, &QPushButton::clicked, this, &SettingWgt::on_diagnoseBtn_clicked);
    connect(ui->lineEdit, &QLineEdit::textEdited, this, &SettingWgt::resetDiagnosis); // It was of another server.
    QScrollBar* const names = ui->textBrowser->verticalScrollBar();
    QScrollBar* const results = ui->retText->verticalScrollBar();
    // The two bars drive each other without a loop: setValue with the value a bar already has
    // emits nothing.
    connect(names, &QScrollBar::valueChanged, results, &QScrollBar::setValue);
    connect(results, &QScrollBar::valueChanged, names, &QScrollBar::setValue);
}

void SettingWgt::on_diagnoseBtn_clicked()
{
    // The reset enables the buttons again, so it has to come before they are disabled for the new
    // run.
    resetDiagnosis();
    enableDiagnosis(false);
    m_diagnosis = new Diagnosis(serverUnderTest(), this);
    connect(m_diagnosis, &Diagnosis::sig_named, this,
            [this](const QString& name) { appendLine(ui->textBrowser, name, Qt::AlignLeft, palette().text()); });
    connect(m_diagnosis, &Diagnosis::sig_probed, this, [this](bool passed) {
        appendLine(ui->retText, passed ? tr("Pass") : tr("Fail"), Qt::AlignRight, passed ? PASS_COLOR : FAIL_COLOR);
    });
    connect(m_diagnosis, &Diagnosis::sig_finished, this, [this] { enableDiagnosis(true); });
}

void SettingWgt::resetDiagnosis()
{
    // With the object go its connections, so no late result of the old run lands in the cleared
    // columns.
    delete m_diagnosis;
    ui->textBrowser->clear();
    ui->retText->clear();
    // A deleted run never emits sig_finished, which would otherwise enable the buttons.
    enableDiagnosis(true);
}

void SettingWgt::enableDiagnosis(bool enable)
{
    ui->diagnoseBtn->setEnabled(enable);
    ui->diagnoseBtn_2->setEnabled(enable);
}
