#include "services/membership/OwnPosts.h"

#include <QtCore/QUrl>

#include "model/Settings.h"

namespace velmora {
namespace {

Outcome<QString> siteVerdict(const Json& page) {
  const QString reason = page["reason"].text().trimmed();
  if (page["result"].text() == "succ") return reason;
  return Failure{ResultCode::FAIL_OTHER_SERVER, reason};
}

// Refreshes or deletes a post by requesting its page in this folder of the site. Replaces the dots in the id, which
// comes from a server: an id with ".." could lead to another folder, even if the dots were escaped.
void askSite(RelayCalls& relay, const QString& folder, QString id, const Reply<QString>& reply) {
  const QString name = QString::fromLatin1(QUrl::toPercentEncoding(id.replace('.', '_')));
  relay.get(folder + name).changing().readPage(siteVerdict, reply);
}

}  // namespace

void postRefresh(RelayCalls& relay, const QString& id, const Reply<QString>& reply) {
  askSite(relay, Settings::instance().refreshServer + "/external/velmorarefresh/", id, reply);
}

void postDelete(RelayCalls& relay, const QString& id, const Reply<QString>& reply) {
  askSite(relay, Settings::instance().accountServer + "/myapi/infodeletep/", id, reply);
}

}  // namespace velmora
