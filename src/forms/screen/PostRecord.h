#pragma once

#include <optional>

#include "model/PublishData.h"

namespace velmora {

// Who posts what and where, for a post that the merchant begins now. Its msgId is the key of its draft.
PublishData newPostRecord(int cateID, const QString& cateName, int cityID, bool isVip);

// In text and in photos.
bool isSamePost(const PublishData& one, const PublishData& other);
// By which a post is known that is typed anew: all that he has entered.
QString contentOf(const PublishData& post);
// By which forgetDraft() knows the version that is stored now; 0 without one.
qint64 savedAt(const PublishData& draft);
// The site has the post. Its draft goes, unless he has saved another version since.
void forgetDraft(const PublishData& draft);
// Whether the draft was sent to the site, and no answer has told yet what became of it.
bool isPublicationOpen(const PublishData& draft);

// A usage report that tells the post's category and whether it is a member's.
void reportOfPost(const PublishData& post, const char* key, std::optional<int> result = {});

}  // namespace velmora
