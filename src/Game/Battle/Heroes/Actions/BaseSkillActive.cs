namespace Eightfold;

/// <summary>
/// A skill with a button of its own: its numbers with all that gear and passives make of them, its clock, and how it
/// begins and ends. While it lasts, nothing can hurt the hero.
/// </summary>
public abstract class BaseSkillActive : BaseStrike, IHasCooldown
{
    private readonly SkillStatCollection _stats = new();
    private readonly StatCollection _heroStats = new();
    private readonly Dictionary<int, SkillPart> _parts = [];

    /// <summary>What passives add to the hero's stats for one hit, and how often.</summary>
    private readonly List<(float Chance, List<ModifierStat> Stats)> _hitBonuses = [];

    private Cooldown _cooldown = new();
    private float _delayByHit;

    public SkillData Skill { get; set; } = null!;

    public int Level { get; set; } = 1;

    /// <summary>Its hits may be critical as often as the hero's strikes are.</summary>
    public bool CanCritical { get; set; }

    /// <summary>Its hits may steal life as his strikes do.</summary>
    public bool CanLifeSteal { get; set; }

    /// <summary>The passive with which each hit changes the wait for the next use; 0 for none.</summary>
    public int PassiveReduceCooldown { get; set; }

    /// <summary>The passive with which its hits may be critical; 0 for none.</summary>
    public int PassiveCanCritical { get; set; }

    /// <summary>Told to an AI, which may forget it: how the last use went.</summary>
    public bool IsInTimeSkill { get; set; }

    /// <inheritdoc cref="IsInTimeSkill"/>
    public bool IsHitBySkill { get; set; }

    /// <inheritdoc cref="IsInTimeSkill"/>
    public bool IsMissBySkill { get; set; }

    /// <inheritdoc cref="IsInTimeSkill"/>
    public bool IsEndSkill { get; set; }

    public SkillActiveSlot SlotActive => Skill.ActiveSlot;

    public bool CanUseInAir => Skill.IsAttackInAir;

    public float TimeCoolDown => GameManager.Instance.Cheats.IsCheatSkillNoCooldown ? 0 : _stats.GetValue(SkillStatType.Cooldown) * Haste;

    public float Duration => _stats.GetValue(SkillStatType.Duration);

    /// <summary>Among how many hits the damage is shared out; at least one.</summary>
    public int CountAttack => Math.Max(1, (int)_stats.GetValue(SkillStatType.NumberAttack));

    public bool IsReady => _cooldown.IsOver(TimeCoolDown);

    /// <summary>What it is like for the hero as long as it lasts.</summary>
    protected virtual Hold Holding => Hold.Immortal | Hold.Rooted;

    protected DataSkillLevel DataLevel => Skill.GetDataLevel(Level);

    /// <summary>What has made the hero's skills come back sooner since the battle began; his gear is in their numbers.</summary>
    private float Haste
    {
        get
        {
            var sooner = Player.Stat.Get(StatType.CoolDown);
            return (1 - sooner.Value) / (1 - sooner.BaseValue);
        }
    }

    protected override ColliderType Collider => ColliderType.Skill;

    protected override DamageSource Source => DamageSource.Skill;

    protected override int Track => SpineController.SkillTrack;

    public override void Init(PlayerController player)
    {
        base.Init(player);
        _stats.InitStat(player.PlayerHero, DataLevel, Skill.Id);
        ReceiverInfo = new ModifierReceiverInfo(AffectType.Skill, Skill.Id, _stats);
        player.ModifierBridge.RegisterReceiver(this);
        foreach (var (id, data) in Skill.Parts) player.ModifierBridge.RegisterReceiver(_parts[id] = new SkillPart(id, data));
        foreach (var (id, level) in player.PlayerHero.Skills)
        {
            if (level == 0 || CharacterSkills.Of(player.Id)?.GetSkill(id)?.GetDataLevel(level) is not { } passive) continue;
            var stats = passive.StaticOpt.GetModifierDamageStats().FindAll(stat => ReceiverInfo.Matches(stat.AffectType, stat.AffectId));
            if (stats.Count > 0) _hitBonuses.Add((passive.GetStatValue(SkillStatType.Chance), stats));
        }
        CanCritical |= Learned(PassiveCanCritical) is not null;
        _delayByHit = Learned(PassiveReduceCooldown)?.GetStatValue(SkillStatType.Cooldown) ?? 0;
        (Strikes.Landed, Strikes.Over) = (_ => OnHit(), FinishSkill);
    }

