#pragma once

#include <QtCore/QStringList>

#include "localserver/web/HttpServer.h"

namespace localserver {

// What the maker's site has for the app itself: new versions, the message board, and the pages that the settings open.
class AppSite {
 public:
  struct Release {
    QString version = "3.0.0";
    bool isForced = false;
  };

  explicit AppSite(World& world);

  // Offered to every app that is older.
  Release newest;
  // What was written on the message board.
  QStringList feedback;

 private:
  HttpResponse update(const HttpRequest& request) const;
  HttpResponse leaveWord(const HttpRequest& request);
};

}  // namespace localserver
