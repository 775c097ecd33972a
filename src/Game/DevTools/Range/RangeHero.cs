/*
 * Turns the player's input into runs, jumps, dashes and strikes, of which OnEveryFrame starts at
 * most one a frame. Begin makes an animation the current deed, and Hear lets the events of that
 * animation switch the blade, change the speed or open the deed for the next one. A deed ends in
 * Stop, whether it is finished, replaced or walked out of. RangeWalker does the moving: this class
 * sets its Velocity and Gravity, and hears from it about landings and falls into holes.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>
/// The hero in the player's hands. Animations lead: their events say when a blade hurts, when a dash is over and
/// when the next deed may begin.
/// </summary>
public sealed class RangeHero : SceneComponent
{
    private const float RunSpeed = 7.08f;
    /// <summary>
    /// Held, it lifts the hero about 16.5² / (2 × 46) = 3 units.
    /// </summary>
    private const float JumpSpeed = 16.5f;
    private const float DashSpeed = 17;
    /// <summary>
    /// Equals the walker's fastest fall, so gravity adds nothing to a plunge.
    /// </summary>
    private const float PlungeSpeed = -26;
    /// <summary>
    /// Under the usual gravity of 46, this speed is reached after a fall of about 21² / (2 × 46) =
    /// 4.8 units.
    /// </summary>
    private const float HardLanding = 21;

    /// <summary>Frames in which one may still jump off an edge that one has left.</summary>
    private const int Grace = 6;

    /// <summary>Frames in which a combo goes on after its last blow.</summary>
    private const int ComboTime = 20;

    private static readonly string[] Weapons = ["", "weapons/fang", "weapons/moon"];

    private readonly RangeWish _jump = new("jump");
    private readonly RangeWish _attack = new("attack");
    private readonly RangeWish _dash = new("dash");
    private RangeWalker _walker = null!;

    /// <summary>What the hero does now and can't just walk out of; null while free.</summary>
    private TrackEntry? _deed;
    /// <summary>
    /// Set once the deed may be replaced by another or walked out of, though its animation still
    /// plays.
    /// </summary>
    private bool _canFlowOn;
    private RangeStrike? _strike;
    /// <summary>
    /// Hits of the current strike that have begun, which is also the index of the next one.
    /// </summary>
    private int _hits;
    private int _combo;
    /// <summary>
    /// Counts down only while there is no deed, so a long strike doesn't use up the time for its
    /// successor.
    /// </summary>
    private int _comboLeft;
    private int _jumps;
    private int _framesInAir;
    private bool _hasAirDash;
    private int _weapon;

    [FromTemplate] private Skeleton Body { get; set; } = null!;
    [FromTemplate] private RangeBlow Reach { get; set; } = null!;

    /// <summary>What the camera follows: it stays between the hero and the ground, so that both are seen.</summary>
    [FromTemplate] private SceneObject Eye { get; set; } = null!;

    private static BattleFx Fx => BattleFx.Instance;
    private bool IsFree => _deed is null || _canFlowOn;
    private bool IsDashing => _deed is { Name: "dash" } && !_canFlowOn;
    private float Ahead => _walker.IsLeft ? -1 : 1;

    /// <summary>Takes the next weapon in hand.</summary>
    public void SwapWeapon()
    {
        _weapon = (_weapon + 1) % Weapons.Length;
        Body.Wear(_weapon == 0 ? [] : [Weapons[_weapon]]);
        Fx.Play("effects/common/hit_light", Body.Part("weapon")!.Position, _walker.IsLeft, Reach.Color);
    }

    protected override void OnCreated()
    {
        _walker = Object.Get<RangeWalker>()!;
        _walker.Landed += Land;
        _walker.Lost += () => Begin("appear");
        Body.Happened.Add(Hear);
        Body.Completed.Add(Finish);
        // Both events may report the same entry; Finish acts only if it is still the current deed.
        Body.Ended.Add(Finish);
    }

    protected override void OnEveryFrame()
    {
        _jump.Read();
        _attack.Read(keeps: _strike is not null);
        _dash.Read();
        _framesInAir = _walker.IsGrounded ? 0 : _framesInAir + 1;
        if (_walker.IsGrounded) (_jumps, _hasAirDash) = (0, true);
        // After a strike sets 20, the combo lasts through 20 free frames and is reset on the 21st,
        // before input is handled.
        if (_deed is null && --_comboLeft < 0) _combo = 0;
        // With the hero 5 units above the last ground, the eye hangs 3 units below the hero; below
        // that ground it stays level with the hero.
        Eye.Transform.LocalPosition = new Vector3(0, Math.Min(0, _walker.LastGround.Y - Transform.Position.Y) * 0.6f, 0);

        // The order sets the priority. A strike out of a dash comes first, and a dash may break
        // off any other deed. Next is called only once the attack is taken, since it moves the
        // combo on.
        if (IsDashing && _attack.Take(_walker.IsGrounded)) Strike(RangeStrike.Dash);
        else if (_dash.Take(!IsDashing && _hasAirDash)) Dash();
        else if (_attack.Take(IsFree)) Strike(Next());
        else if (_jump.Take(IsFree && _jumps < 2)) Jump();
        else if (IsFree) Go(World.Input["move"].Value);
        else if (!IsDashing) Glide();
    }

    private void Go(float side)
    {
        var delta = World.Time.Delta;
        _walker.Face(side);
        var change = (_walker.IsGrounded ? 90 : 50) * delta;
        // The clamp limits the change and keeps it from overshooting: at 60 frames a second it is
        // 1.5 a frame on the ground, so full speed takes 5 frames.
        _walker.Velocity.X += Math.Clamp(side * RunSpeed - _walker.Velocity.X, -change, change);
        // A short press is a low jump.
        _walker.Gravity = _walker.Velocity.Y > 5 && !_jump.IsHeld ? 90 : 46;
        if (_walker.IsGrounded && World.Input["look"].Value < -0.6f) _walker.Drop();

        // Running cuts off even a deed that can flow on, such as jump_end, while a hero who stands
        // still lets it play out.
        if (_walker.IsGrounded && side != 0) Loop("run");
        else if (_deed is null) Loop(_walker.IsGrounded ? "idle" : "jump_loop");
    }

    /// <summary>What carried the hero into a deed wears off.</summary>
    private void Glide() => _walker.Velocity.X *= MathF.Exp(-9 * World.Time.Delta);

    private void Jump()
    {
        // Whoever has been off an edge for more than 6 frames gets the double jump instead, and
        // _jumps becomes 2, so no other follows before landing.
        var isFirst = _framesInAir <= Grace && _jumps == 0;
        (_jumps, _combo) = (isFirst ? 1 : 2, 0);
        _walker.Jump(isFirst ? JumpSpeed : JumpSpeed * 0.9f);
        // The hero is in the air at once: the crouch before the leap is left out.
        Begin(isFirst ? "jump_start" : "double_jump", canFlowOn: true).Time = isFirst ? 3 / 60f : 0;
        Fx.Play("effects/common/dust_jump", Feet(), _walker.IsLeft);
    }

    private void Dash()
    {
        // Turning comes first, because Ahead depends on where the walker faces.
        _walker.Face(World.Input["move"].Value);
        Begin("dash");
        // Keeps a dash in the air level; Go sets the usual gravity again once the hero is free.
        _walker.Gravity = 0;
        _walker.Velocity = new Vector2(Ahead * DashSpeed, 0);
        // A dash in the air uses up the only one until the hero is on the ground again.
        _hasAirDash = _walker.IsGrounded;
        if (_walker.IsGrounded) Fx.Play("effects/common/dust_dash", Feet(), _walker.IsLeft);
    }

    /// <summary>The next blow of the combo, or the one for the air.</summary>
    private RangeStrike Next()
    {
        // Wraps around: after attack_d the next blow is attack_a.
        if (_walker.IsGrounded) return RangeStrike.Combo[_combo++ % RangeStrike.Combo.Length];
        // After a jump the combo counts from 0, so the first two blows are air_attack_a and
        // air_attack_b and the third is the plunge.
        var isPlunging = World.Input["look"].Value < -0.4f || _combo == RangeStrike.InAir.Length;
        return isPlunging ? RangeStrike.Plunge : RangeStrike.InAir[_combo++];
    }

    private void Strike(RangeStrike strike)
    {
        _walker.Face(World.Input["move"].Value);
        // Has to come before the strike is stored, because Begin calls Stop, which clears it.
        Begin(strike.Animation);
        (_strike, _hits, _comboLeft) = (strike, 0, ComboTime);
        // Glide wears this down, so a strike carries the hero about a ninth of its Step in units:
        // attack_c, with 9, about 1.
        _walker.Velocity.X = Ahead * strike.Step;
        if (!_walker.IsGrounded) _walker.Gravity = 18;
    }

    private void Land(float speed)
    {
        if (_strike == RangeStrike.Plunge)
        {
            Strike(RangeStrike.PlungeEnd);
            // The shockwave begins with the landing itself. As it is the only hit of PlungeEnd, a
            // later hit_on finds none left.
            Hit();
        }
        else if (IsDashing) return;
        else if (speed > HardLanding) Begin("jump_end_hard", canFlowOn: true);
        else if (World.Input["move"].Value == 0) Begin("jump_end", canFlowOn: true);
        else
        {
            Fx.Play("effects/common/dust_land", Feet());
            Stop();
        }
        _combo = 0;
    }

    private void Hear(SkeletonEvent happened)
    {
        // An animation that was replaced may still send events, which must not steer the new deed.
        if (happened.Entry != _deed) return;
        switch (happened.Name)
        {
            case "hit_on":
                Hit();
                break;
            case "hitstop" or "impact_attack_d":
                Reach.Stop();
                break;
            case "hit_off":
                Reach.End();
                break;
            case "cancel_anim":
            // The condition belongs to ghost_off alone; cancel_anim frees the hero from any deed.
            case "ghost_off" when _deed is { Name: "dash" }:
                _canFlowOn = true;
                break;
            case "bounce":
                // Lifts the hero to at least this speed without slowing a faster rise.
                _walker.Velocity.Y = Math.Max(_walker.Velocity.Y, 3.5f);
                break;
            case "fall":
                _walker.Velocity = new Vector2(0, PlungeSpeed);
                break;
        }
    }

    /// <summary>From now on the blade hurts.</summary>
    private void Hit()
    {
        if (_strike is not { } strike || _hits == strike.Hits.Length) return;
        // In attack_d the first hit_on brings slash_round and the second slash_down; each switches
        // the collider anew, so both can meet the same target.
        var hit = strike.Hits[_hits++];
        Reach.Begin(hit);
        Fx.Slash(hit.Effect, Transform, _walker.IsLeft, Reach.Color, Body.Part("weapon"));
    }

    private void Loop(string animation)
    {
        Stop();
        // Called on every free frame, so setting the animation each time would hold it at its
        // first frame.
        if (Body.Playing(0) != animation) Body.Set(0, animation, loop: true);
    }

    private TrackEntry Begin(string animation, bool canFlowOn = false)
    {
        Stop();
        _deed = Body.Set(0, animation);
        _canFlowOn = canFlowOn;
        return _deed;
    }

    private void Finish(TrackEntry entry)
    {
        if (entry == _deed) Stop();
    }

    private void Stop()
    {
        (_deed, _canFlowOn, _strike) = (null, false, null);
        // A strike that is broken off never reaches its hit_off, so the blade is switched off
        // here.
        Reach.End();
    }

    private Vector2 Feet() => new(Transform.Position.X, Transform.Position.Y);
}
