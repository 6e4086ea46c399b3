#pragma once

#include "whiteboardclient/customwidget/formattoolpanel.h"

#include <QObject>

/// What the pointer does to a figure.
enum WBSTATUS { WBSTATUS_ERASE = 2, WBSTATUS_MOVE = 3, WBSTATUS_DRAW = 4 };

enum WB_ALL_STATUS {
    WB_STATUS_IDLE = 0,
    WB_STATUS_OPENING = 3 ///< The canvases were asked for, and the window isn't shown.
};

struct WB_CURRENT_PEN_SETTINGS
{
    FormatToolPanel::wb_common_color color;
    int weight = 1;
    int fontSize = 12; ///< In pixels.
};

/// State that several parts of a whiteboard share. The process-wide one holds the pen; each scene has one for its tool
/// status, and each controller one for its operation status. For the GUI thread.
class WqWhiteBoardContext : public QObject
{
    Q_OBJECT

public:
    /// Null once the program ends.
    static WqWhiteBoardContext* Instance();

    WBSTATUS status() const { return m_status; }
    void setStatus(WBSTATUS status) { m_status = status; }
    WB_ALL_STATUS operationStatus() const { return m_operationStatus; }
    void setOperationStatus(WB_ALL_STATUS status) { m_operationStatus = status; }
    WB_CURRENT_PEN_SETTINGS curPenSettings() const { return m_pen; }
    void setCurPenSettings(const WB_CURRENT_PEN_SETTINGS& settings) { m_pen = settings; }

private:
    WBSTATUS m_status = WBSTATUS_DRAW;
    WB_ALL_STATUS m_operationStatus = WB_STATUS_IDLE;
    WB_CURRENT_PEN_SETTINGS m_pen;
};
