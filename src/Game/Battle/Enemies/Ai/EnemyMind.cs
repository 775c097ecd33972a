/*
 * Gives the words of an AI table their meaning for enemies. FindAction and FindQuestion receive
 * the words separately from their numbers, and return a delegate that captures the first number,
 * or null if the words are unknown. The dictionaries are shared and hold no state of an enemy; the
 * delegates get the enemy as an argument at each call, so one table can serve many enemies.
 */
using Style = Eightfold.EnemyAIMove.Style;
using Type = Eightfold.EnemyAICondition.Type;

namespace Eightfold;

/// <summary>
/// AI table for a kind of enemy. It contains actions such as "Move Run Enemy" and conditions such as "CanCastSkill 1
/// &amp; IsGround".
/// </summary>
public sealed class EnemyMind : Mind<EnemyMind, EnemyController>
{
    /// <summary>Parameter of actions and conditions that are written without a number.</summary>
    private const float None = -1;

    /// <summary>
    /// The entries fix whom a question is about: Type.Self for the enemy's own state, Type.Enemy
    /// for its target. A number below 0 makes CanCastSkill accept any skill that FindSkill returns,
    /// and makes IsUnitInMinRangeDistance use the enemy's Flees. Skill and stage numbers lose their
    /// fraction in the cast.
    /// </summary>
    private static readonly Dictionary<string, Func<EnemyController, float, bool>> Questions = new()
    {
        ["CanCastSkill"] = static (enemy, skill) => skill < 0 ? enemy.FindSkill() is not null : enemy.CanCastSkill((int)skill, Type.Self),
        ["CanEnterStage"] = static (enemy, stage) => enemy.CanEnterStage((int)stage, Type.Self),
        ["HasRoom"] = static (enemy, _) => enemy.HasRoom,
        ["HasTurn"] = static (enemy, _) => enemy.HasTurn,
        ["IsAttackAvailable"] = static (enemy, _) => enemy.IsAttackAvailable(Type.Self),
        ["IsBeAttackedWhenPatrol"] = static (enemy, _) => enemy.IsBeAttackedWhenPatrol(),
        ["IsColliderWall"] = static (enemy, _) => enemy.IsColliderWall(Type.Self),
        ["IsDoingAnyBlockingAction"] = static (enemy, _) => enemy.IsDoingAnyBlockingAction(),
        ["IsGround"] = static (enemy, _) => enemy.IsGround(Type.Self),
        ["IsHpCondition"] = static (enemy, share) => enemy.IsHpCondition(share),
        ["IsInStage"] = static (enemy, stage) => enemy.IsInStage((int)stage, Type.Self),
        ["IsNotColliderWall"] = static (enemy, _) => enemy.IsNotColliderWall(Type.Self),
        ["IsNotLoopingState"] = static (enemy, _) => enemy.IsNotLoopingState(Type.Self),
        ["IsOutOfGuardRange"] = static (enemy, _) => enemy.IsOutOfGuardRange(Type.Self),
        ["IsStageAnimating"] = static (enemy, stage) => enemy.IsStageAnimating((int)stage, Type.Self),
        ["IsTouchWallButNotSightPlayer"] = static (enemy, _) => enemy.IsTouchWallButNotSightPlayer(Type.Self),
        ["IsUnitInAttackRange"] = static (enemy, _) => enemy.IsUnitInAttackRange(Type.Enemy),
        ["IsUnitInAttackRangeTimeOut"] = static (enemy, _) => enemy.IsUnitInAttackRangeTimeOut(Type.Enemy),
        ["IsUnitInMinRangeDistance"] = static (enemy, distance) => enemy.IsUnitInMinRangeDistance(distance < 0 ? enemy.Flees : distance, Type.Enemy),
        ["IsUnitInSight"] = static (enemy, seconds) => enemy.IsUnitInSight(Type.Enemy, seconds),
        ["IsUnitInSightCanAttack"] = static (enemy, seconds) => enemy.IsUnitInSightCanAttack(Type.Enemy, seconds),
        ["IsUnitInSkillRange"] = static (enemy, skill) => enemy.IsUnitInSkillRange(Type.Enemy, (int)skill),
        ["IsUnitNearerMinAttackRange"] = static (enemy, _) => enemy.IsUnitNearerMinAttackRange(Type.Enemy),
    };

    /// <summary>
    /// Attack and FacingToEnemy ignore the number. CastSkill and ActivateStage pass it on, so they
    /// get −1 if the table has none.
    /// </summary>
    private static readonly Dictionary<string, Action<EnemyController, float>> Actions = new()
    {
        ["ActivateStage"] = static (enemy, stage) => enemy.ActivateStage((int)stage),
        ["Attack"] = static (enemy, _) => enemy.Attack(),
        ["CastSkill"] = static (enemy, skill) => enemy.CastSkill((int)skill),
        ["FacingToEnemy"] = static (enemy, _) => enemy.FacingToEnemy(),
    };

    /// <summary>
    /// Move needs exactly three words with valid enum names, such as "Move Run Enemy". Everything
    /// else is looked up as a whole in Actions, where a misspelt Move isn't found either and gives
    /// null.
    /// </summary>
    protected override Action<EnemyController>? FindAction(string words, float[] numbers)
    {
        var number = Number(numbers);
        // Keeps is read when the enemy moves, not here, so each enemy uses its own distance. A
        // distance of 0 counts as written and doesn't fall back to Keeps.
        if (words.Split(' ') is ["Move", var how, var where]
            && Enum.TryParse<Style>(how, out var style)
            && Enum.TryParse<EnemyAIMove.Target>(where, out var target))
            return enemy => enemy.Move(style, target, number < 0 ? enemy.Keeps : number);
        return Actions.TryGetValue(words, out var action) ? enemy => action(enemy, number) : null;
    }

    /// <summary>
    /// Handles a single question. Its words have to equal a key of Questions, including case.
    /// </summary>
    protected override Func<EnemyController, bool>? FindQuestion(string words, float[] numbers)
    {
        var number = Number(numbers);
        return Questions.TryGetValue(words, out var question) ? enemy => question(enemy, number) : null;
    }

    /// <summary>
    /// Numbers after the first are ignored. An empty array gives None.
    /// </summary>
    private static float Number(float[] numbers) => numbers is [var number, ..] ? number : None;
}
