namespace Eightfold;

/// <summary>Row of gear. A press on a piece shows its details.</summary>
public sealed class ModuleShowEquipments : SceneComponent
{
    private CellList<InventoryCell> _cells = null!;

    /// <summary>Whether the details of a pressed piece contain buttons for the player's own items.</summary>
    public bool ShowsButtons { get; set; } = true;

    [FromTemplate] private Template ItemRewardTemplate { get; set; } = null!;

    [FromTemplate] private Transform CellParent { get; set; } = null!;

    public void Show(IReadOnlyList<EquipmentPiece>? rewardList) =>
        _cells.Show(rewardList ?? [], (cell, piece) => cell.LoadItem(piece));

    public void HideAll() => _cells.HideAll();

    protected override void OnCreated() => _cells = new CellList<InventoryCell>(
        ItemRewardTemplate, CellParent, onCreated: cell => cell.SetOnClick(pressed => RewardDetails.ShowDetail(pressed.Entry!, ShowsButtons)));
}
