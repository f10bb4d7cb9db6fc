#pragma once

#include "forms/dictionary/DictionaryManager.h"
#include "forms/publication/PublicationTypeData.h"

namespace velmora {

// The categories in which a merchant can publish: the bean "publicCateGoryManager".
class PostTypeManager : public AbstractModel {
 public:
  std::shared_ptr<DictionaryManager> dictionaryManager;

  // The list POST_TYPE_HOUSE or POST_TYPE_SHC. The answer may come before this returns.
  void getCateGoryInfo(const QString& listKey, const Reply<PublicationTypes>& reply);
  // By its id(), among the lists that were loaded; else null.
  std::shared_ptr<PublicationTypeData> getPublicationTypeDataById(const QString& id) const { return byId_.value(id); }

 private:
  void remember(const PublicationTypes& types);

  QHash<QString, std::shared_ptr<PublicationTypeData>> byId_;
};

}  // namespace velmora
