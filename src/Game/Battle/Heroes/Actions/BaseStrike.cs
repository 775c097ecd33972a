namespace Eightfold;

/// <summary>What all strikes of a hero share: the blade hurts when the animation says so, and each hit asks here what it brings.</summary>
public abstract class BaseStrike : BaseAction, IDamage
{
    private readonly DamageAttacker _package = new();
    private MeleeController? _reach;
    private AttackStep _step = null!;
    private int _blow;

    /// <summary>Each flows on from the one before.</summary>
    public List<AttackStep> Steps { get; } = [];

    /// <summary>The animation of the strike that is under way.</summary>
    protected TrackEntry? Entry { get; private set; }

    protected virtual ColliderType Collider => ColliderType.Attack;

    protected virtual DamageSource Source => DamageSource.Attack;

    /// <summary>What gear and skills have added to it.</summary>
    protected virtual ModifierReceiverInfo? Received => null;

    /// <summary>Valid until the next call.</summary>
    public DamageAttacker GetDamage(int index)
    {
        (_package.Unit, _package.StatCollection) = (Player, Player.Stat.StatCollection);
        _package.ListModifierDamage.Clear();
        _package.ListEffect.Clear();
        var level = GetStep(index).Skill?.GetDataLevel(1);
        var share = 1f / (level?.CountAttack ?? 1);
        if (Received is { } received)
        {
            _package.ListEffect.AddRange(received.ListEffect);
            Add(received.ListModifierDamage, share);
        }
        if (level is null) return _package;
        _package.ListEffect.AddRange(level.Effects);
        Add(level.Damages, share);
        return _package;
    }

    /// <summary>What it did before is over, and doesn't end this.</summary>
    protected void Begin(AttackStep step)
    {
        Entry = null;
        Spine.ClearTracks();
        (_step, _blow) = (step, 0);
        Entry = Spine.SetAnimation(SpineController.AttackTrack, step.Animation);
        Player.TurnOnCollider(Collider, true);
        _reach = Reach();
        if (step.Advance is { } advance) Movement.AddForceOverTime(advance, ForceType.X, State.FlipChar);
    }

    /// <summary>Nobody is hurt any more.</summary>
    protected void Cease()
    {
        Player.TurnOnCollider(Collider, false);
        _reach = null;
    }

    /// <summary>The blade begins to hurt.</summary>
    protected void Strike()
    {
        if (_reach.OrNull() is not { } reach || _blow == _step.Blows.Count) return;
        (reach.Color, reach.DamageSource) = (ColorMapAsset.Of(Player.Id), Source);
        reach.Begin(_step.Blows[_blow++], Player, this, Steps.IndexOf(_step));
    }

    protected internal override void HandleEventPlayer(TrackEntry entry, string name)
    {
        if (entry != Entry) return;
        switch (name)
        {
            case "hit_on": Strike(); break;
            case "hitstop" or "impact_attack_d": _reach.OrNull()?.Stop(); break;
            case "hit_off": _reach.OrNull()?.End(); break;
            case "cancel_anim": Cancel(); break;
        }
    }

    /// <param name="index">As <see cref="GetDamage"/> takes it; −1 is a step that stands apart.</param>
    protected virtual AttackStep GetStep(int index) => Steps[index];

    /// <summary>It only swings out: the next deed may begin.</summary>
    protected abstract void Cancel();

    private MeleeController? Reach()
    {
        var links = Player.LinksHelperPlayer;
        var holder = Collider == ColliderType.DashAttack ? links.DashAttackCollider : links.AttackCollider;
        return holder.OrNull()?.Get<MeleeController>();
    }

    private void Add(List<ModifierDamage> lines, float share)
    {
        foreach (var line in lines)
            _package.ListModifierDamage.Add(share == 1 ? line : new ModifierDamage(line, line.StatValue * share));
    }
}
