namespace Eightfold;

/// <summary>Message with parts of the account, each as compressed JSON. A part that can't be read is logged and skipped.</summary>
public sealed class PlayerDataInbound : ResultInbound
{
    /// <summary>Received parts by type, in ascending order.</summary>
    public SortedDictionary<PlayerDataType, object> Data { get; } = [];

    /// <summary>Received parts that couldn't be read or installed.</summary>
    public List<PlayerDataType> FailedParts { get; } = [];

    protected override void ReadAlways(ByteBuf buffer)
    {
        Data.Clear();
        FailedParts.Clear();
        foreach (var type in PlayerDataMask.Read(buffer).Types())
            if (PlayerDataBlock.Of(type) is { } block) Read(buffer, type, block);
            else buffer.GetString(isShortString: false);
    }

    private void Read(ByteBuf buffer, PlayerDataType type, PlayerDataBlock block)
    {
        try
        {
            Data[type] = block.Read(buffer);
        }
        catch (Exception error)
        {
            Log.Error($"the account's {type} can't be read: {error.Message}");
            FailedParts.Add(type);
        }
    }
}
