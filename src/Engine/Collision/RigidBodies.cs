/*
 * Runs the physics step for rigid bodies, with colliders near them as obstacles. Step first
 * prepares the bodies, which copies their state to the solver and collects obstacles, then drops
 * obstacles that no body came near, runs the solver and copies the results back. The step number
 * ties this together: an obstacle stays listed while its LastStepNearBody keeps up with it.
 * AddContactsTo reads the solver's contacts, so it belongs after Step.
 */
using System.Numerics;
using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Dynamics;
using Solver = nkast.Aether.Physics2D.Dynamics.World;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;

namespace Eightfold.Engine;

/// <summary>Simulates rigid bodies with the physics library. The solver contains only the bodies and the colliders near them.</summary>
internal sealed class RigidBodies
{
    /// <summary>Margin around a body within which colliders are added to the solver.</summary>
    private const float ObstacleMargin = 0.5f;

    private readonly Collisions _collisions;
    /// <summary>
    /// Has no gravity of its own; Prepare applies it per body, scaled by GravityScale.
    /// </summary>
    private readonly Solver _solver = new(default(nkast.Aether.Physics2D.Common.Vector2));
    private readonly List<RigidBody> _bodies = [];
    private readonly List<Obstacle> _obstacles = [];
    private int _stepNumber;

    public RigidBodies(Collisions collisions)
    {
        _collisions = collisions;
        _solver.ContactManager.ContactFilter = (a, b) => collisions.Layers.CanCollide(ColliderOf(a).Object.Layer, ColliderOf(b).Object.Layer);
        _solver.ContactManager.PreSolve = FilterOneWayContact;
    }

    public void Add(RigidBody body) => _bodies.Add(body);

    /// <summary>
    /// Disables the solver body but leaves it in the solver, where a later Add can reuse it.
    /// RemoveFromSolver takes it out.
    /// </summary>
    public void Remove(RigidBody body)
    {
        _bodies.Remove(body);
        body.SolverBody.Enabled = false;
        body.SolverBody.ResetDynamics();
    }

    public void RemoveFromSolver(Body solverBody)
    {
        // A body that was never prepared as dynamic has not been added to the solver.
        if (solverBody.World == _solver) _solver.Remove(solverBody);
    }

    public void Step(float seconds)
    {
        // Returns before counting, so that listed obstacles still match the step number when
        // bodies come back.
        if (_bodies.Count == 0) return;
        _stepNumber++;
        foreach (var body in _bodies) Prepare(body, seconds);
        // Runs backwards because RemoveAt shifts the later entries.
        for (var i = _obstacles.Count - 1; i >= 0; i--)
        {
            if (_obstacles[i].LastStepNearBody == _stepNumber) continue;
            _obstacles[i].Deactivate();
            _obstacles.RemoveAt(i);
        }
        _solver.Step(seconds);
        foreach (var body in _bodies)
            if (body.Kind == BodyKind.Dynamic)
                body.CopyFromSolver();
    }

    /// <summary>Adds the contacts that the solver found to those of this step.</summary>
    public void AddContactsTo(Contacts contacts)
    {
        // The contact list is circular and its head is no contact, so the loop starts behind it
        // and ends on reaching it.
        for (var contact = _solver.ContactList.Next; contact != _solver.ContactList; contact = contact.Next)
        {
            if (!contact.IsTouching || !contact.Enabled) continue;
            var (a, b) = (ColliderOf(contact.FixtureA), ColliderOf(contact.FixtureB));
            // Before its first frame, an object isn't notified. The contact then begins in the next step.
            if (!a.HadFirstFrame || !b.HadFirstFrame) continue;
            contact.GetWorldManifold(out var normal, out var points);
            // The solver's normal points from A to B; negated, it points towards a.
            contacts.Add(a, b, points[0].FromAether(), -normal.FromAether());
        }
    }

