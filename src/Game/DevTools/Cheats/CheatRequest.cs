using static Eightfold.CheatDataType;

namespace Eightfold;

/// <summary>Something that developers can have changed in their account. The board shows a row for each.</summary>
/// <param name="Values">What it is told, with their widths in bytes, in the order in which they travel.</param>
public sealed record CheatRequest(CheatDataType Kind, params (string Name, int Bytes)[] Values)
{
    public static readonly CheatRequest[] All =
    [
        new(SET_MONEY, ("money", 1), ("amount", 8)),
        new(ADD_RESOURCE, ("type", 1), ("id", 4), ("amount", 4), ("data", 4)),
        new(ADD_HERO, ("hero", 1), ("level", 2)),
        new(ADD_PET, ("pet", 1), ("level", 2)),
        new(CLEAR_ALL_ITEMS),
        new(CAMPAIGN_SET_PROCESS, ("stage", 4)),
        new(CAMPAIGN_SET_STAGE, ("stage", 4), ("stars", 1)),
        new(CAMPAIGN_RESET),
        new(FAKE_SET_TUTORIAL_STEP, ("step", 4)),
        new(FAKE_TOWER_FLOOR, ("difficulty", 4), ("floor", 4)),
        new(FAKE_SET_SURVIVAL_RANDOM_FLOOR, ("wave", 4)),
        new(FAKE_CHANGE_ARENA_ELO, ("rating", 4)),
        new(SET_TRAINING_TIME, ("seconds", 4)),
        new(SET_READY_QUEST, ("quest", 1)),
        new(SET_READY_LANDMARK, ("landmark", 1)),
        new(RESET_QUEST),
        new(SET_READY_ACHIEVEMENT, ("achievement", 2)),
        new(RESET_ACHIEVEMENT),
        new(SET_READY_DAILY_REWARD, ("day", 1)),
        new(FAKE_EVENT_TAVERN_QUEST_COMPLETE, ("quest", 4)),
        new(FAKE_EVENT_ARENA_QUEST_COMPLETE, ("quest", 1)),
        new(FAKE_EVENT_ENHANCE_GEAR_QUEST_COMPLETE, ("quest", 1)),
        new(FAKE_EVENT_NEW_YEAR_CHALLENGE_QUEST_COMPLETE, ("quest", 2)),
        new(FAKE_EVENT_LUNAR_NEW_YEAR_DAILY_QUEST_COMPLETE, ("quest", 2)),
        new(FAKE_EVENT_7_DAY_CHALLENGE_QUEST_COMPLETE, ("quest", 2)),
        new(FAKE_EVENT_NEW_SERVER_QUEST_COMPLETE, ("quest", 2)),
        new(RUN_EVENT, ("event", 2), ("day", 1)),
        new(PASS_TIME, ("seconds", 4)),
        new(RESET_NEW_DAY),
        new(PLAYED_FOR_WEEKS),
    ];

    public static CheatRequest Of(CheatDataType kind) => Array.Find(All, request => request.Kind == kind)!;

    /// <summary>As it travels. A value that is too large for its place is cut.</summary>
    public UnknownOutbound With(params ReadOnlySpan<long> values)
    {
        var body = new UnknownOutbound().PutLong(1L << (int)Kind);
        for (var i = 0; i < Values.Length; i++)
            _ = Values[i].Bytes switch
            {
                1 => body.PutByte((int)values[i]),
                2 => body.PutShort((int)values[i]),
                4 => body.PutInt((int)values[i]),
                _ => body.PutLong(values[i]),
            };
        return body;
    }

    /// <summary>The same on the other side, after its kind was read.</summary>
    public long[] Read(ByteBuf body) => [.. Values.Select(value => value.Bytes switch { 1 => body.GetByte(), 2 => body.GetShort(), 4 => body.GetInt(), _ => body.GetLong() })];
}
