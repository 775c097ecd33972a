/*
 * Flips the active state of the assigned object on each key press, so a second press restores it.
 */
namespace Eightfold;

/// <summary>Toggles an object with a key.</summary>
public sealed class ToggleOnKey : SceneComponent
{
    public Key Key { get; set; }

    public SceneObject Target { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        if (World.Input.WentDown(Key)) Target.ActiveSelf = !Target.ActiveSelf;
    }
}
