namespace Eightfold;

/// <summary>Tells those who balance the game who meets in the arena, and how it ends.</summary>
public static class ArenaTracking
{
    private const int Nobody = -1;

    /// <param name="isWin">Null at the beginning.</param>
    public static void Note(List<PlayerHero> own, int elo, ArenaOpponentInfo opponent, double seconds = 0, bool? isWin = null)
    {
        object[] meeting = [.. Team(own), elo, .. Team(opponent.Heroes ?? []), opponent.Elo];
        var time = (long)(seconds * 1000);
        if (isWin is { } won) Happenings.ArenaEnd.Note([.. meeting, won ? 1 : 0, time]);
        else Happenings.ArenaStart.Note([.. meeting, time]);
    }

    private static IEnumerable<object> Team(List<PlayerHero> heroes)
    {
        for (var i = 0; i < 2; i++)
        {
            var hero = heroes.ElementAtOrDefault(i);
            yield return hero?.HeroId ?? Nobody;
            yield return hero is null ? Nobody : (int)UnitStatsDisplay.GetCombatPower(hero);
        }
    }
}
