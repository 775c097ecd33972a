using System.Buffers.Binary;
using System.Text;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Buffer for the body of a message, little-endian. Values that don't fit are dropped and set
/// <see cref="HasOverflowed"/>. Reading past the end returns zeros, so that a short response never fails.
/// </summary>
public sealed class ByteBuf
{
    public const int DefaultSize = 0x20000;
    public const int MaxShortStringBytes = byte.MaxValue;
    public const int MaxLongStringBytes = short.MaxValue;
    public const int MaxListCount = byte.MaxValue;

    private int _readEnd;

    public ByteBuf(int size = DefaultSize) => Data = new byte[size];

    public byte[] Data { get; private set; }

    public int Size => Data.Length;

    /// <summary>Index of the next byte to write.</summary>
    public int WritePosition { get; private set; }

    public int ReadPosition { get; private set; }

    /// <summary>Number of unread bytes.</summary>
    public int UnreadByteCount => _readEnd - ReadPosition;

    /// <summary>Maximum size of a decompressed record, in bytes. Larger records are rejected.</summary>
    public int MaxRecordBytes { get; init; } = StringCompressor.MaxTextBytes;

    /// <summary>Whether a value didn't fit. The message must not be sent then.</summary>
    public bool HasOverflowed { get; private set; }

    public ReadOnlySpan<byte> Written => Data.AsSpan(0, WritePosition);

    public void Reset()
    {
        WritePosition = ReadPosition = 0;
        HasOverflowed = false;
    }

    /// <summary>Starts reading a message from an array owned by the caller. The end is exclusive.</summary>
    public void BeginRead(byte[] data, int start, int end)
    {
        Data = data;
        ReadPosition = start;
        _readEnd = end;
    }

    /// <summary>Starts reading the written bytes.</summary>
    public void Rewind() => BeginRead(Data, 0, WritePosition);

    public void PutSbyte(sbyte value) => PutByte((byte)value);

    public void PutByte(byte value)
    {
        if (TryReserve(1, out var target)) target[0] = value;
    }

    public void PutBool(bool value) => PutByte(value ? (byte)1 : (byte)0);

    public void PutShort(short value)
    {
        if (TryReserve(2, out var target)) BinaryPrimitives.WriteInt16LittleEndian(target, value);
    }

    public void PutUshort(ushort value) => PutShort((short)value);

    public void PutInt(int value)
    {
        if (TryReserve(4, out var target)) BinaryPrimitives.WriteInt32LittleEndian(target, value);
    }

    public void PutUint(uint value) => PutInt((int)value);

    public void PutLong(long value)
    {
        if (TryReserve(8, out var target)) BinaryPrimitives.WriteInt64LittleEndian(target, value);
    }

    public void PutUlong(ulong value) => PutLong((long)value);

    /// <summary>Copies bytes as they are, without their length.</summary>
    public void PutBytes(ReadOnlySpan<byte> bytes)
    {
        if (TryReserve(bytes.Length, out var target)) bytes.CopyTo(target);
    }

    /// <summary>Sets the write position and clears <see cref="HasOverflowed"/>.</summary>
    public void SetWritePosition(int position) => (WritePosition, HasOverflowed) = (position, false);

    /// <summary>Overwrites two bytes at an earlier position.</summary>
    public void Patch(int position, short value) => BinaryPrimitives.WriteInt16LittleEndian(Data.AsSpan(position, 2), value);

    /// <summary>Writes a number in hundredths, rounded half to even.</summary>
    public void PutFloat(float value) => PutInt((int)Math.Round((double)(value * 100), MidpointRounding.ToEven));

    /// <summary>Writes the length in bytes, then the text as UTF-8. The length takes one byte for a short string, two for a long one.</summary>
    public void PutString(string? value, bool isShortString)
    {
        var length = Encoding.UTF8.GetByteCount(value ?? "");
        if (length > (isShortString ? MaxShortStringBytes : MaxLongStringBytes))
        {
            HasOverflowed = true;
            return;
        }
        if (isShortString) PutByte((byte)length);
        else PutShort((short)length);
        if (TryReserve(length, out var target)) Encoding.UTF8.GetBytes(value ?? "", target);
    }

    public void PutByteList(IReadOnlyList<int>? list)
    {
        var count = PutCount(list?.Count ?? 0);
        for (var i = 0; i < count; i++) PutByte((byte)list![i]);
    }

    public void PutShortList(IReadOnlyList<int>? list)
    {
        var count = PutCount(list?.Count ?? 0);
        for (var i = 0; i < count; i++) PutShort((short)list![i]);
    }

