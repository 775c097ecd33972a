using System.Runtime.InteropServices;

namespace Eightfold;

/// <summary>
/// From now on the unit is another one: how it moves, what it wears, how it shines, and what the row of its skill makes of it.
/// Its next life begins as the first.
/// </summary>
public sealed class Change : Cue
{
    /// <summary>How it stands then. The others' names end the same.</summary>
    public string Idle { get; set; } = "";

    /// <summary>A skill that comes at several stages puts on one more with each.</summary>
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
