namespace Eightfold;

/// <summary>
/// Popup that lists the possible contents of a chest, or the rewards that the player can choose from. For a chest, it
/// also shows the probability of each rarity.
/// </summary>
public sealed class ModuleUIGachaRate : AnimatedPanel
{
    private static readonly RarityType[] Rarities =
        [RarityType.Common, RarityType.Rare, RarityType.Epic, RarityType.Unique, RarityType.Legendary, RarityType.Ultimate];

    [FromTemplate] private Text TitleTxt { get; set; } = null!;

    /// <summary>Shown below the title.</summary>
    [FromTemplate] private Text DescriptionText { get; set; } = null!;

    /// <summary>One text per rarity. Rarities that the chest can't contain are hidden.</summary>
    [FromTemplate] private Text[] RarityChanceTexts { get; set; } = [];
    /// <summary>Parent of the texts with the probability of each rarity.</summary>
    [FromTemplate] private SceneObject Rates { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards ModuleShowReward { get; set; } = null!;
    [FromTemplate] private ScrollView View { get; set; } = null!;

    /// <summary>Shows the probability of each rarity in a loot table, and all its items with the rarest first.</summary>
    public void Init(int lootTableId) => Show(TextKeys.GACHA_RATE.Localize(), null, ShowRatesAndGetItems(LootTables.Instance[lootTableId]!), hasRates: true);

    /// <summary>Shows the probability of each item in a gacha chest, taking the player's wish list into account.</summary>
    public void Init(ShopChest chest, bool usesEventLootTable)
    {
        var lootTable = LootTables.Instance[usesEventLootTable ? chest.EventLootTableId : chest.LootTableId]!;
        ShowRatesAndGetItems(lootTable);
        var chances = lootTable.GetItemChances(chest.CreateWeightFunction(DataAccountPlayer.PlayerShop?.WishListHeroes ?? [],
            AssetPaths.Equipment.Get()!)).Reverse().ToList();
        Show(TextKeys.GACHA_RATE.Localize(), null, [], hasRates: true);
        ModuleShowReward.Show(chances.ConvertAll(entry =>
            (entry.Item, string.Create(Text.Culture, $"{FormatAmount(entry.Item)}{entry.Chance * 100:0.###}%"))));
    }

    /// <summary>Shows items with their probabilities, from 0 to 1.</summary>
    public void Init(IEnumerable<(Resource Item, float Chance)> chances)
    {
        Show(TextKeys.GACHA_RATE.Localize(), null, [], hasRates: false);
        ModuleShowReward.Show([.. chances.Select(entry =>
            (entry.Item, string.Create(Text.Culture, $"{FormatAmount(entry.Item)}{entry.Chance * 100:0.#}%")))]);
    }

    /// <summary>Shows the probability of each rarity, and returns the items of the loot table, the rarest first.</summary>
    private List<Resource> ShowRatesAndGetItems(LootTable lootTable)
    {
        var items = new List<Resource>();
        for (var i = Rarities.Length - 1; i >= 0; i--)
        {
            var index = lootTable.GetRarityIndex(Rarities[i]);
            RarityChanceTexts[i].Object.ActiveSelf = index >= 0;
            if (index < 0) continue;
            RarityChanceTexts[i].Content = FormatChance(Rarities[i], lootTable.GetRarityChance(index));
            items.AddRange(lootTable.GetItemsOfRarity(index));
        }
        return items;
    }

    /// <param name="description">Text below the title; null for none.</param>
    public void InitData(string titleString, string? description, IReadOnlyList<Resource> rewards) =>
        Show(titleString, description, rewards, hasRates: false);

    private void Show(string title, string? description, IReadOnlyList<Resource> rewards, bool hasRates)
    {
        TitleTxt.Content = title;
        DescriptionText.Object.ActiveSelf = description is not null;
        DescriptionText.Content = description ?? "";
        Rates.ActiveSelf = hasRates;
        ModuleShowReward.ShowRewards(rewards, hasRates ? "×{0}" : "{0}");
        View.ScrollTo(System.Numerics.Vector2.Zero);
    }

    /// <summary>Returns the amount if it isn't 1. Some loot tables contain the same item in different amounts.</summary>
    private static string FormatAmount(Resource item) => item.Value > 1 ? $"×{UtilityGame.AbbreviateWithDecimals(item.Value)}\n" : "";

    private static string FormatChance(RarityType rarity, float chance) => string.Create(Text.Culture,
        $"<color=#{ItemHelper.GetRarityColorHex(rarity)}>{ItemHelper.GetRarityName(rarity)}</color> {chance * 100:N2}%");
}
