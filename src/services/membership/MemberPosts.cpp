#include "services/membership/MemberPosts.h"

#include "model/Settings.h"
#include "utils/Thumbnail.h"

namespace velmora {
namespace {

Outcome<Nothing> deleteVerdict(const Json& page) {
  const Json first = page.items().value(0);
  const std::optional<double> code = first["code"].number();
  if (!code) return Failure{ResultCode::FAIL_SERVER_DATA};
  if (*code < 0) return Failure{ResultCode::FAIL_OTHER_SERVER, "删除失败:" + first["str"].text()};
  return Nothing{};
}

}  // namespace

void deleteMemberPost(RelayCalls& relay, const QString& id, const Reply<Nothing>& reply) {
  relay.post(withQuery(Settings::instance().postServer + "/delete/", {{"infoIds", id}}))
      .within(POST_CHANGE_PATIENCE_MS)
      .readPage(deleteVerdict, reply);
}

void getPostThumbnail(WebCalls& web, const QString& id, const Reply<QString>& reply) {
  const auto pictureIn = [](const Json& page) { return thumbnailOf(page["u"].text()); };
  web.get("/misc/getpostinfo", {{"postid", id}}).readPage(pictureIn, reply);
}

}  // namespace velmora
