/*
 * Checks the exact events that the analytics manager builds. A table pairs a call with the text of
 * the event it must send, and one test runs down it. A call enters `CorvaneAnalyticsManager`,
 * comes out at the overridden `RecordCustomEvent` of `RawEvents`, and becomes typed text in
 * `Take`, which also empties the recorder. The other tests cover what depends on settings or time:
 * sampling, the limit on repeated load times, the turn of the day and the list of menu tiles.
 * Player, settings and clock are shared state that the calls read, so they must be set up first.
 */
#include "game/CasinoGameLoadEnum.h"
#include "tests/game/analytics/AnalyticsTest.h"

namespace Com::Velquor::Corvane {
namespace {

using enum LoyaltyRewardBookingTypeEnum;

// The rows can use this without a capture because it lives at namespace scope. A local variable
// would need a capture, and the lambda could then no longer become a function pointer. The events
// carry the name 'ScorchPepperSlots', not the shorter form passed here.
const auto game = GameOf("ScorchPepper");
// Gives the bare `true` at the end of a row a readable name. A row without it falls back to the
// default of `isLogged`.
constexpr bool Logged = true;
// In the quest item rows this is compared with an empty summary: here the id, type and win type
// are sent as 's', 'Gold' and 'Big', while `{}` must give a null id and 'N/A' for the other two.
const ScratcherSummary scratcher{"s", "Gold", "Big"};
// Two admins are listed so that the rows show which one is sent: `clan_admin='boss'`, the first.
// The creation row differs and names the current player, 'p1'. With 5 members and a share of 1000,
// the revenue share row expects a total of 4000, which is 1000 * (5 - 1).
const ClanSummary clan{"c", "Owls", 3, 40, true, List<std::string>{"boss", "deputy"}, 5};
// The eight numbers differ, so two swapped fields would change the text. Coins are 1, the
// scratchers from bronze to diamond are 2 to 6, VIP points are 7 and gems are 8.
const RewardTotals rewards{1, 2, 3, 4, 5, 6, 7, 8};
// Only three star counts are given, although the events have five star keys: the missing ones must
// still be sent, as 0. The number of cards owned is not a field here but the sum of the counts, 5
// + 6 + 7 = 18.
const CardCollectionProgress cards{"e", 1, 2, 3, 4, {5, 6, 7}, true};
// A buffet has only a check-in date and a gem cost. Its event therefore has no check-out, nights,
// room or hotel keys, and no cost before discount.
const BuffetBookingSummary buffet{1, 2};
// The cost of 800 is the price after the loyalty discount. The events also report the price before
// it, which depends on the VIP status that the test sets up, so this number and that discount must
// be changed together.
const RoomBookingSummary room{"in", "out", 2, 800, "r", "h"};

// One row of the table. The fields are filled by position, so a new field belongs at the end, with
// a default, or the existing rows would have to change.
struct Operation {
    // A plain function pointer, so only a lambda without captures fits. It takes the base class,
    // and the event still reaches `RawEvents` because `RecordCustomEvent` is virtual.
    void (*call)(CorvaneAnalyticsManager&);
    // The text as `Take` writes it: the event name, then `key=value` pairs in the order in which
    // they were added. The form of a value shows its type, so 1, 1L and '1' are three different
    // results. Long texts are split into adjacent literals, which join without a separator, so the
    // space between two pairs has to stand inside one of the pieces.
    const char* event;
    // Leaving this out is a check too: the operation must then write no "Custom Event " message at
    // all.
    bool isLogged = false;
};

// Wraps a method call in a lambda, so the arguments are evaluated when the row runs and not when
// the table is built. That is after the test has set the high roller state and the VIP status.
#define CALL(...) [](CorvaneAnalyticsManager& analytics) { analytics.__VA_ARGS__; }

// Some values come from the fixture, not from the call. `days_in_game=3` follows from a player
// created 73 hours ago, which is 3 whole days and 1 hour, and `payments_til_date=1000L` from the
// player's total payments. `clan_creation_unix_time=1768478400L` needs a clock that stands at
// 12:00 UTC on 15 January 2026. An empty clan leaves out the clan keys, and a load source of
// `None` leaves out `source`. In the sync error row, `PlayerSecret` must be gone from the server's
// JSON, and the client's unfinished JSON must become null instead of being sent as it is.
const Operation catalogue[] = {
    // Gameplay
    {CALL(RecordSpinLootDrop("g", game, 1, "Coins", 2, {}, "h", true)),
     "spin_loot_drop game_id='g' game_name='ScorchPepperSlots' bet_level=1L reward_type='Coins' reward_amount=2L "
     "holiday_event_id='h' event_id=null is_prestige=True",
     Logged},
    {CALL(RecordFeatureGameSelection("g", game, 1, "Wheel", true)),
     "feature_game_selection game_id='g' game_name='ScorchPepperSlots' current_trigger_count=1 featureGameType='Wheel' "
     "playFeatureGame=True"},
    {CALL(RecordAutoSpinSelection("g", game, 1, 2, 3, 4)),
     "auto_spin_selection game_id='g' game_name='ScorchPepperSlots' auto_spin_count=1 bet_amount=2L bet_level=3L "
     "bet_multiplier=4L"},
    {CALL(RecordResumeGameInvoked("g", game)), "resume_game_invoked game_id='g' game_name='ScorchPepperSlots'"},
    {CALL(RecordHyperBonusClick(game)), "hyper_bonus_click game_name='ScorchPepperSlots' ishighroller='True'"},
    {CALL(RecordHyperBonusCancel(game)), "hyper_bonus_cancel game_name='ScorchPepperSlots' ishighroller='True'"},
    {CALL(RecordHyperBonusPurchase(game, "g", 1, 2, 3, 4, "m", "b", "q", "c")),
     "hyper_bonus_purchase game_name='ScorchPepperSlots' game_id='g' no_of_spin=1 cost=2L bet_multiplier=3L bet_level=4L "
     "ishighroller='True' mini_tournament_pool_tag='m' bingo_id='b' questId='q' clanQuestId='c'"},
    {CALL(RecordOutOfSyncSpin({"g", "ScorchPepperSlots", 1, 2, 3, true, "b", "sto", "face"})),
     "out_of_sync_spin_event game_id='g' game_name='ScorchPepperSlots' server_spin_win=1L client_spin_wins=2L battle_id='b' "
     "bet_level=3L ishighroller=True server_sto='sto' client_slot_face='face'"},
    {CALL(RecordSyncStateError(game, 1, 2, 3, 4, "b", false, R"([{"XP":3,"PlayerSecret":9}])", R"({"PlayerSecret":9)")),
     "sync_state_error_event game_name='ScorchPepperSlots' server_coins=1L client_coins=2L server_xp=3L client_xp=4L "
     "battle_id='b' ishighroller=False server_player_to='[{\"XP\":3}]' client_player_to=null"},
    {CALL(RecordNotEnoughPopupAction("a")), "not_enough_credit buy_credit_popup='a'"},
    {CALL(RecordLowCoinPromoPopupAction("a")), "low_coin_promo_popup buy_credit_popup='a'"},
    {CALL(RecordeLevelUpEvent(1, "a", 2, "b", 3)),
     "player_level_up level=1 reward_type_1='a' reward_amount_1=2L reward_type_2='b' reward_amount_2=3L"},
    {CALL(RecordBingoRewardClaim("b", "i", "n", "", "t")),
     "bingo_reward_claim_event bingo_id='b' bingo_won_line_indices='i' bingo_won_line_numbers='n' bingo_won_reward_tier='' "
     "bingo_reward_type='t'"},
    {CALL(RecordScratcherClaim(scratcher, "Quest", 1)),
     "scratcher_claim scratcherType='Gold' scratcherWinType='Big' scratcherId='s' scratcherWinSource='Quest' reward_amount=1L", Logged},

    // Store
    {CALL(RecordStoreOpen("m")), "store_open current_module_name='m'"},
    {CALL(RecordBuyProductClick("p")), "buy_product_click product_id='p'"},
    {CALL(RecordSpecialOfferDisplayed("o")), "offer_displayed offer_id='o'"},
    {CALL(RecordSpecialOfferBuyClick("o", "p")), "offer_buy_click offer_id='o' product_id='p'"},
    {CALL(RecordSpecialOfferDismissClick("o")), "offer_dismiss_click offer_id='o'"},
    {CALL(RecordProductOfferDisplayed("p")), "product_offer_displayed product_id='p'"},
    {CALL(RecordProductOfferBuyClick("p")), "product_offer_buy_click product_id='p'"},
    {CALL(RecordProductOfferDismissClick("p")), "product_offer_dismiss_click product_id='p'"},
    {CALL(RecordUpsellOfferCollection("p", 1, 2)), "up_sell_collection product_id='p' coin_amount=2L won_multiplier=1"},
    {CALL(RecordChainSalesEventClaim("s", 0.5f, 1, "t", 2)),
     "chain_sale_claim sale_id='s' sale_price=0.5f current_level=1 reward_type='t' reward_amount=2L"},
    {CALL(RecordGamePassClaim("g", 1, 2, 3, {{"a", 4}, {"b", 5}}, {{"c", 6}}, 7, true)),
     "game_pass_reward_claim game_pass_id='g' reward_amount_coins=1L reward_amount_vip_pts=2L reward_amount_gems=3L "
     "reward_amount_chests='a~4&b~5' reward_amount_scratchers='c~6' current_season_level=7L is_premium=True"},

    // Lobby
    {CALL(RecordSettingsViewClosed(0.25f, 0.5f, 1)), "settings_view_closed sfx_vol=0.25f music_vol=0.5f ambience_vol=1f"},
    {CALL(RecordHelpButtonClick()), "help_button_click_event"},
    {CALL(RecordMenuTileViewed("t", "c")), "menu_tile_viewed menu_tile_type='t' menu_tile_context='c'", Logged},
    {CALL(RecordMenuTileClicked("t", "c")), "menu_tile_clicked menu_tile_type='t' menu_tile_context='c'", Logged},
    {CALL(RecordOpenLeaderboard()), "open_leaderboard"},
    {CALL(RecordOpenTournaments({})), "open_tournaments tournament_type=null"},
    {CALL(RecordOpenEvent("open_loyalty_rewards")), "open_loyalty_rewards"},
    {CALL(RecordOpenHighRoller(true)), "open_high_roller_room"},
    {CALL(RecordOpenHighRoller(false)), "close_high_roller_room"},
    {CALL(RecordWhatsNewDisplayed("w", "close", 1.5, true)),
     "in_game_popup_shown popup_id='w' button_clicked='close' assets_Load_Time=1.5d is_assets_cached=True", Logged},
    {CALL(RecordWelcomeFUE()), "close_welcome_popup"},
    {CALL(RecordDailyLoginEvent("s")), "daily_login_event source='s'", Logged},
    {CALL(RecordTermsSeen("2")), "terms_of_service_agreement_seen terms_version='2' client_version='9.6.0'"},
    {CALL(RecordTermsClicked(true, "2", 1)),
     "terms_of_service_agreement terms_version='2' button_clicked='agree' page_scroll='1.00' client_version='9.6.0'"},
    {CALL(RecordTermsClicked(false, "2", 0)),
     "terms_of_service_agreement terms_version='2' button_clicked='cancel' page_scroll='0.00' client_version='9.6.0'"},
    {CALL(RecordRateUsDisplayed("v")), "rate_us_popup_shown popup_variant='v'"},
    {CALL(RecordRateUsClicked("v")), "rate_us_popup_click_rate popup_variant='v'"},
    {CALL(RecordRateUsDismissed("v")), "rate_us_popup_click_later popup_variant='v'"},
    {CALL(RecordRateUsFailed("v")), "rate_us_popup_failed popup_variant='v'"},

    // Social
    {CALL(RecordFacebookIncentivePopup(true, 1)),
     "in_game_popup_shown popup_id='facebook_login_promo' button_clicked='login' reward_type='coins' reward_amount=1L"},
    {CALL(RecordFacebookFollowPopup(true)), "in_game_popup_shown popup_id='fb_like_promo' button_clicked='Okay'"},
    {CALL(RecordFacebookLikeButtonClick()), "in_game_button_click button_id='facebook_like_button'"},
    {CALL(RecordFBIncentiveClaim(1)), "fb_incentive_claim reward_amount_1=1L"},
    {CALL(RecordPushNotificationsPopupClicked(false)), "in_game_popup_shown popup_id='enable_push_notification' button_clicked='Closed'"},
    {CALL(RecordAppleLogin("f", "l", "e")), "apple_login apple_first_name='f' apple_last_name='l' apple_email='e'"},
    {CALL(RecordEmailSubscription("change_email", "a", "b")),
     "email_subscription add_email='change_email' existing_email='a' new_email='b'"},
    {CALL(RecordPushNotificationReceived("c")), "push_notification_received push_campaign_id='c'"},
    {CALL(RecordPushNotificationClick("c")), "push_notification_click push_campaign_id='c'"},
    {CALL(RecordLocalNotificationReceived("1", "n")), "local_notification_received notification_id='1' push_campaign_id='n'"},
    {CALL(RecordLocalNotificationClick("1", "n")), "local_notification_click notification_id='1' push_campaign_id='n'"},
    {CALL(RecordDeepLinkRewarded("d", "t", 1)), "deep_link_rewarded deep_link_id='d' reward_type_1='t' reward_amount_1=1L"},
    {CALL(RecordGiftSendEvent(1, "Bo", "p2", true, "t")),
     "sent_gift send_gift_count=1 recipient_user_id='p2' recipient_user_name='Bo' is_facebook_friends=True gift_type='t'"},

    // Competition
    {CALL(RecordCreateClan(clan, 1)), "clan_creation clan_creation_gem_cost=1L clan_admin='p1' clan_id='c' clan_name='Owls' clan_level=3L "
                                      "clan_creation_unix_time=1768478400L clan_auto_accept=True"},
    {CALL(RecordClanApplication("c", "Owls")), "clan_application clan_apply_to_clan_id='c' clan_apply_to_clan_name='Owls'"},
    {CALL(RecordClanAcceptJoin(clan, "p2")),
     "clan_join_accept clan_id='c' clan_name='Owls' clan_level=3L clan_admin='boss' clan_xp=40L clan_auto_accept=True "
     "clan_member_count=5 clan_target_player_id='p2'"},
    {CALL(RecordClanRejectJoin({}, "p2")), "clan_join_reject clan_target_player_id='p2'"},
    {CALL(RecordClanKickPlayer({}, "p2")), "clan_kick_player clan_target_player_id='p2'"},
    {CALL(RecordClanPromotePlayer({}, "p2")), "clan_promote_player clan_target_player_id='p2'"},
    {CALL(RecordClanDemotePlayer({}, "p2")), "clan_demote_player clan_target_player_id='p2'"},
    {CALL(RecordClanLeave(ClanSummary{"c", "Owls", 3, 40, true, List<std::string>(), 0})),
     "clan_leave clan_id='c' clan_name='Owls' clan_level=3L clan_xp=40L clan_auto_accept=True clan_member_count=0"},
    {CALL(RecordClanSetAutoAccept(clan, false)),
     "clan_set_auto_accept clan_id='c' clan_name='Owls' clan_level=3L clan_admin='boss' clan_xp=40L clan_auto_accept=False "
     "clan_member_count=5"},
    {CALL(RecordCreateRevShare(clan, "p", 1.5f, 2, 2.5f, 1000, true)),
     "clan_revenue_share clan_id='c' clan_name='Owls' clan_level=3L clan_purchase_contributor='p1' clan_purchase_product='p' "
     "clan_purchase_price=1.5f clan_purchase_coin_amount=2L clan_purchase_share_percentage=2.5f clan_purchase_share_amount=1000L"
     " clan_member_count=5 clan_purchase_total_share_amount=4000L approve_share='True'"},
    {CALL(RecordCIVTEntry("CIVT_Entry", "Skip", "0")), "in_game_popup_shown popup_id='CIVT_Entry' button_clicked='Skip' price='0'"},
    {CALL(RecordInvitationRedeemed("c", true)), "invitation_redeem redeemed_code='c' redeem_status=True"},
    {CALL(RecordBattleMatchMaking("b", game, 1, true, 2, 3, 4, 5)),
     "battle_match_making battle_id='b' game_name='ScorchPepperSlots' battle_is_fb_profile=True battle_bet_choice=1L "
     "battle_total_battles=2L battle_rank=3L battle_win_ratio=4 battle_match_making_time_sec=5"},
    {CALL(RecordBattleEnd("b", "g", 1, "TIE", 2, 3, true, 4)),
     "battle_end battle_id='b' game_name='g' battle_bet_choice=1L battle_end_result='TIE' battle_total_win=2L "
     "battle_end_player_balance=3L battle_time_since_spins_ended=4L battle_is_abandoned=True"},
    {CALL(RecordBattleRedeem(1)), "battle_redeem battle_redeem_amount=1L"},
    {CALL(RecordBattleDisconnected("b", false, "s")),
     "battle_disconnected battle_id='b' battle_winning_losing='LOSS' battle_disconnection_source='s'"},
    {CALL(RecordBattleReconnected("b", true, false, true, 1, false)),
     "battle_reconnected battle_id='b' battle_require_hard_reload=True battle_require_soft_reload=False "
     "battle_is_battle_done=True battle_disconnection_time=1L battle_is_valid_reconnection=False"},
    {CALL(RecordBattleSendEmote("b", "e")), "battle_send_emote battle_id='b' battle_emote_id='e'"},
    {CALL(RecordBattleViewOpponentProfile("b")), "battle_view_opponent_profile battle_id='b'"},
    {CALL(RecordBattlePlayerSpinsEnded("b", 1)), "battle_player_spins_ended battle_id='b' battle_opponent_num_of_spins=1L"},
    {CALL(RecordRaidStealEvent("p2", 1, 2, 3, 4)),
     "raid_steal_result opponent_user_id='p2' total_amount=1L bet_multiplier=2 vip_level=3L stash_coin_amount=4L"},
    {CALL(RecordRaidStashEvent(1, 2, 3, 4)), "raid_stash_result total_amount=1L bet_multiplier=2L vip_level=3L stash_coin_amount=4L"},
    {CALL(RecordRaidSpinResult("w", 1, 2, 3)), "raid_spin_result win_type='w' bet_multiplier=1L total_amount=2L stash_coin_amount=3L"},

    // Progression
    {CALL(RecordQuestButtonClick(true)), "quest_button_click hasActiveQuest=True"},
    {CALL(RecordQuestItemClaim("q", "i", "t", 1, scratcher, 2, true)),
     "questItemClaim questId='q' questItemId='i' questItemRewardType='t' questItemRewardAmount=1L questMinutesSinceStart=2L "
     "scratcherId='s' scratcherType='Gold' scratcherWinType='Big' is_clan_quest=True"},
    {CALL(RecordQuestItemClaim("q", "i", "t", 1, {}, 2, false)),
     "questItemClaim questId='q' questItemId='i' questItemRewardType='t' questItemRewardAmount=1L questMinutesSinceStart=2L "
     "scratcherId=null scratcherType='N/A' scratcherWinType='N/A' is_clan_quest=False"},
    {CALL(RecordQuestClaim("q", scratcher, 1, 2, 3, 4)),
     "questClaim questId='q' scratcherId='s' scratcherType='Gold' scratcherWinType='Big' scratcherWinAmount=1L "
     "questMinutesSinceStart=2L vip_points_collected=3 vip_level=4L"},
    {CALL(RecordQuestTimeExpired("q", "Active", 1, 2)),
     "questTimeExpired questId='q' questState='Active' questNumberOfCompletedItems=1 questMinutesSinceStart=2L"},
    {CALL(RecordJourneyLocationCompletion("s", "m", 1)),
     "journey_location_completion journey_event_id='s' journey_map_id='m' journey_location_index=1", Logged},
    {CALL(RecordJourneyRewardsClaim("s", "m", rewards)),
     "journey_rewards_claim journey_event_id='s' journey_map_id='m' total_coin_rewards=1L bronze_scratcher_count=2L "
     "silver_scratcher_count=3L gold_scratcher_count=4L platinum_scratcher_count=5L diamond_scratcher_count=6L "
     "total_vip_point_rewards=7L total_gem_rewards=8L",
     Logged},
    {CALL(RecordPuzzleMilestoneCompleted("e", "p", "m")),
     "puzzle_milestone_completion puzzle_event_id='e' puzzle_id='p' puzzle_milestone_id='m'", Logged},
    {CALL(RecordPuzzleMilestoneClaimed("e", "p", "m", rewards)),
     "puzzle_milestone_claim puzzle_event_id='e' puzzle_id='p' puzzle_milestone_id='m' total_coin_rewards=1L "
     "bronze_scratcher_count=2L silver_scratcher_count=3L gold_scratcher_count=4L platinum_scratcher_count=5L "
     "diamond_scratcher_count=6L total_vip_point_rewards=7L total_gem_rewards=8L",
     Logged},
    {CALL(RecordCollectionLootBoxOpen("c", {"x", "y"}, cards)),
     "loot_box_open chest_id='c' card_ids='x,y' event_id='e' num_of_locations_finished=1L num_of_locations_claimed=2L "
     "num_of_cards_owned=18 num_of_chests_owned=3L num_of_duplicate_stars=4L 1_star_cards_count=5 2_star_cards_count=6 "
     "3_star_cards_count=7 4_star_cards_count=0 5_star_cards_count=0 is_prestige=True"},
    {CALL(RecordCardCollectionEventClaim("b", "t", 9, cards)),
     "card_collection_event_claim book_id='b' event_reward_type='t' event_reward_amount=9L event_id='e' "
     "num_of_locations_finished=1L num_of_locations_claimed=2L num_of_cards_owned=18 num_of_chests_owned=3L "
     "num_of_duplicate_stars=4L 1_star_cards_count=5 2_star_cards_count=6 3_star_cards_count=7 4_star_cards_count=0 "
     "5_star_cards_count=0 is_prestige=True"},
    {CALL(RecordHolidayCalendarClaim("i", 1)), "daily_rewards_claim daily_reward_id='i' daily_reward_amount=1L"},
    {CALL(RecordHolidayCalendarBonusClaim("i", 1)), "daily_rewards_claim daily_reward_id='i' daily_reward_amount=1L"},
    {CALL(RecordSeasonMapUpgrade("m", 1.5, 2, "b", 3, 4, 5, 6)),
     "progress_system_upgrade season_name='m' total_season_coin_amount=1.5d current_coin_amount=2L building_id='b' "
     "building_cost=3L building_progress=4 season_building_progress=5 season_star_count=6"},

    // Rewards
    {CALL(RecordDailyBonusClaim("d", 1, 2, 3, 4)),
     "daily_bonus daily_bonus_id='d' daily_bonus_amount=1L daily_bonus_jackpot_amount=2L daily_bonus_login_count=3 "
     "daily_bonus_spin_reward=4L"},
    {CALL(RecordDailyRewardClaim("d", 1, 2, 3, 4, 5)),
     "daily_rewards_claim daily_reward_id='d' daily_reward_amount=1L daily_reward_multiplier=3L minutes_since_ready=2L "
     "vip_points_collected=4 vip_level=5"},
    {CALL(RecordGiftboxClaim(1)), "daily_rewards_claim daily_reward_id='StoreGiftBox' daily_reward_amount=1L"},
    {CALL(RecordAchievementClaim("a", 1, 2, 3)),
     "achievement_claim_event achievement_id='a' achievement_coin_reward=1L achievement_gem_reward=2L achievement_xp_reward=3L"},
    {CALL(LogBookingServiceSuccess("b", Buffet, buffet)),
     "booking_success booking_id='b' booking_type=<Buffet> check_in_date=1L days_in_game=3 "
     "payments_til_date=1000L booking_gem_cost=2L"},
    {CALL(LogBookingServiceSuccess("b", Room, room)),
     "booking_success booking_id='b' booking_type=<Room> check_in_date='in' check_out_date='out' days_in_game=3 "
     "payments_til_date=1000L booked_nights=2L booking_gem_cost=800L gem_cost_before_discount=1000f "
     "room_code='r' hotel_id='h'"},
    {CALL(LogBookingCancelSuccess("b", Room, room)),
     "booking_cancel booking_id='b' booking_type=<Room> check_in_date='in' check_out_date='out' days_in_game=3 "
     "payments_til_date=1000L booked_nights=2L booking_gem_cost=800L gem_cost_before_discount=1000f "
     "room_code='r' hotel_id='h'"},
    {CALL(RecordLoyaltyUpdateButtonClick()), "in_game_button_click button_id='loyalty_update_button'"},

    // Telemetry
    {CALL(RecordGameInitTime("n", 1, 2, 3, 4, 5, true)),
     "game_init_time total_load_time=1L player_Data_Load_Time=2L manfiest_Sync_Time=3L iap_Init_Time=4L assets_Load_Time=5L "
     "is_new_user=True"},
    {CALL(RecordPlayerHomeLoadTime("n", 1, 2, 3)), "player_home_load_time total_load_time=1L player_home_init_time=2L ui_init_time=3L"},
    {CALL(RecordCasinoGameLoadTime("n", game, 1, 2, 3, true, CasinoGameLoadSource::Favorite)),
     "casino_game_load_time game_name='ScorchPepperSlots' total_load_time=1L assets_Load_Time=2L server_response_time=3L "
     "is_assets_cached=True source='favorite'"},
    {CALL(RecordCasinoGameLoadTime("n", CasinoGamesEnum::RaidSlots, 1, 2, 3, true, CasinoGameLoadSource::None)),
     "casino_game_load_time game_name='RaidSlots' total_load_time=1L assets_Load_Time=2L server_response_time=3L "
     "is_assets_cached=True"},
    {CALL(LogServiceMethodResponseTime("m", 1, 2)),
     "service_method_time service_method='m' server_response_time=1L server_method_process_time=2L"},
    {CALL(LogLobbyFPS()), "lobby_fps game_fps=0L"},
    {CALL(RecordTransitionError("m")), "transition_error current_module_name='m'"},
    {CALL(LogServiceErrorEvent(1, "r", 2)),
     "server_response_error server_response_result=1 server_response_name='r' http_response_code=2L"},
    {CALL(LogBatchError("u", "b", 1)), "batch_error batch_url='u' batch='b' http_response_code=1L"},
    {CALL(LogBundleLoadError("u", "e", 1)), "bundle_load_error bundle_url='u' error='e' http_response_code=1L"},
};

// GoogleTest builds a new fixture for each test, so the recorder and the counter start empty and
// tests do not see each other's events.
struct AnalyticsCatalogueTest : AnalyticsTest {
    // Adds 1 for a message that contains the marker and 0 for others, since a bool converts to a
    // number. Other log output during a call therefore does not disturb the count. The trailing
    // space is part of the marker.
    void OnMessage(const LogMessage& message) { loggedEvents += Text::Contains(message.text, "Custom Event "); }