    /// <summary>Begins the skill. Whether it may begin has been asked before.</summary>
    public override bool Execute()
    {
        Movement.StopWithForces(ForceType.X);
        _cooldown.Begin();
        (IsInTimeSkill, IsHitBySkill, IsMissBySkill, IsEndSkill) = (true, false, true, false);
        State.IsSkill = true;
        Player.Holds.Request(this, Holding);
        PlayerState.IsSit = false;
        Player.SkillIndexUsed = SlotActive - SkillActiveSlot.Skill1;
        Play();
        Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnUseSkill);
        BattleSignals.UseSkill.Post(Player);
        return true;
    }

    public float CalculateRemainTimeCooldown() => _cooldown.Left(TimeCoolDown);

    /// <summary>It is ready at once.</summary>
    public void ResetUsedTime() => _cooldown.Reset();

    /// <param name="index">A part of the skill, or anything else for what all its other hits do.</param>
    public override DamageAttacker GetDamage(int index)
    {
        _heroStats.CopyFrom(Player.Stat.StatCollection);
        // What isn't there counts as with anybody.
        if (!CanCritical) _heroStats.Remove((int)StatType.CriticalRate);
        if (!CanLifeSteal) _heroStats.Remove((int)StatType.LifeSteal);
        foreach (var (chance, stats) in _hitBonuses)
        {
            if (RandNumber.Random01() >= chance) continue;
            foreach (var stat in stats) _heroStats.AddModifier(stat);
        }
        if (_parts.TryGetValue(index, out var part))
        {
            var own = part.Data.GetDataLevel(Level);
            Clear(_heroStats, _stats.GetValue(SkillStatType.SkillDamage));
            Add(own.Damages, own.Effects);
            Add(part.ReceiverInfo.ListModifierDamage, part.ReceiverInfo.ListEffect);
            return Package;
        }
        Clear(_heroStats, _stats.GetValue(SkillStatType.SkillDamage) / CountAttack);
        Add(DataLevel.Damages, DataLevel.Effects);
        Add(ReceiverInfo.ListModifierDamage, ReceiverInfo.ListEffect);
        return Package;
    }

    /// <summary>What is seen and done of it.</summary>
    protected abstract void Play();

    /// <summary>One of its hits has landed, be it after its end.</summary>
    protected virtual void OnHit()
    {
        (IsHitBySkill, IsMissBySkill) = (true, false);
        Delay(_delayByHit);
    }

    /// <summary>The hero is free again, once however often it is called.</summary>
    protected virtual void FinishSkill()
    {
        if (!IsInTimeSkill) return;
        (IsInTimeSkill, IsEndSkill) = (false, true);
        Strikes.End();
        if (State.IsSkill) Player.CharacterTriggerEvent.OnTrigger(CharacterEventType.OnEndSkill);
        State.IsSkill = false;
        Player.Holds.Release(this);
        Player.SkillIndexUsed = -1;
        State.IsControlAction = true;
    }

    /// <summary>Something makes the wait for its next use longer, or shorter, for who has learned a passive: its sheet says by how much.</summary>
    protected void DelayBy(int passive, AnySignal moment, Func<bool> counts)
    {
        if (Learned(passive) is not { } change) return;
        moment.Listen(this, () =>
        {
            if (counts()) Delay(change.GetStatValue(SkillStatType.Cooldown));
        });
    }

    /// <summary>So much longer has the next use to be waited for.</summary>
    protected void Delay(float seconds) => _cooldown.Extend(seconds);

    /// <summary>So long from now has it to be waited for.</summary>
    protected void WaitFor(float seconds)
    {
        _cooldown.Begin();
        Delay(seconds - TimeCoolDown);
    }

    /// <summary>What a passive does to the skill, for who has learned it. 0 is none, and not what he can by nature.</summary>
    protected DataSkillLevel? Learned(int passive) =>
        passive == 0 || Player.PlayerHero.GetSkillLevel(passive) == 0 ? null : CharacterSkills.Of(Player.Id)?.GetSkill(passive)?.GetDataLevel(1);

    /// <summary>The effect of a passive that doesn't come by itself: the skill brings it.</summary>
    protected static EffectData Brought(DataSkillLevel passive)
    {
        var effect = new EffectData(passive.Effects[0]);
        effect.ReplaceValue(OptParamType.IsAutoUsing, 1);
        return effect;
    }

    protected override void Cancel() => FinishSkill();

    protected internal override void CompleteAnimationPlayer(TrackEntry entry) => Strikes.Complete(entry);

    protected internal override void EndAnimationPlayer(TrackEntry entry)
    {
        if (entry == Entry) FinishSkill();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        foreach (var part in _parts.Values) Player.OrNull()?.ModifierBridge.RemoveReceiver(part);
    }

    /// <summary>A part of a skill: gear and passives can make it stronger alone.</summary>
    private sealed class SkillPart(int id, SkillChildData data) : IModifierReceiver
    {
        public SkillChildData Data => data;

        public ModifierReceiverInfo ReceiverInfo { get; } = new(AffectType.Skill, id);

        void IModifierReceiver.AddModifier(ModifierDamage modifier) => ReceiverInfo.ListModifierDamage.Add(modifier);

        void IModifierReceiver.AddModifier(EffectData effect) => ReceiverInfo.ListEffect.Add(effect);
    }
}
