/*
 * Collects its children once on creation, then advances one shared turn every frame and derives
 * each child's position and scale from it.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Moves its children along a circle that is seen from the side. Children at the back are smaller.</summary>
public sealed class Carousel : SceneComponent
{
    private readonly List<SceneObject> _riders = [];
    private float _turn;

    public Vector2 Radius { get; set; } = new(0.5f, 0.12f);

    public float TurnsPerSecond { get; set; } = 0.7f;

    protected override void OnCreated()
    {
        for (var i = 0; i < Transform.ChildCount; i++) _riders.Add(Transform.Child(i).Object);
    }

    protected override void OnEveryFrame()
    {
        _turn += TurnsPerSecond * World.Time.Delta;
        for (var i = 0; i < _riders.Count; i++)
        {
            // With four riders and _turn at 0, rider 1 is a quarter turn ahead: sin is 1, so it
            // sits lowest, at scale 1.05.
            var (sin, cos) = MathF.SinCos((_turn + i / (float)_riders.Count) * MathF.Tau);
            _riders[i].Transform.LocalPosition = new Vector3(cos * Radius.X, -sin * Radius.Y, 0);
            _riders[i].Transform.LocalScale = new Vector3(0.8f + 0.25f * sin);
        }
    }
}
