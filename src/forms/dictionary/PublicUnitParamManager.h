#pragma once

#include "forms/dictionary/DictionaryFormats.h"
#include "forms/dictionary/DictionaryManager.h"

namespace velmora {

// Loads the server's descriptions of the fields in a category's form.
class PublicUnitParamManager : public AbstractModel {
 public:
  std::shared_ptr<DictionaryManager> dictionaryManager;

  // `reply` may be called before this returns.
  void getParameters(int cateID, const Reply<UnitParams>& reply);
};

}  // namespace velmora
