namespace Eightfold;

/// <summary>A hero who receives the player at an event, in a costume that the account needn't have.</summary>
public sealed class EventGuest : SceneComponent
{
    /// <summary>As in the table of costumes: 0 to 7 are the heroes as they are.</summary>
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
