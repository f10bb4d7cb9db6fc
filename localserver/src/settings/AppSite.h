#pragma once

#include <QtCore/QStringList>

#include "localserver/web/HttpServer.h"

namespace localserver {

// Serves the website of the company that makes the app: new versions, the message board, and the pages that the
// settings tab opens.
class AppSite {
 public:
  struct Release {
    QString version = "3.0.0";
    bool isForced = false;
  };

  explicit AppSite(World& world);

  // The version that is offered to every older app.
  Release newest;
  // The texts that were written on the message board.
  QStringList feedback;

 private:
  HttpResponse update(const HttpRequest& request) const;
  HttpResponse leaveWord(const HttpRequest& request);
};

}  // namespace localserver
