namespace Eightfold;

/// <summary>
/// Handles the server's notices that something has changed. Each type marks a part of the account as outdated or
/// reloads it, and updates its red dots. A new type needs only an entry in <see cref="Actions"/>.
/// </summary>
public sealed class ServerNotificationHandler : SceneComponent
{
    /// <summary>Time that the server needs to set up the guild war after a guild has chosen the start time.</summary>
    private const float GuildWarSetupSeconds = 20;

    private static readonly Dictionary<NotificationType, Action> Actions = new()
    {
        [NotificationType.MAIL_CHANGED] = () => ChangeIfLoaded(DataAccountPlayer.PlayerMailbox, mails => mails.HasUnfetchedMail = true),
        [NotificationType.FRIEND_ADD] = () => UpdateFriends(friends => friends.NewFriendCount++),
        [NotificationType.FRIEND_DELETE] = () =>
        {
            UpdateFriends(friends => friends.HasCancelledRequest = true);
            // The server deletes the conversation with a former friend, including unread messages.
            Reload(PlayerDataType.CHAT_PRIVATE);
        },
        [NotificationType.FRIEND_REQUEST] = () => UpdateFriends(friends => friends.HasNewRequest = true),
        [NotificationType.FRIEND_CAN_CLAIM_POINT] = () => UpdateFriends(friends => friends.HasNewPoint = true),
        [NotificationType.FRIEND_CANCEL_REQUEST] = () => UpdateFriends(friends => friends.HasCancelledRequest = true),
        [NotificationType.QUEST_UPDATE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerQuest, quests => quests.HasNewProgress = true),
        [NotificationType.QUEST_COMPLETE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerQuest, quests => quests.HasNewlyCompleted = true),
        [NotificationType.ACHIEVEMENT_UPDATE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerAchievement, achievements => achievements.HasNewProgress = true),
        [NotificationType.ACHIEVEMENT_COMPLETE] = () =>
        {
            ChangeIfLoaded(DataAccountPlayer.PlayerAchievement, achievements => achievements.HasNewlyCompleted = true);
            // Only the reloaded data tells whether it is an arena achievement, which has a red dot of its own.
            Reload(PlayerDataType.ACHIEVEMENT);
        },
        [NotificationType.GUILD_UPDATE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerGuild, guild => guild.NeedsUpdate = true),
        [NotificationType.GUILD_APPLICATION_UPDATE] = () => (DataAccountPlayer.GuildApplicationList ??= new GuildApplicationList()).NeedsReload = true,
        [NotificationType.GUILD_WAR_SETUP_TIME_PICK] = () =>
            NetworkController.Instance.InvokeAfter(GuildWarSetupSeconds,
                () => ChangeIfLoaded(LiveEvents.GuildWar.TypedProgress, war => war.IsOutdated = true)),
        [NotificationType.ARENA_BE_ATTACKED] = () => ArenaHandler.Reload(_ => ChangeIfLoaded(DataAccountPlayer.PlayerArena, arena => arena.WasAttacked = true)),
        [NotificationType.EVENT_PET_BINGO_UPDATE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerPetBingoEvent, bingo =>
        {
            bingo.HasNewProgress = true;
            if (bingo.StartTime == 0) AccountDataHandler.RequestParts(PlayerDataType.PET_BINGO, PlayerDataType.EVENT_TIME);
        }),
        [NotificationType.EVENT_PET_BINGO_CAN_CLAIM] = () => ChangeIfLoaded(DataAccountPlayer.PlayerPetBingoEvent, OnClaimable),
        [NotificationType.EVENT_VALENTINE_MAZE_OF_LOVE_CAN_CLAIM_SELECTION_REWARD] = LiveEventSignals.MainRewardUnlocked.Post,
        [NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerDeraZududedPass, OnProgress),
        [NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerDeraZududedPass, OnClaimable),
        [NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_UPDATE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerDeraZududedPass, OnProgress),
        [NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_COMPLETE] = () => ChangeIfLoaded(DataAccountPlayer.PlayerDeraZududedPass, OnClaimable),
        [NotificationType.HERO_WEAPON_OFFER_ACTIVE] = () => Reload(PlayerDataType.HERO_WEAPON_OFFER),
        [NotificationType.DAILY_ENHANCE_ACTIVE] = () => Reload(PlayerDataType.DAILY_ENHANCE_PACK),
        [NotificationType.FULL_SET_OFFER_OPEN] = () => ChangeIfLoaded(DataAccountPlayer.PlayerFullSetOffer, offer =>
        {
            offer.IsSeen = false;
            PlayerLocalData.Instance.MarkOfferUnseen(PanelType.FullSetOffer);
            ShopSignals.FullSetOfferChanged.Post();
        }),
        [NotificationType.SPECIAL_OFFER_NEW] = () => Reload(PlayerDataType.SPECIAL_OFFER),
        [NotificationType.SPECIAL_OFFER_REFRESH] = () => Reload(PlayerDataType.SPECIAL_OFFER),
        [NotificationType.FLASH_SALE_NEW] = () =>
        {
            Reload(PlayerDataType.FLASH_SALE);
            ShopSignals.FlashSaleStarted.Post();
        },
        [NotificationType.FLASH_SALE_3_PACK_UPDATE] = () => Reload(PlayerDataType.FLASH_SALE_3),
        [NotificationType.STARTER_PACK_NEW] = () => Reload(PlayerDataType.STARTER_PACK),
        [NotificationType.DERA_ZUDUDED_PASS_OPEN] = () =>
        {
            AccountDataHandler.RequestParts(PlayerDataType.DERA_ZUDUDED_PASS, PlayerDataType.EVENT_TIME);
            ShopSignals.HeroPassOpened.Post();
        },
        [NotificationType.EVENT_TREASURE_HUNTER_UPDATE] = () => Reload(PlayerDataType.BASIC_INFO),
    };

