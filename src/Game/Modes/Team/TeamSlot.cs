namespace Eightfold;

/// <summary>Team slot with an animated hero, or empty.</summary>
public sealed class TeamSlot : SceneComponent
{
    private int _heroId;

    /// <summary>Called with the hero's id when the slot is clicked; −1 if it's empty.</summary>
    public Action<int>? Pressed { get; set; }

    [FromTemplate] private UiHeroFigure Figure { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Number { get; set; } = null!;
    [FromTemplate] private Text HeroName { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    /// <summary>Shown if the slot is empty.</summary>
    [FromTemplate] private SceneObject Empty { get; set; } = null!;

    /// <param name="heroId">−1 for an empty slot.</param>
    /// <param name="playsEntrance">Whether the hero plays his entrance animation.</param>
    public void Show(int heroId, bool playsEntrance)
    {
        _heroId = heroId;
        var hero = DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId);
        Figure.Object.ActiveSelf = hero is not null;
        Empty.ActiveSelf = hero is null;
        HeroName.Content = hero is null ? "" : HeroProfile.Of(heroId).GetLocalizedName().ToUpper();
        Level.Content = hero is null ? "" : $"{TextKeys.LEVEL.Localize()} {hero.Level}";
        Number.Color = hero is null ? Color.White.Fade(0.4f) : HeroColorTable.Of(heroId);
        if (hero is not null) Figure.Show(heroId, playsEntrance: playsEntrance);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => Pressed?.Invoke(_heroId));
}
