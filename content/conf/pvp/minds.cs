#!/usr/bin/env dotnet
// Writes how each hero fights when the computer plays him, for each rank of the arena: heroes_ai_RANK/HERO.csv.
// Run it with `dotnet minds.cs` after changing a number; `dotnet duels.cs` beside it tells who beats whom then.
// What a hero does is his own, at every rank. The rank says how quickly he makes up his mind, and how soon he sees what
// comes: before each deed he thinks, for a drawn time, and the same before he gets out of the way of a skill. So thoughts
// are worth more than deeds, and a way out more than thoughts; nobody thinks twice.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int Masters = 7;
// Seconds until beginners and masters see a skill come.
const double SightOfBeginners = 0.45, Sight = 0.08;
// A blow itself takes about so long, whoever strikes.
const double Blow = 0.5;

// From where to where they strike, how many seconds they think as beginners and as masters, and from where to where they
// use each of their skills. Those whose single deeds count for most take their time, or nobody would win against them.
var heroes = new Hero[]
{
    new(0, 2.3, 0.92, 0.25, [(0, 4), (0, 9), (0, 2), (0, 4.5)]),
    new(3, 8.5, 1, 0.65, [(0, 9), (0, 10), (0, 5), (0, 10)]),
    new(0, 2.3, 1.02, 0.1, [(0, 3.6), (0, 7), (0, 4.2), (0, 5)]),
    new(0, 2.8, 1.3, 0.6, [(0, 4), (0, 8.5), (0, 4.2), (0, 5)]),
    new(4, 8, 1.2, 0.73, [(0, 10), (0, 10), (0, 4), (0, 8)]),
    new(0, 3.6, 0.9, 0.26, [(0, 5), (0, 2.8), (0, 5), (0, 5)]),
    new(0, 2.3, 1.75, 0.95, [(0.8, 8), (0.8, 6), (0, 4), (0, 6)]),
    new(4, 8, 0.66, 0.4, [(0, 9), (0, 9), (0, 9), (0, 9)]),
};

for (var rank = 0; rank <= Masters; rank++)
    for (var id = 0; id < heroes.Length; id++)
    {
        var folder = Path.Combine(Here(), $"heroes_ai_{rank}");
        Directory.CreateDirectory(folder);
        File.WriteAllLines(Path.Combine(folder, $"{id}.csv"), Mind(heroes[id], (Masters - rank) / (double)Masters));
    }

// From 0 for a master to 1 for a beginner.
static IEnumerable<string> Mind(Hero hero, double isNew)
{
    var thought = Between(hero.Thought + Blow, hero.ThoughtOfBeginners + Blow, isNew) - Blow;
    var sight = Between(Sight, SightOfBeginners, isNew);
    string[] thoughts = [Idle(0.5 * thought), Idle(thought), Idle(1.5 * thought)], looks = [Idle(0.7 * sight), Idle(1.3 * sight)];
    string[] actions =
    [
        "MovingCloserTarget", "MovingAwayTarget", "DashingCloserTarget", "DashingAwayTarget", "DashingAttack", "JumpInPlace", "NormalAttack", "AirAttack",
        "Skill/1", "Skill/2", "Skill/3", "Skill/4", "SwitchHero", .. thoughts.Union(looks),
    ];
    var (isNear, isAtHand) = ($"TargetInDistance/0/{Math.Max(hero.To, 6)}", $"TargetInDistance/{hero.From}/{hero.To}");

    yield return $"action/condition,{string.Join(',', actions)}";
    yield return Row($"TargetInDistance/{hero.To}/100", ("MovingCloserTarget", 10));
    yield return Row($"TargetInDistance/{hero.To + 1.2:0.#}/100", ("DashingCloserTarget", 10));
    yield return Row(isNear, thoughts.Select(thought => (thought, 20)));
    yield return Row(isAtHand, ("NormalAttack", 10));
    // Every other time who has hit strikes on without a thought.
    yield return Row($"NormalAttackHitTarget&{isAtHand}", ("NormalAttack", 10), (thoughts[0], -1), (thoughts[2], -1));
    yield return Row($"SelfInAir&TargetInDistance/0/{Math.Max(2.5, hero.To)}", ("AirAttack", 12));
    yield return Row("TargetInAir&SelfInGround&TargetInDistance/0/3.5", ("JumpInPlace", 11));

    for (var skill = 1; skill <= hero.Skills.Length; skill++)
    {
        var (from, to) = hero.Skills[skill - 1];
        yield return Row($"TargetInDistance/{from}/{to}", ($"Skill/{skill}", 11));
        // Best when it can't be answered.
        yield return Row($"TargetUsingNormalAttack&TargetInDistance/{from}/{to}", ($"Skill/{skill}", 3));
        yield return Row($"TargetUsingSkill/{skill}&TargetInDistance/0/5", [.. looks.Select(look => (look, 31)), ("DashingAwayTarget", 30), ("MovingAwayTarget", 29)]);
    }

    // Who shoots wants room; with his back to the wall he slips past.
    if (hero.From > 0) yield return Row($"TargetInDistance/0/{hero.From}", ("MovingAwayTarget", 10), ("NormalAttack", 10), ("DashingCloserTarget", 10), ("DashingAwayTarget", 10));
    // Who strikes at close quarters slips past the other's blows.
    else yield return Row("TargetUsingNormalAttack&TargetLookAtSelf&TargetInDistance/0/2.6", ("DashingCloserTarget", 10));
    // While he thinks he steps back out of the other's reach, and turns round there.
    var (room, back) = hero.From > 0 ? (hero.From, hero.From + 1) : (hero.To - 0.6, hero.To - 0.1);
    yield return Row($"TargetInDistance/0/{room:0.#}", ("MovingAwayTarget", 4));
    yield return Row($"SelfLookReverseSelf&TargetInDistance/{room:0.#}/{back:0.#}", ("MovingAwayTarget", 4));
    yield return Row($"SelfLookReverseSelf&TargetInDistance/{back:0.#}/{hero.To}", ("MovingCloserTarget", 4));
    // Whoever stands on a ledge is followed there, and whoever stands below it is followed down.
    yield return Row("TargetAbove/1.6&TargetInGround", ("MovingCloserTarget", 40), ("AirAttack", 40));
    yield return Row("TargetBelow/1.6&TargetInGround&SelfInGround", ("MovingCloserTarget", 40));
    // Nobody lets himself be cornered: in a dash nothing meets him.
    yield return Row("SelfInCorner/2.5&TargetInDistance/0/4", ("DashingCloserTarget", 11), ("MovingAwayTarget", -20));
    yield return Row("TargetInDistance/0/3&TargetIdle", ("DashingAttack", 40));

    yield return Row("CurrentSelfPercentHealth/2/0.4", ("SwitchHero", 20));
    yield return Row("NormalAttackHitTarget", ("SwitchHero", 20));

    string Row(string situation, params IEnumerable<(string Action, int Points)> worth)
    {
        var points = worth.Distinct().ToDictionary(entry => entry.Action, entry => entry.Points);
        return $"{situation},{string.Join(',', actions.Select(action => points.GetValueOrDefault(action)))}";
    }
}

// By the same share from rank to rank.
static double Between(double master, double beginner, double isNew) => master * Math.Pow(beginner / master, isNew);

static string Idle(double seconds) => $"Idle/{Math.Max(0.02, seconds):0.##}";

static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

record Hero(double From, double To, double ThoughtOfBeginners, double Thought, (double From, double To)[] Skills);
