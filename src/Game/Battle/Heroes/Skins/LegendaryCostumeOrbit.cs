namespace Eightfold;

/// <summary>
/// Effect that circles around a hero in a legendary costume. Bots' heroes don't show it, so that the player can tell
/// two equal heroes apart.
/// </summary>
public sealed class LegendaryCostumeOrbit : SceneComponent
{
    protected override void OnFirstFrame() => Object.ActiveSelf = Object.GetInParents<PlayerController>() is not { IsHeroAI: true };
}
