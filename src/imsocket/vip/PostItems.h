#pragma once

#include "imsocket/client/Wire.h"

namespace velmora {

// Requests and answers of the "vip" service about the merchant's own posts. The first page is 1.

namespace EConstGetFangChanPostListTypes {
enum : int { GET_ANGCHAN_REPERTORY_POST_LIST = 1, GET_ANGCHAN_PUSH_POST_LIST = 2 };
}

namespace FangChanPostOpType {
enum : int { OP_REFRESH = 1, OP_SET = 2, OP_CANCLE = 3 };
}

// The members that PostInfo and FangChanPostInfo have in common.
struct ListedPost {
  QString title;
  QString postUrl = "";
  QString post_pc_url;
  QList<QString> pic_url;
  int cate_id = 0;
  QString area;  // the district
  QString business_area;
  int yesterdayVisitCount = 0;
  int refresh_enable = 0;  // here and in the next three, 0 means yes
  int delete_enable = 0;
  int push_enable = 0;
  int calcel_push_enable = 0;

  void fields(Wire& wire) {
    wire("title", title);
    wire("post_url", postUrl);
    wire("post_pc_url", post_pc_url);
    wire("pic_url", pic_url);
    wire("cate_id", cate_id);
    wire("area", area);
    wire("business_area", business_area);
    wire("yesterday_visit_count", yesterdayVisitCount);
    wire("refresh_enable", refresh_enable);
    wire("delete_enable", delete_enable);
    wire("push_enable", push_enable);
    wire("calcel_push_enable", calcel_push_enable);
  }
};

struct PostInfo : ListedPost {
  QString postId;
  qint64 time = 0;  // when it was published or last refreshed, in seconds since 1970
  int state = 0;
  int vip_post = 0;  // 0 if the merchant's paid membership covers the post
  QString cate_name;

  void fields(Wire& wire) {
    ListedPost::fields(wire);
    wire("postid", postId);
    wire("add_time", time);
    wire("state", state);
    wire("vip_post", vip_post);
    wire("cate_name", cate_name);
  }
};

struct GetPostListReq : ServerReqBase {
  QList<quint32> cateID;  // if empty, all categories
  int pageNum = 0;
  int pageSize = 0;
  QList<int> state;

  void fields(Wire& wire) {
    wire("cateid", cateID);
    wire("pagenum", pageNum);
    wire("pagesize", pageSize);
    wire("state", state);
  }
};

struct GetPostListResp : ServerRespBase {
  QList<PostInfo> postList;

  void fields(Wire& wire) { wire("post_list", postList); }
};

struct GetFreeRefreshCountReq : ServerReqBase {
  QString post_id;
  QByteArray cookie;  // the passport cookie

  void fields(Wire& wire) { wire("post_id", post_id)("cookie", cookie); }
};

struct GetFreeRefreshCountResp : ServerRespBase {
  quint32 remain_count = 0;
  quint32 cost = 0;

  void fields(Wire& wire) { wire("remain_count", remain_count)("cost", cost); }
};

struct GetCrmPostListReq : ServerReqBase {
  quint32 qrn_father_type = 0;
  quint32 pagenum = 0;
  quint32 pagesize = 0;

  void fields(Wire& wire) {
    wire("qrn_father_type", qrn_father_type);
    wire("pagenum", pagenum);
    wire("pagesize", pagesize);
  }
};

// A post as it is offered to a customer by SMS.
struct CrmPostInfo {
  QString title;
  QString url;

  void fields(Wire& wire) { wire("title", title)("url", url); }
};

struct GetCrmPostListResp : ServerRespBase {
  static constexpr bool LACKS_BODY_WHEN_EMPTY = true;
  QList<CrmPostInfo> post_list;

  void fields(Wire& wire) { wire("post_list", post_list); }
};

// How often a listing was refreshed in one of the merchant's lists: that of the pushed listings (QRN_PUSH), or of those
// marked as genuine (QRN_REALHOUSE) or as tax-free (QRN_FREETAX). The server sends one for each of these lists that the
// listing is in.
struct RefreshCount {
  int qrn_type = 0;
  int refresh_count = 0;

