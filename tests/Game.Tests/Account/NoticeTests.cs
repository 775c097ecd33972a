/*
 * Sends notices and account records through the same deserializers and handlers as messages of the
 * server, and checks the flags, signals and red dots that follow. Tell packs notifications into a
 * bit mask, Receive delivers one part of the account and ReceiveEvents several event records. The
 * usual cycle is that a notice raises a flag on a record that has arrived, and a fresh copy of the
 * record clears it. All tests work on the static account, so the GameWorld is created before each
 * test and disposed after it.
 */
namespace Eightfold.Tests;

public sealed class NoticeTests : IDisposable
{
    /// <summary>Notifications, the account record that each concerns, and the flag that it sets there.</summary>
    private static readonly (NotificationType Notification, PlayerDataType RecordType, Func<bool?> IsSet)[] Flags =
    [
        (NotificationType.EVENT_PET_BINGO_UPDATE, PlayerDataType.PET_BINGO, () => DataAccountPlayer.PlayerPetBingoEvent?.IsUpdate),
        (NotificationType.EVENT_PET_BINGO_CAN_CLAIM, PlayerDataType.PET_BINGO, () => DataAccountPlayer.PlayerPetBingoEvent?.IsComplete),
        (NotificationType.DERA_ZUDUDED_PASS_QUEST_UPDATE, PlayerDataType.DERA_ZUDUDED_PASS, () => DataAccountPlayer.PlayerDeraZududedPass?.IsUpdate),
        (NotificationType.DERA_ZUDUDED_PASS_QUEST_COMPLETE, PlayerDataType.DERA_ZUDUDED_PASS, () => DataAccountPlayer.PlayerDeraZududedPass?.IsComplete),
        (NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_UPDATE, PlayerDataType.DERA_ZUDUDED_PASS, () => DataAccountPlayer.PlayerDeraZududedPass?.IsUpdate),
        (NotificationType.EVENT_DERA_ZUDUDED_PASS_QUEST_COMPLETE, PlayerDataType.DERA_ZUDUDED_PASS, () => DataAccountPlayer.PlayerDeraZududedPass?.IsComplete),
    ];

    private const int FramesPerSecond = 60;

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EachBitRaisesItsFlagAndWhatHasNotArrivedIsLeftAlone()
    {
        DataAccountPlayer.PlayerQuest = new PlayerQuest();
        DataAccountPlayer.PlayerMailbox = new PlayerMailbox();
        var changes = 0;
        AccountSignals.FriendNumberChange.Listen(GameManager.Instance, () => changes++);
        // The server never sends the last one: the client detects it by itself.
        Tell(NotificationType.QUEST_UPDATE, NotificationType.QUEST_COMPLETE, NotificationType.FRIEND_ADD,
            NotificationType.GUILD_UPDATE, NotificationType.SKILL);
        // No friend box has arrived, so the notice about a friend is passed over without a signal
        // and, as checked at the end, without a complaint.
        Assert.Equal((true, true, false, 0),
            (DataAccountPlayer.PlayerQuest.IsUpdate, DataAccountPlayer.PlayerQuest.IsComplete, DataAccountPlayer.PlayerMailbox.IsNewMail, changes));

        DataAccountPlayer.PlayerFriendBox = new PlayerFriendBox();
        Tell(NotificationType.FRIEND_ADD, NotificationType.MAIL_CHANGED);
        // The same notice now finds its record, counts one new friend and signals once.
        Assert.Equal((true, 1, 1), (DataAccountPlayer.PlayerMailbox.IsNewMail, DataAccountPlayer.PlayerFriendBox.NewFriends, changes));
        Assert.Empty(_world.Complaints);
    }

