/*
 * Sends and receives short texts as UDP datagrams on the loopback address. The constructor opens
 * the sending socket and, for a receive port other than 0, binds a second one; isReady() tells
 * whether that worked. The time-out applies to the receiving socket only.
 */
#include "localipcmessenger.h"

#include "qorlogger.h"

#include <arpa/inet.h>
#include <cstring>
#include <sys/socket.h>
#include <sys/time.h>
#include <unistd.h>

namespace {

// Room for one datagram; recv() throws away what is beyond it.
constexpr std::size_t LONGEST_MESSAGE = 1400;

sockaddr_in loopback(int port)
{
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(std::uint16_t(port));
    return address;
}

const sockaddr* generic(const sockaddr_in& address)
{
    return reinterpret_cast<const sockaddr*>(&address);
}

int openSocket()
{
    return socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
}

} // namespace

LocalIPCMessenger::LocalIPCMessenger(int sendPort, int receivePort, unsigned receiveTimeout)
    : sockfd_send_(openSocket())
    , addr_send_(loopback(sendPort))
    , addr_recv_(loopback(receivePort))
{
    if (sockfd_send_ < 0) {
        QOR_ERROR("sockfd_send_ socket failed");
    } else {
        ready_ = receivePort == 0 || openReceiver();
    }
    if (sockfd_recv_ >= 0) {
        setRecvTimeout(int(receiveTimeout));
    }
}

LocalIPCMessenger::~LocalIPCMessenger()
{
    for (const int socket : {sockfd_send_, sockfd_recv_}) {
        if (socket >= 0) {
            close(socket);
        }
    }
}

bool LocalIPCMessenger::openReceiver()
{
    const int receiver = openSocket();
    if (receiver < 0) {
        QOR_ERROR("sockfd_recv_ socket failed");
        return false;
    }
    if (bind(receiver, generic(addr_recv_), sizeof addr_recv_) != 0) {
        QOR_ERROR("sockfd_recv_ bind failed");
        close(receiver);
        return false;
    }
    // Stored only once it's bound; after a failed bind the socket is closed above and the member
    // stays -1.
    sockfd_recv_ = receiver;
    return true;
}

int LocalIPCMessenger::setRecvTimeout(int milliseconds)
{
    // 250 becomes 250000 microseconds. A 0 makes the socket wait without limit.
    const timeval timeout{0, milliseconds * 1000};
    return setsockopt(sockfd_recv_, SOL_SOCKET, SO_RCVTIMEO, &timeout, sizeof timeout);
}

int LocalIPCMessenger::sendMsg(const std::string& text)
{
    return int(sendto(sockfd_send_, text.data(), text.size(), 0, generic(addr_send_), sizeof addr_send_));
}

int LocalIPCMessenger::recvMsg(std::string& text)
{
    char buffer[LONGEST_MESSAGE];
    const auto count = recv(sockfd_recv_, buffer, sizeof buffer, 0);
    if (count > 0) {
        // The text ends at the first NUL, if the sender put one in: "abc" with its NUL gives a
        // text of 3 bytes, while the return value is 4.
        text.assign(buffer, strnlen(buffer, std::size_t(count)));
    }
    return int(count);
}
