namespace Eightfold;

/// <summary>Remembers that a hero came within an enemy's grasp. The skill that asks also forgets it.</summary>
public sealed class CharacterTrigger : SceneComponent
{
    public bool IsTrigger { get; set; }

    /// <summary>Who dashes or casts slips through.</summary>
    public static bool CanBeCaught(PlayerController hero) => hero.State is { IsSkill: false, IsDashAttack: false } && !hero.IsDashing;

    protected override void OnContactBegin(Collider other) => Feel(other);

    protected override void OnContactStay(Collider other) => Feel(other);

    private void Feel(Collider other) => IsTrigger |= other.IsTrigger && other.Unit() is PlayerController hero && CanBeCaught(hero);
}
