/*
 * Checks which offers, prices and daily rewards an account gets as server time, purchases, A/B
 * test variants and money change. Tests open a GameWorld first, set the clock where the result
 * depends on it, and put hand-made records into the static properties of DataAccountPlayer, from
 * which the shop code reads them. Packs, prices and steps come from the game's assets, so changing
 * those can change the expected ids and amounts.
 */
namespace Eightfold.Tests;

public class OfferTests
{
    [Fact]
    public void SpecialOfferEndsByTimeOrPurchase()
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(1_000_000);
        var pack = AssetPaths.SpecialOfferData.Get()!.Packs[0];
        var offers = new PlayerSpecialOffer();
        Assert.False(offers.HasActiveSpecialOffer());
        // The end is exclusive: opened exactly one Duration ago, the pack can no longer be bought.
        // Moving the opening one second later leaves one second of sale.
        offers.OpeningTimes[pack.Id] = GameManager.GetCurrentTime() - pack.Duration;
        Assert.False(offers.IsPurchasable(pack));
        offers.OpeningTimes[pack.Id]++;
        Assert.True(offers.HasActiveSpecialOffer());
        offers.Close(pack.Id);
        Assert.False(offers.IsPurchasable(pack));
    }

    /// <summary>Each starter offer is available for three days.</summary>
    [Theory]
    [InlineData(0, 0, 0, 1)]
    [InlineData(3 * 86400 - 1, 0, 0, 1)]
    [InlineData(3 * 86400, 0, 0, 2)]
    [InlineData(9 * 86400, 0, 0, null)]
    [InlineData(0, 1, 0, null)]
    [InlineData(0, 1, 1, 1)]
    public void StarterOffersChangeUntilFirstPurchase(long accountAgeSeconds, int purchases, int uncountedPurchases, int? expectedPackId)
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(2_000_000_000);
        // Account age selects the pack. At 3 * 86400 - 1 seconds the first pack is in its last
        // second, at 3 * 86400 the second begins, and at 9 * 86400 none is left.
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { CreatedTime = 2_000_000_000 - accountAgeSeconds };
        DataAccountPlayer.PlayerStatistics = new PlayerStatistics { PurchaseCount = purchases };
        // Ignored purchases offset PurchaseCount: one purchase with one ignored still shows pack
        // 1, while one with none ignored ends the offers.
        DataAccountPlayer.PlayerShop = new PlayerShop { PurchasesIgnoredByFirstOffer = uncountedPurchases };
        Assert.Equal(expectedPackId, PlayerShop.GetCurrentFirstPurchasePack(out var end)?.Id);
        // The end is the next multiple of three days after creation. An age of 259,199 seconds
        // leaves 1 second, and 259,200 leaves a full 259,200 again.
        if (expectedPackId is not null) Assert.Equal(3 * 86400 - accountAgeSeconds % (3 * 86400), end - 2_000_000_000);
    }

    /// <summary>A/B tests show some players the packs in another order or at another price.</summary>
    [Theory]
    [InlineData(0, new[] { 1, 2 }, 4.99f)]
    [InlineData(1, new[] { 2, 1 }, 2.99f)]
    public void AbTestVariantChangesPacksAndPrices(int variant, int[] groups, float price)
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(1_000_000);
        // Both groups start now, so both are on sale and the variant can only change their order.
        DataAccountPlayer.PlayerFlashSale3 = new PlayerFlashSale3 { StartTimes = { [1] = 1_000_000, [2] = 1_000_000 } };
        DataAccountPlayer.PlayerStarterWeapon = new PlayerStarterWeapon { OfferStartTime = 1_000_000 };
        foreach (var abTest in (AbTest[])[AbTest.FlashSale3, AbTest.StarterWeaponPrice])
            RemoteConfig.Instance.SetOverride(abTest, variant);
        Assert.Equal(groups, PackFamily.GroupedFlashSales.Packs.OnSale(PlayerContext.Local).Select(pack => pack.GroupId).Distinct());
        // Single also fails if a variant leaves two weapon packs on sale at once.
        Assert.Equal(price, PackFamily.StarterWeapons.Packs.OnSale(PlayerContext.Local).Single().DollarPrice);
    }

    [Theory]
    [InlineData(2_499, 1_000_000, false)]
    [InlineData(2_500, 1_000_000, true)]
    [InlineData(2_500, 5_000_000_000, false)]
    public void HighVipLevelsSkipAdsWhileBenefitIsAvailable(int points, long now, bool skipsAds)
    {
        using var world = new GameWorld();
        var player = new PlayerBasicInfo();
        // The time is passed in a changed copy of the rules, so the world's clock plays no part
        // here. Exactly 2,500 points are enough.
        player.Earn(MoneyType.VipPoint, points, DataAccountPlayer.Rules with { Now = now });
        Assert.Equal(skipsAds, player.CanSkipAds);
    }

    [Fact]
    public void ChestDrawUsesFirstAffordablePrice()
    {
        using var world = new GameWorld();
        var chest = AssetPaths.ShopChests.Get()!.Chests[0];
        var (key, gems) = (chest.GetAlternativePrices(isSingle: true)[0], chest.GetAlternativePrices(isSingle: true)[1]);
        var account = DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        // With no money at all, GetCurrent still returns a price to show: the gems, not the key.
        Assert.Equal((false, gems), (DrawPrice.IsAffordable(isSingle: true, chest), DrawPrice.GetCurrent(isSingle: true, chest)));
        account.Money[gems.MoneyType] = gems.Value;
        Assert.Equal((true, gems), (DrawPrice.IsAffordable(isSingle: true, chest), DrawPrice.GetCurrent(isSingle: true, chest)));
        // The gems are still held, so both prices are affordable and the earlier one in the list
        // wins.
        account.Money[key.MoneyType] = key.Value;
        Assert.Equal(key, DrawPrice.GetCurrent(isSingle: true, chest));
    }

    /// <summary>A new day begins at midnight, server time, not 24 hours after the last claim.</summary>
    [Fact]
    public void NextCheckInIsAvailableAfterMidnight()
    {
        using var world = new GameWorld();
        GameManager.SetServerTime(DateTimeOffset.Parse("2026-07-01T23:59:50Z").ToUnixTimeSeconds());
        var weapon = new PlayerStarterWeapon();
        weapon.Buy(GameManager.GetCurrentTime());
        Assert.Equal(1, weapon.ClaimableStep(DataAccountPlayer.Rules)?.Id);
        weapon.ClaimReward(GameManager.GetCurrentTime());
        Assert.Null(weapon.ClaimableStep(DataAccountPlayer.Rules));
        // Twenty seconds lead from 23:59:50 to 00:00:10, which opens step 2 although almost no
        // time has passed since the claim.
        GameManager.SetServerTime(GameManager.GetCurrentTime() + 20);
        Assert.Equal(2, weapon.ClaimableStep(DataAccountPlayer.Rules)?.Id);
        // The new day has already made a step claimable, so the null below comes from the count
        // alone: after seven claims nothing is left.
        weapon.ClaimedDayCount = 7;
        Assert.Null(weapon.ClaimableStep(DataAccountPlayer.Rules));
    }
}
