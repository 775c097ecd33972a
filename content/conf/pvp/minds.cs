#!/usr/bin/env dotnet
// Writes the AI tables of the heroes for each rank of the arena, heroes_ai_RANK/HERO.csv: dotnet minds.cs. Check the
// balance with duels.cs after a change. Each hero has the same tactics at all ranks. The rank determines the reaction
// times: the AI waits for a random time before each action, and before it dodges a skill. So waiting gets more points
// than acting, and dodging more than waiting. It never waits twice in a row.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int HighestRank = 7;
// Reaction time to a skill in seconds, at the lowest and at the highest rank.
const double MaxReactionSeconds = 0.45, MinReactionSeconds = 0.08;
// Approximate duration of an attack in seconds, the same for all heroes.
const double AttackSeconds = 0.5;

// For each hero: attack range (from, to), waiting time in seconds at the lowest and at the highest rank, the range of each
// skill, and the skills that miss an opponent on a ledge above. Heroes with very strong single attacks wait longer, as
// otherwise they would always win.
var heroes = new Hero[]
{
    new(0, 2.3, 0.92, 0.25, [(0, 4), (0, 9), (0, 2), (0, 4.5)], [2]),
    new(3, 8.5, 1, 0.65, [(0, 9), (0, 10), (0, 5), (0, 10)], [1, 2]),
    new(0, 2.3, 1.02, 0.1, [(0, 3.6), (0, 7), (0, 4.2), (0, 5)], [2]),
    new(0, 2.8, 1.3, 0.6, [(0, 4), (0, 8.5), (0, 4.2), (0, 5)], [2]),
    new(4, 8, 1.2, 0.73, [(0, 10), (0, 10), (0, 5), (0, 8)], []),
    new(0, 3.6, 0.9, 0.26, [(0, 5), (0, 3.6), (0, 5), (0, 5)], [3]),
    new(0, 2.3, 1.75, 0.95, [(0, 8), (0, 6), (0, 4), (0, 6)], []),
    new(4, 8, 0.66, 0.4, [(0, 9), (0, 9), (0, 9), (0, 9)], []),
};

for (var rank = 0; rank <= HighestRank; rank++)
    for (var id = 0; id < heroes.Length; id++)
    {
        var folder = Path.Combine(Folder(), $"heroes_ai_{rank}");
        Directory.CreateDirectory(folder);
        File.WriteAllLines(Path.Combine(folder, $"{id}.csv"), CreateTable(heroes[id], (HighestRank - rank) / (double)HighestRank));
    }

