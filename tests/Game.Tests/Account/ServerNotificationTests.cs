/*
 * Checks how notifications and records from the server change the loaded account data, its flags
 * and the badges shown. Notify, Receive and ReceiveEvents write a message as bytes, deserialize it
 * and pass it to the client's own handler, so reading is tested together with the effect. The
 * records are reached through the static DataAccountPlayer and LiveEvents. Order matters: most
 * flags can only be set once their record has been received, and receiving it again resets them.
 */
namespace Eightfold.Tests;

public sealed class ServerNotificationTests : IDisposable
{
    /// <summary>Notifications, the account record that each concerns, and the flag that it sets there.</summary>
    private static readonly (NotificationType Notification, PlayerDataType RecordType, Func<bool?> IsSet)[] Flags =
    [
        (NotificationType.EVENT_PET_BINGO_UPDATE, PlayerDataType.PET_BINGO, () => DataAccountPlayer.PlayerPetBingoEvent?.HasNewProgress),
        (NotificationType.EVENT_PET_BINGO_CAN_CLAIM, PlayerDataType.PET_BINGO, () => DataAccountPlayer.PlayerPetBingoEvent?.HasNewClaimableReward),
        (NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE, PlayerDataType.DERA_ZUDUDED_PASS, () => DataAccountPlayer.PlayerDeraZududedPass?.HasNewProgress),
        (NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE, PlayerDataType.DERA_ZUDUDED_PASS,
            () => DataAccountPlayer.PlayerDeraZududedPass?.HasNewClaimableReward),
        (NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_UPDATE, PlayerDataType.DERA_ZUDUDED_PASS,
            () => DataAccountPlayer.PlayerDeraZududedPass?.HasNewProgress),
        (NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_COMPLETE, PlayerDataType.DERA_ZUDUDED_PASS,
            () => DataAccountPlayer.PlayerDeraZududedPass?.HasNewClaimableReward),
    ];

    /// <summary>
    /// Step counts frames, so delays in seconds are multiplied by this.
    /// </summary>
    private const int FramesPerSecond = 60;

    /// <summary>
    /// xUnit creates a new instance of the class for each test and disposes it afterwards, so each
    /// test gets its own world.
    /// </summary>
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void NotificationsSetFlagsOfLoadedRecordsOnly()
    {
        DataAccountPlayer.PlayerQuest = new PlayerQuest();
        DataAccountPlayer.PlayerMailbox = new PlayerMailbox();
        var changes = 0;
        AccountSignals.FriendsChanged.Listen(GameManager.Instance, () => changes++);
        // The server never sends the last one: the client detects it by itself.
        Notify(NotificationType.QUEST_UPDATE, NotificationType.QUEST_COMPLETE, NotificationType.FRIEND_ADD,
            NotificationType.GUILD_UPDATE, NotificationType.SKILL);
        // No friend box is loaded yet, so FRIEND_ADD raises no signal. The mailbox is loaded, but
        // nothing concerned it, so its flag stays off.
        Assert.Equal((true, true, false, 0),
            (DataAccountPlayer.PlayerQuest.HasNewProgress, DataAccountPlayer.PlayerQuest.HasNewlyCompleted, DataAccountPlayer.PlayerMailbox.HasUnfetchedMail,
                changes));

        DataAccountPlayer.PlayerFriendBox = new PlayerFriendBox();
        Notify(NotificationType.FRIEND_ADD, NotificationType.MAIL_CHANGED);
        // The count is 1, not 2: the friend announced before the box was loaded isn't added later.
        Assert.Equal((true, 1, 1), (DataAccountPlayer.PlayerMailbox.HasUnfetchedMail, DataAccountPlayer.PlayerFriendBox.NewFriendCount, changes));
        // A notification without a loaded record is a normal case and must not be logged as a
        // problem.
        Assert.Empty(_world.LoggedProblems);
    }

    [Fact]
    public void NotificationShowsBadgeImmediately()
    {
        DataAccountPlayer.PlayerQuest = new PlayerQuest();
        var featureButton = World.Assets.Template("ui/hub/entry")!.Create();
        featureButton.Get<RedDotMark>()!.NotificationTypes = [NotificationType.QUEST_COMPLETE];
        // Gives the button time to settle before any notification, so that the hidden badge below
        // is its resting state.
        _world.Step(2);
        var badge = featureButton.Child("badge")!;
        Assert.False(badge.ActiveSelf);
        Notify(NotificationType.QUEST_COMPLETE);
        // No frame passes between the notification and this check, so the badge has to react to
        // the notification itself.
        Assert.True(badge.ActiveSelf);
    }

