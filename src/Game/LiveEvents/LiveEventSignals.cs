namespace Eightfold;

/// <summary>How the player stands in the events that run by the calendar.</summary>
public static class LiveEventSignals
{
    public static readonly Signal<EventDataInbound> GetDataEvent = new();

    public static readonly Signal SyncEventPetBingoCompleted = new();
    public static readonly Signal EventSecretBoxOpen = new();

    public static readonly Signal OpenCardMazeLove = new();
    public static readonly Signal CanSelectBigReward = new();

    /// <summary>The cell of the reward that the player wishes for.</summary>
    public static readonly Signal<int> SelectBigRewardMazeOfLove = new();
}
