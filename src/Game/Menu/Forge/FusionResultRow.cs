namespace Eightfold;

/// <summary>Possible result of a fusion, with its probability.</summary>
public sealed class FusionResultRow : SceneComponent
{
    [FromTemplate] private InventoryCell ItemCell { get; set; } = null!;
    [FromTemplate] private Text Chance { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;

    public void Show(int id, float chance)
    {
        ItemCell.LoadItem(new Resource(TypeResources.Equipment, id, 1));
        Chance.Content = OptHelper.Percent(MathF.Round(chance, 3));
        Label.Content = ItemTexts.GetName(TypeResources.Equipment, id);
    }
}
