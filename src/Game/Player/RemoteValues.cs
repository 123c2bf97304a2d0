/*
 * Declares the settings that servers can change as static fields: an object with a key, a default,
 * a description and sometimes a minimum or a DefaultFor function, which derives another default
 * from the player's first version, test group or days played. A null from DefaultFor leaves the
 * declared default in force. All gathers these fields and those of SlotsRemoteValues through
 * RemoteValue.FindIn. It has to stay below the fields, because static initializers run from top to
 * bottom and a field declared after it would still be null while the list is built. Some readers
 * take a value just once: LevelProgressProvider chooses its service and PaintpairHelper.Init
 * copies its rules after the A/B tests have started, so a later change doesn't reach them until
 * they are initialized again.
 */
using Twinsight.Slots;
using static Twinsight.Game.AbTests;

namespace Twinsight.Game;

/// <summary>All values of the game that its servers can set for each player. To add one, add a field.</summary>
/// <remarks>
/// Each value has its key, its default and its meaning here. On the desktop, platform.json takes the place of the servers: it sets the values
/// that differ from the default. Values in the saved data have the same keys, so never change a key.
/// </remarks>
public static class RemoteValues
{
    // Players who started before coins existed get them after this many days.
    private const int DaysToCoins = 14;

    // Levels.
    public static readonly SavedInt Lives = new("lives_count", 3,
        "The lives at the start of a level, at most 8, or 5 if there are coins. With 0, levels have a time limit instead, except in the art mode.");
    /// <summary>
    /// Players whose first version is 2.7.0 or higher get 0 and so play with lives; for earlier
    /// players DefaultFor returns null, which keeps the 120 seconds.
    /// </summary>
    public static readonly SavedInt Seconds = new("timer_seconds", 120,
        "The time limit of a level in seconds. With 0, and always in the art mode, levels have lives instead.")
    {
        DefaultFor = static player => player.Version.IsFirstInstallVersionEqualOrHigher_2_7_0_android ? 0 : null,
    };
    /// <summary>
    /// With 5,8,10 the stages are levels 1 to 5, 6 to 13 and 14 to 23, then 24 to 33 and so on in
    /// tens.
    /// </summary>
    public static readonly SavedText LevelStages = new("level_stages", "",
        "The number of levels in each stage, such as 5,8,10. The last one applies to all further stages; an empty text gives the built-in stages.");
    /// <summary>
    /// LevelProgressProvider.Initialize reads this once to decide whether to replace the empty
    /// service. The empty service has no storage, so while this is off a level that was left starts
    /// from the beginning.
    /// </summary>
    public static readonly SavedSwitch LevelProgressEnabled = new("level_progress_enabled", false, "Whether the progress in a started level is saved.");
    public static readonly SavedInt MaxAbsenceSeconds = new("ss_delay", 900,
        "The seconds away from the program after which a level is left for the menu.");
    /// <summary>
    /// Raising the value later doesn't turn vibration on for players who have already started the
    /// game once, because their first value is kept.
    /// </summary>
    public static readonly SavedInt HapticState = new("ep_haptic_state", 0,
        "Above 0, vibration is on until the player turns it off. Only the value at the player's first start counts.") { IsForNewPlayers = true };
    public static readonly SavedInt IsInstallVersion101 = new("is_install_version_101", -1,
        "With 1, the level catalogues come from the folder /qvr/101 of the content server.");

    // The number of differences to find.
    public static readonly SavedInt TutorialDifferences = new("tutor_diffcount", -1,
        "The differences to find in the tutorial; below 1 for the number that the player's A/B tests set.")
    {
        DefaultFor = static player => player.AbTests.GetGroup<ab_diffcount_early_new>() == ab_diffcount_early_new.ab_diffcount_early_new_on ? 5 : null,
    };
    /// <summary>
    /// Takes precedence over game_skip2_diffcount: from 1 up, that value is ignored.
    /// </summary>
    public static readonly SavedInt Differences = new("game_diffcount", -1,
        "The differences to find in each level of the ladder; below 1 for the numbers in the catalogue.");
    public static readonly SavedInt SecondLevelDifferences = new("second_level_diff_count", -1,
        "The differences to find in the second level of the ladder; below 1 for the same as in the others.");
    /// <summary>
    /// With game_diffcount at 6, a 7 here changes nothing. With game_diffcount at -1, a 7 here
    /// applies from the third level on, while the levels before it don't use this value.
    /// </summary>
    public static readonly SavedInt LaterDifferences = new("game_skip2_diffcount", -1,
        "The differences to find from the third level of the ladder on, if game_diffcount is below 1.");
    public static readonly SavedInt DailyDifferences = new("dc_diffcount", -1,
        "The differences to find in a level of the daily challenge; below 1 for the built-in number.");

