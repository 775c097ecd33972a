namespace Eightfold;

/// <summary>Items of one rarity that a chest can contain, with the probabilities of the rarity and of each item.</summary>
public sealed class ChestRarityRow : SceneComponent
{
    [FromTemplate] private Text RarityName { get; set; } = null!;
    [FromTemplate] private Text Chance { get; set; } = null!;

    /// <summary>Shows the probability of the rarity.</summary>
    [FromTemplate] private ProgressBar ChanceBar { get; set; } = null!;
    [FromTemplate] private Image Bar { get; set; } = null!;

    /// <summary>Possible items, each with its probability.</summary>
    [FromTemplate] private ModuleShowRewards Items { get; set; } = null!;

    public void Show(LootTable lootTable, int rarityIndex)
    {
        var rarity = lootTable.Rarities[rarityIndex].Rarity;
        RarityName.Content = ItemHelper.GetRarityName(rarity);
        RarityName.Color = Bar.Color = ItemHelper.GetRarityColor(rarity);
        Chance.Content = FormatChance(lootTable.GetRarityChance(rarityIndex));
        ChanceBar.SetInstantly(lootTable.GetRarityChance(rarityIndex));
        Items.Show([.. lootTable.GetItemChances(rarityIndex).Select(entry => (entry.Item, FormatCaption(entry.Item.Value, entry.Chance)))]);
    }

    private static string FormatCaption(long amount, float chance) =>
        amount == 1 ? FormatChance(chance) : $"{FormatChance(chance)}\n<color={TextColors.Secondary}>×{UtilityGame.AbbreviateWithDecimals(amount)}</color>";

    private static string FormatChance(float chance) => string.Create(Text.Culture, $"{chance * 100:0.##}%");
}
