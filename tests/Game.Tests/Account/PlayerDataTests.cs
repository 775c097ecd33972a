/*
 * Checks how account data is read from server messages, changed by rewards and payments, and kept
 * on the device. The message test writes records into a ByteBuf by hand and lets PlayerDataInbound
 * read them back. Tests of levels and payments put a record in place with Install, act through
 * ResourcesUtil and then look at the same object. Tests of local data write to or reload from
 * World.Device.Settings, so they need a GameWorld before they touch PlayerLocalData.Instance.
 */
namespace Eightfold.Tests;

public class PlayerDataTests
{
    [Fact]
    public void RecordsAreReadInOrderAndDamagedOnesAreSkipped()
    {
        using var world = new GameWorld();
        var buffer = new ByteBuf();
        buffer.PutShort(0);
        // Types 28 and 105 are unknown and carry no data. The client doesn't keep type 6: its record is skipped.
        new PlayerDataMask(1L << 0 | 1L << 3 | 1L << 6 | 1L << 28 | 1L << 24 | 1L << 43, 1L << 0 | 1L << 41).Serialize(buffer);
        // Payloads follow in ascending order of type, whatever the order of the bits above: 0, 3,
        // 6, 24, 43 and then 64, which is bit 0 of the second word.
        buffer.PutJson(new PlayerBasicInfo { Level = 7 });
        // This stands where the campaign, type 3, should be. It can't be unpacked but is a
        // complete string, so the reader can move past it and list the type in FailedParts.
        buffer.PutString("no packed text", isShortString: false);
        // The payload of type 6 appears in neither Data nor FailedParts, but its bytes must still
        // be consumed or the pets would be read from the wrong place.
        buffer.PutJson(new[] { 1 });
        buffer.PutJson(new PlayerPets { ExpansionCount = 3 });
        // Guild members get a second record.
        buffer.PutJson(new PlayerGuild { GuildId = 12 });
        buffer.PutJson(new GuildDetail { GuildId = 12 });
        // As the last payload, this one only arrives intact if each record before it was consumed
        // to its exact end.
        buffer.PutJson(new PlayerStarterWeapon { IsBought = true });
        buffer.Rewind();

        var message = new PlayerDataInbound();
        message.Deserialize(buffer);
        Assert.Equal(
            [PlayerDataType.BASIC_INFO, PlayerDataType.PET_COLLECTION, PlayerDataType.GUILD_BASIC_INFO, PlayerDataType.STARTER_WEAPON], message.Data.Keys);
        Assert.Equal([PlayerDataType.CAMPAIGN], message.FailedParts);
        Assert.True(((PlayerStarterWeapon)message.Data[PlayerDataType.STARTER_WEAPON]).IsBought);

        // The four known types are 0, 63, 64 and 67, so they fill the edges of both words. Type
        // 200 lies beyond the 128 bits and leaves no trace.
        Assert.Equal(new PlayerDataMask(1L << 0 | 1L << 63, 1L << 0 | 1L << 3), PlayerDataMask.Of(
            PlayerDataType.BASIC_INFO, PlayerDataType.STARTER_PACK_SKIN, PlayerDataType.STARTER_WEAPON,
            PlayerDataType.DAILY_ENHANCE_PACK, (PlayerDataType)200));
    }

    [Fact]
    public void TwoLevelUpsFillStaminaOnce()
    {
        using var world = new GameWorld();
        var account = Install(new PlayerBasicInfo { Money = { [MoneyType.Stamina] = 5 } });
        var config = World.Assets.Get<BasicInfoConfig>("conf/player/common/basic_info_config")!;
        var needed = config.AccountLevelConfigs[0].ExpToNextLevel + config.AccountLevelConfigs[1].ExpToNextLevel;
        // The first two entries lead from level 1 to level 3, and the 7 left over count towards
        // the next level.
        ResourcesUtil.Instance.AddResource(ResourceType.Money, (int)MoneyType.AccountExp, needed + 7);
        Assert.Equal((3, 7), (account.Level, account.GetAccountExp()));
        // Stamina ends at exactly the maximum of the level reached, so the two level-ups neither
        // add up nor use the maximum of level 2.
        Assert.Equal(config.GetMaxStamina(3), account.GetMoney(MoneyType.Stamina));

        // The level stops at its maximum.
        ResourcesUtil.Instance.AddResource(ResourceType.Money, (int)MoneyType.AccountExp, int.MaxValue);
        Assert.Equal((config.MaxLevel, (long)config.AccountLevelConfigs[^1].ExpToNextLevel), (account.Level, account.GetAccountExp()));
    }

