using System.Numerics;

namespace Eightfold;

/// <summary>
/// Attack of a burrowing enemy: it burrows, emerges next to the target, and then attacks. Under the ground it can be
/// neither hit nor targeted.
/// </summary>
public class FromBelow : EnemySkill
{
    private readonly List<AttackStep> _deeds = [];
    private AttackStep _down = null!;
    private AttackStep _up = null!;

    /// <summary>Distance below which the enemy attacks a target without burrowing first.</summary>
    public float Beyond { get; set; }

    /// <summary>Number of attacks, with the enemy burrowing in between: one value, or one for each difficulty.</summary>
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

/// <summary>Places a burrowed enemy next to its target, on the side that has enough space.</summary>
public sealed class ComeUp : Cue
{
    private const float Beside = 3;

    /// <summary>Minimum distance from a wall.</summary>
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
