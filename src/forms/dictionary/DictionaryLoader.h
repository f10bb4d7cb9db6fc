#pragma once

#include "services/calls/LineCalls.h"
#include "services/calls/PlainCalls.h"

namespace velmora {

// Fetches a dictionary from the server that has its kind, as the text in which it is kept.
class DictionaryLoader {
 public:
  // A kind that is no DictionaryKey fails at once.
  void load(const QString& key1, const QString& key2, const Reply<QString>& reply);

 private:
  void loadCategories(const QString& list, const Reply<QString>& reply);
  void loadLocalities(int parentId, const Reply<QString>& reply);
  void loadParameters(quint32 cateID, const Reply<QString>& reply);

  PlainCalls web_;
  LineCalls line_;
};

}  // namespace velmora
