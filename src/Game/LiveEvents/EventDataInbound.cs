namespace Eightfold;

/// <summary>Response: the player's progress in some live events, each as compressed text. A damaged one is logged and skipped.</summary>
public sealed class EventDataInbound : AbstractLogicCode
{
    public Dictionary<GameEventType, object> Data { get; } = [];

    protected override void ReadAlways(ByteBuf buffer) => Data.Clear();

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        var mask = PlayerDataMask.Read(buffer);
        foreach (var type in Enum.GetValues<GameEventType>().Distinct())
            if (mask.Has(type.Bit()) && buffer.GetBool()) Read(buffer, type);
    }

    private void Read(ByteBuf buffer, GameEventType type)
    {
        var record = buffer.GetString(isShortString: false);
        // The guild war has a second text, with the progress of the whole guild.
        var war = type == GameEventType.GUILD_WAR && record.Length > 0 && buffer.GetBool() ? buffer.GetString(isShortString: false) : null;
        if (record.Length == 0 || !LiveEvents.All.TryGetValue(type, out var live)) return;
        try
        {
            var standing = live.Read(record);
            if (war is not null) ((PlayerEventGuildWar)standing).War = ByteBuf.ReadCompressed<GuildWar>(war);
            Data[type] = standing;
        }
        catch (InvalidDataException error)
        {
            Log.Error($"the event {type} can't be read: {error.Message}");
        }
    }
}
