using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Background layer with parallax scrolling: the farther away, the more it moves with the camera. It can also drift and repeat.</summary>
public sealed class ParallaxLayer : SceneComponent
{
    /// <summary>Position while the camera is at (0, 0).</summary>
    private Vector2 _basePosition;

    private Vector2 _scrollOffset;

    /// <summary>Parallax factor, horizontally and vertically: 0 is fixed in the world, 1 moves with the camera like the sky.</summary>
    public Vector2 ParallaxFactor { get; set; } = new(0.5f);

    /// <summary>Scrolling velocity independent of the camera, in world units per second.</summary>
    public Vector2 ScrollVelocity { get; set; }

    /// <summary>
    /// Horizontal distance after which the image repeats, in world units; 0 for none. A repeating layer is always
    /// placed near the camera.
    /// </summary>
    public float Period { get; set; }

    /// <summary>
    /// Height of the image in world units. The layer is scaled up if the camera shows more, so that its edge is never
    /// visible. 0 never scales.
    /// </summary>
    public float Height { get; set; }

    protected internal override void OnCreated() => _basePosition = Transform.Position.AsVector2();

    protected internal override void OnActivated() => World.Painter.ParallaxLayers.Add(this);

    protected internal override void OnDeactivated() => World.Painter.ParallaxLayers.Remove(this);

    protected internal override void OnEveryFrame()
    {
        _scrollOffset += ScrollVelocity * World.Time.Delta;
        // Wraps around to keep float precision.
        if (Period > 0) _scrollOffset.X %= Period;
    }

    /// <summary>Places the layer for the main camera. Called just before drawing, when the camera has its final position.</summary>
    internal void Follow(Vector2 cameraPosition, float visibleHeight)
    {
        var position = _basePosition + _scrollOffset + cameraPosition * ParallaxFactor;
        if (Period > 0) position.X += MathF.Round((cameraPosition.X - position.X) / Period) * Period;
        if (Height > 0)
        {
            // Scales around the horizontal centre of the view, so that the visible part of the image stays the same.
            var scale = Math.Max(1, (visibleHeight + 2 * MathF.Abs(cameraPosition.Y - position.Y)) / Height);
            position.X = cameraPosition.X + (position.X - cameraPosition.X) * scale;
            Transform.LocalScale = new Vector3(scale, scale, 1);
        }
        Transform.Teleport(new Vector3(position, Transform.Position.Z));
    }
}
