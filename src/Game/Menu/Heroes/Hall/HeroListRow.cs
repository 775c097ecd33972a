namespace Eightfold;

/// <summary>Hero in the list of all heroes. Those that the player doesn't have are grey and locked.</summary>
public sealed class HeroListRow : SceneComponent
{
    /// <summary>Id of the hero that is recommended to new players.</summary>
    private const int RecommendedHeroId = 5;

    /// <summary>Selecting a hero is only logged for analytics if the id is below this.</summary>
    private const int TrackedHeroCount = 4;

    public int HeroId { get; private set; }

    public Action<int>? Pressed { get; set; }

    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Image RowBackground { get; set; } = null!;

    /// <summary>Marks the selected hero, in the hero's colour.</summary>
    [FromTemplate] private Image Pointer { get; set; } = null!;

    [FromTemplate] private SceneObject SelectedHighlight { get; set; } = null!;
    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Text Level { get; set; } = null!;
    [FromTemplate] private SceneObject Lock { get; set; } = null!;

    /// <summary>Label of the recommended hero.</summary>
    [FromTemplate] private SceneObject RecommendedLabel { get; set; } = null!;

    [FromTemplate] private SceneObject UpgradeDot { get; set; } = null!;

    /// <param name="owned">The player's hero; null if the player doesn't have this hero.</param>
    public void Show(int heroId, PlayerHero? owned, bool isSelected)
    {
        HeroId = heroId;
        Portrait.Sprite = HeroProfile.Of(heroId).SquareIcon;
        Portrait.Material = owned is null ? World.Assets.Get<Material>("grey") : null;
        RowBackground.Color = isSelected ? HeroColorTable.Of(heroId) : Color.White.Fade(0.14f);
        Pointer.Color = HeroColorTable.Of(heroId);
        SelectedHighlight.ActiveSelf = Pointer.Object.ActiveSelf = isSelected;
        Label.Content = HeroProfile.Of(heroId).GetLocalizedName();
        Label.Color = owned is null && !isSelected ? TextColors.Secondary : TextColors.Primary;
        Level.Object.ActiveSelf = owned is not null;
        if (owned is not null) Level.Content = $"{TextKeys.LEVEL.Localize()} <b>{owned.Level}</b>";
        Lock.ActiveSelf = owned is null;
        RecommendedLabel.ActiveSelf = owned is null && heroId == RecommendedHeroId;
        UpgradeDot.ActiveSelf = owned is not null
            && (HeroHelper.NeedsAnySkillBadge(owned) || HeroHelper.CanUpgradeAnyStat(owned) || NewItemBadges.GetNewCostumes(heroId).Count > 0);
    }

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        if (HeroId < TrackedHeroCount) AnalyticsEvents.ButtonClick.LogEvent("hero", HeroProfile.Of(HeroId).NameKey, HeroId);
        Pressed?.Invoke(HeroId);
    });
}
