using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's progress on the board of the dice event.</summary>
public sealed class PlayerEventNewServerDice
{
    public const int FieldCount = 32;

    [JsonProperty("0")]
    public int Position { get; set; }

    /// <summary>Last roll of the dice.</summary>
    [JsonProperty("1")]
    public int LastRoll { get; set; }

    [JsonProperty("2")]
    public int CompletedLaps { get; set; }

    /// <summary>Positions before each roll.</summary>
    [JsonProperty("3")]
    public List<int> PreviousPositions { get; set; } = [];

    public void Move(int roll, int newPosition)
    {
        PreviousPositions.Add(Position);
        if (newPosition < Position) CompletedLaps++;
        (LastRoll, Position) = (roll, newPosition);
    }
}

/// <summary>Result of a roll: the number rolled, the new position, and the reward there.</summary>
public sealed class DiceRollResponse : FullRewardInbound
{
    public int DiceValue { get; private set; }

    public int NewPosition { get; private set; }

    public int PreviousPosition { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        (DiceValue, NewPosition, PreviousPosition) = (buffer.GetByte(), buffer.GetInt(), buffer.GetShort());
    }
}
