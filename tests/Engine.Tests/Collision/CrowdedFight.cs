/*
 * Builds a strip of uneven ground and a crowd of fighters that load the collision system in every
 * fixed step. A Fighter turns, sweeps its body against the ground, walks, falls and resizes its
 * claw, while the Claw on a child object counts contact callbacks for its owner. Tests read the
 * running totals Contacts and Hits before and after a period and compare the difference.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

/// <summary>
/// Sixty units that walk back and forth on the ground, do four sweeps per fixed step and hit each other. This is the
/// highest load that the game puts on the collision system. Needs a started world, and adds its objects to the current
/// scene.
/// </summary>
public sealed class CrowdedFight
{
    public const int UnitCount = 60;

    private readonly Fighter[] _fighters = new Fighter[UnitCount];

    public CrowdedFight()
    {
        var layers = World.Collisions.Layers;
        for (var i = 0; i < 100; i++)
        {
            var ground = new SceneObject("ground") { Layer = layers["Ground"] };
            // Tiles are 2 wide and 1 high, so their tops lie at 0, and at 0.1 for every seventh
            // one. These low ledges can block a forward sweep.
            ground.Transform.Position = new Vector3(i * 2 - 100, i % 7 == 0 ? -0.4f : -0.5f, 0);
            ground.Add<BoxCollider>(box => box.Size = new Vector2(2, 1));
        }
        for (var i = 0; i < UnitCount; i++) _fighters[i] = Fighter.Create(i);
    }

    /// <summary>Number of contact callbacks so far, both begin and stay.</summary>
    public int Contacts => _fighters.Sum(fighter => fighter.Contacts);

    /// <summary>Number of hits that the sweeps have found so far.</summary>
    public int Hits => _fighters.Sum(fighter => fighter.Hits);

    private sealed class Fighter : SceneComponent
    {
        /// <summary>
        /// Reused by all sweeps of this fighter, so that they allocate nothing. A sweep overwrites
        /// the results of the one before.
        /// </summary>
        private readonly Hit[] _hits = new Hit[32];
        private BoxCollider _body = null!;
        private BoxCollider _claw = null!;
        private int _ground;
        private int _stepCount;

        public int Contacts { get; private set; }

        public int Hits { get; private set; }

        public static Fighter Create(int index)
        {
            var unit = new SceneObject("unit") { Layer = World.Collisions.Layers["Enemy"] };
            // Units 0 and 30 start at the same place, as do 1 and 31, so bodies and claws overlap
            // from the beginning.
            unit.Transform.Position = new Vector3(index % 30 * 3f, 1.2f, 0);
            // Shifts the moment of turning: unit 0 turns at its 50th step, unit 1 starts at 7 and
            // turns at its 43rd.
            var fighter = unit.Add<Fighter>(component => component._stepCount = index * 7);
            fighter._ground = World.Collisions.Layers.GetMask("Ground");
            fighter._body = unit.Add<BoxCollider>(box => box.Size = new Vector2(0.8f, 1.9f));
            var claw = new SceneObject("claw", unit.Transform);
            fighter._claw = claw.Add<BoxCollider>(box => (box.IsTrigger, box.Offset) = (true, new Vector2(0.7f, 0)));
            claw.Add<Claw>(component => component.Owner = fighter);
            return fighter;
        }

        protected internal override void OnFixedStep()
        {
            var isLeft = ++_stepCount / 50 % 2 == 0;
            Transform.LocalRotation = isLeft ? Rotations.HalfTurn : Quaternion.Identity;
            var forward = isLeft ? -Vector2.UnitX : Vector2.UnitX;
            // The single | binds tighter than && and evaluates both sides. So once the first sweep
            // finds the way clear, two more always run, which makes four with the one for falling.
            // If the way is blocked, there are just two.
            if (!SweepHits(forward, 0.07f, out _) && SweepHits(-Vector2.UnitY, 0.01f, out _) | !SweepHits(forward, 0.06f, out _))
                Transform.Position += new Vector3(forward * 0.06f, 0);
            // Keeps a gap of 0.01 to the ground. With ground at 0.05 the unit sinks by 0.04; with
            // none within 0.11 it sinks by 0.1, which still leaves more than the gap.
            var fallDistance = SweepHits(-Vector2.UnitY, 0.11f, out var distance) ? distance - 0.01f : 0.1f;
            Transform.Position -= new Vector3(0, fallDistance, 0);
            // The width runs from 1 to 1.45 in ten steps, so the collider changes its shape in
            // every step.
            _claw.Size = new Vector2(1 + _stepCount % 10 * 0.05f, 1);
        }

        /// <summary>
        /// Adds the number of colliders found, not of sweeps, to Hits. Results are sorted by
        /// distance, so the first is the nearest; on a miss the distance is 0.
        /// </summary>
        private bool SweepHits(Vector2 direction, float length, out float distance)
        {
            var count = World.Collisions.Sweep(_body, direction, length, _hits, _ground);
            distance = count > 0 ? _hits[0].Distance : 0;
            Hits += count;
            return count > 0;
        }

        private sealed class Claw : SceneComponent
        {
            public Fighter Owner = null!;

            protected internal override void OnContactBegin(Collider other) => Owner.Contacts++;
            protected internal override void OnContactStay(Collider other) => Owner.Contacts++;
        }
    }
}