    private void Prepare(RigidBody body, float seconds)
    {
        var solverBody = body.SolverBody;
        solverBody.Enabled = body.Kind == BodyKind.Dynamic;
        if (!solverBody.Enabled)
        {
            body.MoveByVelocity(seconds);
            return;
        }
        if (solverBody.World == null) _solver.Add(solverBody);
        // Must precede the Awake check and the bounds below: it can wake the body and updates its
        // position.
        body.CopyToSolver();
        // Applying a force wakes a body, so a sleeping one gets none.
        if (solverBody.Awake) solverBody.ApplyForce((_collisions.Gravity * body.GravityScale * body.Mass).ToAether());
        for (var i = 0; i < solverBody.FixtureList.Count; i++) AddNearbyObstacles(solverBody.FixtureList[i], body.Velocity * seconds, seconds);
    }

    private void AddNearbyObstacles(Fixture fixture, Vector2 movement, float seconds)
    {
        // Stretches the box along the expected movement: for (2, −1), the right side moves by 2
        // and the bottom by 1.
        var box = BoundsOf(fixture);
        var area = Area.Between(
            box.LowerBound.FromAether() + Vector2.Min(movement, Vector2.Zero),
            box.UpperBound.FromAether() + Vector2.Max(movement, Vector2.Zero));
        // Only a body that moves by about half its size in a step can tunnel through an obstacle. Continuous collision
        // detection allocates memory, so it's enabled only for obstacles near such a body.
        var isFast = movement.Length() > MathF.Min(box.Width, box.Height) * 0.4f;
        var layer = ColliderOf(fixture).Object.Layer;
        foreach (var (collider, _) in _collisions.Tree.Query(area.Grow(ObstacleMargin)))
        {
            if (collider.IsTrigger || collider.IsDynamic || !_collisions.Layers.CanCollide(layer, collider.Object.Layer)) continue;
            var obstacle = collider.Obstacle ??= new Obstacle(collider);
            if (obstacle.LastStepNearBody != _stepNumber) AddObstacle(obstacle, seconds);
            // Must follow AddObstacle, which resets the flag for the step. One fast body is enough
            // to enable it.
            if (isFast) obstacle.SolverBody.IgnoreCCD = false;
        }
    }

    private void AddObstacle(Obstacle obstacle, float seconds)
    {
        // An obstacle near a body in the previous step is still listed, as the clean-up in Step
        // comes later. Last near in step 7, it isn't added again in step 8, but is in step 10.
        if (obstacle.LastStepNearBody != _stepNumber - 1) _obstacles.Add(obstacle);
        obstacle.LastStepNearBody = _stepNumber;
        if (obstacle.SolverBody.World == null) _solver.Add(obstacle.SolverBody);
        obstacle.SolverBody.IgnoreCCD = true;
        obstacle.Update(seconds);
    }

    /// <summary>Disables contacts of one-way platforms with bodies that don't stand on them.</summary>
    private static void FilterOneWayContact(SolverContact contact, ref Manifold old)
    {
        var isPlatformA = ColliderOf(contact.FixtureA).IsOneWay;
        if (contact.Manifold.PointCount == 0 || !(isPlatformA || ColliderOf(contact.FixtureB).IsOneWay)) return;
        var fixture = isPlatformA ? contact.FixtureB : contact.FixtureA;
        contact.GetWorldManifold(out var normal, out var points);
        // From here on, the normal points from the platform to the body.
        if (!isPlatformA) normal = -normal;
        var isLeaving = normal.X * fixture.Body.LinearVelocity.X + normal.Y * fixture.Body.LinearVelocity.Y > 0.1f;
        // With a contact point at height 3, the body's lower bound must be above 2.95.
        contact.Enabled = !isLeaving && normal.Y > 0.5f && BoundsOf(fixture).LowerBound.Y > points[0].Y - 0.05f;
    }

    private static AABB BoundsOf(Fixture fixture)
    {
        fixture.Body.GetTransform(out var transform);
        fixture.Shape.ComputeAABB(out var box, ref transform, 0);
        return box;
    }

    /// <summary>
    /// Relies on SolverShapes.Add, which stores the collider as the fixture's tag.
    /// </summary>
    private static Collider ColliderOf(Fixture fixture) => (Collider)fixture.Tag;
}
