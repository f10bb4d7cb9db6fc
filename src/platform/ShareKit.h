#pragma once

#include <QtCore/QJsonObject>

#include "runtime/EventDispatcher.h"

namespace velmora {

struct ShareContent {
  QString title;
  QString text;
  QString titleUrl;  // the link of the title
  QString imageUrl;
  QString site;
  QString siteUrl;
  bool webPage = false;
};

// How a share, or the permission that it needed, ended.
class ShareEvent : public EventObject {
 public:
  static constexpr char SHARE_STATUS[] = "shareStatus";
  static constexpr char AUTH_STATUS[] = "authStatus";
  enum Status { SUCCESS = 1, FAIL = 2, CANCEL = 3 };

  ShareEvent(const QString& type, int target, Status status, QJsonObject error = {})
      : EventObject(type), target(target), status(status), error(std::move(error)) {}
  int target;  // one of IShareKit::Target
  Status status;
  QJsonObject error;  // as the kit tells it
};

// The kit that hands a text to a social network. Every share is answered by a SHARE_STATUS event, later.
class IShareKit : public EventDispatcher {
 public:
  enum Target { SINA_WEIBO, WECHAT_SESSION, WECHAT_TIMELINE, QQ, QZONE, TENCENT_WEIBO, COPY, SMS };

  // Without a key the kit reads its own configuration file.
  virtual void open(const QString& appKey = {}, bool flag = false) = 0;
  virtual void configure(const std::vector<Target>& targets, const QJsonObject& record) = 0;
  virtual void share(Target target, const ShareContent& content) = 0;
};

}  // namespace velmora
