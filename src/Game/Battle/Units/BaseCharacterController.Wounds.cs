using System.Numerics;

namespace Eightfold;

/// <summary>What is seen and heard of a unit that is hit.</summary>
public abstract partial class BaseCharacterController
{
    private HitShock? _shock;

    /// <summary>What drew its blood last stood to its right.</summary>
    public bool IsLastDamageFromRight { get; private set; }

    /// <summary>A blow has met it and hurts it.</summary>
    /// <param name="direction">The way of the blow.</param>
    public virtual void ShowHit(FinalDamage damage, DamageController source, Vector2 place, Vector3 direction)
    {
        BattleFx.Instance.Hit(source.Weight, place, direction.X < 0, source.Color);
        _shock.OrNull()?.Tremble(source.Weight);
    }

    /// <summary>A hit is over, whatever came of it.</summary>
    public virtual void OnHit(FinalDamage damage, DamageController? source) { }

    /// <summary>Only what meets it draws blood: poison and fire don't.</summary>
    public virtual void ShowBlood(DamageController? source, bool isCritical, Vector2 place)
    {
        if (source.OrNull() is not { } blow) return;
        var from = blow.CharacterController.OrNull() is { } attacker ? attacker.Transform : blow.Transform;
        IsLastDamageFromRight = Position2D.X < from.Position.X;
        ShowBloodVfx(IsLastDamageFromRight);
        BattleFx.Instance.Bleed(place, isLeft: IsLastDamageFromRight, isCritical);
    }

    /// <summary>Its blood reaches the ground.</summary>
    /// <param name="isRight">It was hit from there.</param>
    public void ShowBloodVfx(bool isRight) => BattleFx.Instance.ShowStain(Position2D, isLeft: isRight);

    /// <summary>It has been hurt: the living glow for a moment.</summary>
    public void OnTakeDamageChangeColor()
    {
        if (State.IsDead) ClearColorObject();
        else _shock.OrNull()?.Glow();
    }

    /// <summary>Something else is to be seen in place of a hit.</summary>
    public void StopTakeDamageColor() => _shock.OrNull()?.EndGlow();

    /// <summary>It looks as it was drawn.</summary>
    public virtual void ClearColorObject()
    {
        StopTakeDamageColor();
        SkeletonAnimation.Color = Color.White;
    }
}
