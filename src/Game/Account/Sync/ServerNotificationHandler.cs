/*
 * Turns a notice from the server into local reactions. OnNotice goes through the kinds of news
 * whose bit is set, and React runs the entry in Actions, then tells NotificationManager. An entry
 * sets a flag on a part already held, asks a handler for fresh data, posts a signal, or combines
 * these. Flags are set through With, which skips parts that aren't loaded. The handler has no
 * state of its own: it changes the shared records in DataAccountPlayer, which are looked up anew
 * for each piece of news.
 */
namespace Eightfold;

/// <summary>
/// Hears what changed on the server's side: a bit for each kind of news. News marks a part of the account as old or asks
/// for it anew, and its red dot is looked at. A feature adds its line.
/// </summary>
public sealed class ServerNotificationHandler : AbstractHandler
{
    /// <summary>A guild that has chosen its time waits so long until the war is arranged.</summary>
    private const float SecondsToGuildWar = 20;

    /// <summary>
    /// A kind without an entry is allowed and still reaches NotificationManager. A key written
    /// twice would not fail: the later line silently wins. The lambdas look up their part when news
    /// arrives, so they work on the current record even after a reload. GUILD_APPLICATION_UPDATE
    /// doesn't use With: it creates an empty record if there is none, so that the flag isn't lost.
    /// </summary>
    private static readonly Dictionary<NotificationType, Action> Actions = new()
    {
        [NotificationType.MAIL_CHANGED] = () => With(DataAccountPlayer.PlayerMailbox, mails => mails.IsNewMail = true),
        [NotificationType.FRIEND_ADD] = () => With(DataAccountPlayer.PlayerFriendBox, friends =>
        {
            // Counted before the signal, so that listeners read the new number. Without a friend
            // box neither happens.
            friends.NewFriend++;
            AccountSignals.FriendNumberChange.Post();
        }),
        [NotificationType.FRIEND_CANCEL_REQUEST] = () => With(DataAccountPlayer.PlayerFriendBox, friends => friends.CancelRequest = true),
        [NotificationType.QUEST_UPDATE] = () => With(DataAccountPlayer.PlayerQuest, quests => quests.IsUpdate = true),
        [NotificationType.QUEST_COMPLETE] = () => With(DataAccountPlayer.PlayerQuest, quests => quests.IsComplete = true),
        [NotificationType.ACHIEVEMENT_UPDATE] = () => With(DataAccountPlayer.PlayerAchievement, achievements => achievements.IsUpdate = true),
        [NotificationType.ACHIEVEMENT_COMPLETE] = () => With(DataAccountPlayer.PlayerAchievement, achievements => achievements.IsComplete = true),
        [NotificationType.GUILD_UPDATE] = () => With(DataAccountPlayer.PlayerGuild, guild => guild.IsNeedUpdate = true),
        [NotificationType.GUILD_APPLICATION_UPDATE] = () => (DataAccountPlayer.PlayerGuildApplication ??= new PlayerGuildApplication()).IsNeedUpdate = true,
        [NotificationType.GUILD_WAR_SETUP_TIME_PICK] = () =>
            GameManager.Instance.StartDelayMethod(SecondsToGuildWar, () =>
            {
                // The record is looked up after the delay, so the flag lands on the one held by
                // then, even if it was replaced during the 20 seconds. The signal stands outside
                // With and is posted even without a record.
                With(Events.PlayerEventGuildWar, war => war.IsNeedUpdate = true);
                AccountSignals.GuildWarSelectStartTimeSuccess.Post();
            }),
        [NotificationType.ARENA_BE_ATTACKED] = () =>
        {
            // Without an arena handler no log is requested, but the signal is still posted.
            NetworkController.ArenaHandler?.GetBattleLog(TypeMode.PVPMode);
            RankingSignals.ArenaRevenge.Post();
        },
        [NotificationType.EVENT_BINGO_UPDATE] = () => With(Events.PlayerEventBingo, OnProgress),
        [NotificationType.EVENT_BINGO_CAN_CLAIM] = () => With(Events.PlayerEventBingo, OnClaimable),
        [NotificationType.EVENT_PET_BINGO_UPDATE] = () => With(DataAccountPlayer.PlayerPetBingoEvent, OnProgress),
        [NotificationType.EVENT_PET_BINGO_CAN_CLAIM] = () => With(DataAccountPlayer.PlayerPetBingoEvent, OnClaimable),
        [NotificationType.EVENT_TAVERN_QUEST_UPDATE] = () => With(Events.PlayerEventTavern, OnProgress),
        [NotificationType.EVENT_TAVERN_QUEST_DONE] = () => With(Events.PlayerEventTavern, OnClaimable),
        [NotificationType.EVENT_ARENA_QUEST_UPDATE] = () => With(Events.PlayerEventArenaQuest, OnProgress),
        [NotificationType.EVENT_ARENA_QUEST_DONE] = () => With(Events.PlayerEventArenaQuest, OnClaimable),
        [NotificationType.EVENT_ENHANCE_GEAR_QUEST_UPDATE] = () => With(Events.PlayerEventQuestEnhanceGear, OnProgress),
        [NotificationType.EVENT_ENHANCE_GEAR_QUEST_DONE] = () => With(Events.PlayerEventQuestEnhanceGear, OnClaimable),
        [NotificationType.EVENT_FESTIVAL_2_UPDATE] = () => With(Events.PlayerEventHalloweenFestival2, OnProgress),
        [NotificationType.EVENT_TRIAL_BOSS_QUEST_UPDATE] = () => With(Events.PlayerEventBossTrial, OnProgress),
        [NotificationType.EVENT_NEW_YEAR_CHALLENGE_QUEST_UPDATE] = () => With(Events.PlayerEventNewYearChallenge, OnProgress),
        [NotificationType.EVENT_NEW_YEAR_CHALLENGE_QUEST_DONE] = () => With(Events.PlayerEventNewYearChallenge, OnClaimable),
        [NotificationType.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_UPDATE] = () => With(Events.PlayerEventLunarNewYearDailyQuest, OnProgress),
        [NotificationType.EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_DONE] = () => With(Events.PlayerEventLunarNewYearDailyQuest, OnClaimable),
        [NotificationType.EVENT_7_DAY_CHALLENGE_QUEST_UPDATE] = () => With(Events.PlayerEvent7DaysChallenge, OnProgress),
        [NotificationType.EVENT_7_DAY_CHALLENGE_QUEST_COMPLETE] = () => With(Events.PlayerEvent7DaysChallenge, OnClaimable),
        [NotificationType.EVENT_NEW_SERVER_QUEST_UPDATE] = () => With(Events.PlayerEventNewServerQuest, OnProgress),
        [NotificationType.EVENT_NEW_SERVER_QUEST_COMPLETE] = () => With(Events.PlayerEventNewServerQuest, OnClaimable),
        [NotificationType.EVENT_BATTLE_PASS_QUEST_UPDATE] = () => With(Events.PlayerEventBattlePass, OnProgress),
        [NotificationType.EVENT_BATTLE_PASS_QUEST_COMPLETE] = () => With(Events.PlayerEventBattlePass, OnClaimable),
        [NotificationType.EVENT_MID_AUTUMN_QUEST_UPDATE] = () => With(Events.PlayerEventBattlePassMidAutumn, pass =>
        {
            // Other quest events only set their flag, while this one also asks for its data at
            // once. The request is inside With, so it is sent only if the pass is already held.
            OnProgress(pass);
            AskFor(GameEventType.EVENT_MID_AUTUMN);
        }),
        [NotificationType.EVENT_MID_AUTUMN_QUEST_COMPLETE] = () => With(Events.PlayerEventBattlePassMidAutumn, pass =>
        {
            // Flags the pass and asks again, as for progress, because a finished quest arrives as
            // a separate kind of news.
            OnClaimable(pass);
            AskFor(GameEventType.EVENT_MID_AUTUMN);
        }),
        [NotificationType.STARTER_ACCUMULATION_OPEN] = () => AskFor(GameEventType.EVENT_STARTER_ACCUMULATION),
        [NotificationType.STARTER_ACCUMULATION_PACK_1_CLAIMABLE] = () => AskFor(GameEventType.EVENT_STARTER_ACCUMULATION),
        [NotificationType.STARTER_ACCUMULATION_PACK_2_CLAIMABLE] = () => AskFor(GameEventType.EVENT_STARTER_ACCUMULATION),
        [NotificationType.EVENT_VALENTINE_MAZE_OF_LOVE_CAN_CLAIM_SELECTION_REWARD] = LiveEventSignals.CanSelectBigReward.Post,
        [NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE] = OnPassProgress,
        [NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE] = OnPassQuestDone,
        [NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_UPDATE] = OnPassProgress,
        [NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_COMPLETE] = OnPassQuestDone,
        [NotificationType.HERO_WEAPON_OFFER_ACTIVE] = () => With(DataAccountPlayer.PlayerHeroWeaponOffer, offer => offer.ShowPopup = true),
        [NotificationType.DAILY_ENHANCE_ACTIVE] = () => With(DataAccountPlayer.PlayerDailyEnhanceOffer, offer => offer.ShowPopup = true),
        [NotificationType.FULL_SET_OFFER_OPEN] = () => With(DataAccountPlayer.PlayerFullSetOffer, offer =>
        {
            // Reset before the signal, so that a listener that checks the flag finds the offer not
            // yet shown.
            offer.IsShown = false;
            ShopSignals.OpenFullSetOffer.Post();
        }),
        [NotificationType.SPECIAL_OFFER_NEW] = () => AskFor(PlayerDataType.SPECIAL_OFFER),
        [NotificationType.SPECIAL_OFFER_REFRESH] = () => AskFor(PlayerDataType.SPECIAL_OFFER),
        [NotificationType.FLASH_SALE_NEW] = () =>
        {
            AskFor(PlayerDataType.FLASH_SALE);
            ShopSignals.StartFlashSale3.Post();
        },
        [NotificationType.FLASH_SALE_3_PACK_UPDATE] = () => AskFor(PlayerDataType.FLASH_SALE),
        [NotificationType.STARTER_PACK_NEW] = () => AskFor(PlayerDataType.STARTER_PACK),
        [NotificationType.DERA_ZUDUDED_PASS_OPEN] = () =>
        {
            // AskFor takes no callback, so the signal below goes out without waiting for the data.
            AskFor(PlayerDataType.DERA_ZUDUDED_PASS);
            ShopSignals.ShowPopupUnlockHero8.Post();
        },
        [NotificationType.EVENT_TREASURE_HUNTER_UPDATE] = () => AskFor(PlayerDataType.BASIC_INFO),
    };

