#include "forms/dictionary/UpdateProxy.h"

#include <pugixml.hpp>

#include "model/Config.h"

namespace velmora {

void UpdateProxy::check(const QString& key1, const QString& key2, const Use& use) {
  if (goodUntil_ >= Clock::instance().ticks()) return use(versionOf(key1, key2));
  pending_.push_back({key1, key2, use});
  web_.get(Config::DICT_CONFIG()).within(PlainCalls::ANSWER_MS).readText([this](const Outcome<QString>& configuration) {
    goodUntil_ = Clock::instance().ticks() + (configuration && read(*configuration) ? MAX_TIME : RETRY_TIME);
    for (const Check& check : std::exchange(pending_, {})) check.use(versionOf(check.key1, check.key2));
  });
}

bool UpdateProxy::read(const QString& configuration) {
  pugi::xml_document document;
  if (!document.load_string(configuration.toUtf8())) return false;
  for (const pugi::xml_node dict : document.document_element().children("dict")) {
    const QString key1 = dict.attribute("k1").value(), version = dict.attribute("v").value();
    if (!key1.isEmpty() && !version.isEmpty()) versions_[{key1, dict.attribute("k2").value()}] = version;
  }
  return true;
}

// The server's configuration lists the versions of the dictionaries. An entry with WILD_CARD in place of a key applies
// to many dictionaries. It takes precedence over their own entries, so that the server can renew them all at once.
QString UpdateProxy::versionOf(const QString& key1, const QString& key2) const {
  return versions_.value({WILD_CARD, WILD_CARD},
                         versions_.value({key1, WILD_CARD}, versions_.value({key1, key2}, "0")));
}

}  // namespace velmora
