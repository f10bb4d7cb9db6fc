#pragma once

#include "services/calls/LineCalls.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// Fetches dictionaries, as texts for DictionaryManager, from the web server or the IM server, depending on their kind.
class DictionaryLoader {
 public:
  // `key1` is the dictionary's kind, a DictionaryKey. With any other `key1`, `reply` gets a failure at once.
  void load(const QString& key1, const QString& key2, const Reply<QString>& reply);

 private:
  void loadCategories(const QString& list, const Reply<QString>& reply);
  void loadLocalities(int parentId, const Reply<QString>& reply);
  void loadParameters(quint32 cateID, const Reply<QString>& reply);

  PlainCalls web_;
  LineCalls line_;
};

}  // namespace velmora
