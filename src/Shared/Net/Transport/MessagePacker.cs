using System.Buffers;
using System.Buffers.Binary;

namespace Eightfold;

/// <summary>Reassembles frames from a fragmented stream, and writes frames. A frame is a length prefix, then operation code and body.</summary>
public sealed class MessagePacker(int headerSize)
{
    private readonly byte[] _header = new byte[headerSize];
    private int _headerByteCount;
    private byte[]? _body;
    private int _bodySize;
    private int _bodyByteCount;

    /// <summary>Processes received bytes, and passes on each message that they complete.</summary>
    /// <exception cref="InvalidDataException">The stream doesn't follow the protocol, and can't be read any further.</exception>
    public void Receive(ReadOnlySpan<byte> data, Action<Message> onMessage)
    {
        while (data.Length > 0)
        {
            if (_body is null)
            {
                Fill(_header, headerSize, ref _headerByteCount, ref data);
                if (_headerByteCount < headerSize) return;
                _bodySize = ReadSize(_header);
                _body = ArrayPool<byte>.Shared.Rent(_bodySize);
            }
            Fill(_body, _bodySize, ref _bodyByteCount, ref data);
            if (_bodyByteCount < _bodySize) return;
            var message = new Message(_body, _bodySize);
            _body = null;
            _headerByteCount = _bodyByteCount = 0;
            onMessage(message);
        }
    }

    /// <summary>Begins a frame: reserves space for the length, then writes the operation code.</summary>
    public void BeginFrame(ByteBuf buffer, int opCode)
    {
        buffer.Reset();
        if (headerSize == 4) buffer.PutInt(0);
        else buffer.PutShort(0);
        buffer.PutShort((short)opCode);
    }

    /// <summary>Completes a frame by writing its length.</summary>
    public void EndFrame(ByteBuf buffer)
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

    private static void Fill(byte[] target, int size, ref int filledCount, ref ReadOnlySpan<byte> data)
    {
        var copied = Math.Min(size - filledCount, data.Length);
        data[..copied].CopyTo(target.AsSpan(filledCount));
        filledCount += copied;
        data = data[copied..];
    }
}
