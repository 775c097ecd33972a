/*
 * Spreads its children evenly around an ellipse, collecting them once on creation and deriving
 * position and scale from _rotation.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Moves its child objects along a circle that is seen from the side. Objects at the back are smaller.</summary>
public sealed class OrbitingVisuals : SceneComponent
{
    private readonly List<SceneObject> _children = [];
    private float _rotation;

    public Vector2 Radius { get; set; } = new(0.5f, 0.12f);

    public float TurnsPerSecond { get; set; } = 0.7f;

    protected override void OnCreated()
    {
        for (var i = 0; i < Transform.ChildCount; i++) _children.Add(Transform.Child(i).Object);
    }

    /// <summary>
    /// Positions the children on activation, without waiting for the next frame's update.
    /// </summary>
    protected override void OnActivated() => PlaceChildren();

    protected override void OnEveryFrame()
    {
        _rotation += TurnsPerSecond * World.Time.Delta;
        PlaceChildren();
    }

    private void PlaceChildren()
    {
        for (var i = 0; i < _children.Count; i++)
        {
            // The cast prevents integer division, which would stack all children on one spot. With
            // two children at rotation 0.25, their scales are 1.05 and 0.55.
            var (sin, cos) = MathF.SinCos((_rotation + i / (float)_children.Count) * MathF.Tau);
            _children[i].Transform.LocalPosition = new Vector3(cos * Radius.X, -sin * Radius.Y, 0);
            _children[i].Transform.LocalScale = new Vector3(0.8f + 0.25f * sin);
        }
    }
}
