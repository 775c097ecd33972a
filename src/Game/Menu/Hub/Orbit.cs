using System.Numerics;

namespace Eightfold;

/// <summary>Moves its child sprites along an ellipse. Those at the back are smaller, and hidden behind the object in the middle.</summary>
public sealed class Orbit : SceneComponent
{
    private readonly List<SpriteRenderer> _lights = [];

    public Vector2 Radius { get; set; } = Vector2.One;

    /// <summary>Duration of one revolution.</summary>
    public float Seconds { get; set; } = 60;

    /// <summary>Half the width of the object in the middle.</summary>
    public float Core { get; set; }

    protected override void OnCreated() => Object.GetAllInChildren(_lights);

    protected override void OnEveryFrame()
    {
        for (var i = 0; i < _lights.Count; i++)
        {
            var (back, side) = MathF.SinCos(MathF.Tau * ((float)(World.Time.Now / Seconds % 1) + (float)i / _lights.Count));
            var light = _lights[i];
            light.Transform.LocalPosition = new Vector3(side * Radius.X, back * Radius.Y, 0);
            light.Transform.LocalScale = new Vector3(new Vector2(1 - 0.35f * back), 1);
            light.Color = Color.White.Fade(back < 0 ? 1 : Math.Clamp((MathF.Abs(side) * Radius.X - Core) * 8, 0, 1));
        }
    }
}
