#pragma once

#include "forms/dictionary/DictionaryFormats.h"
#include "forms/dictionary/DictionaryManager.h"

namespace velmora {

// The descriptions of the fields of a category's form: the bean "publicUnitParamManager".
class PublicUnitParamManager : public AbstractModel {
 public:
  std::shared_ptr<DictionaryManager> dictionaryManager;

  // The answer may come before this returns.
  void getParameters(int cateID, const Reply<UnitParams>& reply);
};

}  // namespace velmora
