#pragma once

#include <netinet/in.h>
#include <string>

/// Datagrams over the loopback: out to one port, in from another. Receiving gives at most 1400 bytes.
class LocalIPCMessenger
{
public:
    /// A receive port of 0 makes it send only.
    LocalIPCMessenger(int sendPort, int receivePort, unsigned receiveTimeout);
    ~LocalIPCMessenger();
    LocalIPCMessenger(const LocalIPCMessenger&) = delete;
    LocalIPCMessenger& operator=(const LocalIPCMessenger&) = delete;

    /// Every socket that was asked for stands.
    bool isReady() const { return ready_; }
    /// In milliseconds, below 1000. 0, or -1 when the socket refuses.
    int setRecvTimeout(int milliseconds);
    /// The number of bytes sent, or -1.
    int sendMsg(const std::string& text);
    /// The number of bytes received, and 0 or less after the time-out; only then the text stays as it was.
    int recvMsg(std::string& text);

private:
    bool openReceiver();

    int sockfd_send_ = -1;
    int sockfd_recv_ = -1;
    sockaddr_in addr_send_;
    sockaddr_in addr_recv_;
    bool ready_ = false;
};
