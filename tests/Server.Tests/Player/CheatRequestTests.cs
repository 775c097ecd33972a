/*
 * Checks how cheat requests are laid out in bytes and what they do to an account on the server.
 * Send builds the message from CheatRequest and returns the code of the answer, and
 * SendSuccessfully also demands success. ChangeAccount serves both to prepare the account and to
 * inspect it. Within a test the requests work on the same account, so later expectations rest on
 * earlier cheats and the order matters.
 */
namespace Eightfold.Server.Tests;

/// <summary>Format and effects of the developers' cheat requests.</summary>
public sealed class CheatRequestTests() : ServerTestBase("2026-07-12")
{
    private const int FirstStageId = CampaignConfig.FirstStageId;

    [Fact]
    public void EveryCheatTypeHasItsOwnBit()
    {
        // C# uses only the lowest six bits of the shift count for a long. A type numbered 64 would
        // therefore get the bit of type 0, which Distinct reveals.
        var types = Enum.GetValues<CheatDataType>();
        Assert.Equal(types.Length, types.Select(type => 1L << (int)type).Distinct().Count());
        Assert.Equal(CheatRequest.All.Length, CheatRequest.All.DistinctBy(request => request.Type).Count());
    }

    /// <summary>Other servers use the same format.</summary>
    [Theory]
    [InlineData(CheatDataType.SET_MONEY, "0100000000000000" + "00" + "20A1070000000000", "0 500000")]
    [InlineData(CheatDataType.ADD_HERO, "0200000000000000" + "03" + "3200", "3 50")]
    [InlineData(CheatDataType.ADD_RESOURCE, "0400000000000000" + "04" + "E9030000" + "01000000" + "01000000", "4 1001 1 1")]
    [InlineData(CheatDataType.CAMPAIGN_SET_STAGE, "0080000000000000" + "15AE0100" + "05", "110101 5")]
    [InlineData(CheatDataType.FAKE_EVENT_TAVERN_QUEST_CREATE, "0000000010000000" + "02" + "0C000000" + "07000000", "12 7")]
    [InlineData(CheatDataType.FAKE_EVENT_TAVERN_QUEST_CREATE, "0000000010000000" + "00", "")]
    [InlineData(CheatDataType.FAKE_EVENT_BATTLE_PASS_QUEST_COMPLETE, "0000000000004000" + "09000000" + "02", "9 2")]
    [InlineData(CheatDataType.FAKE_EVENT_RAREDU_LAND_JUMP_STAGE, "0000000000000008" + "15AE0100", "110101")]
    [InlineData(CheatDataType.SEGMENT_SET_TIER, "0000008000000000" + "03", "3")]
    [InlineData(CheatDataType.SEGMENT_SET_PHASE_AND_TRIGGER, "0000000001000000" + "0200" + "0700", "2 7")]
    [InlineData(CheatDataType.FAKE_REQUEST_FRIEND, "0000000000000080" + "FBFFFFFFFFFFFFFF", "-5")]
    public void RequestContainsTypeBitAndValues(CheatDataType type, string expectedHex, string valuesText)
    {
        // Numbers are written with the lowest byte first, in the width of their parameter. For
        // SET_MONEY, bit 0 fills eight bytes, the money type one, and 500000 (hexadecimal 7A120)
        // becomes 20A1070000000000. The tavern quest cheat puts the count of its values in front:
        // 02 for "12 7", and 00 for no values.
        var values = ParseNumbers(valuesText);
        var body = new ByteBuf();
        CheatRequest.Get(type).CreateMessage(values).Serialize(body);
        Assert.Equal(expectedHex, Convert.ToHexString(body.Written));
        body.Rewind();
        // The position of the lowest set bit is the type: ADD_HERO sends 2, which has one trailing
        // zero and gives type 1. Reading these eight bytes also moves the buffer on to the values,
        // so it must happen before Read.
        Assert.Equal(type, (CheatDataType)System.Numerics.BitOperations.TrailingZeroCount(body.GetLong()));
        Assert.Equal(values, CheatRequest.Get(type).Read(body));
    }

    /// <summary>All other numbers are rejected as out of range.</summary>
    [Fact]
    public void NumbersInRangeAreReadBackUnchanged()
    {
        foreach (var bytes in (int[])[1, 2, 4, 8])
            foreach (var number in (long[])[0, 200, -300, 40_000, 3_000_000_000])
            {
                var (parameter, request, body) = (new CheatParam("number", bytes), new OutboundBuilder(), new ByteBuf());
                // Also called with numbers that don't fit the width, so Write must not throw for
                // them.
                parameter.Write(request, number);
                request.Serialize(body);
                body.Rewind();
                // IsInRange must be true exactly when the number survives writing and reading. One
                // byte can't hold -300, so false is right there, while eight bytes hold all the
                // numbers. Width and number stand on both sides only to appear in the message of a
                // failure.
                Assert.Equal((bytes, number, parameter.IsInRange(number)), (bytes, number, parameter.Read(body) == number));
            }
    }

