/*
 * Holds the names under which the game asks for sounds and playlists, and declares two functions
 * that choose among them for letters and checked words. The names are plain strings, so the
 * compiler cannot notice one that has no sound behind it. Code uses the constant and content uses
 * the value; the two do not always match, and a value can only change together with its content.
 * As static constexpr members they are implicitly inline and need no definition elsewhere.
 */
#pragma once

namespace Zelkin {

// Declared without its values, so that users of this header need not include the word checking. A
// scoped enum that names no base has int beneath it, which is enough to pass it by value; a
// definition with another base would conflict with this line.
enum class ConnectActionStatus;

/// The names of sounds and playlists. Those that content/sounds/ lacks are silent.
struct AudioIds {
  /// The sound for the nth selected letter, counted from 1; it rises up to the eighth. Also plays the selection haptic.
  static const char* GetSelectSoundGivenIndex(int index);
  /// Plays the sound and the haptic for a checked word.
  static void GetAudioAndHapticFeedback(ConnectActionStatus actionStatus);

  // Buttons
  static constexpr const char* kBtnClose = "btn_close";
  // Also played for a wrong word by GetAudioAndHapticFeedback, as kBtnClose is for a word already
  // found. A new recording under either name changes those answers too.
  static constexpr const char* kBtnMain = "btn_main";
  static constexpr const char* kBtnMap = "btn_map";
  static constexpr const char* kBtnSettings = "btn_settings";
  static constexpr const char* kBtnShop = "btn_shop";
  static constexpr const char* kBtnShuffle = "btn_shuffle";
  static constexpr const char* kBtnStarOff = "btn_star_off";
  static constexpr const char* kBtnStarOn = "btn_star_on";
  static constexpr const char* kBtnStars = "btn_stars";
  static constexpr const char* kBtnTip = "btn_tip";
  // This name and the next begin with ui_, so a search for btn_ misses them.
  static constexpr const char* kUiNodeDown = "ui_node_down";
  static constexpr const char* kUiNodeUp = "ui_node_up";

  // Ambience
  static constexpr const char* kAmbBeach = "amb_beach";
  static constexpr const char* kAmbForest = "amb_forest";
  static constexpr const char* kAmbLightRain = "amb_light_rain";
  static constexpr const char* kAmbOcean = "amb_ocean";
  static constexpr const char* kAmbStream = "amb_stream";
  static constexpr const char* kAmbWinter = "amb_winter";

