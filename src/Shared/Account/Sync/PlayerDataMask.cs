namespace Eightfold;

/// <summary>
/// Which parts of the account are meant: a bit for each <see cref="PlayerDataType"/>, over two numbers. Events are asked for and news is told in the same way.
/// </summary>
public readonly record struct PlayerDataMask(long First, long Second) : Outbound
{
    private const int Width = 64;

    public static PlayerDataMask Of(params ReadOnlySpan<PlayerDataType> types)
    {
        var mask = new PlayerDataMask();
        foreach (var type in types) mask = mask.With((int)type);
        return mask;
    }

    public static PlayerDataMask Read(ByteBuf buffer) => new(buffer.GetLong(), buffer.GetLong());

    /// <summary>What is beyond both numbers can't be asked for.</summary>
    public PlayerDataMask With(int bit) => bit switch
    {
        < Width => this with { First = First | 1L << bit },
        < 2 * Width => this with { Second = Second | 1L << bit },
        _ => this,
    };

    public bool Has(PlayerDataType type) => Has((int)type);

    public bool Has(int bit) => bit < 2 * Width && ((bit < Width ? First : Second) >> bit & 1) != 0;

    /// <summary>Ascending. A bit without a type carries nothing.</summary>
    public IEnumerable<PlayerDataType> Types() => Enum.GetValues<PlayerDataType>().Where(Has);

    public void Serialize(ByteBuf buffer)
    {
        buffer.PutLong(First);
        buffer.PutLong(Second);
    }
}
