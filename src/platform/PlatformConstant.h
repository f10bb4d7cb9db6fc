#pragma once

namespace velmora {

// The names of platforms, network types and events, for the device services and the code that uses them.
struct PlatformConstant {
  static constexpr char ENTENTIONID[] = "AndroidExtention";
  static constexpr char TYPE_ANDROID[] = "android";
  static constexpr char TYPE_IOS[] = "ios";

  static constexpr char WIFI[] = "WIFI";
  static constexpr char MOBILE[] = "mobile";
  static constexpr char NETWORKNONE[] = "networkNone";

  // Values for NotificationVo, and the sound of a notification. If a shown notification is updated, the alertPolicy
  // EACH_NOTIFICATION plays the sound again, and FIRST_NOTIFICATION does not.
  static constexpr char EACH_NOTIFICATION[] = "eachNotification";
  static constexpr char FIRST_NOTIFICATION[] = "firstNotification";
  static constexpr char LOGO[] = "logo";
  static constexpr char SOUND_FILE_PATH[] = "../res/sound/msg.mp3";

  // Event types.
  static constexpr char ALARM_ONTIME[] = "alarm_ontime";
  static constexpr char PLAYER_STATE[] = "PLAYER_COMPLETE";
  static constexpr char RECORD_AMPLITUDE[] = "RECORD_AMPLITUDE";
  static constexpr char NOTIFICATION_ACTION[] = "notificationAction";
  static constexpr char GET_ADDRESS_COMPLETE[] = "getAddressComplete";
  static constexpr char GET_HISTORYCALL_COMPLETE[] = "getHistoryCallComplete";
  static constexpr char GET_LOCATION_COMPLETE[] = "locationComplete";
};

}  // namespace velmora