  // Effects
  static constexpr const char* kSfxBombCountdown = "sfx_bomb_countdown";
  static constexpr const char* kSfxBombDefuse = "sfx_bomb_defuse";
  static constexpr const char* kSfxBombExplode = "sfx_bomb_explode";
  static constexpr const char* kSfxBonusWordEnd = "sfx_bonus_word_end";
  // Played for a newly found bonus word. GetAudioAndHapticFeedback does not play kSfxBonusWordEnd.
  static constexpr const char* kSfxBonusWordStart = "sfx_bonus_word_start";
  // No function here turns a count into one of the three chain sounds, so a caller that counts
  // must stop at 03 itself.
  static constexpr const char* kSfxChain01 = "sfx_chain_01";
  static constexpr const char* kSfxChain02 = "sfx_chain_02";
  static constexpr const char* kSfxChain03 = "sfx_chain_03";
  // The value ends in _01, the constant does not; search content by the value.
  static constexpr const char* kSfxCoinCollected = "sfx_coin_collected_01";
  // Six steps, again without a function that picks one. A longer combo needs a limit in the
  // caller.
  static constexpr const char* kSfxCombo01 = "sfx_combo_01";
  static constexpr const char* kSfxCombo02 = "sfx_combo_02";
  static constexpr const char* kSfxCombo03 = "sfx_combo_03";
  static constexpr const char* kSfxCombo04 = "sfx_combo_04";
  static constexpr const char* kSfxCombo05 = "sfx_combo_05";
  static constexpr const char* kSfxCombo06 = "sfx_combo_06";
  static constexpr const char* kSfxCuriositiesClose = "sfx_curiosities_close";
  static constexpr const char* kSfxCuriositiesOpen = "sfx_curiosities_open";
  static constexpr const char* kSfxDailyRewardCollect = "sfx_daily_reward_collect";
  static constexpr const char* kSfxDailyRewardSelect = "sfx_daily_reward_select";
  static constexpr const char* kSfxHintLetterPlaced = "sfx_hint_letter_placed";
  static constexpr const char* kSfxHintTravel = "sfx_hint_travel";
  // The numbered letter sounds belong to GetSelectSoundGivenIndex: the third letter gets 03. To
  // add a ninth step, move 08 into the table there and return the new one as the fallback.
  static constexpr const char* kSfxLetterSelect01 = "sfx_letter_select_01";
  static constexpr const char* kSfxLetterSelect02 = "sfx_letter_select_02";
  static constexpr const char* kSfxLetterSelect03 = "sfx_letter_select_03";
  static constexpr const char* kSfxLetterSelect04 = "sfx_letter_select_04";
  static constexpr const char* kSfxLetterSelect05 = "sfx_letter_select_05";
  static constexpr const char* kSfxLetterSelect06 = "sfx_letter_select_06";
  static constexpr const char* kSfxLetterSelect07 = "sfx_letter_select_07";
  // The ceiling of the rise. A word of ten letters gets it three times, for the letters 8, 9 and
  // 10.
  static constexpr const char* kSfxLetterSelect08 = "sfx_letter_select_08";
  // Separate from the numbered sounds above; GetSelectSoundGivenIndex never returns it.
  static constexpr const char* kSfxLetterSelection = "sfx_letter_selection";
  static constexpr const char* kSfxModeBomb = "sfx_mode_bomb";
  static constexpr const char* kSfxModeLocks = "sfx_mode_locks";
  static constexpr const char* kSfxModeMole = "sfx_mode_mole";
  static constexpr const char* kSfxModePyramid = "sfx_mode_pyramid";
  static constexpr const char* kSfxMoleAppear = "sfx_mole_appear";
  static constexpr const char* kSfxMoleHit = "sfx_mole_hit";
  // Not the same as kSfxModeMole, which has the two words swapped in constant and value alike.
  // Either one compiles in place of the other.
  static constexpr const char* kSfxMoleMode = "sfx_mole_mode";
  static constexpr const char* kSfxMpQueue = "sfx_mp_queue";
  // A wrong word does not play this but kBtnMain.
  static constexpr const char* kSfxNegative = "sfx_negative";
  static constexpr const char* kSfxPopupHide = "sfx_popup_hide";
  static constexpr const char* kSfxPopupShow = "sfx_popup_show";
  // Played with the success haptic for a correct word.
  static constexpr const char* kSfxPositive = "sfx_positive";
  static constexpr const char* kSfxRegionUnlocked = "sfx_region_unlocked";
  static constexpr const char* kSfxScreenshot = "sfx_screenshot";
  static constexpr const char* kSfxSplash = "sfx_splash";
  static constexpr const char* kSfxSquirrelCoin = "sfx_squirrel_coin";
  static constexpr const char* kSfxSquirrelLand = "sfx_squirrel_land";
  static constexpr const char* kSfxSquirrelJump = "sfx_squirrel_jump";
  static constexpr const char* kSfxSquirrelLeave = "sfx_squirrel_leave";
  static constexpr const char* kSfxStingerGameLost = "sfx_stinger_game_lost";
  // These stingers are named sfx_ and stand with the effects; the group further down uses stg_.
  static constexpr const char* kSfxStingerPositive01 = "sfx_stinger_positive_01";
  static constexpr const char* kSfxStingerNegative01 = "sfx_stinger_negative_01";
  // The achievement numbers run from 02 to 06, so a table over them must not start at 01.
  static constexpr const char* kSfxStingerPositiveAchievement02 = "sfx_stinger_positive_achievement_02";
  static constexpr const char* kSfxStingerPositiveAchievement03 = "sfx_stinger_positive_achievement_03";
  static constexpr const char* kSfxStingerPositiveAchievement04 = "sfx_stinger_positive_achievement_04";
  static constexpr const char* kSfxStingerPositiveAchievement05 = "sfx_stinger_positive_achievement_05";
  static constexpr const char* kSfxStingerPositiveAchievement06 = "sfx_stinger_positive_achievement_06";
  static constexpr const char* kSfxTileSelection = "sfx_tile_selection";
  static constexpr const char* kSfxTileUnlock = "sfx_tile_unlock";
  static constexpr const char* kSfxTilesDestroy = "sfx_tiles_destroy";
  static constexpr const char* kSfxTilesInit = "sfx_tiles_init";
  static constexpr const char* kSfxTip01 = "sfx_tip_01";
  static constexpr const char* kSfxTip02 = "sfx_tip_02";
  static constexpr const char* kSfxTravelPointAwarded = "sfx_travel_point_awarded";
  static constexpr const char* kSfxTravelPoints = "sfx_travel_points";
  static constexpr const char* kSfxUnused01 = "sfx_unused_01";
  static constexpr const char* kSfxPiggyBankContribute = "sfx_piggy_bank_contribute";
  static constexpr const char* kSfxPiggyBankContributeFull = "sfx_piggy_bank_contribute_full";
  static constexpr const char* kSfxPiggyBankOpen = "sfx_piggy_bank_open";
  static constexpr const char* kSfxWheelClick = "sfx_wheel_click";
  static constexpr const char* kSfxTriviaQuestionSuccess = "sfx_trivia_question_success";
  static constexpr const char* kSfxTriviaQuestionFail = "sfx_trivia_question_fail";
  static constexpr const char* kSfxBoardTimerRunOutOfTime = "sfx_board_timer_run_out_of_time";
  static constexpr const char* kSfxFirefly01 = "sfx_firefly_01";
  static constexpr const char* kSfxFirefly02 = "sfx_firefly_02";
  static constexpr const char* kSfxFirefly03 = "sfx_firefly_03";
  static constexpr const char* kSfxChimes01 = "sfx_chimes_01";
  static constexpr const char* kSfxChimes02 = "sfx_chimes_02";
  static constexpr const char* kSfxChimes03 = "sfx_chimes_03";
  static constexpr const char* kSfxBingoBallBounce = "sfx_bingo_ball_bounce";
  // The value says explosion where the constant says transition, so look for the sound by its
  // value.
  static constexpr const char* kSfxBingoBallTransition = "sfx_bingo_ball_explosion";

