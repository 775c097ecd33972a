/*
 * Checks how MessagePacker writes frames and finds them again in a byte stream that may be cut
 * anywhere or be damaged. CreateFrame writes through BeginFrame and EndFrame, and Receive passes
 * each complete message to a callback. A bad stream may only end in InvalidDataException.
 */
namespace Eightfold.Tests;

public class MessagePackerTests
{
    /// <summary>
    /// Size of the length field at the start of each frame.
    /// </summary>
    private const int HeaderSize = 4;

    [Fact]
    public void FrameConsistsOfLengthCodeAndBody()
    {
        // The length comes first, lowest byte first. Its value 3 covers the two bytes of the code
        // and the single body byte, but not the length field itself.
        Assert.Equal("03-00-00-00-78-00-05", BitConverter.ToString(CreateFrame(OpCode.QUEST_CLAIM, 5)));
    }

    [Fact]
    public void FragmentedStreamYieldsSameMessages()
    {
        // The frames take 9, 6 and 7 bytes, so the loops try each pair of cuts in 22 bytes. Equal
        // cuts, and cuts at the ends, also produce empty fragments.
        byte[] stream = [.. CreateFrame(OpCode.QUEST_CLAIM, 1, 2, 3), .. CreateFrame(OpCode.QUEST_CLAIM_ALL), .. CreateFrame(OpCode.MAIL_READ, 9)];
        for (var firstCut = 0; firstCut <= stream.Length; firstCut++)
            for (var secondCut = firstCut; secondCut <= stream.Length; secondCut++)
            {
                var received = new List<string>();
                // A new packer for each pair of cuts, since it keeps incomplete data between calls
                // to Receive.
                var packer = new MessagePacker(HeaderSize);
                foreach (var fragment in (byte[][])[stream[..firstCut], stream[firstCut..secondCut], stream[secondCut..]])
                    packer.Receive(fragment, message => received.Add(Describe(message)));
                Assert.Equal(["QUEST_CLAIM 1 2 3 0", "QUEST_CLAIM_ALL 0 0 0 0", "MAIL_READ 9 0 0 0"], received);
            }
    }

    /// <summary>
    /// A length of 1 is too small for the two bytes of the code, and MaxMessageSize itself is
    /// already too large.
    /// </summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    [InlineData(int.MaxValue)]
    [InlineData(ConnectorOptions.MaxMessageSize)]
    public void InvalidLengthIsRejectedBeforeAllocation(int length)
    {
        var packer = new MessagePacker(HeaderSize);
        var header = BitConverter.GetBytes(length);
        var allocatedBefore = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => packer.Receive(header, _ => { }));
        // The margin leaves room for the exception, but not for a buffer of the announced size.
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - allocatedBefore < 50_000);
    }

    [Fact]
    public void RandomBytesAtMostEndTheStream()
    {
        // The fixed seed gives the same streams in each run, so a failure can be repeated.
        var random = new Random(1);
        var body = new ByteBuf(0);
        var inbound = new MixedInbound();
        var bytes = new byte[64];
        for (var i = 0; i < 100_000; i++)
        {
            random.NextBytes(bytes);
            // Three of four streams get a valid length, so that bodies are read too.
            if (i % 4 > 0) (bytes[0], bytes[1], bytes[2], bytes[3]) = ((byte)random.Next(2, 60), 0, 0, 0);
            try
            {
                // After a valid first frame, the rest of the 64 bytes is taken as the next one.
                // With length 10, the first frame ends after 14 bytes, and the following four form
                // a random length. Exceptions other than InvalidDataException fail the test.
                new MessagePacker(HeaderSize).Receive(bytes, message =>
                {
                    message.ReadBody(body);
                    inbound.Deserialize(body);
                    message.Release();
                });
            }
            catch (InvalidDataException)
            {
                // The connection would be dropped.
            }
        }
    }

    /// <summary>
    /// Without body values, the frame holds only the code, and its length is 2.
    /// </summary>
    private static byte[] CreateFrame(OpCode code, params byte[] body)
    {
        var packer = new MessagePacker(HeaderSize);
        var buffer = new ByteBuf();
        packer.BeginFrame(buffer, (int)code);
        foreach (var value in body) buffer.PutByte(value);
        packer.EndFrame(buffer);
        return buffer.Written.ToArray();
    }

    private static string Describe(Message message)
    {
        // Starts without capacity, so ReadBody has to provide the space. Reading past the end
        // yields 0, which fills up the expected texts.
        var body = new ByteBuf(0);
        message.ReadBody(body);
        // Reads one byte more than the longest body has, to detect leftovers of an earlier message.
        return $"{(OpCode)message.OpCode} {body.GetByte()} {body.GetByte()} {body.GetByte()} {body.GetByte()}";
    }

    /// <summary>
    /// Mixes fixed sizes with strings and lists, whose lengths come from the random bytes and may
    /// exceed the data that is left. The values are dropped, as only the way of failing matters.
    /// </summary>
    private sealed class MixedInbound : Inbound
    {
        public void Deserialize(ByteBuf buffer)
        {
            buffer.GetShort();
            buffer.GetString(isShortString: true);
            buffer.GetLongList();
            buffer.GetString(isShortString: false);
            buffer.GetShortList();
            buffer.GetFloat();
        }
    }
}
