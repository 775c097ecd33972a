namespace Eightfold;

/// <summary>Draws the eye to where a name is to be written, until somebody writes.</summary>
public sealed class InputNamePlayer : SceneComponent
{
    [FromTemplate] private InputField Input { get; set; } = null!;

    /// <summary>What moves until then.</summary>
    [FromTemplate] private SceneObject AnimaInput { get; set; } = null!;

    protected override void OnCreated() => Input.Changed.Add(_ => AnimaInput.ActiveSelf = false);

    protected override void OnActivated() => AnimaInput.ActiveSelf = true;
}
