#include "DebugServer.h"

#include <arpa/inet.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <utility>

#include "ReportTexts.h"
#include "qzLog.h"

namespace {
constexpr int patience = 2000;  // milliseconds

// −1 when nobody listens there.
int connectedTo(const std::string& address) {
    sockaddr_in place{};
    place.sin_family = AF_INET;
    place.sin_port = htons(DebugServer::port);
    if (inet_pton(AF_INET, address.c_str(), &place.sin_addr) != 1) return -1;
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    connect(socket, reinterpret_cast<const sockaddr*>(&place), sizeof place);  // goes on in the background
    pollfd ready{socket, POLLOUT, 0};
    int error = 0;
    socklen_t size = sizeof error;
    if (poll(&ready, 1, patience) == 1 && getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size) == 0 &&
        error == 0)
        return socket;
    close(socket);
    return -1;
}
}  // namespace

DebugServer::~DebugServer() {
    disconnectFromServer();
    s_current = nullptr;
}

void DebugServer::connectToServer(const std::string& address) {
    const int socket = connectedTo(address);
    if (socket < 0)
        return qzPrint(
            "DebugServer::connectToServer - unable to connect the server! check that the server is set and "
            "the IP is correct");
    disconnectFromServer();
    m_socket = socket;
    qzPrint("DebugServer::connectToServer - connected to the server!");
    WUX::Logger::instance().registerObserver(this);
    for (int module = WUX::logAnalytics; module <= WUX::logDev; ++module)
        write("+node|" + std::string(WUX::Logger::moduleName(tLogModuleEnum(module))) + "|MirovelLog");
    qzLogEnable(true);
}

void DebugServer::disconnectFromServer() {
    if (m_socket < 0) return;
    for (const std::string& module : std::exchange(m_customModules, {})) write("-node|" + module);
    WUX::Logger::instance().unregisterObserver(this);
    close(std::exchange(m_socket, -1));
    m_cutOff.clear();
}

void DebugServer::OnDebugEvent(tLogModuleEnum module, const std::string& text, const std::string& level) {
    writeEvent(WUX::Logger::moduleName(module), text, level);
}

void DebugServer::OnDebugEvent(const std::string& module, const std::string& text, const std::string& level) {
    if (m_customModules.insert(module).second) write("+node|" + module + "|MirovelLog");
    writeEvent(module, text, level);
}

void DebugServer::writeEvent(const std::string& module, const std::string& text, const std::string& level) {
    const std::string time = qzUtils::getTimeAsString().substr(11);
    write("+log|MirovelLog|" + module + "|" + level + "|" + time + ": " + text);
}

// A line that the viewer doesn't take is lost, but whole: the book goes on.
void DebugServer::write(const std::string& line) {
    const auto sendSome = [this](std::string& text) {
        text.erase(0, std::max<ssize_t>(0, send(m_socket, text.data(), text.size(), MSG_NOSIGNAL)));
    };
    if (!m_cutOff.empty()) sendSome(m_cutOff);
    if (!m_cutOff.empty()) return;
    std::string whole = line;
    std::ranges::replace_if(
        whole, [](char letter) { return letter == '\r' || letter == '\n'; }, ' ');
    whole += "\r\n";
    const size_t length = whole.size();
    sendSome(whole);
    if (whole.size() < length) m_cutOff = whole;
}
