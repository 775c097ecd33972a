namespace Eightfold;

/// <summary>Says what a thing is, wherever one meets it.</summary>
public sealed class ModulePanelDetailItem : AnimatorUGUIPanel
{
    [FromTemplate] private ItemCard Card { get; set; } = null!;

    public void Show(ICellViewInventoryData entry) => Card.Show(entry, entry is PlayerEquipment ? DataAccountPlayer.PlayerHeroes?.GetCurrentHero() : null);
}
