using System.Buffers;
using System.Buffers.Binary;

namespace Eightfold;

/// <summary>Reassembles frames from a fragmented stream, and writes frames. A frame is a length prefix, then operation code and body.</summary>
public sealed class MessagePacker(int headerSize)
{
    private readonly byte[] _header = new byte[headerSize];
    private int _headerFilled;
    private byte[]? _body;
    private int _bodySize;
    private int _bodyFilled;

    /// <summary>Processes received bytes, and passes on each message that they complete.</summary>
    /// <exception cref="InvalidDataException">The stream doesn't follow the protocol, and can't be read any further.</exception>
    public void Receive(ReadOnlySpan<byte> data, Action<Message> onMessage)
    {
        while (data.Length > 0)
        {
            if (_body is null)
            {
                Fill(_header, headerSize, ref _headerFilled, ref data);
                if (_headerFilled < headerSize) return;
                _bodySize = ReadSize(_header);
                _body = ArrayPool<byte>.Shared.Rent(_bodySize);
            }
            Fill(_body, _bodySize, ref _bodyFilled, ref data);
            if (_bodyFilled < _bodySize) return;
            var message = new Message(_body, _bodySize);
            _body = null;
            _headerFilled = _bodyFilled = 0;
            onMessage(message);
        }
    }

    /// <summary>Begins a frame: reserves space for the length, then writes the operation code.</summary>
    public void Begin(ByteBuf buffer, int opCode)
    {
        buffer.Reset();
        if (headerSize == 4) buffer.PutInt(0);
        else buffer.PutShort(0);
        buffer.PutShort((short)opCode);
    }

    /// <summary>Completes a frame by writing its length.</summary>
    public void End(ByteBuf buffer)
    {
        var size = buffer.WritePosition - headerSize;
        if (headerSize == 4) BinaryPrimitives.WriteInt32LittleEndian(buffer.Data, size);
        else BinaryPrimitives.WriteUInt16LittleEndian(buffer.Data, checked((ushort)size));
    }

    private int ReadSize(ReadOnlySpan<byte> header)
    {
        var size = headerSize == 4 ? BinaryPrimitives.ReadInt32LittleEndian(header) : BinaryPrimitives.ReadUInt16LittleEndian(header);
        if (size < Message.OpCodeSize || size > ConnectorOptions.MaxMessageSize - headerSize)
            throw new InvalidDataException($"a frame of {size} bytes");
        return size;
    }

    private static void Fill(byte[] target, int size, ref int filled, ref ReadOnlySpan<byte> data)
    {
        var copied = Math.Min(size - filled, data.Length);
        data[..copied].CopyTo(target.AsSpan(filled));
        filled += copied;
        data = data[copied..];
    }
}
