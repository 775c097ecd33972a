/*
 * Reacts to the blows of a RangeBlow and otherwise idles or shows its animations. A contact leads
 * to Take, which either staggers the unit where it stands or sends it flying with Fly. After a
 * flight the walker's Landed event brings it back to its feet through GetUp. Each of these paths
 * ends in Rest, which starts the show again after a pause if Shows is set.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>A unit to look at and to hit. Left alone it stands, or plays through all that it can do.</summary>
public sealed class RangeDummy : SceneComponent
{
    private RangeWalker _walker = null!;
    private Collider _collider = null!;
    private Routine? _show;
    private int _hits;

    [FromTemplate] private Skeleton Body { get; set; } = null!;
    [FromTemplate] private WorldText Caption { get; set; } = null!;

    /// <summary>Plays one animation after the other.</summary>
    public bool Shows { get; set; }

    public bool FacesLeft { get; set; }

    protected override void OnCreated()
    {
        _walker = Object.Get<RangeWalker>()!;
        _collider = Object.Get<Collider>()!;
        _walker.Landed += _ => GetUp();
        _walker.Lost += () => Rest();
        Face(FacesLeft ? -1 : 1);
    }

    protected override void OnFirstFrame() => Rest();

    protected override void OnEveryFrame()
    {
        // Wears off the push of a blow, to about 37% after 0.1 seconds. In the air the push is
        // kept, so that a flight carries its full distance.
        if (_walker.IsGrounded) _walker.Velocity.X *= MathF.Exp(-10 * World.Time.Delta);
    }

    protected override void OnContactBegin(Collider other)
    {
        if (other.Object.Get<RangeBlow>() is { } blow) Take(blow);
    }

    private void Take(RangeBlow blow)
    {
        var (hit, side) = (blow.Hit, blow.IsLeft ? -1 : 1);
        _show?.Stop();
        Caption.Content = "";
        // Side is the way the blow goes, so the unit turns against it, towards the striker.
        Face(-side);
        var shock = Body.Object.Get<HitShock>()!;
        shock.Tremble(hit.Weight);
        shock.Glow();
        // Varies by a tenth either way: 386 gives 347 to 424.
        var damage = (int)(hit.Damage * (0.9f + Random.Shared.NextSingle() * 0.2f));
        // The place is the middle of the overlap, moved 0.2 units back towards the striker.
        blow.Land(damage, blow.Bounds.Intersect(_collider.Bounds).Center - new Vector2(side * 0.2f, 0));
        if (hit.Weight == HitWeight.Heavy || !_walker.IsGrounded) Fly(side, hit.Weight);
        else
        {
            _walker.Velocity.X = side * (hit.Weight == HitWeight.Light ? 2.5f : 5);
            // Alternates between the two animations, beginning with hit_a, so that quick blows can
            // be told apart.
            Body.Set(0, ++_hits % 2 == 0 ? "hit_b" : "hit_a");
            Body.Queue(0, "idle", loop: true);
            Rest(after: 3);
        }
    }

    private void Face(int side)
    {
        _walker.Face(side);
        // Undoes the half turn that the walker may just have made, so that the text stays
        // readable; it has to follow that turn.
        Caption.Transform.Rotation = Quaternion.Identity;
    }

    private void Fly(int side, HitWeight weight)
    {
        _walker.Velocity.X = side * (weight == HitWeight.Heavy ? 8 : 2);
        _walker.Jump(weight == HitWeight.Heavy ? 11 : 7);
        Body.Set(0, Either("knock_back", "knock_back_a"));
    }

    private void GetUp()
    {
        // Other landings pass here too, and only a unit that was knocked back has to stand up.
        if (!Body.Playing(0).StartsWith("knock_back")) return;
        Body.Set(0, "fall_end");
        Body.Queue(0, Either("stand_up", "stand_up_a"));
        Body.Queue(0, "idle", loop: true);
        Rest(after: 4);
    }

    private void Rest(float after = 0)
    {
        _show?.Stop();
        // With a pause, the caller has already queued idle behind its own animation, which must
        // not be cut off here.
        if (after == 0) Body.Set(0, "idle", loop: true);
        if (Shows) _show = Start(PlayAll(after));
    }

    private IEnumerator<Wait> PlayAll(float after)
    {
        // Neighbours begin at different places.
        yield return Wait.Seconds(after + Random.Shared.NextSingle());
        while (true)
            foreach (var name in Body.Data!.Animations)
            {
                Caption.Content = name;
                Body.Set(0, name, loop: true);
                // Short animations repeat until 1.2 seconds are over: one of 0.4 seconds is seen
                // three times.
                yield return Wait.Seconds(Math.Max(1.2f, Body.Length(name)));
            }
    }

    /// <summary>
    /// A length of 0 counts as an animation that the skeleton lacks.
    /// </summary>
    private string Either(string name, string otherwise) => Body.Length(name) > 0 ? name : otherwise;
}
