#pragma once

#include "dataDef/wqconference.h"
#include "ui/CommonUI/form.h"

#include <functional>
#include <QIcon>

class QPushButton;

/// What the pieces of the client's own meeting window share.
namespace MeetingParts {

using Form::label;
using Form::named;

/// The desktop's icon of this name, or else ours.
QIcon meetingIcon(const QString& name, const QString& folder = "Icon");
/// A square button with nothing but its icon.
QPushButton* iconButton(const char* name, const QString& icon, const QString& meaning = {});
/// What such a button does, for the mouse and for a screen reader.
void explain(QPushButton* button, const QString& meaning);

WqConference currentConference();
WqConfLayout currentLayout();
/// By WqAppContext::changeCurConf.
void changeConference(const std::function<void(WqConference&)>& change);
void changeLayout(const std::function<void(WqConfLayout&)>& change);
bool isSetByServer(const WqConfLayout& layout);

} // namespace MeetingParts
