namespace Eightfold;

/// <summary>Button that restores the default key bindings. Visible if any binding was changed.</summary>
public sealed class ResetKeysButton : SceneComponent
{
    /// <summary>The button, hidden while all bindings are the defaults.</summary>
    [FromTemplate] private SceneObject ResetButton { get; set; } = null!;

    public void Reset() => HeroKeyBindings.Reset();

    protected override void OnCreated() => BattleSignals.KeyBindingsChanged.Listen(this, Show);

    protected override void OnActivated() => Show();

    private void Show() => ResetButton.ActiveSelf = !HeroKeyBindings.HasOnlyDefaults;
}
