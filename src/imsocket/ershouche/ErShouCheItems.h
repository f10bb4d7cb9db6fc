#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "ershouche" service, about a car dealer's own posts. A `qrn_type` is the product that the
// dealer's membership contains (a QRNType). A `cookie` is the merchant's passport cookie.

// The lists of a car dealer's posts: on display, refreshed, with a priority push, and promoted per click.
namespace EConstErShouCheGetPostType {
enum : int { GET_ERSHOUCHE_ALL = 1, GET_ERSHOUCHE_REFRESH = 2, GET_ERSHOUCHE_PRIORITY = 3, GET_ERSHOUCHE_ACCURATE = 4 };
}

namespace ConstErShouChePostOpType {
enum : int { ERSHOUCHE_OP_REFRESH = 1, ERSHOUCHE_OP_PUSH = 2, ERSHOUCHE_OP_CANCEL_PUSH = 3 };
}

struct ErShouCheGetPostCountReq : ServerReqBase {
  int qrn_type = 0;
  QList<int> post_type;  // EConstErShouCheGetPostType
  QByteArray cookie;

  void fields(Wire& wire) { wire("qrn_type", qrn_type)("post_type", post_type)("cookie", cookie); }
};

struct PostCount {
  int post_type = 0;
  quint32 count = 0;

  void fields(Wire& wire) { wire("post_type", post_type)("count", count); }
};

struct ErShouCheGetPostCountResp : ServerRespBase {
  QList<PostCount> post_count;

  void fields(Wire& wire) { wire("post_count", post_count); }
};

struct ErShouCheGetPostListReq : ServerReqBase {
  int post_type = 0;
  int qrn_type = 0;
  int pagenum = 0;  // the first page is 1
  int pagesize = 0;
  QByteArray cookie;

  void fields(Wire& wire) {
    wire("post_type", post_type);
    wire("qrn_type", qrn_type);
    wire("pagenum", pagenum);
    wire("pagesize", pagesize);
    wire("cookie", cookie);
  }
};

struct ErShouChePostInfo {
  QString postid;
  QString title;
  qint64 add_time = 0;  // seconds since 1970
  QString price;
  QString color;
  QString rundistance;
  QString register_time;
  quint32 visit_count = 0;
  qint64 update_time = 0;
  bool is_push = false;
  QString m_url;
  QString pic_url;

  void fields(Wire& wire) {
    wire("postid", postid);
    wire("title", title);
    wire("add_time", add_time);
    wire("price", price);
    wire("color", color);
    wire("rundistance", rundistance);
    wire("register_time", register_time);
    wire("visit_count", visit_count);
    wire("update_time", update_time);
    wire("is_push", is_push);
    wire("m_url", m_url);
    wire("pic_url", pic_url);
  }
};

struct ErShouCheGetPostListResp : ServerRespBase {
  QList<ErShouChePostInfo> post_info;

  void fields(Wire& wire) { wire("post_info", post_info); }
};

struct ErShouCheGetFreeCountReq : ServerReqBase {
  int qrn_type = 0;
  quint32 city_id = 0;
  quint32 identify = 0;  // 1 if the dealer publishes the post as a member, otherwise 0

  void fields(Wire& wire) { wire("qrn_type", qrn_type)("city_id", city_id)("identify", identify); }
};

struct ErShouCheGetFreeCountResp : ServerRespBase {
  quint32 count = 0;  // posts that can still be published free of charge
  quint32 cost = 0;   // price of each further post, in yuan

  void fields(Wire& wire) { wire("count", count)("cost", cost); }
};

struct ErShouChePostOperatorReq : ServerReqBase {
  QString post_id;
  quint32 qrn_type = 0;
  quint32 op_type = 0;  // ConstErShouChePostOpType
  quint32 push_days = 0;
  QString cookie;

  void fields(Wire& wire) {
    wire("post_id", post_id);
    wire("qrn_type", qrn_type);
    wire("op_type", op_type);
    wire("push_days", push_days);
    wire("cookie", cookie);
  }
};

struct ErShouChePostOperatorResp : ServerRespBase {
  QString data;  // the result, as JSON

  void fields(Wire& wire) { wire("data", data); }
};

}  // namespace velmora
