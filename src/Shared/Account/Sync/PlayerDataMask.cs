namespace Eightfold;

/// <summary>
/// Bit mask of requested records, with a bit for each <see cref="PlayerDataType"/>. It has 128 bits. Requests for
/// events and notifications use the same format.
/// </summary>
public readonly record struct PlayerDataMask(long LowBits, long HighBits) : Outbound
{
    private const int BitsPerNumber = 64;

    public static PlayerDataMask Of(params ReadOnlySpan<PlayerDataType> types)
    {
        var mask = new PlayerDataMask();
        foreach (var type in types) mask = mask.With((int)type);
        return mask;
    }

    public static PlayerDataMask Read(ByteBuf buffer) => new(buffer.GetLong(), buffer.GetLong());

    /// <summary>Sets a bit. Bits beyond the mask's width are ignored.</summary>
    public PlayerDataMask With(int bit) => bit switch
    {
        < BitsPerNumber => this with { LowBits = LowBits | 1L << bit },
        < 2 * BitsPerNumber => this with { HighBits = HighBits | 1L << bit },
        _ => this,
    };

    public bool Has(PlayerDataType type) => Has((int)type);

    public bool Has(int bit) => bit < 2 * BitsPerNumber && ((bit < BitsPerNumber ? LowBits : HighBits) >> bit & 1) != 0;

    /// <summary>Types of the set bits, ascending. A bit without a type is ignored.</summary>
    public IEnumerable<PlayerDataType> Types() => Enum.GetValues<PlayerDataType>().Where(Has);

    public void Serialize(ByteBuf buffer)
    {
        buffer.PutLong(LowBits);
        buffer.PutLong(HighBits);
    }
}
