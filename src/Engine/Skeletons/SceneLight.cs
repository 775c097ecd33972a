using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Light of a scene, which gives the dark figures their rim light. Each world of the game has a different one.</summary>
public sealed class SceneLight : SceneComponent
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Direction towards the light.</summary>
    public Vector2 Direction { get; set; } = new(0.6f, 0.8f);

    protected internal override void OnActivated() =>
        (World.Skeletons.LightColor, World.Skeletons.LightDirection) = (Color, Vector2.Normalize(Direction));
}
