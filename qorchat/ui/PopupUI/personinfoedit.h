#pragma once

#include "ui/CustomUI/movewidget.h"

/// Lets the user type a name for group chats and choose a picture. The service has no request for either: both buttons
/// only close it. The main panel opens it at a signal that nothing in the client emits.
class PersonInfoEdit : public MoveWidget
{
    Q_OBJECT

public:
    explicit PersonInfoEdit(QWidget* parent = nullptr);

    QString picturePath() const { return m_picturePath; }

private:
    void choosePicture();

    QString m_picturePath;
};
