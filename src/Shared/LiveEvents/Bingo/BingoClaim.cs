namespace Eightfold;

/// <summary>Rewards for completed lines of a bingo board, and for the whole board.</summary>
public sealed class BingoClaim(OpCode opCode, AssetPath<BingoLines> lines, AssetPath<BingoQuests> quests, Func<EventContext, RewardTrack?> rewards)
    : EventClaim(opCode, IdWidth.Byte)
{
    /// <summary>Whether a line without cells counts as completed, so that its reward is free. Otherwise it can't be claimed.</summary>
    public bool IsEmptyLineDone { get; init; }

    public override bool CountsActions => true;

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => rewards(context)?.Steps ?? [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((IBingoBoard)progress).IsClaimed(step.Id) ? StepState.Claimed
        : IsDone((IBingoBoard)progress, step.Id, context) ? StepState.Ready
        : StepState.NotReached;

    /// <summary>Returns the cells that a line consists of.</summary>
    public IReadOnlyList<int> CellsOf(IEventStep line, EventContext context) => LinesOf(context)[line.Id] ?? [];

    /// <summary>Draws the quests of the board when it's first used.</summary>
    public override void Prepare(object progress, EventContext context)
    {
        if (progress is not IBingoBoard { HasQuests: false } board) return;
        foreach (var (cell, quest) in QuestsOf(context).Draw(BingoLines.CellCount, Random.Shared).Index()) board.SetQuest(cell, quest);
    }

    public override QuestState? CountAction(object progress, QuestType actionType, long amount, int targetId, EventContext context)
    {
        var (board, questPool, readyCount, isCounted) = ((IBingoBoard)progress, QuestsOf(context), ReadySteps(progress, context).Count(), false);
        for (var cell = 0; cell < BingoLines.CellCount; cell++)
            if (board[cell] is { } quest && questPool[quest.QuestId] is { } rules) isCounted |= quest.AddProgress(rules, actionType, amount, targetId);
        return !isCounted ? null : ReadySteps(progress, context).Count() > readyCount ? QuestState.Done : QuestState.Doing;
    }

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => ((IBingoBoard)progress).Claim(step.Id);

    private bool IsDone(IBingoBoard board, int line, EventContext context) =>
        LinesOf(context)[line] is { } cells && (cells.Count > 0 || IsEmptyLineDone) && cells.All(cell => board[cell] is { IsDone: true });

    private BingoLines LinesOf(EventContext context) => context.Tables.Get<BingoLines>(lines.Path)!;

    internal BingoQuests QuestsOf(EventContext context) => context.Tables.Get<BingoQuests>(quests.Path)!;
}

/// <summary>A player's bingo board.</summary>
public interface IBingoBoard
{
    bool HasQuests { get; }

    /// <summary>Quest of a cell; null for none.</summary>
    RandomQuestProgress? this[int cell] { get; }

    void SetQuest(int cell, RandomQuestProgress quest);

    bool IsClaimed(int line);

    void Claim(int line);
}
