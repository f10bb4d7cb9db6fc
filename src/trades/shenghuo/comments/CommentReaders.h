#pragma once

#include "shenghuo/comments/Comments.h"
#include "utils/Json.h"

// What the service writes of comments, as records. Each gives nothing for what it cannot read.
namespace velmora::CommentReaders {

inline constexpr char UNREADABLE[] = "服务异常，请稍后重试";

std::optional<Page<CommentInfoVO>> pageOf(const Json& rows);
std::optional<ShopRating> ratingOf(const Json& summary);
std::optional<CommentTalk> convertToVo(const Json& comment);
// When the merchant's answer was stored.
Outcome<QString> receiptOf(const Json& verdict);
// The comment that a push tells of. What its XML lacks is empty.
CommentPtr pushedComment(const QString& xml);

}  // namespace velmora::CommentReaders
