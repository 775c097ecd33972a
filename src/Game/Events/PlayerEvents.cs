namespace Eightfold;

/// <summary>How the player stands in each event; null until the server has told.</summary>
public sealed class PlayerEvents
{
    public PlayerEventQuests? PlayerEvent7DaysChallenge { get; set; }

    public PlayerEventQuests? PlayerEventNewYearChallenge { get; set; }

    public PlayerLand? PlayerEventFrozenLand { get; set; }

    public PlayerLand? PlayerEventRareduLand { get; set; }

    public PlayerEventValentineMazeOfLove? PlayerEventValentineMazeOfLove { get; set; }
}