    // Combos and medals.
    public static readonly SavedSwitch ComboEnabled = new("combo_enabled", true, "Whether levels with lives give combo points and medals.")
    {
        DefaultFor = static player => player.Version.IsFirstInstallVersionEqualOrHigher_3_4_0_android ? null : 0,
    };
    public static readonly SavedInt ComboMultiplierMin = new("combo_multiplier_min", 1, "The points for the first difference of a combo.");
    public static readonly SavedInt ComboMultiplierMax = new("combo_multiplier_max", 10, "The maximum number of points for a single difference.");
    /// <summary>
    /// The nth difference of an unbroken combo is worth min + (n - 1) * step, but at most max. The
    /// defaults give 1, 2, 3 and so on up to 10, and then 10 for each further one.
    /// </summary>
    public static readonly SavedInt ComboMultiplierStep = new("combo_multiplier_step", 1,
        "How many points each difference of a combo is worth more than the previous one.");
    public static readonly SavedFloat ComboCounterDuration = new("combo_counter_duration", 10,
        "The seconds in which the next difference must be found to keep a new combo.");
    /// <summary>
    /// With the defaults the limit shrinks from 10 seconds to 9.7, 9.4 and so on, so a long combo
    /// gets harder to keep.
    /// </summary>
    public static readonly SavedFloat ComboCounterStep = new("combo_counter_step", 0.3f,
        "How many seconds the time limit becomes shorter with each difference of a combo.");
    /// <summary>
    /// With the default multipliers, an unbroken combo passes 25 at the seventh difference (28
    /// points) and 50 at the tenth (55 points). Changing the multipliers therefore also changes how
    /// hard the medals are.
    /// </summary>
    public static readonly SavedInt ComboPointsSilver = new("combo_points_silver", 25, "The points for a silver medal.");
    public static readonly SavedInt ComboPointsGold = new("combo_points_gold", 50, "The points for a gold medal.");
    /// <summary>
    /// A level with 5 differences gives at most 1 + 2 + 3 + 4 + 5 = 15 points with the default
    /// multipliers. Gold then needs 0.9 * 15 = 13.5 instead of 50, and silver 25 * 13.5 / 50 =
    /// 6.75, before any rounding.
    /// </summary>
    public static readonly SavedFloat ComboRecalculatePercent = new("combo_recalculate_percent", 0.9f,
        "If a level can't give enough points for gold, gold needs this fraction of its maximum, and silver is lowered in proportion.");

    // Coins.
    public static readonly SavedInt CoinsMode = new("coins_mode", 0, "0 for no coins, 1 for coins, 2 for coins that come in a chest.")
    {
        DefaultFor = static player =>
            player.Version.IsFirstInstallVersionEqualOrHigher_2_7_0_android || player.DaysFromFirstSession >= DaysToCoins ? 2 : null,
    };
    /// <summary>
    /// At the default prices this pays for one hint or one second chance and leaves 6 coins.
    /// </summary>
    public static readonly RemoteValue<int> CoinsStart = new("coins_start", 15, "The coins of a new player.");
    public static readonly SavedInt CoinsReward = new("coins_reward", 17, "The number of coins in each reward.") { Min = 0 };
    /// <summary>
    /// The minimum is 1, not 0 as for the amounts of coins, because a reward needs at least one win
    /// to be counted towards it.
    /// </summary>
    public static readonly SavedInt CoinsRewardLevels = new("coins_reward_levels", 8,
        "How many levels the player has to win for each reward of coins.") { Min = 1 };
    /// <summary>
    /// Also the exchange rate when MigrationToPaintpairHelper turns coins into hints: it divides
    /// the coins by this price and rounds up, so 20 coins at 9 give 3 hints. At 0 the player keeps
    /// the coins, and the permission to convert is used up all the same, so raising the price later
    /// doesn't bring the exchange back.
    /// </summary>
    public static readonly SavedInt HintCoinsCost = new("hint_coins_cost", 9, "The price of a hint in coins.") { Min = 0 };
    public static readonly SavedInt TimeCoinsCost = new("time_coins_cost", 9, "The price of a second chance in a level with a timer, in coins.") { Min = 0 };
    public static readonly SavedInt LiveCoinsCost = new("live_coins_cost", 9, "The price of a second chance in a level with lives, in coins.") { Min = 0 };