// Creates the AI table of a hero. The second parameter is 0 for the highest rank and 1 for the lowest.
static IEnumerable<string> CreateTable(Hero hero, double inexperience)
{
    var waitSeconds = Interpolate(hero.WaitSeconds + AttackSeconds, hero.BeginnerWaitSeconds + AttackSeconds, inexperience) - AttackSeconds;
    var reactionSeconds = Interpolate(MinReactionSeconds, MaxReactionSeconds, inexperience);
    string[] waits = [Idle(0.5 * waitSeconds), Idle(waitSeconds), Idle(1.5 * waitSeconds)], reactions = [Idle(0.7 * reactionSeconds), Idle(1.3 * reactionSeconds)];
    string[] actions =
    [
        "MovingCloserTarget", "MovingAwayTarget", "DashingCloserTarget", "DashingAwayTarget", "DashingAttack", "JumpInPlace", "NormalAttack", "AirAttack",
        "Skill/1", "Skill/2", "Skill/3", "Skill/4", "SwitchHero", .. waits.Union(reactions),
    ];
    var skills = Enumerable.Range(1, hero.Skills.Length).Select(skill => $"Skill/{skill}");
    var (canWait, isInRange) = ($"TargetInDistance/0/{Math.Max(hero.To, 6)}", $"TargetInDistance/{hero.From}/{hero.To}");

    yield return $"action/condition,{string.Join(',', actions)}";
    yield return Row($"TargetInDistance/{hero.To}/100", ("MovingCloserTarget", 10));
    yield return Row($"TargetInDistance/{hero.To + 1.2:0.#}/100", ("DashingCloserTarget", 10));
    yield return Row(canWait, waits.Select(waitSeconds => (waitSeconds, 20)));
    yield return Row(isInRange, ("NormalAttack", 10));
    // After a hit, the hero often attacks again without waiting. Shots hit later, while the hero is waiting already. If only the
    // attack got more points, ranged heroes would hardly use skills.
    yield return Row($"NormalAttackHitTarget&{isInRange}",
        [("NormalAttack", 10), (waits[0], -1), (waits[2], -1), .. hero.From > 0 ? skills.Select(skill => (skill, 10)) : []]);
    yield return Row($"SelfInAir&TargetInDistance/0/{Math.Max(2.5, hero.To)}", ("AirAttack", 12));
    yield return Row("TargetInAir&SelfInGround&TargetInDistance/0/3.5", ("JumpInPlace", 11));

    for (var skill = 1; skill <= hero.Skills.Length; skill++)
    {
        var (from, to) = hero.Skills[skill - 1];
        yield return Row($"TargetInDistance/{from}/{to}", ($"Skill/{skill}", 11));
        // Skills are preferred while the opponent is attacking and can't react.
        yield return Row($"TargetUsingNormalAttack&TargetInDistance/{from}/{to}", ($"Skill/{skill}", 3));
        yield return Row($"TargetUsingSkill/{skill}&TargetInDistance/0/5", [.. reactions.Select(reaction => (reaction, 31)), ("DashingAwayTarget", 30), ("MovingAwayTarget", 29)]);
    }

    // Ranged heroes keep their distance. With a wall behind them, they dash past the opponent.
    if (hero.From > 0) yield return Row($"SelfInGround&TargetInDistance/0/{hero.From}", ("MovingAwayTarget", 10), ("NormalAttack", 10), ("DashingCloserTarget", 10), ("DashingAwayTarget", 10));
    // Melee heroes dash past the opponent's attacks.
    else yield return Row("TargetUsingNormalAttack&TargetLookAtSelf&TargetInDistance/0/2.6", ("DashingCloserTarget", 10));
    // While waiting, the hero moves out of the opponent's range, and turns around there.
    var (innerRange, outerRange) = hero.From > 0 ? (hero.From, hero.From + 1) : (hero.To - 0.6, hero.To - 0.1);
    yield return Row($"SelfInGround&TargetInDistance/0/{innerRange:0.#}", ("MovingAwayTarget", 4));
    yield return Row($"SelfLookReverseSelf&TargetInDistance/{innerRange:0.#}/{outerRange:0.#}", ("MovingAwayTarget", 4));
    yield return Row($"SelfLookReverseSelf&TargetInDistance/{outerRange:0.#}/{hero.To}", ("MovingCloserTarget", 4));
    // Follows an opponent up to a ledge, without attacking before reaching it, and down from it. Doesn't step back from a ledge.
    yield return Row("TargetAbove/1.6&TargetInGround", [("MovingCloserTarget", 40), .. waits.Select(wait => (wait, 25)),
        .. skills.Where((_, index) => !hero.LowSkills.Contains(index + 1)).Select(skill => (skill, 30))]);
    yield return Row("SelfOnPlatform", ("MovingAwayTarget", -15));
    yield return Row("TargetAbove/0.3&TargetInGround&SelfInAir", ("MovingCloserTarget", 15));
    yield return Row("TargetBelow/1.6&TargetInGround&SelfInGround", ("MovingCloserTarget", 40));
    // Dashes out of a corner, since a hero can't be hit during a dash.
    yield return Row("SelfInCorner/2.5&TargetInDistance/0/4", ("DashingCloserTarget", 11), ("MovingAwayTarget", -20));
    // Dodges skills in the same direction, instead of dashing against the wall.
    yield return Row("SelfInCorner/2.5&TargetIsSkill&TargetInDistance/0/5", ("DashingCloserTarget", 19), ("DashingAwayTarget", -30));
    yield return Row("SelfLookAtSelf&TargetInDistance/0/3&TargetIdle", ("DashingAttack", 40));

    yield return Row("CurrentSelfPercentHealth/2/0.4", ("SwitchHero", 20));
    yield return Row("NormalAttackHitTarget", ("SwitchHero", 20));

    string Row(string situation, params IEnumerable<(string Action, int Points)> actionPoints)
    {
        var points = actionPoints.Distinct().ToDictionary(entry => entry.Action, entry => entry.Points);
        return $"{situation},{string.Join(',', actions.Select(action => points.GetValueOrDefault(action)))}";
    }
}

// Interpolates exponentially, so that the value changes by the same factor from rank to rank.
static double Interpolate(double master, double beginner, double inexperience) => master * Math.Pow(beginner / master, inexperience);

static string Idle(double seconds) => $"Idle/{Math.Max(0.02, seconds):0.##}";

static string Folder([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

record Hero(double From, double To, double BeginnerWaitSeconds, double WaitSeconds, (double From, double To)[] Skills, int[] LowSkills);