    /// <summary>
    /// Runs the cheats on a single account, first those that add, then those that take away, and
    /// finally the ones that fill the account and clear its heroes.
    /// </summary>
    [Fact]
    public void CheatsChangeAccount()
    {
        // The player has already won the first stage.
        ChangeAccount(account => account.Get<PlayerCampaign>().QuestMasks[FirstStageId] = 1);
        // Names the fourth stage. As only the first was won before, the cheat has to fill in the
        // second and third as well.
        SendSuccessfully(CheatDataType.CAMPAIGN_SET_PROCESS, FirstStageId + 3);
        // 2 to the power of 33 doesn't fit an int, so a request or account that cut the amount to
        // 32 bits would be noticed.
        SendSuccessfully(CheatDataType.SET_MONEY, (int)MoneyType.Gem, 1L << 33);
        SendSuccessfully(CheatDataType.ADD_PET, 1, 7);
        SendSuccessfully(CheatDataType.ADD_RESOURCE, (int)ResourceType.Equipment, 1006, 1, 0);
        // Needs a piece with this id in the bag, so it has to follow the cheat that adds one.
        SendSuccessfully(CheatDataType.MAX_AWAKEN_ITEM, 1006);
        SendSuccessfully(CheatDataType.ADD_FAKE_MAIL);
        SendSuccessfully(CheatDataType.ADD_FRIEND_REQUEST_RANDOM, 3);
        SendSuccessfully(CheatDataType.SET_READY_QUEST, 1);
        SendSuccessfully(CheatDataType.SET_READY_DAILY_REWARD, 3);
        ChangeAccount(account =>
        {
            // Turns stage ids into positions starting at 1, so that the expected list reads as the
            // first four stages.
            Assert.Equal([1, 2, 3, 4], account.Get<PlayerCampaign>().QuestMasks.Keys.Select(stage => stage - FirstStageId + 1).Order());
            Assert.Equal(FirstStageId + 3, account.Get<PlayerCampaign>().NewestClearedStage);
            Assert.Equal(1L << 33, account.Info.GetMoney(MoneyType.Gem));
            Assert.Equal((1, 7), account.Pets.UnassignedPets.Select(pet => (pet.PetId, pet.Level)).Last());
            var piece = account.Bag.Equipments.Last(piece => piece.Id == 1006);
            Assert.True(piece.AwakeningStars > 0 && piece.Level > UtilityGame.MAX_EQUIPMENT_LEVEL);
            Assert.Equal(
                (4, 1),
                (account.Get<PlayerMailbox>().GeneralMails[0].ResourceRewards.Count, account.Get<PlayerMailbox>().GeneralMails[0].EquipmentRewards.Count));
            Assert.Equal(5, account.Get<PlayerFriendBox>().IncomingRequests.Count);
            Assert.Equal(QuestState.Done, account.Get<PlayerQuest>().QuestProgress[1].State);
            // Making reward 3 ready means that two count as claimed and the third is waiting.
            Assert.Equal((2, true), (account.Get<PlayerDailyLogin>().ClaimedCount, account.Get<PlayerDailyLogin>().HasUnclaimedReward));
        });
        // A negative amount takes away. Five pieces are asked for although the test added just
        // one, and the request still succeeds and leaves none.
        SendSuccessfully(CheatDataType.ADD_RESOURCE, (int)ResourceType.Equipment, 1006, -5, 0);
        // This is -int.MaxValue, or -2147483647. From 8589934592 gems, 6442450945 remain.
        SendSuccessfully(CheatDataType.ADD_RESOURCE, (int)ResourceType.Money, (int)MoneyType.Gem, int.MinValue + 1, 0);
        ChangeAccount(account => Assert.DoesNotContain(account.Bag.Equipments, piece => piece.Id == 1006));
        ChangeAccount(account => Assert.Equal((1L << 33) - int.MaxValue, account.Info.GetMoney(MoneyType.Gem)));
        // The client can load the pets, however often more are requested.
        for (var i = 0; i < 4; i++) SendSuccessfully(CheatDataType.ADD_RESOURCE, (int)ResourceType.Pet, 11, 400, 0);
        Assert.NotEmpty(FetchData<PlayerPets>(PlayerDataType.PET_COLLECTION).UnassignedPets);
        // The sample progress also contains gear. It doesn't need space in the bag.
        SendSuccessfully(CheatDataType.ADD_RESOURCE, (int)ResourceType.Equipment, 1006, BagCapacity.MaxPieces, 0);
        SendSuccessfully(CheatDataType.PLAYED_FOR_WEEKS);
        SendSuccessfully(CheatDataType.CLEAR_ALL_HEROES);
        // Hero 0 at level 1 remains, so clearing the heroes doesn't leave the player without one.
        ChangeAccount(account => Assert.Equal([(0, 1)], account.Heroes.Heroes.Select(hero => (hero.HeroId, hero.Level))));
    }

