using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>
/// Changes the unit's idle animation, skins, glow and stats. The stats come from the skill's effects. The next spawn
/// resets everything.
/// </summary>
public sealed class Change : Cue
{
    /// <summary>Idle animation of the new form. Its suffix also selects the matching variants of all other animations.</summary>
    public string Idle { get; set; } = "";

    /// <summary>Skins of the new form. If the skill is triggered by several health thresholds, each one adds the next skin.</summary>
    public List<string> Skins { get; } = [];

    public Color? Glow { get; set; }

    protected internal override void Do(StrikePlayer strike)
    {
        var (spine, figure) = (strike.Unit.SpineController, strike.Unit.SkeletonAnimation);
        if (Idle != "") spine.Form = Idle[spine.View.IdleAnim.Length..];
        var stage = strike.Unit.OrNull() is EnemyController { Skill: { At.Count: > 0 } skill } ? skill.Stage : Skins.Count;
        if (Skins.Count > 0) figure.Wear(CollectionsMarshal.AsSpan(Skins)[..Math.Min(stage, Skins.Count)]);
        figure.Glow = Glow ?? figure.Glow;
        if (strike.Unit.OrNull() is EnemyController enemy && enemy.GetSkillInfo(strike.Index) is { } row)
            enemy.EffectManager.TakeEffectBuff(null, row.Effects, enemy.UnitGuid);
    }
}
