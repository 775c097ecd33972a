namespace Eightfold;

/// <summary>
/// Effect that circles around a hero in a legendary costume. Hidden for bots' heroes, so that the player can
/// distinguish two equal heroes.
/// </summary>
public sealed class LegendaryCostumeOrbit : SceneComponent
{
    protected override void OnFirstFrame() => Object.ActiveSelf = Object.GetInParents<PlayerController>() is not { IsBot: true };
}
