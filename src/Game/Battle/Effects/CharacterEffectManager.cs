namespace Eightfold;

/// <summary>All that is the matter with one unit, and the only way for effects to reach it.</summary>
public sealed class CharacterEffectManager
{
    private readonly BaseCharacterController _unit;
    private readonly List<CharacterEffect> _effects = [];

    /// <summary>They have ended in this frame, and may still be about their last deed.</summary>
    private readonly List<CharacterEffect> _ended = [];

    /// <summary>Ready to come again as another one of their kind.</summary>
    private readonly List<CharacterEffect> _spare = [];

    /// <summary>How far each round through the effects has come; one may set off another.</summary>
    private readonly List<int> _rounds = [];

    public CharacterEffectManager(BaseCharacterController unit)
    {
        _unit = unit;
        _ = new TriggerEffect(unit, this);
    }

    public IReadOnlyList<CharacterEffect> Effects => _effects;

    public bool HaveEffect(EffectId id) => Count(id) > 0;

    public int Count(EffectId id)
    {
        var count = 0;
        foreach (var effect in _effects)
            if (effect.EffectTypeId == id)
                count++;
        return count;
    }

    /// <summary>Applies an effect if chance and the unit let it. What has come from this source before comes again.</summary>
    public void AddEffect(EffectData data, Guid sourceId, DamageAttacker? attacker = null)
    {
        if (data.GetParamInt(OptParamType.IsAutoUsing) != 0) Add(data, sourceId, attacker);
    }

    /// <summary>The same for one that doesn't come with a hit by itself: a skill brings it when it is time.</summary>
    public void AddEffect(EffectData data, DamageAttacker attacker) => Add(data, attacker.SourceId, attacker);

    /// <summary>
    /// For who brings an effect himself: the one that the unit has from this source, or else one that it has as soon as
    /// it is applied. Neither chance nor the unit has a say.
    /// </summary>
    /// <returns>Null for an id that no class stands for.</returns>
    public CharacterEffect? GetOrCreateEffect(EffectId id, Guid sourceId)
    {
        var effect = Find(id, sourceId) ?? Create(id, sourceId);
        if (effect is null) Log.Error($"There is no effect {id}");
        return effect;
    }

    /// <summary>Takes from the effects of a hit those that are for the one who hits.</summary>
    public void TakeEffectBuff(DamageAttacker? attacker, List<EffectData> effects, Guid source)
    {
        foreach (var effect in effects) TakeEffectBuff(attacker, effect, source);
    }

    /// <summary>Takes from the effects of a hit those that are for the one who is hit.</summary>
    public void TakeEffectDeBuff(DamageAttacker? attacker, List<EffectData> effects, Guid source)
    {
        foreach (var effect in effects) TakeEffectDeBuff(attacker, effect, source);
    }

    public void RemoveEffect(CharacterEffect effect) => effect.BaseHide();

    /// <summary>Ends all that came from a source.</summary>
    public void RemoveAllEffect(Guid sourceId) => End(effect => effect.EffectSource == sourceId);

    public void ClearEffect(EffectId id) => End(effect => effect.EffectTypeId == id);

    public void ClearEffects(EffectType kind) => End(effect => effect.EffectType == kind);

    public void ClearAll() => End(_ => true);

    /// <summary>Once a frame, also while the unit waits off the field.</summary>
    public void OnEveryFrame(float delta)
    {
        _spare.AddRange(_ended);
        _ended.Clear();
        for (var i = _effects.Count - 1; i >= 0; i--)
            if (i < _effects.Count && (_unit.Object.IsActive || EffectHelper.GoesOnOffField(_effects[i].EffectTypeId)))
                _effects[i].OnEveryFrame(delta);
    }

    public void ProcessDamageDeal(TakeDamage target, FinalDamage damage) =>
        Visit((target, damage), static (effect, hit) => effect.ProcessDamageDeal(hit.target, hit.damage));

    public void ProcessDamageTake(FinalDamage damage) => Visit(damage, static (effect, hit) => effect.ProcessDamageTake(hit));

    public void OnDealDamage(FinalDamage damage) => Visit(damage, static (effect, hit) => effect.OnDealDamage(hit));

    public void OnTakeDamage(FinalDamage damage) => Visit(damage, static (effect, hit) => effect.OnTakeDamage(hit));

