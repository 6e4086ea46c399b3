/*
 * Fills the empty page with the brand's picture and greeting, and does so again whenever the
 * brand's data change. The constructor runs the same slot once itself, so the page has its content
 * before any signal.
 */
#include "ui/MainUI/welcomepage.h"

#include "ui/CommonUI/form.h"
#include "ui/CustomUI/wqcustomstyle.h"

#include <QBoxLayout>
#include <QLabel>

WelcomePage::WelcomePage(QWidget* parent)
    : EmptyState(parent)
{
    connect(WqCustomStyle::instance(), &WqCustomStyle::sig_onOEMInfoChange, this, &WelcomePage::slot_onOEMInfoChange);
    slot_onOEMInfoChange();
}

void WelcomePage::setButtonHint(const QString& before, const QString& picture, const QString& after)
{
    auto* tip = Form::named<QLabel>("msgTipLbl");
    tip->setTextFormat(Qt::RichText);
    // Only the picture is markup. The words around it are escaped, so a "<" in a translation shows
    // as a character.
    tip->setText(before.toHtmlEscaped() + "<img width='16' height='16' align='middle' src='" + picture + "'>" +
                 after.toHtmlEscaped());
    tip->setAlignment(Qt::AlignCenter);
    tip->setWordWrap(true);
    auto* column = static_cast<QBoxLayout*>(layout());
    // Goes in before the layout's last item, which therefore stays last. The layout must be a box
    // layout and not be empty.
    column->insertWidget(column->count() - 1, tip);
}

void WelcomePage::slot_onOEMInfoChange()
{
    const WqCustomStyle* brand = WqCustomStyle::instance();
    const QString name = brand->getAppDisplayName();
    const QString words = brand->getAppWelcomeWords();
    // The tenant's own words stand as they are.
    const bool isOwn = words != QString("Welcome to Use %1!").arg(name);
    setPicture(brand->getAppWelcomePic(), 150);
    // Only the stock sentence is translated: for a brand named X, "Welcome to Use X!" becomes the
    // translation of "Welcome to X".
    setTitle(isOwn ? words : tr("Welcome to %1").arg(name));
}
