using System.Numerics;

namespace Eightfold;

/// <summary>References to the objects in a unit's template, and its parameters for knockback.</summary>
public class UnitLinks : SceneComponent
{
    /// <summary>Object with the skeleton. Rotated while the unit is in the air.</summary>
    public SceneObject AnimationContainer { get; set; } = null!;

    /// <summary>Position of <see cref="AnimationContainer"/> in the template. Only zero if the skeleton's root is at the unit's position.</summary>
    public Vector3 SkeletonOffset { get; private set; }

    /// <summary>Collider that attacks can hit.</summary>
    public CapsuleCollider? HitCollider { get; set; }

    /// <summary>Collider for the ground and walls.</summary>
    public CapsuleCollider GroundCollider { get; set; } = null!;

    /// <summary>Centre of the unit, at which others aim.</summary>
    public Transform CenterPoint { get; set; } = null!;

    /// <summary>Position at the unit's eyes, from which rays look for obstacles.</summary>
    public Transform? EyeCastPoint { get; set; }

    public Transform? FeetPoint { get; set; }

    /// <summary>Muzzle of the unit's shots.</summary>
    public Transform? Muzzle { get; set; }

    public Transform? DamageNumberPosition { get; set; }

    public SceneObject? AttackColliderRoot { get; set; }

    /// <summary>Initial speed of a severed part, in world units per second.</summary>
    public float SeveredPartSpeed { get; set; }

    public float SeveredPartAngularSpeed { get; set; }

    /// <summary>Upward movement per fixed step when the unit is knocked down.</summary>
    public float KnockDownLift { get; set; } = 1;

    /// <summary>Movement per fixed step over time, when the unit is knocked up or killed in the air.</summary>
    public Curve KnockUpForceX { get; set; } = new(new Curve.Key(0, 0.16f), new Curve.Key(0.6f, 0));

    /// <inheritdoc cref="KnockUpForceX"/>
    public Curve KnockUpForceY { get; set; } = new(new Curve.Key(0, 0.34f), new Curve.Key(0.3f, 0.1f));

    /// <summary>Fraction of its speed with which the unit bounces off a wall.</summary>
    public float BounceFactor { get; set; } = 0.3f;

    /// <summary>Anchors for the visuals of status effects.</summary>
    public Dictionary<EffectId, Transform> StatusEffectAnchors { get; } = [];

    public Transform GetStatusEffectAnchor(EffectId effectId) =>
        StatusEffectAnchors.TryGetValue(effectId, out var anchor) ? anchor : AnimationContainer.Transform;

    protected override void OnCreated() => SkeletonOffset = AnimationContainer.Transform.LocalPosition;

    protected override void OnFirstFrame()
    {
        if (!StatusEffectAnchors.TryGetValue(EffectId.ExplosionMark, out var anchor)) return;
        StatusEffectAnchors.TryAdd(EffectId.NotExplosionMark, anchor);
        StatusEffectAnchors.TryAdd(EffectId.Stun, anchor);
    }
}
