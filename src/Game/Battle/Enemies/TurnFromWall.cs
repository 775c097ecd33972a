using System.Numerics;

namespace Eightfold;

/// <summary>Turns the unit around if a wall is close in front. A grabbed target turns with it.</summary>
public sealed class TurnFromWall : AttackAction
{
    /// <summary>Distance of a wall below which the unit turns. It grows with the size of elites.</summary>
    public float MinSpaceAhead { get; set; } = 3.8f;

    protected internal override void Execute(AttackRunner attack)
    {
        var unit = attack.Unit;
        var direction = new Vector2(unit.Movement.FacingDirection, 0);
        if (World.Collisions.Raycast(unit.Middle, direction, MinSpaceAhead * unit.Transform.LocalScale.X, out _, GameManager.LayerGroundMask,
            includeTriggers: false))
            unit.TurnRound();
    }
}
