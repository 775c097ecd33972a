namespace Eightfold;

/// <summary>A skill that is for the nearest enemy, and waits for one.</summary>
public class PetHunt : PetSkill
{
    private BaseCharacterController? _prey;

    public override BaseCharacterController? Target => Prey;

    [AliveOrNull]
    protected BaseCharacterController? Prey => _prey.OrNull();

    [FromTemplate] protected FindingNearestEnemy Sensor { get; private set; } = null!;

    public override void Init(PetController pet)
    {
        base.Init(pet);
        Sensor.OwnerCharacterController = pet.Hero;
    }

    public override bool CanCastSkill()
    {
        if (!base.CanCastSkill()) return false;
        Sensor.Object.ActiveSelf = true;
        _prey = FindNearest(Sensor, InfoSkill);
        return _prey != null;
    }

    /// <summary>It turns to somebody else.</summary>
    protected void Choose(BaseCharacterController prey) => _prey = prey;

    protected override void Finish()
    {
        Sensor.Object.ActiveSelf = false;
        base.Finish();
    }
}
