namespace Eightfold;

/// <summary>How the player stands in some events, each as a packed text. One that can't be read is told and left out.</summary>
public sealed class EventDataInbound : AbstractLogicCode
{
    public Dictionary<GameEventType, object> Data { get; } = [];

    protected override void ReadAlways(ByteBuf buffer) => Data.Clear();

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        var mask = PlayerDataMask.Read(buffer);
        foreach (var type in Enum.GetValues<GameEventType>())
            if (mask.Has((int)type) && buffer.GetBool()) Read(buffer, type);
    }

    private void Read(ByteBuf buffer, GameEventType type)
    {
        // The guild's war has a second text, which must be read for what comes after it.
        if (type == GameEventType.GUILD_WAR)
        {
            if (buffer.GetString(isShortString: false).Length > 0 && buffer.GetBool()) buffer.GetString(isShortString: false);
        }
        else if (PlayerEventBlock.Of(type) is not { } block) buffer.GetString(isShortString: false);
        else
        {
            try
            {
                Data[type] = block.Read(buffer);
            }
            catch (InvalidDataException error)
            {
                Log.Error($"the event {type} can't be read: {error.Message}");
            }
        }
    }
}
