using System.Numerics;

namespace Eightfold;

/// <summary>
/// Turns into a spirit for a while: the ground below it hurts whoever is there, and it goes after the nearest enemy to bite
/// him. The bite has a row of its own.
/// </summary>
public sealed class PetSpirit : PetSkill
{
    private const int BiteRow = 1;

    /// <summary>How far below it there may be ground.</summary>
    private const float Deep = 30;

    private Cooldown _biteCooldown = new();
    private bool _isBiting;
    private bool _isTurning;
    private Routine? _walking;
    private Vector2 _ground;
    private (string Run, string Idle) _usual;

    public AttackStep Bite { get; set; } = new() { Animation = "attack" };

    /// <summary>How it becomes itself again.</summary>
    public AttackStep Return { get; set; } = new() { Animation = "leap_end" };

    /// <summary>A spirit neither runs nor stands.</summary>
    public string GlideAnim { get; set; } = "leap_loop";

    /// <summary>Between two bites it follows its prey with this share of its speed.</summary>
    public float FactorSpeed { get; set; } = 0.7f;

    [FromTemplate] private FindingNearestEnemy Sensor { get; set; } = null!;

    /// <summary>What surrounds it meanwhile.</summary>
    [FromTemplate] private SceneObject Spirit { get; set; } = null!;

    /// <summary>What lies on the ground below it, and hurts.</summary>
    [FromTemplate] private SceneObject Trail { get; set; } = null!;

    public override void CastSkill()
    {
        base.CastSkill();
        (_isTurning, _isBiting) = (true, false);
        var view = Body.SpineController.View;
        _usual = (view.RunAnim, view.IdleAnim);
        view.RunAnim = view.IdleAnim = GlideAnim;
        Sensor.OwnerCharacterController = Pet.Hero;
        _ground = Body.Position2D;
        Burn();
        Sensor.Object.ActiveSelf = Spirit.ActiveSelf = Trail.ActiveSelf = true;
        _walking = Start(Walk());
    }

    public override void ForceStopSkill()
    {
        if (_walking is not { IsRunning: true }) return;
        _walking.Stop();
        Finish();
    }

    protected override void Complete()
    {
        if (_isBiting) _biteCooldown.Begin();
        if (_isTurning) Rest();
        _isTurning = _isBiting = false;
    }

    /// <summary>Its wait began when it had turned; it begins now if it never got so far.</summary>
    protected override void Finish()
    {
        Change();
        if (_isTurning) Rest();
        _isTurning = false;
        Leave();
    }

    /// <summary>A bite that has begun is its last.</summary>
    private IEnumerator<Wait> Walk()
    {
        for (var time = 0f; time < InfoSkill.Duration || _isBiting; time += World.Time.Delta)
        {
            if (!_isTurning && !_isBiting) Hunt();
            Burn();
            yield return Wait.NextFrame;
        }
        Change();
        Pet.ExecuteCastSkill();
        Play(Return);
        yield return Wait.Seconds(Body.SkeletonAnimation.Length(Return.Animation));
        Finish();
    }

    /// <summary>Over an abyss the fire stays where there was ground last.</summary>
    private void Burn()
    {
        if (Terrain.FindGround(Body.Middle, out var ground, Deep)) _ground = ground.Point;
        Trail.Transform.Position = new Vector3(_ground, 0);
    }

    /// <summary>It looks as always again, and hurts nobody.</summary>
    private void Change()
    {
        Sensor.Object.ActiveSelf = Spirit.ActiveSelf = Trail.ActiveSelf = false;
        (Body.SpineController.View.RunAnim, Body.SpineController.View.IdleAnim) = _usual;
    }

    private void Hunt()
    {
        var bite = Pet.GetInfoSkill(BiteRow);
        var prey = FindNearest(Sensor, bite);
        var isReady = _biteCooldown.IsOver(bite.TimeCooldown);
        Pet.FactorSpeed = isReady ? 1 : FactorSpeed;
        if (!isReady) Pet.MoveFollowEnemy(prey, bite);
        else if (Pet.GetDistanceToUseSkill(prey, bite))
        {
            _isBiting = true;
            Pet.ExecuteCastSkill();
            Play(Bite, BiteRow);
        }
    }
}
