/*
 * Checks that values written to a ByteBuf come back unchanged, or rounded in a known way, and that
 * data that doesn't fit is reported by a flag. Rewind stands between writing and reading.
 */
namespace Eightfold.Tests;

/// <summary>
/// Values have to be read with the same types, and in the same order, as they were written.
/// </summary>
public class ByteBufTests
{
    /// <summary>
    /// Ties go to the even neighbour: 0.125 is 12.5 hundredths and 0.115 is 11.5, and both become
    /// 12. Likewise, -12.5 becomes -12.
    /// </summary>
    [Theory]
    [InlineData(0.125f, 12)]
    [InlineData(0.115f, 12)]
    [InlineData(12.345f, 1234)]
    [InlineData(1.005f, 100)]
    [InlineData(-0.125f, -12)]
    public void FloatsAreWrittenAsHundredths(float value, int hundredths)
    {
        var buffer = new ByteBuf();
        buffer.PutFloat(value);
        buffer.Rewind();
        Assert.Equal(hundredths, buffer.GetInt());
    }

    [Fact]
    public void OverflowIsReportedAndStopsWriting()
    {
        var buffer = new ByteBuf(3);
        // An int needs four bytes but only three exist. This sets the flag and doesn't throw.
        buffer.PutInt(7);
        Assert.True(buffer.HasOverflowed);
        buffer.PutByte(5);
        Assert.Equal(1, buffer.WritePosition);

        buffer = new ByteBuf();
        // In UTF-8, these 128 characters take 256 bytes, one more than a single length byte can
        // express. Counting characters would miss that.
        buffer.PutString(new string('é', 128), isShortString: true);
        Assert.True(buffer.HasOverflowed);
    }

    [Theory]
    [InlineData("")]
    [InlineData("Sức mạnh")]
    [InlineData("全部")]
    public void StringsSurviveRoundTrip(string text)
    {
        var buffer = new ByteBuf();
        buffer.PutString(text, isShortString: true);
        buffer.PutString(text, isShortString: false);
        buffer.PutString(StringCompressor.CompressToBase64(text), isShortString: false);
        buffer.Rewind();
        Assert.Equal(text, buffer.GetString(isShortString: true));
        Assert.Equal(text, buffer.GetString(isShortString: false));
        Assert.Equal(text, StringCompressor.DecompressBase64(buffer.GetString(isShortString: false)));
    }
}
