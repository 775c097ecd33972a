namespace Eightfold;

/// <summary>Portrait and health bar of the active hero or of the reserve hero.</summary>
public class ModuleUIHeroBar : SceneComponent
{
    private static readonly Color CooldownColor = Color.Hex("#5A5F70");

    private PlayerController? _hero;
    private int _shownCooldown;

    /// <summary>Whether the bar belongs to the active hero rather than the reserve hero.</summary>
    public bool IsActiveHero { get; set; } = true;

    /// <summary>The whole bar. The bar of the reserve hero is hidden if the team has only one hero.</summary>
    [FromTemplate] private SceneObject Panel { get; set; } = null!;
    /// <summary>Background of the portrait, in the hero's colour.</summary>
    [FromTemplate] private Image Disc { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;

    /// <summary>Ring around the portrait, in the hero's colour.</summary>
    [FromTemplate] private Image Ring { get; set; } = null!;

    [FromTemplate] private ProgressBar Health { get; set; } = null!;
    [FromTemplate] private Text? HeroName { get; set; }
    [FromTemplate] private Text? Level { get; set; }
    [FromTemplate] private Text? HealthText { get; set; }

    /// <summary>Progress to the next level.</summary>
    [FromTemplate] private Image? ExperienceRing { get; set; }
    [FromTemplate] private ProgressBar? Experience { get; set; }

    /// <summary>Seconds until the reserve hero can be switched in, or a cross if he is dead.</summary>
    [FromTemplate] private Text? CooldownText { get; set; }

    protected virtual BattleTeam Team => ManagerModeBase.Instance!.PlayerTeam;

    protected virtual HeroSwitch Switcher => ManagerModeBase.Instance!.HeroSwitch;

    protected override void OnCreated() => Subscribe(BattleSignals.HeroSpawned, BattleSignals.HeroHealthChanged);

    protected override void OnEveryFrame()
    {
        if (_hero.OrNull() is not { } hero || CooldownText.OrNull() is not { } cooldownText) return;
        var seconds = hero.State.IsDead ? int.MaxValue : (int)MathF.Ceiling(Switcher.GetRemainingCooldown());
        if (seconds == _shownCooldown) return;
        _shownCooldown = seconds;
        cooldownText.Content = hero.State.IsDead ? "×" : seconds > 0 ? $"{seconds}" : "";
        cooldownText.Color = hero.State.IsDead ? TextColors.Bad : Color.White;
        Portrait.Color = seconds > 0 ? CooldownColor : Color.White;
    }

    /// <param name="spawned">Raised when a hero of this side enters the battle.</param>
    /// <param name="healthChanged">Raised when the health of a hero of this side has changed.</param>
    protected void Subscribe(Signal<PlayerController> spawned, Signal<PlayerController> healthChanged)
    {
        spawned.Listen(this, () => ShowHero(Team));
        healthChanged.Listen(this, hero =>
        {
            if (hero == _hero) ShowHealth();
        });
    }

    private void ShowHero(BattleTeam team)
    {
        Panel.ActiveSelf = IsActiveHero || team.Heroes.Count > 1;
        if (!Panel.ActiveSelf) return;
        _hero = IsActiveHero ? team.CurrentHero : team.OtherHero;
        var profile = HeroProfile.Of(_hero.Id);
        Portrait.Sprite = profile.Icon;
        Disc.Color = Ring.Color = HeroColorTable.Of(_hero.Id);
        if (HeroName.OrNull() is { } name) name.Content = profile.GetLocalizedName().ToUpper();
        if (Level.OrNull() is { } level) level.Content = $"{_hero.PlayerHero.Level}";
        if (ExperienceRing.OrNull() is { } experience) experience.FillAmount = HeroLevelConfig.GetLevelProgress(_hero.PlayerHero);
        Experience.OrNull()?.SetInstantly(HeroLevelConfig.GetLevelProgress(_hero.PlayerHero));
        ShowHealth();
        Health.SetInstantly(_hero.Stats.Health.Fraction);
    }

    private void ShowHealth()
    {
        var health = _hero!.Stats.Health;
        Health.Fill = health.Fraction;
        if (HealthText.OrNull() is { } text) text.Write($"{(health.IsDead ? 0 : health.Value):N0} / {health.Max:N0}");
    }
}
