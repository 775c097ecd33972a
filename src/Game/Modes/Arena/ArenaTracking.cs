/*
 * Builds one flat list of values by position: the matchup first, then for an ended battle 1 or 0
 * for the result, and the duration last.
 */
namespace Eightfold;

/// <summary>Analytics events about arena battles: both teams, ratings and the result.</summary>
public static class ArenaTracking
{
    /// <summary>
    /// Fills both the id and the power of an empty slot, so a team of one hero doesn't shift the
    /// values after it.
    /// </summary>
    private const int NoHero = -1;

    /// <param name="isWin">Null when the battle starts.</param>
    public static void Track(List<PlayerHero> team, int elo, ArenaOpponentInfo opponent, double seconds = 0, bool? isWin = null)
    {
        var opponentTeam = opponent.Heroes ?? [];
        object[] matchup =
        [
            HeroIdAt(team, 0), PowerAt(team, 0), HeroIdAt(team, 1), PowerAt(team, 1), elo, HeroIdAt(opponentTeam, 0), PowerAt(opponentTeam, 0),
                PowerAt(opponentTeam, 1), HeroIdAt(opponentTeam, 1), opponent.Elo
        ];
        // 12.5 seconds become 12500; a start event sends 0 unless the caller passes a time.
        var milliseconds = (long)(seconds * 1000);
        if (isWin is { } won) AnalyticsEvents.ArenaEnd.LogEvent([.. matchup, won ? 1 : 0, milliseconds]);
        else AnalyticsEvents.ArenaStart.LogEvent([.. matchup, milliseconds]);
    }

    private static int HeroIdAt(List<PlayerHero> heroes, int index) => heroes.ElementAtOrDefault(index)?.HeroId ?? NoHero;

    private static int PowerAt(List<PlayerHero> heroes, int index) =>
        heroes.ElementAtOrDefault(index) is { } hero ? (int)HeroStatCalculator.GetCombatPower(hero) : NoHero;
}