  // Music
  static constexpr const char* kMusicLevel01 = "m_level_01";
  static constexpr const char* kMusicLevel02 = "m_level_02";
  static constexpr const char* kMusicLevel03 = "m_level_03";
  static constexpr const char* kMusicLevelBomb = "m_level_bomb";
  static constexpr const char* kMusicMenu01 = "m_menu_01";
  static constexpr const char* kMusicMenu02 = "m_menu_02";
  // Not an alias of kMusicMultiplayer01: the two values differ by the ending _01 and name separate
  // tracks.
  static constexpr const char* kMusicMultiplayer = "m_multiplayer_level";
  static constexpr const char* kMusicMultiplayer01 = "m_multiplayer_level_01";

  // Stingers
  static constexpr const char* kStgMpLose = "stg_mp_lose";
  static constexpr const char* kStgMpWin = "stg_mp_win";
  static constexpr const char* kStgVictory = "stg_victory";
  static constexpr const char* kStgWheel01 = "stg_wheel_01";
  static constexpr const char* kStgWheel02 = "stg_wheel_02";

  // Playlists
  static constexpr const char* kPlaylistMenu = "Music_Menu";
  static constexpr const char* kPlaylistLevel = "Music_Level";
  static constexpr const char* kPlaylistMultiplayer = "Music_Multiplayer";
  // Names a playlist, not a track; the single track is kMusicLevelBomb, "m_level_bomb". Playlist
  // names are capitalised, unlike the names of sounds.
  static constexpr const char* kPlaylistBomb = "Music_Bomb";
};

}  // namespace Zelkin
