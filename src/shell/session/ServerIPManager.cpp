#include "shell/session/ServerIPManager.h"

#include <QtCore/QRandomGenerator>
#include <QtCore/QUrlQuery>
#include <pugixml.hpp>

namespace velmora {
namespace {

// The largest server list that is accepted; enough for thousands of servers. A longer list would delay the login, which
// waits until all servers are stored.
constexpr qint64 MOST_BYTES = 256 << 10;

bool usable(const ServerListRow& server) {
  const int port = server.port.toInt();
  return !server.ip.isEmpty() && port > 0 && port <= 0xFFFF;
}

// Returns the usable entries of the server list; empty if the text is no such list.
std::vector<ServerListRow> parse(const QByteArray& text) {
  pugi::xml_document document;
  if (!document.load_buffer(text.constData(), size_t(text.size()))) return {};
  std::vector<ServerListRow> servers;
  for (const auto& group : document.document_element().children("es"))
    for (const auto& entry : group.children()) {
      ServerListRow server;
      server.ip = QString::fromUtf8(entry.attribute("ip").value()).trimmed();
      server.port = QString::fromUtf8(entry.attribute("port").value()).trimmed();
      server.source = Config::SERVER_URL();
      if (usable(server)) servers.push_back(server);
    }
  return servers;
}

}  // namespace

void ServerIPManager::getServerIP(Callback callback) {
  callBack = std::move(callback);
  const auto stored = storedList();
  const qint64 age = stored.empty() ? -1 : Clock::instance().now() - stored.front().time_serverlist;
  const bool isFresh = age >= 0 && age <= FRESH_MS;
  // A download that is still under way from an earlier call may hang. Do not wait for it: choose one of the known
  // servers, and start the download again.
  if (isFresh || XMLoad) selectIP();
  if (!isFresh) loadServerXML();
}

std::vector<ServerListRow> ServerIPManager::storedList() const {
  auto servers = sqlManager->serverlist_get();
  std::erase_if(servers, [](const ServerListRow& server) { return server.source != Config::SERVER_URL(); });
  return servers;
}

void ServerIPManager::loadServerXML() {
  QUrl url(Config::SERVER_URL());
  QUrlQuery query;
  query.addQueryItem("time", QString::number(Clock::instance().ticks()));
  url.setQuery(query);
  XMLoad = sendHttp({.url = url, .maxBytes = MOST_BYTES, .onlyReads = true},
                    bound([this](const HttpReply& reply) { loadServerIPComplete(reply); }));
}

void ServerIPManager::loadServerIPComplete(const HttpReply& reply) {
  XMLoad.end();
  const auto servers = reply.status == 200 && reply.ok() ? parse(reply.body) : std::vector<ServerListRow>();
  if (!servers.empty()) sqlManager->serverlist_save(servers);
  selectIP();
}

std::vector<ServerAddress> ServerIPManager::servers() const {
  if (Config::debug) return {{Config::serverIp, quint16(Config::serverPort)}};
  std::vector<ServerAddress> all;
  for (const ServerListRow& row : storedList()) all.push_back({row.ip, quint16(row.port.toInt())});
  return all.empty() ? Settings::instance().imServer : all;
}

std::vector<ServerAddress> ServerIPManager::untried() const {
  auto left = servers();
  std::erase_if(left, [this](const ServerAddress& one) { return std::ranges::find(tried_, one) != tried_.end(); });
  return left;
}

void ServerIPManager::selectIP() {
  const auto answer = std::exchange(callBack, nullptr);
  if (!answer) return;  // the callback was called before the download ended
  const std::optional<qint64> since = std::exchange(connectedSince_, {});
  if (since && Clock::instance().ticks() - *since >= LASTING_MS) tried_.clear();
  auto left = untried();
  if (left.empty()) {
    tried_.clear();
    left = servers();
  }
  if (left.empty()) return;
  const auto known = answering_ ? std::ranges::find(left, *answering_) : left.end();
  const ServerAddress one =
      known != left.end() ? *known : left[QRandomGenerator::global()->bounded(quint32(left.size()))];
  answering_.reset();
  tried_.push_back(one);
  answer(one.host, one.port);
}

}  // namespace velmora
