namespace Eightfold;

/// <summary>Active skill, which has a button and a cooldown. The hero is invulnerable during the skill.</summary>
public abstract class ActiveSkill : DamagingAction, IHasCooldown
{
    private readonly SkillStatCollection _stats = new();

    /// <summary>Copy of the hero's stats for the current hit, with the bonuses that apply only to this hit.</summary>
    private readonly StatCollection _hitStats = new();
    private readonly Dictionary<int, SkillPart> _parts = [];

    /// <summary>Stat bonuses from passives that apply to a single hit, each with its probability.</summary>
    private readonly List<(float Chance, List<ModifierStat> Stats)> _hitBonuses = [];

    private Cooldown _cooldown = new();
    private float _cooldownChangePerHit;

    public SkillData Skill { get; set; } = null!;

    public int Level { get; set; } = 1;

    /// <summary>Whether hits can be critical, with the hero's critical rate.</summary>
    public bool CanHitCritically { get; set; }

    /// <summary>Whether hits keep the hero's life steal stat. That has no effect yet, because only attacks steal life.</summary>
    public bool CanStealLife { get; set; }

    /// <summary>Id of the passive that changes the remaining cooldown with each hit; 0 for none.</summary>
    public int HitCooldownPassiveId { get; set; }

    /// <summary>Id of the passive that allows critical hits; 0 for none.</summary>
    public int CriticalHitPassiveId { get; set; }

    public bool IsInProgress { get; set; }

    /// <summary>Whether the last use of the skill has hit. The AI resets this flag after each decision.</summary>
    public bool HasHit { get; set; }

    /// <summary>
    /// Whether the skill was used and hasn't hit anything so far. The AI resets this flag after each decision, so it
    /// isn't the opposite of <see cref="HasHit"/>.
    /// </summary>
    public bool WasUsedWithoutHit { get; set; }

    /// <summary>Whether the last use of the skill has ended. The AI resets this flag after each decision.</summary>
    public bool HasEnded { get; set; }

    public SkillSlot Slot => Skill.ActiveSlot;

    public bool CanUseInAir => Skill.CanUseInAir;

    public float CooldownSeconds => GameManager.Instance.Cheats.HasNoCooldowns ? 0 : _stats.GetValue(SkillStatType.Cooldown) * CooldownFactor;

    public float Duration => _stats.GetValue(SkillStatType.Duration);

    /// <summary>Number of hits that share the damage; at least 1.</summary>
    public int HitCount => Math.Max(1, (int)_stats.GetValue(SkillStatType.NumberAttack));

    public bool IsReady => _cooldown.IsOver(CooldownSeconds);

    /// <summary>Flags that are set in the hero's status during the skill.</summary>
    protected virtual UnitStatus StatusDuringSkill => UnitStatus.HitImmune | UnitStatus.Rooted;

    protected SkillLevelData LevelData => Skill.GetLevelData(Level);

    /// <summary>
    /// Factor for the cooldown from stat changes during the battle. Bonuses from equipment are already included in the
    /// skill's stats.
    /// </summary>
    private float CooldownFactor
    {
        get
        {
            var cooldownReduction = Hero.Stats.Get(StatType.CoolDown);
            return (1 - cooldownReduction.Value) / (1 - cooldownReduction.BaseValue);
        }
    }

    protected override AttackColliders ColliderGroup => AttackColliders.Skill;

    protected override DamageSource Source => DamageSource.Skill;

    protected override int Track => UnitAnimator.SkillTrack;

    public override void Init(PlayerController hero)
    {
        base.Init(hero);
        _stats.InitStat(hero.PlayerHero, LevelData, Skill.Id);
        ReceiverInfo = new ModifierReceiverInfo(AffectType.Skill, Skill.Id, _stats);
        hero.ModifierRouter.RegisterReceiver(this);
        foreach (var (id, data) in Skill.Parts) hero.ModifierRouter.RegisterReceiver(_parts[id] = new SkillPart(id, data));
        foreach (var (id, level) in hero.PlayerHero.LevelsBySkill)
        {
            if (level == 0 || CharacterSkills.Of(hero.Id)?.GetSkill(id)?.GetLevelData(level) is not { } passive) continue;
            var stats = passive.Modifiers.GetPerHitModifierStats().FindAll(stat => ReceiverInfo.Matches(stat.AffectType, stat.AffectedSkillId));
            if (stats.Count > 0) _hitBonuses.Add((passive.GetStatValue(SkillStatType.Chance), stats));
        }
        CanHitCritically |= GetLearnedPassive(CriticalHitPassiveId) is not null;
        _cooldownChangePerHit = GetLearnedPassive(HitCooldownPassiveId)?.GetStatValue(SkillStatType.Cooldown) ?? 0;
        (AttackRunner.HitLanded, AttackRunner.Ended) = (_ => OnHit(), FinishSkill);
    }

    /// <summary>Starts the skill. The caller has already checked that it is possible.</summary>
    public override bool Execute()
    {
        Movement.StopWithForces(ForceAxis.X);
        _cooldown.Begin();
        (IsInProgress, HasHit, WasUsedWithoutHit, HasEnded) = (true, false, true, false);
        State.IsUsingSkill = true;
        Hero.Statuses.Request(this, StatusDuringSkill);
        PlayerState.IsCrouching = false;
        Hero.CurrentSkillIndex = Slot - SkillSlot.Skill1;
        Play();
        Hero.CombatEvents.RaiseEvent(CharacterEventType.OnUseSkill);
        BattleSignals.HeroUsedSkill.Post(Hero);
        return true;
    }