    [Fact]
    public void PaymentRequiresEnoughMoney()
    {
        using var world = new GameWorld();
        var account = Install(new PlayerBasicInfo { Money = { [MoneyType.Gold] = 100 } });
        var resources = ResourcesUtil.Instance;
        Assert.True(resources.CanAfford([]));
        // All prices must be covered together: the gold is there, but the missing gem makes the
        // whole list unaffordable.
        Assert.False(resources.CanAfford([new Money(MoneyType.Gold, 100), new Money(MoneyType.Gem, 1)]));
        Assert.False(resources.TryPay(new Money(MoneyType.Gem, 1)));
        // A price of zero can be paid even with a money type that the account doesn't hold.
        Assert.True(resources.TryPay(new Money(MoneyType.Gem, 0)));
        Assert.True(resources.TryPay(new Money(MoneyType.Gold, 60)));
        // Only 40 are left after the first payment. The refused one must take nothing, which the
        // balance below confirms.
        Assert.False(resources.TryPay(new Money(MoneyType.Gold, 60)));
        Assert.Equal(40, account.GetMoney(MoneyType.Gold));
    }

    [Fact]
    public void StaminaRegeneratesByServerTime()
    {
        // The result is the gain and the new start of the interval. Three intervals of 300 fit
        // into 1000 seconds, but only 2 points fit below 60. The start still moves to 900, so the
        // last 100 seconds keep counting.
        Assert.Equal((2, 900), Regeneration.Calculate(now: 1000, lastTime: 0, current: 58, max: 60, interval: 300, amount: 1));
        Assert.Equal((0, 900), Regeneration.Calculate(now: 1000, lastTime: 0, current: 75, max: 60, interval: 300, amount: 1));
        // An interval of zero means no regeneration: the start stays unchanged and nothing is
        // divided by zero.
        Assert.Equal((0, 0), Regeneration.Calculate(now: 1000, lastTime: 0, current: 0, max: 60, interval: 0, amount: 1));
    }

    [Fact]
    public void DamagedLocalDataIsBackedUpAndReplaced()
    {
        using var world = new GameWorld();
        World.Device.Settings.Set("local_player", """{"9": "loud"}""");
        // The first access to Instance loads the saved text. As that fails, a fresh record that
        // needs registration takes its place.
        Assert.True(PlayerLocalData.Instance.NeedsRegistration);
        Assert.Equal("""{"9": "loud"}""", World.Device.Settings.GetText("local_player_broken"));
        Assert.Contains(world.LoggedProblems, line => line.Contains("local_player_broken"));
    }

    [Fact]
    public void LocalDataIsSavedAndRestored()
    {
        using var world = new GameWorld();
        var local = PlayerLocalData.Instance;
        (local.AuthProvider, local.AuthToken) = (AuthProvider.FACEBOOK, "token");
        local.MusicVolume.Value = 0.25f;
        local.MarkItemNew(12, 7);
        PlayerLocalData.Instance.Save();
        DataAccountPlayer.Reset();

        // Instance is fetched again after the reset, so the values below must come from the saved
        // text and not from the object filled above.
        local = PlayerLocalData.Instance;
        Assert.Equal((AuthProvider.FACEBOOK, "token", 0.25f), (local.AuthProvider, local.AuthToken, local.MusicVolume.Value));
        local.UnmarkItemNew(12, 7);
        Assert.Empty(local.NewItems);

        DataAccountPlayer.SignOut();
        Assert.Equal(AuthProvider.DEVICE_INFO, local.AuthProvider);
        Assert.False(local.CanAutoLogin());
        // Signing out clears the login but keeps settings that belong to the device.
        Assert.Equal(0.25f, local.MusicVolume.Value);
    }

    /// <summary>
    /// Makes the record the current one of the account and returns the same object, so that tests
    /// see later changes in it. TutorialStep is overwritten, whatever the caller has set.
    /// </summary>
    private static PlayerBasicInfo Install(PlayerBasicInfo record)
    {
        record.TutorialStep = 2000;
        PlayerDataBlock.Of(PlayerDataType.BASIC_INFO)!.Install(record);
        return record;
    }

    [Theory]
    [InlineData("", "111111")]
    [InlineData("1;0;1;1;0;1", "101101")]
    [InlineData("loud;;0", "110111")]
    public void BattleDetailsAreVisibleUnlessDisabled(string savedText, string expectedVisibility)
    {
        using var world = new GameWorld();
        World.Device.Settings.Set("QualitySettings", savedText);
        // Only a part that reads 0 hides its detail. Missing, empty and unreadable parts count as
        // visible, so "loud;;0" hides just the third and gives 110111.
        Assert.Equal(expectedVisibility, string.Concat(Enum.GetValues<BattleDetail>().Select(detail => BattleDetails.IsShown(detail) ? 1 : 0)));
        BattleDetails.Set(BattleDetail.FogLayer, isShown: false);
        Assert.False(BattleDetails.IsShown(BattleDetail.FogLayer));
        // Switching one detail off must not disturb another one's saved state.
        Assert.Equal(expectedVisibility[0] == '1', BattleDetails.IsShown(BattleDetail.MidLayer));
    }
}
