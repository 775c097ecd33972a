using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How far a newcomer has come on his journey around the land.</summary>
public sealed class PlayerEventNewServerDice
{
    public const int Stones = 32;

    [JsonProperty("0")]
    public int Position { get; set; }

    /// <summary>What he threw last.</summary>
    [JsonProperty("1")]
    public int RollNumber { get; set; }

    [JsonProperty("2")]
    public int LapCompleted { get; set; }

    /// <summary>Where each throw began.</summary>
    [JsonProperty("3")]
    public List<int> PreviousPosition { get; set; } = [];

    public void Move(int dice, int position)
    {
        PreviousPosition.Add(Position);
        if (position < Position) LapCompleted++;
        (RollNumber, Position) = (dice, position);
    }
}

/// <summary>A throw, where it led, and what lay there.</summary>
public sealed class DiceInbound : FullRewardInbound
{
    public int DiceValue { get; private set; }

    public int NewPosition { get; private set; }

    public int LastPosition { get; private set; }

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        base.ReadOnSuccess(buffer);
        (DiceValue, NewPosition, LastPosition) = (buffer.GetByte(), buffer.GetInt(), buffer.GetShort());
    }
}
