using System.Numerics;

namespace Eightfold;

/// <summary>Fires a ray at the position that the target had a moment before, so that a single step is enough to dodge it.</summary>
public sealed class MorvaneRay : FromBelow
{
    private Vector2 _mark;

    public string Ray { get; set; } = "effects/enemy/morvane_beam";

    protected override void Happen(string name)
    {
        switch (name)
        {
            case "detect_target": _mark = Enemy.Target.OrNull()?.Middle ?? Enemy.Middle; break;
            case "shoot_beam":
                var throat = Enemy.SkeletonAnimation.Part("throat")?.Tip ?? Enemy.Middle;
                var (way, ray) = (_mark - throat, BattleFx.Instance.Play(Ray, throat, color: Enemy.Color));
                Strikes.Arm(ray);
                ray.Get<LineDamageHandler>()!.Show(throat, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
                break;
        }
    }
}
