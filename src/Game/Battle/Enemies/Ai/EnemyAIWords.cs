/*
 * Turns the text cells of an AI table row into delegates that work for any enemy passed to them.
 * ReadAction reads the "does" cell and ReadQuestion the "asks" cell. Both look up words in a
 * dictionary and capture the number behind them, so that text is parsed once and not at each call.
 * A missing number becomes None, which Move and some questions replace with a value of the enemy.
 * An unknown word is logged with the place of its row, and reading goes on.
 */
using System.Globalization;
using Style = Eightfold.EnemyAIMove.Style;
using Type = Eightfold.EnemyAICondition.Type;

namespace Eightfold;

/// <summary>What the tables of minds can say: "Move Run Enemy", "CanCastSkill 1 &amp; IsGround".</summary>
internal static class EnemyAIWords
{
    /// <summary>What stands where no number is written.</summary>
    private const float None = -1;

    /// <summary>
    /// Keys have to match exactly, including case. Without a number, CanCastSkill asks whether
    /// FindSkill returns any skill, and IsUnitInMinRangeDistance uses the enemy's own Flees. The
    /// other entries that use their number pass −1 on as it is.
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
    /// Move isn't listed here, because its words are enum names that ReadAction parses itself.
    /// </summary>
    private static readonly Dictionary<string, Action<EnemyController, float>> Actions = new()
    {
        ["ActivateStage"] = static (enemy, stage) => enemy.ActivateStage((int)stage),
        ["Attack"] = static (enemy, _) => enemy.Attack(),
        ["CastSkill"] = static (enemy, skill) => enemy.CastSkill((int)skill),
        ["FacingToEnemy"] = static (enemy, _) => enemy.FacingToEnemy(),
    };

    /// <summary>Null for a row that only asks.</summary>
    public static Action<EnemyController>? ReadAction(SheetRow row)
    {
        var words = row.String("does").Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words is []) return null;
        // If the style or the target isn't a known name, the row falls through to the lookup
        // below, which has no Move and so reports that word as unknown.
        if (words is ["Move", var how, var where, ..] && Enum.TryParse<Style>(how, out var style) && Enum.TryParse<EnemyAIMove.Target>(where, out var target))
        {
            // In "Move Run Enemy 2.5", the distance is the word at index 3. Without it, Keeps is
            // read at each call from the enemy that moves.
            var distance = Number(words, 3);
            return enemy => enemy.Move(style, target, distance < 0 ? enemy.Keeps : distance);
        }
        // Unknown returns null, so after the log entry the row is treated like one without an
        // action.
        if (!Actions.TryGetValue(words[0], out var action)) return Unknown(row, words[0]) as Action<EnemyController>;
        var number = Number(words, 1);
        return enemy => action(enemy, number);
    }

    /// <summary>Several have to be true together (&amp;), or one of them (|). Null for a row that asks nothing.</summary>
    public static Func<EnemyController, bool>? ReadQuestion(SheetRow row)
    {
        var text = row.String("asks");
        if (text == "") return null;
        // Only one sign separates the questions of a row: | if it occurs anywhere in the text,
        // otherwise &.
        var isOr = text.Contains('|');
        List<Func<EnemyController, bool>> asked = [];
        foreach (var part in text.Split(isOr ? '|' : '&', StringSplitOptions.TrimEntries))
        {
            var words = part.Split(' ');
            var number = Number(words, 1);
            if (Questions.TryGetValue(words[0], out var question)) asked.Add(enemy => question(enemy, number));
            else Unknown(row, words[0]);
        }
        if (asked is [var only]) return only;
        return enemy =>
        {
            // Stops at the first answer that settles the result. For "HasRoom & IsGround", isOr is
            // false: if HasRoom is false, the result is false and IsGround isn't asked. With |,
            // the first true answer returns true, and false remains if there was none.
            foreach (var question in asked)
                if (question(enemy) == isOr)
                    return isOr;
            return !isOr;
        };
    }

    /// <summary>
    /// The invariant culture reads "0.5" the same way on systems with a decimal comma. A word that
    /// isn't a number throws an exception.
    /// </summary>
    private static float Number(string[] words, int at) => at < words.Length ? float.Parse(words[at], CultureInfo.InvariantCulture) : None;

    private static object? Unknown(SheetRow row, string word)
    {
        Log.Error($"{row.Place}: minds don't know \"{word}\"");
        return null;
    }
}
