namespace Eightfold;

/// <summary>Rewards for the lines of a board whose quests are done. The one with the first id is for the whole board.</summary>
public sealed class BingoClaim(OpCode opCode, Loader<BingoLines> lines, Loader<BingoQuests> quests, Func<EventMoment, RewardTrack?> rewards)
    : EventClaim(opCode, IdWidth.Byte)
{
    /// <summary>A line that needs no cell is a gift; without this it can't be had.</summary>
    public bool IsEmptyDone { get; init; }

    public override bool IsCounting => true;

    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => rewards(now)?.Steps ?? [];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now) =>
        ((IBingoBoard)standing).IsClaimed(step.Id) ? StepState.Claimed : IsDone((IBingoBoard)standing, step.Id, now) ? StepState.Ready : StepState.Later;

    /// <summary>The cells that a line needs.</summary>
    public IReadOnlyList<int> CellsOf(IEventStep line, EventMoment now) => LinesOf(now)[line.Id] ?? [];

    /// <summary>Who comes for the first time gets his board.</summary>
    public override void Prepare(object standing, EventMoment now)
    {
        if (standing is not IBingoBoard { IsDrawn: false } board) return;
        foreach (var (cell, quest) in QuestsOf(now).Draw(BingoLines.Cells, Random.Shared).Index()) board.Put(cell, quest);
    }

    public override QuestState? Count(object standing, QuestType done, long amount, int target, EventMoment now)
    {
        var (board, asked, ready, isCounted) = ((IBingoBoard)standing, QuestsOf(now), Ready(standing, now).Count(), false);
        for (var cell = 0; cell < BingoLines.Cells; cell++)
            if (board[cell] is { } quest && asked[quest.QuestId] is { } rules) isCounted |= quest.Count(rules, done, amount, target);
        return !isCounted ? null : Ready(standing, now).Count() > ready ? QuestState.Done : QuestState.Doing;
    }

    protected override void Claim(object standing, IEventStep step, EventMoment now) => ((IBingoBoard)standing).Claim(step.Id);

    private bool IsDone(IBingoBoard board, int line, EventMoment now) =>
        LinesOf(now)[line] is { } cells && (cells.Count > 0 || IsEmptyDone) && cells.All(cell => board[cell] is { IsDone: true });

    private BingoLines LinesOf(EventMoment now) => now.Tables.Get<BingoLines>(lines.Path)!;

    internal BingoQuests QuestsOf(EventMoment now) => now.Tables.Get<BingoQuests>(quests.Path)!;
}

/// <summary>How a player stands on a bingo board.</summary>
public interface IBingoBoard
{
    bool IsDrawn { get; }

    /// <summary>The quest of a cell; null where there is none.</summary>
    RandomQuestProgress? this[int cell] { get; }

    void Put(int cell, RandomQuestProgress quest);

    bool IsClaimed(int line);

    void Claim(int line);
}
