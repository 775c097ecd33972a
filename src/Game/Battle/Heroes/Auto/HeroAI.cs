/*
 * Resolves the names in an AI table's cells to delegates that run on an auto-play controller.
 * FindCondition searches the conditions here before the shared ones in HeroConditions, and
 * FindAction searches only the actions here. Both look a name up once and return a delegate that
 * reads the controller's state each time it is called, or null for an unknown name.
 */
namespace Eightfold;

/// <summary>
/// AI table for heroes in auto-play. Its cells contain names of the conditions and actions listed here, for example
/// "IsAutoSkill &amp; CanUseSkill" and "MoveToEnemy". They can also use the conditions in <see cref="HeroConditions"/>.
/// </summary>
public sealed class HeroAI : UnitAI<HeroAI, AutoPlayerController>
{
    /// <summary>
    /// These conditions take no parameters, so numbers given with them in a cell have no effect.
    /// The prefixes "Self" and "Target" don't work here, as only HeroConditions.Find strips them.
    /// </summary>
    private static readonly Dictionary<string, Func<AutoPlayerController, bool>> Conditions = new()
    {
        ["IsAutoAttack"] = static autoPlay => autoPlay.IsAutoAttack,
        ["IsAutoSkill"] = static autoPlay => autoPlay.IsAutoSkill,
        ["CanUseSkill"] = static autoPlay => autoPlay.TrySelectSkill(),
        ["IsCrowded"] = static autoPlay => autoPlay.ShouldRetreat(),
        ["IsOutOfLuck"] = static autoPlay => autoPlay.HasNotHitLately,
        ["IsEnemyInReach"] = static autoPlay => autoPlay.IsEnemyInReach(),
        ["IsEnemyAbove"] = static autoPlay => autoPlay.IsEnemyAbove,
        ["IsEnemyBelow"] = static autoPlay => autoPlay.IsEnemyBelow,
        ["IsEnemyTooNear"] = static autoPlay => autoPlay.IsEnemyTooNear(),
        ["CanRise"] = static autoPlay => autoPlay.CanJumpHigher,
    };

    /// <summary>
    /// Only "Idle" uses its number. "Idle" is also a shared condition, but the two don't clash
    /// because actions and conditions are looked up separately.
    /// </summary>
    private static readonly Dictionary<string, Action<AutoPlayerController, float>> Actions = new()
    {
        ["Attack"] = static (autoPlay, _) => autoPlay.Attack(),
        ["Idle"] = static (autoPlay, seconds) => autoPlay.Idle(seconds),
        ["Jump"] = static (autoPlay, _) => autoPlay.Jump(),
        ["UsePossibleSkill"] = static (autoPlay, _) => autoPlay.UseSkill(),
        ["Evade"] = static (autoPlay, _) => autoPlay.Retreat(),
        ["TryElsewhere"] = static (autoPlay, _) => autoPlay.Reposition(),
        ["MoveToEnemy"] = static (autoPlay, _) => autoPlay.MoveToEnemy(),
        ["RunFarEnemy"] = static (autoPlay, _) => autoPlay.RunFromEnemy(),
        ["Descend"] = static (autoPlay, _) => autoPlay.Descend(),
    };

    protected override Action<AutoPlayerController>? FindAction(string name, float[] parameters)
    {
        // Without a number this is 0, so a plain "Idle" calls Idle(0).
        var parameter = parameters.FirstOrDefault();
        return Actions.TryGetValue(name, out var action) ? autoPlay => action(autoPlay, parameter) : null;
    }

    protected override Func<AutoPlayerController, bool>? FindCondition(string name, float[] parameters)
    {
        if (Conditions.TryGetValue(name, out var ownCondition)) return ownCondition;
        // Shared conditions read up to two parameters by index without checking the length, so the
        // zeros prevent an exception. A single 3 for "TargetInDistance" becomes 3, 0, 0, which no
        // distance satisfies, as the maximum is then 0.
        float[] paddedParameters = [.. parameters, 0, 0];
        return HeroConditions.Find(name) is { } condition ? autoPlay => condition(autoPlay.Hero, autoPlay.Enemy, paddedParameters) : null;
    }
}
