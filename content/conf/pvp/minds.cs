// Writes how each hero fights when the computer plays him, for each rank of the arena: heroes_ai_RANK/HERO.csv.
// Run it with `dotnet minds.cs` after changing a number.
// Of actions that are worth the same one is drawn: the more pauses stand beside a good one, the more often it is missed.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int Ranks = 8;

// From where to where they strike, and use each of their skills, and how many seconds they rest between two deeds: those
// whose single blows count for most take their time, or nobody would win against them. Beginners hesitate anyway, those
// with the lightest blows less.
var heroes = new Hero[]
{
    new(0, 2.3, 0.2, 0.25, [(0, 4), (0, 9), (0, 2.8), (0, 4.5)]),
    new(3, 8.5, 0.27, 0.3, [(0, 9), (0, 10), (0, 5), (0, 8)], PausesOfBeginners: 2),
    new(0, 2.3, 0, 0.1, [(0, 3.6), (0, 10), (0, 4.2), (0, 5)], PausesOfBeginners: 1),
    new(0, 2.8, 1.6, 0.8, [(0, 4), (0, 8.5), (0, 4.2), (0, 5)]),
    new(3, 8, 1.8, 1.1, [(0, 10), (0, 10), (0, 4), (0, 7)]),
    new(0, 3, 0.55, 0.17, [(0, 5), (0, 2.8), (0, 9), (0, 5)], PausesOfBeginners: 0),
    new(0, 2.3, 1.5, 1.25, [(0.8, 8), (0.8, 6), (1, 6.5), (0, 6)]),
    new(3, 8, 5.4, 6.8, [(0, 10), (0, 8.5), (0, 4), (0, 7)]),
};

string[] pauses = ["Idle/0.25", "Idle/0.4", "Idle/0.6", "Idle/0.9"];
string[] actions =
[
    "MovingCloserTarget", "MovingAwayTarget", "DashingCloserTarget", "DashingAwayTarget", "DashingAttack", "JumpInPlace", "NormalAttack", "AirAttack",
    "Skill/1", "Skill/2", "Skill/3", "Skill/4", "SwitchHero", .. pauses, "Rest",
];

for (var rank = 0; rank < Ranks; rank++)
    for (var id = 0; id < heroes.Length; id++)
    {
        var folder = Path.Combine(Here(), $"heroes_ai_{rank}");
        Directory.CreateDirectory(folder);
        File.WriteAllLines(Path.Combine(folder, $"{id}.csv"), [$"action/condition,{string.Join(',', actions)}".Replace("Rest", $"Idle/{heroes[id].RestAt(rank)}"), .. Mind(heroes[id], rank)]);
    }

IEnumerable<string> Mind(Hero hero, int rank)
{
    // How many pauses stand beside a blow, and beside a way out of a skill.
    var (slow, blind) = (rank < 2 ? hero.PausesOfBeginners : rank < 3 ? 3 : rank < 5 ? 2 : rank < 7 ? 1 : 0, rank < 2 ? 4 : rank < 4 ? 3 : rank < 6 ? 2 : 1);

    var rests = hero.RestAt(rank) > 0;

    yield return Row($"TargetInDistance/{hero.To}/100", ("MovingCloserTarget", 10));
    if (rank > 0) yield return Row($"TargetInDistance/{Math.Max(6, hero.To + 1)}/100", ("DashingCloserTarget", 10));
    yield return Row($"TargetInDistance/{hero.From}/{hero.To}", [("NormalAttack", 10), .. Pauses(slow, 10)]);
    if (rests) yield return Row($"TargetInDistance/0/{Math.Max(hero.To, 6)}", ("Rest", 10));
    yield return Row($"SelfInAir&TargetInDistance/0/{Math.Max(2.5, hero.To)}", ("AirAttack", 12));
    if (rank > 2) yield return Row("TargetInAir&SelfInGround&TargetInDistance/0/3.5", ("JumpInPlace", 11));

    for (var skill = 0; skill < hero.Skills.Length; skill++)
    {
        var (from, to) = hero.Skills[skill];
        // Whoever takes his time may also strike or wait; masters use them when they can't be answered.
        yield return Row($"TargetInDistance/{from}/{to}", ($"Skill/{skill + 1}", rests ? 10 : rank < 5 ? 11 : 12));
        if (rank > 4) yield return Row($"TargetUsingNormalAttack&TargetInDistance/{from}/{to}", ($"Skill/{skill + 1}", 3));
        yield return Row($"TargetUsingSkill/{skill + 1}&TargetInDistance/0/5", [("DashingAwayTarget", 30), .. Pauses(blind, 30), ("MovingAwayTarget", rank > 3 ? 29 : 0)]);
    }

    // Who shoots wants room; with his back to the wall he slips past.
    if (hero.From > 0) yield return Row($"TargetInDistance/0/{hero.From}",
        [("MovingAwayTarget", 10), ("NormalAttack", 10), ("DashingCloserTarget", rank > 1 ? 10 : 0), ("DashingAwayTarget", rank > 1 ? 10 : 0), .. Pauses(slow / 2, 10)]);
    else if (rank > 3) yield return Row("TargetUsingNormalAttack&TargetLookAtSelf&TargetInDistance/0/2.6", ("DashingCloserTarget", 11), ("NormalAttack", 1));
    // Whoever stands on a ledge is followed there.
    yield return Row("TargetAbove/1.6&TargetInGround", ("MovingCloserTarget", 40), ("AirAttack", 40));
    // Nobody lets himself be cornered who has learnt something: he slips past, for in a dash nothing meets him.
    if (rank > 1) yield return Row("SelfInCorner/2.5&TargetInDistance/0/4", ("DashingCloserTarget", hero.From > 0 || rank > 4 ? 11 : 10), ("MovingAwayTarget", -20));
    // Masters trade blows when they can bear it, and press on when they are the stronger.
    if (rank > 4) yield return Row($"IsNumberAttackKill/8&TargetUsingNormalAttack&TargetInDistance/{hero.From}/{hero.To}", ("NormalAttack", 1));
    if (rank > 4) yield return Row($"IsPowerGreater/1000&TargetInDistance/{hero.To}/100", ("DashingCloserTarget", 1));
    yield return Row("TargetInDistance/0/3&TargetIdle", ("DashingAttack", 40));

    if (rank > 0) yield return Row("CurrentSelfPercentHealth/2/0.4", ("SwitchHero", 20));
    yield return Row("NormalAttackHitTarget", ("SwitchHero", 10));
}

IEnumerable<(string, int)> Pauses(int count, int points) => pauses.Take(count).Select(pause => (pause, points));

string Row(string situation, params IEnumerable<(string Action, int Points)> worth)
{
    var points = worth.ToDictionary(entry => entry.Action, entry => entry.Points);
    return $"{situation},{string.Join(',', actions.Select(action => points.GetValueOrDefault(action)))}";
}

static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

record Hero(double From, double To, double Rest, double RestOfBeginners, (double From, double To)[] Skills, int PausesOfBeginners = 3)
{
    public double RestAt(int rank) => rank < 2 ? RestOfBeginners : Rest;
}
