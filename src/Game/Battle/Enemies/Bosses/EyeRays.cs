using System.Numerics;

namespace Eightfold;

/// <summary>
/// Rays from an eye, in three attack steps: thin lines show where the rays will be, then damaging rays rotate, then the
/// eye closes. A single ray turns towards the target at a limited speed; several rays rotate clockwise.
/// </summary>
public sealed class EyeRays : EnemySkill
{
    private readonly List<Lent> _beams = [];

    /// <summary>Direction of the first ray, in degrees counterclockwise from the right.</summary>
    private float _angle;
    private AttackStep? _shown;

    /// <summary>Part of the enemy's skeleton from which the rays come.</summary>
    public string Eye { get; set; } = "eye";

    public int Count { get; set; } = 1;

    /// <summary>Maximum rotation speed in degrees per second: one value, or one for each difficulty.</summary>
    public List<float> Turn { get; } = [45];

    /// <summary>Templates of the harmless warning line and of the damaging ray.</summary>
    public string Line { get; set; } = "effects/enemy/lamia_line";

    /// <inheritdoc cref="Line"/>
    public string Ray { get; set; } = "effects/enemy/lamia_ray";

    private Vector2 Source => Enemy.SkeletonAnimation.Part(Eye)?.Position ?? Enemy.Middle;

    public override void Cast()
    {
        _angle = Count == 1 ? AngleToAim() : 0;
        base.Cast();
    }

    internal override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (!IsUnderway) return;
        if (_shown != Strikes.Step) Change();
        if (_beams.Count == 0) return;
        if (_shown == Steps[1]) _angle += Step();
        for (var i = 0; i < _beams.Count; i++) _beams[i].Copy?.Get<LineDamageHandler>()!.Show(Source, _angle + i * 360f / _beams.Count);
    }

    protected override void End() => Clear();

    private float Step()
    {
        var most = Turn.ForThisDifficulty() * World.Time.Delta;
        if (Count > 1) return -most;
        var missing = MathF.IEEERemainder(AngleToAim() - _angle, 360);
        return Math.Clamp(missing, -most, most);
    }

    private float AngleToAim()
    {
        var way = (Enemy.Target.OrNull()?.Middle ?? Source - Vector2.UnitY) - Source;
        return float.RadiansToDegrees(MathF.Atan2(way.Y, way.X));
    }

    private void Change()
    {
        Clear();
        _shown = Strikes.Step;
        if (_shown != Steps[0] && _shown != Steps[1]) return;
        for (var i = 0; i < Count; i++)
        {
            var beam = BattleFx.Instance.Play(_shown == Steps[0] ? Line : Ray, Source, color: Enemy.Color);
            Strikes.Arm(beam);
            _beams.Add(new Lent(beam));
        }
    }

    private void Clear()
    {
        foreach (var beam in _beams) beam.GiveBack();
        _beams.Clear();
        _shown = null;
    }
}
