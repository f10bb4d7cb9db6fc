/*
 * Holds the texts that tell the user how a version check ended, and the keys under which update
 * steps are reported.
 */
#pragma once

namespace velmora {

namespace UpdateTexts {
inline constexpr char NEWEST[] = "您的客户端已经是最新版本。感谢您的使用和支持！";
inline constexpr char RECOMMENDED[] =
    "OrvaneVelmora发布了新的版本，包含更多给力功能。推荐您更新软件，感谢您的使用和支持！";
// Unlike RECOMMENDED, this text says that the app cannot be used until the update is installed.
inline constexpr char FORCED[] =
    "OrvaneVelmora客户端更新了底层协议，需安装更新后，才能继续使用。给您带来的不便，敬请谅解。";
inline constexpr char UNKNOWN[] = "检测新版本失败，请稍后再试";
}  // namespace UpdateTexts

// The keys of the usage reports about updates.
namespace UpdateReportType {
inline constexpr char UPDATE_POPUP[] = "update_popup";
inline constexpr char UPDATE_CANCEL[] = "update_cancel";
inline constexpr char UPDATE_RESTORE_ERROR[] = "update_restore_error";
inline constexpr char UPDATE_UNINSTALL[] = "update_uninstall";
inline constexpr char UPDATE_ERROR[] = "update_error";
}  // namespace UpdateReportType

}  // namespace velmora
