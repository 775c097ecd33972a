/*
 * Decodes the reply to a leaderboard request: a 64-bit mask, then one entry for each set bit, from
 * the lowest bit up. The bit's position is the numeric ranking type, as in the mask that
 * RankingHandler sends. LeaderboardCache then stores the boards.
 */
namespace Eightfold;

/// <summary>Response with one or more leaderboards. A bit mask tells which ones follow.</summary>
public sealed class GameRankingInbound : ResultInbound
{
    private const int MaxRankingTypes = 64;

    private static readonly Dictionary<RankingType, Func<ByteBuf, RankingBoard>> Readers = new()
    {
        [RankingType.RANKING_SURVIVAL] = buffer => buffer.GetJson<RankingBoard<SurvivalRankingRow>>(),
        [RankingType.RANKING_SURVIVAL_HALL_OF_FAME] = buffer => buffer.GetJson<RankingBoard<SurvivalRankingRow>>(),
        [RankingType.ARENA_GROUP_RANKING] = buffer => buffer.GetJson<RankingBoard<ArenaRankingRow>>(),
        [RankingType.ARENA_SERVER_RANKING] = buffer => buffer.GetJson<RankingBoard<ArenaRankingRow>>(),
        [RankingType.EVENT_TRIAL_BOSS_SERVER_RANKING] = buffer => buffer.GetJson<RankingBoard<BossTrialRankingRow>>(),
        [RankingType.RANKING_SURVIVAL2] = buffer => buffer.GetJson<RankingBoard<Survival2RankingRow>>(),
    };

    public SortedDictionary<RankingType, RankingBoard> Data { get; } = [];

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        Data.Clear();
        var mask = buffer.GetLong();
        for (var typeIndex = 0; typeIndex < MaxRankingTypes; typeIndex++)
        {
            // The shift binds tighter than the &. With mask 5, bits 0 and 2 are set, so two
            // entries are read.
            if ((mask >> typeIndex & 1) == 0) continue;
            // An entry without a reader must still be consumed, or the next board would be read
            // from the wrong position.
            if (Readers.TryGetValue((RankingType)typeIndex, out var read)) Data[(RankingType)typeIndex] = read(buffer);
            else buffer.GetString(isShortString: false);
        }
    }
}