    /// <summary>
    /// Sends the same request before and after the event is started, so that only the running event
    /// can explain the different results.
    /// </summary>
    [Theory]
    [InlineData(GameEventType.EVENT_TAVERN, CheatDataType.FAKE_EVENT_TAVERN_QUEST_CREATE, "2 5")]
    [InlineData(GameEventType.EVENT_PET_BINGO, CheatDataType.PET_BINGO_RESET, "")]
    [InlineData(GameEventType.EVENT_BATTLE_PASS, CheatDataType.FAKE_EVENT_BATTLE_PASS_LEVEL, "12")]
    [InlineData(GameEventType.EVENT_BATTLE_PASS, CheatDataType.FAKE_EVENT_BATTLE_PASS_QUEST_COMPLETE, "1 2")]
    [InlineData(GameEventType.EVENT_HALLOWEEN_FESTIVAL_1, CheatDataType.FAKE_EVENT_HALLOWEEN_FESTIVAL_1_EVENT_POINT, "2")]
    [InlineData(GameEventType.EVENT_HALLOWEEN_FESTIVAL_2, CheatDataType.FAKE_EVENT_HALLOWEEN_FESTIVAL_2_EVENT_POINT, "90")]
    [InlineData(GameEventType.EVENT_FROZEN_LAND, CheatDataType.FAKE_EVENT_FROZEN_LAND_JUMP_STAGE, "110103")]
    [InlineData(GameEventType.EVENT_RAREDU_LAND, CheatDataType.FAKE_EVENT_RAREDU_LAND_JUMP_STAGE, "110103")]
    public void EventCheatsOnlyWorkDuringEvent(GameEventType eventType, CheatDataType type, string valuesText)
    {
        var values = ParseNumbers(valuesText);
        // Accepts any refusal, because the code may differ between the events.
        Assert.NotEqual(LogicCode.SUCCESS, Send(type, values));
        SendSuccessfully(CheatDataType.RUN_EVENT, (int)eventType, 0);
        string? previousProgress = null;
        // Kept as text, because a reference to the progress object would show later changes as
        // well. It also allows one comparison for events with different kinds of progress.
        ChangeAccount(account => previousProgress = Json.Write(Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.All[eventType]).Progress));
        SendSuccessfully(type, values);
        ChangeAccount(account =>
            Assert.NotEqual(previousProgress, Json.Write(Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.All[eventType]).Progress)));
    }

    [Fact]
    public void SurvivalCardsCanBeRerolled()
    {
        // No cards are offered before the first wave.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Ask<LogicCodeAndIntListInbound>(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD).LogicCode);
        // Saving a wave is what makes cards available. The offer must then belong to this same
        // wave 3.
        ChangeAccount(account => account.Get<PlayerSurvival2>().SaveWave(3));
        var response = Ask<LogicCodeAndIntListInbound>(OpCode.SURVIVAL_RANDOM_CHEAT_BUFF_CARD);
        Assert.Equal(LogicCode.SUCCESS, response.LogicCode);
        Assert.NotEmpty(response.IdList);
        ChangeAccount(account => Assert.Equal(3, account.Get<PlayerSurvival2>().OfferedWave));
        // The cards sent to the client must be the ones stored in the account, in the same order.
        ChangeAccount(account => Assert.Equal(response.IdList, account.Get<PlayerSurvival2>().OfferedCardIds));
    }

    /// <summary>
    /// An empty text gives an empty array. Without RemoveEmptyEntries, Split would return one empty
    /// string, and long.Parse would throw.
    /// </summary>
    private static long[] ParseNumbers(string text) => [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(long.Parse)];

    /// <summary>
    /// Leaves the judgement to the caller, for tests that expect a refusal.
    /// </summary>
    private LogicCode Send(CheatDataType type, params long[] values) =>
        Ask<LogicCodeInBound>(OpCode.FAKE_DATA, CheatRequest.Get(type).CreateMessage(values)).LogicCode;

    private void SendSuccessfully(CheatDataType type, params long[] values) => Assert.Equal(LogicCode.SUCCESS, Send(type, values));
}
