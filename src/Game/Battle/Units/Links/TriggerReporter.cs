namespace Eightfold;

/// <summary>Reports contacts of one of a unit's trigger colliders to the unit. Also identifies the unit that a collider belongs to.</summary>
public class TriggerReporter : SceneComponent
{
    public BaseCharacterController Unit { get; set; } = null!;

    protected override void OnCreated()
    {
        if (Unit == null) Unit = Object.GetInParents<BaseCharacterController>()!;
    }

    protected override void OnContactBegin(Collider other) => Unit.OnTriggerContactBegin(other, this);

    protected override void OnContactEnd(Collider other) => Unit.OnTriggerContactEnd(other, this);
}