    /// <summary>
    /// Connects the opcode to OnNotice. ServerNoticeInbound reads two 64-bit numbers: kind 5 is bit
    /// 5 of the first, kind 70 is bit 6 of the second.
    /// </summary>
    public ServerNotificationHandler(Connector connector) : base(connector) =>
        RegisterReceiver(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), OnNotice);

    /// <summary>
    /// A property and not a field, so that each use gets the current object. It must not be null
    /// when an event's entry runs, because With checks only the part taken from it.
    /// </summary>
    private static PlayerEvents Events => DataAccountPlayer.PlayerEvents;

    /// <summary>
    /// Needs no instance, so code in the same assembly can also pass in a notice directly.
    /// </summary>
    internal static void OnNotice(ServerNoticeInbound notice)
    {
        // Kinds come in ascending order, which decides what runs first when one notice has
        // several. The guard is around a single kind, not the loop, and the label names that kind.
        foreach (var type in notice.Types) Log.Guard(() => React(type), $"news {type}");
    }

    /// <summary>
    /// The entry runs first, so that NotificationManager already sees the flags it has set.
    /// </summary>
    private static void React(NotificationType type)
    {
        Actions.GetValueOrDefault(type)?.Invoke();
        NotificationManager.Instance.OnNotification(type);
    }

    /// <summary>
    /// Fits parts of different types: With takes T from the part, and a method that accepts the
    /// base class EventWithNews can serve as an Action for a derived one.
    /// </summary>
    private static void OnProgress(EventWithNews part) => part.IsUpdate = true;

    /// <summary>
    /// Sets a different flag from OnProgress and leaves that one alone, so a part can have both at
    /// once.
    /// </summary>
    private static void OnClaimable(EventWithNews part) => part.IsComplete = true;

    /// <summary>
    /// The pass has IsUpdated, not the IsUpdate of EventWithNews, so it can't use OnProgress. Two
    /// kinds of news lead here, with and without the EVENT prefix.
    /// </summary>
    private static void OnPassProgress() => With(DataAccountPlayer.PlayerDeraZududedPass, pass => pass.IsUpdated = true);

    private static void OnPassQuestDone() => With(DataAccountPlayer.PlayerDeraZududedPass, pass => pass.IsCompleted = true);

    /// <summary>What has never arrived can't be old.</summary>
    private static void With<T>(T? part, Action<T> change) where T : class
    {
        // The part was looked up by the caller just before, and a missing one is no error: the
        // news is dropped for it.
        if (part is not null) change(part);
    }

    /// <summary>
    /// Does nothing while there is no handler. The type of the enum chooses between this and the
    /// overload for events.
    /// </summary>
    private static void AskFor(PlayerDataType type) => NetworkController.PlayerDataHandler?.GetPlayerData(type);

    private static void AskFor(GameEventType type) => NetworkController.GameEventHandler?.GetPlayerEventData(type);
}