    // The level library.
    public static readonly SavedInt LibraryMode = new("library_mode", 0,
        "Above 0, the player chooses levels in the library. With 1, each win leads back to it; with 2, the next level can follow directly.")
    {
        DefaultFor = static player => player.Version.IsFirstInstallVersionEqualOrHigher_2_8_0_android ? 1 : null,
    };
    public static readonly SavedSwitch PremiumLevelsEnabled = new("prem_levels", false, "Whether the library has levels that cost coins.");
    public static readonly SavedInt PremiumLevelPrice = new("prem_lvls_cost", 9, "The price of a premium level in coins.") { Min = 0 };
    /// <summary>
    /// With 5,4,3 the premium levels take places 6, 11, 15, 19 and so on, counting regular and
    /// premium levels together.
    /// </summary>
    public static readonly SavedText PremiumLevelsOrder = new("prem_lvls_order", "",
        "The number of regular levels before each premium level, such as 5,4,3. The last one applies to all further premium levels; an empty text gives 5.");

    // Features in the menu.
    public static readonly SavedInt DailyReminderWins = new("ep_dc_reminder", 5,
        "The number of wins in a day after which a popup reminds the player of the daily challenge; below 0 for never.");
    /// <summary>
    /// Turning this on isn't enough to show the goals: tdg_silent is true by default and has to be
    /// turned off too.
    /// </summary>
    public static readonly SavedSwitch TodaysGoalEnabled = new("tdg_enabled", false, "Whether there are today's goals.");
    public static readonly SavedInt TodaysGoalSecretLevelsPerDayCount = new("tdg_secret_levels_per_day_count", 1,
        "The number of secret levels a day that today's goals show, as in 0/3. The player still gets only one.");
    public static readonly RemoteValue<bool> TodaysGoalsSilent = new("tdg_silent", true, "Whether today's goals are counted but not shown.");

    // The art mode, and its game with picture pieces.
    public static readonly SavedSwitch PaintpairEnabled = new("paintpair_enabled", false, "Whether the game is in the art mode, in which keys open pictures.")
    {
        DefaultFor = static player => player.Version.IsFirstInstallVersionEqualOrHigher_3_5_0_android ? 1 : null,
    };
    /// <summary>
    /// PaintpairHelper adds these keys to the pool of unspent keys. At the defaults, one assembled
    /// picture pays for one art picture and leaves 4 keys.
    /// </summary>
    public static readonly SavedInt PaintpairKeysPerLevel = new("paintpair_keys_per_level", 9,
        "The number of keys that the player gets for assembling a picture from pieces.") { Min = 0 };
    /// <summary>
    /// A picture is open once its keys reach this number. An opened one is saved as -1 instead of a
    /// count, so it survives a higher price. A partly paid one keeps its count: 3 of 5 becomes 3 of
    /// 7 if the price rises, and opens if it drops to 3.
    /// </summary>
    public static readonly SavedInt PaintpairKeysForOpen = new("paintpair_keys_for_open", 5, "The number of keys that open an art picture.");
    /// <summary>
    /// At the default price the 35 keys open 7 pictures. PaintpairHelper adds them only while the
    /// art mode is on, and MigrateIfNeed marks the migration as done so that it doesn't give them
    /// twice.
    /// </summary>
    public static readonly SavedInt PaintpairKeysForMigration = new("paintpair_keys_for_migration", 35,
        "The number of keys that a player gets when the game changes to the art mode.") { Min = 0 };
    /// <summary>
    /// Compared with the zero-based level index, so 2 opens the pictures with index 0 and 1. Their
    /// saved keys aren't looked at, so lowering the value can close a picture that the player has
    /// had open.
    /// </summary>
    public static readonly SavedInt PaintpairFreeLevels = new("paintpair_free_levels", 2, "The number of art pictures that are open from the start.");
    public static readonly SavedInt PaintpairFreeHints = new("paintpair_free_hints", 0,
        "The number of hints that a new player has for pictures in pieces.") { Min = 0 };
    public static readonly RemoteValue<int> AllPieces = new("new_allpieces", 1,
        "With 1, the player gets pieces of the whole picture from the start; otherwise of one group at a time.");
    public static readonly RemoteValue<int> RewardedHints = new("rewarded_hints", 1,
        "The number of hints for pictures in pieces that the player gets for a video, or from the animal that replaces it.");
    public static readonly RemoteValue<int> TutorialHintDelay = new("tutorial_hint_delay", 2,
        "The seconds without a move after which the first picture in pieces shows what to do.");

