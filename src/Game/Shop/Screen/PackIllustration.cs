namespace Eightfold;

/// <summary>
/// Illustration of a pack, with a list of its items below. It shows the pack's hero or costume in front of a landscape,
/// or else the pack's image.
/// </summary>
public sealed class PackIllustration : SceneComponent
{
    private CellList<OfferItemRow> _lines = null!;

    /// <summary>Landscapes, used in turn for the packs.</summary>
    [FromTemplate] private SceneObject[] Landscapes { get; set; } = [];
    [FromTemplate] private UiHeroFigure Hero { get; set; } = null!;
    [FromTemplate] private Image Picture { get; set; } = null!;

    /// <summary>Frame for packs with a hero or costume.</summary>
    [FromTemplate] private SceneObject Frame { get; set; } = null!;
    [FromTemplate] private Template LineTemplate { get; set; } = null!;
    [FromTemplate] private Transform ItemList { get; set; } = null!;

    public void Show(PurchasePack pack)
    {
        for (var i = 0; i < Landscapes.Length; i++) Landscapes[i].ActiveSelf = i == (pack.Id - 1) % Landscapes.Length;
        var hero = pack.Rewards.Find(reward => reward.Type is ResourceType.Hero or ResourceType.Costume);
        (Hero.Object.ActiveSelf, Picture.Object.ActiveSelf, Frame.ActiveSelf) = (hero is not null, hero is null, hero is not null);
        if (hero is { Type: ResourceType.Costume } && ItemRecords.Find(hero.Type, hero.Id) is { } costume)
            Hero.Show(costume.RequiredHeroId, previewHero: new PlayerHero(costume.RequiredHeroId) { CostumeId = hero.Id });
        else if (hero is not null) Hero.Show(hero.Id);
        else Picture.Sprite = ShopPackCell.ImageOf(pack);
        _lines.Show(pack.GetRewards(), (line, item) => line.Show(item));
    }

    protected override void OnCreated() => _lines = new CellList<OfferItemRow>(LineTemplate, ItemList);
}
