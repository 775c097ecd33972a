namespace Eightfold;

/// <summary>Status effects of one unit. Applies, updates and removes them.</summary>
public sealed class CharacterEffectManager
{
    private readonly BaseCharacterController _unit;
    private readonly List<CharacterEffect> _effects = [];

    /// <summary>Effects that have ended since the last update. Their code may still be running, so they can't be reused yet.</summary>
    private readonly List<CharacterEffect> _recentlyEnded = [];

    /// <summary>Ended effects that can be reused.</summary>
    private readonly List<CharacterEffect> _reusableEffects = [];

    /// <summary>
    /// Current index of each running loop over the effects. Loops are nested if one effect triggers another. Removing
    /// an effect corrects the indices.
    /// </summary>
    private readonly List<int> _loopIndices = [];

    public CharacterEffectManager(BaseCharacterController unit)
    {
        _unit = unit;
        _ = new EffectTriggers(unit, this);
    }

    public IReadOnlyList<CharacterEffect> Effects => _effects;

    public bool HasEffect(EffectId id) => Count(id) > 0;

    public int Count(EffectId id)
    {
        var count = 0;
        foreach (var effect in _effects)
            if (effect.Id == id)
                count++;
        return count;
    }

    /// <summary>
    /// Applies an effect, subject to its probability and the unit's immunities. An active effect with the same id and
    /// source is renewed. Ignores effects without <see cref="ModifierParam.IsAutoUsing"/>, because a skill applies
    /// these itself.
    /// </summary>
    public void AddEffect(EffectData data, Guid sourceId, AttackerDamage? hit = null)
    {
        if (data.GetParamInt(ModifierParam.IsAutoUsing) != 0) Add(data, sourceId, hit);
    }

    /// <summary>
    /// Applies an effect even without <see cref="ModifierParam.IsAutoUsing"/>, subject to its probability and the
    /// unit's immunities. For skills that apply it at a moment of their choice.
    /// </summary>
    public void AddEffect(EffectData data, AttackerDamage hit) => Add(data, hit.EffectSourceId, hit);

    /// <summary>
    /// Returns the active effect with this id and source, or else creates one. The caller has to apply it. Probability
    /// and immunities are ignored.
    /// </summary>
    /// <returns>Null if no class handles the id.</returns>
    public CharacterEffect? GetOrCreateEffect(EffectId id, Guid sourceId)
    {
        var effect = Find(id, sourceId) ?? Create(id, sourceId);
        if (effect is null) Log.Error($"unknown status effect {id}");
        return effect;
    }

    /// <summary>Applies those effects of a hit that affect the attacker. Call for the attacker's unit.</summary>
    public void ApplyToAttacker(AttackerDamage? hit, List<EffectData> effects, Guid sourceId)
    {
        foreach (var effect in effects) ApplyToAttacker(hit, effect, sourceId);
    }

    /// <summary>Applies those effects of a hit that affect the target. Call for the target's unit.</summary>
    public void ApplyToTarget(AttackerDamage? hit, List<EffectData> effects, Guid sourceId)
    {
        foreach (var effect in effects) ApplyToTarget(hit, effect, sourceId);
    }

    public void RemoveEffect(CharacterEffect effect) => effect.End();

    /// <summary>Ends all effects from a source.</summary>
    public void ClearEffectsFrom(Guid sourceId) => EndAll(effect => effect.SourceId == sourceId);

    public void ClearEffect(EffectId id) => EndAll(effect => effect.Id == id);

    public void ClearEffects(EffectType type) => EndAll(effect => effect.EffectType == type);

    public void ClearAll() => EndAll(_ => true);

    /// <summary>Updates all effects. Call once per frame, even while the unit is off the field: some effects continue there.</summary>
    public void OnEveryFrame(float delta)
    {
        _reusableEffects.AddRange(_recentlyEnded);
        _recentlyEnded.Clear();
        for (var i = _effects.Count - 1; i >= 0; i--)
            if (i < _effects.Count && (_unit.Object.IsActive || EffectHelper.ContinuesOffField(_effects[i].Id)))
                _effects[i].OnEveryFrame(delta);
    }

    public void ModifyDamageDealt(HitReceiver target, FinalDamage damage) =>
        ForEach((target, damage), static (effect, hit) => effect.ModifyDamageDealt(hit.target, hit.damage));

    public void ModifyDamageTaken(FinalDamage damage) => ForEach(damage, static (effect, hit) => effect.ModifyDamageTaken(hit));

    public void OnDealDamage(FinalDamage damage) => ForEach(damage, static (effect, hit) => effect.OnDealDamage(hit));

    public void OnTakeDamage(FinalDamage damage) => ForEach(damage, static (effect, hit) => effect.OnTakeDamage(hit));

