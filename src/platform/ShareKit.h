#pragma once

#include <QtCore/QJsonObject>

#include "runtime/EventDispatcher.h"

namespace velmora {

struct ShareContent {
  QString title;
  QString text;
  QString titleUrl;
  QString imageUrl;
  QString site;
  QString siteUrl;
  bool webPage = false;
};

// The result of a share (SHARE_STATUS), or of the authorisation that a social network requires before it (AUTH_STATUS).
class ShareEvent : public EventObject {
 public:
  static constexpr char SHARE_STATUS[] = "shareStatus";
  static constexpr char AUTH_STATUS[] = "authStatus";
  enum Status { SUCCESS = 1, FAIL = 2, CANCEL = 3 };

  ShareEvent(const QString& type, int target, Status status, QJsonObject error = {})
      : EventObject(type), target(target), status(status), error(std::move(error)) {}
  int target;  // one of IShareKit::Target
  Status status;
  QJsonObject error;  // as the share kit reports it
};

// Shares a text on a social network. A SHARE_STATUS event reports the result of each share later.
class IShareKit : public EventDispatcher {
 public:
  enum Target { SINA_WEIBO, WECHAT_SESSION, WECHAT_TIMELINE, QQ, QZONE, TENCENT_WEIBO, COPY, SMS };

  // Without a key the kit reads its own configuration file.
  virtual void open(const QString& appKey = {}, bool flag = false) = 0;
  virtual void configure(const std::vector<Target>& targets, const QJsonObject& record) = 0;
  virtual void share(Target target, const ShareContent& content) = 0;
};

}  // namespace velmora
