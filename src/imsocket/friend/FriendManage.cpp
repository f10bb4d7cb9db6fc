#include "imsocket/friend/FriendManage.h"

#include "imsocket/client/NotifyTable.h"
#include "imsocket/client/WireText.h"
#include "imsocket/friend/FriendUtil.h"
#include "imsocket/line/Debug.h"
#include "imsocket/line/SocketUtil.h"

namespace velmora {
namespace {

using namespace proto::friends;

constexpr char BLACK_LIST[] = "get_black";
constexpr char BLACK_SET[] = "black";
constexpr char FRIEND_ADD[] = "add";
constexpr char FRIEND_ADD_ACK[] = "add_ack";
constexpr char FRIEND_DELETE[] = "delete";
constexpr char FRIEND_FIND[] = "find";
constexpr char FRIEND_LIST[] = "get_list";
constexpr char FRIEND_SET[] = "set";
constexpr char TEAM_CREATE[] = "create_team";
constexpr char TEAM_DELETE[] = "del_team";
constexpr char TEAM_LIST[] = "get_team";
constexpr char TEAM_UPDATA[] = "modify_team";
constexpr char QUERY_ONLINE[] = "query_online";

std::any onlines(const CFriendQueryOnlineResp& message) {
  return message.user_count() == 0 ? std::any() : FriendUtil::query_online(message);
}

const ReplyTable& replies() {
  using Entry = ReplyTable::Entry;
  static const ReplyTable table{
      Entry(FRIEND_ADD, FriendUtil::add).receipt(),
      Entry(FRIEND_DELETE, FriendUtil::_delete).receipt(),
      Entry(TEAM_CREATE, FriendUtil::create_team).receipt(),
      {FRIEND_FIND, FriendUtil::find},
      {FRIEND_LIST, FriendUtil::get_list},
      {BLACK_LIST, FriendUtil::get_black},
      {TEAM_LIST, FriendUtil::get_team},
      {QUERY_ONLINE, onlines},
  };
  return table;
}

// The server also tells of changes to the lists ("change_notify"); the next login notices them.
const NotifyTable& notices() {
  static const NotifyTable table{
      {IFriend::FRIEND_ADD_NOTIFY, IFriend::FRIEND_ADD_NOTIFY, FriendUtil::add_notify, limits::NOTICE_BYTES},
      {IFriend::FRIEND_ADD_ACK_NOTIFY, IFriend::FRIEND_ADD_ACK_NOTIFY, FriendUtil::add_ack_notify,
       limits::NOTICE_BYTES},
  };
  return table;
}

template <class Message>
void verify(const ServerReqBase& req, Message& message) {
  if (!req.vCodeSession.isNull()) message.set_vcode_session(bytesOfHex(req.vCodeSession));
  if (!req.vCodeInput.isNull()) message.set_vcode_ustring(req.vCodeInput.toStdString());
}

}  // namespace

void FriendManage::getBlack(const FriendGetBlackReq& req, const SocketCallback& callback, Args args) {
  request(CMD, BLACK_LIST, req, std::make_shared<CFriendGetblackReq>(), callback, std::move(args));
}

void FriendManage::setBlack(const FriendSetBlackReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendblackReq>();
  for (const QString& text : req.uids) {
    BlackUnit* const unit = message->add_black_infos();
    if (const auto uid = SocketUtil::stringToUint64(text)) unit->set_uid(*uid);
    unit->set_block_value(quint32(req.type));
  }
  request(CMD, BLACK_SET, req, message, callback, std::move(args));
}

void FriendManage::add(const FriendAddReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendAddReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_add_uid(*uid);
  message->set_tid(quint32(req.tid));
  if (!req.note.isNull()) message->set_note(req.note.toStdString());
  verify(req, *message);
  request(CMD, FRIEND_ADD, req, message, callback, std::move(args));
}

void FriendManage::addAck(const FriendAddAckReq& req, const SocketCallback& callback, Args args) {
  if (req.ackVal == FriendAddAckVal::VAL_BLACKADD) return trace("目前不能直接添加黑名单，请直接调用setBlack接口");
  auto message = std::make_shared<CFriendAddAckReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_to_uid(*uid);
  message->set_ack_val(quint32(req.ackVal));
  message->set_tid(quint32(req.tid));
  if (!req.rejectReason.isNull()) message->set_reject_reason(req.rejectReason.toStdString());
  request(CMD, FRIEND_ADD_ACK, req, message, callback, std::move(args));
}

void FriendManage::deleteFriend(const FriendDeleteReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendAddDeleteReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_del_uid(*uid);
  verify(req, *message);
  request(CMD, FRIEND_DELETE, req, message, callback, std::move(args));
}

void FriendManage::find(const FriendFindReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendFindReq>();
  verify(req, *message);
  message->set_findtype(req.findType);
  if (req.findType == FriendFindTypes::FRIEND_FIND_BY_USERNAME) {
    if (!req.account.isNull()) message->set_username(req.account.toStdString());
  } else if (req.findType == FriendFindTypes::FRIEND_FIND_BY_NICKNAME && !req.keytext.isEmpty()) {
    for (const QString& word : req.keytext) message->add_keytext(word.toStdString());
    message->set_pagenum(quint32(req.pagenum));
    message->set_pageoffset(quint32(req.pageoffset));
    message->set_sortmode(quint32(req.sortmode));
  } else {
    return;
  }
  request(CMD, FRIEND_FIND, req, message, callback, std::move(args));
}

void FriendManage::getTeam(const FriendGetTeamReq& req, const SocketCallback& callback, Args args) {
  request(CMD, TEAM_LIST, req, std::make_shared<CFriendGetTeamReq>(), callback, std::move(args));
}

void FriendManage::createTeam(const FriendCreateTeamReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendCreateTeamReq>();
  if (!req.name.isNull()) message->set_team_name(req.name.toStdString());
  request(CMD, TEAM_CREATE, req, message, callback, std::move(args));
}

void FriendManage::delTeam(const FriendDelTeamReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendDelTeamReq>();
  message->set_tid(quint32(req.tid));
  request(CMD, TEAM_DELETE, req, message, callback, std::move(args));
}

void FriendManage::mofifyTeam(const FriendMofifyTeamReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendModifyTeamReq>();
  message->set_tid(quint32(req.tid));
  if (!req.name.isNull()) message->set_team_name(req.name.toStdString());
  for (const QString& text : req.addUids)
    if (const auto uid = SocketUtil::stringToUint64(text)) message->add_add_uids(*uid);
  for (const QString& text : req.delUids)
    if (const auto uid = SocketUtil::stringToUint64(text)) message->add_del_uids(*uid);
  request(CMD, TEAM_UPDATA, req, message, callback, std::move(args));
}

void FriendManage::setInfo(const FriendSetInfoReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendInfoSetReq>();
  if (const auto uid = SocketUtil::stringToUint64(req.uid)) message->set_uid(*uid);
  if (!req.monicker.isNull()) message->set_monicker(req.monicker.toStdString());
  request(CMD, FRIEND_SET, req, message, callback, std::move(args));
}

void FriendManage::getList(const FriendGetListReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendGetListReq>();
  message->set_tid(quint32(req.tid));
  message->set_page_size(quint32(req.pageSize));
  message->set_page(quint32(req.page));
  request(CMD, FRIEND_LIST, req, message, callback, std::move(args));
}

void FriendManage::queryOnline(const FriendQueryOnLineReq& req, const SocketCallback& callback, Args args) {
  auto message = std::make_shared<CFriendQueryOnlineReq>();
  message->set_count(quint32(req.count));
  if (const auto uid = SocketUtil::stringToUint64(req.startUid)) message->set_start_uid(*uid);
  request(CMD, QUERY_ONLINE, req, message, callback, std::move(args));
}

bool FriendManage::receive(const ReqContextItem& item) {
  handOn(*this, item, replies(), notices());
  return true;
}

}  // namespace velmora
