using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Request to log in, register or bind another identity provider, with a proof of identity. Login requests are sent as
/// encrypted JSON. The plain form is for servers that require it.
/// </summary>
/// <remarks>
/// Credentials such as the token of an identity provider are never sent: anyone who intercepted them could take over the
/// account. Other clients have to do the same as <see cref="Of"/>: send the token's SHA-256 instead, sign the proof of this
/// connection with a key derived from the token, and send the public key. The first public key that is sent with a hash is
/// bound to the account.
/// </remarks>
public sealed class LoginEncryptedOutbound : Outbound
{
    [JsonProperty("0")]
    public AuthProvider AuthProvider { get; set; }

    /// <summary>See <see cref="LoginKey.SecretHash"/>.</summary>
    [JsonProperty("1")]
    public string SecretHash { get; set; } = "";

    /// <summary>See <see cref="SessionProof.CreateLoginProof"/>.</summary>
    [JsonProperty("2")]
    public string LoginProof { get; set; } = "";

    [JsonProperty("3")]
    public short ServerId { get; set; }

    [JsonProperty("4")]
    public string AdvertisingId { get; set; } = "";

    /// <summary>Id that the attribution service gave this installation.</summary>
    [JsonProperty("5")]
    public string AppsflyerId { get; set; } = "";

    /// <summary>See <see cref="LoginKey"/>.</summary>
    [JsonProperty("6")]
    public string PublicKey { get; set; } = "";

    /// <summary>Signature of <see cref="LoginProof"/>.</summary>
    [JsonProperty("7")]
    public string Signature { get; set; } = "";

    public static LoginEncryptedOutbound Of(LoginKey key, AuthProvider provider, string sharedSecret, string sessionSecret)
    {
        var proof = SessionProof.CreateLoginProof(sharedSecret, sessionSecret, provider, key.SecretHash);
        return new()
        {
            AuthProvider = provider,
            SecretHash = key.SecretHash,
            LoginProof = proof,
            PublicKey = key.PublicKey,
            Signature = key.Sign(proof),
        };
    }

    public static LoginEncryptedOutbound Read(ByteBuf buffer) => new()
    {
        AuthProvider = (AuthProvider)buffer.GetByte(),
        SecretHash = buffer.GetString(isShortString: false),
        LoginProof = buffer.GetString(isShortString: false),
        ServerId = buffer.GetShort(),
        AdvertisingId = buffer.GetString(isShortString: false),
        AppsflyerId = buffer.GetString(isShortString: false),
        PublicKey = buffer.GetString(isShortString: false),
        Signature = buffer.GetString(isShortString: false),
    };

    public void Serialize(ByteBuf buffer)
    {
        buffer.PutByte((byte)AuthProvider);
        buffer.PutString(SecretHash, isShortString: false);
        buffer.PutString(LoginProof, isShortString: false);
        buffer.PutShort(ServerId);
        buffer.PutString(AdvertisingId, isShortString: false);
        buffer.PutString(AppsflyerId, isShortString: false);
        buffer.PutString(PublicKey, isShortString: false);
        buffer.PutString(Signature, isShortString: false);
    }
}
