#include "forms/dictionary/DictionaryManager.h"

#include "forms/dictionary/DictionaryFormats.h"
#include "sql/proxy/DictionaryProxy.h"

namespace velmora {

void DictionaryManager::get(const QString& key1, const QString& key2, const Reply<QString>& reply) {
  if (key1.isEmpty() || !reply) return;
  const Keys keys(key1, key2);
  const std::optional<DictionaryVO> copy = select(keys);
  if (copy)
    reply(copy->value);
  else
    waiting_[keys].append(reply);
  ++asked_[keys];
  versions_.check(key1, key2, [this, keys, copy](const QString& version) {
    if (copy && copy->version == version) return void(--asked_[keys]);
    loader_.load(keys.first, keys.second,
                 [=, this](const Outcome<QString>& value) { asyncNotify(keys, value, version); });
  });
}

std::optional<DictionaryManager::DictionaryVO> DictionaryManager::select(const Keys& keys) {
  if (held_.contains(keys)) return held_[keys];
  const auto row = DictionaryProxy::getInstance().select(keys.first, keys.second);
  if (!row || row->value.isEmpty()) return std::nullopt;
  return held_[keys] = {row->value, row->version};
}

void DictionaryManager::asyncNotify(const Keys& keys, const Outcome<QString>& value, const QString& version) {
  // Do not store an empty list, which may be the server's mistake: the forms could not be used until the server has a
  // new version of the dictionary.
  if (value && *value != DictionaryFormats::EMPTY_LIST) {
    held_[keys] = {*value, version};
    // If this fails, the next run of the app fetches the dictionary again.
    DictionaryProxy::getInstance().replace(keys.first, keys.second, *value, version);
  }
  // Ignore a failure while another request for the same dictionary is under way: that one may still succeed.
  if (--asked_[keys] > 0 && !value) return;
  for (const Reply<QString>& reply : waiting_.take(keys)) reply(value);
}

}  // namespace velmora
