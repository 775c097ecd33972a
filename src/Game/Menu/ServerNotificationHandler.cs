namespace Eightfold;

/// <summary>
/// Handles the server's notices that something has changed. Each type marks a part of the account as outdated or
/// reloads it, and updates its red dots. A new type needs only an entry in this table.
/// </summary>
public sealed class ServerNotificationHandler : SceneComponent
{
    /// <summary>Time that the server needs to set up the guild war after a guild has chosen the start time.</summary>
    private const float SecondsToGuildWar = 20;

    private static readonly Dictionary<NotificationType, Action> Actions = new()
    {
        [NotificationType.MAIL_CHANGED] = () => With(DataAccountPlayer.PlayerMailbox, mails => mails.IsNewMail = true),
        [NotificationType.FRIEND_ADD] = () => OfFriends(friends => friends.NewFriends++),
        [NotificationType.FRIEND_DELETE] = () =>
        {
            OfFriends(friends => friends.HasCancelledRequest = true);
            // The server deletes the conversation with a former friend, including unread messages.
            AskFor(PlayerDataType.CHAT_PRIVATE);
        },
        [NotificationType.FRIEND_REQUEST] = () => OfFriends(friends => friends.HasNewRequest = true),
        [NotificationType.FRIEND_CAN_CLAIM_POINT] = () => OfFriends(friends => friends.HasNewPoint = true),
        [NotificationType.FRIEND_CANCEL_REQUEST] = () => OfFriends(friends => friends.HasCancelledRequest = true),
        [NotificationType.QUEST_UPDATE] = () => With(DataAccountPlayer.PlayerQuest, quests => quests.IsUpdate = true),
        [NotificationType.QUEST_COMPLETE] = () => With(DataAccountPlayer.PlayerQuest, quests => quests.IsComplete = true),
        [NotificationType.ACHIEVEMENT_UPDATE] = () => With(DataAccountPlayer.PlayerAchievement, achievements => achievements.IsUpdate = true),
        [NotificationType.ACHIEVEMENT_COMPLETE] = () =>
        {
            With(DataAccountPlayer.PlayerAchievement, achievements => achievements.IsComplete = true);
            // Only the reloaded data tells whether it is an arena achievement, which has a red dot of its own.
            AskFor(PlayerDataType.ACHIEVEMENT);
        },
        [NotificationType.GUILD_UPDATE] = () => With(DataAccountPlayer.PlayerGuild, guild => guild.IsNeedUpdate = true),
        [NotificationType.GUILD_APPLICATION_UPDATE] = () => (DataAccountPlayer.PlayerGuildApplication ??= new PlayerGuildApplication()).IsNeedUpdate = true,
        [NotificationType.GUILD_WAR_SETUP_TIME_PICK] = () =>
            NetworkController.Instance.StartDelayMethod(SecondsToGuildWar, () => With(LiveEvents.GuildWar.Player, war => war.IsNeedUpdate = true)),
        [NotificationType.ARENA_BE_ATTACKED] = () => ArenaHandler.Renew(_ => With(DataAccountPlayer.PlayerArena, arena => arena.IsAttacked = true)),
        [NotificationType.EVENT_PET_BINGO_UPDATE] = () => With(DataAccountPlayer.PlayerPetBingoEvent, bingo =>
        {
            bingo.IsUpdate = true;
            if (bingo.CreatedTime == 0) AccountDataHandler.GetPlayerData(PlayerDataType.PET_BINGO, PlayerDataType.EVENT_TIME);
        }),
        [NotificationType.EVENT_PET_BINGO_CAN_CLAIM] = () => With(DataAccountPlayer.PlayerPetBingoEvent, OnClaimable),
        [NotificationType.EVENT_VALENTINE_MAZE_OF_LOVE_CAN_CLAIM_SELECTION_REWARD] = LiveEventSignals.CanSelectBigReward.Post,
        [NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE] = () => With(DataAccountPlayer.PlayerDeraZududedPass, OnProgress),
        [NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE] = () => With(DataAccountPlayer.PlayerDeraZududedPass, OnClaimable),
        [NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_UPDATE] = () => With(DataAccountPlayer.PlayerDeraZududedPass, OnProgress),
        [NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_COMPLETE] = () => With(DataAccountPlayer.PlayerDeraZududedPass, OnClaimable),
        [NotificationType.HERO_WEAPON_OFFER_ACTIVE] = () => AskFor(PlayerDataType.HERO_WEAPON_OFFER),
        [NotificationType.DAILY_ENHANCE_ACTIVE] = () => AskFor(PlayerDataType.DAILY_ENHANCE_PACK),
        [NotificationType.FULL_SET_OFFER_OPEN] = () => With(DataAccountPlayer.PlayerFullSetOffer, offer =>
        {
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
        [NotificationType.FLASH_SALE_3_PACK_UPDATE] = () => AskFor(PlayerDataType.FLASH_SALE_3),
        [NotificationType.STARTER_PACK_NEW] = () => AskFor(PlayerDataType.STARTER_PACK),
        [NotificationType.DERA_ZUDUDED_PASS_OPEN] = () =>
        {
            AccountDataHandler.GetPlayerData(PlayerDataType.DERA_ZUDUDED_PASS, PlayerDataType.EVENT_TIME);
            ShopSignals.ShowPopupUnlockHero8.Post();
        },
        [NotificationType.EVENT_TREASURE_HUNTER_UPDATE] = () => AskFor(PlayerDataType.BASIC_INFO),
    };

    protected override void OnCreated()
    {
        SessionSignals.Notice.ListenAlways(this, OnNotice);
        SessionSignals.Chat.ListenAlways(this, ChatHandler.OnServerSendMessage);
        SessionSignals.Login.ListenAlways(this, OnLogin);
        SessionSignals.Unread.ListenAlways(this, static () => AccountDataHandler.GetPlayerData(SceneLoadData.Account));
    }

    internal static void OnNotice(ServerNoticeInbound notice)
    {
        foreach (var type in notice.Types) Log.Guard(() => React(type), $"news {type}");
    }

    /// <summary>
    /// Reloads the account after a login. During a lost connection, notices were missed, and a restarted server may
    /// have fallen back to older data.
    /// </summary>
    private static void OnLogin(LogicCode code)
    {
        if (code != LogicCode.SUCCESS || DataAccountPlayer.PlayerBasicInfo is null) return;
        With(DataAccountPlayer.PlayerGuildApplication, asked => asked.IsNeedUpdate = true);
        AccountDataHandler.GetPlayerData(SceneLoadData.Account);
    }

    private static void React(NotificationType type)
    {
        Actions.GetValueOrDefault(type)?.Invoke();
        foreach (var live in LiveEvents.All.Values) live.Hear(type);
        NotificationManager.Instance.OnNotification(type);
    }

    /// <summary>Applies a change to the friend list and reloads the list, because later notices may have made the change obsolete.</summary>
    private static void OfFriends(Action<PlayerFriendBox> mark) => With(DataAccountPlayer.PlayerFriendBox, friends =>
    {
        mark(friends);
        AccountSignals.FriendNumberChange.Post();
        AskFor(PlayerDataType.FRIEND);
    });

    private static void OnProgress(ServerCountedProgress part) => part.IsUpdate = true;

    private static void OnClaimable(ServerCountedProgress part) => part.IsComplete = true;

    /// <summary>Changes a part of the account, if it has been loaded.</summary>
    private static void With<T>(T? part, Action<T> change) where T : class
    {
        if (part is not null) change(part);
    }

    private static void AskFor(PlayerDataType type) => AccountDataHandler.GetPlayerData(type);
}
