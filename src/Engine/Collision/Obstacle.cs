using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;

namespace Eightfold.Engine;

/// <summary>Represents a collider in the physics solver, where it blocks and pushes rigid bodies.</summary>
internal sealed class Obstacle(Collider collider)
{
    private const float Friction = 0.4f;

    /// <summary>Maximum movement per step. A collider that moves further was teleported and doesn't push other bodies.</summary>
    private const float MaxPushDistance = 1;

    private long? _shapeHash;

    public Body SolverBody { get; } = new() { Enabled = false };

    /// <summary>Number of the last step with a rigid body nearby.</summary>
    public int LastStepNearBody { get; set; } = -1;

    public void Update(float seconds)
    {
        var shape = collider.Shape;
        var movement = shape.Origin - SolverBody.Position.FromAether();
        var hasNewShape = shape.Hash != _shapeHash;
        if (hasNewShape || !SolverBody.Enabled || movement.Length() > MaxPushDistance)
        {
            WakeNeighbours();
            SolverBody.Enabled = true;
            if (hasNewShape) UpdateShapes(shape.Hash);
            var position = shape.Origin.ToAether();
            SolverBody.SetTransformIgnoreContacts(ref position, 0);
            movement = Vector2.Zero;
        }
        if (movement.LengthSquared() < 1e-8f) movement = Vector2.Zero;
        else if (SolverBody.BodyType == BodyType.Static) SolverBody.BodyType = BodyType.Kinematic;
        SolverBody.LinearVelocity = (movement / seconds).ToAether();
    }

    public void Deactivate()
    {
        WakeNeighbours();
        SolverBody.Enabled = false;
    }

    private void UpdateShapes(long hash)
    {
        _shapeHash = hash;
        while (SolverBody.FixtureList.Count > 0) SolverBody.Remove(SolverBody.FixtureList[0]);
        SolverShapes.Add(SolverBody, collider, 0, Friction, 0);
    }

    private void WakeNeighbours()
    {
        for (var edge = SolverBody.ContactList; edge != null; edge = edge.Next) edge.Other.Awake = true;
    }
}
