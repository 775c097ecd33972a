namespace Eightfold;

/// <summary>Which parts of the account are meant: a bit for each <see cref="PlayerDataType"/>, over two numbers.</summary>
public readonly record struct PlayerDataMask(long First, long Second) : Outbound
{
    private const int Width = 64;

    public static PlayerDataMask Of(params ReadOnlySpan<PlayerDataType> types)
    {
        var (first, second) = (0L, 0L);
        foreach (var type in types)
            if ((int)type < Width) first |= 1L << (int)type;
            else if ((int)type < 2 * Width) second |= 1L << (int)type;
        return new PlayerDataMask(first, second);
    }

    public static PlayerDataMask Read(ByteBuf buffer) => new(buffer.GetLong(), buffer.GetLong());

    public bool Has(PlayerDataType type) => (((int)type < Width ? First : Second) >> (int)type & 1) != 0;

    /// <summary>Ascending. A bit without a type carries nothing.</summary>
    public IEnumerable<PlayerDataType> Types() => Enum.GetValues<PlayerDataType>().Where(Has);

    public void Serialize(ByteBuf buffer)
    {
        buffer.PutLong(First);
        buffer.PutLong(Second);
    }
}
