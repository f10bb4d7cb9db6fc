/*
 * Writes complaints and their evidence to the wire, and drops those that break the rules for
 * class, reason or content type.
 */
#include "imsocket/mis/MisItems.h"

#include "imsocket/line/Debug.h"

namespace velmora {

void ComplainContent::fields(Wire& wire) {
  using namespace ComplainContentType;
  wire("type", type);
  if (!extension.isEmpty()) wire("extension", extension);

  const bool isText = content.typeId() == QMetaType::QString;
  // Without content, only the type and a given extension are written, and the type's range is not
  // checked.
  if (!content.isValid() || (isText && content.toString().isEmpty())) return;
  if (type < CONTENT_TYPE_TEXT || type > CONTENT_TYPE_AUDIO) return wire.drop();
  QByteArray bytes("");  // sends an empty field if the content has the wrong type; a null value would send none
  if (type == CONTENT_TYPE_TEXT || content.typeId() == QMetaType::QByteArray) bytes += content.toByteArray();
  wire("content", bytes);
}

void ComplainReq::fields(Wire& wire) {
  using namespace ComplainClass;
  if (complainClass < COMPLAIN_USER || complainClass > COMPLAIN_GROUP_MEMBER) {
    trace("IMSocket debug::举报类型错误");
    return wire.drop();
  }
  // -1 is the initial value, so no reason was chosen.
  if (type == -1) return wire.drop();
  // A complaint about a user carries only target_uid, one about a group only gid, and one about a
  // group member both.
  if (complainClass != COMPLAIN_USER) wire("gid", gid);
  if (complainClass != COMPLAIN_GROUP) wire("target_uid", targetUid);
  wire("class", complainClass)("type", type)("description", description)("evidence", evidence);
}

}  // namespace velmora
