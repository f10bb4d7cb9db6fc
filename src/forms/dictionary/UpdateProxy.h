#pragma once

#include <QtCore/QHash>

#include "services/calls/PlainCalls.h"

namespace velmora {

// Knows which version of each dictionary is current, from a configuration that it fetches from the server and uses for
// a day.
class UpdateProxy {
 public:
  static constexpr qint64 MAX_TIME = 86'400'000;  // in ms: how long a fetched configuration is used
  static constexpr qint64 RETRY_TIME = 15'000;    // in ms: how long the old configuration is used after a failed fetch
  static constexpr char WILD_CARD[] = "*";
  using Use = std::function<void(const QString& version)>;

  // Calls `use` with the current version of a dictionary on the server; "0" if it is unknown. `use` may be called
  // before check() returns.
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
