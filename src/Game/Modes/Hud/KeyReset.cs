namespace Eightfold;

/// <summary>Puts all keys of the battle back. It is there once one was changed.</summary>
public sealed class KeyReset : SceneComponent
{
    [FromTemplate] private SceneObject Way { get; set; } = null!;

    public void Reset() => HeroKeys.Reset();

    protected override void OnCreated() => BattleSignals.ChangeKeys.Listen(this, Show);

    protected override void OnActivated() => Show();

    private void Show() => Way.ActiveSelf = !HeroKeys.IsUsual;
}
