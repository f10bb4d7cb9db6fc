/*
 * Builds the set of services and opens the ports of the two servers. Each Member object adds a
 * function to members(); the world's constructor calls these functions, and each gets its service,
 * which creates it unless another service has already asked for it.
 */
#include "localserver/World.h"

#include "localserver/line/IMServer.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

QString portError(const QString& server, quint16 port, const QString& reason) {
  return QString("The %1 cannot open port %2: %3\n"
                 "If another program uses the port, end that program: \"ss -ltnp\" shows which it is.")
      .arg(server, QString::number(port), reason);
}

}  // namespace

World::World(Options options) : options(std::move(options)), calls(this->options.keepsCalls) {
  if (this->options.bare) return;
  for (const auto join : members()) join(*this);
}

// Removes from the back, because a vector does not promise in which order it destroys its
// elements.
World::~World() {
  while (!services_.empty()) services_.pop_back();
}

std::vector<void (*)(World&)>& World::members() {
  // Local, so that it exists even when a Member in another source file registers first during
  // static initialization.
  static std::vector<void (*)(World&)> all;
  return all;
}

bool World::listen(const QString& host, quint16 imPort, quint16 webPort) {
  IMServer& im = get<IMServer>();
  WebServices& web = get<WebServices>();
  if (!im.listen(QHostAddress(host), imPort)) {
    errorText_ = portError("IM server", imPort, im.errorText());
    return false;
  }
  if (!web.http.listen(webPort, QHostAddress(host))) {
    errorText_ = portError("web server", webPort, web.http.errorText());
    return false;
  }
  web.listIMServer(host, im.port());
  return true;
}

void World::inspect() {
  get<IMServer>().inspect();
}

quint16 World::imPort() {
  return get<IMServer>().port();
}

QString World::webAddress() {
  return get<HttpServer>().address();
}

}  // namespace localserver