    protected override void OnCreated()
    {
        SessionSignals.ServerNotified.ListenDespiteErrors(this, OnNotice);
        SessionSignals.ChatReceived.ListenDespiteErrors(this, ChatHandler.OnMessageReceived);
        SessionSignals.LoginAnswered.ListenDespiteErrors(this, OnLogin);
        SessionSignals.ResponseUnreadable.ListenDespiteErrors(this, static () => AccountDataHandler.RequestParts(StartScene.RequiredData));
    }

    internal static void OnNotice(ServerNoticeInbound notice)
    {
        foreach (var type in notice.Types) Log.Guard(() => Handle(type), $"notification {type}");
    }

    /// <summary>
    /// Reloads the account after a login. Notices are missed while the connection is lost, and a restarted server may
    /// have fallen back to older data.
    /// </summary>
    private static void OnLogin(LogicCode code)
    {
        if (code != LogicCode.SUCCESS || DataAccountPlayer.PlayerBasicInfo is null) return;
        ChangeIfLoaded(DataAccountPlayer.GuildApplicationList, application => application.NeedsReload = true);
        AccountDataHandler.RequestParts(StartScene.RequiredData);
    }

    private static void Handle(NotificationType type)
    {
        Actions.GetValueOrDefault(type)?.Invoke();
        foreach (var liveEvent in LiveEvents.All.Values) liveEvent.HandleNotification(type);
        RedDotManager.Instance.UpdateDots(type);
    }

    /// <summary>Applies a change to the friend list and reloads the list, because later notices may have made the change obsolete.</summary>
    private static void UpdateFriends(Action<PlayerFriendBox> change) => ChangeIfLoaded(DataAccountPlayer.PlayerFriendBox, friends =>
    {
        change(friends);
        AccountSignals.FriendsChanged.Post();
        Reload(PlayerDataType.FRIEND);
    });

    private static void OnProgress(ServerCountedProgress data) => data.HasNewProgress = true;

    private static void OnClaimable(ServerCountedProgress data) => data.HasNewClaimableReward = true;

    /// <summary>Changes a part of the account, if it has been loaded.</summary>
    private static void ChangeIfLoaded<T>(T? data, Action<T> change) where T : class
    {
        if (data is not null) change(data);
    }

    private static void Reload(PlayerDataType type) => AccountDataHandler.RequestParts(type);
}
