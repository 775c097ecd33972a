namespace Eightfold;

/// <summary>Waits with what it shows until the account is there.</summary>
public sealed class ShownWithAccount : SceneComponent
{
    [FromTemplate] private SceneObject Shown { get; set; } = null!;

    protected override void OnCreated() => AccountSignals.GetDataPlayer.Listen(this, () => Shown.ActiveSelf = true);
}
