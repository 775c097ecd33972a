namespace Eightfold;

/// <summary>
/// AI table for heroes in auto-play. Its cells contain names of the conditions and actions listed here, for example
/// "IsAutoSkill &amp; CanUseSkill" and "MoveToEnemy". They can also use the conditions in <see cref="HeroConditions"/>.
/// </summary>
public sealed class HeroAI : UnitAI<HeroAI, AutoPlayerController>
{
    private static readonly Dictionary<string, Func<AutoPlayerController, bool>> Conditions = new()
    {
        ["IsAutoAttack"] = static hero => hero.IsAutoAttack,
        ["IsAutoSkill"] = static hero => hero.IsAutoSkill,
        ["CanUseSkill"] = static hero => hero.CanUseSkill(),
        ["IsCrowded"] = static hero => hero.IsCrowded(),
        ["IsOutOfLuck"] = static hero => hero.HasNotHitLately,
        ["IsEnemyInReach"] = static hero => hero.IsEnemyInReach(),
        ["IsEnemyAbove"] = static hero => hero.IsEnemyAbove,
        ["IsEnemyBelow"] = static hero => hero.IsEnemyBelow,
        ["IsEnemyTooNear"] = static hero => hero.IsEnemyTooNear(),
        ["CanRise"] = static hero => hero.CanJumpHigher,
    };

    private static readonly Dictionary<string, Action<AutoPlayerController, float>> Actions = new()
    {
        ["Attack"] = static (hero, _) => hero.Attack(),
        ["Idle"] = static (hero, seconds) => hero.Idle(seconds),
        ["Jump"] = static (hero, _) => hero.Jump(),
        ["UsePossibleSkill"] = static (hero, _) => hero.UseSkill(),
        ["Evade"] = static (hero, _) => hero.Retreat(),
        ["TryElsewhere"] = static (hero, _) => hero.Reposition(),
        ["MoveToEnemy"] = static (hero, _) => hero.MoveToEnemy(),
        ["RunFarEnemy"] = static (hero, _) => hero.RunFarEnemy(),
        ["Descend"] = static (hero, _) => hero.Descend(),
    };

    protected override Action<AutoPlayerController>? FindAction(string name, float[] parameters)
    {
        var parameter = parameters.FirstOrDefault();
        return Actions.TryGetValue(name, out var action) ? hero => action(hero, parameter) : null;
    }

    protected override Func<AutoPlayerController, bool>? FindCondition(string name, float[] parameters)
    {
        if (Conditions.TryGetValue(name, out var ownCondition)) return ownCondition;
        float[] paddedParameters = [.. parameters, 0, 0];
        return HeroConditions.Find(name) is { } condition ? hero => condition(hero.Player, hero.Enemy, paddedParameters) : null;
    }
}
