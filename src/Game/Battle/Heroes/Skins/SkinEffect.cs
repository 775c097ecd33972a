using System.Numerics;

namespace Eightfold;

/// <summary>Weapon effect that is aligned with the hero's weapon and scaled to its length.</summary>
public sealed class SkinEffect : SceneComponent
{
    private SkeletonPart? _weapon;
    private float _breadth = 1;

    /// <summary>Weapon length for which the effect was designed.</summary>
    public float Length { get; set; } = 1.2f;

    public void Hold(Skeleton skeleton)
    {
        (_weapon, _breadth) = (skeleton.Part("weapon"), Transform.LocalScale.Y);
        Follow();
    }

    protected override void OnLateFrame() => Follow();

    private void Follow()
    {
        if (_weapon is not { } weapon) return;
        var (from, axis) = (weapon.Position, weapon.Tip - weapon.Position);
        Transform.Position = new Vector3(from, 0);
        Transform.Rotation = Rotations.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(axis.Y, axis.X)));
        Transform.LocalScale = new Vector3(axis.Length() / Length / Math.Abs(Transform.Parent?.WorldScale.X ?? 1), _breadth, 1);
    }
}
