namespace Eightfold;

/// <summary>Reports contacts of one of a unit's trigger colliders to the unit. Also identifies the unit that a collider belongs to.</summary>
public class Trigger2DBridge : SceneComponent
{
    public BaseCharacterController CharacterController { get; set; } = null!;

    protected override void OnCreated()
    {
        if (CharacterController == null) CharacterController = Object.GetInParents<BaseCharacterController>()!;
    }

    protected override void OnContactBegin(Collider other) => CharacterController.TriggerBridge2DEnter(other, this);

    protected override void OnContactEnd(Collider other) => CharacterController.TriggerBridge2DExit(other, this);
}
