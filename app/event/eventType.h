// The events of the game: what parts tell each other without knowing one another, and what each event
// carries.
//
// An event is named once, in the list below; its payload is checked by the compiler:
//
//     eventBus().dispatch(eventType::goto_city, 3);
//
// An event whose payload is NoPayload is dispatched without one.
#pragma once

#include <string_view>

struct NoPayload {};

template <typename Payload>
struct EventType {
    int id; // from 1 on, in the order of the list
    std::string_view name;
};

// ---- What the events carry: each is defined where it comes from, for those who send or hear it ----

struct BombsIgnited; // this and the next two are in app/game/boardEvents.h
struct SpecialScore;
struct ClickedCell;
struct BuildingPlace; // in app/models/city/cityRecords.h
struct GuideArgs;     // in app/config/guideConfig.h
struct EnteredLevel;  // this and the next two are in app/ui/mainEvents.h
struct FlyingStars;
struct OpenedFunction;
struct LatestVersionInfo; // in app/boot/assetUpdate.h
struct RemainStepWarning;

// ---- The list ----

// An event with another payload than `NoPayload` names it here. The order gives each event its number, and
// these are fixed, so a new one goes to the end.
#define QUORVELLA_EVENTS(EVENT)                                                                              \
    EVENT(msgservice_io_error, NoPayload)                                                                    \
    EVENT(music_status_change, NoPayload)                                                                    \
    EVENT(sound_status_change, NoPayload)                                                                    \
    EVENT(mail_change, NoPayload)                                                                            \
    EVENT(sign_in_change, NoPayload)                                                                         \
    EVENT(star_award_change, NoPayload)                                                                      \
    EVENT(newbie_gift_change, NoPayload)                                                                     \
    EVENT(get_update_prize, NoPayload)                                                                       \
    EVENT(infinite_mode_change, NoPayload)                                                                   \
    EVENT(receive_strength_change, NoPayload)                                                                \
    EVENT(get_latestversion_info, LatestVersionInfo)                                                         \
    EVENT(shop_config_update, NoPayload)                                                                     \
    EVENT(player_info_changed, NoPayload)                                                                    \
    EVENT(fresh_task_status, NoPayload)                                                                      \
    EVENT(taskreward_response_update, NoPayload)                                                             \
    EVENT(tasklist_response_handle, NoPayload)                                                               \
    EVENT(tasklist_networkfailed_handle, NoPayload)                                                          \
    EVENT(update_item_count, NoPayload)                                                                      \
    EVENT(update_max_strength, NoPayload)                                                                    \
    EVENT(update_gold_value, int)                                                                            \
    EVENT(update_silver_value, int)                                                                          \
    EVENT(update_strength_value, int)                                                                        \
    EVENT(private_gift_close_handle, NoPayload)                                                              \
    EVENT(notenough_strength_handle, NoPayload)                                                              \
    EVENT(pushgift_buysucc_handle, NoPayload)                                                                \
    EVENT(seconday_getsucc_handle, NoPayload)                                                                \
    EVENT(pushgift_response_handle, NoPayload)                                                               \
    EVENT(game_lose_handle, NoPayload)                                                                       \
    EVENT(sign_in_close_handle, NoPayload)                                                                   \
    EVENT(receive_strength_close_handle, NoPayload)                                                          \
    EVENT(can_sign_in_today_handle, NoPayload)                                                               \
    EVENT(switch_migupay_handle, NoPayload)                                                                  \
    EVENT(switch_oppopay_handle, NoPayload)                                                                  \
    EVENT(switch_meizupay_handle, NoPayload)                                                                 \
    EVENT(switch_varekpay_handle, NoPayload)                                                                 \
    EVENT(switch_migu_goldpage_handle, NoPayload)                                                            \
    EVENT(switch_oppo_goldpage_handle, NoPayload)                                                            \
    EVENT(switch_meizu_goldpage_handle, NoPayload)                                                           \
    EVENT(switch_varek_goldpage_handle, NoPayload)                                                           \
    EVENT(button_stars_changed, NoPayload)                                                                   \
    EVENT(ignite_bombs, BombsIgnited)                                                                        \
    EVENT(show_level_target_ended, NoPayload)                                                                \
    EVENT(normal_game_victory, NoPayload)                                                                    \
    EVENT(normal_game_failure, NoPayload)                                                                    \
    EVENT(show_special_score, SpecialScore)                                                                  \
    EVENT(start_drive_horse, NoPayload)                                                                      \
    EVENT(start_clear_element, ClickedCell)                                                                  \
    EVENT(init_normal, NoPayload)                                                                            \
    EVENT(remain_step_warning, RemainStepWarning)                                                            \
    EVENT(show_star_effect, NoPayload)                                                                       \
    EVENT(goto_city, int)                                                                                    \
    EVENT(enter_level, EnteredLevel)                                                                         \
    EVENT(change_city, int)                                                                                  \
    EVENT(building_complete, BuildingPlace)                                                                  \
    EVENT(start_building, BuildingPlace)                                                                     \
    EVENT(delay_building, BuildingPlace)                                                                     \
    EVENT(end_building, BuildingPlace)                                                                       \
    EVENT(update_buildingUI, BuildingPlace)                                                                  \
    EVENT(update_city_stars, NoPayload)                                                                      \
    EVENT(play_collectAni, NoPayload)                                                                        \
    EVENT(scrolling_city, bool)                                                                              \
    EVENT(check_open_function, OpenedFunction)                                                               \
    EVENT(scrolling_level_button, bool)                                                                      \
    EVENT(diary_change, NoPayload)                                                                           \
    EVENT(click_build_button, GuideArgs)                                                                     \
    EVENT(click_build_panel_icon, GuideArgs)                                                                 \
    EVENT(click_diary_button, GuideArgs)                                                                     \
    EVENT(click_diary_close_button, GuideArgs)                                                               \
    EVENT(click_build_complete_button, GuideArgs)                                                            \
    EVENT(click_gift_bubble_button, GuideArgs)                                                               \
    EVENT(click_five_level_one_panel_close_button, GuideArgs)                                                \
    EVENT(diary_award_count_change, NoPayload)                                                               \
    EVENT(add_star_to_build_button, NoPayload)                                                               \
    EVENT(star_fly_to_building, FlyingStars)                                                                 \
    EVENT(city_rebuilt, int)

namespace eventType {

enum class Id : int {
    NONE = 0,
#define QUORVELLA_EVENT_ID(name, Payload) name,
    QUORVELLA_EVENTS(QUORVELLA_EVENT_ID)
#undef QUORVELLA_EVENT_ID
        END
};

#define QUORVELLA_EVENT_TYPE(name, Payload)                                                                  \
    inline constexpr EventType<Payload> name{static_cast<int>(Id::name), #name};
QUORVELLA_EVENTS(QUORVELLA_EVENT_TYPE)
#undef QUORVELLA_EVENT_TYPE

} // namespace eventType
