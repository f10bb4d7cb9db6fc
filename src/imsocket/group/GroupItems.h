#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests, answers and notifications of the "group" service about groups and their settings. Ids are decimal texts.

struct OfGroup : ServerReqBase {
  QString gid;

  void fields(Wire& wire) { wire("gid", gid); }
};

struct GroupSettings {
  QString name;
  QString board;
  QString introd;
  QString classType;
  int auth = 0;

  void fields(Wire& wire) {
    wire("gname", name);
    wire("gboard", board);
    wire("gintrod", introd);
    wire("gclass", classType);
    wire("gauth", auth);
  }
};

struct GroupCreateReq : ServerReqBase, GroupSettings {};

struct GroupCreateResp : ServerRespBase {
  QString gId;

  void fields(Wire& wire) { wire("gid", gId); }
};

struct GroupTransferReq : ServerReqBase {
  QString gid;
  QString toUid;

  void fields(Wire& wire) { wire("gid", gid)("to_uid", toUid); }
};

struct GroupTransferResp : ServerRespBase {};

struct GroupDisbandReq : OfGroup {};

struct GroupDisbandResp : ServerRespBase {};

struct GroupFindReq : OfGroup {};

struct GroupFindResp : ServerRespBase {
  QString gid;
  QString name;
  QString introd;
  QString classType;
  QString createUid;
  int auth = 0;

  void fields(Wire& wire) {
    if (!wire.has("gid")) return;
    wire("gid", gid);
    wire("gname", name);
    wire("gintrod", introd);
    wire("gclass", classType);
    wire("guid", createUid);
    wire("gauth", auth);
  }
};

struct GroupGetListReq : ServerReqBase {};

struct GroupInfo {
  QString gid;
  QString name;
  QString lastMsgId;
  QString remark;  // the user's own remark on the group

  void fields(Wire& wire) { wire("gid", gid)("gname", name)("msgid", lastMsgId)("gremark", remark); }
};

struct GroupGetListResp {
  QList<GroupInfo> gList;

  void fields(Wire& wire) { wire("user_group_infos", gList); }
};

struct GroupGetInfoReq : OfGroup {};

// All fields are empty if the server refused the request.
struct GroupGetInfoResp : GroupSettings {
  QString gid;
  QString createUserUid;

  void fields(Wire& wire) {
    if (!wire.succeeded()) return;
    GroupSettings::fields(wire);
    wire("gid", gid)("guid", createUserUid);
  }
};

struct GroupSetInfoReq : ServerReqBase, GroupSettings {
  QString gid;

  void fields(Wire& wire) {
    GroupSettings::fields(wire);
    wire("gid", gid);
  }
};

struct GroupSetInfoResp : ServerRespBase {};

struct GroupSetSelfInfoReq : ServerReqBase {
  QString gid;
  QString remark;

  void fields(Wire& wire) { wire("gid", gid)("gremark", remark); }
};

struct GroupSetSelfInfoResp : ServerRespBase {};

struct GroupGetGClassListReq : ServerReqBase {};

struct GroupGetGclassListResp {
  QList<QString> gClass;

  void fields(Wire& wire) { wire("gclass", gClass); }
};

struct GroupInfoChangeNotify {
  QString gid;
  int type = 0;
  QString fromUid;
  QString toUid;

  void fields(Wire& wire) { wire("gid", gid)("type", type)("from_uid", fromUid)("to_uid", toUid); }
};

}  // namespace velmora
