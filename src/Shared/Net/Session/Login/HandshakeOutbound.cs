/*
 * Serialize and Read mirror each other over a ByteBuf: the fields carry no names or tags, so both
 * must keep the same order, widths and string length prefixes.
 */
namespace Eightfold;

/// <summary>The client's response to the challenge, with its version and device.</summary>
/// <param name="ChallengeAnswer">The client's answer: see <see cref="SessionProof.AnswerChallenge"/>.</param>
public sealed record HandshakeOutbound(
    string ChallengeAnswer, long ClientTime, string ClientVersion, string ClientBundleName, int DeviceOs, bool IsReconnect, string DeviceId) : Outbound
{
    /// <summary>
    /// Arguments are evaluated from left to right, so their order is the order of the bytes.
    /// Missing trailing fields read as zero, false or empty.
    /// </summary>
    public static HandshakeOutbound Read(ByteBuf buffer) => new(
        buffer.GetString(isShortString: false),
        buffer.GetLong(),
        buffer.GetString(isShortString: true),
        buffer.GetString(isShortString: false),
        buffer.GetByte(),
        buffer.GetBool(),
        buffer.GetString(isShortString: true));

    public void Serialize(ByteBuf buffer)
    {
        buffer.PutString(ChallengeAnswer, isShortString: false);
        buffer.PutLong(ClientTime);
        buffer.PutString(ClientVersion, isShortString: true);
        buffer.PutString(ClientBundleName, isShortString: false);
        // Only the low byte is sent, so 256 would arrive as 0.
        buffer.PutByte((byte)DeviceOs);
        buffer.PutBool(IsReconnect);
        buffer.PutString(DeviceId, isShortString: true);
    }
}
