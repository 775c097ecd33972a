namespace Eightfold;

/// <summary>Figure of a hero in a costume, on event and shop pages. The player needn't own either.</summary>
public sealed class EventGuest : SceneComponent
{
    /// <summary>Costume id. Ids 0 to 7 are the default looks of the heroes.</summary>
    public int Costume { get; set; }

    [FromTemplate] private SkinGraphicUIPlayer Figure { get; set; } = null!;

    public void Show(int costume)
    {
        Costume = costume;
        if (IsActive) OnActivated();
    }

    protected override void OnActivated()
    {
        var hero = ItemRecords.Find(TypeResources.Costume, Costume)!.RequiredHeroId;
        Figure.Show(hero, previewHero: new PlayerHero(hero) { Skin = Costume });
    }
}