    // Stands in for the real manager and keeps the events in memory. It is cleared only by `Take`,
    // so a test that reads `names` directly sees everything since the last `Take`.
    RawEvents analytics;
    int loggedEvents = 0;
};

// Runs the rows in table order on one recorder. A new operation needs only a new row, as long as
// it sends exactly one event and depends on no state beyond what is set up here.
TEST_F(AnalyticsCatalogueTest, EveryOperationSendsItsNameKeysOrderAndTypes) {
    // Several rows expect `ishighroller='True'` although their calls pass no such value: it is
    // read from the engine. This must be set before the loop.
    CorvaneEngine::SetIsHighRoller(true);
    // The room rows need this discount to work back from the price paid: 800 / (1 - 20 / 100) =
    // 1000, sent as `gem_cost_before_discount=1000f`. With another percentage, both the booking
    // and the cancel row would change.
    Player()->SetVIPStatusTO(FromJson<VIPStatusTO>(R"({"VIPTierVO": {"LoyaltyDiscount": 20}})"));
    // Must come before the loop, because messages written before the handler is added are not
    // counted.
    Log::Written().Add({this, &AnalyticsCatalogueTest::OnMessage});

    for (const Operation& operation : catalogue) {
        // The count belongs to one row. Without the reset, the first logged row would make the
        // later ones fail.
        loggedEvents = 0;
        operation.call(analytics);
        // `Take` also clears the recorder, so the next row starts empty. If a call sent two
        // events, the result would have two lines and differ from the single one in the table; if
        // it sent none, the result would be empty.
        EXPECT_EQ(analytics.Take(), operation.event);
        // Compares with exactly 0 or 1, so an event that is logged twice fails as well. The
        // expected text is added to the failure message to show which row it was.
        EXPECT_EQ(loggedEvents, int(operation.isLogged)) << operation.event;
    }
    // The loop only counts messages; this checks their wording once. The log shows plain values as
    // `[key -> value]`, without the type marks used in the table. The message comes from the
    // `menu_tile_viewed` row, so it depends on that row staying in the table and being logged.
    EXPECT_TRUE(WasLogged("Custom Event menu_tile_viewed with data [menu_tile_type -> t],[menu_tile_context -> c]"));
}

// The rate applies to showing an offer and not to dismissing it. The table test sets no rate and
// still expects `offer_displayed`, so an event must not be dropped when this setting is left
// alone.
TEST_F(AnalyticsCatalogueTest, OnlyTheDisplayOfAnOfferIsSampled) {
    // At a rate of 0 no display event may get through, which makes this half of the test
    // independent of chance.
    SetSetting("AnalyticsOfferDisplayedSampleRate", 0);
    analytics.RecordSpecialOfferDisplayed("o");
    analytics.RecordSpecialOfferDismissClick("o");
    // Besides checking the text, this empties the recorder, so the count below starts at 0.
    EXPECT_EQ(analytics.Take(), "offer_dismiss_click offer_id='o'");

    SetSetting("AnalyticsOfferDisplayedSampleRate", 0.25);
    for (int i = 0; i < 2000; ++i) analytics.RecordSpecialOfferDisplayed("o");
    // The expected count is 2000 * 0.25 = 500. For independent draws the standard deviation is
    // sqrt(2000 * 0.25 * 0.75), about 19, so a margin of 80 is a little over four deviations.
    // Fewer rounds or a smaller margin would make chance failures more likely.
    EXPECT_NEAR(analytics.names.Count(), 500, 80);
}

// The limit is kept per key: game start, player home and each casino game have their own. A send
// for one key does not hold back another.
TEST_F(AnalyticsCatalogueTest, ALoadTimeIsSentOnceInTheIntervalForEachKey) {
    // 5 hours are 300 minutes, the number that the steps below approach from both sides.
    SetSetting("LoadTimeLoggingIntervalHours", 5);
    // Moves the clock on and then plays one run of the game. The minutes add up from call to call,
    // so the order of the calls below matters.
    const auto sentAfter = [&](int minutes) {
        WallClock::Advance(TimeSpan::FromMinutes(minutes));
        // A new manager for each run shows that the time of the last send outlives the object. If
        // it were kept in a member, the second run would send its events again.
        RawEvents nextRun;
        nextRun.RecordGameInitTime("", 0, 0, 0, 0, 0, false);
        nextRun.RecordPlayerHomeLoadTime("", 0, 0, 0);
        // Opens three games with two keys between them. The second opening of `game` falls within
        // the interval and is dropped, so a fresh run sends 4 events from 5 calls: game start,
        // player home and two casino games.
        for (const auto opened : {game, CasinoGamesEnum::RaidSlots, game}) nextRun.RecordCasinoGameLoadTime("", opened, 0, 0, 0, true, {});
        return nextRun.names.Count();
    };
    EXPECT_EQ(sentAfter(0), 4);
    // At 299 minutes the interval is not over, so nothing is sent for the four keys.
    EXPECT_EQ(sentAfter(299), 0);
    // One more minute makes 300 since the first run, and the full interval is enough. It also
    // shows that the refused calls at 299 minutes did not restart the interval; otherwise this
    // would be 0.
    EXPECT_EQ(sentAfter(1), 4);
}

// A day is counted by the player's local date, neither by the UTC date nor by 24 hours since the
// last send. The times below are chosen so that these three rules would give different results.
TEST_F(AnalyticsCatalogueTest, DailyEventsComeAgainAfterLocalMidnight) {
    // Switches the game start event to once a day, so that it can be checked together with the
    // daily login.
    SetSetting("RecordLobbyLoadTimeEachUTCDay", true);
    // With local time two hours ahead of UTC, local midnight falls at 22:00 UTC, which separates
    // the two dates.
    WallClock::SetZone(TimeSpan::FromHours(2));
    const auto sentAt = [&](int day, int hour, int minute) {
        // Day, hour and minute are given in local time, and taking off 2 hours turns them into UTC
        // for the clock. For example, 00:10 on 2 March becomes 22:10 on 1 March.
        WallClock::Set(DateTime(2026, 3, day, hour, minute).AddHours(-2));
        analytics.RecordGameInitTime("", 0, 0, 0, 0, 0, false);
        analytics.RecordDailyLoginOncePerDay();
        return analytics.Take();
    };
    // Fixes the order of the two events and the login's source, but leaves the fields of the first
    // event open, since the table already checks them.
    const auto both = testing::ContainsRegex("game_init_time.*\ndaily_login_event source='organic'");
    EXPECT_THAT(sentAt(1, 23, 50), both);
    // Only 20 minutes after the first send, and in UTC still 1 March (21:50 and 22:10), yet both
    // events come again because the local date has changed.
    EXPECT_THAT(sentAt(2, 0, 10), both);
    // Almost 24 hours later and already 2 March in UTC, but locally the same day as the last send,
    // so neither event is repeated.
    EXPECT_EQ(sentAt(2, 23, 59), "");
}

// This only asks whether a tile is on the list. The record methods do not ask themselves: the
// table expects events for tile 't' without listing it, so the check is up to the caller.
TEST_F(AnalyticsCatalogueTest, OnlyListedMenuTilesAreReported) {
    // Asked before the setting is made: without a list, no tile is reported.
    EXPECT_FALSE(CorvaneAnalyticsManager::IsMenuTileReported("Quests"));
    // The names are separated by '&'. The second one is checked below, to show that the list is
    // split and not compared as a whole.
    SetSetting("EnableMenuTileAnalyticsOn", "Quests&Clans");
    EXPECT_TRUE(CorvaneAnalyticsManager::IsMenuTileReported("Clans"));
    // 'Quest' is the beginning of a listed name but not a name on the list. A plain search for the
    // text within the setting would wrongly accept it.
    EXPECT_FALSE(CorvaneAnalyticsManager::IsMenuTileReported("Quest"));
}

}
}
