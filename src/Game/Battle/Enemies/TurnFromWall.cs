using System.Numerics;

namespace Eightfold;

/// <summary>With a wall close ahead of it the unit turns round, and whoever it holds goes with it.</summary>
public sealed class TurnFromWall : Cue
{
    /// <summary>So much has to be free; elites need more.</summary>
    public float Room { get; set; } = 3.8f;

    protected internal override void Do(StrikePlayer strike)
    {
        var unit = strike.Unit;
        var way = new Vector2(unit.Movement.DirX, 0);
        if (World.Collisions.Raycast(unit.Middle, way, Room * unit.Transform.LocalScale.X, out _, GameManager.LayerGroundMask, triggers: false))
            unit.ReversePlayerFlip();
    }
}
