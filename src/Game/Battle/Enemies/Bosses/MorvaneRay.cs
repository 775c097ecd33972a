using System.Numerics;

namespace Eightfold;

/// <summary>Fires a ray at the position that the target had a moment before, so that a single step is enough to dodge it.</summary>
public sealed class MorvaneRay : BurrowAttack
{
    private Vector2 _targetPosition;

    public string RayEffect { get; set; } = "effects/enemy/morvane_beam";

    protected override void OnAnimationEvent(string name)
    {
        switch (name)
        {
            case "detect_target": _targetPosition = Enemy.Target.OrNull()?.Middle ?? Enemy.Middle; break;
            case "shoot_beam":
                var throat = Enemy.SkeletonAnimation.Part("throat")?.Tip ?? Enemy.Middle;
                var (offset, ray) = (_targetPosition - throat, BattleFx.Instance.Play(RayEffect, throat, color: Enemy.Color));
                Runner.SetDamageOwner(ray);
                ray.Get<DamageBeam>()!.Show(throat, float.RadiansToDegrees(MathF.Atan2(offset.Y, offset.X)));
                break;
        }
    }
}