    [Fact]
    public void GuildApplicationsStartEmptyIfNotificationArrivesFirst()
    {
        // No list is loaded here. Unlike the flags of other records, this notification creates an
        // empty list that asks to be reloaded.
        Notify(NotificationType.GUILD_APPLICATION_UPDATE);
        Assert.True(DataAccountPlayer.GuildApplicationList is { NeedsReload: true, Applications.Count: 0 });

        // The data is an array instead of a single object. The id 1L << 40 doesn't fit into 32
        // bits, so cutting it to an int would give 0 and fail the test.
        Receive(PlayerDataType.GUILD_APPLICATION, new[] { new GuildApplication { PlayerId = 1L << 40, PlayerName = "Ava" } });
        Assert.False(DataAccountPlayer.GuildApplicationList.NeedsReload);
        Assert.Equal((1L << 40, "Ava"),
            DataAccountPlayer.GuildApplicationList.Applications.Select(application => (application.PlayerId, application.PlayerName)).Single());
    }

    [Fact]
    public void NotificationFlagIsResetWhenRecordIsReloaded()
    {
        foreach (var (notification, recordType, isSet) in Flags)
        {
            // Several rows share a record type. Without clearing, the record of the previous row
            // would still be loaded and the check for null would fail.
            DataAccountPlayer.ClearAccount();
            Notify(notification);
            Assert.Null(isSet());
            // An empty object becomes a record with default values. The notification that came too
            // early isn't remembered, so the flag starts as false.
            Receive(recordType, new object());
            // The notification stands on both sides only to name the failing row.
            Assert.Equal((notification, false), (notification, isSet()));
            Notify(notification);
            Assert.Equal((notification, true), (notification, isSet()));
            Receive(recordType, new object());
            Assert.Equal((notification, false), (notification, isSet()));
        }
        Assert.Empty(_world.LoggedProblems);
    }

    [Fact]
    public void NewFullSetOfferIsMarkedAsUnseen()
    {
        var opened = 0;
        ShopSignals.FullSetOfferChanged.Listen(GameManager.Instance, () => opened++);
        Receive(PlayerDataType.FULL_SET_OFFER, new PlayerFullSetOffer { PurchaseCounts = { [3] = 1 } });
        var offer = DataAccountPlayer.PlayerFullSetOffer!;
        offer.IsSeen = true;
        // The offer is now marked as seen in the loaded record and in the local data, so a mark
        // left behind in either place can show up in the checks below.
        PlayerLocalData.Instance.MarkOfferSeen(PanelType.FullSetOffer);
        Notify(NotificationType.FULL_SET_OFFER_OPEN);
        // The notification resets the seen mark and raises one signal, but keeps the purchase
        // counts of the loaded record.
        Assert.Equal((false, 1, 1), (offer.IsSeen, opened, offer.PurchaseCounts[3]));
        // The new set is still unseen after a restart.
        Receive(PlayerDataType.FULL_SET_OFFER, offer);
        Assert.False(DataAccountPlayer.PlayerFullSetOffer!.IsSeen);
    }

    [Fact]
    public void EventNotificationIsResetWhenRecordIsReloaded()
    {
        foreach (var liveEvent in LiveEvents.All.Values)
        {
            // Only events with both notifications can go through the sequence below.
            if (liveEvent.ProgressNotification is not { } progress || liveEvent.ClaimableNotification is not { } claimable) continue;
            Notify(progress, claimable);
            // Notifications alone don't create progress for an event that hasn't been received.
            Assert.Null(liveEvent.Progress);
            // Guild war data consists of two JSON records.
            ReceiveEvents(liveEvent.Type, GameEventType.GUILD_WAR, GameEventType.EVENT_STARTER_ACCUMULATION);
            // If one of the two guild war records were left unread, the data behind it would be
            // read from the wrong place.
            Assert.NotNull(LiveEvents.StarterAccumulation.TypedProgress);
            Notify(progress);
            // State returns the default tuple, with both flags false, unless the progress is a
            // ServerCountedProgress, so this also checks the class of the record.
            Assert.Equal((liveEvent.Type, true, false), State());
            Notify(claimable);
            Assert.Equal((liveEvent.Type, true, true), State());
            ReceiveEvents(liveEvent.Type);
            // Receiving the event again replaces its progress, which clears both flags at once.
            Assert.Equal((liveEvent.Type, false, false), State());

            (GameEventType, bool, bool) State() =>
                liveEvent.Progress is ServerCountedProgress record ? (liveEvent.Type, record.HasNewProgress, record.HasNewClaimableReward) : default;
        }
        Assert.Empty(_world.LoggedProblems);
    }

