using System.Numerics;

namespace Eightfold;

/// <summary>
/// Point that the camera follows. It lies between the hero and the ground below, so that both are visible, and shifts
/// up or down to show enemies at other heights.
/// </summary>
public sealed class HeroEye : SceneComponent
{
    /// <summary>Position between the hero (0) and the ground below (1).</summary>
    private const float Share = 0.75f;

    /// <summary>Lowest position of the point relative to the hero, so that a hero high in the air stays visible.</summary>
    private const float Lowest = -2.6f;

    /// <summary>Maximum distance at which ground below the hero counts.</summary>
    private const float Deepest = 6;

    /// <summary>Visible distance from the point: to each side, and upwards.</summary>
    private static readonly Vector2 Picture = new(7, 5.4f);

    /// <summary>Maximum upward shift for enemies above, which keeps the ground visible; and speed of the shift in units per second.</summary>
    private const float Highest = 1.3f, Speed = 2.5f;

    /// <summary>Distance below the point from which the health bar covers an enemy, and maximum downward shift to avoid that.</summary>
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

    /// <summary>Returns the vertical range that nearby enemies cover, from feet to head.</summary>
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
