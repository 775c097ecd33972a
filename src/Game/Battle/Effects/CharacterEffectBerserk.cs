/*
 * Keeps one stat modifier on the unit and rescales it as the fraction of missing health changes,
 * so healing shrinks the bonus again.
 */
namespace Eightfold;

/// <summary>Raises a stat as the unit loses health.</summary>
public sealed class CharacterEffectBerserk() : CharacterEffect(EffectId.Berserk)
{
    private ModifierStat? _modifier;
    private int _lostHealthSteps;

    public override void OnEveryFrame(float delta)
    {
        base.OnEveryFrame(delta);
        // The base call can end the effect, which sets _modifier to null.
        if (IsRunning) UpdateBonus();
    }

    protected override void ApplyChanges(bool isFirst)
    {
        RevertChanges();
        _modifier = new ModifierStat(EffectData) { Value = 0 };
        _lostHealthSteps = 0;
        Unit.ModifierRouter.ApplyModifier(_modifier);
        UpdateBonus();
    }

    protected override void RevertChanges()
    {
        if (_modifier is { } modifier) Unit.ModifierRouter.RemoveModifier(modifier);
        _modifier = null;
    }

    /// <summary>Updates the bonus, which grows with each complete step of lost health.</summary>
    private void UpdateBonus()
    {
        // With a step of 0.1 and 75% health, 0.25 / 0.1 + 0.001 truncates to 2. The added 0.001
        // keeps rounding errors from losing a complete step.
        var steps = (int)((1 - Unit.Stats.Health.Fraction) / Math.Max(0.001f, EffectData.GetParamValue(ModifierParam.Step)) + 0.001f);
        if (steps == _lostHealthSteps) return;
        _lostHealthSteps = steps;
        _modifier!.Value = EffectData.Value * steps;
        Unit.ModifierRouter.ApplyModifier(_modifier);
    }
}
