namespace Eightfold.Tests;

/// <summary>Shared rules for the money of an account: regeneration, rewards and payments.</summary>
public sealed class PurseTests : IDisposable
{
    private const long Now = 1_000_000;

    private readonly GameWorld _world = new();

    private RuleBook Rules => new(World.Assets, Now);

    public void Dispose() => _world.Dispose();

    /// <summary>Stamina regenerates by one every five minutes, up to 60. Rewards may exceed this maximum.</summary>
    [Theory]
    [InlineData(30, 50 * 60, 40, 80)]
    [InlineData(30, 20_000, 40, 100)]
    [InlineData(90, 50 * 60, 40, 130)]
    [InlineData(30, -3600, 40, 70)]
    public void WhatHasComeBackDoesNotGiveWayToAReward(int held, int secondsAgo, int reward, int expected)
    {
        Assert.Equal((60, 300, 1), (Rules.AccountRules.GetMaxStamina(1), Rules.AccountRules.StaminaIntervalTime, Rules.AccountRules.StaminaIntervalValue));
        var info = new PlayerBasicInfo { Money = { [MoneyType.Stamina] = held }, LastRegenTimes = new() { [MoneyType.Stamina] = Now - secondsAgo } };
        info.Earn(MoneyType.Stamina, reward, Rules);
        Assert.Equal(expected, info.GetMoney(MoneyType.Stamina));
        Assert.InRange(info.GetTimeRegen(MoneyType.Stamina), Now - 299, Now);
    }

    [Fact]
    public void AnHourCountsForWhoPaysToo()
    {
        var info = new PlayerBasicInfo
        {
            Money = { [MoneyType.PVPTicket] = 0 }, LastRegenTimes = new() { [MoneyType.PVPTicket] = Now - Rules.Get(Loaders.ArenaConfig).TicketRegenInterval }
        };
        Assert.True(info.TryPay(new Money(MoneyType.PVPTicket, 1), Rules));
        Assert.False(info.TryPay(new Money(MoneyType.PVPTicket, 1), Rules));
        Assert.False(info.TryPay(new Money(MoneyType.Gold, -5), Rules));
        Assert.Equal(0, info.GetMoney(MoneyType.Gold));
    }

    /// <summary>The card expired half an hour ago. With it, a ticket took one hour, without it two.</summary>
    [Fact]
    public void TheArenasCardHurriesTicketsUntilItsEnd()
    {
        const int hour = 3600;
        var info = new PlayerBasicInfo
        {
            Money = { [MoneyType.PVPTicket] = 0 }, LastRegenTimes = new() { [MoneyType.PVPTicket] = Now - 4 * hour }, ArenaCardEnd = Now - hour / 2,
            ArenaCardInterval = hour
        };
        for (var look = 0; look < 2; look++) info.Regenerate(Rules);
        Assert.Equal((3, Now - hour), (info.GetMoney(MoneyType.PVPTicket), info.GetTimeRegen(MoneyType.PVPTicket)));
    }

    /// <summary>
    /// Nothing regenerates at or above the maximum, so the interval starts with the payment. Below it, the running
    /// interval continues.
    /// </summary>
    [Theory]
    [InlineData(60, 0)]
    [InlineData(90, 0)]
    [InlineData(59, 200)]
    public void WhatWasFullTakesAWholeIntervalToComeBack(int held, int running)
    {
        var info = new PlayerBasicInfo { Money = { [MoneyType.Stamina] = held }, LastRegenTimes = new() { [MoneyType.Stamina] = Now - 200 } };
        Assert.True(info.TryPay(new Money(MoneyType.Stamina, 5), Rules));
        Assert.Equal(Now - running, info.GetTimeRegen(MoneyType.Stamina));
    }

    /// <summary>The bonus must also work where a training step earns a single coin: a fraction of one coin would be rounded away.</summary>
    [Fact]
    public void AVipLevelPaysForTraining()
    {
        var (plain, raised) = (Gold(new PlayerBasicInfo()), Gold(new PlayerBasicInfo { VipLevel = 5 }));
        Assert.Equal(1.15, (double)raised / plain, 0.001);

        long Gold(PlayerBasicInfo player) => Training.GetRewards(CampaignConfig.FirstStage, hero: 0, steps: 5760, player, Rules)[0].Value;
    }

    [Theory]
    [InlineData("Ava", true)]
    [InlineData("Đặng Thị Ánh", true)]
    [InlineData("สมชาย ใจดี", true)]
    [InlineData("A\u0007va", false)]
    [InlineData("A\u200Bva", false)]
    [InlineData("Ava\u202E", false)]
    [InlineData("A\u00A0va", false)]
    [InlineData("\u3164\u3164\u3164\u3164", false)]
    [InlineData("A\nva", false)]
    [InlineData("\uFDFD\uFDFD\uFDFD", false)]
    public void ANameIsWhatIsSeenOfIt(string name, bool isGood) => Assert.Equal(isGood, Rules.AccountRules.IsValidName(name));
}
