namespace Eightfold;

/// <summary>Parts of the account, each as a packed text. One that can't be read is told and left out.</summary>
public sealed class PlayerDataInbound : AbstractLogicCode
{
    /// <summary>In the order of the types.</summary>
    public SortedDictionary<PlayerDataType, object> Data { get; } = [];

    /// <summary>Parts that came and couldn't be read or taken over.</summary>
    public List<PlayerDataType> Broken { get; } = [];

    protected override void ReadAlways(ByteBuf buffer)
    {
        Data.Clear();
        Broken.Clear();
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
            Broken.Add(type);
        }
    }
}
