using System.Numerics;

namespace Eightfold;

/// <summary>
/// Weapon effect that is aligned with the hero's weapon and scaled to its length. It surrounds short weapons, such as
/// orbs, and the fist of a hero without a weapon.
/// </summary>
public sealed class WeaponEffect : SceneComponent
{
    /// <summary>Minimum length of the effect, as a fraction of <see cref="DesignLength"/>. An orb has no length of its own.</summary>
    private const float MinRelativeLength = 0.4f;

    private SkeletonPart? _weapon;
    private float _scaleY = 1;

    /// <summary>Weapon length for which the effect was designed.</summary>
    public float DesignLength { get; set; } = 1.2f;

    public void AttachToWeapon(Skeleton skeleton)
    {
        (_weapon, _scaleY) = (skeleton.GetWeaponPart(), Transform.LocalScale.Y);
        AlignToWeapon();
    }

    protected override void OnLateFrame() => AlignToWeapon();

    private void AlignToWeapon()
    {
        if (_weapon is not { } weapon) return;
        var (start, tip, parentScale) = (weapon.Position, weapon.Tip, Math.Abs(Transform.Parent?.WorldScale.X ?? 1));
        var length = Math.Max(Vector2.Distance(start, tip), MinRelativeLength * DesignLength * _scaleY * parentScale);
        var angle = MathF.Atan2(tip.Y - start.Y, tip.X - start.X);
        var (sin, cos) = MathF.SinCos(angle);
        // The effect begins at the hilt. If it is longer than the weapon, both have the same centre.
        Transform.Position = new Vector3((start + tip - new Vector2(cos, sin) * length) / 2, 0);
        Transform.Rotation = Rotations.FromEuler(0, 0, float.RadiansToDegrees(angle));
        Transform.LocalScale = new Vector3(length / DesignLength / parentScale, _scaleY, 1);
    }
}
