namespace Eightfold;

/// <summary>Signals about the player's progress in live events.</summary>
public static class LiveEventSignals
{
    private static readonly Dictionary<GameEventType, Signal<int>> ClaimSignals = [];

    /// <summary>The player's progress in some events has arrived from the server.</summary>
    public static readonly Signal<EventDataInbound> ProgressReceived = new();

    /// <summary>The state of pet bingo has arrived from the server.</summary>
    public static readonly Signal PetBingoReceived = new();

    public static readonly Signal SecretBoxOpened = new();

    public static readonly Signal MazeCardOpened = new();

    /// <summary>The player can now select a big reward of the maze of love, according to the server.</summary>
    public static readonly Signal CanSelectBigReward = new();

    /// <summary>The player has selected a big reward of the maze of love. Passes its cell id.</summary>
    public static readonly Signal<int> BigRewardSelected = new();

    /// <summary>The player has claimed a reward of this event. Passes the id of the claimed step, or 0 if several were claimed together.</summary>
    public static Signal<int> Claimed(GameEventType eventType) =>
        ClaimSignals.TryGetValue(eventType, out var signal) ? signal : ClaimSignals[eventType] = new Signal<int>(eventType.ToString());
}
