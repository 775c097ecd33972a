using System.Numerics;

namespace Eightfold;

/// <summary>Weapon effect that is aligned with the hero's weapon and scaled to its length.</summary>
public sealed class WeaponEffect : SceneComponent
{
    private SkeletonPart? _weapon;
    private float _scaleY = 1;

    /// <summary>Weapon length for which the effect was designed.</summary>
    public float DesignLength { get; set; } = 1.2f;

    public void AttachToWeapon(Skeleton skeleton)
    {
        (_weapon, _scaleY) = (skeleton.Part("weapon"), Transform.LocalScale.Y);
        AlignToWeapon();
    }

    protected override void OnLateFrame() => AlignToWeapon();

    private void AlignToWeapon()
    {
        if (_weapon is not { } weapon) return;
        var (origin, direction) = (weapon.Position, weapon.Tip - weapon.Position);
        Transform.Position = new Vector3(origin, 0);
        Transform.Rotation = Rotations.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(direction.Y, direction.X)));
        Transform.LocalScale = new Vector3(direction.Length() / DesignLength / Math.Abs(Transform.Parent?.WorldScale.X ?? 1), _scaleY, 1);
    }
}
