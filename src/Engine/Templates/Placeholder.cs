namespace Eightfold.Engine;

/// <summary>Stands where a template names something that doesn't exist: nobody can overlook it.</summary>
internal sealed class Placeholder : SceneComponent
{
    protected internal override void OnCreated()
    {
        if (Transform is UiTransform) Object.Add<Image>(image => image.Sprite = World.Assets.Atlas.Missing);
    }
}
