namespace Eightfold;

/// <summary>Slot for a hero, with portrait and level. An empty slot shows a plus.</summary>
public sealed class HeroSlot : SceneComponent
{
    public const int NoHero = -1;

    private int _heroId = NoHero;

    /// <summary>Shown while the slot is empty.</summary>
    [FromTemplate] private SceneObject BoxAdd { get; set; } = null!;
    /// <summary>Shown while the slot has a hero.</summary>
    [FromTemplate] private SceneObject BoxInfo { get; set; } = null!;
    [FromTemplate] private Text LevelText { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Button Button { get; set; } = null!;

    /// <param name="heroId"><see cref="NoHero"/> for an empty slot.</param>
    public void Init(int heroId)
    {
        _heroId = heroId;
        BoxAdd.ActiveSelf = heroId == NoHero;
        BoxInfo.ActiveSelf = heroId != NoHero;
        if (heroId == NoHero) return;
        LevelText.Content = $"{TextKeys.LEVEL_LABEL.Localize()} {DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId)?.Level ?? 1}";
        Portrait.Sprite = HeroProfile.Of(heroId).SquareIcon;
    }

    protected override void OnCreated() => Button.Clicked.Add(_ => BagSignals.HeroSlotPressed.Post(_heroId));
}
