namespace Eightfold;

/// <summary>Signals about the player's progress in live events.</summary>
public static class LiveEventSignals
{
    private static readonly Dictionary<GameEventType, Signal<int>> ClaimSignals = [];

    /// <summary>Posted when the player's progress in some events has arrived from the server.</summary>
    public static readonly Signal<EventDataInbound> ProgressReceived = new();

    /// <summary>Posted when the state of pet bingo has arrived from the server.</summary>
    public static readonly Signal PetBingoReceived = new();

    public static readonly Signal SecretBoxOpened = new();

    public static readonly Signal MazeCardOpened = new();

    /// <summary>Posted when the player has opened enough cards of the maze of love to claim the main reward, according to the server.</summary>
    public static readonly Signal MainRewardUnlocked = new();

    /// <summary>Posted when the player selects a main reward for the maze of love, before confirming it. Passes the id of the reward.</summary>
    public static readonly Signal<int> MainRewardSelected = new();

    /// <summary>
    /// Returns the signal that is posted when the player has claimed a reward of this event. It passes the id of the
    /// claimed step, or 0 if several were claimed together.
    /// </summary>
    public static Signal<int> Claimed(GameEventType eventType) =>
        ClaimSignals.TryGetValue(eventType, out var signal) ? signal : ClaimSignals[eventType] = new Signal<int>(eventType.ToString());
}
