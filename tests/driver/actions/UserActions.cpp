/*
 * Lists changes that the demo merchants can make in the app, each with the road that leads to it
 * and a pattern for the text that proves it. Tests follow the roads, while Bookkeeper reads the
 * same rows to learn whether repeating a call does harm. Three rows need a particular state on the
 * server first, so they carry a function that changes the local server's world directly, without
 * going through the app. The roads depend on the demo data, since their steps name posts, jobs and
 * people by the texts on the screen.
 */
#include "driver/actions/UserActions.h"

#include "localserver/chat/ChatServer.h"
#include "localserver/chat/OrdersService.h"
#include "localserver/posts/Posts.h"
#include "localserver/zp/ResumeSales.h"

namespace velmora {
namespace {

using namespace demo;

// Prepares hire.buyresumepackage. Its road takes the same steps as that of hire.downloadresume up
// to the download icon, but must then meet 立即购买 instead of 下载简历. Both values are assigned, not
// added to, so a second run gives the same start.
void spendPoints(localserver::World& server) {
  using namespace localserver;
  // The result is dereferenced at once, so the world must already contain the demo recruiter.
  const Person& recruiter = *server.get<People>().find(demo::RECRUITER.uid);
  // No points may be left over, or the road could meet 下载简历 and never reach the purchase.
  server.get<ResumeSales>().pointsOf(recruiter) = {0, 0};
  // A fixed sum makes the start independent of what earlier actions have spent.
  server.get<Posts>().balance(recruiter, velmora::proto::vip::ACCOUNT_CASH) = 1000;
}

// Prepares friend.add_ack, whose road opens 系统消息 and then accepts a request. The request must come
// from the other side: in friend.add it is the broker who asks, which leaves the broker nothing to
// accept.
void askToBeFriends(localserver::World& server) {
  server.get<localserver::ChatServer>().friends.ask(CAO_YING, BROKER.uid, "您好");
}

// Prepares orders.rush, whose road opens 小林找房 in the message list and answers there. The order
// must therefore be on the server before the second step. LIN must be among the server's people,
// since the result of find is dereferenced at once.
void orderHouse(localserver::World& server) {
  server.get<localserver::OrdersService>().release(*server.get<localserver::People>().find(LIN), 2500);
}

}  // namespace

// Bookkeeper finds a row only by the whole call name, and one row that adds something makes the
// name harmful for all its rows. For example, hire.dooptimized is USUAL for 刷新 but HARMLESS for
// 设置精品, so isHarmless() returns false, and Bookkeeper excuses the second only by its type=2. A row
// without a pattern is proved by 成功, and one without a manner is USUAL, so its repetition counts
// as harmful. Values are positional: a row with `prepare` must also write the manner and `closes`,
// even where they equal the defaults, as hire.buyresumepackage does.
const std::vector<UserAction> USER_ACTIONS = {
    // The estate agent
    {"/promote", BROKER, "租房管理 > 国贸建外SOHO 一居室 > 优先推送 > 3天", "优先推送成功"},
    {"/promote", BROKER, "租房管理 > 批量推送 > 国贸建外SOHO 一居室 > 确认推送 > 3天", "^[1-9]条推送成功|优先推送成功"},
    {"/cancelpromote", BROKER, "租房管理 > 国贸建外SOHO 两居室 > 优先推送 > 确定", "取消优先推送设置成功",
     UserAction::HARMLESS},
    {"/refresh", BROKER, "租房管理 > 国贸建外SOHO 两居室 > 刷新", "刷新成功"},
    {"/delete/", BROKER, "租房管理 > 国贸建外SOHO 一居室 > 删除房源 > 确定", "删除成功", UserAction::HARMLESS},
    {"vip.fangchan_post_operator", BROKER, "租房管理 > 国贸建外SOHO 一居室 > 诚信房源 > 确定", "成功",
     UserAction::HARMLESS},
    {"/addbid", BROKER, "租房管理 > 国贸建外SOHO 一居室 > 新增竞价 > 双井", "竞价申请成功|双井竞价"},
    {"/dobid", BROKER, "租房管理 > 双井富力城 两居室 > 国贸竞价 > 金额（元） = 10 > 提交", "出价(成功|已提交)"},
    {"/dobid", BROKER, "租房管理 > 双井富力城 两居室 > 第3名 > 12+ = 4.5 > 提交", "出价(成功|已提交)"},
    {"/house/gethouse", BROKER, "抢房源 > 赶紧抢> # 0", "联系业主|抢.*成功"},
    {"sign.sign_in", BROKER, "小区签到 > 立即签到 # 0", "签到成功", UserAction::HARMLESS},
    {"/business/top/topcommit", BROKER, "租房管理 > 国贸建外SOHO 一居室 > 置顶 > 确认置顶", "设置置顶成功"},
    {"/business/top/topcommit", BROKER, "租房管理 > 双井富力城 一居室 > 置顶 > 延长置顶 > 确认置顶", "设置置顶成功"},
    {"/business/top/topcommit", BROKER, "租房管理 > 国贸建外SOHO 一居室 > 置顶 > 计划置顶 > 确认置顶", "设置置顶成功"},
    {"/business/top/canceltop", BROKER,
     "租房管理 > 在线推广 > 筛选 > 置顶 # 0 > 双井富力城 一居室 > 置顶 > 取消置顶 > 确定", "取消置顶成功",
     UserAction::HARMLESS},
    {"/business/coupon/add", BROKER,
     "租房管理 > 国贸建外SOHO 一居室 > 置顶 > 使用优惠劵 > 请输入优惠劵密码 = VLM1234 > 添加", "10元|成功",
     UserAction::HARMLESS},
    {"/business/advt/commitadvt", BROKER,
     "租房管理 > 国贸建外SOHO 一居室 > 智能推广 > 添加照片 > 从相册选择 > 马上推广", "(操作|修改|设置)成功"},
    {"/business/advt/commitadvt", BROKER, "租房管理 > 双井富力城 一居室 > 智能推广 > 每日预算 = 30 > 完成修改",
     "(操作|修改|设置)成功"},
    {"/business/advt/commitadvt", BROKER,
     "租房管理 > 双井富力城 一居室 > 智能推广 > 使用优惠劵 > 2.5元 > 确定 > 完成修改", "(操作|修改|设置)成功"},
    {"/business/advt/updatestate", BROKER,
     "租房管理 > 在线推广 > 筛选 > 智能推广 # 0 > 双井富力城 一居室 > 智能推广 > ToggleSwitch",
     "推广已(暂停|开启)|操作成功", UserAction::HARMLESS},
    {"orders.rush", BROKER, "消息 > 小林找房 > TextField = 我有合适的房子 > 发送", "应答成功|已应答",
     UserAction::MESSAGE, false, orderHouse},
    {"friend.add", BROKER,
     "消息 > 添加 > 请输入对方的用户名 = caoying_cy > 搜索 > rightArrow.png > 好 > 自我介绍: = 您好 > 确定",
     "等待|已发送|成功", UserAction::HARMLESS},
    {"friend.add_ack", BROKER, "消息 > 系统消息 > 曹颖 > 同意并添加", "已经同意并添加|请求成功", UserAction::HARMLESS,
     false, askToBeFriends},
    // Actions that do not belong to one trade. Each is tested with one merchant.
    {"/service/fabu/velmora", OTHER,
     "发布 > 房产 > 合租 > 北京 # 0 > 请选择卧室 > 确定 > 面积: = 18 > 租金: = 2930 > 发布", "发布成功"},
    {"/external/velmorarefresh/", OTHER, "desk/post.png > 刷新 # 0 > 确定", "刷新(信息)?成功"},
    {"/leavewordsubmit/", OTHER, "设置 > 意见反馈 > IMTextArea = 希望职位可以一次全部刷新，谢谢 > 提交", "信息已提交",
     UserAction::WORDLESS},
    {"/logreport/up", SHOP,
     "设置 > 好友邀请 > 我是被邀请来的 > 请输入邀请人的手机号 = 13800001005 > 请输入您的手机号 = 13800001004 > 提交",
     "提交成功", UserAction::WORDLESS},
    {"/myapi/infodeletep/", OTHER, "desk/post.png > 八成新实木书桌 > 删除 > 确定", "删除成功", UserAction::HARMLESS},
    // The car dealer
    {"ershouche.post_operator", DEALER, "车源管理 > 2019年 两厢轿车 > 优先推送 > 3天"},
    {"ershouche.post_operator", DEALER, "车源管理 > 推送中 # 0 > 优先推送 > 确定", "^(“.*”)?取消推送$",
     UserAction::HARMLESS},
    {"ershouche.post_operator", DEALER, "车源管理 > 2019年 两厢轿车 > 刷新 @ 刷新车源 > 确定", "刷新成功"},
    {"/ershouche/jqjs/refresh", DEALER, "急求急售 > 管理急求 > 刷新 # 0", "刷新成功"},
    {"/ershouche/jqjs/del", DEALER, "急求急售 > 管理急求 > 删除 # 0", "删除成功", UserAction::HARMLESS},
    {"vip.submit_to_cpc", DEALER,
     "车源管理 > 2019年 两厢轿车 > 精准推广 > 添加城市 > 广州 > 我已阅读并同意 > 确定推广"},
    {"vip.update_cpc_info", DEALER,
     "车源管理 > 精准推广 > 使用中 # 0 > 精准推广 > 修改 > 每日预算 = 30 > 我已阅读并同意 > 确定推广", "操作成功"},
    {"vip.stop_cpc", DEALER, "车源管理 > 精准推广 > 使用中 # 0 > 精准推广 > 暂停", "暂停中|成功", UserAction::HARMLESS},
    {"vip.begin_cpc", DEALER, "车源管理 > 精准推广 > 暂停中 # 0 > 精准推广 > 开启精准", "成功", UserAction::HARMLESS,
     true},
    {"vip.delete_cpc", DEALER, "车源管理 > 精准推广 > 使用中 # 0 > 精准推广 > 删除推广 > 确定", "未使用|成功",
     UserAction::HARMLESS},
    {"/ershouche/fastpost", DEALER,
     "急求急售 > 发布急求 > 发布急求 > 联系人 = 黄志强 > 手机号码 = 13800001003 > 发布城市 > 确定 > "
     "IMTextArea = 急求三年内的碧涛潮生 > 发布",
     "信息正在审核中"},
    {"/ershouche/transitpost", DEALER,
     "车源管理 > 发布 > 二手车 > 请选择车辆品牌 > 碧涛 > 请选择车系 > 潮生 > "
     "请选择车型 > 舒适型 > 请选择颜色 > 色 # 1 > 请选择上牌时间 > 确定 > 请填写里程 = 4.2 > "
     "请填写售价 = 15.83 > 添加照片 > 从相册选择 > 补充说明 = 个人一手车，全程4S店保养，支持第三方检测。 > 发布 # 0",
     "发布成功"},
    {"/ershouche/transitpost", DEALER, "车源管理 > 2019年 两厢轿车 > 修改 > 售价: = 7.9 > 保存修改", "修改信息成功",
     UserAction::HARMLESS},
    // The shop
    {"/external/velmorarefresh/", SHOP, "管理 > [搬家]景田 > 刷新", "刷新成功"},
    {"/yellowpage/transimit/sellercomfirm", SHOP, "确认 # 0", "确认成功", UserAction::HARMLESS},
    {"/yellowpage/transimit/sellerrefuse", SHOP, "预约订单 # 0 > 拒绝预约 > 确定", "拒绝成功", UserAction::HARMLESS},
    {"/yellowpage/transimit/sellerreply", SHOP, "我的评价 > 布艺沙发 > TextField = 欢迎再来 > 提交", "我的回复|成功"},
    {"/yellowpage/transimit/sellerreply", SHOP, "我的评价 > 挂式空调清洗 > TextField = 谢谢您再来 > 提交",
     "我的回复|成功"},
    // The recruiter
    {"hire.publishjob", RECRUITER,
     "管理 > 职位管理 > 发布 > 发布其他职位 > 职位名称： = 夜班收银员 > 薪资水平： > 5000-8000 > 立即发布", "发布成功"},
    {"hire.batchpublishjob", RECRUITER, "管理 > 职位管理 > 发布 > 服务员 > 立即发布", "发布成功"},
    {"hire.modifyjob", RECRUITER, "管理 > 职位管理 > 陆家嘴店 服务员 > 修改 > 职位名称： = 前台接待 > 保存修改",
     "修改成功", UserAction::HARMLESS},
    {"hire.dooptimized", RECRUITER, "管理 > 职位管理 > 陆家嘴店 服务员 > 刷新", "刷新成功"},
    {"hire.cancelpromotion", RECRUITER,
     "管理 > 职位管理 > 职位类型 > 精品 > 职位状态 > 显示中 > 浏览 # 0 > 下架 > 确定", "成功", UserAction::HARMLESS},
    {"hire.dooptimized", RECRUITER, "管理 > 职位管理 > 陆家嘴店 服务员 > 设置精品", "设置精品职位成功",
     UserAction::HARMLESS},
    {"hire.close", RECRUITER, "管理 > 职位管理 > 陆家嘴店 服务员 > 关闭 > 确定", "成功|已关闭", UserAction::HARMLESS},
    {"hire.batchdooptimized", RECRUITER, "管理 > 一键优化", "优化完成|已为您优化", UserAction::WATCHED},
    {"hire.setcominfo", RECRUITER, "设置 > 账号: > 公司规模 > 50-99人 > 保存", "保存成功", UserAction::HARMLESS, true},
    {"hire.pushresume", RECRUITER, "管理 > 简历搜索 > 收银员 > 最近职位：收银员 # 0 > 邀请投递", "邀请成功|已邀请"},
    {"hire.downloadresume", RECRUITER, "管理 > 简历搜索 > 收银员 > download_normal.png # 0 > 下载简历",
     "下载(简历)?成功", UserAction::HARMLESS},
    {"hire.delresume", RECRUITER, "管理 > 简历管理 > 张伟强 > 删除 > 确定", "删除成功", UserAction::HARMLESS, true},
    {"hire.pushjobseekerlist", RECRUITER, "推荐求职者 > 发送邀请", "收到邀请|已发送邀请"},
    {"hire.buyresumepackage", RECRUITER, "管理 > 简历搜索 > 收银员 > download_normal.png # 0 > 立即购买", "购买.*成功",
     UserAction::USUAL, false, spendPoints},
    {"hire.positionrecover", RECRUITER, "管理 > 职位管理 > 职位状态 > 未显示 > 已关闭 # 0 > 恢复 > 确定", "成功",
     UserAction::HARMLESS},
    {"hire.getresumefree", RECRUITER, "招聘小助手", "立即搜索简历|领取简历成功", UserAction::HARMLESS},
};

}  // namespace velmora
