using System.Numerics;

namespace Eightfold;

/// <summary>
/// Who digs goes down first, comes up beside whom it is for, and only then does what he wants. Below the ground nothing of
/// him can be hit or aimed at.
/// </summary>
public class FromBelow : EnemySkill
{
    private readonly List<AttackStep> _deeds = [];
    private AttackStep _down = null!;
    private AttackStep _up = null!;

    /// <summary>Who is nearer is met from where he is.</summary>
    public float Beyond { get; set; }

    /// <summary>How often he does it, with a way below the ground in between: one number, or one for each difficulty.</summary>
    public List<int> Times { get; } = [1];

    protected override List<AttackStep> Deeds
    {
        get
        {
            _deeds.Clear();
            for (var i = 0; i < Times.ForThisDifficulty(); i++)
            {
                if (i > 0 || IsFar) _deeds.AddRange([_down, _up]);
                _deeds.AddRange(Steps);
            }
            return _deeds;
        }
    }

    private bool IsFar => Enemy.Target.OrNull() is { } hero && MathF.Abs(hero.Position2D.X - Enemy.Position2D.X) >= Beyond;

    public override void Init(EnemyController enemy)
    {
        base.Init(enemy);
        const string Broken = "impact_hard";
        const Hold Gone = Hold.Immortal | Hold.Unhurtable;
        _down = new AttackStep { Animation = "burrow", Cues = { new Endure { On = Broken, Against = Gone } } };
        _up = new AttackStep { Animation = "emerge", Cues = { new Endure { On = "", Until = Broken, Against = Gone }, new ComeUp() } };
    }
}

/// <summary>Who was below the ground is beside whom the strike is for, where there is room.</summary>
public sealed class ComeUp : Cue
{
    private const float Beside = 3;

    /// <summary>He needs so much to a wall.</summary>
    private const float Room = 1.6f;

    protected internal override void Do(StrikePlayer strike)
    {
        if (strike.Aim.OrNull() is not { State.IsDead: false } aim) return;
        var (unit, (left, right)) = (strike.Unit, Terrain.Walls(strike.Unit));
        var side = RandNumber.Random01() < 0.5f ? -1 : 1;
        var place = aim.Position2D.X + side * Beside;
        if (place < left + Room || place > right - Room) place = aim.Position2D.X - side * Beside;
        unit.SetPosition(unit.Transform.Position with { X = place });
        unit.SetPlayerFlip(aim.Position2D.X < place);
    }
}
