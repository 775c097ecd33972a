namespace Eightfold;

/// <summary>Symmetric serialiser: the same code reads and writes a message, as in <c>IsPaid = wire.Bool(IsPaid)</c>.</summary>
public readonly struct WireSerializer
{
    private readonly ByteBuf _buffer;
    private readonly bool _isReading;

    private WireSerializer(ByteBuf buffer, bool isReading) => (_buffer, _isReading) = (buffer, isReading);

    public static WireSerializer From(ByteBuf buffer) => new(buffer, isReading: true);

    public static WireSerializer To(ByteBuf buffer) => new(buffer, isReading: false);

    public bool Bool(bool value) => ReadOrWrite(value, static buffer => buffer.GetBool(), static (buffer, item) => buffer.PutBool(item));

    /// <summary>Reads or writes the number of values, then each of them as a byte.</summary>
    public List<int> Bytes(List<int> values) => ReadOrWrite(values, static buffer => buffer.GetByteList(), static (buffer, item) => buffer.PutByteList(item));

    public T Json<T>(T record) where T : class => ReadOrWrite(record, static buffer => buffer.GetJson<T>(), static (buffer, item) => buffer.PutJson(item));

    private T ReadOrWrite<T>(T value, Func<ByteBuf, T> read, Action<ByteBuf, T> write)
    {
        if (_isReading) return read(_buffer);
        write(_buffer, value);
        return value;
    }
}
