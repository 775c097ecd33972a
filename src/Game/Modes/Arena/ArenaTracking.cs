namespace Eightfold;

/// <summary>Tells those who balance the game who meets in the arena, and how it ends.</summary>
public static class ArenaTracking
{
    private const int Nobody = -1;

    /// <param name="isWin">Null at the beginning.</param>
    public static void Note(List<PlayerHero> own, int elo, ArenaOpponentInfo opponent, double seconds = 0, bool? isWin = null)
    {
        List<(string, object)> about = [.. Team("", own), ("elo", elo), .. Team("e_", opponent.Heroes ?? []), ("e_elo", opponent.Elo)];
        if (isWin is { } won) about.Add(("win", won ? 1 : 0));
        about.Add(("play_time_msec", (long)(seconds * 1000)));
        World.Device.Services.Analytics.Note(isWin is null ? "arena_start" : "arena_end", [.. about]);
    }

    private static IEnumerable<(string, object)> Team(string side, List<PlayerHero> heroes)
    {
        for (var i = 0; i < 2; i++)
        {
            var hero = heroes.ElementAtOrDefault(i);
            yield return ($"{side}hero{i + 1}", hero?.HeroId ?? Nobody);
            yield return ($"{side}cp{i + 1}", hero is null ? Nobody : (int)UnitStatsDisplay.GetCombatPower(hero));
        }
    }
}
