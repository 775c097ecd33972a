/*
 * Checks rewards and items: the game's own tables for completeness, and the helpers that name,
 * merge, increase, show and sell them. The table tests collect the offending entries in a list and
 * compare it with an empty one, so that a failure names them together. Tests of calculations
 * replace tables or build equipment and pets, then compare exact amounts. Texts depend on the
 * language set in the constructor, and toasts on stepping the GameWorld.
 */
namespace Eightfold.Tests;

public sealed class RewardDataTests : IDisposable
{
    private readonly GameWorld _world = new();

    /// <summary>
    /// Field initializers run before the constructor body, so the world already exists when the
    /// language is set.
    /// </summary>
    public RewardDataTests() => LanguageManager.Instance.SetLanguage(LanguageType.English);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void EveryItemHasNameDescriptionAndIcon()
    {
        var incomplete = new List<string>();
        foreach (var type in Enum.GetValues<ResourceType>())
            foreach (var record in ItemRecords.Of(type)?.All ?? [])
            {
                // Rune fragments are exempt from the name check, since GetName returns just the
                // type for them. Their description and icon are still checked.
                var text = ItemTexts.GetDescription(type, record.Id)
                    + (type == ResourceType.RuneFragment ? "" : ItemTexts.GetName(type, record.Id));
                var isNamed = type == ResourceType.RuneFragment || ItemTexts.GetName(type, record.Id).Length > 0;
                // A # marks text that is no localization key, and a { is a placeholder that was
                // not filled in.
                if (!isNamed || text.Contains('#') || text.Contains('{') || IconHelper.GetIcon(type, record.Id) is null)
                    incomplete.Add($"{type} {record.Id}");
            }
        Assert.Equal([], incomplete);
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>An unknown item would leave an empty cell in a shop.</summary>
    [Fact]
    public void EveryRewardAndPriceInTablesIsValid()
    {
        var invalid = new List<string>();
        foreach (var file in World.Assets.FindFiles("conf", ".csv"))
            foreach (var row in Sheet.Read(World.Assets.ReadText(file)!, file))
            {
                // A reward must be above zero and name an existing item, whereas a price may be
                // zero, for free offers, but not negative.
                foreach (var reward in FindPrefixes(row, ResourceTags.RESOURCE_TYPE_TAG).SelectMany(prefix => row.Rewards(prefix)))
                    if (reward.Value <= 0 || !Exists(reward)) invalid.Add($"{row.Position}: {reward}");
                foreach (var price in FindPrefixes(row, ResourceTags.MONEY_TYPE_TAG).SelectMany(prefix => row.Costs(prefix)))
                    if (price.Value < 0) invalid.Add($"{row.Position}: {price}");
            }
        Assert.Equal([], invalid);
        Assert.Empty(_world.LoggedProblems);

        // Tables have several rewards or prices in a row, such as "res_type_0" and "bonus_res_type".
        static IEnumerable<string> FindPrefixes(SheetRow row, string tag) =>
            row.ColumnNames.Where(column => column.Contains(tag)).Select(column => column[..column.IndexOf(tag)]).Distinct();

        // Money counts as known if it has a name, and heroes have the ids 0 to 7. Experience needs
        // no id, and other types are looked up in their item records.
        static bool Exists(Resource reward) => reward.Type switch
        {
            ResourceType.Money => ItemTexts.GetName(reward.Type, reward.Id).Length > 0,
            ResourceType.Hero => reward.Id is >= 0 and < 8,
            ResourceType.HeroExp => true,
            _ => ItemRecords.Find(reward.Type, reward.Id) is not null,
        };
    }

    [Theory]
    [InlineData(ResourceType.Money, 2, "", "")]
    [InlineData(ResourceType.EquipmentFragment, 2005, "Starforged helmet (fragment)", "80 of these fragments make the whole.")]
    [InlineData(ResourceType.Rune, 9999, "Something went wrong", "Something went wrong")]
    [InlineData(ResourceType.RandomFragment, 9999, "RandomFragment", "")]
    [InlineData(ResourceType.RuneFragment, 11, "RuneFragment", "")]
    public void ItemsHaveNamesAndDescriptions(ResourceType type, int id, string name, string description)
    {
        Assert.Equal(name, ItemTexts.GetName(type, id));
        Assert.Equal(description, ItemTexts.GetDescription(type, id));
    }

    [Fact]
    public void CombineMergesEqualRewardsWithoutChangingThem()
    {
        Resource[] rewards = [Gold(100), new(ResourceType.Money, 1, 5), Gold(50)];
        // The two gold rewards merge to 150 at the place of the first, and money with another id
        // stays apart. The next check shows that the sum went into a new object and not into the
        // first reward.
        Assert.Equal([150, 5], Resource.Combine(rewards).Select(reward => reward.Value));
        Assert.Equal([100, 5, 50], rewards.Select(reward => reward.Value));
    }

    [Fact]
    public void VipBonusesRoundHalfToEven()
    {
        // Only the first table grants gold, so the bonus is exactly half. Both have a single row,
        // for level 0.
        World.Assets.TextOverride = file => file switch
        {
            "conf/vip/vip_data.csv" => CreateVipTable("0.5"),
            "conf/vip/vip_iaa_data.csv" => CreateVipTable("0"),
            _ => null,
        };
        DataAccountPlayer.PlayerBasicInfo = new PlayerBasicInfo();
        // The bonus is rounded before it is added: 2.5 becomes 2 and gives 7, 3.5 becomes 4 and
        // gives 11. Rounding the sum instead would turn 7.5 into 8.
        Assert.Equal([7, 11], RewardHelper.AddVipBonus([Gold(5), Gold(7)]).Select(reward => reward.Value));

        static string CreateVipTable(string gold) =>
            $"vip_level,vip_point_required,bonus_gold,bonus_exp,bonus_training_duration,bonus_training_reward\n0,0,{gold},0,0,0";
    }

    [Fact]
    public void ThirteenRewardsFillThreeToastsWithEquipmentFirst()
    {
        var equipment = Enumerable.Range(0, 8).Select(_ => new EquipmentPiece { Id = 2005 });
        RewardHelper.ShowToastRewards(new FullReward { Equipment = [.. equipment], Resources = [.. Enumerable.Range(0, 5).Select(_ => Gold(1))] });
        var toasts = new List<(int, int)>();
        for (var second = 0; second < 3; second++)
        {
            // The first look comes shortly after the toast appears, and later ones 60 steps apart,
            // so that each falls within the next toast.
            _world.Step(second == 0 ? 5 : 60);
            var cells = GetVisibleCells();
            toasts.Add((cells.Count(cell => cell.Entry.Type == ResourceType.Equipment), cells.Count(cell => cell.Entry.Type == ResourceType.Money)));
        }
        // A toast holds six cells. The eight pieces of equipment fill the first and two cells of
        // the second, four gold rewards complete that, and the fifth is left for the third.
        Assert.Equal([(6, 0), (2, 4), (0, 1)], toasts);
        _world.Step(200);
        Assert.Empty(GetVisibleCells());

        static List<ModuleItemReward> GetVisibleCells() => MenuScene.FindActive<ModuleItemReward>(PopupManager.Instance.Object);
    }

    [Fact]
    public void SaleRefundsMostAwakeningCostsFromNewestStar()
    {
        var equipment = new EquipmentPiece { Id = 2005, AwakeningStars = 2, AwakeningSteps = 1 };
        var prices = RewardHelper.GetGearSalePrice(equipment).Select(price => (price.Id, price.Value));
        // The first two entries are the price of the piece without awakening, as the next check
        // shows. The refunds follow as separate entries: currency 20 occurs four times. The order
        // counts in this comparison, with 32000 gold ahead of 16000.
        Assert.Equal([(0, 10000), (22, 6), (20, 26), (0, 32000), (20, 13), (21, 48), (20, 13), (0, 16000), (20, 6), (21, 24), (22, 2)], prices);
        Assert.Equal([(0, 10000), (22, 6)], RewardHelper.GetGearSalePrice(new EquipmentPiece { Id = 2005 }).Select(price => (price.Id, price.Value)));
    }

    [Theory]
    [InlineData(0, 1, 400)]
    [InlineData(1, 4, 1740)]
    [InlineData(4, 99, 40000)]
    public void PetsSellByRarityAndLevel(int petId, int level, long price)
    {
        // The caller may modify the returned reward without changing the table.
        for (var pass = 0; pass < 2; pass++)
        {
            var reward = RewardHelper.GetSalePrice(new Pet { PetId = petId, Level = level });
            Assert.Equal(price, reward.Value);
            reward.Value = 0;
        }
    }

    [Theory]
    [InlineData(2004, 20, 0, "common_unique")]
    [InlineData(2005, 20, 0, "icon_level_holder_circle_legendary")]
    [InlineData(2005, 35, 8, "icon_level_holder_circle_legendary_awaken")]
    [InlineData(2006, 36, 8, "icon_ultimate_20_max_awaken")]
    public void EquipmentFrameShowsLevelAndStars(int id, int level, int stars, string frame) =>
        Assert.Same(World.Assets.Sprite($"frames/{frame}"),
            IconHelper.GetGearFrame(new EquipmentPiece { Id = id, Level = level, AwakeningStars = stars }));

    /// <summary>
    /// Gold is the money with id 0.
    /// </summary>
    private static Resource Gold(long value) => new(ResourceType.Money, 0, value);
}
