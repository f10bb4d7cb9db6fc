/*
 * Loads category lists and indexes their categories, children included, in byId_, which grows with
 * each list.
 */
#include "forms/dictionary/PostTypeManager.h"

#include "forms/dictionary/DictionaryFormats.h"
#include "model/DictionaryKey.h"

namespace velmora {

void PostTypeManager::getCateGoryInfo(const QString& listKey, const Reply<PublicationTypes>& reply) {
  dictionaryManager->get(DictionaryKey::POST_TYPE, listKey, DictionaryFormats::categoriesOf,
                         bound([this, reply](const Outcome<PublicationTypes>& categories) {
                           // Filled before the reply, so that its receiver can already look up
                           // categories by id.
                           if (categories) remember(*categories);
                           reply(categories);
                         }));
}

void PostTypeManager::remember(const PublicationTypes& types) {
  for (const auto& type : types) {
    // Children go first: if one shares its parent's id(), the parent is found.
    remember(type->childTypes);
    byId_[type->id()] = type;
  }
}

}  // namespace velmora
