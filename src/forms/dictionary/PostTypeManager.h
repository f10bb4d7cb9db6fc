#pragma once

#include "forms/dictionary/DictionaryManager.h"
#include "forms/publication/PublicationTypeData.h"

namespace velmora {

// Loads the categories in which a merchant can publish; the bean "publicCateGoryManager".
class PostTypeManager : public AbstractModel {
 public:
  std::shared_ptr<DictionaryManager> dictionaryManager;

  // Loads the category list POST_TYPE_HOUSE or POST_TYPE_SHC (used cars). `reply` may be called before this returns.
  void getCateGoryInfo(const QString& listKey, const Reply<PublicationTypes>& reply);
  // Returns the category with that id() from the lists loaded so far; null if none has it.
  std::shared_ptr<PublicationTypeData> getPublicationTypeDataById(const QString& id) const { return byId_.value(id); }

 private:
  void remember(const PublicationTypes& types);

  QHash<QString, std::shared_ptr<PublicationTypeData>> byId_;
};

}  // namespace velmora
