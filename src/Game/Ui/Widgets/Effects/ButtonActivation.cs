/*
 * Each press puts both groups of objects into a fixed state instead of toggling them, so further
 * presses repeat the same result.
 */
namespace Eightfold;

/// <summary>Button that activates some objects and deactivates others.</summary>
public sealed class ButtonActivation : SceneComponent
{
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SceneObject[] ActivatedObjects { get; set; } = [];
    [FromTemplate] private SceneObject[] DeactivatedObjects { get; set; } = [];

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        foreach (var shown in ActivatedObjects) shown.ActiveSelf = true;
        // Runs last, so an object in both lists ends up inactive.
        foreach (var hidden in DeactivatedObjects) hidden.ActiveSelf = false;
    });
}
