namespace Eightfold;

/// <summary>Figure of a hero in a costume, on event and shop pages. The player needn't own either.</summary>
public sealed class CostumedHero : SceneComponent
{
    /// <summary>Costume id. Ids 0 to 7 are the default looks of the heroes.</summary>
    public int CostumeId { get; set; }

    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;

    public void Show(int costumeId)
    {
        CostumeId = costumeId;
        if (IsActive) OnActivated();
    }

    protected override void OnActivated()
    {
        var heroId = ItemRecords.Find(ResourceType.Costume, CostumeId)!.RequiredHeroId;
        Figure.Show(heroId, previewHero: new PlayerHero(heroId) { CostumeId = CostumeId });
    }
}
