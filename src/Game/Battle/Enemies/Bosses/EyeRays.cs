using System.Numerics;

namespace Eightfold;

/// <summary>
/// Rays from an eye, in three attack steps: thin lines show where the rays will be, then damaging rays rotate, then the
/// eye closes. A single ray turns towards the target at a limited speed; several rays rotate clockwise.
/// </summary>
public sealed class EyeRays : EnemySkill
{
    private readonly List<PoolHandle> _beams = [];

    /// <summary>Direction of the first ray, in degrees counterclockwise from the right.</summary>
    private float _angle;
    private AttackStep? _shownStep;

    /// <summary>Part of the enemy's skeleton from which the rays come.</summary>
    public string EyePart { get; set; } = "eye";

    /// <summary>Number of rays.</summary>
    public int RayCount { get; set; } = 1;

    /// <summary>Maximum rotation speed in degrees per second: one value, or one for each difficulty.</summary>
    public List<float> MaxTurnSpeeds { get; } = [45];

    /// <summary>Template of the harmless warning line.</summary>
    public string WarningLine { get; set; } = "effects/enemy/lamia_line";

    /// <summary>Template of the damaging ray.</summary>
    public string DamagingRay { get; set; } = "effects/enemy/lamia_ray";

    private Vector2 RayOrigin => Enemy.SkeletonAnimation.Part(EyePart)?.Position ?? Enemy.Middle;

    public override void Cast()
    {
        _angle = RayCount == 1 ? AngleToTarget() : 0;
        base.Cast();
    }

    internal override void OnEveryFrame()
    {
        base.OnEveryFrame();
        if (!IsActive) return;
        if (_shownStep != Runner.Step) UpdateBeams();
        if (_beams.Count == 0) return;
        if (_shownStep == Steps[1]) _angle += RotationThisFrame();
        for (var i = 0; i < _beams.Count; i++) _beams[i].Object?.Get<DamageBeam>()!.Show(RayOrigin, _angle + i * 360f / _beams.Count);
    }

    protected override void OnEnded() => Clear();

    private float RotationThisFrame()
    {
        var maxAngle = MaxTurnSpeeds.ForCurrentDifficulty() * World.Time.Delta;
        if (RayCount > 1) return -maxAngle;
        var difference = MathF.IEEERemainder(AngleToTarget() - _angle, 360);
        return Math.Clamp(difference, -maxAngle, maxAngle);
    }

    private float AngleToTarget()
    {
        var offset = (Enemy.Target.OrNull()?.Middle ?? RayOrigin - Vector2.UnitY) - RayOrigin;
        return float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X));
    }

    private void UpdateBeams()
    {
        Clear();
        _shownStep = Runner.Step;
        if (_shownStep != Steps[0] && _shownStep != Steps[1]) return;
        for (var i = 0; i < RayCount; i++)
        {
            var beam = BattleFx.Instance.Play(_shownStep == Steps[0] ? WarningLine : DamagingRay, RayOrigin, color: Enemy.Color);
            Runner.SetDamageOwner(beam);
            _beams.Add(new PoolHandle(beam));
        }
    }

    private void Clear()
    {
        foreach (var beam in _beams) beam.Return();
        _beams.Clear();
        _shownStep = null;
    }
}
