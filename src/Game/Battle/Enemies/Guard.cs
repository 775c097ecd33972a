namespace Eightfold;

/// <summary>
/// Stops what comes from where its owner looks; only where the attacker stands counts. What burns or poisons gets through.
/// It is up whenever its owner does nothing else, or a skill raises it (<see cref="Parry"/>).
/// </summary>
public sealed class Guard
{
    /// <summary>Seconds without a blow after which it is as firm as before.</summary>
    private const float Recovery = 2;

    /// <summary>For whoever stands behind it when it has given way.</summary>
    private static readonly EffectData Stun = new() { Statics = { [OptParamType.EffectType] = (int)EffectId.Stun, [OptParamType.Duration] = 1.5f } };

    private int _stopped;
    private double _last;

    /// <summary>So many blows in a row it stops; the last one breaks it. Those of a skill count twice.</summary>
    public int Endures { get; set; } = 5;

    /// <summary>The skill that raises it when a blow comes, if it is rested. Below 0 it is always there.</summary>
    public int Slot { get; set; } = -1;

    /// <summary>What follows a blow that it has stopped; below 0 nothing.</summary>
    public int Answer { get; set; } = -1;

    /// <summary>What an elite does instead, if it is rested.</summary>
    public int EliteAnswer { get; set; } = -1;

    /// <summary>The same when it was a shot.</summary>
    public int EliteAnswerToShot { get; set; } = -1;

    internal bool IsRaised { get; set; }

    /// <summary>Another life begins.</summary>
    internal void Renew() => _stopped = 0;

    /// <summary>These aren't chosen: a blow brings them about.</summary>
    internal bool Uses(int slot) => slot >= 0 && (slot == Slot || slot == Answer || slot == EliteAnswer || slot == EliteAnswerToShot);

    internal bool Stops(EnemyController enemy, DamageAttacker attacker)
    {
        if (attacker.SourceDamageController.OrNull() is not { } blow || attacker.Unit.OrNull() is not { } foe) return false;
        if (enemy.IsStunned() || foe.Position2D.X < enemy.Position2D.X != enemy.State.FlipChar || !IsRaised && !TryRaise(enemy)) return false;
        BattleFx.Instance.Play("effects/enemy/parry", blow.MeetingPoint(enemy), enemy.State.FlipChar, enemy.Color);
        enemy.EffectManager.TakeEffectDeBuff(attacker, attacker.ListEffect, attacker.SourceId);
        // A shot ends here, but no blade stands still for it.
        if (blow.IsBullet) blow.OnAttackSucceed(enemy);
        var isBroken = GivesWay(blow);
        if (isBroken)
        {
            BattleFx.Instance.Play("effectgfx/guard_break", enemy.Middle);
            enemy.EffectManager.GetOrCreateEffect(EffectId.Stun, enemy.UnitGuid)!.ApplyEffect(enemy, Stun, attacker);
        }
        // What the blow brought holds it: whoever charges has met somebody.
        if (isBroken || enemy.IsStunned())
        {
            blow.Strike?.Land(enemy);
            return true;
        }
        var own = enemy.IsSpecial ? enemy.GetSkill(blow.IsBullet ? EliteAnswerToShot : EliteAnswer) : null;
        if ((own is { IsRested: true } ? own : enemy.GetSkill(Answer)) is { } answer) enemy.Cast(answer);
        return true;
    }

    private bool GivesWay(DamageController blow)
    {
        if (World.Time.Now - _last > Recovery) _stopped = 0;
        (_stopped, _last) = (_stopped + (blow.DamageSource == DamageSource.Skill ? 2 : 1), World.Time.Now);
        if (_stopped < Endures) return false;
        _stopped = 0;
        return true;
    }

    private bool TryRaise(EnemyController enemy)
    {
        if (enemy.Skill is not null) return false;
        if (Slot < 0) return true;
        if (enemy.GetSkill(Slot) is not { } skill || !skill.CanCast()) return false;
        enemy.Cast(skill);
        return true;
    }
}

/// <summary>From here on its guard is up.</summary>
public sealed class Parry : Cue
{
    protected internal override void Do(StrikePlayer strike) => Raise(strike, true);

    protected internal override void End(StrikePlayer strike) => Raise(strike, false);

    private static void Raise(StrikePlayer strike, bool isRaised)
    {
        if (strike.Unit.OrNull() is EnemyController { Guard: { } guard }) guard.IsRaised = isRaised;
    }
}
