/*
 * Answers the community picker with names from VillageProxy, and turns the suggestions for a typed
 * text into a broadcast of plain names.
 */
#include "posting/community/PostAreaModel.h"

#include "sql/proxy/VillageProxy.h"

namespace velmora {
namespace {

constexpr int RECENT_COMMUNITIES = 8, SUGGESTED_COMMUNITIES = 10;

}  // namespace

PostAreaModel::PostAreaModel() {
  serve(PostAreaEvent::GET_RECENT, [] {
    QStringList names;
    // The limit counts rows before empty names are dropped, so fewer than 8 names can result.
    for (const VillageRow& row : VillageProxy::getInstance().selectVillage(RECENT_COMMUNITIES))
      if (!row.name.isEmpty()) names.append(row.name);
    return names;
  });
  serve(PostAreaEvent::SUGGEST, [this](const CommunitySearch& search) {
    suggestions_.getCommunity(search.text, search.cityId, SUGGESTED_COMMUNITIES, [this](const auto& found) {
      if (!found) return;
      QStringList names;
      for (const CommunitySuggestion& community : *found) names.append(community.name);
      broadcast(PostAreaEvent::SUGGESTED, names);
    });
  });
}

}  // namespace velmora
