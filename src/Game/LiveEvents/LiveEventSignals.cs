namespace Eightfold;

/// <summary>How the player stands in the events that run by the calendar.</summary>
public static class LiveEventSignals
{
    private static readonly Dictionary<GameEventType, Signal<int>> Claims = [];

    public static readonly Signal<EventDataInbound> GetDataEvent = new();

    public static readonly Signal SyncEventPetBingoCompleted = new();
    public static readonly Signal EventSecretBoxOpen = new();

    public static readonly Signal OpenCardMazeLove = new();
    public static readonly Signal CanSelectBigReward = new();

    /// <summary>The cell of the reward that the player wishes for.</summary>
    public static readonly Signal<int> SelectBigRewardMazeOfLove = new();

    /// <summary>Somebody claimed a step of an event: its id.</summary>
    public static Signal<int> Claimed(GameEventType live) =>
        Claims.TryGetValue(live, out var signal) ? signal : Claims[live] = new Signal<int>(live.ToString());
}
