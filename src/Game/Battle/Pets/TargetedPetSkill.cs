namespace Eightfold;

/// <summary>Pet skill that targets the nearest enemy. Without an enemy, the pet doesn't use it.</summary>
public class TargetedPetSkill : PetSkill
{
    private BaseCharacterController? _targetEnemy;

    public override BaseCharacterController? Target => TargetEnemy;

    [AliveOrNull]
    protected BaseCharacterController? TargetEnemy => _targetEnemy.OrNull();

    [FromTemplate] protected NearbyOpponents Sensor { get; private set; } = null!;

    public override void Init(PetController pet)
    {
        base.Init(pet);
        Sensor.Owner = pet.Hero;
    }

    /// <summary>Also selects the nearest enemy as the target.</summary>
    public override bool CanCastSkill()
    {
        if (!base.CanCastSkill()) return false;
        Sensor.Object.ActiveSelf = true;
        _targetEnemy = FindNearest(Sensor, Info);
        return _targetEnemy != null;
    }

    protected void SetTarget(BaseCharacterController enemy) => _targetEnemy = enemy;

    protected override void Finish()
    {
        Sensor.Object.ActiveSelf = false;
        base.Finish();
    }
}
