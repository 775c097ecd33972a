using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;

namespace Eightfold.Engine;

/// <summary>A collider of the scene that stands in the way of loose bodies.</summary>
internal sealed class Obstacle(Collider collider)
{
    private const float Friction = 0.4f;

    private int _version = -1;
    private Vector2 _place;

    public Body Solid { get; } = new();

    /// <summary>The step in which a loose body was last near.</summary>
    public int NearIn { get; set; } = -1;

    public void Follow()
    {
        var shape = collider.Shape;
        if (shape.Version == _version && shape.Origin == _place) return;
        WakeNeighbours();
        if (shape.Version != _version)
        {
            while (Solid.FixtureList.Count > 0) Solid.Remove(Solid.FixtureList[0]);
            SolverShapes.Add(Solid, collider, 0, Friction, 0);
        }
        (_version, _place) = (shape.Version, shape.Origin);
        var place = _place.ToAether();
        Solid.SetTransformIgnoreContacts(ref place, 0);
    }

    public void Leave()
    {
        WakeNeighbours();
        Solid.Enabled = false;
    }

    private void WakeNeighbours()
    {
        for (var edge = Solid.ContactList; edge != null; edge = edge.Next) edge.Other.Awake = true;
    }
}
