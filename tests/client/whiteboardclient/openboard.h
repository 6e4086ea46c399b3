/*
 * Gives whiteboard tests a signed-in client and a second device on the same service. What the
 * device writes reaches an open window as another person's stroke would, without passing through
 * the client's own drawing code.
 */
#pragma once

#include "drawing.h"
#include "support/plainclient.h"
#include "support/signedinclient.h"
#include "whiteboardclient/controller/wbmainwindowctrl.h"
#include "whiteboardclient/wbmainwindow.h"

/// Anna is signed in, and her group has a whiteboard. She has a second device, which speaks the protocol directly.
class OpenBoard : public SignedInClient
{
protected:
    static constexpr char ROOM[] = "g-redesign";

    void SetUp() override
    {
        ASSERT_TRUE(signIn());
        // The device has to be signed in before `newBoard`, which sends its request through it.
        device.login("anna@harbour.test", "t-harbour");
        board = newBoard();
    }

    QString newBoard()
    {
        const auto answer = device.rest("put", "/api/quivvel/chatmgr/1.0/whiteboard/group/create", {{"rid", ROOM}});
        return QString::fromStdString(answer["data"]["_id"]);
    }

    /// A click on the card.
    WBMainWindow* open()
    {
        emit hub->sig_openOneWhiteboard("whiteboard_test", ROOM, board, "m1");
        // If no window appears in time, the result is null.
        waitFor([] { return shown<WBMainWindow>(); });
        return shown<WBMainWindow>();
    }

    void operate(const std::string& method, nlohmann::json params, PlainClient* other = nullptr)
    {
        // `params` is a copy, so adding the room leaves the caller's object alone. The call
        // travels as JSON text inside the outer JSON, hence dump(). `other` sends in place of the
        // second device if it is given.
        params["rid"] = ROOM;
        const nlohmann::json call = {{"method", method}, {"params", params}};
        (other ? *other : device)
            .call("quivvel", nlohmann::json::array({{{"type", "MQ_WHITEBOARD"}, {"payload", call.dump()}}}));
    }

    void writeLine(const QString& canvasId, int x, int y)
    {
        // The points are a flat list of x and y: a line at (100, 100) is sent as 100, 100, 130,
        // 110.
        const nlohmann::json line = {{"color", 0xFF000000U}, {"line_width", 1}, {"points", {x, y, x + 30, y + 10}}};
        operate("whiteboardRecordWrite",
                {{"wid", canvasId.toStdString()}, {"data", {{"type", "T_Line"}, {"data", line}}}});
    }

    PlainClient device{service};
    QString board;
};
