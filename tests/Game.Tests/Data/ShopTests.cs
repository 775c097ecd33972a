/*
 * Checks the shops: which packs exist, who may buy them and how often, and what chests contain.
 * Some tests go through the game's own tables, to find duplicate product ids, poor offers or
 * currencies that no shop sells. Others replace a table through World.Assets.TextOverride to show
 * how its cells are read. What a player sees depends on DataAccountPlayer.PlayerBasicInfo, so
 * tests set it before they ask for the packs of PlayerContext.Local.
 */
using System.Reflection;

namespace Eightfold.Tests;

public sealed class ShopTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The store identifies a purchase by its product id alone, so packs with the same id would be indistinguishable.</summary>
    [Fact]
    public void StoreProductIdsAreUnique()
    {
        // Reflection includes shops that are added to AssetPaths later, provided their fields have
        // one of the two types selected below.
        var paths = typeof(AssetPaths).GetFields(BindingFlags.Static | BindingFlags.Public).Select(field => field.GetValue(null)).ToList();
        // A path with a brace is a template that needs a value filled in, so it can't be loaded as
        // it stands.
        var shops = paths.OfType<AssetPath<PackCollection>>().Where(path => !path.Path.Contains('{')).Select(path => path.Get()!);
        var events = paths.OfType<AssetPath<EventData<PackCollection>>>().SelectMany(path => path.Get()!.Collections).Select(dataSet => dataSet.Content);
        var packs = shops.Concat(events)
            .SelectMany(shop => shop.Packs)
            .Concat(Land.HeroLands.SelectMany(land => land.Shop!.Packs.All(DataAccountPlayer.Rules))).ToList();
        // Guards against a search that finds too little: with no packs, the comparisons below
        // would pass without checking anything.
        Assert.True(packs.Count > 200);
        var storePacks = packs.Where(pack => pack.StoreProductId.Length > 0).ToList();
        // Packs without a product id aren't sold through the store and were left out above, or
        // their empty ids would count as duplicates.
        Assert.Equal([], storePacks.CountBy(pack => pack.StoreProductId).Where(product => product.Value > 1).Select(product => product.Key));
        Assert.Equal([], storePacks.Where(pack => pack.DollarPrice <= 0 || pack.VipPoints <= 0).Select(pack => pack.StoreProductId));
        // The store shows the pack's name when it asks for confirmation.
        Assert.Equal([], storePacks.Where(pack => pack.NameKey.Length == 0 && pack.Rewards.Count == 0).Select(pack => pack.StoreProductId));
        Assert.All(storePacks, pack => Assert.NotEmpty(pack.GetName()));
        Assert.Empty(_world.LoggedProblems);
    }

    [Fact]
    public void LargerGemPacksHaveMoreGemsPerDollar()
    {
        var gemsPerDollar = AssetPaths.ShopCurrencyData.Get()!.Packs.Where(pack => pack.ShopSection == ShopSection.Gem)
            .Select(pack => pack.Rewards[0].Value / pack.DollarPrice).ToList();
        // Equal ratios pass too; only a larger pack with fewer gems per dollar fails. This relies
        // on the table listing packs from small to large.
        Assert.Equal(gemsPerDollar.Order(), gemsPerDollar);
    }

    [Fact]
    public void PackIsReadFromAllItsRows()
    {
        // The row with a blank id adds a second reward to pack 7. In type_user, 1 restricts a pack
        // to free users and 2 to the others.
        World.Assets.TextOverride = file => file != "conf/shop_data/shop_bundle.csv" ? null : """
            id,name,price,android_package_name,vip_point,type_user,duration_in_days,res_type,res_id,res_value,first_bonus_res_type,first_bonus_res_id,first_bonus_res_value
            7,seven,4.99,product_7,50,1,2,Money,0,100,Money,1,5
            ,,,,,,,Hero,3,1,,,
            8,eight,-1,,0,2,,Money,3,20,,,
            """;
        var packs = AssetPaths.BundlePacks.Get()!;
        var seven = packs.GetPurchasePack("product_7")!;
        // The 50 VIP points come last, as money with id 10. Pack 8 has 0 points and therefore no
        // such entry.
        Assert.Equal(["100 Money 0", "1 Hero 3", "50 Money 10"], seven.GetRewards().ConvertAll(reward => reward.ToString()));
        // The first purchase bonus is kept apart from the rewards, and two days become 2 * 86400 =
        // 172800 seconds.
        Assert.Equal(("5 Money 1", 172800), (seven.Bonus[0].ToString(), seven.Duration));
        Assert.Equal((true, false), (seven.IsFor(isFreeUser: true), seven.IsFor(isFreeUser: false)));
        var eight = packs.GetPurchasePack(8)!;
        Assert.Equal((false, true), (eight.IsFor(isFreeUser: true), eight.IsFor(isFreeUser: false)));
        Assert.Equal(["20 Money 3"], eight.GetRewards().ConvertAll(reward => reward.ToString()));
    }

    /// <summary>A limit of 0 withdraws a pack from sale. With -1 or an empty cell, it has no limit.</summary>
    [Fact]
    public void PackWithLimitOfZeroIsSoldOut()
    {
        World.Assets.TextOverride = file => file != "conf/arena/config/arena_shop.csv" ? null : """
            currency_type,id,money_type,money_value,limit,res_type,res_id,res_value
            Arena,1,36,10,0,Money,3,1
            Arena,2,36,10,-1,Money,3,1
            Arena,3,36,10,,Money,3,1
            Arena,4,36,10,2,Money,3,1
            """;
        // Null stands for no limit and must not be confused with 0, which means that nothing is
        // left to buy.
        Assert.Equal([0, null, null, 2],
            AssetPaths.ArenaShopData.Get()!.Packs.ConvertAll(pack => PackFamily.ArenaShop.RemainingPurchasesOf(pack, PlayerContext.Local)));
    }

    /// <summary>Some packs are only for players who have never paid, others only for those who have. Both groups see equally many packs.</summary>
    [Fact]
    public void PacksDependOnPreviousPurchases()
    {
        // The player's status is set before each request, as the choice of packs depends on it.
        var storePacks = ((bool[])[true, false]).Select(isFree =>
        {
            DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo { IsFreeUser = isFree };
            return ShopTabContent.All[ShopTab.BUNDLES_WEEKLY].PacksFor(PlayerContext.Local);
        }).ToList();
        Assert.Equal(storePacks[0].Count, storePacks[1].Count);
        // Each group sees exactly one pack that the other doesn't, and that pack is marked for the
        // group.
        Assert.Equal([CustomerSegment.FreeUser], storePacks[0].Except(storePacks[1]).Select(pack => pack.Segment));
        Assert.Equal([CustomerSegment.PayUser], storePacks[1].Except(storePacks[0]).Select(pack => pack.Segment));
    }

    [Fact]
    public void CurrencyButtonLeadsToShopThatSellsIt()
    {
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        // The first part follows the buttons to their shop tabs. The two currencies added below
        // are checked against the weekly and arena shops instead.
        Dictionary<MoneyType, List<PurchasePack>> packsByCurrency = new(MoneySourceButton.ShopTabs.ToDictionary(
            entry => entry.Key, entry => ShopTabContent.All[entry.Value].PacksFor(PlayerContext.Local)))
        {
            [MoneyType.PuriStone] = AssetPaths.WeeklyShopData.Get()!.GetEventCollection(1)!.Content.Packs,
            [MoneyType.DygitStone] = AssetPaths.ArenaShopData.Get()!.Packs,
        };
        // What remains are the currencies for which no pack in the shop contains money of that id,
        // so a failure names them.
        Assert.Equal([], packsByCurrency.Where(entry => !entry.Value.Exists(pack =>
            pack.Rewards.Exists(reward => reward.Type == ResourceType.Money && reward.Id == (int)entry.Key))).Select(entry => entry.Key));
    }

    /// <summary>
    /// A milestone counts if it lies above the previous number of draws and not above the new one.
    /// With one at 10, going from 9 to 10 earns it, but going from 10 to 11 doesn't earn it again.
    /// Several draws at once may pass over it, as from 195 to 205.
    /// </summary>
    [Theory]
    [InlineData(8, 9, false)]
    [InlineData(9, 10, true)]
    [InlineData(10, 11, false)]
    [InlineData(195, 205, true)]
    public void DrawsEarnMilestoneThatTheyReach(int previousDraws, int newDraws, bool isEarned) =>
        Assert.Equal(isEarned, AssetPaths.ChestDrawRewards.Get()!.FindTrack(2)!.ReachesMilestone(previousDraws, newDraws));

    /// <summary>The event promises doubled chances, and players can compare the chances shown beside a chest.</summary>
    [Fact]
    public void EventDoublesChancesOfRareItems()
    {
        foreach (var chest in AssetPaths.ShopChests.Get()!.Chests)
        {
            var (regularTable, eventTable) = (LootTables.Instance[chest.LootTableId]!, LootTables.Instance[chest.EventLootTableId]!);
            // The rarity is looked up in the event table because its index may differ there. Epic
            // and lower rarities aren't compared.
            foreach (var (i, rarityRate) in regularTable.Rarities.Index())
                if (rarityRate.Rarity > RarityType.Epic) Assert.Equal(2 * regularTable.GetRarityChance(i),
                    eventTable.GetRarityChance(eventTable.GetRarityIndex(rarityRate.Rarity)), 1e-4f);
        }
    }

    /// <summary>Compares the displayed chances with actual draws, including the effect of the wish list.</summary>
    [Fact]
    public void DrawsMatchDisplayedChances()
    {
        const int drawCount = 40_000;
        var (chest, items) = (AssetPaths.ShopChests.Get()!.GetChest(1)!, AssetPaths.Equipment.Get()!);
        // The same weight function must go to GetItemChances and Draw, or the two would describe
        // different wish lists.
        var (pack, weights) = (LootTables.Instance[chest.LootTableId]!, chest.CreateWeightFunction([2, 5, 7], items));
        var chances = pack.GetItemChances(weights).ToDictionary(entry => entry.Item.Id, entry => entry.Chance);
        Assert.Equal(1, chances.Values.Sum(), 1e-4f);
        // Under these weights, item 1021 is three times as likely as item 1001.
        Assert.Equal(3, chances[1021] / chances[1001], 1e-3f);
        // The fixed seed repeats the same draws in each run, so the test doesn't fail by chance
        // now and then.
        var random = new Random(8);
        var drawnCounts = Enumerable.Range(0, drawCount).Select(_ => pack.Draw(random, weights).Id).CountBy(id => id).ToDictionary();
        // The tolerance is five times the square root of the expected count, plus one. A chance of
        // 0.01 gives 400 expected draws and a range of 299 to 501. An item that was never drawn
        // counts as 0.
        foreach (var (id, chance) in chances)
            Assert.InRange(drawnCounts.GetValueOrDefault(id), drawCount * chance - 5 * MathF.Sqrt(drawCount * chance) - 1,
                drawCount * chance + 5 * MathF.Sqrt(drawCount * chance) + 1);
    }
}