    internal void TakeEffectBuff(DamageAttacker? attacker, EffectData effect, Guid source)
    {
        if (EffectHelper.IsBuff(effect)) AddEffect(effect, Key(effect, source), attacker);
    }

    /// <summary>Who resists is under it for a shorter time.</summary>
    internal void TakeEffectDeBuff(DamageAttacker? attacker, EffectData effect, Guid source)
    {
        if (EffectHelper.IsBuff(effect) && !effect.IsForceDebuff || effect.GetParamInt(OptParamType.IsAutoUsing) == 0) return;
        var resistance = EffectHelper.IsCCEffect(effect.EffectId) ? _unit.Stat.StatCollection.GetValue(StatType.CCReduction) : 0;
        Add(effect, Key(effect, source), attacker, 1 - resistance);
    }

    /// <summary>Each effect once, also when some end or begin on the way.</summary>
    internal void Visit<T>(T with, Action<CharacterEffect, T> tell)
    {
        var round = _rounds.Count;
        _rounds.Add(0);
        for (; _rounds[round] < _effects.Count; _rounds[round]++) tell(_effects[_rounds[round]], with);
        _rounds.RemoveAt(round);
    }

    internal void Remember(CharacterEffect effect) => _effects.Add(effect);

    internal void Forget(CharacterEffect effect)
    {
        var place = _effects.IndexOf(effect);
        if (place < 0) return;
        _effects.RemoveAt(place);
        _ended.Add(effect);
        // The next one has moved up into its place.
        for (var i = 0; i < _rounds.Count; i++)
            if (place <= _rounds[i])
                _rounds[i]--;
    }

    /// <summary>Whether something that looks like this is still there.</summary>
    internal bool IsShown(SceneObject look)
    {
        foreach (var effect in _effects)
            if (effect.IsRunning && effect.Shown == look)
                return true;
        return false;
    }

    private void Add(EffectData data, Guid sourceId, DamageAttacker? attacker, float share = 1)
    {
        if (_unit.State.IsDead || RandNumber.Random01() > data.ChanceApply) return;
        if (data.StackType == StackType.INDEPENDENT) sourceId = Guid.NewGuid();
        if ((Find(data.EffectId, sourceId) ?? Create(data.EffectId, sourceId)) is not { } effect) return;
        if (!effect.CanAffect(_unit))
        {
            if (!effect.IsRunning) _spare.Add(effect);
            return;
        }
        if (effect.IsRunning && data.StackType == StackType.RESET_TIME_STACK_VALUE)
        {
            effect.IncStack();
            if (!effect.IsRunning) return;
        }
        effect.ApplyEffect(_unit, data, attacker, share);
    }

    private CharacterEffect? Find(EffectId id, Guid sourceId)
    {
        foreach (var effect in _effects)
            if (effect.EffectTypeId == id && effect.EffectSource == sourceId)
                return effect;
        return null;
    }

    private CharacterEffect? Create(EffectId id, Guid sourceId)
    {
        var effect = TakeSpare(id) ?? CharacterEffectFactory.GetCharacterEffect(id);
        if (effect is not null) effect.EffectSource = sourceId;
        return effect;
    }

    private CharacterEffect? TakeSpare(EffectId id)
    {
        for (var i = 0; i < _spare.Count; i++)
        {
            if (_spare[i].EffectTypeId != id) continue;
            var effect = _spare[i];
            _spare.RemoveAt(i);
            return effect;
        }
        return null;
    }

    /// <summary>The source under which an effect is kept. Marks add up, whichever shot of a hero brings them.</summary>
    private Guid Key(EffectData data, Guid source)
    {
        if (data.StackType == StackType.ONLY_ONE_EFFECT_IN_SOURCE)
            foreach (var effect in _effects)
                if (effect.EffectTypeId == data.EffectId && effect.EffectData.AffectType == data.AffectType && effect.EffectData.AffectId == data.AffectId)
                    return effect.EffectSource;
        return source == Guid.Empty || data.EffectId is EffectId.ExplosionMark or EffectId.NotExplosionMark ? data.Guid : source;
    }

    private void End(Predicate<CharacterEffect> which)
    {
        foreach (var effect in _effects.FindAll(which)) effect.BaseHide();
    }
}
