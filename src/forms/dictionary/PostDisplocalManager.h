#pragma once

#include "forms/dictionary/DictionaryManager.h"
#include "model/VipInfo.h"

namespace velmora {

// Finds the cities, the districts of a city, and the business areas of a district. A callback may be called before the
// function returns.
class PostDisplocalManager : public AbstractModel {
 public:
  static constexpr int COUNTRY = 0;  // the parentId of the cities

  std::shared_ptr<DictionaryManager> dictionaryManager;

  void getLocalChild(int parentId, const Reply<std::vector<DispLocal>>& reply);
  // Calls `use` with the locality's name; empty if the server knows none, or does not answer.
  void getAddressName(int id, const std::function<void(const QString& name)>& use);
  // Lets the district picker (DualSpinnerComponent) load localities with getLocalChild().
  void serveDistrictPicker();

 private:
  QHash<int, QString> names_;
  LineCalls line_;
};

}  // namespace velmora
