using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The light of a scene, which gives its dark figures their rim. A world brings its own.</summary>
public sealed class SceneLight : SceneComponent
{
    public Color Color { get; set; } = Color.White;

    /// <summary>The direction it comes from.</summary>
    public Vector2 From { get; set; } = new(0.6f, 0.8f);

    protected internal override void OnActivated() =>
        (World.Skeletons.Light, World.Skeletons.LightFrom) = (Color, Vector2.Normalize(From));
}
