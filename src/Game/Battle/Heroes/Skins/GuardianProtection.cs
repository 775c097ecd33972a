namespace Eightfold;

/// <summary>Protective light around a hero, in one of four variants.</summary>
public sealed class GuardianProtection : SceneComponent
{
    /// <summary>Variant that is shown on activation; null for none.</summary>
    [FromTemplate] private SceneObject? InitialVariant { get; set; }

    [FromTemplate] private SceneObject Guardian { get; set; } = null!;
    [FromTemplate] private SceneObject Magic { get; set; } = null!;
    [FromTemplate] private SceneObject Crown { get; set; } = null!;
    [FromTemplate] private SceneObject Dragon { get; set; } = null!;

    /// <summary>Plays the guardian variant once. All other variants loop until another one replaces them.</summary>
    public void PlayEffectGuardian() => Play(Guardian);

    public void PlayEffectMagic() => Play(Magic);

    public void PlayEffectAncientCrown() => Play(Crown);

    public void PlayEffectDragonHearth() => Play(Dragon);

    /// <summary>Hides all variants.</summary>
    public void ResetEffect() => Play(null);

    protected override void OnActivated() => Play(InitialVariant.OrNull());

    private void Play(SceneObject? shownVariant)
    {
        foreach (var variant in (ReadOnlySpan<SceneObject>)[Guardian, Magic, Crown, Dragon]) variant.ActiveSelf = false;
        shownVariant.OrNull()?.ActiveSelf = true;
    }
}
