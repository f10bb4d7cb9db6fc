#pragma once

#include <QtCore/QHash>

#include "services/calls/PlainCalls.h"

namespace velmora {

// Knows which version of each dictionary is current, from a configuration that it fetches once a day.
class UpdateProxy {
 public:
  static constexpr qint64 MAX_TIME = 86'400'000;  // ms that a configuration is good for
  static constexpr qint64 RETRY_TIME = 15'000;    // and that the old one must do when no new one came
  static constexpr char WILD_CARD[] = "*";
  using Use = std::function<void(const QString& version)>;

  // At once while the configuration is good. The version of what it does not list is "0".
  void check(const QString& key1, const QString& key2, const Use& use);

 private:
  struct Check {
    QString key1, key2;
    Use use;
  };

  [[nodiscard]] bool read(const QString& configuration);
  QString versionOf(const QString& key1, const QString& key2) const;

  QHash<std::pair<QString, QString>, QString> versions_;
  std::optional<qint64> goodUntil_;
  std::vector<Check> pending_;
  PlainCalls web_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] { pending_.clear(); });
};

}  // namespace velmora
