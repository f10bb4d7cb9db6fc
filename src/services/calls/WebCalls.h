#pragma once

#include "model/Config.h"
#include "services/calls/Call.h"
#include "services/calls/Caller.h"
#include "services/calls/Parameter.h"

namespace velmora {

// Calls to the business web server, without the IM server. Each carries the passport cookie, "source" and "uid". If a
// request changes something, call changing() on the returned Call, before you send it: otherwise a get() may be sent
// twice.
class WebCalls : public Caller {
 public:
  explicit WebCalls(QString (*server)() = Config::WF_SERVER_URL) : server_(server) {}

  Call get(const QString& path, const Parameters& query = {}) { return call("GET", path, query); }
  Call post(const QString& path, const Parameters& form = {}) { return call("POST", path, form); }

 private:
  Call call(const QByteArray& method, const QString& path, const Parameters& parameters);

  QString (*server_)();
};

}  // namespace velmora