  void fields(Wire& wire) { wire("qrn_type", qrn_type)("refresh_count", refresh_count); }
};

struct FangChanPostInfo : ListedPost {
  QString postid;
  qint64 addTime = 0;  // when it was published or last refreshed, in seconds since 1970
  QString houseType;
  QString price;
  QString village;
  int todayRefreshCount = 0;
  int refresh_count = 0;                  // refreshes in the requested list only, such as that of the pushed listings
  QList<RefreshCount> new_refresh_count;  // refreshes by QRNType; only sent if get_refresh_count was true
  bool real_hourse = false;
  bool freetax_hourse = false;
  bool push_hourse = false;

  void fields(Wire& wire) {
    ListedPost::fields(wire);
    wire("postid", postid);
    wire("add_time", addTime);
    wire("house_type", houseType);
    wire("price", price);
    wire("village", village);
    wire("today_refresh_count", todayRefreshCount);
    wire("refresh_count", refresh_count);
    wire("new_refresh_count", new_refresh_count);
    wire("real_hourse", real_hourse);
    wire("freetax_hourse", freetax_hourse);
    wire("push_hourse", push_hourse);
  }
};

// Requests a page of the merchant's house listings:
// - with `productid` (a paid product, such as the house membership) and `type`: all listings under this product, or
//   only the pushed ones
// - with `qrn_type`: the listings that are marked as genuine (QRN_REALHOUSE) or as tax-free (QRN_FREETAX)
struct VipFangChanGetPostListReq : ServerReqBase {
  int type = 0;  // EConstGetFangChanPostListTypes; 0 for the listings with a mark
  QString productid;
  int qrn_type = 0;  // QRN_REALHOUSE or QRN_FREETAX for the listings with that mark, else 0
  QList<quint32> cateID;
  int pageNum = 0;
  int pageSize = 0;

  void fields(Wire& wire) {
    if (type != 0) wire("type", type);
    if (!productid.isEmpty()) wire("productid", productid);
    wire("qrn_type", qrn_type);
    wire("cateid", cateID);
    wire("pagenum", pageNum);
    wire("pagesize", pageSize);
  }
};

struct VipFangChanGetPostListResp : ServerRespBase {
  QList<FangChanPostInfo> postList;

  void fields(Wire& wire) {
    wire("post_list", postList);
    for (FangChanPostInfo& post : postList) post.new_refresh_count.clear();
  }
};

struct GetFangChanPostInfoReq : ServerReqBase {
  QList<QString> post_id;
  bool get_refresh_count = false;

  void fields(Wire& wire) {
    wire("post_id", post_id);
    if (get_refresh_count) wire("get_refresh_count", get_refresh_count);
  }
};

struct GetFangChanPostInfoResp : ServerRespBase {
  QList<FangChanPostInfo> post_infos;

  void fields(Wire& wire) {
    wire("post_infos", post_infos);
    for (FangChanPostInfo& post : post_infos) {
      post.refresh_count = 0;
      post.area = post.business_area = QString();
    }
  }
};

struct OperatorFangChanPostReq : ServerReqBase {
  QString post_id;
  int qrn_type = 0;
  int op_type = 0;  // FangChanPostOpType
  int city_id = 0;
  int cate_id = 0;
  QString username;
  QString passwd;

  void fields(Wire& wire) {
    wire("post_id", post_id);
    wire("qrn_type", qrn_type);
    wire("op_type", op_type);
    wire("city_id", city_id);
    wire("cate_id", cate_id);
    wire("username", username);
    wire("passwd", passwd);
  }
};

struct OperatorFangChanPostResp : ServerRespBase {
  QString error_msg;
  int balance = 0;
  int error_code = 0;  // 0 if the operation succeeded

  void fields(Wire& wire) {
    wire("error_msg", error_msg);
    wire("balance", balance);
    wire("error_code", error_code);
  }
};

struct GetFangChanPostTypeCountReq : ServerReqBase {
  int qrn_type = 0;
  int city_id = 0;
  int cate_id = 0;

  void fields(Wire& wire) { wire("qrn_type", qrn_type)("city_id", city_id)("cate_id", cate_id); }
};

struct GetFangChanPostTypeCountResp : ServerRespBase {
  int count = 0;

  void fields(Wire& wire) { wire("count", count); }
};

}  // namespace velmora
