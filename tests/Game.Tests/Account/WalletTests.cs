namespace Eightfold.Tests;

/// <summary>Shared rules for the money of an account: regeneration, rewards and payments.</summary>
public sealed class WalletTests : IDisposable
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
    public void RegeneratedStaminaIsAddedBeforeReward(int ownedStamina, int secondsAgo, int reward, int expected)
    {
        Assert.Equal((60, 300, 1), (Rules.AccountRules.GetMaxStamina(1), Rules.AccountRules.StaminaRegenSeconds, Rules.AccountRules.StaminaRegenAmount));
        var info = new PlayerBasicInfo { Money = { [MoneyType.Stamina] = ownedStamina }, LastRegenTimes = new() { [MoneyType.Stamina] = Now - secondsAgo } };
        info.Earn(MoneyType.Stamina, reward, Rules);
        Assert.Equal(expected, info.GetMoney(MoneyType.Stamina));
        Assert.InRange(info.GetLastRegenTime(MoneyType.Stamina), Now - 299, Now);
    }

    [Fact]
    public void PaymentIncludesRegeneratedTickets()
    {
        var info = new PlayerBasicInfo
        {
            Money = { [MoneyType.PVPTicket] = 0 },
            LastRegenTimes = new() { [MoneyType.PVPTicket] = Now - Rules.Get(AssetPaths.ArenaConfig).TicketRegenInterval }
        };
        Assert.True(info.TryPay(new Money(MoneyType.PVPTicket, 1), Rules));
        Assert.False(info.TryPay(new Money(MoneyType.PVPTicket, 1), Rules));
        Assert.False(info.TryPay(new Money(MoneyType.PVPTicket, -5), Rules));
        Assert.Equal(0, info.GetMoney(MoneyType.PVPTicket));
    }

    /// <summary>The card expired half an hour ago. With it, a ticket took one hour, without it two.</summary>
    [Fact]
    public void ArenaCardSpeedsUpTicketsUntilItExpires()
    {
        const int hour = 3600;
        var info = new PlayerBasicInfo
        {
            Money = { [MoneyType.PVPTicket] = 0 }, LastRegenTimes = new() { [MoneyType.PVPTicket] = Now - 4 * hour }, ArenaCardEnd = Now - hour / 2,
            ArenaCardInterval = hour
        };
        for (var pass = 0; pass < 2; pass++) info.Regenerate(Rules);
        Assert.Equal((3, Now - hour), (info.GetMoney(MoneyType.PVPTicket), info.GetLastRegenTime(MoneyType.PVPTicket)));
    }

    /// <summary>
    /// Nothing regenerates at or above the maximum, so the interval starts with the payment. Below it, the running
    /// interval continues.
    /// </summary>
    [Theory]
    [InlineData(60, 0)]
    [InlineData(90, 0)]
    [InlineData(59, 200)]
    public void PaymentFromFullStaminaStartsNewInterval(int ownedStamina, int elapsedSeconds)
    {
        var info = new PlayerBasicInfo { Money = { [MoneyType.Stamina] = ownedStamina }, LastRegenTimes = new() { [MoneyType.Stamina] = Now - 200 } };
        Assert.True(info.TryPay(new Money(MoneyType.Stamina, 5), Rules));
        Assert.Equal(Now - elapsedSeconds, info.GetLastRegenTime(MoneyType.Stamina));
    }

    /// <summary>The bonus must also work where a training step earns a single coin: a fraction of one coin would be rounded away.</summary>
    [Fact]
    public void VipLevelIncreasesTrainingRewards()
    {
        var (regularGold, vipGold) = (Gold(new PlayerBasicInfo()), Gold(new PlayerBasicInfo { VipLevel = 5 }));
        Assert.Equal(1.15, (double)vipGold / regularGold, 0.001);

        long Gold(PlayerBasicInfo player) => Training.GetRewards(CampaignConfig.FirstStageId, heroId: 0, intervalCount: 5760, player, Rules)[0].Value;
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
    public void PlayerNameMustConsistOfVisibleCharacters(string name, bool isValid) => Assert.Equal(isValid, Rules.AccountRules.IsValidName(name));
}
