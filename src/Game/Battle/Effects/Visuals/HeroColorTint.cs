namespace Eightfold;

/// <summary>Tints parts of a status effect's visual in the colour of the hero who has the effect.</summary>
public sealed class HeroColorTint : SceneComponent
{
    public List<SceneObject> TintedObjects { get; } = [];

    protected override void OnActivated()
    {
        if (Object.GetInParents<PlayerController>() is not { } hero) return;
        foreach (var part in TintedObjects)
            if (part.Get<ITinted>() is { } tinted)
                tinted.Color = hero.Color with { A = tinted.Color.A };
    }
}
