namespace Eightfold;

/// <summary>Face and health of the hero who fights, or of him who waits; when they change places, so do the bars.</summary>
public sealed class ModuleUIHeroBar : SceneComponent
{
    private PlayerController? _hero;

    /// <summary>Of him who fights.</summary>
    public bool IsMainCharacter { get; set; } = true;

    [FromTemplate] private SceneObject Board { get; set; } = null!;
    [FromTemplate] private Image Disc { get; set; } = null!;
    [FromTemplate] private Image Portrait { get; set; } = null!;
    [FromTemplate] private Image Ring { get; set; } = null!;
    [FromTemplate] private ProgressBar Health { get; set; } = null!;
    [FromTemplate] private Text? HeroName { get; set; }
    [FromTemplate] private Text? Level { get; set; }
    [FromTemplate] private Text? HealthText { get; set; }

    protected override void OnCreated()
    {
        BattleSignals.SpawnPlayer.Listen(this, () => ChangeInfoPlayer(ManagerModeBase.Instance!.UserInGame));
        BattleSignals.ChangeHP.Listen(this, hero =>
        {
            if (hero == _hero) ShowHealth();
        });
    }

    private void ChangeInfoPlayer(CharacterInfoPlay side)
    {
        Board.ActiveSelf = IsMainCharacter || side.Controllers.Count > 1;
        if (!Board.ActiveSelf) return;
        _hero = IsMainCharacter ? side.CurrentController : side.OtherController;
        var banner = HeroBannerInfo.Of(_hero.Id);
        Portrait.Sprite = banner.Icon;
        Disc.Color = Ring.Color = ColorMapAsset.Of(_hero.Id);
        if (HeroName.OrNull() is { } name) name.Content = banner.GetHeroNameLocalized().ToUpper();
        if (Level.OrNull() is { } level) level.Content = $"{_hero.PlayerHero.Level}";
        ShowHealth();
        Health.Jump(_hero.Stat.Health.Percent);
    }

    private void ShowHealth()
    {
        Health.Fill = _hero!.Stat.Health.Percent;
        if (HealthText.OrNull() is { } text) text.Write($"{MathF.Ceiling(_hero.Stat.Health.Value):N0}");
    }
}