    [Fact]
    public void FestivalAndBossTrialUpdateImmediatelyAndGuildWarAfterDelay()
    {
        ReceiveEvents(GameEventType.EVENT_HALLOWEEN_FESTIVAL_2, GameEventType.GUILD_WAR, GameEventType.EVENT_BOSS_TRIAL);
        Notify(NotificationType.EVENT_FESTIVAL_2_UPDATE, NotificationType.EVENT_TRIAL_BOSS_QUEST_UPDATE, NotificationType.GUILD_WAR_SETUP_TIME_PICK);
        // No frame has passed yet, so these two flags are set by the notification directly.
        Assert.Equal((true, true), (LiveEvents.HalloweenFestival.TypedProgress!.HasNewProgress, LiveEvents.BossTrial.TypedProgress!.HasNewProgress));
        _world.Step(18 * FramesPerSecond);
        // The player enters a battle in the meantime.
        SceneManager.Instance.LoadScene(SceneName.TestUI);
        _world.Step(FramesPerSecond);
        // After 19 seconds the guild war data still counts as current. Two seconds later it is
        // outdated, so the delay ends between 19 and 21 seconds and must survive the change of
        // scene.
        Assert.False(LiveEvents.GuildWar.TypedProgress!.IsOutdated);
        _world.Step(2 * FramesPerSecond);
        Assert.True(LiveEvents.GuildWar.TypedProgress!.IsOutdated);
    }

    /// <summary>
    /// Sends the progress of the given events as one message. Each type sets a bit in the mask and
    /// adds a payload, so a type passed twice would leave one payload too many.
    /// </summary>
    private static void ReceiveEvents(params GameEventType[] types)
    {
        var buffer = new ByteBuf();
        buffer.PutShort(0);
        types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With((int)type)).Serialize(buffer);
        // The mask doesn't keep the order of the arguments, so the payloads have to follow in
        // ascending order of type.
        foreach (var type in types.Order())
        {
            buffer.PutBool(true);
            buffer.PutJson(new object());
            // Other events end after one pair of bool and JSON. The guild war needs a second pair.
            if (type != GameEventType.GUILD_WAR) continue;
            buffer.PutBool(true);
            buffer.PutJson(new object());
        }
        buffer.Rewind();
        var message = new EventDataInbound();
        message.Deserialize(buffer);
        LiveEventRequests.StoreProgress(message);
    }

    /// <summary>Deserializes and applies the record like a message from the server.</summary>
    private static void Receive(PlayerDataType type, object record)
    {
        var buffer = new ByteBuf();
        buffer.PutShort(0);
        PlayerDataMask.Of(type).Serialize(buffer);
        // One bit is set, so one payload follows. The guild info of a member wouldn't work here,
        // as it takes a second record.
        buffer.PutJson(record);
        buffer.Rewind();
        var message = new PlayerDataInbound();
        message.Deserialize(buffer);
        DataAccountPlayer.InstallParts(message);
    }

    /// <summary>
    /// Sends all given types in a single message, as one bit each, so the order of the arguments is
    /// lost and a repeated type counts once.
    /// </summary>
    private static void Notify(params NotificationType[] notifications)
    {
        var masks = new long[2];
        // The operator % binds tighter than <<. Number 70, for example, sets bit 6 of the second
        // word. Two words hold the numbers 0 to 127, and a higher one would exceed the array.
        foreach (var type in notifications) masks[(int)type / 64] |= 1L << (int)type % 64;
        var buffer = new ByteBuf();
        buffer.PutLong(masks[0]);
        buffer.PutLong(masks[1]);
        var message = new ServerNoticeInbound();
        // Writing leaves the position at the end, so the buffer must be rewound before it can be
        // read.
        buffer.Rewind();
        message.Deserialize(buffer);
        ServerNotificationHandler.OnNotice(message);
    }
}