    public void PutIntList(IReadOnlyList<int>? list)
    {
        var count = PutCount(list?.Count ?? 0);
        for (var i = 0; i < count; i++) PutInt(list![i]);
    }

    public void PutLongList(IReadOnlyList<long>? list)
    {
        var count = PutCount(list?.Count ?? 0);
        for (var i = 0; i < count; i++) PutLong(list![i]);
    }

    /// <summary>Writes a value according to its type. Returns false if the type isn't supported.</summary>
    public bool PutObject(object? value)
    {
        switch (value)
        {
            case bool v: PutBool(v); return true;
            case byte v: PutByte(v); return true;
            case sbyte v: PutSbyte(v); return true;
            case short v: PutShort(v); return true;
            case ushort v: PutUshort(v); return true;
            case int v: PutInt(v); return true;
            case uint v: PutUint(v); return true;
            case long v: PutLong(v); return true;
            case ulong v: PutUlong(v); return true;
            case float v: PutFloat(v); return true;
            case string v: PutString(v, isShortString: true); return true;
            case Outbound v: v.Serialize(this); return true;
            default: return false;
        }
    }

    public sbyte GetSbyte() => (sbyte)GetByte();

    public byte GetByte() => TryRead(1, out var next) ? next[0] : (byte)0;

    public bool GetBool() => GetByte() != 0;

    public short GetShort() => TryRead(2, out var next) ? BinaryPrimitives.ReadInt16LittleEndian(next) : (short)0;

    public ushort GetUshort() => (ushort)GetShort();

    public int GetInt() => TryRead(4, out var next) ? BinaryPrimitives.ReadInt32LittleEndian(next) : 0;

    public uint GetUint() => (uint)GetInt();

    public long GetLong() => TryRead(8, out var next) ? BinaryPrimitives.ReadInt64LittleEndian(next) : 0;

    public ulong GetUlong() => (ulong)GetLong();

    public float GetFloat() => GetInt() / 100f;

    public string GetString(bool isShortString)
    {
        var length = isShortString ? GetByte() : GetShort();
        return length > 0 && TryRead(length, out var next) ? Encoding.UTF8.GetString(next) : "";
    }

    /// <summary>Reads a record, which is sent as compressed JSON in a long string.</summary>
    /// <exception cref="InvalidDataException">There is no valid record.</exception>
    public T GetJson<T>() where T : class => ReadCompressed<T>(GetString(isShortString: false), MaxRecordBytes);

    /// <inheritdoc cref="GetJson{T}"/>
    public static T ReadCompressed<T>(string record) where T : class => ReadCompressed<T>(record, StringCompressor.MaxTextBytes);

    private static T ReadCompressed<T>(string record, int maxBytes) where T : class
    {
        try
        {
            return Json.Read<T>(StringCompressor.DecompressBase64(record, maxBytes)) ?? throw new InvalidDataException("no record");
        }
        catch (Exception error) when (error is FormatException or JsonException)
        {
            throw new InvalidDataException($"no {typeof(T).Name}", error);
        }
    }

    public void PutJson(object record) => PutCompressed(StringCompressor.CompressToBytes(Json.Write(record)));

    /// <summary>Writes a record that is already compressed.</summary>
    public void PutCompressed(byte[] record) => PutString(Convert.ToBase64String(record), isShortString: false);

    public List<int> GetByteList()
    {
        var count = GetByte();
        var list = new List<int>(count);
        while (count-- > 0) list.Add(GetByte());
        return list;
    }

    public List<int> GetShortList()
    {
        var count = GetByte();
        var list = new List<int>(count);
        while (count-- > 0) list.Add(GetShort());
        return list;
    }

    public List<int> GetIntList()
    {
        var count = GetByte();
        var list = new List<int>(count);
        while (count-- > 0) list.Add(GetInt());
        return list;
    }

    public List<long> GetLongList()
    {
        var count = GetByte();
        var list = new List<long>(count);
        while (count-- > 0) list.Add(GetLong());
        return list;
    }

    private int PutCount(int count)
    {
        if (count > MaxListCount)
        {
            HasOverflowed = true;
            return 0;
        }
        PutByte((byte)count);
        return count;
    }

    private bool TryReserve(int width, out Span<byte> target)
    {
        if (WritePosition > Size - width)
        {
            HasOverflowed = true;
            target = default;
            return false;
        }
        target = Data.AsSpan(WritePosition, width);
        WritePosition += width;
        return true;
    }

    private bool TryRead(int width, out ReadOnlySpan<byte> next)
    {
        if (ReadPosition > _readEnd - width)
        {
            next = default;
            return false;
        }
        next = Data.AsSpan(ReadPosition, width);
        ReadPosition += width;
        return true;
    }
}
