namespace Eightfold;

/// <summary>Symmetric serialiser: the same code reads and writes a message, as in <c>IsPaid = wire.Bool(IsPaid)</c>.</summary>
public readonly struct Wire
{
    private readonly ByteBuf _buffer;
    private readonly bool _isReading;

    private Wire(ByteBuf buffer, bool isReading) => (_buffer, _isReading) = (buffer, isReading);

    public static Wire From(ByteBuf buffer) => new(buffer, isReading: true);

    public static Wire To(ByteBuf buffer) => new(buffer, isReading: false);

    public bool Bool(bool value) => Pass(value, static buffer => buffer.GetBool(), static (buffer, item) => buffer.PutBool(item));

    /// <summary>Reads or writes the number of values, then each of them as a byte.</summary>
    public List<int> Bytes(List<int> values) => Pass(values, static buffer => buffer.GetByteList(), static (buffer, item) => buffer.PutByteList(item));

    public T Json<T>(T record) where T : class => Pass(record, static buffer => buffer.GetJson<T>(), static (buffer, item) => buffer.PutJson(item));

    private T Pass<T>(T value, Func<ByteBuf, T> read, Action<ByteBuf, T> write)
    {
        if (_isReading) return read(_buffer);
        write(_buffer, value);
        return value;
    }
}
