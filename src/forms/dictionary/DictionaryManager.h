#pragma once

#include "forms/dictionary/DictionaryLoader.h"
#include "forms/dictionary/UpdateProxy.h"
#include "mvc/BeanBase.h"

namespace velmora {

// Provides the dictionaries of the post forms, such as the districts of a city. `key1` is the kind of dictionary (a
// DictionaryKey). `key2` selects one of this kind, for example by the id of the city.
// A stored dictionary is passed to `reply` at once, even if it is outdated; a new version is then fetched for later
// calls. `reply` is never called if the merchant's session ends first.
class DictionaryManager : public AbstractModel {
 public:
  void get(const QString& key1, const QString& key2, const Reply<QString>& reply);
  // Works like the other get(), but also converts the text, with one of the readers in DictionaryFormats.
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
  // For each dictionary, how many calls of get() are still checking its version or fetching it.
  QHash<Keys, int> asked_;
  UpdateProxy versions_;
  DictionaryLoader loader_;
  Subscription merchantGone_ = UserSession::instance().onEnd([this] {
    waiting_.clear();
    asked_.clear();
  });
};

}  // namespace velmora
