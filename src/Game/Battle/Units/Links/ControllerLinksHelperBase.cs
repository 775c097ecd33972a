namespace Eightfold;

/// <summary>The things of a unit's template that others look for, and the numbers that make it fly and bounce its own way.</summary>
public class ControllerLinksHelperBase : SceneComponent
{
    /// <summary>Carries the skeleton; the unit turns it in the air.</summary>
    public SceneObject AnimationContainer { get; set; } = null!;

    /// <summary>What can be hit.</summary>
    public CapsuleCollider? AnimationCollider { get; set; }

    /// <summary>What stands on the ground and bumps into walls.</summary>
    public CapsuleCollider MyCollider2D { get; set; } = null!;

    /// <summary>The middle of the unit: others aim at it.</summary>
    public Transform TransformPosAnim { get; set; } = null!;

    public Transform? EyeCastPoint { get; set; }

    /// <summary>At its feet.</summary>
    public Transform? CheckGround { get; set; }

    /// <summary>Where its shots begin.</summary>
    public Transform? PosToShoot { get; set; }

    /// <summary>Where numbers and blood are seen.</summary>
    public Transform? PosShowLostHp { get; set; }

    /// <summary>Holds the colliders that hit others.</summary>
    public SceneObject? RootCollider { get; set; }

    /// <summary>How fast what comes off it when it dies flies away, in units a second.</summary>
    public float SplitPartForcePower { get; set; }

    public float SplitPartForceRotatePower { get; set; }

    /// <summary>How high it is thrown when it is knocked down.</summary>
    public float JumpForce { get; set; } = 1;

    /// <summary>How it flies when it is knocked up or killed in the air.</summary>
    public Curve FlyForceX { get; set; } = new(new Curve.Key(0, 0.16f), new Curve.Key(0.6f, 0));

    /// <inheritdoc cref="FlyForceX"/>
    public Curve FlyForceY { get; set; } = new(new Curve.Key(0, 0.34f), new Curve.Key(0.3f, 0.1f));

    /// <summary>What a wall leaves of the force that threw it there.</summary>
    public float BounceForceX { get; set; } = 0.3f;

    /// <summary>Where the looks of its status effects are attached.</summary>
    public Dictionary<EffectId, Transform> VfxEffectPositions { get; } = [];

    public Transform GetVfxEffectPosition(EffectId effectId) =>
        VfxEffectPositions.TryGetValue(effectId, out var anchor) ? anchor : AnimationContainer.Transform;

    protected override void OnFirstFrame()
    {
        if (!VfxEffectPositions.TryGetValue(EffectId.ExplosionMark, out var anchor)) return;
        VfxEffectPositions.TryAdd(EffectId.NotExplosionMark, anchor);
        VfxEffectPositions.TryAdd(EffectId.Stun, anchor);
    }
}
