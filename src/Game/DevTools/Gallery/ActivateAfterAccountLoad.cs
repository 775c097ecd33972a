namespace Eightfold;

/// <summary>Activates an object once the account was loaded.</summary>
public sealed class ActivateAfterAccountLoad : SceneComponent
{
    /// <summary>Object to activate.</summary>
    [FromTemplate] private SceneObject Shown { get; set; } = null!;

    protected override void OnCreated() => AccountSignals.PartsRequestAnswered.Listen(this, () => Shown.ActiveSelf = true);
}
