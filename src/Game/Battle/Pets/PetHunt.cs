/*
 * CanCastSkill chooses the target before the cast, and the sensor stays active from the first
 * check that passes the base conditions until Finish.
 */
namespace Eightfold;

/// <summary>Pet skill that targets the nearest enemy. It isn't used while there is none.</summary>
public class PetHunt : PetSkill
{
    private BaseCharacterController? _prey;

    public override BaseCharacterController? Target => Prey;

    /// <summary>
    /// Evaluated at each read, since the chosen enemy may be gone by a later step of the skill.
    /// </summary>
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
        // Finding none also clears the previous target.
        _prey = FindNearest(Sensor, InfoSkill);
        return _prey != null;
    }

    /// <summary>Changes the target.</summary>
    protected void Choose(BaseCharacterController prey) => _prey = prey;

    protected override void Finish()
    {
        Sensor.Object.ActiveSelf = false;
        base.Finish();
    }
}
