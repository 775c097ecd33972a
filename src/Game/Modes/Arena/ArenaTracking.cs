namespace Eightfold;

/// <summary>Analytics events about arena battles: both teams, ratings and the result.</summary>
public static class ArenaTracking
{
    private const int Nobody = -1;

    /// <param name="isWin">Null when the battle starts.</param>
    public static void Note(List<PlayerHero> own, int elo, ArenaOpponentInfo opponent, double seconds = 0, bool? isWin = null)
    {
        var others = opponent.Heroes ?? [];
        object[] meeting =
        [
            Who(own, 0), Power(own, 0), Who(own, 1), Power(own, 1), elo, Who(others, 0), Power(others, 0), Power(others, 1), Who(others, 1), opponent.Elo
        ];
        var time = (long)(seconds * 1000);
        if (isWin is { } won) AnalyticsEvents.ArenaEnd.Note([.. meeting, won ? 1 : 0, time]);
        else AnalyticsEvents.ArenaStart.Note([.. meeting, time]);
    }

    private static int Who(List<PlayerHero> heroes, int place) => heroes.ElementAtOrDefault(place)?.HeroId ?? Nobody;

    private static int Power(List<PlayerHero> heroes, int place) =>
        heroes.ElementAtOrDefault(place) is { } hero ? (int)UnitStatsDisplay.GetCombatPower(hero) : Nobody;
}
