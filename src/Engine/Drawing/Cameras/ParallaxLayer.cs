using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A picture in the distance: it goes along with the camera, the more the farther away it is, and can drift and repeat.
/// </summary>
public sealed class ParallaxLayer : SceneComponent
{
    private Vector2 _home;
    private Vector2 _drifted;

    /// <summary>0 stands in the world, 1 moves with the camera as the sky does; sideways and upwards.</summary>
    public Vector2 Distance { get; set; } = new(0.5f);

    /// <summary>World units a second of its own.</summary>
    public Vector2 Drift { get; set; }

    /// <summary>The way after which its picture repeats; 0 for none. It then always lies near the camera.</summary>
    public float Period { get; set; }

    /// <summary>How high its picture is. Where the camera sees more it grows, so that nothing is seen beyond it; 0 never does.</summary>
    public float Height { get; set; }

    /// <summary>Where it would lie if the camera stood at (0, 0).</summary>
    public Vector2 Home { get => _home; set => _home = value; }

    protected internal override void OnCreated() => _home = Transform.Position.AsVector2();

    protected internal override void OnActivated() => World.Painter.Layers.Add(this);

    protected internal override void OnDeactivated() => World.Painter.Layers.Remove(this);

    protected internal override void OnEveryFrame()
    {
        _drifted += Drift * World.Time.Delta;
        // Far out, a small step is none.
        if (Period > 0) _drifted.X %= Period;
    }

    /// <summary>Called just before it is drawn, when the camera stands where it will be seen from.</summary>
    internal void Follow(Vector2 camera, float seen)
    {
        var place = _home + _drifted + camera * Distance;
        if (Period > 0) place.X += MathF.Round((camera.X - place.X) / Period) * Period;
        if (Height > 0)
        {
            // Sideways it grows around the middle of the picture: what is seen there stays.
            var growth = Math.Max(1, (seen + 2 * MathF.Abs(camera.Y - place.Y)) / Height);
            place.X = camera.X + (place.X - camera.X) * growth;
            Transform.LocalScale = new Vector3(growth, growth, 1);
        }
        Transform.Place(new Vector3(place, Transform.Position.Z));
    }
}
