using System.Numerics;

namespace Eightfold;

/// <summary>Who had vanished stands elsewhere: further from its foe, or behind him where a wall is too near.</summary>
public sealed class Return : Cue
{
    /// <summary>How far below a place ground is looked for.</summary>
    private const float Deep = 10;

    /// <summary>From where it was.</summary>
    public float Distance { get; set; } = 5;

    /// <summary>So much has to be free behind it.</summary>
    public float Room { get; set; } = 9;

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        var away = strike.Aim.OrNull() is { } foe && foe.Position2D.X > unit.Position2D.X ? -1 : 1;
        if (IsWall(unit, away * Room)) away = -away;
        var place = unit.Position2D;
        if (!IsWall(unit, away * Distance)) place.X += away * Distance;
        if (World.Collisions.Ray(place + Vector2.UnitY, -Vector2.UnitY, Deep, out var ground, GameManager.LayerCheckGroundAndPlatform, triggers: false))
            place = ground.Point + new Vector2(0, UnitMovement.Gap);
        unit.SetPosition(new Vector3(place, 0));
        if (strike.Aim.OrNull() is { } aim) unit.SetPlayerFlip(aim.Position2D.X < place.X);
    }

    private static bool IsWall(BaseCharacterController unit, float way) =>
        World.Collisions.Ray(unit.Middle, new Vector2(way, 0), MathF.Abs(way), out _, GameManager.LayerGroundMask, triggers: false);
}
