/*
 * Fills one row with a possible fused piece, its name and its chance, looked up by the equipment
 * id given to Show.
 */
namespace Eightfold;

/// <summary>Possible result of a fusion, with its probability.</summary>
public sealed class FusionResultRow : SceneComponent
{
    [FromTemplate] private InventoryCell ItemCell { get; set; } = null!;
    [FromTemplate] private Text Chance { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(int id, float chance)
    {
        ItemCell.LoadItem(new Resource(ResourceType.Equipment, id, 1));
        // Rounds to three decimals before formatting, so a chance of one third becomes 0.333.
        Chance.Content = StatFormatter.FormatPercent(MathF.Round(chance, 3));
        Label.Content = ItemTexts.GetName(ResourceType.Equipment, id);
    }
}
