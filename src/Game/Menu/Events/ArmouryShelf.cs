/*
 * Draws one shelf of the armoury event from the pieces found of its rarity, with its reward and
 * claim button. Show must run before StepId is read or the button is pressed, because both use the
 * shelf it stores. The cell sends no request itself: a click hands the shelf to Claimed, which the
 * owner sets.
 */
namespace Eightfold;

/// <summary>Shelf for gear of one rarity, with a slot for each required piece.</summary>
public sealed class ArmouryShelf : SceneComponent, IRewardCell
{
    private GearShelf _shelf = null!;
    private CellList<ArmourySlot> _slots = null!;

    public Action<IEventStep>? Claimed { get; set; }

    public int StepId => _shelf.Id;

    public ModuleShowRewards StepRewards => Rewards;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Template SlotTemplate { get; set; } = null!;
    [FromTemplate] private Transform Slots { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    public void Show(GearShelf shelf, PlayerEventArmoury collection)
    {
        var (pieces, state) = (collection.FoundPiecesOf(shelf.Rarity).ToList(), collection.StateOf(shelf));
        _shelf = shelf;
        // The count is capped at what the shelf needs: 7 found of 5 required reads 5/5.
        Label.Content = UtilityGame.Format(shelf.DescriptionKey.Localize(), $"{Math.Min(pieces.Count, shelf.RequiredPieces)}/{shelf.RequiredPieces}");
        Label.Color = ItemHelper.GetRarityColor(shelf.Rarity);
        // Slots fill from the front. With 2 found of 5, slots 0 and 1 get gear, and 2 to 4 get
        // null and show as empty.
        _slots.Show([.. Enumerable.Range(0, shelf.RequiredPieces)], (slot, index) => slot.Show(index < pieces.Count ? pieces[index] : null, shelf.Rarity));
        Rewards.ShowRewards(shelf.Rewards, isClaimed: state == StepState.Claimed);
        ClaimButton.Object.ActiveSelf = state == StepState.Ready;
    }

    protected override void OnCreated()
    {
        _slots = new CellList<ArmourySlot>(SlotTemplate, Slots);
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_shelf));
    }
}

/// <summary>Slot for a piece of gear.</summary>
public sealed class ArmourySlot : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <param name="gearId">Id of the gear; null for an empty slot.</param>
    public void Show(int? gearId, RarityType rarity) =>
        Icon.Sprite = gearId is { } id
            ? IconHelper.GetIcon(ResourceType.Equipment, id)
            : World.Assets.Sprite($"event_gacha_collection/{(int)rarity}");
}
