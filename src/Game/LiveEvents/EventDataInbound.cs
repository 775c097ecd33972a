namespace Eightfold;

/// <summary>
/// Response with the player's progress in some live events, each as compressed JSON. Progress that can't be read is
/// logged and skipped.
/// </summary>
public sealed class EventDataInbound : ResultInbound
{
    public Dictionary<GameEventType, object> ProgressByEvent { get; } = [];

    protected override void ReadAlways(ByteBuf buffer) => ProgressByEvent.Clear();

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        var mask = PlayerDataMask.Read(buffer);
        foreach (var type in Enum.GetValues<GameEventType>().Distinct())
            if (mask.Has(type.GetBit()) && buffer.GetBool()) Read(buffer, type);
    }

    private void Read(ByteBuf buffer, GameEventType type)
    {
        var text = buffer.GetString(isShortString: false);
        // The guild war has a second text, with the progress of the whole guild.
        var guildWar = type == GameEventType.GUILD_WAR && text.Length > 0 && buffer.GetBool() ? buffer.GetString(isShortString: false) : null;
        if (text.Length == 0 || !LiveEvents.All.TryGetValue(type, out var liveEvent)) return;
        try
        {
            var progress = liveEvent.ReadRecord(text);
            if (guildWar is not null) ((PlayerEventGuildWar)progress).War = ByteBuf.ReadCompressed<GuildWar>(guildWar);
            ProgressByEvent[type] = progress;
        }
        catch (InvalidDataException error)
        {
            Log.Error($"the event {type} can't be parsed: {error.Message}");
        }
    }
}
