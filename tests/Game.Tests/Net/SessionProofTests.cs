/*
 * Compares the results of SessionProof and DataEncryption with fixed values, so any change to the
 * hashing, the key handling or the message layout makes a test fail.
 */
namespace Eightfold.Tests;

/// <summary>The expected values were computed with the openssl command.</summary>
public class SessionProofTests
{
    private const string SharedKey = "abcdefghijklmnop";
    private const string SessionKey = "0123456789abcdef0123456789abcdef";
    private const string Salt = "ABCDEFGHIJKLMNOPQRSTUVWXYZ012345";

    [Fact]
    public void ProofsMatchOpenssl()
    {
        Assert.Equal("362d405417f9c379f15168516c001e2b0e378f1da1b34f6054de8694967aa0ed", SessionProof.AnswerChallenge(SharedKey, 1700000000));
        Assert.Equal("6fa94cda1898309aa12532e32a157a162b96e703637c903c74dbf32ddc495adb",
            SessionProof.CreateLoginProof(SharedKey, SessionKey, AuthProvider.FACEBOOK, "token"));
    }

    [Fact]
    public void CipherMatchesOpenssl()
    {
        // The letter outside ASCII makes the result depend on the text encoding as well.
        const string Text = """{"0":0,"1":"Mộc"}""";
        const string Message = "70ba95ac0107897bdc4dce2c57c6c7efd3c50d3189f1e40696327f7e02716bb8.hkLIKb/wLysr07a5e9edLK3JgWE04QXkz1oqnnlj+go=";
        var cipher = new DataEncryption(SessionKey, Salt);
        // This can only match because Encrypt gives the same message each time for the same keys
        // and text.
        Assert.Equal(Message, cipher.Encrypt(Text));
        Assert.Equal(Text, cipher.Decrypt(Message));
        // A wrong session key must end in an exception, not in unreadable text.
        Assert.Throws<InvalidDataException>(() => new DataEncryption("another", Salt).Decrypt(Message));
        Assert.Throws<InvalidDataException>(() => cipher.Decrypt("no dot"));
    }
}
