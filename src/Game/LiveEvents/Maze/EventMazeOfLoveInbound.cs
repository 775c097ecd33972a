namespace Eightfold;

/// <summary>Response: the reward under a card of the maze. The position precedes the result code, and is sent with a refusal too.</summary>
public sealed class EventMazeOfLoveInbound : ResultInbound
{
    public int Position { get; private set; }

    public int Id { get; private set; }

    public FullReward FullReward { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer)
    {
        (Position, LogicCode) = (buffer.GetInt(), (LogicCode)buffer.GetShort());
        if (IsSuccess) (Id, FullReward) = (buffer.GetInt(), buffer.GetJson<FullReward>());
    }
}
