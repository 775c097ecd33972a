namespace Eightfold;

/// <summary>Detects heroes that an enemy can grab. The flag stays set until the skill that reads it clears it.</summary>
public sealed class GrabDetector : SceneComponent
{
    public bool HasDetectedHero { get; set; }

    /// <summary>Heroes can't be grabbed while they dash or use a skill.</summary>
    public static bool CanBeGrabbed(PlayerController hero) => hero.State is { IsUsingSkill: false, IsDashAttacking: false } && !hero.IsDashing;

    protected override void OnContactBegin(Collider other) => Detect(other);

    protected override void OnContactStay(Collider other) => Detect(other);

    private void Detect(Collider other) => HasDetectedHero |= other.IsTrigger && other.Unit() is PlayerController hero && CanBeGrabbed(hero);
}
