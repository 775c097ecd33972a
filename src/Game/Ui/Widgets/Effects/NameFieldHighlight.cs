namespace Eightfold;

/// <summary>Animation that draws attention to the name field until the player types.</summary>
public sealed class NameFieldHighlight : SceneComponent
{
    [FromTemplate] private InputField Input { get; set; } = null!;

    /// <summary>Object with the animation. Hidden as soon as the player types.</summary>
    [FromTemplate] private SceneObject AnimaInput { get; set; } = null!;

    protected override void OnCreated() => Input.Changed.Add(_ => AnimaInput.ActiveSelf = false);

    protected override void OnActivated() => AnimaInput.ActiveSelf = true;
}
