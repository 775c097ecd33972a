using System.Numerics;

namespace Eightfold;

/// <summary>Moves its child sprites along an ellipse. Those at the back are smaller, and hidden behind the object in the middle.</summary>
public sealed class EllipseOrbit : SceneComponent
{
    private readonly List<SpriteRenderer> _sprites = [];

    public Vector2 Radii { get; set; } = Vector2.One;

    /// <summary>Duration of one revolution.</summary>
    public float RevolutionSeconds { get; set; } = 60;

    /// <summary>Half the width of the object in the middle.</summary>
    public float CenterHalfWidth { get; set; }

    protected override void OnCreated() => Object.GetAllInChildren(_sprites);

    protected override void OnEveryFrame()
    {
        for (var i = 0; i < _sprites.Count; i++)
        {
            var (back, side) = MathF.SinCos(MathF.Tau * ((float)(World.Time.Now / RevolutionSeconds % 1) + (float)i / _sprites.Count));
            var sprite = _sprites[i];
            sprite.Transform.LocalPosition = new Vector3(side * Radii.X, back * Radii.Y, 0);
            sprite.Transform.LocalScale = new Vector3(new Vector2(1 - 0.35f * back), 1);
            sprite.Color = Color.White.Fade(back < 0 ? 1 : Math.Clamp((MathF.Abs(side) * Radii.X - CenterHalfWidth) * 8, 0, 1));
        }
    }
}
