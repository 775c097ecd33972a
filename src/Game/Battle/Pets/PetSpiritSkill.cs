using System.Numerics;

namespace Eightfold;

/// <summary>
/// Skill that turns the pet into a spirit for a while. The spirit follows the nearest enemy to bite it, and the ground
/// below the spirit damages enemies. The bite has its own row in the skill's sheet.
/// </summary>
public sealed class PetSpiritSkill : PetSkill
{
    private const int BiteRow = 1;

    /// <summary>Maximum distance from the spirit to the ground below.</summary>
    private const float MaxGroundDistance = 30;

    private Cooldown _biteCooldown = new();
    private bool _isBiting;
    private bool _isTransforming;
    private Routine? _spiritRoutine;
    private Vector2 _lastGroundPosition;
    private (string Run, string Idle) _normalAnimations;

    public AttackStep Bite { get; set; } = new() { Animation = "attack" };

    /// <summary>Attack step that turns the spirit back into the pet.</summary>
    public AttackStep Return { get; set; } = new() { Animation = "leap_end" };

    /// <summary>Animation of the spirit, used for both running and standing.</summary>
    public string GlideAnim { get; set; } = "leap_loop";

    /// <summary>Speed factor while the spirit follows its target between two bites.</summary>
    public float FollowSpeedFactor { get; set; } = 0.7f;

    [FromTemplate] private NearbyOpponents Sensor { get; set; } = null!;

    /// <summary>Effect around the pet while it is a spirit.</summary>
    [FromTemplate] private SceneObject Spirit { get; set; } = null!;

    /// <summary>Damaging area on the ground below the spirit.</summary>
    [FromTemplate] private SceneObject Trail { get; set; } = null!;

    public override void CastSkill()
    {
        base.CastSkill();
        (_isTransforming, _isBiting) = (true, false);
        var names = Body.Animator.Names;
        _normalAnimations = (names.RunAnim, names.IdleAnim);
        names.RunAnim = names.IdleAnim = GlideAnim;
        Sensor.Owner = Pet.Hero;
        _lastGroundPosition = Body.Position2D;
        MoveDamagingArea();
        Sensor.Object.ActiveSelf = Spirit.ActiveSelf = Trail.ActiveSelf = true;
        _spiritRoutine = Start(RunSpiritForm());
    }

    public override void EndLastingSkill()
    {
        if (_spiritRoutine is not { IsRunning: true }) return;
        _spiritRoutine.Stop();
        Finish();
    }

    protected override void OnStepComplete()
    {
        if (_isBiting) _biteCooldown.Begin();
        if (_isTransforming) BeginCooldown();
        _isTransforming = _isBiting = false;
    }

    /// <summary>
    /// Ends the skill. Its cooldown normally begins when the transformation is complete. If the transformation was
    /// interrupted, the cooldown begins here.
    /// </summary>
    protected override void Finish()
    {
        EndSpiritForm();
        if (_isTransforming) BeginCooldown();
        _isTransforming = false;
        EndStepAndFollowHero();
    }

    /// <summary>Updates the spirit until the skill's duration is over, then turns it back. A bite in progress is completed.</summary>
    private IEnumerator<Wait> RunSpiritForm()
    {
        for (var time = 0f; time < Info.DurationSeconds || _isBiting; time += World.Time.Delta)
        {
            if (!_isTransforming && !_isBiting) FollowAndBite();
            MoveDamagingArea();
            yield return Wait.NextFrame;
        }
        EndSpiritForm();
        Pet.BeginSkill();
        Play(Return);
        yield return Wait.Seconds(Body.SkeletonAnimation.GetLengthSeconds(Return.Animation));
        Finish();
    }

    /// <summary>Moves the damaging area to the ground below. Over a hole, it stays at the last position with ground.</summary>
    private void MoveDamagingArea()
    {
        if (Terrain.FindGround(Body.Middle, out var ground, MaxGroundDistance)) _lastGroundPosition = ground.Point;
        Trail.Transform.Position = new Vector3(_lastGroundPosition, 0);
    }

    /// <summary>Restores the pet's normal appearance and deactivates the damaging area.</summary>
    private void EndSpiritForm()
    {
        Sensor.Object.ActiveSelf = Spirit.ActiveSelf = Trail.ActiveSelf = false;
        (Body.Animator.Names.RunAnim, Body.Animator.Names.IdleAnim) = _normalAnimations;
    }

    private void FollowAndBite()
    {
        var bite = Pet.GetSkillInfo(BiteRow);
        var enemy = FindNearest(Sensor, bite);
        var isReady = _biteCooldown.IsOver(bite.CooldownSeconds);
        Pet.SpeedFactor = isReady ? 1 : FollowSpeedFactor;
        if (!isReady) Pet.FollowTarget(enemy, bite);
        else if (Pet.MoveIntoRange(enemy, bite))
        {
            _isBiting = true;
            Pet.BeginSkill();
            Play(Bite, BiteRow);
        }
    }
}