    [Fact]
    public void NewsLightsItsRedDotAtOnce()
    {
        DataAccountPlayer.PlayerQuest = new PlayerQuest();
        var entry = World.Assets.Template("ui/hub/entry")!.Create();
        entry.Get<ObjectNotification>()!.NotifyList = [NotificationType.QUEST_COMPLETE];
        // Gives the entry time to evaluate its list. The quest record exists but isn't complete,
        // so the dot is off.
        _world.Step(2);
        var dot = entry.Child("badge")!;
        Assert.False(dot.ActiveSelf);
        Tell(NotificationType.QUEST_COMPLETE);
        // No frame is stepped after the notice, so the dot has to change during the call.
        Assert.True(dot.ActiveSelf);
    }

    [Fact]
    public void ApplicationsToTheGuildBeginEmptyWhenNewsOfThemComesFirst()
    {
        // Here the notice creates the missing record, so that the need for an update isn't
        // forgotten.
        Tell(NotificationType.GUILD_APPLICATION_UPDATE);
        Assert.True(DataAccountPlayer.PlayerGuildApplication is { IsNeedUpdate: true, AllApplications.Count: 0 });

        // The id needs more than 32 bits, so it would be damaged if it passed through an int.
        Receive(PlayerDataType.GUILD_APPLICATION, new[] { new GuildApplication { PlayerId = 1L << 40, PlayerName = "Ava" } });
        Assert.False(DataAccountPlayer.PlayerGuildApplication.IsNeedUpdate);
        Assert.Equal((1L << 40, "Ava"), DataAccountPlayer.PlayerGuildApplication.AllApplications.Select(one => (one.PlayerId, one.PlayerName)).Single());
    }

    [Fact]
    public void NewsIsSeenUntilItsPartOfTheAccountComesAnew()
    {
        foreach (var (news, part, isSeen) in Flags)
        {
            // Several entries share a record, so the one from the previous round must go before
            // the null check.
            DataAccountPlayer.ClearAccount();
            Tell(news);
            Assert.Null(isSeen());
            Receive(part, new object());
            // An empty JSON object leaves the flags at false. The notification is included only to
            // name the entry that failed.
            Assert.Equal((news, false), (news, isSeen()));
            Tell(news);
            Assert.Equal((news, true), (news, isSeen()));
            Receive(part, new object());
            Assert.Equal((news, false), (news, isSeen()));
        }
        Assert.Empty(_world.Complaints);
    }

    [Fact]
    public void ANewOfferOfFullSetsIsUnseenAgain()
    {
        var opened = 0;
        ShopSignals.OpenFullSetOffer.Listen(GameManager.Instance, () => opened++);
        // A purchase is recorded so that the last check can tell a new offer from a new record:
        // the notice resets IsShown but must keep the counts.
        Receive(PlayerDataType.FULL_SET_OFFER, new PlayerFullSetOffer { PurchaseCounts = { [3] = 1 } });
        var offer = DataAccountPlayer.PlayerFullSetOffer!;
        offer.IsShown = true;
        Tell(NotificationType.FULL_SET_OFFER_OPEN);
        Assert.Equal((false, 1, 1), (offer.IsShown, opened, offer.PurchaseCounts[3]));
    }

    [Fact]
    public void NewsOfAnEventIsSeenUntilItsRecordComesAnew()
    {
        foreach (var live in LiveEvents.All.Values)
        {
            // Events that lack one of the two notifications can't go through the whole cycle.
            if (live.ProgressNotification is not { } progress || live.ClaimableNotification is not { } claimable) continue;
            Tell(progress, claimable);
            // Notices for an event without a record are dropped and must not create one.
            Assert.Null(live.Progress);
            // Guild war data consists of two JSON records.
            ReceiveEvents(live.Type, GameEventType.GUILD_WAR, GameEventType.EVENT_STARTER_ACCUMULATION);
            Assert.NotNull(LiveEvents.StarterAccumulation.Player);
            Tell(progress);
            // Progress alone must not mark anything as claimable. If the record isn't a
            // ServerCountedProgress, State returns default values and the comparison fails.
            Assert.Equal((live.Type, true, false), State());
            Tell(claimable);
            // The second notice adds its flag and leaves the first one raised.
            Assert.Equal((live.Type, true, true), State());
            ReceiveEvents(live.Type);
            Assert.Equal((live.Type, false, false), State());

            (GameEventType, bool, bool) State() =>
                live.Progress is ServerCountedProgress standing ? (live.Type, standing.IsUpdate, standing.IsComplete) : default;
        }
        Assert.Empty(_world.Complaints);
    }

