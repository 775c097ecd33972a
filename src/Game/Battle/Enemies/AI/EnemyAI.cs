/*
 * Turns the text of AI table entries into delegates that run on an enemy. FindAction and
 * FindCondition look the text up in a static dictionary and bind the entry's first number into the
 * delegate they return, while move actions are parsed word by word. The text is resolved once per
 * Find call, but the enemy's state is read each time the delegate runs.
 */
using ConditionSubject = Eightfold.EnemyAICondition.ConditionSubject;
using Style = Eightfold.EnemyAIMove.Style;

namespace Eightfold;

/// <summary>
/// AI table for a kind of enemy. It contains actions such as "Move Run Enemy" and conditions such as "CanCastSkill 1
/// &amp; IsGround".
/// </summary>
public sealed class EnemyAI : UnitAI<EnemyAI, EnemyController>
{
    /// <summary>Parameter of actions and conditions that are written without a number.</summary>
    private const float NoNumber = -1;

    /// <summary>
    /// Keys must match the text exactly, including case. A missing number arrives as -1:
    /// CanCastSkill then holds if TurnAndChooseSkill returns a skill, and IsUnitInMinRangeDistance
    /// uses FleeDistance. The other entries ignore the number or pass it on as it is, so -1 reaches
    /// the enemy's method.
    /// </summary>
    private static readonly Dictionary<string, Func<EnemyController, float, bool>> Conditions = new()
    {
        ["CanCastSkill"] = static (enemy, skill) => skill < 0 ? enemy.TurnAndChooseSkill() is not null : enemy.CanCastSkill((int)skill, ConditionSubject.Self),
        ["CanEnterStage"] = static (enemy, stage) => enemy.CanEnterStage((int)stage, ConditionSubject.Self),
        ["HasRoom"] = static (enemy, _) => enemy.MayApproach,
        ["HasTurn"] = static (enemy, _) => enemy.MayAttack,
        ["IsAttackAvailable"] = static (enemy, _) => enemy.CanUseBasicAttack(ConditionSubject.Self),
        ["IsBeAttackedWhenPatrol"] = static (enemy, _) => enemy.WasAttackedOnPatrol(),
        ["IsColliderWall"] = static (enemy, _) => enemy.IsTouchingWall(ConditionSubject.Self),
        ["IsDoingAnyBlockingAction"] = static (enemy, _) => enemy.IsBusy(),
        ["IsGround"] = static (enemy, _) => enemy.IsOnGround(ConditionSubject.Self),
        ["IsHpCondition"] = static (enemy, fraction) => enemy.MatchesHealthLimit(fraction),
        ["IsInStage"] = static (enemy, stage) => enemy.IsInStage((int)stage, ConditionSubject.Self),
        ["IsNotColliderWall"] = static (enemy, _) => enemy.IsAwayFromWall(ConditionSubject.Self),
        ["IsNotLoopingState"] = static (enemy, _) => enemy.IsNotLoopingState(ConditionSubject.Self),
        ["IsOutOfGuardRange"] = static (enemy, _) => enemy.IsOutOfGuardRange(ConditionSubject.Self),
        ["IsStageAnimating"] = static (enemy, stage) => enemy.IsStageAnimating((int)stage, ConditionSubject.Self),
        ["IsTouchWallButNotSightPlayer"] = static (enemy, _) => enemy.IsTouchingWallWithoutSight(ConditionSubject.Self),
        ["IsUnitInAttackRange"] = static (enemy, _) => enemy.IsTargetInAttackRange(ConditionSubject.Enemy),
        ["IsUnitInAttackRangeTimeOut"] = static (enemy, _) => enemy.WasTargetInAttackRange(ConditionSubject.Enemy),
        ["IsUnitInMinRangeDistance"] = static (enemy, distance) =>
            enemy.IsTargetCloserThan(distance < 0 ? enemy.FleeDistance : distance, ConditionSubject.Enemy),
        ["IsUnitInSight"] = static (enemy, seconds) => enemy.IsTargetInSight(ConditionSubject.Enemy, seconds),
        ["IsUnitInSightCanAttack"] = static (enemy, seconds) => enemy.CanAttackVisibleTarget(ConditionSubject.Enemy, seconds),
        ["IsUnitInSkillRange"] = static (enemy, skill) => enemy.IsTargetInSkillRange(ConditionSubject.Enemy, (int)skill),
        ["IsUnitNearerMinAttackRange"] = static (enemy, _) => enemy.IsTargetInsideMinRange(ConditionSubject.Enemy),
    };

    /// <summary>
    /// Moves have no key here, because FindAction builds them from their words.
    /// </summary>
    private static readonly Dictionary<string, Action<EnemyController, float>> Actions = new()
    {
        ["ActivateStage"] = static (enemy, stage) => enemy.ActivateStage((int)stage),
        ["Attack"] = static (enemy, _) => enemy.Attack(),
        ["CastSkill"] = static (enemy, skill) => enemy.CastSkill((int)skill),
        ["FacingToEnemy"] = static (enemy, _) => enemy.FaceTarget(),
    };

    protected override Action<EnemyController>? FindAction(string text, float[] numbers)
    {
        var number = FirstNumber(numbers);
        // "Move Run Enemy" must split into exactly three words, so a double space breaks the
        // match. Names are case-sensitive. If a word fails to parse, the lookup below finds no
        // such key and returns null. PreferredDistance is read when the move runs, so later
        // changes to it count.
        if (text.Split(' ') is ["Move", var styleName, var targetName]
            && Enum.TryParse<Style>(styleName, out var style)
            && Enum.TryParse<EnemyAIMove.Target>(targetName, out var target))
            return enemy => enemy.Move(style, target, number < 0 ? enemy.PreferredDistance : number);
        return Actions.TryGetValue(text, out var action) ? enemy => action(enemy, number) : null;
    }

    /// <summary>
    /// Returns null for unknown text, so a new condition needs an entry in Conditions.
    /// </summary>
    protected override Func<EnemyController, bool>? FindCondition(string text, float[] numbers)
    {
        var number = FirstNumber(numbers);
        return Conditions.TryGetValue(text, out var condition) ? enemy => condition(enemy, number) : null;
    }

    /// <summary>
    /// Numbers after the first are ignored: [2, 5] gives 2, and an empty array gives -1. Callers
    /// that test for a negative number treat a written one as missing too.
    /// </summary>
    private static float FirstNumber(float[] numbers) => numbers is [var number, ..] ? number : NoNumber;
}
