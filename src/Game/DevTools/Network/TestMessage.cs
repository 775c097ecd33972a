namespace Eightfold;

/// <summary>Test message with one value of each type that messages can contain.</summary>
internal sealed class TestMessage : Outbound, Inbound
{
    /// <summary>The values to send.</summary>
    public static readonly object[] SentValues = ["test äöü ñ é 中", (byte)1, (short)100, 100_000, 1_000_000_000_000, 1.23f];

    /// <summary>The values that were received last.</summary>
    public object[] ReceivedValues { get; private set; } = [];

    public void Serialize(ByteBuf buffer)
    {
        foreach (var value in SentValues) buffer.PutObject(value);
    }

    public void Deserialize(ByteBuf buffer) =>
        ReceivedValues = [buffer.GetString(isShortString: true), buffer.GetByte(), buffer.GetShort(), buffer.GetInt(), buffer.GetLong(), buffer.GetFloat()];

    /// <summary>Writes the test values one by one, followed by the whole test message.</summary>
    internal sealed class UntypedMessage : Outbound
    {
        public void Serialize(ByteBuf buffer)
        {
            foreach (var value in (object[])[.. SentValues, new TestMessage()]) buffer.PutObject(value);
        }
    }

    internal sealed class PeerInbound : Inbound
    {
        public string PeerId { get; private set; } = "";

        public void Deserialize(ByteBuf buffer) => PeerId = buffer.GetString(isShortString: false);
    }
}
