using System.Buffers.Binary;
using System.Text;
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// The body of a message, little-endian. What doesn't fit is dropped and remembered in <see cref="HasOverflowed"/>;
/// reading past the end gives zeros, so that a short answer never fails.
/// </summary>
public sealed class ByteBuf
{
    public const int DefaultSize = 0x20000;
    public const int LongestShortString = byte.MaxValue;
    public const int LongestLongString = short.MaxValue;
    public const int LongestList = byte.MaxValue;

    private int _readable;

    public ByteBuf(int size = DefaultSize) => Data = new byte[size];

    public byte[] Data { get; private set; }

    public int Size => Data.Length;

    public int WritePos { get; private set; }

    public int ReadPos { get; private set; }

    /// <summary>How much is still to be read.</summary>
    public int Left => _readable - ReadPos;

    /// <summary>Unpacked; one that is longer counts as none.</summary>
    public int LongestRecord { get; init; } = StringCompressor.LongestText;

    /// <summary>Something didn't fit: the message must not be sent.</summary>
    public bool HasOverflowed { get; private set; }

    public ReadOnlySpan<byte> Written => Data.AsSpan(0, WritePos);

    public void Reset()
    {
        WritePos = ReadPos = 0;
        HasOverflowed = false;
    }

    /// <summary>Reads from somebody else's array, and no further than the message in it.</summary>
    public void Read(byte[] data, int start, int end)
    {
        Data = data;
        ReadPos = start;
        _readable = end;
    }

    /// <summary>Reads what was written.</summary>
    public void Rewind() => Read(Data, 0, WritePos);

    public void PutSbyte(sbyte value) => PutByte((byte)value);

    public void PutByte(byte value)
    {
        if (Room(1, out var room)) room[0] = value;
    }

    public void PutBool(bool value) => PutByte(value ? (byte)1 : (byte)0);

    public void PutShort(short value)
    {
        if (Room(2, out var room)) BinaryPrimitives.WriteInt16LittleEndian(room, value);
    }

    public void PutUshort(ushort value) => PutShort((short)value);

    public void PutInt(int value)
    {
        if (Room(4, out var room)) BinaryPrimitives.WriteInt32LittleEndian(room, value);
    }

    public void PutUint(uint value) => PutInt((int)value);

    public void PutLong(long value)
    {
        if (Room(8, out var room)) BinaryPrimitives.WriteInt64LittleEndian(room, value);
    }

    public void PutUlong(ulong value) => PutLong((long)value);

    /// <summary>What was written elsewhere.</summary>
    public void PutBytes(ReadOnlySpan<byte> bytes)
    {
        if (Room(bytes.Length, out var room)) bytes.CopyTo(room);
    }

    /// <summary>Goes on writing there; what didn't fit is forgotten.</summary>
    public void GoTo(int position) => (WritePos, HasOverflowed) = (position, false);

    /// <summary>Overwrites two bytes that were written before.</summary>
    public void Patch(int position, short value) => BinaryPrimitives.WriteInt16LittleEndian(Data.AsSpan(position, 2), value);

    /// <summary>Travels as hundredths, halves to the even one.</summary>
    public void PutFloat(float value) => PutInt((int)Math.Round((double)(value * 100), MidpointRounding.ToEven));

    /// <summary>A text behind its length: one byte for a short string, two for a long one.</summary>
    public void PutString(string? value, bool isShortString)
    {
        var length = Encoding.UTF8.GetByteCount(value ?? "");
        if (length > (isShortString ? LongestShortString : LongestLongString))
        {
            HasOverflowed = true;
            return;
        }
        if (isShortString) PutByte((byte)length);
        else PutShort((short)length);
        if (Room(length, out var room)) Encoding.UTF8.GetBytes(value ?? "", room);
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

    /// <summary>Writes one loose value by its type; false when that type can't travel.</summary>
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

    public byte GetByte() => Next(1, out var next) ? next[0] : (byte)0;

    public bool GetBool() => GetByte() != 0;

    public short GetShort() => Next(2, out var next) ? BinaryPrimitives.ReadInt16LittleEndian(next) : (short)0;

    public ushort GetUshort() => (ushort)GetShort();

    public int GetInt() => Next(4, out var next) ? BinaryPrimitives.ReadInt32LittleEndian(next) : 0;

    public uint GetUint() => (uint)GetInt();

    public long GetLong() => Next(8, out var next) ? BinaryPrimitives.ReadInt64LittleEndian(next) : 0;

    public ulong GetUlong() => (ulong)GetLong();

    public float GetFloat() => GetInt() / 100f;

    public string GetString(bool isShortString)
    {
        var length = isShortString ? GetByte() : GetShort();
        return length > 0 && Next(length, out var next) ? Encoding.UTF8.GetString(next) : "";
    }

    /// <summary>A record that travels as the long string of its packed JSON.</summary>
    /// <exception cref="InvalidDataException">There is none.</exception>
    public T GetJson<T>() where T : class => Unpack<T>(GetString(isShortString: false), LongestRecord);

    /// <inheritdoc cref="GetJson{T}"/>
    public static T Unpack<T>(string record) where T : class => Unpack<T>(record, StringCompressor.LongestText);

    private static T Unpack<T>(string record, int longest) where T : class
    {
        try
        {
            return Json.Read<T>(StringCompressor.DecompressString(record, longest)) ?? throw new InvalidDataException("no record");
        }
        catch (Exception error) when (error is FormatException or JsonException)
        {
            throw new InvalidDataException($"no {typeof(T).Name}", error);
        }
    }

    public void PutJson(object record) => PutPacked(StringCompressor.Pack(Json.Write(record)));

    /// <summary>The same of a record that is packed already.</summary>
    public void PutPacked(byte[] record) => PutString(Convert.ToBase64String(record), isShortString: false);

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
        if (count > LongestList)
        {
            HasOverflowed = true;
            return 0;
        }
        PutByte((byte)count);
        return count;
    }

    private bool Room(int width, out Span<byte> room)
    {
        if (WritePos > Size - width)
        {
            HasOverflowed = true;
            room = default;
            return false;
        }
        room = Data.AsSpan(WritePos, width);
        WritePos += width;
        return true;
    }

    private bool Next(int width, out ReadOnlySpan<byte> next)
    {
        if (ReadPos > _readable - width)
        {
            next = default;
            return false;
        }
        next = Data.AsSpan(ReadPos, width);
        ReadPos += width;
        return true;
    }
}