    public float GetRemainingCooldown() => _cooldown.GetRemaining(CooldownSeconds);

    /// <summary>Ends the cooldown at once.</summary>
    public void EndCooldown() => _cooldown.End();

    /// <param name="partId">
    /// Id of a skill part that has damage of its own. Any other value returns the skill's general damage, divided by
    /// its number of hits.
    /// </param>
    public override AttackerDamage GetDamage(int partId)
    {
        _hitStats.CopyFrom(Hero.Stats.StatCollection);
        // Without these stats, hits aren't critical and don't steal life.
        if (!CanHitCritically) _hitStats.Remove((int)StatType.CriticalRate);
        if (!CanStealLife) _hitStats.Remove((int)StatType.LifeSteal);
        foreach (var (chance, stats) in _hitBonuses)
        {
            if (RandNumber.Random01() >= chance) continue;
            foreach (var stat in stats) _hitStats.AddModifier(stat);
        }
        if (_parts.TryGetValue(partId, out var part))
        {
            var partLevel = part.Data.GetLevelData(Level);
            ResetDamage(_hitStats, _stats.GetValue(SkillStatType.SkillDamage));
            AddDamage(partLevel.Damages, partLevel.Effects);
            AddDamage(part.ReceiverInfo.DamageModifiers, part.ReceiverInfo.Effects);
            return DamageData;
        }
        ResetDamage(_hitStats, _stats.GetValue(SkillStatType.SkillDamage) / HitCount);
        AddDamage(LevelData.Damages, LevelData.Effects);
        AddDamage(ReceiverInfo.DamageModifiers, ReceiverInfo.Effects);
        return DamageData;
    }

    /// <summary>Plays the attack steps of the skill.</summary>
    protected abstract void Play();

    /// <summary>Called for each hit of the skill, which can also happen after its end.</summary>
    protected virtual void OnHit()
    {
        (HasHit, WasUsedWithoutHit) = (true, false);
        ExtendCooldown(_cooldownChangePerHit);
    }

    /// <summary>Ends the skill, so that the hero can act again. Further calls have no effect.</summary>
    protected virtual void FinishSkill()
    {
        if (!IsInProgress) return;
        (IsInProgress, HasEnded) = (false, true);
        AttackRunner.EndStep();
        if (State.IsUsingSkill) Hero.CombatEvents.RaiseEvent(CharacterEventType.OnEndSkill);
        State.IsUsingSkill = false;
        Hero.Statuses.Release(this);
        Movement.LandingY = float.PositiveInfinity;
        Hero.CurrentSkillIndex = -1;
        State.CanStartActions = true;
    }

    /// <summary>
    /// Changes the cooldown each time a signal is raised and the condition is true, if the hero has learned the
    /// passive. The passive's sheet defines the seconds.
    /// </summary>
    protected void ChangeCooldownOn(int passiveId, SignalBase signal, Func<bool> condition)
    {
        if (GetLearnedPassive(passiveId) is not { } passive) return;
        signal.Listen(this, () =>
        {
            if (condition()) ExtendCooldown(passive.GetStatValue(SkillStatType.Cooldown));
        });
    }

    /// <summary>Lengthens the remaining cooldown. Negative values shorten it.</summary>
    protected void ExtendCooldown(float seconds) => _cooldown.Extend(seconds);

    /// <summary>Sets the remaining cooldown.</summary>
    protected void SetRemainingCooldown(float seconds)
    {
        _cooldown.Begin();
        ExtendCooldown(seconds - CooldownSeconds);
    }

    /// <summary>
    /// Returns the data of a passive's first level, or null if the hero hasn't learned the passive. Its special effect is
    /// the same at all levels. The id 0 stands for no passive here.
    /// </summary>
    protected SkillLevelData? GetLearnedPassive(int passiveId) =>
        passiveId == 0 || Hero.PlayerHero.GetSkillLevel(passiveId) == 0 ? null : CharacterSkills.Of(Hero.Id)?.GetSkill(passiveId)?.GetLevelData(1);

    protected override void EndEarly() => FinishSkill();

    protected internal override void OnAnimationComplete(TrackEntry entry) => AttackRunner.OnAnimationCompleted(entry);

    protected internal override void OnAnimationEnd(TrackEntry entry)
    {
        if (entry == CurrentAnimation) FinishSkill();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        foreach (var part in _parts.Values) Hero.OrNull()?.ModifierRouter.RemoveReceiver(part);
    }

    /// <summary>Part of the skill that equipment and passives can strengthen separately.</summary>
    private sealed class SkillPart(int id, SkillPartData data) : IModifierReceiver
    {
        public SkillPartData Data => data;

        public ModifierReceiverInfo ReceiverInfo { get; } = new(AffectType.Skill, id);

        void IModifierReceiver.AddModifier(ModifierDamage modifier) => ReceiverInfo.DamageModifiers.Add(modifier);

        void IModifierReceiver.AddModifier(EffectData effect) => ReceiverInfo.Effects.Add(effect);
    }
}
