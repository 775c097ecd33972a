using System.Numerics;

namespace Eightfold;

/// <summary>How an enemy gets about: it keeps watch where it came from, and goes after whom it fights.</summary>
public sealed class EnemyLegs(EnemyController enemy)
{
    /// <summary>Nobody stands inside of anybody: closer than this, two give way.</summary>
    private const float Room = 1.25f;

    /// <summary>Who waits behind another one goes on when there is so much room: not at each of his steps.</summary>
    private const float Gap = 1.8f;

    /// <summary>The share of what is missing that it gives way in a step, and the most.</summary>
    private const float Politeness = 0.1f, Haste = 0.03f;

    /// <summary>So near to the end of its watch it turns round.</summary>
    private const float TolerateGoal = 0.5f;

    /// <summary>Seconds for which it looks about before.</summary>
    private const float TurnDelayTime = 2;

    /// <summary>Who is straight above or below can't be walked up to.</summary>
    public const float Beside = 0.4f;

    private static readonly Collider[] Near = new Collider[64];

    private bool _isMoveLeft;
    private double _turnsUntil;

    /// <summary>Another one stands in its way.</summary>
    public bool Waits { get; private set; }

    /// <summary>The left and the right end of its watch.</summary>
    public Vector2 GuardPosition { get; set; }

    private EnemyWallTrigger? Walls { get; } = enemy.Object.GetInChildren<EnemyWallTrigger>();

    /// <param name="reach">How far it goes to either side, if it guards a place and not a range.</param>
    public void Patrol(EnemyAIMove.Style style, float reach)
    {
        var (left, right) = (GuardPosition.X, GuardPosition.Y);
        var goal = _isMoveLeft ? left : right;
        if (left == right) goal += _isMoveLeft ? -reach : reach;
        var way = goal - enemy.Position2D.X;
        if (_turnsUntil > World.Time.Now) enemy.SetAnimIdle();
        else if (MathF.Abs(way) < TolerateGoal) TurnAround();
        else
        {
            enemy.SetPlayerFlip(way < 0);
            if (Waits || Walls.OrNull()?.CheckWallFront() == true) TurnAround();
            else Go(style);
        }
    }

    public void Hunt(EnemyAIMove.Style style, Vector2 way, float keepDistance)
    {
        var isThere = MathF.Abs(way.X) <= MathF.Max(keepDistance, Beside);
        if (!isThere) enemy.FacingToEnemy();
        if (isThere || Waits) enemy.SetAnimIdle();
        else Go(style);
    }

    /// <summary>Goes aside for whoever stands in the same place.</summary>
    public void MakeRoom()
    {
        var (way, free) = (0f, Waits ? Gap : Room);
        Waits = false;
        var count = World.Collisions.OverlapCircle(enemy.Position2D + Vector2.UnitY, Gap, Near, GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
        {
            if (Near[i].Unit() is not { State.IsDead: false, CanBeInSight: true } other || other == enemy) continue;
            var distance = other.Position2D.X - enemy.Position2D.X;
            // Two in the very same place don't go the same way.
            var side = distance != 0 ? MathF.Sign(distance) : other.UnitGuid.CompareTo(enemy.UnitGuid);
            distance = MathF.Abs(distance);
            way -= side * Politeness * MathF.Max(0, Room - distance);
            Waits |= side == enemy.Movement.DirX && distance < free;
        }
        if (way != 0) enemy.Movement.MoveToWithPhysicsCheck(new Vector2(Math.Clamp(way, -Haste, Haste), 0));
    }

    private void TurnAround()
    {
        _isMoveLeft = !_isMoveLeft;
        _turnsUntil = World.Time.Now + TurnDelayTime;
        enemy.SetAnimIdle();
    }

    private void Go(EnemyAIMove.Style style)
    {
        var share = style == EnemyAIMove.Style.Move ? enemy.Stat.WalkSpeed.Value / enemy.Stat.MoveSpeed.Value : 1;
        enemy.Movement.MoveHorizontal(enemy.Movement.DirX * share);
        if (style == EnemyAIMove.Style.Move) enemy.SpineController.Walk();
        else enemy.SpineController.Run(enemy.Movement.DirX);
    }
}
