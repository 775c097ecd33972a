namespace Eightfold;

/// <summary>Shelf for gear of one rarity, with a slot for each required piece.</summary>
public sealed class ArmouryShelf : SceneComponent, IGiftCell
{
    private GearShelf _shelf = null!;
    private CellList<ArmouryPlace> _places = null!;

    public Action<IEventStep>? Claimed { get; set; }

    public int Step => _shelf.Id;

    public ModuleShowRewards Gift => Rewards;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Template PlaceTemplate { get; set; } = null!;
    [FromTemplate] private Transform Places { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    public void Show(GearShelf shelf, PlayerEventGachaCollection found)
    {
        var (pieces, state) = (found.FoundOf(shelf.Rarity).ToList(), found.StateOf(shelf));
        _shelf = shelf;
        Label.Content = UtilityGame.Format(shelf.Description.Localize(), $"{Math.Min(pieces.Count, shelf.Required)}/{shelf.Required}");
        Label.Color = ItemHelper.GetRarityColor(shelf.Rarity);
        _places.Show([.. Enumerable.Range(0, shelf.Required)], (place, index) => place.Show(index < pieces.Count ? pieces[index] : null, shelf.Rarity));
        Rewards.GenerateRewards(shelf.Rewards, isClaimed: state == StepState.Claimed);
        ClaimButton.Object.ActiveSelf = state == StepState.Ready;
    }

    protected override void OnCreated()
    {
        _places = new CellList<ArmouryPlace>(PlaceTemplate, Places);
        ClaimButton.Clicked.Add(_ => Claimed?.Invoke(_shelf));
    }
}

/// <summary>Slot for a piece of gear.</summary>
public sealed class ArmouryPlace : SceneComponent
{
    [FromTemplate] private Image Icon { get; set; } = null!;

    /// <param name="piece">Id of the gear; null for an empty slot.</param>
    public void Show(int? piece, RarityType rarity) =>
        Icon.Sprite = piece is { } id
            ? IconHelper.GetSpriteResource(TypeResources.Equipment, id)
            : World.Assets.Sprite($"event_gacha_collection/{(int)rarity}");
}
