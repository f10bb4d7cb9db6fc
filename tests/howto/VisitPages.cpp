/*
 * Answers the web calls behind the visits screens: a list in pages, a note and a confirmation.
 * Each user id gets its own list on first use, and a confirmed visit is taken out of it, so the
 * visits behind it move up.
 */
#include <QtCore/QJsonArray>

#include "localserver/calls/Terms.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Gives each merchant 45 visits: appointments with customers who want to see a flat. When the merchant confirms a
// visit, it leaves the list.
class VisitPages {
 public:
  explicit VisitPages(World& world) {
    WebServices& web = world.get<WebServices>();
    const auto page = [&](const QString& path, std::function<QJsonValue(const HttpRequest&)> data) {
      // The handler copies data, because it runs when the locals of this constructor are gone.
      web.http.on(path, web.loggedIn([data](const HttpRequest& request) {
        return json({{"respCode", 0}, {"respData", data(request)}});
      }));
    };
    page("/visits/list", [this](const HttpRequest& request) {
      // Pages count from 1. With a size of 20, page 3 starts at index 40 and has the last five
      // ids, 41 to 45.
      const int size = request.value("size").toInt(), first = (request.value("page").toInt() - 1) * size;
      QJsonArray rows;
      for (const int id : openOf(request).mid(first, size))
        rows.append(QJsonObject{{"id", id}, {"customer", QString("客户%1").arg(id)}, {"place", "望京西园三区"}});
      return rows;
    });
    page("/visits/note", [](const HttpRequest&) { return "周六上午十点，想先看看采光"; });
    page("/visits/confirm",
         [this](const HttpRequest& request) { return openOf(request).removeOne(request.value("id").toInt()); });

    Terms(world, "/visits/list").loggedIn().inPages("page").has("size", is("20"));
    Terms(world, "/visits/note").loggedIn().has("id", integer(1, 45));
    Terms(world, "/visits/confirm").loggedIn().changes().has("id", integer(1, 45));
  }

 private:
  QList<int>& openOf(const HttpRequest& request) {
    // Makes 45 zeros for a new user, which are then numbered 1 to 45. A known user keeps the old
    // list, so confirmed visits stay gone.
    const auto [open, isNew] = open_.try_emplace(request.value("uid"), 45);
    if (isNew) std::iota(open->second.begin(), open->second.end(), 1);
    return open->second;
  }

  std::map<QString, QList<int>> open_;
};

const World::Member<VisitPages> visitPages;

}  // namespace
}  // namespace localserver
