using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Who wants to log in, to register or to bring another sign-in, and that it is he. Logins travel as enciphered JSON; the
/// plain form is for servers that are asked for it.
/// </summary>
/// <remarks>
/// What opens an account, such as the token of a sign-in, is never sent: whoever overheard it would have the account. Another
/// client has to do as <see cref="Of"/> does: send the token's SHA-256 in its place, sign the proof of this connection with a key
/// made of the token, and send the public half of that key. The first key that comes with a name is the one that opens its account.
/// </remarks>
public sealed class LoginEncryptedOutbound : Outbound
{
    [JsonProperty("0")]
    public AuthProvider AuthProvider { get; set; }

    /// <summary>See <see cref="LoginKey.Name"/>.</summary>
    [JsonProperty("1")]
    public string AuthToken { get; set; } = "";

    /// <summary>See <see cref="SessionProof.Login"/>.</summary>
    [JsonProperty("2")]
    public string ClientHandshake { get; set; } = "";

    [JsonProperty("3")]
    public short ServerId { get; set; }

    [JsonProperty("4")]
    public string AdvertisingId { get; set; } = "";

    /// <summary>The number that the attribution service gave this installation.</summary>
    [JsonProperty("5")]
    public string AppsflyerId { get; set; } = "";

    /// <summary>See <see cref="LoginKey"/>.</summary>
    [JsonProperty("6")]
    public string PublicKey { get; set; } = "";

    /// <summary>Of <see cref="ClientHandshake"/>.</summary>
    [JsonProperty("7")]
    public string Signature { get; set; } = "";

    public static LoginEncryptedOutbound Of(LoginKey key, AuthProvider provider, string sharedSecret, string sessionSecret)
    {
        var proof = SessionProof.Login(sharedSecret, sessionSecret, provider, key.Name);
        return new()
        {
            AuthProvider = provider,
            AuthToken = key.Name,
            ClientHandshake = proof,
            PublicKey = key.PublicKey,
            Signature = key.Sign(proof),
        };
    }

    public static LoginEncryptedOutbound Read(ByteBuf buffer) => new()
    {
        AuthProvider = (AuthProvider)buffer.GetByte(),
        AuthToken = buffer.GetString(isShortString: false),
        ClientHandshake = buffer.GetString(isShortString: false),
        ServerId = buffer.GetShort(),
        AdvertisingId = buffer.GetString(isShortString: false),
        AppsflyerId = buffer.GetString(isShortString: false),
        PublicKey = buffer.GetString(isShortString: false),
        Signature = buffer.GetString(isShortString: false),
    };

    public void Serialize(ByteBuf buffer)
    {
        buffer.PutByte((byte)AuthProvider);
        buffer.PutString(AuthToken, isShortString: false);
        buffer.PutString(ClientHandshake, isShortString: false);
        buffer.PutShort(ServerId);
        buffer.PutString(AdvertisingId, isShortString: false);
        buffer.PutString(AppsflyerId, isShortString: false);
        buffer.PutString(PublicKey, isShortString: false);
        buffer.PutString(Signature, isShortString: false);
    }
}
