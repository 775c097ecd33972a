namespace Eightfold;

/// <summary>
/// Activates other objects for some seconds, whenever it is activated itself. Those with a <see cref="ShowHideAnimation"/>
/// also disappear with it.
/// </summary>
public sealed class TimedActivation : SceneComponent
{
    private Routine? _hideRoutine;

    public List<SceneObject> Targets { get; } = [];

    /// <summary>Seconds for which the objects stay active.</summary>
    public float DurationSeconds { get; set; } = 1;

    protected override void OnActivated()
    {
        _hideRoutine?.Stop();
        SetTargetsActive(true);
        _hideRoutine = this.InvokeAfter(DurationSeconds, () => Targets.ForEach(ShowHideAnimation.HideObject));
    }

    protected override void OnDeactivated() => SetTargetsActive(false);

    private void SetTargetsActive(bool isShown)
    {
        foreach (var target in Targets) target.ActiveSelf = isShown;
    }
}
