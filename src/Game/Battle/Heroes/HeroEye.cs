using System.Numerics;

namespace Eightfold;

/// <summary>What the camera looks at: between a hero who jumps or stands on a ledge and the ground below him, so that both are seen.</summary>
public sealed class HeroEye : SceneComponent
{
    /// <summary>Of the way down.</summary>
    private const float Share = 0.75f;

    /// <summary>Higher up the ground is left behind, rather than he.</summary>
    private const float Lowest = -2.6f;

    /// <summary>Ground that is further down isn't looked for.</summary>
    private const float Deepest = 6;

    private PlayerController _hero = null!;
    private float _ground;

    public static Transform Of(PlayerController hero) =>
        (hero.Object.GetInChildren<HeroEye>(includeInactive: true) ?? new SceneObject("eye", hero.Transform).Add<HeroEye>()).Transform;

    protected override void OnCreated() => _hero = Object.GetInParents<PlayerController>()!;

    protected override void OnActivated() => _ground = _hero.Transform.Position.Y;

    protected override void OnEveryFrame()
    {
        var height = _hero.Transform.Position.Y;
        if (Terrain.FindGround(_hero.Position2D + Vector2.UnitY, out var below, Deepest + 1, platforms: false)) _ground = below.Point.Y;
        else if (_hero.State.IsGrounded) _ground = height;
        Transform.LocalPosition = new Vector3(0, Math.Clamp((_ground - height) * Share, Lowest, 0), 0);
    }
}
