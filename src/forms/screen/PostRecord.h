#pragma once

#include <optional>

#include "model/PublishData.h"

namespace velmora {

// Returns the record of a new post: merchant, category, city, and a new msgId, under which the draft is stored.
PublishData newPostRecord(int cateID, const QString& cateName, int cityID, bool isVip);

// Whether two posts have the same content in all fields, and the same photos. Do not compare a draft with the values
// for the site: the draft's `data` can have more entries.
bool isSamePost(const PublishData& one, const PublishData& other);
// Returns a hash of all that the merchant has entered, including the paths of the photos. A post that is typed anew has
// the same hash.
QString contentOf(const PublishData& post);
// Returns when the stored draft was saved; 0 if none is stored. forgetDraft() recognises a version by this time.
qint64 savedAt(const PublishData& draft);
// Call it when the site has accepted the post. Deletes its draft, unless the merchant has saved another version since.
void forgetDraft(const PublishData& draft);
// Whether the draft's post is being published, or was sent less than 20 hours ago and its result is still unknown. Only
// for houses and cars; false for all other drafts.
bool isPublicationOpen(const PublishData& draft);

// Sends the usage report `key` about a post. If it is about an action, `result` is 1 after a success. After a failure,
// it is 0 for publishing the post, and -1 for saving its draft.
void reportOfPost(const PublishData& post, const char* key, std::optional<int> result = {});

}  // namespace velmora
