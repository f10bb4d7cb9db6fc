#pragma once

#include "forms/dictionary/DictionaryManager.h"
#include "model/VipInfo.h"

namespace velmora {

// Cities, their districts, and the business areas of those: the bean "cityAddressManager". An answer may come before
// the call returns.
class PostDisplocalManager : public AbstractModel {
 public:
  static constexpr int COUNTRY = 0;  // the parent of the cities

  std::shared_ptr<DictionaryManager> dictionaryManager;

  void getLocalChild(int parentId, const Reply<std::vector<DispLocal>>& reply);
  // Empty when the server knows none, or does not say.
  void getAddressName(int id, const std::function<void(const QString& name)>& use);
  // Makes this the place where the district picker gets its districts and zones.
  void serveDistrictPicker();

 private:
  QHash<int, QString> names_;
  LineCalls line_;
};

}  // namespace velmora
