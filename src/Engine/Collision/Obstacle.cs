using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;

namespace Eightfold.Engine;

/// <summary>A collider of the scene that stands in the way of loose bodies, or pushes them.</summary>
internal sealed class Obstacle(Collider collider)
{
    private const float Friction = 0.4f;

    /// <summary>What moves further in a step was put there and pushes nothing on its way.</summary>
    private const float LongestPush = 1;

    private long? _form;

    public Body Solid { get; } = new() { Enabled = false };

    /// <summary>The step in which a loose body was last near.</summary>
    public int NearIn { get; set; } = -1;

    public void Follow(float seconds)
    {
        var shape = collider.Shape;
        var way = shape.Origin - Solid.Position.FromAether();
        var isReformed = shape.Form != _form;
        if (isReformed || !Solid.Enabled || way.Length() > LongestPush)
        {
            WakeNeighbours();
            Solid.Enabled = true;
            if (isReformed) Reform(shape.Form);
            var place = shape.Origin.ToAether();
            Solid.SetTransformIgnoreContacts(ref place, 0);
            way = Vector2.Zero;
        }
        if (way.LengthSquared() < 1e-8f) way = Vector2.Zero;
        else if (Solid.BodyType == BodyType.Static) Solid.BodyType = BodyType.Kinematic;
        Solid.LinearVelocity = (way / seconds).ToAether();
    }

    public void Leave()
    {
        WakeNeighbours();
        Solid.Enabled = false;
    }

    private void Reform(long form)
    {
        _form = form;
        while (Solid.FixtureList.Count > 0) Solid.Remove(Solid.FixtureList[0]);
        SolverShapes.Add(Solid, collider, 0, Friction, 0);
    }

    private void WakeNeighbours()
    {
        for (var edge = Solid.ContactList; edge != null; edge = edge.Next) edge.Other.Awake = true;
    }
}
