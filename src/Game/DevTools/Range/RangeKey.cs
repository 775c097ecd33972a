namespace Eightfold;

/// <summary>A button that gives way while its action is done, by finger or by key.</summary>
public sealed class RangeKey : SceneComponent
{
    public string Action { get; set; } = "";

    protected override void OnEveryFrame()
    {
        var scale = World.Input[Action].IsHeld ? 0.88f : 1;
        Transform.LocalScale += (new System.Numerics.Vector3(scale) - Transform.LocalScale) * 0.4f;
    }
}