    // Ads.
    public static readonly SavedSwitch BannerVisible = new("banner_visible", true, "Whether levels keep their lower edge free for the banner.");
    /// <summary>
    /// As 0 lifts the limit, this value can't be used to turn interstitials off.
    /// </summary>
    public static readonly SavedInt InterstitialLimit = new("ep_inter_limit", 0, "The maximum number of interstitials in a session; 0 for no limit.");
    public static readonly SavedInt InterstitialPauseAfterReward = new("intertimeout_reward", 60,
        "The seconds without interstitials after a video that the player has watched for a reward.");
    public static readonly RemoteValue<int> ImmediateCashAttempt = new("immediate_cash_attempt", 0,
        "With 1, a video that could not be loaded is requested again as soon as there is a network connection.");
    public static readonly SavedSwitch GsInterEnabled = new("gsinter_state", false, "Whether there are breaks with an ad within a level.");
    /// <summary>
    /// Independent of gsinter_state, so turning off the breaks in levels leaves those in pictures
    /// on, and the other way round.
    /// </summary>
    public static readonly SavedSwitch GsInterEnabledPictavo = new("gsinter_state_pictavo", true,
        "Whether there are breaks with an ad while the player assembles a picture from pieces.");
    /// <summary>
    /// At 155, the first break comes after 155 seconds at the earliest and the second after 310.
    /// </summary>
    public static readonly SavedInt GsInterDelay = new("gsinter_delay", 155,
        "The minimum seconds before the first break with an ad in a level, and between two of them.");
    /// <summary>
    /// Each pair is a number of completed pictures and the seconds that apply from it on: 1 to 3
    /// pictures give 3600, 4 or more give 180.
    /// </summary>
    public static readonly SavedText GsInterDelayPictavo = new("gsinter_delay_pictavo", "1=3600,4=180",
        "The minimum seconds between breaks while assembling a picture. 1=3600,4=180 means an hour from the first completed picture on, and three minutes from the fourth.");
    public static readonly SavedInt GsInterMinSolved = new("gsinter_min_solved", 1,
        "The number of levels that a player wins before there are breaks with an ad within a level.");
    public static readonly SavedSwitch GsInterEmotions = new("gsinter_emotions", false, "Whether an animal is shown during a break with an ad.");

    // The question for a rating.
    public static readonly RemoteValue<int> RateUsEnabled = new(PlatformSettings.RatingKey, 1,
        "Above 0, the game asks players for a rating. Always 0 at the start while platform.json has no StorePage.");
    public static readonly RemoteValue<string> RateUsImpression = new("rate_us_impression", "12",
        "The numbers of won levels after which the player is asked for a rating, such as 12,40.");
    /// <summary>
    /// With the default 12 in rate_us_impression, the wins that can lead to a request are 12, 112,
    /// 212 and so on; with 12,40 they are 12, 40, 140, 240.
    /// </summary>
    public static readonly RemoteValue<int> RateUsInterval = new("rate_us_interval", 100,
        "How many levels the player wins between two requests for a rating, after the numbers in rate_us_impression.");
    public static readonly RemoteValue<int> RateUsPrevLevelCounted = new("rate_us_prev_level_counted", 2,
        "The number of earlier levels that count for rate_us_prev_level_error.");
    public static readonly RemoteValue<int> RateUsActualLevelError = new("rate_us_actual_level_error", 0,
        "How often the player may lose the level that was just won and still be asked for a rating; below 0 for no limit.");
    /// <summary>
    /// The losses are added up over the levels that rate_us_prev_level_counted covers. At the
    /// defaults, one loss in the two previous levels together is accepted, but one in each makes 2
    /// and prevents the request.
    /// </summary>
    public static readonly RemoteValue<int> RateUsPrevLevelError = new("rate_us_prev_level_error", 1,
        "How often the player may lose the levels before it, in total, and still be asked for a rating; below 0 for no limit.");
    public static readonly RemoteValue<int> RateUsDaysAfterRate = new("rate_us_days_after_rate", 30,
        "The days until the player can be asked for a rating again.");
    public static readonly RemoteValue<int> RateUsDaysAfterCrash = new("rate_us_days_after_crash", 3, "The days without a request for a rating after a crash.");
    public static readonly RemoteValue<int> RateUsDaysAfterAnr = new("rate_us_days_after_anr", 3,
        "The days without a request for a rating after the program has stopped responding.");
    public static readonly RemoteValue<bool> RateUsCustomUi = new("rate_us_custom_ui", true,
        "Whether to show the game's own rating popup instead of the device's.");

    /// <summary>All remote values, including those of the features.</summary>
    public static IReadOnlyList<RemoteValue> All { get; } = [.. RemoteValue.FindIn(typeof(RemoteValues)), .. RemoteValue.FindIn(typeof(SlotsRemoteValues))];
}
