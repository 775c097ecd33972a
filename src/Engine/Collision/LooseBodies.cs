/*
 * Mirrors scene objects into a physics solver and copies the results back. Step first updates each
 * dynamic body and looks up the colliders in its path, then drops obstacles that no body came
 * near, runs the solver and moves the objects. FindContacts reads the contact list that the latest
 * solver run left behind. An obstacle is current while its NearIn equals the shared step counter.
 */
using System.Numerics;
using nkast.Aether.Physics2D.Collision;
using nkast.Aether.Physics2D.Dynamics;
using Solver = nkast.Aether.Physics2D.Dynamics.World;
using SolverContact = nkast.Aether.Physics2D.Dynamics.Contacts.Contact;

namespace Eightfold.Engine;

/// <summary>
/// Runs the solver for what falls and rolls. It knows the loose bodies and only those colliders of the scene that
/// one of them is about to meet.
/// </summary>
internal sealed class LooseBodies
{
    /// <summary>How far ahead of a body obstacles are prepared.</summary>
    private const float Reach = 0.5f;

    private readonly Collisions _collisions;
    /// <summary>
    /// Has no gravity of its own, because Prepare applies it as a force scaled for each body.
    /// </summary>
    private readonly Solver _solver = new(default(nkast.Aether.Physics2D.Common.Vector2));
    private readonly List<LooseBody> _bodies = [];
    private readonly List<Obstacle> _obstacles = [];
    private int _step;

    public LooseBodies(Collisions collisions)
    {
        _collisions = collisions;
        _solver.ContactManager.ContactFilter = (a, b) => collisions.Layers.Meet(Owner(a).Object.Layer, Owner(b).Object.Layer);
        _solver.ContactManager.PreSolve = LetThrough;
    }

    public void Add(LooseBody body) => _bodies.Add(body);

    /// <summary>
    /// The body stays in the solver, only disabled, until Forget takes it out. Resetting its
    /// dynamics keeps it from resuming with its old speed.
    /// </summary>
    public void Remove(LooseBody body)
    {
        _bodies.Remove(body);
        body.Solid.Enabled = false;
        body.Solid.ResetDynamics();
    }

    public void Forget(Body solid)
    {
        if (solid.World == _solver) _solver.Remove(solid);
    }

    public void Step(float seconds)
    {
        if (_bodies.Count == 0) return;
        // Doesn't advance while there are no bodies, so listed obstacles still count as seen in
        // the previous step when one returns.
        _step++;
        foreach (var body in _bodies) Prepare(body, seconds);
        for (var i = _obstacles.Count - 1; i >= 0; i--)
        {
            if (_obstacles[i].NearIn == _step) continue;
            _obstacles[i].Leave();
            _obstacles.RemoveAt(i);
        }
        _solver.Step(seconds);
        foreach (var body in _bodies)
            if (body.Kind == BodyKind.Dynamic)
                body.Move();
    }

    /// <summary>Adds what the solver found to the contacts of this step.</summary>
    public void FindContacts(Contacts contacts)
    {
        for (var contact = _solver.ContactList.Next; contact != _solver.ContactList; contact = contact.Next)
        {
            if (!contact.IsTouching || !contact.Enabled) continue;
            contact.GetWorldManifold(out var normal, out var points);
            // The solver's normal points from A to B, but Contacts expects it from the second to
            // the first.
            contacts.Add(Owner(contact.FixtureA), Owner(contact.FixtureB), points[0].FromAether(), -normal.FromAether());
        }
    }

    private void Prepare(LooseBody body, float seconds)
    {
        var solid = body.Solid;
        solid.Enabled = body.Kind == BodyKind.Dynamic;
        if (!solid.Enabled)
        {
            body.Drift(seconds);
            return;
        }
        if (solid.World == null) _solver.Add(solid);
        body.Follow();
        // Applying a force would wake a sleeping body. The factor Mass makes all bodies fall
        // alike: mass 2 gets a force of −19.62 at a gravity of −9.81.
        if (solid.Awake) solid.ApplyForce((_collisions.Gravity * body.GravityScale * body.Mass).ToAether());
        for (var i = 0; i < solid.FixtureList.Count; i++) FindObstacles(solid.FixtureList[i], body.Velocity * seconds, seconds);
    }

    private void FindObstacles(Fixture fixture, Vector2 way, float seconds)
    {
        var box = Box(fixture);
        var area = Area.Between(
            box.LowerBound.FromAether() + Vector2.Min(way, Vector2.Zero),
            box.UpperBound.FromAether() + Vector2.Max(way, Vector2.Zero));
        // Only what moves more than half its size in a step can miss an obstacle, and watching for that makes garbage.
        var isFast = way.Length() > MathF.Min(box.Width, box.Height) * 0.4f;
        var layer = Owner(fixture).Object.Layer;
        foreach (var (collider, _) in _collisions.Tree.Query(area.Grow(Reach)))
        {
            if (collider.IsTrigger || collider.IsLoose || !_collisions.Layers.Meet(layer, collider.Object.Layer)) continue;
            var obstacle = collider.Obstacle ??= new Obstacle(collider);
            // The query can return a collider once for each part, and several bodies can be near
            // it, but it is prepared only once a step.
            if (obstacle.NearIn != _step) Approach(obstacle, seconds);
            // Approach has reset this flag for the step, so one fast fixture is enough. A box of 1
            // by 0.5 is fast above 0.2 units a step.
            if (isFast) obstacle.Solid.IgnoreCCD = false;
        }
    }

    private void Approach(Obstacle obstacle, float seconds)
    {
        // Must run before the new stamp is set: an obstacle approached in the previous step is
        // still listed and would be added twice.
        if (obstacle.NearIn != _step - 1) _obstacles.Add(obstacle);
        obstacle.NearIn = _step;
        if (obstacle.Solid.World == null) _solver.Add(obstacle.Solid);
        obstacle.Solid.IgnoreCCD = true;
        obstacle.Follow(seconds);
    }

    /// <summary>A one-way floor holds only what stands on it.</summary>
    private static void LetThrough(SolverContact contact, ref Manifold old)
    {
        var isFloorA = Owner(contact.FixtureA).IsOneWay;
        if (contact.Manifold.PointCount == 0 || !(isFloorA || Owner(contact.FixtureB).IsOneWay)) return;
        var guest = isFloorA ? contact.FixtureB : contact.FixtureA;
        contact.GetWorldManifold(out var normal, out var points);
        if (!isFloorA) normal = -normal;
        var leaves = normal.X * guest.Body.LinearVelocity.X + normal.Y * guest.Body.LinearVelocity.Y > 0.1f;
        // The normal now points from the floor to the guest. With a contact at height 2, a guest
        // whose bottom is at 1.98 is held, but one at 1.9 passes through, as does one rising at
        // speed 3.
        contact.Enabled = !leaves && normal.Y > 0.5f && Box(guest).LowerBound.Y > points[0].Y - 0.05f;
    }

    private static AABB Box(Fixture fixture)
    {
        fixture.Body.GetTransform(out var place);
        fixture.Shape.ComputeAABB(out var box, ref place, 0);
        return box;
    }

    /// <summary>
    /// Relies on every fixture in the solver carrying its collider as Tag.
    /// </summary>
    private static Collider Owner(Fixture fixture) => (Collider)fixture.Tag;
}
