/*
 * Registers the models, controllers and managers that deal with leads, and wires them together by
 * id. `with` names the bean to put into a field, and `on` ties an event to a method, so an event
 * reaches a controller, which opens a screen, and the controller's `model` field leads to the
 * object behind that screen. The ids are plain strings that the compiler can't check, so renaming
 * one means changing each place where it is used.
 */
#include "chat/ChatStartConfig.h"
#include "chat/leads/LeadEvents.h"
#include "chat/leads/answer/IntegrityHouseView.h"
#include "chat/leads/answer/ZhiNengTuiJianDetailsModel.h"
#include "chat/leads/answer/ZhiNengTuiJianDetailsView.h"
#include "chat/leads/conditions/RecommendSettingManager.h"
#include "chat/leads/conditions/RecommendSettingView.h"
#include "chat/leads/recommended/ZhiNengTuiJianListModel.h"
#include "chat/leads/recommended/ZhiNengTuiJianView.h"
#include "chat/leads/selected/YongHuTuiJianView.h"
#include "chat/leads/visitors/FangKeZuJiListModel.h"
#include "chat/leads/visitors/FangKeZuJiView.h"
#include "contacts/ContactEvents.h"
#include "events/ChatListEvent.h"
#include "events/SessionEvents.h"
#include "events/SettingsEvents.h"

namespace velmora {
namespace {

// Gives a model the three managers that the leads models share. `Model` must have public fields
// with these names. The entry is returned so that a caller can chain further fields or listeners
// to it.
template <class Model>
Configuration::Entry<Model> declareModel(Configuration& document, const QString& id) {
  return document.bean<Model>(id)
      .with(&Model::friendTempInfo, "friendTempInfoManager")
      .with(&Model::sqlManager, "sqlManager")
      .with(&Model::userInfoManager, "userInfoManager");
}

// Pairs one list view with its model: the view type selects the controller's template, and `show`
// must be an event without arguments, since showListView() is bound to it directly.
template <class List>
auto declareList(Configuration& document, const QString& id, const QString& model, const Event<>& show) {
  return document.bean<LeadListController<List>>(id)
      .with(&ScreenController::model, model)
      .on(show, &LeadListController<List>::showListView);
}

}  // namespace

void ChatStartConfig::declareLeads() {
  using namespace ChatListEvent;
  declareModel<WebMsgManager>(*this, "webMsgManager")
      .with(&WebMsgManager::notificationManager, "notificationExtentionManager")
      // A lower priority is called first. Listen before the chat manager fetches the messages that wait on the server.
      // Among these may be notices about customers, which would be lost without a listener.
      .on(IMEvent::START_LISTENER_AND_CHECK_DATA, &WebMsgManager::startWebMsgListener,
          BusListener::DEFAULT_PRIORITY - 1);

  declareModel<FangKeZuJiListModel>(*this, "fangKeZuJiListModel");
  declareList<FangKeZuJiView>(*this, "fangKeZuJiListController", "fangKeZuJiListModel", SHOW_FANGKEZUJI_LIST_VIEW);

  declareModel<YongHuTuiJianListModel>(*this, "yongHuTuiJianListModel");
  declareList<YongHuTuiJianView>(*this, "yongHuTuiJianListController", "yongHuTuiJianListModel",
                                 SHOW_YONGHUTUIJIAN_LIST_VIEW);

  // The two recommendation models also get the membership data. The details model uses it to
  // decide which of two listing requests to make.
  declareModel<ZhiNengTuiJianListModel>(*this, "zhiNengTuiJianListModel")
      .with(&ZhiNengTuiJianListModel::vipInfo, "vipUserInfo");
  declareList<ZhiNengTuiJianView>(*this, "zhiNengTuiJianListController", "zhiNengTuiJianListModel",
                                  SHOW_ZHINENGTUIJIAN_LIST_VIEW);

  // Gets the same "webMsgManager" bean that listens for notices above, because recommendations
  // sent through the site go out through it.
  declareModel<ZhiNengTuiJianDetailsModel>(*this, "zhiNengTuiJianDetailsModel")
      .with(&ZhiNengTuiJianDetailsModel::brokerManager, "vipBrokerManager")
      .with(&ZhiNengTuiJianDetailsModel::vipInfo, "vipUserInfo")
      .with(&ZhiNengTuiJianDetailsModel::webMsgManager, "webMsgManager");
  // One controller serves both screens that offer a listing. They share a base class, and their
  // requests are answered by the same model.
  bean<ZhiNengTuiJianDetailsController>("zhiNengTuiJianDetailsController")
      .with(&ScreenController::model, "zhiNengTuiJianDetailsModel")
      .on(SHOW_ZHINENGTUIJIAN_DETAILS_VIEW, &ZhiNengTuiJianDetailsController::showZNTJDetailsView)
      .on(IMEvent::SHOW_INTEGRITY_HOUSE_VIEW,
          &ScreenController::open<IntegrityHouseView, std::shared_ptr<ClientRecommendListData>>);

  bean<RecommendSettingManager>("recommendSettingManager")
      .with(&RecommendSettingManager::userInfoManager, "userInfoManager");
  // The settings have no separate model: the manager itself serves the requests to read and save
  // them, so it takes the model's place here.
  bean<ScreenController>("RecommendSettingViewController")
      .with(&ScreenController::model, "recommendSettingManager")
      .on(IMEvent::SHOW_RECOMMEND_SETTING_VIEW, &ScreenController::open<RecommendSettingView>);
}

}  // namespace velmora