    [Fact]
    public void NewsOfFestivalAndBossTrialIsSeenAndTheWarOfTheGuildWaitsUntilItIsArranged()
    {
        ReceiveEvents(GameEventType.EVENT_HALLOWEEN_FESTIVAL_2, GameEventType.GUILD_WAR, GameEventType.EVENT_BOSS_TRIAL);
        Tell(NotificationType.EVENT_FESTIVAL_2_UPDATE, NotificationType.EVENT_TRIAL_BOSS_QUEST_UPDATE, NotificationType.GUILD_WAR_SETUP_TIME_PICK);
        Assert.Equal((true, true), (LiveEvents.HalloweenFestival.Player!.IsUpdate, LiveEvents.BossTrial.Player!.IsUpdate));
        // 18 seconds here and one more after the scene change make 19, when the war is still up to
        // date. At 21 seconds it is outdated. The delay thus ends in between, and loading a scene
        // must not cancel it.
        _world.Step(18 * FramesPerSecond);
        // The player enters a battle in the meantime.
        SceneManager.Instance.LoadScene(SceneName.TestUI);
        _world.Step(FramesPerSecond);
        Assert.False(LiveEvents.GuildWar.Player!.IsOutdated);
        _world.Step(2 * FramesPerSecond);
        Assert.True(LiveEvents.GuildWar.Player!.IsOutdated);
    }

    /// <summary>
    /// Builds an answer with an empty record for each given event: a short, the mask of the events,
    /// then the records, each behind a true flag.
    /// </summary>
    private static void ReceiveEvents(params GameEventType[] types)
    {
        var buffer = new ByteBuf();
        buffer.PutShort(0);
        types.Aggregate(new PlayerDataMask(), (mask, type) => mask.With((int)type)).Serialize(buffer);
        // The mask says which events follow but not in what order, so the records go by ascending
        // event number, however the caller lists them.
        foreach (var type in types.Order())
        {
            buffer.PutBool(true);
            buffer.PutJson(new object());
            if (type != GameEventType.GUILD_WAR) continue;
            buffer.PutBool(true);
            buffer.PutJson(new object());
        }
        buffer.Rewind();
        var answer = new EventDataInbound();
        answer.Deserialize(buffer);
        GameEventHandler.OnEventData(answer);
    }

    /// <summary>Deserializes and applies the record like a message from the server.</summary>
    private static void Receive(PlayerDataType type, object record)
    {
        var buffer = new ByteBuf();
        buffer.PutShort(0);
        PlayerDataMask.Of(type).Serialize(buffer);
        buffer.PutJson(record);
        buffer.Rewind();
        var answer = new PlayerDataInbound();
        answer.Deserialize(buffer);
        DataAccountPlayer.SyncData(answer);
    }

    /// <summary>
    /// Sets one bit per notification in two longs and hands them over as a notice. Several
    /// notifications thus arrive at once, and their order in the call is lost.
    /// </summary>
    private static void Tell(params NotificationType[] notifications)
    {
        var masks = new long[2];
        // The number divided by 64 picks the long and the remainder the bit: 70 is bit 6 of the
        // second. The remainder is computed before the shift. Numbers must be from 0 to 127.
        foreach (var type in notifications) masks[(int)type / 64] |= 1L << (int)type % 64;
        var buffer = new ByteBuf();
        buffer.PutLong(masks[0]);
        buffer.PutLong(masks[1]);
        var notice = new ServerNoticeInbound();
        // Reading starts at the buffer's current position, so it has to return to the start after
        // writing.
        buffer.Rewind();
        notice.Deserialize(buffer);
        ServerNotificationHandler.OnNotice(notice);
    }
}
