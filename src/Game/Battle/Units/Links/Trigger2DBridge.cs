namespace Eightfold;

/// <summary>Tells a unit whom one of its colliders feels. It also says whose the collider is.</summary>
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
