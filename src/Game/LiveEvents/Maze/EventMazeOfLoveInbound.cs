namespace Eightfold;

/// <summary>
/// Response with the reward under a card of the maze of love. The card's position precedes the result code, and is also
/// sent if the request was refused.
/// </summary>
public sealed class EventMazeOfLoveInbound : ResultInbound
{
    public int CardPosition { get; private set; }

    public int RewardId { get; private set; }

    public FullReward FullReward { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer)
    {
        (CardPosition, LogicCode) = (buffer.GetInt(), (LogicCode)buffer.GetShort());
        if (IsSuccess) (RewardId, FullReward) = (buffer.GetInt(), buffer.GetJson<FullReward>());
    }
}
