namespace Eightfold;

/// <summary>Response after another authentication provider was linked to the account.</summary>
public sealed class PlayBindAccountInbound : ResultInbound
{
    public AuthProvider Provider { get; private set; }

    /// <summary>Hash of the login secret; see <see cref="LoginKey.SecretHash"/>.</summary>
    public string Token { get; private set; } = "";

    protected override void ReadOnSuccess(ByteBuf buffer)
    {
        Provider = (AuthProvider)buffer.GetByte();
        Token = buffer.GetString(isShortString: true);
    }
}
