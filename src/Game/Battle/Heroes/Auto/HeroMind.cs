/*
 * Supplies the vocabulary of an AI table: each name becomes a delegate that is called with the
 * auto-play controller. Questions about the controller itself are answered here, while other names
 * fall through to HeroQuestions, which gets the controller's Player and Enemy instead. A name that
 * is found nowhere gives null.
 */
namespace Eightfold;

/// <summary>
/// AI table for heroes in auto-play. Its cells contain the conditions and actions listed here, for example "IsAutoSkill
/// &amp; CanUseSkill" and "MoveToEnemy", and conditions from <see cref="HeroQuestions"/>.
/// </summary>
public sealed class HeroMind : Mind<HeroMind, AutoPlayerController>
{
    private static readonly Dictionary<string, Func<AutoPlayerController, bool>> Questions = new()
    {
        ["IsAutoAttack"] = static hero => hero.IsAutoAttack,
        ["IsAutoSkill"] = static hero => hero.IsAutoSkill,
        ["CanUseSkill"] = static hero => hero.CanUseSkill(),
        ["IsCrowded"] = static hero => hero.IsCrowded(),
        ["IsOutOfLuck"] = static hero => hero.IsOutOfLuck,
        ["IsEnemyInReach"] = static hero => hero.IsEnemyInReach(),
        ["IsEnemyAbove"] = static hero => hero.IsEnemyAbove,
        ["IsEnemyBelow"] = static hero => hero.IsEnemyBelow,
        ["IsEnemyTooNear"] = static hero => hero.IsEnemyTooNear(),
        ["CanRise"] = static hero => hero.CanRise,
    };

    /// <summary>
    /// All actions share one signature so that FindAction can treat them alike, though only "Idle"
    /// uses the number.
    /// </summary>
    private static readonly Dictionary<string, Action<AutoPlayerController, float>> Actions = new()
    {
        ["Attack"] = static (hero, _) => hero.Attack(),
        ["Idle"] = static (hero, seconds) => hero.Idle(seconds),
        ["Jump"] = static (hero, _) => hero.Jump(),
        ["UsePossibleSkill"] = static (hero, _) => hero.UseSkill(),
        ["Evade"] = static (hero, _) => hero.Evade(),
        ["TryElsewhere"] = static (hero, _) => hero.TryElsewhere(),
        ["MoveToEnemy"] = static (hero, _) => hero.MoveToEnemy(),
        ["RunFarEnemy"] = static (hero, _) => hero.RunFarEnemy(),
        ["Descend"] = static (hero, _) => hero.Descend(),
    };

    protected override Action<AutoPlayerController>? FindAction(string words, float[] numbers)
    {
        // Read once here and kept by the returned delegate, so later changes to the array don't
        // affect the action. It is 0 if the cell gives no number.
        var number = numbers.FirstOrDefault();
        return Actions.TryGetValue(words, out var action) ? hero => action(hero, number) : null;
    }

    protected override Func<AutoPlayerController, bool>? FindQuestion(string words, float[] numbers)
    {
        // An entry here hides a shared question of the same name, and its numbers are ignored.
        if (Questions.TryGetValue(words, out var own)) return own;
        // Guarantees the two elements that shared questions may index. With only 0.5,
        // "CurrentSelfPercentHealth" gets 0.5, 0, 0 and holds from half health upwards, as no
        // health is below 0.
        float[] padded = [.. numbers, 0, 0];
        // Player and Enemy are read at each call, so the question follows a change of target.
        return HeroQuestions.Find(words) is { } question ? hero => question(hero.Player, hero.Enemy, padded) : null;
    }
}