    internal void ApplyToAttacker(AttackerDamage? hit, EffectData effect, Guid sourceId)
    {
        if (EffectHelper.AffectsAttacker(effect)) AddEffect(effect, GetSourceId(effect, sourceId), hit);
    }

    /// <summary>Applies the effect if it affects the target of a hit. The target's resistance to crowd control shortens a stun.</summary>
    internal void ApplyToTarget(AttackerDamage? hit, EffectData effect, Guid sourceId)
    {
        if (EffectHelper.AffectsAttacker(effect) && !effect.AlwaysTargetsOpponents || effect.GetParamInt(ModifierParam.IsAutoUsing) == 0) return;
        var resistance = EffectHelper.IsShortenedByResistance(effect.EffectId) ? _unit.Stats.StatCollection.GetValue(StatType.CCReduction) : 0;
        Add(effect, GetSourceId(effect, sourceId), hit, 1 - resistance);
    }

    /// <summary>Calls an action once for each effect, even if effects are added or removed meanwhile.</summary>
    internal void ForEach<T>(T argument, Action<CharacterEffect, T> action)
    {
        var depth = _loopIndices.Count;
        _loopIndices.Add(0);
        for (; _loopIndices[depth] < _effects.Count; _loopIndices[depth]++) action(_effects[_loopIndices[depth]], argument);
        _loopIndices.RemoveAt(depth);
    }

    internal void Register(CharacterEffect effect) => _effects.Add(effect);

    internal void Unregister(CharacterEffect effect)
    {
        var index = _effects.IndexOf(effect);
        if (index < 0) return;
        _effects.RemoveAt(index);
        _recentlyEnded.Add(effect);
        // The following effects have moved up by one, so running loops have to step back.
        for (var i = 0; i < _loopIndices.Count; i++)
            if (index <= _loopIndices[i])
                _loopIndices[i]--;
    }

    /// <summary>Whether an active effect still uses the visual.</summary>
    internal bool IsVisualInUse(SceneObject visual)
    {
        foreach (var effect in _effects)
            if (effect.IsRunning && effect.Visual == visual)
                return true;
        return false;
    }

    private void Add(EffectData data, Guid sourceId, AttackerDamage? hit, float durationFactor = 1)
    {
        if (_unit.State.IsDead || RandNumber.Random01() > data.ApplyChance) return;
        if (data.StackType == StackType.INDEPENDENT) sourceId = Guid.NewGuid();
        if ((Find(data.EffectId, sourceId) ?? Create(data.EffectId, sourceId)) is not { } effect) return;
        if (!effect.CanAffect(_unit))
        {
            if (!effect.IsRunning) _reusableEffects.Add(effect);
            return;
        }
        if (effect.IsRunning && data.StackType == StackType.RESET_TIME_STACK_VALUE)
        {
            effect.AddToStack();
            if (!effect.IsRunning) return;
        }
        effect.ApplyEffect(_unit, data, hit, durationFactor);
    }

    private CharacterEffect? Find(EffectId id, Guid sourceId)
    {
        foreach (var effect in _effects)
            if (effect.Id == id && effect.SourceId == sourceId)
                return effect;
        return null;
    }

    private CharacterEffect? Create(EffectId id, Guid sourceId)
    {
        var effect = TakeReusable(id) ?? CharacterEffectFactory.Create(id);
        if (effect is not null) effect.SourceId = sourceId;
        return effect;
    }

    private CharacterEffect? TakeReusable(EffectId id)
    {
        for (var i = 0; i < _reusableEffects.Count; i++)
        {
            if (_reusableEffects[i].Id != id) continue;
            var effect = _reusableEffects[i];
            _reusableEffects.RemoveAt(i);
            return effect;
        }
        return null;
    }

    /// <summary>
    /// Returns the source id under which the effect is stored. A second effect with the same id renews the first. Marks
    /// use the id of their data, so that marks from different projectiles of a hero add up.
    /// </summary>
    private Guid GetSourceId(EffectData data, Guid sourceId)
    {
        if (data.StackType == StackType.ONE_TIME_ACROSS_SOURCES)
            foreach (var effect in _effects)
                if (effect.Id == data.EffectId && effect.EffectData.AffectType == data.AffectType && effect.EffectData.AffectedSkillId == data.AffectedSkillId)
                    return effect.SourceId;
        return sourceId == Guid.Empty || data.EffectId is EffectId.ExplosionMark or EffectId.NotExplosionMark ? data.Guid : sourceId;
    }

    private void EndAll(Predicate<CharacterEffect> predicate)
    {
        foreach (var effect in _effects.FindAll(predicate)) effect.End();
    }
}
