/*
 * Play sets a flag, the first hit while it is set halts the hero and calls GoOn, and a current
 * animation that completes without a hit clears it.
 */
namespace Eightfold;

/// <summary>Ruziro's charge. The first one he hits stops it. For who has learned it, pain brings the next one nearer.</summary>
public sealed class Char3_Skill2 : SkillStrikes
{
    private const int PassiveReduceByPain = 6;

    /// <summary>The way of each step.</summary>
    private static readonly Curve Charge = new(new Curve.Key(0, 0.4f), new Curve.Key(0.32f, 0.3f));

    private bool _isCharging;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        // Checked only during Init: without the passive, damage taken is never listened for.
        if (Learned(PassiveReduceByPain) is not { } passive) return;
        Hears(CharacterEventType.OnTakeDamageAll, (_, _) =>
        {
            // Damage taken while the skill is ready changes nothing.
            if (!IsReady) Delay(passive.GetStatValue(SkillStatType.Cooldown));
        });
    }

    protected override void Play()
    {
        _isCharging = true;
        base.Play();
    }

    protected override void OnHit()
    {
        base.OnHit();
        if (!_isCharging) return;
        // Cleared before GoOn, so that further hits of the same use neither stop the hero nor
        // advance the skill again.
        _isCharging = false;
        Movement.Stop();
        Movement.ClearListForceOnCollide(ForceType.X);
        GoOn();
    }

    protected internal override void CompleteAnimationPlayer(TrackEntry entry)
    {
        // Completion of any other animation leaves the charge armed.
        if (entry == Entry) _isCharging = false;
        base.CompleteAnimationPlayer(entry);
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        base.HandleEventPlayer(entry, name);
        if (entry == Entry && name == "dash") Movement.AddForceOverTime(Charge, ForceType.X, State.FlipChar);
    }
}
