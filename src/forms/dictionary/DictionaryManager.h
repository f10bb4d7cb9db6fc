#pragma once

#include "forms/dictionary/DictionaryLoader.h"
#include "forms/dictionary/UpdateProxy.h"
#include "mvc/BeanBase.h"

namespace velmora {

// What post forms look up, as texts under a pair of DictionaryKeys, held in memory and in the merchant's database. A
// copy that is held answers before get() returns; when the server has another version, that is fetched for whoever asks
// next. Those who still wait when the merchant goes hear nothing.
class DictionaryManager : public AbstractModel {
 public:
  void get(const QString& key1, const QString& key2, const Reply<QString>& reply);
  // The same through one of the DictionaryFormats.
  template <class Data>
  void get(const QString& key1, const QString& key2, std::optional<Data> (*read)(const QString&),
           const std::type_identity_t<Reply<Data>>& reply) {
    get(key1, key2, [read, reply](const Outcome<QString>& text) {
      reply(text ? Made<std::optional<Data>>::outcome(read(*text)) : text.failure());
    });
  }

 private:
  using Keys = std::pair<QString, QString>;
  struct DictionaryVO {
    QString value, version;
  };

  std::optional<DictionaryVO> select(const Keys& keys);
  void asyncNotify(const Keys& keys, const Outcome<QString>& value, const QString& version);

  QHash<Keys, DictionaryVO> held_;
  QHash<Keys, QList<Reply<QString>>> waiting_;
  QHash<Keys, int> asked_;  // and not answered yet
  UpdateProxy versions_;
  DictionaryLoader loader_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    waiting_.clear();
    asked_.clear();
  });
};

}  // namespace velmora
