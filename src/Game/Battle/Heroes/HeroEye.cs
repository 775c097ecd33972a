using System.Numerics;

namespace Eightfold;

/// <summary>
/// What the camera looks at: between a hero who jumps or stands on a ledge and the ground below him, so that both are seen,
/// and higher up or further down as long as somebody fights him from there.
/// </summary>
public sealed class HeroEye : SceneComponent
{
    /// <summary>Of the way down.</summary>
    private const float Share = 0.75f;

    /// <summary>Higher up the ground is left behind, rather than he.</summary>
    private const float Lowest = -2.6f;

    /// <summary>Ground that is further down isn't looked for.</summary>
    private const float Deepest = 6;

    /// <summary>So much above the eye is in the picture, and so far beside it.</summary>
    private static readonly Vector2 Picture = new(7, 5.4f);

    /// <summary>The most that it looks up, so that the ground stays in the picture, and units a second.</summary>
    private const float Highest = 1.3f, Speed = 2.5f;

    /// <summary>Who stands further below the eye is hidden by the hero's health, and the most that it looks down for him.</summary>
    private const float Shelf = 0.4f, Sunk = 2.2f;

    private PlayerController _hero = null!;
    private float _ground;
    private float _rise;

    public static Transform Of(PlayerController hero) =>
        (hero.Object.GetInChildren<HeroEye>(includeInactive: true) ?? new SceneObject("eye", hero.Transform).Add<HeroEye>()).Transform;

    protected override void OnCreated() => _hero = Object.GetInParents<PlayerController>()!;

    protected override void OnActivated() => _ground = _hero.Transform.Position.Y;

    protected override void OnEveryFrame()
    {
        var height = _hero.Transform.Position.Y;
        if (Terrain.FindGround(_hero.Position2D + Vector2.UnitY, out var below, Deepest + 1, platforms: false)) _ground = below.Point.Y;
        else if (_hero.State.IsGrounded) _ground = height;
        var eye = Math.Clamp((_ground - height) * Share, Lowest, 0);
        var (lowest, highest) = ReachOfFoes();
        var way = Math.Clamp(highest - height - eye - Picture.Y, 0, Highest) + Math.Clamp(lowest - height - eye + Shelf, -Sunk, 0) - _rise;
        _rise += Math.Clamp(way, -Speed * World.Time.Delta, Speed * World.Time.Delta);
        Transform.LocalPosition = new Vector3(0, eye + _rise, 0);
    }

    /// <summary>From the lowest feet to the highest head of those around him.</summary>
    private (float Lowest, float Highest) ReachOfFoes()
    {
        var (lowest, highest) = (float.PositiveInfinity, float.NegativeInfinity);
        if (ManagerModeBase.Instance is not { } battle) return (lowest, highest);
        for (var i = 0; i < battle.Enemies.Count; i++)
        {
            var foe = battle.Enemies[i];
            if (!foe.CanHurt || foe.IsBoss || MathF.Abs(foe.Position2D.X - _hero.Position2D.X) >= Picture.X) continue;
            (lowest, highest) = (Math.Min(lowest, foe.Position2D.Y), Math.Max(highest, foe.Head.Y));
        }
        return (lowest, highest);
    }
}
