#pragma once

#include "shenghuo/comments/Comments.h"
#include "utils/Json.h"

// Converts the service's answers about comments to records. A function returns nullopt if it cannot read the answer.
namespace velmora::CommentReaders {

inline constexpr char UNREADABLE[] = "服务异常，请稍后重试";

std::optional<Page<CommentInfoVO>> pageOf(const Json& rows);
std::optional<ShopRating> ratingOf(const Json& summary);
std::optional<CommentTalk> convertToVo(const Json& comment);
// Returns the time when the merchant's answer was stored, formatted for the screen. If the server has refused the
// answer, the failure has its reason. If the server gives no reason, the failure is FAIL_SERVER_DATA, since the answer
// may have been stored.
Outcome<QString> receiptOf(const Json& verdict);
// Returns the comment from the XML of a push. Fields that the XML lacks are empty.
CommentPtr pushedComment(const QString& xml);

}  // namespace velmora::CommentReaders
