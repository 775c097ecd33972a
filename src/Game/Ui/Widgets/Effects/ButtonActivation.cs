namespace Eightfold;

/// <summary>Button that activates some objects and deactivates others.</summary>
public sealed class ButtonActivation : SceneComponent
{
    [FromTemplate] private Button Button { get; set; } = null!;
    [FromTemplate] private SceneObject[] ActivatedObjects { get; set; } = [];
    [FromTemplate] private SceneObject[] BtnObjectDeactives { get; set; } = [];

    protected override void OnCreated() => Button.Clicked.Add(_ =>
    {
        foreach (var shown in ActivatedObjects) shown.ActiveSelf = true;
        foreach (var hidden in BtnObjectDeactives) hidden.ActiveSelf = false;
    });
}
